#pragma once

#include <functional>

#include "base/signals/Signal.h"
#include "match/actions/Game.h"
#include "match/stores/GameState.h"

namespace Match::Stores {

enum class StoreType { Me, Other };

// The one-way flow of a side of the pitch: views dispatch actions, the reducer changes the state and sends the
// requests, and the views draw the new state.
//
//   Injected<GameStore> Store{this, StoreType::Me};
class GameStore {
 public:
  using Reducer = std::function<void(GameState&, const Actions::Game::GameAction&)>;

  explicit GameStore(Reducer reducer) : reducer(std::move(reducer)) {}

  Signal<> ChangeSignal;  // after every action, whether it changed anything or not
  const GameState& State() const { return state; }
  void Dispatch(const Actions::Game::GameAction& action);

 private:
  GameState state;
  const Reducer reducer;
};

}  // namespace Match::Stores
