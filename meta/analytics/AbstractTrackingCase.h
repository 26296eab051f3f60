#pragma once

#include "core/tracking/Campaigns.h"
#include "engine/device/Analytics.h"
#include "engine/inject/Injected.h"
#include "framework/async/ITiming.h"

namespace Tracking::Trackers::Analytics {

// Base of the observers that report to the analytics client. Every call is made two seconds later, in the order given,
// and also when the scene has been left meanwhile.
//
//   TrackEvent("lineup_created", {{"lineup_id", lineup.LineupId}});
class AbstractTrackingCase : public Service {
 public:
  static constexpr int TrackingDelayInSeconds = 2;
  static constexpr const char* ScreenClass = "Runtime";

 protected:
  using Event = ::Analytics::Event;
  using Parameter = ::Analytics::Parameter;
  using Parameters = std::vector<Parameter>;

  // Sends the campaign's parameters first, if a campaign is known, and leaves out empty texts.
  void TrackEvent(const std::string& name, const Parameters& parameters = {});
  void TrackScreen(std::string_view path);                                    // ignores an empty path
  void TrackUserProperties(Dictionary<std::string, std::string> properties);  // leaves out empty ones

 private:
  Injected<Qel::Async::ITiming> Timing{this};
  Injected<Services::ICampaignCollector> AppCampaignCollector{this, Models::CampaignOrigin::App};
  Injected<Services::ICampaignCollector> DeepLinkCampaignCollector{this, Models::CampaignOrigin::DeepLink};
};

}  // namespace Tracking::Trackers::Analytics
