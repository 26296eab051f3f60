#pragma once

#include "core/services/ICampaignLoader.h"
#include "core/tracking/Campaigns.h"
#include "engine/inject/Command.h"
#include "framework/hardware/IDeviceService.h"
#include "framework/remote/IActionApi.h"
#include "shell/services/Host.h"

namespace Stage0::Commands {

// The first step of every scene: settles what holds for the process, and tells the web server who is asking. The
// server starts a new session for each scene.
class BootCommand : public Command {
  void Execute() override;
  void SetUp();
  Injected<Services::IStage0Loader> Loader{this};
  Injected<Qel::Hardware::IDeviceService> DeviceService{this};
  Injected<Qel::Remote::IActionApi> ActionApi{this};
};

}  // namespace Stage0::Commands

namespace Services {

// The campaign of a deep link wins over that of the address with which the app was opened.
class TrackingCampaignLoader : public Service, public Core::Services::ICampaignLoader {
 public:
  Core::Models::Utm Current() const override {
    const Core::Models::Utm fromLink = FromDeepLink->Campaign();
    return fromLink.HasAny() ? fromLink : FromApp->Campaign();
  }

 private:
  Injected<Tracking::Services::ICampaignCollector> FromApp{this, Tracking::Models::CampaignOrigin::App};
  Injected<Tracking::Services::ICampaignCollector> FromDeepLink{this,
                                                                Tracking::Models::CampaignOrigin::DeepLink};
};

}  // namespace Services
