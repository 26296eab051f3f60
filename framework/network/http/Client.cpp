/*
 * Turns the short calls into a `Request` and passes it to `Perform`, which logs it, sends it
 * through a newly built performer and logs the response before the caller sees it. Every request
 * made by the short calls carries the client's own cookie jar.
 */
#include "framework/network/http/Client.h"

#include "framework/network/UriBuilder.h"

namespace Qel::Network::Http {

void IClient::Get(const std::string& url, const Fields& parameters, const Fields& headers, Lifetime& lifetime,
                  FinishCallback callback) {
  // Without parameters the address goes out exactly as given; the builder would parse it, and
  // throw if it isn't absolute.
  const std::string complete = parameters.IsEmpty() ? url : UriBuilder(url).AddParams(parameters).ToString();
  Perform({complete, HttpMethod::GET, headers, {}, {}, Cookies}, lifetime, std::move(callback));
}

void IClient::Post(const std::string& url, const Fields& parameters, const Fields& headers,
                   Lifetime& lifetime, FinishCallback callback) {
  Perform({url, HttpMethod::POST, headers, parameters, {}, Cookies}, lifetime, std::move(callback));
}

void IClient::Post(const std::string& url, std::string data, const Fields& headers, Lifetime& lifetime,
                   FinishCallback callback) {
  Perform({url, HttpMethod::POST, headers, {}, std::move(data), Cookies}, lifetime, std::move(callback));
}

void Client::Perform(const Request& request, Lifetime& lifetime, FinishCallback callback) {
  logger.Log([&] { return request.ToString(); });
  // The lambda holds its own copy of the logger, so the answer may arrive after this client is
  // gone.
  PerformerFactory->Build()->Perform(
      request, lifetime, [logger = logger, callback = std::move(callback)](const Response& response) {
        logger.Log([&] { return response.ToString(); });
        callback(response);
      });
}

}  // namespace Qel::Network::Http
