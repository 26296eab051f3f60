#pragma once

#include <string>

#include "core/config/AppConfig.h"
#include "framework/models/EventModel.h"

namespace Account::Models {

// The parts of a session, each as the login reply brings it.
namespace LoginSession {

// Name and password of the realtime login, and what goes with them.
struct SmartfoxUser : Qel::Models::EventModel {
  std::string uid() const { return Val("uid", ""); }
  std::string token() const { return Val("token", ""); }
  std::string region() const { return Val("region", ""); }
  std::string session_portal() const { return Val("session_portal", ""); }
  std::string country() const { return Val("country", ""); }
  bool IsLoggedIn() const { return !uid().empty() && !token().empty(); }
};

struct UserProfile : Qel::Models::EventModel {
  int id() const { return Val("id", -1); }
  std::string username() const { return Val("username", ""); }
  std::string email() const { return Val("email", ""); }
  std::string first_name() const { return Val("first_name", ""); }
  std::string last_name() const { return Val("last_name", ""); }
};

// Something that the player is to read before he goes on.
struct Notification : Qel::Models::EventModel {
  std::string title() const { return Val("title", ""); }
  std::string info() const { return Val("info", ""); }
  bool HasTitle() const { return !title().empty(); }
  bool HasInfo() const { return !info().empty(); }
};

// Addresses of the server's pages. A page without one leads to the web site; `Has…` tells whether there is one.
class WebViews : public Qel::Models::Model {
 public:
  std::string rules_url() const { return Page("rules_url"); }
  std::string head_to_head_rules_url() const { return Page("head_to_head_rules_url"); }
  std::string reality_rules_url() const { return Page("reality_rules_url"); }
  std::string evolution_rules_url() const { return Page("evolution_rules_url"); }
  std::string survey_url() const { return Page("survey_url"); }
  std::string prizes_url() const { return Page("prizes_url"); }
  std::string prizes_collection_url() const { return Page("prizes_collection_url"); }
  std::string prizes_cups_url() const { return Page("prizes_cups_url"); }
  std::string prizes_evolution_url() const { return Page("prizes_evolution_url"); }
  std::string prizes_reality_url() const { return Page("prizes_reality_url"); }
  std::string prizes_premium_url() const { return Page("prizes_premium_url"); }
  std::string prizes_divisions_url() const { return Page("prizes_divisions_url"); }
  std::string profile_url() const { return Page("personal_data_url"); }
  std::string news_url() const { return Page("news_url"); }
  std::string suggest_youtube_channel_url() const { return Page("suggest_youtube_channel_url"); }
  std::string velora_channel_contest_url() const { return Page("velora_channel_contest_url"); }
  std::string reveal_date_of_birth_url() const { return Page("reveal_date_of_birth_url"); }
  std::string contest_rules_url() const { return Page("contest_rules_url"); }
  std::string premium_contest_url() const { return Page("premium_contest_url"); }
  std::string classic_contest_url() const { return Page("classic_contest_url"); }
  std::string head_to_head_contest_url() const { return Page("head_to_head_contest_url"); }
  std::string reality_contest_url() const { return Page("reality_contest_url"); }
  std::string evolution_contest_url() const { return Page("evolution_contest_url"); }
  std::string binder_contest_url() const { return Page("binder_contest_url"); }
  std::string pro_league_rules_url() const { return Page("pro_league_rules_url"); }

  bool HasSurveyUrl() const { return IsGiven(survey_url()); }
  bool HasPrizesUrl() const { return IsGiven(prizes_url()); }
  bool HasProfileUrl() const { return IsGiven(profile_url()); }
  bool HasNewsUrl() const { return IsGiven(news_url()); }
  bool HasVeloraChannelContestUrl() const { return IsGiven(velora_channel_contest_url()); }
  bool HasContestRulesUrl() const { return IsGiven(contest_rules_url()); }
  bool HasPremiumContestUrl() const { return IsGiven(premium_contest_url()); }
  bool HasClassicContestUrl() const { return IsGiven(classic_contest_url()); }
  bool HasHeadToHeadContestUrl() const { return IsGiven(head_to_head_contest_url()); }
  bool HasRealityContestUrl() const { return IsGiven(reality_contest_url()); }
  bool HasEvolutionContestUrl() const { return IsGiven(evolution_contest_url()); }
  bool HasBinderContestUrl() const { return IsGiven(binder_contest_url()); }
  bool HasProLeagueRulesUrl() const { return IsGiven(pro_league_rules_url()); }

 private:
  std::string Page(TextKey name) const { return Val(name, AppConfig::WebViews::FallbackUrl()); }
  static bool IsGiven(const std::string& url) { return url != AppConfig::WebViews::FallbackUrl(); }
};

}  // namespace LoginSession

// Who is signed in. There is one for the process, so a player stays signed in from scene to scene.
class Session : public Qel::Models::Model {
 public:
  static constexpr const char* GLOBAL = "ACCOUNT_SESSION_GLOBAL";  // the name of its binding

  LoginSession::SmartfoxUser SmartfoxUser;
  LoginSession::UserProfile UserProfile;
  LoginSession::WebViews WebViews;
  LoginSession::Notification Notification;

  std::string access_token() const { return Val("access_token", ""); }
  bool HasAccessToken() const { return !access_token().empty(); }
  bool IsLoggedIn() const { return HasAccessToken() && SmartfoxUser.IsLoggedIn(); }

  // Takes a reply to a sign-in, a link or a merge. User and profile keep the values that it leaves out. New
  // pages replace all former ones, and the former notice always goes.
  void Update(ApiObject data) override;
  static bool CanRead(const ApiObject& reply);  // whether all values have the right types
  void Clear() override;
};

}  // namespace Account::Models
