#pragma once

#include "account/controllers/RememberMeController.h"
#include "account/controllers/SessionController.h"
#include "cards/evolution/Evolution.h"
#include "core/controllers/BootConfigController.h"
#include "core/controllers/RealtimeControllers.h"
#include "core/services/LevelLoader.h"
#include "framework/async/ITiming.h"
#include "framework/hardware/IDeviceService.h"
#include "framework/i18n/IBabel.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"

// The signed-in game's way to the realtime server.
namespace Controllers {

// Tells the player that the connection is gone, and takes him back to the sign-in.
class IDisconnectController {
 public:
  virtual ~IDisconnectController() = default;
  virtual void ForceDisconnect() = 0;  // and no automatic sign-in follows, because it would fail, too
};

class DisconnectController : public Core::Controllers::Base::ApiController, public IDisconnectController {
 public:
  void ForceDisconnect() override { Leave(true); }

 private:
  void PostConstruct() override;
  void Leave(bool forgetsPlayer);

  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Account::Controllers::IRememberMeController> RememberMeController{this};
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
  bool isLeaving = false;
};

// Tries to connect every five seconds, five times. The server then has to say that the player may start; a refusal or
// silence counts as no connection.
class IConnectController {
 public:
  virtual ~IConnectController() = default;
  Signal<> EstablishSignal, ReadySignal;
  virtual void InitApi() = 0;
  virtual void Connect() = 0;
  virtual void Ready() = 0;
  virtual void Disable() = 0;  // no further tries
};

class ConnectController : public Core::Controllers::Base::ApiController, public IConnectController {
 public:
  void InitApi() override;
  void Connect() override;
  void Ready() override { Api->Send("ClientReady"); }
  void Disable() override { enabled = false; }

 private:
  static constexpr float PatienceForReady = 25;  // after the login

  void PostConstruct() override;
  void Try();
  void OnEstablish();
  void OnReady(const ServerEvent& event);
  void OnGameConfig(const ServerEvent& event);
  void GiveUp();

  Injected<Account::Controllers::ISessionController> SessionController{this};
  Injected<Core::Controllers::IBootConfigController> BootConfigController{this};
  Injected<Qel::Hardware::IDeviceService> DeviceService{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Qel::Async::ITiming> Timing{this};
  Injected<IDisconnectController> DisconnectController{this};
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
  bool enabled = false;
  bool isReady = false;
  int tries = 0;
};

}  // namespace Controllers

namespace Dashboard::Connect {

class ConnectView : public Qel::Sections::ViewBased::SectionView {};

class ConnectMediator : public Qel::Sections::ViewBased::SectionRealtimeMediator {
  void Init(const Value&) override;
  void Activate() override { ConnectController->Connect(); }

  Injected<Evolution::Controllers::ICardController> EvolutionCardController{this};
  Injected<Controllers::IConnectController> ConnectController{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
};

}  // namespace Dashboard::Connect
