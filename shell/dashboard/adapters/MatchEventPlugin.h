/*
 * Connects the match event module to its host: its back action is handed to the app header, and
 * opening the event becomes a signal to the home screen.
 */
#pragma once

#include "meta/appheader/AppHeaderActions.h"
#include "shell/dashboard/adapters/Adapter.h"
#include "shell/mainmenu/HomeSignals.h"
#include "tournament/matchevent/IEntry.h"

namespace Dashboard::Services {

class MatchEventPlugin : public Adapter<MatchEvent::Services::IPlugin, MatchEventPlugin> {
  void OnAppHeaderBack(Callback<> action) override { HeaderActions->OnBack(std::move(action)); }
  void OpenMatchEvent() override { Signals->ToMatchEvent.Dispatch(); }
  Injected<AppHeader::Controllers::IAppHeaderActions> HeaderActions{this};
  Injected<MainMenu::Views::HomeSignals> Signals{this};
};

}  // namespace Dashboard::Services
