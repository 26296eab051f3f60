#pragma once

#include "backend/commands/match/MatchTable.h"
#include "framework/remote/IRealtimeApi.h"
#include "tests/game/JourneyTest.h"
#include "tournament/saga/views/Worldmap.h"

// A new guest at home, and the ways into the saga and the match event.
class SagaTest : public JourneyTest {
 protected:
  static constexpr const char *Map = "Dashboard, SagaWorldmap", *Offer = "Dashboard, MatchEvent",
                              *Pitch = "Dashboard, Game";

  void SetUp() override {
    Start();
    Do("click Guest");
  }

  void ToTheMap() { Do("click Classic", "click Saga"); }
  void ToTheOffer() { Do("click Classic", "click BigMatch"); }
  void Open(int level) { Do("click Level" + std::to_string(level)); }
  // Ends the match that has just begun, and stays on its result.
  void Decide(int ownGoals, int otherGoals) {
    ASSERT_EQ(Place(), Pitch);
    Backend::DecideMatch(Me(), ownGoals, otherGoals);
    for (int seconds = 0; seconds < 30 && Place() == Pitch; ++seconds) Do("wait 0");
  }
  void Play(int level, int ownGoals, int otherGoals) {
    Open(level);
    Do("click StartLevel");
    Decide(ownGoals, otherGoals);
    Do("click Continue");
  }
  // As if he had won the first levels 1:0 long ago.
  void Beat(int levels) {
    for (int level = 1; level <= levels; ++level)
      Server().database.Run("INSERT INTO saga_results VALUES (?, ?, 1, 0)", {Uid(), level});
  }
  // Five friends who have played the first two levels.
  void MakeFriends() {
    for (int i = 0; i < 5; ++i) {
      const std::string uid = Server().players.Create().uid;
      Server().database.Run("INSERT INTO saga_results VALUES (?1, 1, 2, 0), (?1, 2, 3, 1)", {uid});
      Server().database.Run("INSERT INTO friendships VALUES (?, ?)", {uid, Uid()});  // he has asked
      Get<Qel::Remote::IRealtimeApi>()->Send("Friends.Toggle", {{"uid", uid}});
    }
    Do("wait 0");
  }

  // The open details of a level, or none.
  Saga::Views::LevelDetailMapping* Detail() { return Find<Saga::Views::LevelDetailMapping>(); }
  Saga::Views::LevelMapping& Stop(int level) {
    return *Scene::Current()
                .Find("Level" + std::to_string(level))
                ->GetInChildren<Saga::Views::LevelMapping>();
  }
};
