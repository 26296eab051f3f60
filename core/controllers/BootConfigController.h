#pragma once

#include <memory>

#include "base/signals/Signal.h"
#include "core/controllers/tellers/TellerWithClientInfo.h"
#include "core/models/boot/Config.h"
#include "framework/remote/IActionApi.h"
#include "framework/suspending/ISuspender.h"

namespace Core::Controllers {

// Asks the boot server where everything is. Each question ends in exactly one of the three signals.
class IBootConfigController {
 public:
  virtual ~IBootConfigController() = default;
  Signal<> GameIsOverSignal, CommunicationErrorSignal, GameConfigLoadedSignal;
  virtual Models::Boot::Config& Config() const = 0;
  virtual void Load() = 0;
};

class IBootConfigTeller {
 public:
  virtual ~IBootConfigTeller() = default;
  virtual void Load() = 0;
};

class BootConfigController : public Service, public IBootConfigController {
 public:
  Models::Boot::Config& Config() const override { return *config; }
  void Load() override;

 private:
  void PostConstruct() override;
  void OnBoot(const Qel::Remote::ServerEvent& event);
  bool Take(const Qel::Remote::ServerEvent& event);

  Injected<Qel::Suspending::ISuspender> Suspender{this};
  Injected<Qel::Remote::IActionApi> Api{this};
  Injected<IBootConfigTeller> Teller{this};
  Injected<Models::Boot::Config> config{this};
};

// Speaks the device's language: the player's may not be known yet.
class BootConfigTeller : public Tellers::TellerWithClientInfo, public IBootConfigTeller {
 public:
  void Load() override { Api->Send("boot", ClientInfo()); }

 private:
  std::string CurrentLocale() const override;
  Injected<Qel::Remote::IActionApi> Api{this};
};

}  // namespace Core::Controllers
