/*
 * Builds log texts from keys alone, and the response that stands in for a missing answer.
 */
#include "framework/network/http/Request.h"

namespace Qel::Network::Http {

namespace {

std::string Names(const char* label, const List<std::string>& names) {
  // Without names the label is left out too.
  return names.IsEmpty() ? "" : label + names.Join(" ") + " ";
}

std::string CookieNames(const std::shared_ptr<CookieJar>& jar) {
  return jar ? " cookies: " + Names("", jar->Names()) : "";
}

}  // namespace

std::string Request::ToString() const {
  // Without a "?" `find` gives npos, and `substr` keeps the whole address.
  return std::string("<Request ") + (Method == HttpMethod::GET ? "GET " : "POST ") +
         Url.substr(0, Url.find('?')) +
         " data: " + (Body ? " [with-raw-body-bytes] " : Names("", Parameters.Keys())) +
         CookieNames(Cookies) + Names(" headers: ", Headers.Keys()) + " >";
}

Response Response::BuildError(std::string message) {
  // 409 lies outside 200 to 299, so `IsSuccess` is false. The new, empty jar keeps `Cookies` from
  // being null.
  return {"", 409, std::move(message), {}, std::make_shared<CookieJar>()};
}

std::string Response::ToString() const {
  return std::string("<Response") + (IsSuccess() ? " [success] " : " [error] ") + std::to_string(Status) +
         " message: " + Message + CookieNames(Cookies) + Names(" headers: ", Headers.Keys()) + " >";
}

}  // namespace Qel::Network::Http
