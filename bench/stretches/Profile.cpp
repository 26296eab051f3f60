/*
 * Times the profile with 21 weeks of results behind it, its lists and the emblem editor, and then
 * the server's answers alone. The first test works through the screens, holding each reply back so
 * that the wait and the filling are separate stretches. The second sends the same kinds of request
 * straight from another player.
 */
#include "bench/stretches/Played.h"
#include "tests/social/OwnProfileTest.h"

using Profiles = Played<OwnProfileTest>;
using Backend::Intervention;

TEST_F(Profiles, SeasonsListsAndColours) {
  Journey& journey = program->journey;
  for (int week = 0; week < 21; ++week) {
    // The first win falls in the present week and the clock moves before each later one, so 21
    // wins lie in 21 different weeks.
    if (week > 0) SetWall(*program->time, program->time->Wall() + std::chrono::weeks(1));
    journey.Frame();
    Results::Win(Me(), Results::Computer(Me()), 16, {.friendly = true});
  }
  // Holds the reply to `command`, clicks, and lets the request's animation run for 0.6 seconds
  // before the reply is released in a stretch of its own. The hold must be set before the click,
  // which sends the request.
  const auto answered = [&](const std::string& name, const char* click, const char* command) {
    Server().interventions.Next(command, {.delay = Intervention::UntilReleased});
    Stretch(name + " is asked for", [&] { journey.DoAll(std::string(click) + "\nwait 0.6"); });
    Stretch(name + " is filled", [&] {
      Server().interventions.Release(command);
      journey.Wait(0.5);
    });
  };
  answered("a profile of 21 seasons", "click Profile", "UserProfile.Hub");
  journey.Do("move 1000 600");
  Stretch("its seasons are scrolled", [&] {
    // Sixty frames one way and sixty back.
    for (int frame = 0; frame < 120; ++frame) journey.Do(frame < 60 ? "wheel -0.4" : "wheel 0.4");
  });
  Do("wait 0");
  answered("a page of matches", "click SeasonMatches", "UserProfile.GetPlayedMatches");
  Stretch("a player's details pop up", [&] { journey.DoAll("click OwnTeam\nwait 0.5"); });
  Do("click CloseDetails", "click CloseList");
  answered("the emblem editor", "click EditEmblem", "Me.EditEmblem");
  Stretch("the colour picker slides in", [&] { journey.DoAll("click BackgroundColor1\nwait 0.5"); });
  Stretch("colours are picked", [&] {
    // Fifteen clicks in a row from x = 850 to x = 1270, each with a short wait so that the new
    // colour gets drawn.
    for (int x = 850; x < 1300; x += 30) journey.DoAll("click " + std::to_string(x) + " 408\nwait 0.05");
  });
}

TEST_F(Profiles, TheServersAnswers) {
  Person& ann = NewPerson();
  for (int week = 0; week < 21; ++week) {
    SetWall(*program->time, program->time->Wall() + std::chrono::weeks(1));
    program->journey.Frame();
    Results::Win(ann.player, Results::Computer(Me()), 16, {.friendly = true});
  }
  // Seasons are named by their Monday, here the one of the server's current week.
  const std::string season = Server().timers.Today().Monday().Text();
  for (const char* command :
       {"UserProfile.Hub", "UserProfile.GetPlayedMatches", "User.Details", "Me.EditEmblem"})
    Stretch(command, [&] { ann.Ask(command, {{"season_uid", season}, {"uid", ann.player.uid}}); });
}
