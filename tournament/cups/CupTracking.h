/*
 * Follows a player's visit to a cup and reports how far he gets. The command waits for the signal
 * that a cup is ready, then listens to that cup's state and stats until the player leaves. Any
 * change of these works out the stage anew, and a new stage goes to both the event and the screen
 * signals.
 */
#pragma once

#include <algorithm>
#include <optional>

#include "core/controllers/IUserController.h"
#include "core/tracking/Signals.h"
#include "engine/inject/Command.h"
#include "tournament/cups/controllers/CupController.h"

// Tells analytics how far a player comes in a cup.
namespace Tournament {

using Tracking::Models::TournamentTrackingState;

inline Tracking::Models::TournamentPayload TrackingOf(const Controllers::ICupController& cup,
                                                      TournamentTrackingState state,
                                                      std::optional<bool> win = {}) {
  return {state, cup.CupStats->config()->cup_type(), cup.CupStats->current_phase(), win};
}

// Reports each stage of a visit to the cup screen once.
class TrackingCommand : public Command {
  void Execute() override {
    StartController->CupReadySignal.AddListener(lifetime, this, &TrackingCommand::Observe);
    // These two listeners live as long as the command, while those on a single cup sit in the
    // observer and are cleared here.
    StartController->CupLeftSignal.AddListener(lifetime, [this] { observer.Clear(); });
  }

  void Observe() {
    // Clearing first keeps listeners on an earlier cup from piling up. Forgetting the last stage
    // lets the next visit report the same one again.
    observer.Clear();
    reported.reset();
    observer.Register(Repository->CupController->CupStateChangeSignal, this, &TrackingCommand::Track)
        .Register(*Repository->CupController->CupStats, this, &TrackingCommand::Track)
        .AddAll();
  }

  void Track() {
    const auto& cup = Repository->CupController;
    const auto state = cup ? StateOf(*cup) : std::nullopt;
    // A missing stage returns before the exchange and leaves the last one remembered. Join,
    // nothing, Join, InBetween thus sends two reports.
    if (!state || std::exchange(reported, state) == state) return;
    const auto payload = TrackingOf(*cup, *state, WinOf(cup->States));
    EventSignals->TournamentStateEvent.Dispatch(payload);
    ScreenSignals->TournamentScreenSignal.Dispatch(payload);
  }

  static std::optional<TournamentTrackingState> StateOf(const Controllers::ICupController& cup) {
    using enum TournamentTrackingState;
    const auto& states = cup.States;
    if (states.Current() == states.Ready || states.Current() == states.Reset) return {};
    if (cup.CupStats->config()->cup_type() == Models::CupConfig::UnknownType) return {};
    if (states.HasEnded()) return Ended;
    // Join means waiting for the start in phase 0. Whatever else comes before the end is
    // InBetween.
    return states.Wait->Model.type() == "start" && cup.CupStats->current_phase() == 0 ? Join : InBetween;
  }

  std::optional<bool> WinOf(const Controllers::CupMachine& states) const {
    // Stays empty until the end, so a running cup doesn't count as lost.
    if (!states.HasEnded()) return {};
    return std::ranges::any_of(states.CupFinished->Model.firsts(),
                               [this](const auto& user) { return UserController->IsMe(user); });
  }

  Injected<Controllers::ICupStartController> StartController{this};
  Injected<Controllers::ICupControllerRepository> Repository{this};
  Injected<Core::Controllers::IUserController> UserController{this};
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
  Injected<Tracking::Signals::ScreenSignals> ScreenSignals{this};
  Listeners observer;
  std::optional<TournamentTrackingState> reported;
};

}  // namespace Tournament
