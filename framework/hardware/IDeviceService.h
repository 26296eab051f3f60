#pragma once

#include <string>

#include "engine/device/Machine.h"

namespace Qel::Hardware {

enum class MobileClientType { mobile_lores, mobile_hires, standalone_hires, webgl_lores, webgl_hires };

// What the servers and some screens want to know of the device.
class IDeviceService {
 public:
  virtual ~IDeviceService() = default;
  virtual bool HasCamera() const = 0;
  virtual int NumCameras() const = 0;
  virtual int ScreenWidth() const = 0;  // in pixels
  virtual int ScreenHeight() const = 0;
  virtual std::string DeviceModel() const = 0;
  virtual MobileClientType ClientType() const = 0;
  virtual std::string DeviceType() const = 0;  // "Tablet" or "Phone"
  virtual bool HidesRetina() const = 0;
  virtual int ScreenSleepTimeout() const = 0;  // in seconds, -1 = never while the game is in front
  virtual void SetScreenSleepTimeout(int seconds) = 0;
  virtual bool LowMemory() const = 0;
  virtual std::string UniqueIdentifier() const = 0;  // a guest's only credential: never log it
  virtual std::string UserAgent() const = 0;
  virtual std::string Platform() const = 0;
  virtual Reachability ConnectionType() const = 0;
};

}  // namespace Qel::Hardware
