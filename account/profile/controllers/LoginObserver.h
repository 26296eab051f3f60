#pragma once

#include "account/profile/controllers/ProfileControllers.h"
#include "account/profile/services/IOverrides.h"
#include "base/signals/Listeners.h"
#include "core/hooks/HookMoment.h"
#include "framework/hooks/Hook.h"
#include "framework/notifications/Notifier.h"
#include "framework/sections/ISwitcher.h"

namespace Profile::Controllers {

// After each sign-in to the game: first the form with what the server lacks, then the username generator, if the server
// or the player wants it.
class LoginObserver : public Service {
  void PostConstruct() override;
  void Begin(std::function<void()> done);
  void OnStatus();
  void OnError(const std::shared_ptr<Core::Models::Error>& error);
  void AfterForm();
  void End();

  Injected<Qel::Hooks::IHook> PostLogin{this, Core::Hooks::HookMoment::PostLogin};
  Injected<IProfileController> ProfileController{this};
  Injected<IUsernameGeneratorController> UsernameGeneratorController{this};
  Injected<Services::IOverrides> Overrides{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Listeners listeners;
  std::function<void()> onDone;
  bool hasStatus = false;
};

}  // namespace Profile::Controllers
