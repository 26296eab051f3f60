#pragma once

#include <span>

#include "account/Message.h"
#include "account/models/Session.h"
#include "core/controllers/base/ApiController.h"
#include "core/controllers/tellers/TellerWithClientInfo.h"

namespace Account::Controllers {

// Base of the controllers that sign the player in or observe sign-ins.
class AccountController : public Core::Controllers::Base::ActionController {
 protected:
  // Sends a request with the client's own description in front of its keys and the device's model behind them.
  void AskWithClientInfo(const char* action, const ApiObject& request);

  // Hears the answers to a group of actions. An answer that lacks a key which the game needs counts as a refusal, or
  // the scenes would send the player in circles. All listeners judge an answer alike, whatever their order.
  template <class Controller>
  void ListenForAnswers(std::span<const char* const> actions, void (Controller::*heard)(const ServerEvent&)) {
    for (const char* action : actions) {
      ListenForAnswer(action);
      Api->dispatcher.AddSubscriber(lifetime, action, [=, this](const ServerEvent& answer) {
        (static_cast<Controller*>(this)->*heard)(Read(answer));
      });
    }
  }

  Injected<Models::Session> Session{this, Models::Session::GLOBAL};
  Injected<Qel::Hardware::IDeviceService> DeviceService{this};

 private:
  ServerEvent Read(const ServerEvent& answer) const;
  Injected<Core::Controllers::Tellers::TellerWithClientInfo> Client{this};
};

}  // namespace Account::Controllers
