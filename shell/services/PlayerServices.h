/*
 * Answers other modules' questions about the player by forwarding them to the session and world
 * controllers. No adapter stores anything, so each answer reflects the controller's state at the
 * time of the call.
 */
#pragma once

#include "account/controllers/SessionController.h"
#include "account/profile/services/IPlugin.h"
#include "assets/services/ICurrentSession.h"
#include "core/tracking/Campaigns.h"
#include "shell/mainmenu/controllers/Worlds.h"

// Interfaces of several modules that ask about the player, implemented with the account and the core.
namespace Services {

class AccountCurrentSession : public Service, public Assets::Services::ICurrentSession {
 public:
  bool IsLoggedIn() const override { return SessionController->IsLoggedIn(); }
  // Reads the user of the current session without asking IsLoggedIn first, so the two answers are
  // independent of each other.
  std::string Region() const override { return SessionController->Current().SmartfoxUser.region(); }

 private:
  Injected<Account::Controllers::ISessionController> SessionController{this};
};

class ProfilePlugin : public Service, public Profile::Services::IPlugin {
 public:
  // Ends the session through the same controller interface that AccountCurrentSession reads from.
  void Logout() override { SessionController->Logout(); }

 private:
  Injected<Account::Controllers::ISessionController> SessionController{this};
};

class WorldService : public Service, public Tracking::Services::IWorldService {
 public:
  std::string CurrentWorld() const override { return WorldController->CurrentWorld(); }

 private:
  Injected<MainMenu::Controllers::IWorldController> WorldController{this};
};

}  // namespace Services
