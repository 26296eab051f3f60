/*
 * Checks the services that connect the game with the device: links that open it, pauses, the
 * description sent to servers and the build label. The tests change the simulated systems of the
 * runtime, such as Desktop or Machine, and then look at what the services report or signal.
 */
#include <gmock/gmock.h>

#include "engine/device/Desktop.h"
#include "engine/device/Machine.h"
#include "engine/device/NativeBridge.h"
#include "engine/render/Label.h"
#include "framework/build/EngineBuildPresenter.h"
#include "framework/hardware/ApplicationLifecycle.h"
#include "framework/hardware/DynamicLinkService.h"
#include "framework/hardware/EngineDeviceService.h"
#include "tests/support/EngineTest.h"

using HardwareTest = EngineTest;
using namespace Qel::Hardware;

TEST_F(HardwareTest, EachLinkCountsOnce) {
  auto service = CloudDynamicLinkService::Instance();
  int changes = 0;
  Lifetime lifetime;
  service->ChangeSignal.AddListener(lifetime, [&] { ++changes; });

  auto& links = runtime.System<Desktop>().LinkReceived;
  // An empty link is dropped and leaves no URL behind.
  links.Dispatch("", "weak");
  EXPECT_FALSE(service->LastUrl);
  // The second link differs from the first only in the case of its host and in naming the default
  // port of https, so it is the same link: three arrive, two count.
  for (const char* link :
       {"https://a.example/c/ONE", "https://A.example:443/c/ONE", "https://a.example/c/TWO"}) {
    links.Dispatch(link, "unique");
  }
  EXPECT_EQ(changes, 2);
  EXPECT_EQ(service->LastUrl->path, "/c/TWO");
}

TEST_F(HardwareTest, TheLifecycleTellsOfPauses) {
  auto& lifecycle = ApplicationLifecycle::Instance();
  EXPECT_EQ(&lifecycle, &ApplicationLifecycle::Instance());
  std::string seen;
  Lifetime lifetime;
  lifecycle.PauseSignal.AddListener(lifetime, [&] { seen += "pause "; });
  lifecycle.ResumeSignal.AddListener(lifetime, [&] { seen += "resume "; });
  runtime.SetPaused(true);
  runtime.SetPaused(false);
  EXPECT_EQ(seen, "pause resume ");
}

TEST_F(HardwareTest, TheDeviceTellsServersWhatItIs) {
  auto& machine = runtime.System<Machine>();
  machine.operatingSystem = "Debian";
  machine.model = "";
  EngineDeviceService service;
  service.PostConstruct();
  EXPECT_EQ(service.DeviceModel(), "unknown_device");
  EXPECT_EQ(service.UserAgent(), machine.engineName + "/" + machine.appVersion + " (Debian) " +
                                     machine.engineName + "/" + machine.engineVersion + " mobile_hires");
  EXPECT_THAT(service.UniqueIdentifier(), testing::MatchesRegex(machine.engineName + "/Linux-[0-9a-f]+"));
  runtime.System<NativeBridge>().Class("android.hardware.Camera").operations["getNumberOfCameras"] =
      [](auto&) { return 2; };
  // The bridge has only now learned to answer with a number of cameras, so the service has to look
  // again.
  service.PostConstruct();
  EXPECT_TRUE(service.HasCamera());
}

TEST_F(HardwareTest, DevelopmentBuildsSayWhatTheyAre) {
  Qel::Build::AppBuildService service;
  service.RegisterConfig(
      std::make_shared<Qel::Build::AppBuildConfig>("production", "https://a.example", true));
  service.RegisterConfig(std::make_shared<Qel::Build::AppBuildConfig>("test", "", false));
  // The first configuration that is registered becomes the current one, and a later one doesn't
  // replace it.
  EXPECT_EQ(service.CurrentConfig->Name, "production");

  Qel::Build::EngineBuildPresenter().Init(*service.CurrentConfig);
  auto* label = scene.FindFirst<Label>();
  ASSERT_TRUE(label);
  EXPECT_THAT(label->Text(), testing::StartsWith("production/"));
  // The second configuration must also remove the label that the first one has put into the scene.
  Qel::Build::EngineBuildPresenter().Init(*service.AvailableConfigs[1]);
  EXPECT_FALSE(scene.FindFirst<Label>());
  EXPECT_EQ(scene.Roots().size(), 1);
}
