#pragma once

#include "base/signals/Signal.h"
#include "engine/inject/Injected.h"
#include "framework/remote/IActionApi.h"
#include "framework/suspending/ISuspender.h"

namespace Core::Controllers {

// Asks whether this build is too old. Each question ends in exactly one of the three signals.
class IVersionController {
 public:
  virtual ~IVersionController() = default;
  Signal<> VersionMatchSignal, VersionMismatchSignal, CommunicationErrorSignal;
  virtual void GetVersion() = 0;
};

class VersionController : public Service, public IVersionController {
 public:
  void GetVersion() override;

 private:
  void PostConstruct() override;
  void OnVersion(const Qel::Remote::ServerEvent& event);

  Injected<Qel::Remote::IActionApi> Api{this};
  Injected<Qel::Suspending::ISuspender> Suspender{this};
};

}  // namespace Core::Controllers
