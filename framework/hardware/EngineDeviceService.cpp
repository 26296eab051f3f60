#include "framework/hardware/EngineDeviceService.h"

#include "engine/device/NativeBridge.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "framework/network/UserAgentBuilder.h"
#include "framework/ui/ViewHelper.h"

namespace Qel::Hardware {
namespace {

template <class T>
T& System() {
  return Runtime::Current().System<T>();
}

}  // namespace

void EngineDeviceService::PostConstruct() {
  numCameras = System<NativeBridge>().Class("android.hardware.Camera").Call<int>("getNumberOfCameras");
}

int EngineDeviceService::ScreenWidth() const { return System<Screen>().Width(); }
int EngineDeviceService::ScreenHeight() const { return System<Screen>().Height(); }
int EngineDeviceService::ScreenSleepTimeout() const { return System<Screen>().SleepTimeout(); }
void EngineDeviceService::SetScreenSleepTimeout(int seconds) { System<Screen>().SetSleepTimeout(seconds); }
Reachability EngineDeviceService::ConnectionType() const { return System<Machine>().GetReachability(); }
std::string EngineDeviceService::DeviceType() const {
  return UI::ViewHelper::IsTablet() ? "Tablet" : "Phone";
}

std::string EngineDeviceService::DeviceModel() const {
  const std::string& model = System<Machine>().model;
  return model.empty() ? "unknown_device" : model;
}

std::string EngineDeviceService::UniqueIdentifier() const {
  auto& machine = System<Machine>();
  return machine.engineName + "/" + machine.platform + "-" + machine.UniqueIdentifier();
}

std::string EngineDeviceService::UserAgent() const {
  const auto& machine = System<Machine>();
  return Network::UserAgentBuilder(machine.engineName, machine.appVersion, machine.operatingSystem)
      .Append(machine.engineName, machine.engineVersion)
      .Append("mobile_hires")
      .ToString();
}

}  // namespace Qel::Hardware
