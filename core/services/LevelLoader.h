#pragma once

#include <string>

#include "base/signals/Signal.h"
#include "engine/inject/Injected.h"
#include "framework/logging/Logger.h"
#include "framework/suspending/ISuspender.h"

namespace Core::Services {

// Takes the player to the next scene, with all input blocked until it stands. Each scene has one loader, and
// is left only once: further requests are refused with a warning.
class ILevelLoader {
 public:
  virtual ~ILevelLoader() = default;
  Signal<> LeaveLevel;  // right before the scene is left
  virtual void LoadMain() = 0;
  virtual void LoadDownload() = 0;
  virtual void LoadSignin() = 0;
  virtual void LoadDashboard() = 0;
};

class EngineLevelLoader : public Service, public ILevelLoader {
 public:
  void LoadMain() override { Load("Main"); }
  void LoadDownload() override { Load("Download"); }
  void LoadSignin() override { Load("Start"); }
  void LoadDashboard() override { Load("Dashboard"); }

 private:
  void Load(const std::string& scene);

  Injected<Qel::Suspending::ISuspender> Suspender{this};
  bool hasLoaded = false;
  const Qel::Logging::Logger logger{"EngineLevelLoader"};
};

}  // namespace Core::Services
