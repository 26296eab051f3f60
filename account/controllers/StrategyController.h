#pragma once

#include <string>

#include "account/controllers/ConnectController.h"
#include "framework/modelpersistence/ModelPersistence.h"

namespace Account {

namespace Models {

// Marks a guest who is on his way to link an account, which begins in one scene and goes on in the next.
class AccountFlow : public Qel::Models::Model {
 public:
  struct State {
    static constexpr const char* Login = "Login";
    static constexpr const char* Connect = "Connect";
  };
  std::string state() const { return Val("state", State::Login); }
};

}  // namespace Models

namespace Controllers {

// Whether the present sign-in links a guest with an account.
class IStrategyController {
 public:
  virtual ~IStrategyController() = default;
  virtual void StartConnect() = 0;
  virtual void FinishConnect() = 0;
  virtual bool IsConnecting() const = 0;
};

class StrategyController : public Service, public IStrategyController {
 public:
  StrategyController();
  void StartConnect() override;
  void FinishConnect() override;
  bool IsConnecting() const override { return flow.state() == Models::AccountFlow::State::Connect; }

 private:
  void PostConstruct() override;

  Injected<IConnectController> ConnectController{this};
  Injected<ISessionController> SessionController{this};
  Models::AccountFlow flow;
  Qel::ModelPersistence::ModelPersistence persistence;
};

}  // namespace Controllers
}  // namespace Account
