/*
 * Starts the game and enters as a guest before each test, so its steps begin at home.
 */
#pragma once

#include "tests/game/JourneyTest.h"
#include "tests/social/Results.h"

// A guest at home.
class OwnProfileTest : public JourneyTest {
 protected:
  static constexpr const char *Profile = "Dashboard, UserInfo", *Editor = "Dashboard, EditEmblem";

  void SetUp() override {
    Start();
    Do("click Guest");
  }
};
