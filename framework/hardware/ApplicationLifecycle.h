#pragma once

#include "base/signals/Signal.h"
#include "engine/scene/Component.h"
#include "framework/logging/Logger.h"

namespace Qel::Hardware {

// The program goes to the background and comes back.
class IApplicationLifecycle {
 public:
  virtual ~IApplicationLifecycle() = default;
  Signal<> PauseSignal;
  Signal<> ResumeSignal;
};

class ApplicationLifecycle : public Component, public IApplicationLifecycle {
 public:
  // The process's one instance, made at its first use on an object that survives scene loads.
  static ApplicationLifecycle& Instance();

  void OnPause(bool paused) override;

 private:
  Logging::Logger logger{"ApplicationSignal"};
};

}  // namespace Qel::Hardware
