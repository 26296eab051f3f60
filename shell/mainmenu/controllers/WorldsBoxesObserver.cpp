/*
 * Requests data for the boxes when a world is confirmed and counts down locally between the
 * answers. Changes of the cups, match event and weekly challenge fill the countdowns; the beat
 * lowers them and requests again when one asks for a refill. The beat listener is registered up
 * front but only active between entering and leaving "World.Home".
 */
#include "shell/mainmenu/controllers/WorldsBoxesObserver.h"

namespace MainMenu::Controllers {

void WorldsBoxesObserver::PostConstruct() {
  beats.Register(GlobalOneSecondBeat->BeatSignal(), this, &WorldsBoxesObserver::OnBeat);

  WorldMachine& worlds = WorldController->States();
  worlds.ClassicWorld->EnterOrReenterSignal.AddListener(lifetime, this,
                                                        &WorldsBoxesObserver::OnEnterClassicWorld);
  for (const auto& world : {worlds.HeadToHeadWorld, worlds.RealityWorld, worlds.EvolutionWorld}) {
    // Captures a raw pointer, since a shared one stored in the world's own signal would keep the
    // world alive through itself.
    world->EnterOrReenterSignal.AddListener(lifetime, [this, world = world.get()] {
      // A world is entered locally before the server has answered. That first signal ends here,
      // and the requests go out when the confirmed world is entered again.
      if (!world->ServerConfirmed) return;
      XpProgressController->RequestProgress();
      if (world == WorldController->States().EvolutionWorld.get()) SagaProgressController->RequestProgress();
    });
  }

  Switcher->Signals.ToStart.AddListener(lifetime, this, &WorldsBoxesObserver::OnSwitchTo);
  Switcher->Signals.FromStart.AddListener(lifetime, this, &WorldsBoxesObserver::OnSwitchFrom);
  CupsSummaryController->SummaryChangeSignal.AddListener(lifetime, [this] {
    countdownCups.Fill(CupsSummaryController->NextCupInSec());
    // Hands the seconds back at once, so the display needn't wait for the next beat.
    CupsSummaryController->SetCountdown(countdownCups.SecondsLeft());
  });
  MatchEventController->Info.ChangeSignal.AddListener(lifetime, [this] {
    countdownMatchEvent.Fill(MatchEventController->Info.CountdownSeconds());
    MatchEventController->CountdownInfo.SetCountdown(countdownMatchEvent.SecondsLeft());
  });
  WeeklyChallengeController->StateChangedSignal.AddListener(
      lifetime, [this] { countdownWeeklyChallenge.Fill(WeeklyChallengeController->SecondsLeft()); });
}

void WorldsBoxesObserver::OnSwitchTo(const std::string& section) {
  if (section != "World.Home") return;
  // Coming home starts with the choice of a mode, whichever world was current before.
  WorldController->ToNone();
  beats.AddAll();
  DailyTasksController->RequestState();
  WeeklyChallengeController->RequestState();
  UserSurveyController->RequestSummary();
}

void WorldsBoxesObserver::OnSwitchFrom(const std::string& section) {
  if (section == "World.Home") beats.RemoveAll();
}

void WorldsBoxesObserver::OnEnterClassicWorld() {
  if (!WorldController->States().ClassicWorld->ServerConfirmed) return;
  CupsSummaryController->GetCupsSummary();
  MatchEventController->RequestMatchEvent();
  XpProgressController->RequestProgress();
  SagaProgressController->RequestProgress();
}

void WorldsBoxesObserver::OnBeat() {
  // Cups and match event count down only in the classic world, while the weekly challenge does so
  // in all of them.
  if (WorldController->States().IsIn(WorldController->States().ClassicWorld)) {
    if (countdownMatchEvent.TickAndCheckForRefill()) MatchEventController->RequestMatchEvent();
    MatchEventController->CountdownInfo.SetCountdown(countdownMatchEvent.SecondsLeft());
    if (countdownCups.TickAndCheckForRefill()) CupsSummaryController->GetCupsSummary();
    CupsSummaryController->SetCountdown(countdownCups.SecondsLeft());
  }
  if (countdownWeeklyChallenge.TickAndCheckForRefill()) WeeklyChallengeController->RequestState();
}

}  // namespace MainMenu::Controllers
