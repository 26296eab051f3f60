/*
 * Remembers in the preferences that a guest has begun to link an account, so that the next scene
 * still knows it. StartConnect writes the mark and PostConstruct reads it back. A successful link
 * or an ordinary login wipes it.
 */
#include "account/controllers/StrategyController.h"

#include "engine/device/Preferences.h"
#include "engine/runtime/Runtime.h"

namespace Account::Controllers {

using Qel::ModelPersistence::ModelPersistence;

StrategyController::StrategyController()
    : persistence(Runtime::Current().System<Preferences>(), flow, "AccountFlow", "strategy_controller",
                  {{"state", ModelPersistence::DumpType::String}}) {}

void StrategyController::PostConstruct() {
  persistence.Load();
  ConnectController->SuccessSignal.AddListener(lifetime, this, &StrategyController::FinishConnect);
  SessionController->LoginSignal.AddListener(lifetime, this, &StrategyController::FinishConnect);
}

void StrategyController::StartConnect() {
  flow.Set("state", Models::AccountFlow::State::Connect);
  persistence.Save();
}

// Clears the stored copy and the one in memory. With flow empty, state() falls back to Login, so
// IsConnecting() turns false at once.
void StrategyController::FinishConnect() {
  persistence.Delete();
  flow.Clear();
}

}  // namespace Account::Controllers
