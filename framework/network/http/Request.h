#pragma once

#include <memory>
#include <optional>
#include <string>

#include "framework/network/http/CookieJar.h"

namespace Qel::Network::Http {

enum class HttpMethod { GET, POST };

struct Request {
  std::string Url;  // complete, with its query
  HttpMethod Method = HttpMethod::GET;
  Dictionary<std::string, std::string> Headers;
  Dictionary<std::string, std::string> Parameters;  // form fields
  std::optional<std::string> Body;                  // raw; wins over the fields
  std::shared_ptr<CookieJar> Cookies;               // sent, and updated from the answer

  std::string ToString() const;  // for logs: names, but no values, nor the address's query
};

struct Response {
  std::string Body;
  int Status = 0;
  std::string Message;  // the status text, or why there was no answer
  Dictionary<std::string, std::string> Headers;
  std::shared_ptr<CookieJar> Cookies;  // the request's

  bool IsSuccess() const { return Status >= 200 && Status <= 299; }
  // The response for a request that got no answer; it has the status 409.
  static Response BuildError(std::string message);
  std::string ToString() const;  // for logs: names, but no values
};

}  // namespace Qel::Network::Http
