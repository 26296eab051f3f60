/*
 * Collects the keys by which the client describes itself. Values that may be unknown, the
 * advertising id and the campaign, are left out when empty, and the caller's own keys are laid
 * over the rest.
 */
#include "core/controllers/tellers/TellerWithClientInfo.h"

#include <array>

#include "base/text/Case.h"
#include "core/config/AppConfig.h"

namespace Core::Controllers::Tellers {

namespace {

std::string ClientKind(const Qel::Hardware::IDeviceService& device) {
  static constexpr std::array<const char*, 5> Names = {"mobile_lores", "mobile_hires", "standalone_hires",
                                                       "webgl_lores", "webgl_hires"};
  // The enum's value is the index, so the names must stay in the order of the client types. `at`
  // throws for a value beyond them.
  const std::string name = Names.at(static_cast<std::size_t>(device.ClientType()));
  // "mobile_hires" on the platform "Android" becomes "mobile_hires_android", while a webgl name
  // stays without a platform.
  return name.starts_with("webgl") ? name : ToLowerCase(name + "_" + device.Platform());
}

}  // namespace

std::string TellerWithClientInfo::CurrentLocale() const { return Babel->CurrentLocale().QelValue; }

ApiObject TellerWithClientInfo::ClientInfo(const ApiObject& own) const {
  ApiObject info{{"locale", CurrentLocale()},
                 {"platform", DeviceService->Platform()},
                 {"version", AppConfig::Version.ToString()},
                 {"client", ClientKind(*DeviceService)}};
  const auto add = [&](const char* key, const std::string& value) {
    if (!value.empty()) info[key] = value;
  };
  add("advertising_id", AdvertisingIdLoader->AdvertisingId());
  info["device_type"] = DeviceService->DeviceType();
  const Models::Utm campaign = CampaignLoader->Current();
  add("utm_source", campaign.Source);
  add("utm_medium", campaign.Medium);
  add("utm_campaign", campaign.Campaign);
  add("utm_content", campaign.Content);
  add("utm_term", campaign.Term);
  // Comes last so that an own key replaces a general one of the same name.
  for (const auto& [key, value] : own) info[key] = value;
  return info;
}

}  // namespace Core::Controllers::Tellers
