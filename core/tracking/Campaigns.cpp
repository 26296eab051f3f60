/*
 * Finds out which campaign brought the player, from the address that opened the app or from a link
 * followed later. Each collector lives on a named object that outlasts its scene, and replaces its
 * campaign whenever it reads a new address. Both use `ExtractCampaign`; the one for deep links
 * also looks for an event and signals it.
 */
#include "core/tracking/Campaigns.h"

#include "engine/device/Desktop.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "framework/logging/Logger.h"
#include "framework/network/UriBuilder.h"

namespace Tracking::Services {

namespace {

NameValueCollection QueryOf(const Uri& uri) {
  return Qel::Network::UriBuilder::ParseQueryString("?" + uri.query);
}

// For the log: the rest of an address may hold a card code.
std::string PlaceOf(const Uri& uri) { return uri.scheme + "://" + uri.host; }

// On an object that survives scene loads.
template <class T>
T& TheOne(const char* name) {
  // Looked up first because the bindings ask for the collectors in every scene; otherwise each
  // scene would add another one.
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
  // Tied to the component's lifetime, so the listener doesn't outlive it.
  Runtime::Current().System<Desktop>().LinkReceived.AddListener(lifetime, this,
                                                                &DeepLinkCampaignCollector::Receive);
}

void DeepLinkCampaignCollector::Receive(const std::string& link, const std::string& matchStrength) {
  // Cleared before the check, so that an empty link leaves nothing of the previous one behind.
  campaign = {};
  eventName.clear();
  if (link.empty()) return;
  Qel::Logging::Logger("DeepLinkCampaignCollector")
      .Log("Received dynamic link: " + PlaceOf(Uri::Parse(link).value_or(Uri())) +
           ", strength: " + matchStrength);
  campaign = ExtractCampaign(link);
  // The namespace is needed: inside the class, `DeferredEvent` is the signal and hides the
  // function.
  eventName = Services::DeferredEvent(link);
  // Comes last, so that listeners who ask for the event's name or the campaign get those of this
  // link.
  if (HasEvent()) DeferredEvent.Dispatch();
}

void AppCampaignCollector::UpdateFromApp() {
  campaign = ExtractCampaign(Runtime::Current().System<Desktop>().OpenedAddress());
}

Core::Models::Utm ExtractCampaign(const std::string& address) {
  if (address.empty()) return {};
  static const Qel::Logging::Logger logger{"UrlCampaignExtractor"};
  const auto uri = Uri::Parse(address);
  if (!uri) {
    logger.Error("The address with which the app was opened can't be read.");
    return {};
  }
  logger.Log([&] { return "Parsing URL: " + PlaceOf(*uri); });
  const NameValueCollection query = QueryOf(*uri);
  // Filled by position: campaign, source, medium, term, content. All are texts, so a swapped pair
  // would compile and mix up the reports.
  const Core::Models::Utm campaign{query.Get("utm_campaign"), query.Get("utm_source"),
                                   query.Get("utm_medium"), query.Get("utm_term"), query.Get("utm_content")};
  logger.Log([&] { return "Parsed: " + campaign.ToString(); });
  return campaign;
}

std::string DeferredEvent(const std::string& address) {
  const auto uri = Uri::Parse(address);
  // A query of "deferred_event=gift" gives "gift"; an address that can't be parsed gives an empty
  // text.
  return uri ? QueryOf(*uri).Get("deferred_event") : "";
}

}  // namespace Tracking::Services
