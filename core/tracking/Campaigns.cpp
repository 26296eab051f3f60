#include "core/tracking/Campaigns.h"

#include "engine/device/Desktop.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "framework/logging/Logger.h"
#include "framework/network/UriBuilder.h"
#include "framework/ui/EngineFactory.h"

namespace Tracking::Services {

namespace {

NameValueCollection QueryOf(const std::string& address) {
  const auto uri = Uri::Parse(address);
  return uri ? Qel::Network::UriBuilder::ParseQueryString(uri->query) : NameValueCollection();
}

}  // namespace

AppCampaignCollector& AppCampaignCollector::Instance() {
  static constexpr const char* ObjectName = "_AppCampaignCollector";
  if (const Object* const object = Scene::Current().Find(ObjectName))
    return *object->Get<AppCampaignCollector>();
  return Qel::UI::EngineFactory::CreateAsRoot<AppCampaignCollector>(true);
}

void AppCampaignCollector::UpdateFromApp() {
  campaign = ExtractCampaign(Runtime::Current().System<Desktop>().OpenedAddress());
}

Core::Models::Utm ExtractCampaign(const std::string& address) {
  const NameValueCollection query = QueryOf(address);
  const Core::Models::Utm campaign{query.Get("utm_campaign"), query.Get("utm_source"),
                                   query.Get("utm_medium"), query.Get("utm_term"), query.Get("utm_content")};
  static const Qel::Logging::Logger logger{"UrlCampaignExtractor"};
  logger.Log([&] { return "Parsed: " + campaign.ToString(); });
  return campaign;
}

std::string DeferredEvent(const std::string& address) { return QueryOf(address).Get("deferred_event"); }

}  // namespace Tracking::Services
