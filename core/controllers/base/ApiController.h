#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/inject/Injected.h"
#include "framework/async/ITiming.h"
#include "framework/models/Model.h"
#include "framework/remote/IActionApi.h"
#include "framework/remote/IRealtimeApi.h"
#include "framework/remote/ScopedRealtimeApi.h"
#include "framework/suspending/ISuspender.h"

namespace Core::Controllers::Base {

// Base of the controllers, each of which speaks to a server for one feature. What the player waits for goes out with
// `Ask` and comes back through `ListenForAnswer`; background messages go out with `Api->Send` and come back through
// `Listen`.
template <class Server>
class ServerController : public Service {
 protected:
  Injected<Server> Api{this};
  Injected<Qel::Suspending::ISuspender> Suspender{this};

  // Sends a request and blocks input until its answer has come.
  void Ask(const std::string& message, const ApiObject& request = {}) {
    Suspender->Delay(this, false);
    if (!wait) wait.emplace();
    try {
      Api->Ask(message, request, *wait);
    } catch (...) {
      Suspender->Finish(this);
      throw;
    }
  }
  // Listens for an answer without content.
  void ListenForAnswer(const std::string& message) {
    Api->dispatcher.AddSubscriber(lifetime, message, [this] {
      wait.reset();
      Suspender->Finish(this);
    });
  }
  // Like `Listen`. Input is free again before the receiver begins, whatever it may throw.
  template <class Receiver>
  void ListenForAnswer(const std::string& message, Receiver&& receiver) {
    ListenForAnswer(message);
    Listen(message, receiver);
  }

  // Hands a message, for as long as the subclass lives, to one of its operations or to a model, which it updates.
  template <class Controller, class... Event>
  void Listen(const std::string& message, void (Controller::*operation)(Event...)) {
    Api->dispatcher.AddSubscriber(lifetime, message, static_cast<Controller*>(this), operation);
  }
  void Listen(const std::string& message, Qel::Models::Model& model) {
    Api->dispatcher.AddSubscriber(lifetime, message,
                                  [&model](const ServerEvent& event) { model.Update(event.o); });
  }

 private:
  std::optional<Lifetime> wait;  // ends with any answer
};

using ApiController = ServerController<Qel::Remote::IRealtimeApi>;   // the game server
using ActionController = ServerController<Qel::Remote::IActionApi>;  // the web server

// Base of the controllers that follow one running match, pre-match room or cup. The scope is "match_" or "cup_" and the
// uid.
class ScopedApiController : public Service {
 public:
  // `Deactivate` has to end one scope before the next begins.
  void InitForScope(const std::string& scopeName) {
    ScopeName = scopeName;
    ScopedRealtimeApi = std::make_shared<Qel::Remote::ScopedRealtimeApi>(scopeName, BaseApi.Shared());
    isAnswered = true;
  }
  virtual void Deactivate() {
    if (ScopedRealtimeApi) ScopedRealtimeApi->Disable();
    FallSilent();
  }

 protected:
  // Sends a request and blocks input until its answer has come, which has to call `Suspender->Finish(this)`. Not every
  // answer has the request's name or can carry an error, so one that doesn't come in time just frees the input.
  void Ask(const std::string& message, const ApiObject& request = {}) {
    BaseApi->SchemaFascade.Require(message);
    Ask([&] { ScopedRealtimeApi->Send(message, request); });
  }
  void Ask(const std::function<void()>& send) {
    if (!isAnswered) return;
    send();  // may throw, and then nobody answers
    Suspender->Delay(this, false);
    if (limit) limit->Abort();
    limit =
        Timing->After(lifetime, Qel::Remote::IRealtimeApi::AnswerLimit, [this] { Suspender->Finish(this); });
  }
  // From now on no answer comes, not even to a request that is open.
  void FallSilent() {
    isAnswered = false;
    if (Suspender) Suspender->Finish(this);
  }
  bool IsAnswered() const { return isAnswered; }

  Injected<Qel::Remote::IRealtimeApi> BaseApi{this};
  Injected<Qel::Async::ITiming> Timing{this};
  Injected<Qel::Suspending::ISuspender> Suspender{this};
  std::string ScopeName;
  std::shared_ptr<Qel::Remote::ScopedRealtimeApi> ScopedRealtimeApi;

 private:
  bool isAnswered = false;
  std::shared_ptr<Qel::Async::IDeferred> limit;  // of the latest request
};

}  // namespace Core::Controllers::Base
