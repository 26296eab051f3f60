#pragma once

#include <memory>
#include <string>

#include "framework/network/http/Request.h"
#include "framework/remote/EventDispatcher.h"

namespace Qel::Remote {

// Sees every request before it is sent, and every response before it is read.
class IActionApiTransformer {
 public:
  virtual ~IActionApiTransformer() = default;
  virtual void TransformRequest(Network::Http::Request& /*request*/) {}
  virtual void TransformResponse(const Network::Http::Response& /*response*/) {}
};

// Where the actions are, and how their answers are read.
class IEndpoint {
 public:
  virtual ~IEndpoint() = default;
  virtual std::string UrlFor(const std::string& message) const = 0;
  virtual ApiObject Parse(const std::string& body) const = 0;  // throws for anything but a JSON object
};

// Actions of the server outside the realtime connection, such as "session/login_via_device". The answer comes later on
// the dispatcher under the action's name. A failed action is answered with {"error": reason}, once under its own name
// and once as `Message::Connection::Error`.
class IActionApi {
 public:
  virtual ~IActionApi() = default;
  virtual void Send(const std::string& message, const ApiObject& data = {}) = 0;
  // The same call as in `IRealtimeApi`, so that controllers can ask either.
  void Ask(const std::string& message, const ApiObject& data, const Lifetime&) { Send(message, data); }
  virtual void AddTransformer(std::shared_ptr<IActionApiTransformer> transformer) = 0;
  void Receive(const std::string& message, const ApiObject& data) {
    dispatcher.Dispatch(message, {message, data});
  }

  EventDispatcher dispatcher;
};

}  // namespace Qel::Remote
