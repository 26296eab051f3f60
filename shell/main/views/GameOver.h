/*
 * Declares the dialog that tells players the game is over. The mediator hands the notice to the
 * view once, in its Init, and answers the button's signal; the view knows neither the controller
 * nor what the button leads to.
 */
#pragma once

#include "core/controllers/BootConfigController.h"
#include "engine/mediation/ViewMapping.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"

// The game has been closed for good. The server says so in its own words.
namespace Main::Views {

struct GameOverMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Button> GoToUrlButton{this, "GoToUrlButton"};
  Field<Label> TitleLabel{this, "TitleLabel"};
  Field<Label> NotificationLabel{this, "NotificationLabel"};
  // A separate label, because the server supplies the button's text as well.
  Field<Label> ButtonLabel{this, "ButtonLabel"};
};

class GameOverView
    : public Qel::Sections::ViewBased::DialogSectionView<GameOverMapping, Transition::Popping> {
 public:
  Signal<> GoToUrlSignal;
  void Init() override;
  // Copies title, text and button text into the labels; whether there is an address plays no part
  // here.
  void Fill(const Core::Models::Boot::GameOverConfig& notice);
};

class GameOverMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value&) override;
  void GoToUrl();
  Injected<GameOverView> View{this};
  // Asked for the notice twice, once to fill the view and once at the click.
  Injected<Core::Controllers::IBootConfigController> BootConfigController{this};
};

}  // namespace Main::Views
