#pragma once

#include <cstdint>
#include <fstream>
#include <string>
#include <vector>

#include "base/Log.h"
#include "base/Value.h"

class Runtime;

// The analytics client. It sends nothing anywhere: each call becomes a line of a file in the persistent folder.
//
//   {"time":1773219602000,"kind":"event","name":"search","parameters":[["search_term","noa"]]}
//   {"time":1773219602000,"kind":"user_property","name":"level","parameters":[["value","3"]]}
//
// The time is in milliseconds since 1970. Parameters are pairs, because a name may come twice. What could be a card
// code is masked. A call never fails: a line that can't be written is lost.
class Analytics {
 public:
  static constexpr const char *FileName = "analytics.jsonl", *OlderFileName = "analytics.older.jsonl";
  static constexpr std::int64_t LargestFile = 5'000'000;  // bytes; a larger file replaces the older one

  // The names that have a fixed meaning.
  struct Event {
    static constexpr auto AppOpen = "app_open", CampaignDetails = "campaign_details", Login = "login",
                          SignUp = "sign_up", UnlockAchievement = "unlock_achievement",
                          EarnVirtualCurrency = "earn_virtual_currency",
                          SpendVirtualCurrency = "spend_virtual_currency", Purchase = "purchase",
                          Search = "search", ScreenView = "screen_view";
  };
  struct Parameter {
    static constexpr auto Campaign = "campaign", Source = "source", Medium = "medium", Term = "term",
                          Content = "content", ScreenName = "screen_name", ScreenClass = "screen_class",
                          Method = "method", AchievementId = "achievement_id",
                          VirtualCurrencyName = "virtual_currency_name", Amount = "value",
                          ItemName = "item_name", Currency = "currency", TransactionId = "transaction_id",
                          SearchTerm = "search_term";
    std::string name;
    Value value;  // a text or a number
  };

  explicit Analytics(Runtime& runtime);

  void LogEvent(const std::string& name, const std::vector<Parameter>& parameters);
  void SetUserProperty(const std::string& name, const std::string& value);

  Log::Level logLevel = Log::Level::Info;  // at `Info` the log names every call

 private:
  void Record(const char* kind, const std::string& name, const std::vector<Parameter>& parameters);
  void Append(const std::string& line);

  Runtime& runtime;
  const std::string folder;
  std::ofstream file;
  std::int64_t size = 0;
  bool hasWarned = false;
};
