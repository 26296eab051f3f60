/*
 * Feeds the client's cup models with dictionaries shaped like server messages and checks what they
 * derive from them. A cup list is put in order, a single cup counts down as frames pass, and a
 * summary finds the earliest start among the lobbies. The models take their data through Update,
 * so partial messages also show what is kept and what is cleared.
 */
#include <gmock/gmock.h>

#include "tests/support/EngineTest.h"
#include "tournament/cups/models/Summaries.h"

using namespace Tournament::Models;
using CupModels = EngineTest;

namespace {

Value CupIn(const char* uid, int millis, bool open = false) {
  return ApiObject{{"uid", uid}, {"millis_until_start", millis}, {"open", open}};
}

}  // namespace

TEST_F(CupModels, CupsAreOrderedByOpeningStartAndUid) {
  // Starts less than 2000 ms apart count as equal and leave the order to the uid: 0 and 1900 give
  // "ab", 0 and 2000 give "ba". The last case makes a circle of this, as a and c lie 3000 apart,
  // so comparing pairs alone has no answer there.
  const std::pair<ValueList, const char*> cases[] = {
      {{CupIn("b", 0), CupIn("a", 1900)}, "ab"},
      {{CupIn("a", 2000), CupIn("b", 0)}, "ba"},
      {{CupIn("a", 0), CupIn("b", 9000, true)}, "ba"},
      {{CupIn("a", 3000), CupIn("b", 1500), CupIn("c", 0)}, "abc"},  // a before b before c before a
  };
  for (const auto& [cups, expected] : cases) {
    const auto summary = Make<CupsReminderSummary>({{"cups", cups}});
    std::string order;
    for (const auto& cup : summary->cups()) order += cup->uid();
    EXPECT_EQ(order, expected);
    summary->Update({{"error", "no"}});
    EXPECT_FALSE(summary->FirstCup());
  }
}

TEST_F(CupModels, TimesCountFromTheLatestMessage) {
  Cup cup;
  cup.Update({{"millis_until_start", 1500}});
  Frame(2);
  EXPECT_TRUE(cup.HasStarted());
  EXPECT_EQ(WholeSeconds(cup.TimeUntilStart()), 0);
  // This message brings no start time, yet it restarts the count from the 1500 ms told before,
  // which is 1 whole second.
  cup.Update({{"num_users", 3}});
  EXPECT_EQ(WholeSeconds(cup.TimeUntilStart()), 1);
}

TEST_F(CupModels, TheSummaryKnowsTheEarliestStart) {
  const auto start = [](const char* room, int seconds) {
    return Value(ApiObject{{"room_name", room}, {"next_in_sec", seconds}});
  };
  SummaryInfo summary;
  summary.Update({{"next_cup_starts", ValueList{start("p", 300), start("q", 200), start("r", -1)}}});
  EXPECT_EQ(summary.NextCupInSec(), 200);
  EXPECT_EQ(summary.NextCupInSecForLobbyName("p"), 300);
  EXPECT_EQ(summary.NextCupInSecForLobbyName("s"), -1);
  summary.Update({});
  EXPECT_FALSE(summary.HasNextCupStart());
}
