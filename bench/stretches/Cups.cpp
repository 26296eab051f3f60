/*
 * Times the lobby of a cup, a phase with matches between computer players, and each of four cup
 * messages alone. The messages are caught during that phase and pushed again later, one in each
 * frame.
 */
#include "bench/stretches/Played.h"
#include "tests/tournament/CupsTest.h"

using Cups = Played<CupsTest>;

TEST_F(Cups, TheLobbyAndARoundOfComputerPlayers) {
  Journey& journey = program->journey;
  EnterLobbyBefore("unlimited", 30);
  Do("move 800 500");
  Stretch("the list scrolls and ticks", [&] {
    for (int frame = 0; frame < 240; ++frame) journey.Do(frame < 120 ? "wheel -0.2" : "wheel 0.2");
  });
  Do("wait 1", "click Join");
  Play(0, 1);

  // He is out and watches, so the main thread has only the server's matches and their four messages to work on.
  ASSERT_TRUE(Await([&] { return Cup().CupStats->current_phase() == 2; }));
  // Leaves the end of phase 2 to the four seconds measured below; the check for phase 3 confirms
  // that it fell there.
  Pass(28);
  std::map<std::string, ValueDictionary> messages;
  // The hook alters nothing and only keeps a copy of each message. If one didn't come, the count
  // of four below would fail.
  for (const char* command : {"Cup.Stats", "Cup.State", "Cup.Tree", "Cup.Matches"})
    Server().interventions.Next(command, {.change = [&, command](auto& sent) { messages[command] = sent; }});
  Stretch("two matches are computed, and the bracket follows", [&] { journey.Wait(4); });
  EXPECT_EQ(Cup().CupStats->current_phase(), 3);

  ASSERT_EQ(messages.size(), 4u);
  for (const auto& message : messages) {
    Stretch(("one " + message.first + " in each frame").c_str(), [&] {
      for (int frame = 0; frame < 60; ++frame) {
        Me().Push(message.first, message.second);
        journey.Frame();
      }
    });
  }
}
