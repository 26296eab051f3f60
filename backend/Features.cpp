#include "backend/GameServer.h"

// Declares a feature's function and calls it, so that a feature joins with one line.
#define JOIN(add)        \
  void add(GameServer&); \
  add(*this)

namespace Backend {

// Listeners and welcomes run in this order.
void GameServer::AddFeatures() {
  JOIN(AddBootActions);
  JOIN(AddSessionActions);
  JOIN(AddIdentityActions);
  JOIN(AddProfileActions);
  JOIN(AddPushActions);
  JOIN(AddPages);
  JOIN(AddConnection);
  JOIN(AddAchievements);
  JOIN(AddTracking);
  JOIN(AddConsole);
  JOIN(AddHome);
  JOIN(AddInterstitial);
  JOIN(AddLobbies);
  JOIN(AddMe);
  JOIN(AddOnboarding);
  JOIN(AddDetails);
  JOIN(AddSeasons);
  JOIN(AddStandings);
  JOIN(AddProfile);
  JOIN(AddEmblems);
  JOIN(AddStandingsPages);
  JOIN(AddStarterCollection);
  JOIN(AddLineups);
  JOIN(AddTraining);
  JOIN(AddClassicMatch);
  JOIN(AddHeadToHead);
  JOIN(AddPreMatch);
  JOIN(AddCups);
  JOIN(AddFriends);
  JOIN(AddChallenges);
  JOIN(AddSaga);
  JOIN(AddMatchEvent);
  JOIN(AddBinder);
  JOIN(AddShop);
  JOIN(AddCodes);
  JOIN(AddPurchases);
  JOIN(AddDailyTasks);
  JOIN(AddWeeklyChallenge);
  JOIN(AddSurvey);
  JOIN(AddNews);
  JOIN(AddAnnouncements);
}

}  // namespace Backend
