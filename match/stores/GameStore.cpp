/*
 * Runs an action through the reducer and then tells the listeners, after logging the name of the
 * action's type.
 */
#include "match/stores/GameStore.h"

#include "base/TypeName.h"
#include "framework/logging/Logger.h"

namespace Match::Stores {

void GameStore::Dispatch(const Actions::Game::GameAction& action) {
  static const Qel::Logging::Logger logger("GameStore");
  logger.Log(
      [&] { return ShortTypeName(*std::visit([](const auto& one) { return &typeid(one); }, action)); });
  // Must come before the signal, because listeners read the new state through State().
  reducer(state, action);
  ChangeSignal.Dispatch();
}

}  // namespace Match::Stores
