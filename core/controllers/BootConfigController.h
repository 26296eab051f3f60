#pragma once

#include "base/signals/Signal.h"
#include "core/controllers/base/ApiController.h"
#include "core/controllers/tellers/TellerWithClientInfo.h"
#include "core/models/boot/Config.h"

namespace Core::Controllers {

// Asks the boot server where everything is. Each question ends in exactly one of the three signals.
class IBootConfigController {
 public:
  virtual ~IBootConfigController() = default;
  Signal<> GameIsOverSignal, CommunicationErrorSignal, GameConfigLoadedSignal;
  virtual Models::Boot::Config& Config() const = 0;
  virtual void Load() = 0;
};

// Speaks the device's language: the player's may not be known yet.
class BootConfigTeller : public Tellers::TellerWithClientInfo {
  std::string CurrentLocale() const override;
};

class BootConfigController : public Base::ActionController, public IBootConfigController {
 public:
  Models::Boot::Config& Config() const override { return *config; }
  void Load() override { Ask("boot", Teller->ClientInfo()); }

 private:
  void PostConstruct() override { ListenForAnswer("boot", &BootConfigController::OnBoot); }
  void OnBoot(const ServerEvent& event);
  bool Take(const ServerEvent& event);

  Injected<BootConfigTeller> Teller{this};
  Injected<Models::Boot::Config> config{this};
};

}  // namespace Core::Controllers
