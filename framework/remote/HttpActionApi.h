#pragma once

#include "engine/inject/Injected.h"
#include "framework/network/http/Client.h"
#include "framework/remote/IActionApi.h"

namespace Qel::Remote {

class HttpActionApi : public Service, public IActionApi {
 public:
  void Send(const std::string& message, const ApiObject& data = {}) override;
  void AddTransformer(std::shared_ptr<IActionApiTransformer> transformer) override;

  // Prepares an action whose data may only be known after the scene has ended. The returned function sends it to the
  // present address with the present session, and ignores the answer.
  std::function<void(const ApiObject& data)> Detach(const std::string& message);

 private:
  Network::Http::Request Prepare(const std::string& message, const ApiObject& data);
  void OnResponse(const std::string& message, const Network::Http::Response& response);
  void Fail(const std::string& message, int status, const std::string& reason);

  Injected<Network::Http::IClient> Client{this};
  Injected<IEndpoint> Endpoint{this};
  List<std::shared_ptr<IActionApiTransformer>> transformers;
};

}  // namespace Qel::Remote
