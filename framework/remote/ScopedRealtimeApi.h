#pragma once

#include <memory>
#include <string>

#include "framework/remote/IRealtimeApi.h"

namespace Qel::Remote {

// The messages of one match or cup. Sent messages get its scope, and only received ones with that scope are passed on.
class ScopedRealtimeApi {
 public:
  ScopedRealtimeApi(std::string Scope, std::shared_ptr<IRealtimeApi> BaseApi)
      : Scope(std::move(Scope)), BaseApi(std::move(BaseApi)) {
    this->BaseApi->dispatcher.AddSubscriber(lifetime, Message::Connection::AnyMessage,
                                            [this](const ServerEvent& event) {
                                              if (event.o.Get("scope") == Value(this->Scope))
                                                dispatcher.Dispatch(event.message, event);
                                            });
  }

  void Send(const std::string& message, ApiObject data = {}) {
    if (!data.ContainsKey("scope")) data["scope"] = Scope;
    BaseApi->Send(message, data);
  }
  void Disable() { lifetime.End(); }  // nothing is passed on any more; sending still works

  const std::string Scope;
  EventDispatcher dispatcher;

 private:
  std::shared_ptr<IRealtimeApi> BaseApi;
  Lifetime lifetime;
};

}  // namespace Qel::Remote
