/*
 * Holds the weekly challenge as the server last described it, with fallbacks for values that are
 * missing. Server data enters through ChallengeInfo's Update, which nests the reward and the
 * objectives as models of their own and notes the time. The remaining seconds are worked out from
 * that time at each call, so views must ask again to see the countdown move.
 */
#pragma once

#include "engine/runtime/Runtime.h"
#include "meta/missions/Reward.h"

namespace WeeklyChallenge::Models {

using Missions::Reward;

struct ChallengeType {
  static constexpr std::string_view UnlockCards = "unlock_cards", ChallengeFriends = "challenge_friends",
                                    AscendLevels = "ascend_levels", MatchEvents = "match_events",
                                    WinMatches1vs1 = "win_matches_1vs1", WinMatchesAi = "win_matches_ai";
};
struct RelevantGameMode {
  static constexpr std::string_view Generic = "generic", Classic = "classic", HeadToHead = "head_to_head";
};
enum class ProgressStepState { Empty, Full, Fail };

class Objectives : public Qel::Models::Model {
 public:
  // One shared object stands in wherever objectives are missing, so callers need no null check but
  // must not change it.
  static const std::shared_ptr<Objectives>& Empty() {
    static const auto empty = Make<Objectives>();
    return empty;
  }
  int total() const { return Val("total", 0); }
  int fulfilled() const { return Val("fulfilled", 0); }
};

// An update renews reward, objectives and the start of the countdown; the rest stays unless the data has it.
class ChallengeInfo : public Qel::Models::Model {
 public:
  // Takes the whole seconds since the last update off the server's value: 100 received and 30.7
  // seconds gone by gives 70. It can drop below zero, so callers have to clamp it for display.
  int seconds_left() const { return Val("seconds_left", -1) - static_cast<int>(Now() - updateTime); }
  bool can_be_fulfilled() const { return Val("can_be_fulfilled", false); }
  bool fulfilled() const { return Val("fulfilled", false); }
  std::string title() const { return Val("title", ""); }
  std::string description() const { return Val("description", ""); }
  std::string relevant_for() const { return Val("relevant_for", ""); }
  std::string type() const { return Val("type", ""); }
  std::shared_ptr<Reward> reward() const { return Val("reward", Reward::Empty()); }
  std::shared_ptr<Objectives> objectives() const { return Val("objectives", Objectives::Empty()); }
  // The objectives decide this, because they are cleared on each update, whereas title or type may
  // be left over from an earlier challenge.
  bool isValidChallenge() const { return objectives()->total() > 0; }

  void Update(ApiObject data) override {
    updateTime = Now();
    Set("reward", {});
    Set("objectives", {});
    // Nesting needs the data, so it has to happen before the last line moves it away.
    Nest<Reward>(data, "reward");
    Nest<Objectives>(data, "objectives");
    Model::Update(std::move(data));
  }

 private:
  static double Now() { return Runtime::Current().clock.RealTime(); }
  double updateTime = 0;
};

}  // namespace WeeklyChallenge::Models
