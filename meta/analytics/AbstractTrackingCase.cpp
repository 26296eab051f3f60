#include "meta/analytics/AbstractTrackingCase.h"

#include "engine/runtime/Runtime.h"

// The delayed call may outlive the context, so it captures only values and objects that live as long as the process.
namespace Tracking::Trackers::Analytics {

namespace {

using Parameter = ::Analytics::Parameter;

::Analytics& Client() { return Runtime::Current().System<::Analytics>(); }

// The two campaigns are never mixed.
std::vector<Parameter> WithCampaign(const Services::ICampaignCollector& link,
                                    const Services::ICampaignCollector& app,
                                    const std::vector<Parameter>& own) {
  const Core::Models::Utm utm = link.Campaign().HasAny() ? link.Campaign() : app.Campaign();
  std::vector<Parameter> all{{Parameter::Campaign, utm.Campaign},
                             {Parameter::Source, utm.Source},
                             {Parameter::Medium, utm.Medium},
                             {Parameter::Term, utm.Term},
                             {Parameter::Content, utm.Content}};
  all.insert(all.end(), own.begin(), own.end());
  std::erase_if(all, [](const Parameter& parameter) {
    const auto* text = parameter.value.If<std::string>();
    return text && text->empty();
  });
  return all;
}

}  // namespace

void AbstractTrackingCase::TrackEvent(const std::string& name, const Parameters& parameters) {
  Timing->After(TrackingDelayInSeconds,
                [name, all = WithCampaign(*DeepLinkCampaignCollector, *AppCampaignCollector, parameters)] {
                  Client().LogEvent(name, all);
                });
}

// A screen view takes the campaign of the moment at which it is sent.
void AbstractTrackingCase::TrackScreen(std::string_view path) {
  if (path.empty()) return;
  Timing->After(TrackingDelayInSeconds, [path = std::string(path), link = DeepLinkCampaignCollector.Shared(),
                                         app = AppCampaignCollector.Shared()] {
    Client().LogEvent(
        Event::ScreenView,
        WithCampaign(*link, *app, {{Parameter::ScreenName, path}, {Parameter::ScreenClass, ScreenClass}}));
  });
}

void AbstractTrackingCase::TrackUserProperties(Dictionary<std::string, std::string> properties) {
  Timing->After(TrackingDelayInSeconds, [properties = std::move(properties)] {
    for (const auto& [name, value] : properties)
      if (!value.empty()) Client().SetUserProperty(name, value);
  });
}

}  // namespace Tracking::Trackers::Analytics
