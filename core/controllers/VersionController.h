#pragma once

#include "base/signals/Signal.h"
#include "core/controllers/base/ApiController.h"

namespace Core::Controllers {

// Asks whether this build is too old. Each question ends in exactly one of the three signals.
class IVersionController {
 public:
  virtual ~IVersionController() = default;
  Signal<> VersionMatchSignal, VersionMismatchSignal, CommunicationErrorSignal;
  virtual void GetVersion() = 0;
};

class VersionController : public Base::ActionController, public IVersionController {
 public:
  void GetVersion() override { Ask("version"); }

 private:
  void PostConstruct() override { ListenForAnswer("version", &VersionController::OnVersion); }
  void OnVersion(const ServerEvent& event);
};

}  // namespace Core::Controllers
