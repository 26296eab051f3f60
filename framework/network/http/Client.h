/*
 * Splits a client into short calls, written once in `IClient`, and the sending, which a subclass
 * supplies as `Perform`. A test or another transport therefore needs to override just that one
 * method.
 */
#pragma once

#include <memory>
#include <string>

#include "framework/logging/Logger.h"
#include "framework/network/http/EngineRequestPerformer.h"

namespace Qel::Network::Http {

// Sends requests that share one cookie jar. The callback comes once, later, on the main thread.
class IClient {
 public:
  using Fields = Dictionary<std::string, std::string>;

  virtual ~IClient() = default;
  virtual void Perform(const Request& request, Lifetime& lifetime, FinishCallback callback) = 0;

  void Get(const std::string& url, const Fields& parameters, const Fields& headers, Lifetime& lifetime,
           FinishCallback callback);
  void Post(const std::string& url, const Fields& parameters, const Fields& headers, Lifetime& lifetime,
            FinishCallback callback);
  // The type of the second argument decides: a dictionary is sent as form fields, a string as the
  // raw body.
  void Post(const std::string& url, std::string data, const Fields& headers, Lifetime& lifetime,
            FinishCallback callback);

  // The pointer can't be replaced, but the jar's content changes with the answers. Requests and
  // responses share its ownership, so it can outlive the client.
  const std::shared_ptr<CookieJar> Cookies = std::make_shared<CookieJar>();
};

class Client : public IClient {
 public:
  explicit Client(std::shared_ptr<IRequestPerformerFactory> performerFactory)
      : PerformerFactory(std::move(performerFactory)) {}
  void Perform(const Request& request, Lifetime& lifetime, FinishCallback callback) override;

 private:
  // Asked for a performer once per request.
  std::shared_ptr<IRequestPerformerFactory> PerformerFactory;
  Logging::Logger logger{"HttpClient"};
};

}  // namespace Qel::Network::Http
