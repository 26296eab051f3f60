/*
 * Runs a tour as a queue of stops. Walk fills the queue and freezes the buttons, Advance shows the
 * next stop or finishes, and End gives the controls back, whichever way the tour ends.
 */
#include "meta/onboarding/Tour.h"

namespace Onboarding::Views {

void TourMediator::Init() {
  if (!OnboardingController->NeedMainMenuOnboarding()) return GetObject().SetActive(false);
  listeners.Register(View->Step->ContinueSignal, this, &TourMediator::Advance)
      .Register(View->Step->TargetButtonSignal, this, &TourMediator::Advance)
      .Register(View->Step->SkipSignal, this, &TourMediator::Skip);
  ListenForStart();
}

void TourMediator::Walk(std::deque<Stop> way, std::function<void()> walked) {
  stops = std::move(way);
  onWalked = std::move(walked);
  interactability.DeactivateButtons();
  Advance();
}

void TourMediator::ShowOnce(Phases::PhaseManagerIDs screen, StepInfo step, std::string_view phaseAfter) {
  Phases::Phase& phase = PhaseManager->GetPhase(screen);
  if (!phase.IsIn(Phases::InitialPhase)) return Walk({}, [] {});
  // phaseAfter is kept as a view until the step is left, so its text must live that long.
  Walk({{std::move(step)}}, [&phase, phaseAfter] { phase.Set(phaseAfter); });
}

void TourMediator::Advance() {
  if (!stops) return;
  if (stops->empty()) {
    End();
    return onWalked();
  }
  const Stop stop = std::move(stops->front());
  stops->pop_front();
  View->Step->Render(stop.step);
  // A click may come before the time is up; the old timer would then cut the next stop short.
  pause.Stop();
  if (stop.seconds > 0) pause = Run(AdvanceAfter(stop.seconds));
}

Routine TourMediator::AdvanceAfter(float seconds) {
  co_await Seconds(seconds);
  // Lets go of this routine, so that Advance doesn't stop the one it runs in.
  pause = {};
  Advance();
}

void TourMediator::Skip() {
  End();
  OnboardingController->SendSkipMainMenu();
}

void TourMediator::End() {
  // Comes before the check, because a pause can run while no tour is under way.
  pause.Stop();
  if (!stops) return;
  stops.reset();
  View->Step->Render({});
  interactability.ResetButtonsInteractability();
  interactability.ResetScrollInteractability();
}

}  // namespace Onboarding::Views
