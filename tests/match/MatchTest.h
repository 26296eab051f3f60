/*
 * Begins a journey as a guest and gives derived fixtures typed access to the match's controller,
 * its states and the stores of both players. The accessors look things up at each call and keep
 * nothing, so they suit a test in which one match follows another. While a match may still be
 * opening, IsPlaying is the one to ask first.
 */
#pragma once

#include "match/controllers/classic/GameController.h"
#include "match/stores/GameStore.h"
#include "tests/game/JourneyTest.h"

// A new guest at home, and what a test needs to know of a classic match.
class MatchTest : public JourneyTest {
 protected:
  static constexpr const char *Pitch = "Dashboard, Game", *Result = "Dashboard, MatchFinished";

  void SetUp() override {
    Start();
    Do("click Guest");
  }

  Match::Controllers::Classic::GameController& Game() {
    return *Get<Match::Controllers::Classic::GameController>();
  }
  Match::Controllers::Classic::GameMachine& States() { return Game().States; }
  bool IsPlaying() {
    // The binding is tested first, so that Game() isn't asked for a controller that isn't bound
    // yet.
    return Context::Current()->injector.IsBound<Match::Controllers::Classic::GameController>() &&
           Game().IsReady;
  }
  Match::Stores::GameStore& Store(Match::Stores::StoreType type = Match::Stores::StoreType::Me) {
    return *Context::Current()->injector.Get<Match::Stores::GameStore>(type);
  }
  const Match::Stores::GameState& Mine() { return Store().State(); }
  const Match::Stores::GameState& Theirs() { return Store(Match::Stores::StoreType::Other).State(); }
};
