/*
 * Leads a start through its two checks by turning the controllers' answers into section changes. A
 * matching version leads to the boot check, and a loaded configuration leads to the download
 * scene; failures end in a section of their own or in a notice.
 */
#include "shell/main/views/Checks.h"

#include "engine/device/Machine.h"
#include "engine/runtime/Runtime.h"

namespace Main::Views {

void VersionCheckMediator::Init(const Value&) {
  listeners
      .Register(VersionController->CommunicationErrorSignal,
                [this] {
                  logger.Warn("Communication error");
                  Switcher->ForgetAndTo("CommunicationError");
                })
      .Register(VersionController->VersionMatchSignal,
                [this] {
                  logger.Log("Version is up to date");
                  Switcher->ForgetAndTo("BootCheck");
                })
      .Register(VersionController->VersionMismatchSignal, [this] {
        // The section isn't left here: the notice stays up and the start goes no further.
        logger.Warn("Version is too old");
        View->ShowVersionMismatch(true);
      });
}

void BootCheckMediator::Init(const Value&) {
  listeners.Register(BootConfigController->GameIsOverSignal, [this] { Switcher->ForgetAndTo("GameOver"); })
      .Register(BootConfigController->CommunicationErrorSignal,
                [this] { Switcher->ForgetAndTo("CommunicationError"); })
      .Register(BootConfigController->GameConfigLoadedSignal, this, &BootCheckMediator::OnLoaded);
}

void BootCheckMediator::OnLoaded() {
  // The locale is set from the device's language before the next scene is loaded, so that scene
  // starts with one.
  LocaleInitializer->InitLocale(Runtime::Current().System<Machine>().language);
  LevelLoader->LoadDownload();
}

}  // namespace Main::Views
