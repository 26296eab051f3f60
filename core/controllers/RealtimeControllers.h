#pragma once

#include <memory>

#include "base/signals/Signal.h"
#include "core/controllers/IUserController.h"
#include "core/controllers/base/ApiController.h"
#include "core/models/GameConfig.h"
#include "core/models/GameStart.h"
#include "framework/async/ITiming.h"
#include "framework/notifications/Notifier.h"

// The controllers that every part of the signed-in game needs. The core's boot command creates them.
namespace Core::Controllers {

// Fetches the configuration after each login, and takes it in whenever the server sends it.
class IGameConfigController {
 public:
  virtual ~IGameConfigController() = default;
  Signal<> ConfigSignal;  // it has changed
  virtual Models::GameConfig& Config() = 0;
};

class GameConfigController : public Base::ApiController, public IGameConfigController {
 public:
  Models::GameConfig& Config() override { return config; }

 private:
  void PostConstruct() override;
  void OnEstablish() { Api->Send("GameConfig"); }
  void OnConfig(const ServerEvent& event);
  Models::GameConfig config;
};

class UserController : public Base::ApiController, public IUserController {
 public:
  const std::shared_ptr<Models::User>& Me() const override { return me; }
  const std::shared_ptr<Models::MeUserTracking>& MeTracking() const override { return tracking; }
  bool IsMe(const std::shared_ptr<Models::User>& user) const override {
    return user && user->uid() == me->uid();
  }

 private:
  void PostConstruct() override;
  void OnUser(const ServerEvent& event);
  const std::shared_ptr<Models::User> me = Make<Models::User>();
  const std::shared_ptr<Models::MeUserTracking> tracking = Make<Models::MeUserTracking>();
};

// Announces that a match begins. The module of that kind of match then opens it.
class IGameStartController {
 public:
  virtual ~IGameStartController() = default;
  Signal<Models::GameStart> GameStartSignal;
};

class GameStartController : public Base::ApiController, public IGameStartController {
  void PostConstruct() override;
  void OnGameStart(const ServerEvent& event);
};

// Gives a sign of life whenever the server wants the next one.
class KeepAliveController : public Base::ApiController {
  void PostConstruct() override;
  void OnClientReady(const ServerEvent& event) {
    if (!event.IsError()) Api->Send("KeepAlive");
  }
  void OnKeepAlive(const ServerEvent& event);
  void OnDisconnect();

  Injected<Qel::Async::ITiming> Timing{this};
  Listeners listeners;
  std::shared_ptr<Qel::Async::IDeferred> deferred;
};

// Shows the server's messages to the player without changing them.
class ServerMessageController : public Base::ApiController {
  void PostConstruct() override;
  void OnMessage(const ServerEvent& event);
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

}  // namespace Core::Controllers
