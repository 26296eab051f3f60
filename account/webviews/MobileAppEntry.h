/*
 * Offers one method per web page of the game, so that callers need to know neither its address nor
 * its title. The inline overrides each hand `Enter` a title key and an address, and a few add a
 * `Payload` value to report. They take the address from the login session through `Pages()`, which
 * asks `SessionController` anew at each call, so a page follows the session that is current when
 * it is opened. The pages therefore need a session whose `WebViews` are filled in.
 */
#pragma once

#include <optional>

#include "account/controllers/SessionController.h"
#include "account/webviews/IEntry.h"
#include "account/webviews/LoginPages.h"
#include "core/tracking/Signals.h"
#include "framework/i18n/IBabel.h"
#include "framework/notifications/Notifier.h"
#include "framework/sections/ISwitcher.h"

namespace WebViews {

class MobileAppEntry : public Service, public IEntry {
  using Payload = Tracking::Models::WebviewPayload;

 public:
  // The address comes first and the title second here, while `Enter` takes the title key first.
  // Both are strings, so a swap would still compile.
  void EnterGenericUrl(const std::string& url, const std::string& title) override;
  void EnterSignup() override;
  void EnterSignup(const std::string& specialSignupUrl) override;
  void EnterSurvey() override;

  // The payload value tells the rules of the four games apart, since each help page passes its
  // own. A new help page needs its own value too, or it goes unreported.
  void EnterHelp() override { Enter("web_titles.rules", Pages().rules_url(), Payload::ClassicRules); }
  void EnterHeadToHeadHelp() override {
    Enter("head_to_head.rules.title", Pages().head_to_head_rules_url(), Payload::HeadToHeadRules);
  }
  void EnterRealityHelp() override {
    Enter("web_titles.reality_rules", Pages().reality_rules_url(), Payload::RealityRules);
  }
  void EnterEvolutionHelp() override {
    Enter("evolution.rules.title", Pages().evolution_rules_url(), Payload::EvolutionRules);
  }
  // The prize pages share one title key and differ only in the address. They pass no payload, so
  // `reported` stays empty for them.
  void EnterPrizes() override { Enter("web_titles.prizes", Pages().prizes_url()); }
  void EnterPrizesCollection() override { Enter("web_titles.prizes", Pages().prizes_collection_url()); }
  void EnterPrizesCups() override { Enter("web_titles.prizes", Pages().prizes_cups_url()); }
  void EnterPrizesEvolution() override { Enter("web_titles.prizes", Pages().prizes_evolution_url()); }
  void EnterPrizesReality() override { Enter("web_titles.prizes", Pages().prizes_reality_url()); }
  void EnterPrizesPremium() override { Enter("web_titles.prizes", Pages().prizes_premium_url()); }
  void EnterPrizesDivisions() override { Enter("web_titles.prizes", Pages().prizes_divisions_url()); }
  void EnterProfile() override { Enter("web_titles.profile", Pages().profile_url()); }
  void EnterNews() override { Enter("web_titles.news", Pages().news_url(), Payload::News); }
  void EnterSuggestYoutubeChannel() override {
    Enter("youtubers.suggest_channel.title", Pages().suggest_youtube_channel_url());
  }
  void EnterRevealDateOfBirth() override {
    Enter("game.doors.index.reveal_date_of_birth.title", Pages().reveal_date_of_birth_url());
  }
  void EnterContestRules() override { Enter("web_titles.contest_rules", Pages().contest_rules_url()); }
  void EnterPremiumContest() override {
    Enter("web_titles.premium_contest_rules", Pages().premium_contest_url());
  }
  void EnterClassicContest() override {
    Enter("web_titles.classic_contest_rules", Pages().classic_contest_url());
  }
  void EnterHeadToHeadContest() override {
    Enter("head_to_head.contest_rules.title", Pages().head_to_head_contest_url());
  }
  void EnterRealityContest() override {
    Enter("web_titles.reality_contest_rules", Pages().reality_contest_url());
  }
  void EnterEvolutionContest() override {
    Enter("evolution.contest_rules.title", Pages().evolution_contest_url());
  }
  void EnterBinderContest() override { Enter("contest.binder.title", Pages().binder_contest_url()); }
  void EnterProLeagueRules() override { Enter("pro_league.rules.title", Pages().pro_league_rules_url()); }

 private:
  // The reference points into what `Current()` hands out. The overrides use it within a single
  // expression, and none keeps it for later, when another session may be current.
  const Account::Models::LoginSession::WebViews& Pages() const {
    return SessionController->Current().WebViews;
  }
  // An empty `reported` means that no payload was given, which no value of `Payload` has to stand
  // for.
  void Enter(const char* titleKey, const std::string& url, std::optional<Payload> reported = {});

  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<Account::Controllers::ISessionController> SessionController{this};
  Injected<Core::Models::Boot::Config> Config{this};
  // The field has the name of its type, so inside this class the type must be written with its
  // namespace.
  Injected<WebViews::LoginPages> LoginPages{this};
  Injected<Tracking::Signals::ScreenSignals> ScreenSignals{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

}  // namespace WebViews
