#include "engine/device/Desktop.h"
#include "framework/build/AppBuildService.h"
#include "framework/hardware/ApplicationLifecycle.h"
#include "framework/hardware/DynamicLinkService.h"
#include "tests/support/EngineTest.h"

using HardwareTest = EngineTest;
using namespace Qel::Hardware;

TEST_F(HardwareTest, EachLinkCountsOnce) {
  auto service = CloudDynamicLinkService::Instance();
  int changes = 0;
  Lifetime lifetime;
  service->ChangeSignal.AddListener(lifetime, [&] { ++changes; });

  auto& links = runtime.System<Desktop>().LinkReceived;
  links.Dispatch("", "weak");
  EXPECT_FALSE(service->LastUrl);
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
