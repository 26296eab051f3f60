/*
 * Builds the addresses of web actions and parses their JSON replies.
 */
#include "shell/services/remote/Endpoint.h"

#include "base/Json.h"
#include "core/config/AppConfig.h"

namespace Services::Remote {

std::string Endpoint::UrlFor(const std::string& message) const {
  // No slash is inserted before the message, so the configured address must bring its own. Message
  // "boot" adds "boot.json?locale=" and the current locale.
  return AppConfig::Build().CurrentConfig->AddressOf(AppConfig::RestfulApi::Endpoint) + message +
         ".json?locale=" + Babel->CurrentLocale().QelValue;
}

ApiObject Endpoint::Parse(const std::string& body) const { return Json::Parse(body).As<ApiObject>(); }

}  // namespace Services::Remote
