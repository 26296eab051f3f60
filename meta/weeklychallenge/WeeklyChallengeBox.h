/*
 * Declares the box and its mediator. A new state reaches the mediator through the controller's
 * signal, and the view gets the whole model to draw. A click travels through the shared
 * WeeklyChallengeBoxSignals back to the mediator, which asks the presenter for the popup.
 */
#pragma once

#include "engine/mediation/Mapped.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "meta/weeklychallenge/WeeklyChallengePopup.h"

// The challenge on the home screen: how far the player is, and the way to its popup.
namespace WeeklyChallenge::Views {

// Lives outside the view, so a listener can wait for the click without holding the view; it must
// be bound as a singleton for that.
struct WeeklyChallengeBoxSignals {
  Signal<> ShowWeeklyChallengePopup;
};

struct WeeklyChallengeBoxMapping : Qel::Mediation::ViewMapping {
  Field<Button> ShowPopupButton{this, "ShowPopupButton"};
  Field<ProgressMapping> Progress{this, "Progress"};
};
class WeeklyChallengeBoxView
    : public Qel::Mediation::Mapped<WeeklyChallengeBoxMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Init() override;
  void Render(const Models::ChallengeInfo& challenge);  // hidden unless it is valid

 private:
  // Empty until Init has run, and Render uses it without a test.
  Ref<ProgressView> progressView;
  Injected<WeeklyChallengeBoxSignals> BoxSignals{this};
};

class WeeklyChallengeBoxMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  // Draws the state that is known already, as the next change may be long in coming.
  void Prepare() override { Render(); }
  void Render() { View->Render(WeeklyChallengeController->ChallengeInfo()); }

  Injected<WeeklyChallengeBoxView> View{this};
  Injected<Controllers::IWeeklyChallengeController> WeeklyChallengeController{this};
  Injected<WeeklyChallengePopupPresenter> PopupPresenter{this};
  Injected<WeeklyChallengeBoxSignals> BoxSignals{this};
};

}  // namespace WeeklyChallenge::Views
