#pragma once

#include "engine/inject/Injected.h"
#include "framework/hardware/IDeviceService.h"

namespace Qel::Hardware {

class EngineDeviceService : public IDeviceService, public Injectable {
 public:
  void PostConstruct() override;

  bool HasCamera() const override { return numCameras > 0; }
  int NumCameras() const override { return numCameras; }
  int ScreenWidth() const override;
  int ScreenHeight() const override;
  std::string DeviceModel() const override;
  MobileClientType ClientType() const override { return MobileClientType::mobile_hires; }
  std::string DeviceType() const override;
  bool HidesRetina() const override { return false; }
  int ScreenSleepTimeout() const override;
  void SetScreenSleepTimeout(int seconds) override;
  bool LowMemory() const override { return true; }
  std::string UniqueIdentifier() const override;
  std::string UserAgent() const override;
  std::string Platform() const override { return "Android"; }  // the servers know no desktop platform
  Reachability ConnectionType() const override;

 private:
  int numCameras = 0;
};

}  // namespace Qel::Hardware
