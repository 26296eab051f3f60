#include "shell/services/remote/Endpoint.h"

#include "base/Json.h"
#include "core/config/AppConfig.h"

namespace Services::Remote {

std::string Endpoint::UrlFor(const std::string& message) const {
  std::string url = AppConfig::Build().CurrentConfig->BootServer;
  if (!url.ends_with("/")) url += "/";
  return url + std::string(AppConfig::RestfulApi::Endpoint) + message +
         ".json?locale=" + Babel->CurrentLocale().QelValue;
}

ApiObject Endpoint::Parse(const std::string& body) const { return Json::Parse(body).As<ApiObject>(); }

}  // namespace Services::Remote
