#pragma once

#include <deque>
#include <functional>

#include "engine/mediation/Mapped.h"
#include "engine/runtime/Routine.h"
#include "framework/i18n/IBabel.h"
#include "framework/sections/ISwitcher.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "meta/onboarding/IOnboardingController.h"
#include "meta/onboarding/InteractabilityManager.h"
#include "meta/onboarding/OnboardingStepView.h"
#include "meta/onboarding/Phases.h"

// What the tours of all screens share. A screen embeds "Onboarding/Tour", adds a `TourView` of its own class to it, and
// binds that to a mediator which says when the tour starts and where it leads.
namespace Onboarding::Views {

struct OnboardingMapping : Qel::Mediation::ViewMapping {
  Field<OnboardingStepMapping> OnboardingStep{this, "OnboardingStep"};
};

class TourView : public Qel::Mediation::Mapped<OnboardingMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Init() override { Step = ui->OnboardingStep->AddView<OnboardingStepView>(); }
  Ref<OnboardingStepView> Step;
};

class TourMediator : public Qel::Sections::ViewBased::SubSectionMediator {
 protected:
  // One stop of the tour: shows a step, or hides the dialog if there is none. It lasts until `Advance`, which the
  // Continue button and a click on the step's target call.
  struct Stop {
    std::optional<StepInfo> step;
    float seconds = 0;  // after which the stop ends by itself; 0 = never
  };

  virtual void ListenForStart() = 0;  // called only while the tour is due
  // Freezes the buttons until the last stop is left. `walked` runs then, unless the tour was skipped or cut short.
  void Walk(std::deque<Stop> way, std::function<void()> walked);
  // The whole tour of a screen that shows one step, once.
  void ShowOnce(Phases::PhaseManagerIDs screen, StepInfo step, std::string_view phaseAfter);
  void Advance();

  InteractabilityManager interactability;
  RoutineHandle pause;  // before the tour or in it
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<Controllers::IOnboardingController> OnboardingController{this};
  Injected<Phases::IPhaseManager> PhaseManager{this};

 private:
  void Init() final;
  // The server may lead away in the middle of a step, and the header, which stays, must be usable again.
  void Deactivate() final { End(); }
  void Skip();
  void End();
  Routine AdvanceAfter(float seconds);

  Injected<TourView> View{this};
  std::optional<std::deque<Stop>> stops;  // still to come; none unless the tour is under way
  std::function<void()> onWalked;
};

}  // namespace Onboarding::Views
