#pragma once

#include "match/controllers/classic/GameController.h"
#include "match/stores/GameStore.h"
#include "tests/game/JourneyTest.h"

// A new guest at home, and what a journey through a classic match asks.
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
    return Context::Current()->injector.IsBound<Match::Controllers::Classic::GameController>() &&
           Game().IsReady;
  }
  Match::Stores::GameStore& Store(Match::Stores::StoreType type = Match::Stores::StoreType::Me) {
    return *Context::Current()->injector.Get<Match::Stores::GameStore>(type);
  }
  const Match::Stores::GameState& Mine() { return Store().State(); }
  const Match::Stores::GameState& Theirs() { return Store(Match::Stores::StoreType::Other).State(); }

  // Lets frames pass until it holds; false when the time is up.
  [[nodiscard]] bool Until(const std::function<bool()>& holds, double seconds = 40) {
    for (int left = static_cast<int>(seconds * 60); !holds(); --left) {
      if (left == 0) return false;
      program->journey.Frame();
    }
    return true;
  }
  // One step without the calm second that `Do` waits for: for gestures, and while input is blocked.
  void Step(const std::string& step) { program->journey.Do(step); }
};
