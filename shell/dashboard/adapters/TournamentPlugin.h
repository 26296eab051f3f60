/*
 * Gives the tournament code the header's back action and the rooms for its cups, without a
 * dependency on either service.
 */
#pragma once

#include "meta/appheader/AppHeaderActions.h"
#include "shell/dashboard/adapters/Adapter.h"
#include "shell/services/rooms/RoomResolver.h"
#include "tournament/cups/IPlugin.h"

namespace Dashboard::Services {

class TournamentPlugin : public Adapter<::Tournament::Services::IPlugin, TournamentPlugin> {
  void OnAppHeaderBack(Callback<> action) override { AppHeaderActions->OnBack(std::move(action)); }
  // A cup is looked up by uid, a lobby by the name of its configuration; both keys are strings, so
  // the compiler can't catch a mix-up.
  Room RoomForCup(const std::string& uid) override { return RoomResolver->ForCup(uid); }
  Room RoomForCupLobby(const std::string& name) override { return RoomResolver->ForCupsLobbyConfig(name); }

  Injected<AppHeader::Controllers::IAppHeaderActions> AppHeaderActions{this};
  Injected<::Services::Rooms::IRoomResolver> RoomResolver{this};
};

}  // namespace Dashboard::Services
