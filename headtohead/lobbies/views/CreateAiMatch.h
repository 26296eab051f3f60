/*
 * Declares the layout, views and mediators for choosing a computer opponent. Each place on the
 * screen is an AiOpponentView that keeps the opponent it shows and sends it along when challenged;
 * CreateAiMatchView gathers the places, and CreateAiMatchMediator links them to the controller.
 * The controller's collection is the source of the opponents, and the views hold only shared
 * pointers to them.
 */
#pragma once

#include "core/services/HostServices.h"
#include "core/views/emblem/EmblemView.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/ui/Button.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"
#include "headtohead/lobbies/AILocalizer.h"
#include "headtohead/lobbies/controllers/CreateAIMatchController.h"
#include "meta/onboarding/Tour.h"

// The choice of a computer opponent.
namespace Lobbies::Views::CreateAiMatch {

using Opponent = std::shared_ptr<Models::AI>;

struct AiOpponentMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Emblem::EmblemMapping> Emblem{this, "Emblem"};
  Field<Label> Title{this, "Title"};
  Field<Label> Description{this, "Description"};
  Field<Button> ChallengeButton{this, "ChallengeButton"};
};

class AiOpponentView : public Qel::Mediation::Mapped<AiOpponentMapping> {
 public:
  // Carries the opponent shown at the moment of the click.
  Signal<Opponent> ChallengeSignal;
  void PostConstruct() override;
  void Render(Opponent opponent);  // none hides it

 private:
  Injected<Localizers::IAILocalizer> Localizer{this};
  Ref<Core::Views::Emblem::EmblemView> emblem;
  // Null while the place is hidden.
  Opponent ai;
};

struct CreateAiMatchMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<::Onboarding::Views::OnboardingMapping> Onboarding{this, "Onboarding"};
  // The number of entries here sets how many opponents the screen can show.
  Fields<AiOpponentMapping> AiOpponents{this, "AiOpponents"};
};

class CreateAiMatchView
    : public Qel::Sections::ViewBased::DialogSectionView<CreateAiMatchMapping, Transition::FromRight> {
 public:
  // Fires for a challenge in any of the places.
  Signal<Opponent> CreateMatchSignal;
  void Init() override;
  void InitAis(const Qel::Models::Collection<Models::AI>& ais);  // shows as many as the screen has places

 private:
  // In the order of the places in the layout; InitAis relies on this to match places to opponents
  // by index.
  List<Ref<AiOpponentView>> opponents;
};

class CreateAiMatchMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value& data) override;
  // Relies on Init having stored the game type. The answer comes back through the listener on
  // `AvailableAIs`.
  void Prepare() override { Controller->RequestAvailableAIs(gameType); }

  Injected<CreateAiMatchView> View{this};
  Injected<Controllers::ICreateAIMatchController> Controller{this};
  // Taken from the lobby in Init and needed twice, for the list and for the match itself.
  std::string gameType;
};

// A new player's tour leads on to his first opponent.
class OnboardingView : public Onboarding::Views::TourView {};

class OnboardingMediator : public Onboarding::Views::TourMediator {
  void ListenForStart() override;
  // Tells whether the player is in the classic world, the one place where the introduction starts.
  Injected<Core::Services::IWorldResolver> WorldResolver{this};
};

}  // namespace Lobbies::Views::CreateAiMatch
