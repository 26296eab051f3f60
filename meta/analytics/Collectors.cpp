/*
 * Turns the state of the game into the texts that go with analytics reports. Collect gathers the
 * player's details and reduces rank and collection completion to coarse buckets. MatchKind looks
 * up a match type in a fixed table to find the kind of opponent and the paths of the start and end
 * screens.
 */
#include "meta/analytics/Collectors.h"

#include <algorithm>

#include "core/tracking/Words.h"

namespace Tracking::Trackers::Analytics::Collectors {

namespace {

using Models::MatchType;

// Names for the flag, so that the rows of the table can be read without counting columns.
constexpr bool Ai = true, Human = false;
// The paths stop short of the last part, because MatchKind appends "/start" or "/end". A match
// type without a row gets no screens.
constexpr struct {
  std::string_view type;
  const char* path;
  bool isAgainstComputer;
} MatchKinds[] = {{MatchType::OneVsOne, "/classic/play_area/1vs1", Human},
                  {MatchType::Tournament, "/classic/tournaments", Human},
                  {MatchType::PvsAi, "/classic/play_area/train_vs_ai", Ai},
                  {MatchType::MatchEvent, "/classic/play_area/match_of_the_day", Ai},
                  {MatchType::Saga, "/classic/play_area/saga", Ai},
                  {MatchType::Challenge, "/classic/play_area/friends_challenge", Human},
                  {MatchType::Onboarding, "/classic/play_area/onboarding", Ai},
                  {MatchType::EvoOneVsOne, "/evolution/play_area/1vs1", Human},
                  {MatchType::EvoTournament, "/evolution/tournaments", Human},
                  {MatchType::EvoPvsAi, "/evolution/play_area/train_vs_ai", Ai},
                  {MatchType::EvoMatchEvent, "/evolution/play_area/match_of_the_day", Ai},
                  {MatchType::EvoSaga, "/evolution/play_area/saga", Ai},
                  {MatchType::EvoChallenge, "/evolution/play_area/friends_challenge", Human},
                  {MatchType::EvoOnboarding, "/evolution/play_area/onboarding", Ai},
                  {MatchType::H2hOneVsOne, "/h2h/play_area/1vs1", Human},
                  {MatchType::H2hPvsAi, "/h2h/play_area/train_vs_ai", Ai},
                  {MatchType::H2hChallenge, "/h2h/play_area/friends_challenge", Human},
                  {MatchType::RealOneVsOne, "/real_data/play_area/1vs1", Human},
                  {MatchType::RealPvsAi, "/real_data/play_area/train_vs_ai", Ai},
                  {MatchType::RealChallenge, "/real_data/play_area/friends_challenge", Human}};

// Reports are built on these buckets as they are: no rank at all is "top10", and 10 % is "11-20%".
std::string RankingBucket(int rank) {
  // The limits must ascend, since the first that fits wins: 10 gives "top10", 11 gives "top1000"
  // and 50001 gives "other".
  for (const int top : {10, 1000, 10000, 25000, 50000})
    if (rank <= top) return "top" + std::to_string(top);
  return "other";
}

std::string CompletionBucket(int percentage) {
  // Integer division finds the step of ten: 37 gives 3, so from is 30 and the text "31-40%". The
  // clamp keeps 100 in "91-100%" and negative values in "0-10%", the one bucket whose lower end
  // isn't raised by one.
  const int from = 10 * std::clamp(percentage / 10, 0, 9);
  return std::to_string(from ? from + 1 : 0) + "-" + std::to_string(from + 10) + "%";
}

}  // namespace

UserInformation LoggedInUserInformationCollector::Collect() const {
  // Dereferenced without a test, so the player must be known by now. That is why this collector is
  // bound only by PerformDashboard.
  const auto& me = *UserController->Me();
  const std::string world = WorldService->CurrentWorld();
  // Each world has a level of its own, and a world name other than these two counts as classic.
  const int level = world == "evolution"      ? me.level_evo()
                    : world == "head_to_head" ? me.level_h2h()
                                              : me.level_classic();
  return {.Country = me.country_iso3(),
          .Ranking = RankingBucket(UserController->MeTracking()->rank()),
          .Level = std::to_string(level),
          .CollectionCompletion = CompletionBucket(UserController->MeTracking()->percentage()),
          .FriendsNumber = std::to_string(FriendsService->NumberOfFriends()),
          .BeginnersMode = GameConfigController->Config().beginners_mode()->enabled() ? "1" : "0"};
}

// For PvsAi, OpponentType becomes "ai" and StartScreen "/classic/play_area/train_vs_ai/start".
// Against a human, OpponentType keeps its initial value, and for an unknown type so do all three
// members.
MatchKind::MatchKind(std::string_view matchType) {
  for (const auto& kind : MatchKinds) {
    if (kind.type != matchType) continue;
    if (kind.isAgainstComputer) OpponentType = "ai";
    // One side has to be a std::string, because two character pointers can't be added.
    StartScreen = kind.path + std::string("/start");
    EndScreen = kind.path + std::string("/end");
  }
}

}  // namespace Tracking::Trackers::Analytics::Collectors
