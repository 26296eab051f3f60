/*
 * Leads a new player through home, one phase per visit. `StartTour` runs when home or classic has
 * come in, finds the visit that belongs to the current phase and hands its stops to `Walk`, whose
 * callback then moves the phase on. A stop is a step with a text, a timed pause, or an empty one
 * that lasts until a listener calls `Advance`. `waitsForPack` tells the achievement listener
 * whether such an empty stop is due to a pack.
 */
#include "shell/mainmenu/HomeTour.h"

namespace MainMenu::Views::Onboarding {

using namespace ::Onboarding::Phases;
using enum ::Onboarding::Views::Gravity;

namespace {

constexpr float StepTransitionDuration = 0.2f;
// These names are both set and compared as the phase. If one is renamed, a phase set earlier under
// the old name matches no visit.
constexpr std::string_view Binder = "Binder", StartMatch = "StartMatch", Lineups = "Lineups",
                           YourAccount = "YourAccount", Final = "Final", Finished = "Finished";
// A `std::string`, unlike the phases, because the text keys are put together with `+`.
const std::string Texts = "main_menu.onboarding.";

}  // namespace

void OnboardingMediator::ListenForStart() {
  earlyListeners.Register(Signals->HomeIsIn, this, &OnboardingMediator::StartTour)
      .Register(Signals->ClassicEntered, this, &OnboardingMediator::StartTour)
      .Register(Signals->ClassicMatchMenuIn, [this] { Advance(); })
      .Register(AchievementNotification->ActiveAchievementChangeSignal, [this] {
        // While a pack is still opening, the first test fails and the flag stays set. Once it is
        // over, `exchange` reads and clears the flag together, so one pack advances the tour once.
        if (!IsPackOpening() && std::exchange(waitsForPack, false)) Advance();
      });
}

bool OnboardingMediator::IsPackOpening() const {
  const auto achievement = AchievementNotification->ActiveAchievement();
  return achievement && achievement->IsPackOpening();
}

void OnboardingMediator::StartTour() {
  if (!OnboardingController->NeedMainMenuOnboarding() || !WorldResolver->InNoWorld()) return;
  // `untilMenuIsIn` has neither step nor time. The `ClassicMatchMenuIn` listener ends it, as the
  // next step points into the match menu.
  const Stop transition{.seconds = StepTransitionDuration}, untilMenuIsIn;
  const struct {
    std::string_view phase, next;
    std::deque<Stop> way;
  } visits[] = {
      {InitialPhase,
       Binder,
       {Centred("welcome.title", "welcome.instruction", true), transition,
        Pointing("get_cards", "instructions", Right, "classic_get_cards_button")}},
      {Binder, StartMatch, {Pointing("virtual_binder", "instruction", Left, "classic_binder_button")}},
      {StartMatch,
       Lineups,
       {Pointing("start_match", "instruction", Right, "classic_match_button"), untilMenuIsIn,
        Pointing("select_opponent", "instruction", Right, "classic_ai_match_button")}},
      {Lineups, YourAccount, {Pointing("lineups", "instructions", Right, "lineups_button")}},
      {YourAccount, Final, {Pointing("your_account", "instructions", Right, "classic_your_account_button")}},
      {Final, Finished, LastVisit()},
  };

  // The callback below keeps this reference until the walk ends, so the phase has to outlive this
  // call.
  Phase& phase = PhaseManager->GetPhase(PhaseManagerIDs::ClassicMainMenu);
  // The first match returns, so one visit runs at most. In phase `Finished` none matches and
  // nothing is shown.
  for (const auto& visit : visits) {
    if (!phase.IsIn(visit.phase)) continue;
    // Copied because the table is const, while the stops are added to and moved away below.
    std::deque<Stop> way = visit.way;
    // Assigned on each visit, which also clears a flag left from an earlier one. With a pack open,
    // the first visit's three stops become four, and the welcome waits behind the empty one.
    waitsForPack = visit.phase == InitialPhase && IsPackOpening();
    if (waitsForPack) way.emplace_front();
    // `next` may be captured as a view, since it refers to a constant and not to the local table.
    return Walk(std::move(way), [this, &phase, next = visit.next] {
      if (next == Finished) OnboardingController->SendCompleteMainMenu();
      phase.Set(next);
    });
  }
}

// Each step but the last is followed by a pause: seven stops with a second mode, five without.
auto OnboardingMediator::LastVisit() const -> std::deque<Stop> {
  std::deque<Stop> way;
  const auto add = [&way](Stop stop) {
    // `Pointing` leaves this unset. Here the player can go on without pressing the target and
    // leaving home.
    stop.step->WithContinue = true;
    way.insert(way.end(), {std::move(stop), {.seconds = StepTransitionDuration}});
  };
  const bool hasVideo = !GameConfigController->Config().tutorial_video_url().empty();
  add(Pointing("game_types", "instruction", Right, "classic_saga"));
  // With a video, `BottomBarView` shows the video button in place of the rules button, so the step
  // has to point at the visible one.
  add(Pointing("rules", "instruction", Right, hasVideo ? "tutorial_video_button" : "classic_rules_button"));
  if (const std::string mode = SecondMode(); !mode.empty())
    add(Pointing(mode, "instructions", Left, "second_mode"));
  way.push_back(Centred("end.title", "", false));
  return way;
}

// The first enabled mode wins: with head to head off and both reality and evolution on, the result
// is "reality".
std::string OnboardingMediator::SecondMode() const {
  const auto& config = GameConfigController->Config();
  return config.head_to_head()->enabled() ? "head_to_head"
         : config.reality()->enabled()    ? "reality"
         : config.evolution()->enabled()  ? "evolution"
                                          : "";
}

// `title` is the whole rest of the key here. An empty instruction stays empty and isn't looked up.
auto OnboardingMediator::Centred(const std::string& title, const std::string& instruction,
                                 bool withSkip) const -> Stop {
  return {{{.Title = Babel->Get(Texts + title),
            .Instruction = instruction.empty() ? "" : Babel->Get(Texts + instruction),
            .WithSkip = withSkip,
            .WithContinue = true}}};
}

// For "lineups" and "instructions" the keys are "main_menu.onboarding.lineups.title" and
// "main_menu.onboarding.lineups.instructions".
auto OnboardingMediator::Pointing(const std::string& name, const char* instruction,
                                  ::Onboarding::Views::Gravity gravity, std::string target) const -> Stop {
  return {{{.Title = Babel->Get(Texts + name + ".title"),
            .Instruction = Babel->Get(Texts + name + "." + instruction),
            .Gravity = gravity,
            .WithSkip = true,
            .Target = std::move(target)}}};
}

}  // namespace MainMenu::Views::Onboarding
