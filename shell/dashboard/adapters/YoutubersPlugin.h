/*
 * Opens the list of channels through a home signal, and the page for suggesting one in the
 * browser.
 */
#pragma once

#include "account/controllers/SessionController.h"
#include "framework/External.h"
#include "meta/youtubers/Youtubers.h"
#include "shell/dashboard/adapters/Adapter.h"
#include "shell/mainmenu/HomeSignals.h"

namespace Dashboard::Services {

class YoutubersPlugin : public Adapter<Youtubers::Services::IPlugin, YoutubersPlugin> {
  void ToYoutubers() override { HomeSignals->ToYoutubers.Dispatch(); }
  void OpenSuggestChannel() override {
    // The address belongs to the session's web views and is read at the call, so it follows the
    // session that is current then.
    Qel::External::OpenUrl(SessionController->Current().WebViews.suggest_youtube_channel_url());
  }
  Injected<MainMenu::Views::HomeSignals> HomeSignals{this};
  Injected<Account::Controllers::ISessionController> SessionController{this};
};

}  // namespace Dashboard::Services
