#include "core/tracking/Campaigns.h"

#include "engine/device/Desktop.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "framework/logging/Logger.h"
#include "framework/network/UriBuilder.h"

namespace Tracking::Services {

namespace {

NameValueCollection QueryOf(const std::string& address) {
  const auto uri = Uri::Parse(address);
  return uri ? Qel::Network::UriBuilder::ParseQueryString("?" + uri->query) : NameValueCollection();
}

// On an object that survives scene loads.
template <class T>
T& TheOne(const char* name) {
  if (const Object* const object = Scene::Current().Find(name)) return *object->Get<T>();
  Object& object = Scene::Current().Create(name);
  object.KeepAcrossScenes();
  return *object.Add<T>();
}

}  // namespace

AppCampaignCollector& AppCampaignCollector::Instance() {
  return TheOne<AppCampaignCollector>("_AppCampaignCollector");
}

DeepLinkCampaignCollector& DeepLinkCampaignCollector::Instance() {
  return TheOne<DeepLinkCampaignCollector>("_DeepLinkCampaignCollector");
}

void DeepLinkCampaignCollector::Wake() {
  Runtime::Current().System<Desktop>().LinkReceived.AddListener(lifetime, this, &DeepLinkCampaignCollector::Receive);
}

void DeepLinkCampaignCollector::Receive(const std::string& link, const std::string& matchStrength) {
  campaign = {};
  eventName.clear();
  if (link.empty()) return;
  // A link may hold a card code, so only where it leads is logged.
  const Uri uri = Uri::Parse(link).value_or(Uri());
  Qel::Logging::Logger("DeepLinkCampaignCollector")
      .Log("Received dynamic link: " + uri.scheme + "://" + uri.host + ", strength: " + matchStrength);
  campaign = ExtractCampaign(link);
  eventName = Services::DeferredEvent(link);
  if (HasEvent()) DeferredEvent.Dispatch();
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
