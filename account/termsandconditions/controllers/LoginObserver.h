#pragma once

#include "account/termsandconditions/controllers/TermsAndConditionsController.h"
#include "base/signals/Listeners.h"
#include "core/hooks/HookMoment.h"
#include "framework/hooks/Hook.h"
#include "framework/notifications/Notifier.h"
#include "framework/sections/ISwitcher.h"

namespace TermsAndConditions::Controllers {

// Runs after each sign-in. A player with new terms can't go on before he has accepted them.
class LoginObserver : public Service {
  void PostConstruct() override;
  void Begin(std::function<void()> done);
  void OnStatus(const std::shared_ptr<Models::Status>& status);
  void End();

  Injected<Qel::Hooks::IHook> PostLogin{this, Core::Hooks::HookMoment::PostLogin};
  Injected<ITermsAndConditionsController> Controller{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Listeners listeners;
  std::function<void()> onDone;
};

}  // namespace TermsAndConditions::Controllers
