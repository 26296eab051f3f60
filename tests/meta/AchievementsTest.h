/*
 * Gives tests a guest who has settled in at home, with helpers that push achievements from the
 * server and ask the client which one is on show.
 */
#pragma once

#include "meta/achievements/Achievements.h"
#include "tests/game/JourneyTest.h"

// A guest at home, to whom the test pushes achievements.
class AchievementsTest : public JourneyTest {
 protected:
  void SetUp() override {
    Start();
    Do("click Guest", "wait 2");
  }
  void Push(const std::string& type, std::vector<std::string> args = {}, ValueDictionary effect = {},
            bool obtrusive = false) {
    Me().Push("Achievement.Receive",
              {{"type", type}, {"args", args}, {"effect", effect}, {"obtrusive", obtrusive}});
  }
  // The second card has no burned_for at all, unlike the first with its 0.
  static ValueList Cards(int burnedFor = 0) {
    return {ValueDictionary{{"card_id", 600}, {"burned_for", burnedFor}}, ValueDictionary{{"card_id", 601}}};
  }
  // Empty when no achievement is on show.
  std::string OnShow() {
    const auto achievement = Get<Achievements::IAchievementNotification>()->ActiveAchievement();
    return achievement ? achievement->type() : "";
  }
  void Play(const std::string& steps) { program->journey.DoAll(steps); }  // without a pause after each step
};
