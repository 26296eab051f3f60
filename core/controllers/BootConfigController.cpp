/*
 * Turns the boot server's answer into one signal: a communication error if `Take` refuses it,
 * otherwise game over or config loaded.
 */
#include "core/controllers/BootConfigController.h"

#include "base/Log.h"
#include "engine/device/Machine.h"
#include "engine/runtime/Runtime.h"
#include "framework/i18n/Mapping.h"

namespace Core::Controllers {

void BootConfigController::OnBoot(const ServerEvent& event) {
  if (!Take(event)) return CommunicationErrorSignal.Dispatch();
  (config->HasGameOver() ? GameIsOverSignal : GameConfigLoadedSignal).Dispatch();
}

bool BootConfigController::Take(const ServerEvent& event) {
  if (event.IsError() || event.o.IsEmpty()) return false;
  try {
    config->Update(event.o);
    return config->IsValid();
  } catch (const std::exception& error) {
    // An update that throws is logged and counts as a refused answer, so the asker still gets a
    // signal.
    Log::Warning(error.what());
    return false;
  }
}

std::string BootConfigTeller::CurrentLocale() const {
  return Qel::I18n::Mapping::FromEngine(Runtime::Current().System<Machine>().language).QelValue;
}

}  // namespace Core::Controllers
