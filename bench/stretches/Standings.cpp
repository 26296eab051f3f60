/*
 * Times the tables of divisions and rankings, once on the screen and once as bare answers of the
 * server. The first test opens, pages and drags them as a guest. The second stops the server,
 * moves the calendar on and measures the start that has to catch up, then each request.
 */
#include "bench/stretches/Played.h"
#include "tests/game/ServerTest.h"

using StandingsStretches = Played<JourneyTest>;

TEST_F(StandingsStretches, TablesAndRankings) {
  Start();
  Do("click Guest");
  Me().Grant({.classicXp = 200});
  Stretch("divisions: opens", [&] { Do("click Divisions"); });
  Stretch("divisions: a new table", [&] { Do("click NextPage", "click FirstPage"); });
  Stretch("divisions: the table is dragged", [&] {
    // At 1600 by 900 the drag runs at x = 1066 from y = 225 down to 585, in 60 moves of 6 pixels,
    // and the release is at the last point.
    const int x = FrameMeter::width * 2 / 3, top = FrameMeter::height / 4;
    program->journey.Do("press " + ToText(x) + " " + ToText(top));
    for (int step = 1; step <= 60; ++step)
      program->journey.Do("move " + ToText(x) + " " + ToText(top + 6 * step));
    Do("release " + ToText(x) + " " + ToText(top + 360));
  });
  Stretch("divisions: the dialog opens", [&] { Do("click AllDivisions"); });
  Do("click CloseDivisions", "click Back");
  Stretch("rankings: opens", [&] { Do("click Ranking"); });
  Stretch("rankings: a new table", [&] { Do("click NextPage", "click NextPage"); });
}

struct StandingsServerStretches : ServerTest {
  StandingsServerStretches() : ServerTest(true) {}
};

TEST_F(StandingsServerStretches, AfterAYear) {
  Person& ann = NewPerson();
  ann.player.Grant({.classicXp = 900});
  // The calendar is changed while the server is stopped, so that the whole gap falls to the next
  // start.
  Stop();
  SetCalendar("2027-03-13 10:00");
  std::printf("standings: a start after a year's pause takes %.0f ms\n", MillisecondsOf([&] { Start(); }));
  ann.Connect();
  // The second request names a season a year before the calendar's date; the first names none.
  const std::pair<const char*, ValueDictionary> requests[] = {
      {"Divisions.Hub.Standings", {}},
      {"Divisions.Hub.Standings", {{"season_uid", "2026-03-09"}}},
      {"Ranking.Page", {{"type", "xp"}}},
      {"Ranking.Page", {{"type", "collection"}}},
      {"Ranking.Page", {{"type", "cups"}}}};
  for (const auto& [command, request] : requests) {
    const double whole = MillisecondsOf([&] { ann.Ask(command, request); });
    std::printf("standings: %s %s, there and back: %.1f ms\n", command, ToText(request).c_str(), whole);
  }
}
