#pragma once

#include <functional>
#include <span>

#include "account/models/Session.h"
#include "engine/inject/Injected.h"
#include "framework/remote/IActionApi.h"

namespace Account::Controllers {

// Subscribes an operation to the replies of a group of actions:
//
//   logins->Activate(this, &LoginController::OnReply);
//
// A reply that would leave the player without one of the keys that he needs reads as a refusal, whatever it says:
// otherwise the scenes would send him in circles. All listeners read a reply alike, whoever hears it first.
class ApiBinder : public Service {
 public:
  template <class X>
  void Activate(X* listener, void (X::*heard)(const Qel::Remote::ServerEvent&)) {
    for (const char* action : actions) {
      Api->dispatcher.AddSubscriber(
          listener->lifetime, action,
          [=, this](const Qel::Remote::ServerEvent& event) { (listener->*heard)(Read(event)); });
    }
  }

 protected:
  explicit ApiBinder(std::span<const char* const> actions) : actions(actions) {}

 private:
  Qel::Remote::ServerEvent Read(const Qel::Remote::ServerEvent& event) const;

  const std::span<const char* const> actions;
  Injected<Qel::Remote::IActionApi> Api{this};
  Injected<Models::Session> Session{this, Models::Session::GLOBAL};
};

class AnyLoginApiBinder : public ApiBinder {
 public:
  AnyLoginApiBinder();
};

class AnyConnectApiBinder : public ApiBinder {
 public:
  AnyConnectApiBinder();
};

class MergeApiBinder : public ApiBinder {
 public:
  MergeApiBinder();
};

}  // namespace Account::Controllers
