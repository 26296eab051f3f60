/*
 * Three adapters that open other modules' screens for the daily tasks, the news and the user
 * survey. They keep no state of their own and pass each call straight on.
 */
#pragma once

#include "account/controllers/SessionController.h"
#include "account/gigya/IEntry.h"
#include "account/webviews/IEntry.h"
#include "meta/dailytasks/IPlugin.h"
#include "meta/news/IEntry.h"
#include "meta/usersurvey/IPlugin.h"
#include "shell/dashboard/adapters/Adapter.h"
#include "shell/mainmenu/HomeSignals.h"

namespace Dashboard::Services {

class DailyTasksPlugin : public Adapter<DailyTasks::Services::IPlugin, DailyTasksPlugin> {
  // The date of birth and the favourite club are both entered in the profile, so both tasks lead
  // there.
  void OpenRevealDateOfBirth() override { GigyaEntry->EnterProfile(); }
  void OpenSurvey() override { WebViewsEntry->EnterSurvey(); }
  void OpenRevealFavouriteClub() override { GigyaEntry->EnterProfile(); }
  Injected<Gigya::IEntry> GigyaEntry{this};
  Injected<WebViews::IEntry> WebViewsEntry{this};
};

class NewsWebViews : public Adapter<News::Services::IWebViews, NewsWebViews> {
  void EnterNews() override { WebViewsEntry->EnterNews(); }
  Injected<WebViews::IEntry> WebViewsEntry{this};
};

class UserSurveyPlugin : public Adapter<UserSurvey::Services::IPlugin, UserSurveyPlugin> {
  // Read from the current session at each call, so the answer follows a change of session.
  bool HasSurvey() const override { return SessionController->Current().WebViews.HasSurveyUrl(); }
  // Goes through the home screen's signal, while the daily task above enters the survey's web view
  // directly.
  void OpenSurvey() override { HomeSignals->ToSurvey.Dispatch(); }
  Injected<Account::Controllers::ISessionController> SessionController{this};
  Injected<MainMenu::Views::HomeSignals> HomeSignals{this};
};

}  // namespace Dashboard::Services
