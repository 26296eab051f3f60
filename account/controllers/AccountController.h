#pragma once

#include <span>

#include "account/Message.h"
#include "account/models/Session.h"
#include "core/controllers/base/ApiController.h"
#include "core/controllers/tellers/TellerWithClientInfo.h"

namespace Account::Controllers {

// The base of who signs the player in, or hears that he is.
class AccountController : public Core::Controllers::Base::ActionController {
 protected:
  // The request goes out between what the client says of itself and the device's model.
  void AskWithClientInfo(const char* action, const Qel::Remote::ApiObject& request);

  // Hears the answers to a group of actions. One that would leave the player without one of the keys that he needs reads
  // as a refusal, whatever it says: otherwise the scenes would send him in circles. All listeners read an answer alike,
  // whoever hears it first.
  template <class Controller>
  void ListenForAnswers(std::span<const char* const> actions,
                        void (Controller::*heard)(const Qel::Remote::ServerEvent&)) {
    for (const char* action : actions) {
      ListenForAnswer(action);
      Api->dispatcher.AddSubscriber(lifetime, action, [=, this](const Qel::Remote::ServerEvent& answer) {
        (static_cast<Controller*>(this)->*heard)(Read(answer));
      });
    }
  }

  Injected<Models::Session> Session{this, Models::Session::GLOBAL};
  Injected<Qel::Hardware::IDeviceService> DeviceService{this};

 private:
  Qel::Remote::ServerEvent Read(const Qel::Remote::ServerEvent& answer) const;
  Injected<Core::Controllers::Tellers::TellerWithClientInfo> Client{this};
};

}  // namespace Account::Controllers
