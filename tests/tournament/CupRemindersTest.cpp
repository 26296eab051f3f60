/*
 * Plays through cup reminders as a user would, with taps and waits on the client's screens, while
 * the tests also reach into the server for its clock and for the messages it sends. A test usually
 * sets a reminder in the lobby first and gets back the cup it belongs to. It then moves the clock
 * to some seconds around that cup's start and checks the reminder box, its menu and where the
 * player ends up.
 */
#include "backend/commands/match/Classic.h"
#include "engine/device/AudioSource.h"
#include "tests/tournament/CupsTest.h"
#include "tournament/cups/controllers/ComingCups.h"
#include "tournament/cups/views/CupsReminderBox.h"

using Backend::Intervention;
using Tournament::Views::CupsReminder::CupsReminderBoxMapping;

namespace {

class CupReminders : public CupsTest {
 protected:
  const Tournament::Models::CupsReminderSummary& Reminded() {
    return Get<Tournament::Controllers::CupsReminderController>()->Info;
  }
  // Of a cup at the end of the lobby's list.
  void TapRemind() {
    EnterLobbyBefore("unlimited");
    Step("move 800 600");
    for (int notch = 0; notch < 20; ++notch) Step("wheel -3");
    Pass(1);
    Tap("Remind");
  }
  // Takes the uid from the client's own summary and looks it up in the timetable, so it needs the
  // summary to have arrived and the cup to be its first.
  Fixture Remind() {
    TapRemind();
    return Fixture::Find(Reminded().FirstCup()->uid()).value();
  }
  bool HasMenu() { return program->runtime.System<Scene>().Find("CupsReminderMenu"); }
};

}  // namespace

TEST_F(CupReminders, ItRingsTwiceAndLeadsIntoTheCup) {
  EXPECT_FALSE(Find<CupsReminderBoxMapping>());
  const Fixture cup = Remind();
  EXPECT_TRUE(Shows("cups_lobby.cups.item.reminded"));
  std::vector<int> rings;  // seconds before the start
  Lifetime lifetime;
  // Runs at each call of the countdown's animator and notes the time if a sound is playing then.
  // Looping sources are left out, as they would count as a ring at every call.
  Find<CupsReminderBoxMapping>()->SfxCountdownAnimator->Called.AddListener(lifetime, [&] {
    const auto sources = program->runtime.System<Scene>().FindAll<AudioSource>();
    if (std::ranges::any_of(sources, [](const auto* source) { return !source->loop && source->IsPlaying(); }))
      rings.push_back(cup.start - Server().timers.Now());
  });
  // Stops 100 s before the start, when both series are over: five rings around 180 s and five
  // around 120 s, which is why rings[5] opens the second one.
  Pass(cup.start - Server().timers.Now() - 100);
  ASSERT_EQ(rings.size(), 10u);
  EXPECT_NEAR(rings[0], 180, 2);
  EXPECT_NEAR(rings[5], 120, 2);

  Tap("OpenReminders");
  Tap("JoinReminded");
  EXPECT_EQ(Place(), InCup);
  EXPECT_FALSE(HasMenu());
  EXPECT_FALSE(Find<CupsReminderBoxMapping>());
}

TEST_F(CupReminders, WhoeverGoesBackIsOutOfTheCupUntilTheLastMoment) {
  const Fixture cup = Remind();
  SetClock(cup.start - 30);
  Get<Qel::Sections::ISwitcher>()->To("Settings");  // a screen that asks for no room of its own
  Do("wait 0");
  Tap("OpenReminders");
  Tap("JoinReminded");
  ASSERT_EQ(Place(), InCup);
  // The wait of 1.95 s puts the click on Back 0.05 s before the start. Once the cup has begun,
  // leaving its room would no longer free the player.
  SetClock(cup.start - 2);
  Step("wait 1.95", "click Back");
  Do("wait 1");
  EXPECT_EQ(Place(), "Dashboard, Settings");
  EXPECT_TRUE(Me().IsFree());
}

TEST_F(CupReminders, HomeShowsOneBoxAndTheHeadersCountsOnUnseen) {
  const auto countdowns = [&] {
    std::vector<std::string> texts;
    for (const auto* box : program->runtime.System<Scene>().FindAll<CupsReminderBoxMapping>())
      texts.push_back(box->CountdownText->Text());
    return texts;
  };
  const Fixture cup = Remind();
  Tap("Back");
  ASSERT_EQ(Place(), Home);
  EXPECT_EQ(countdowns().size(), 1u);
  // From 185 s, ten seconds leave 175, which is 2:55. Comparing just "2:5" accepts 179 to 170 s
  // and so allows for the time that the tap takes.
  SetClock(cup.start - 185);
  Pass(10);
  Tap("Ranking");
  const auto seen = countdowns();
  ASSERT_EQ(seen.size(), 1u);
  EXPECT_EQ(seen[0].substr(0, 3), "2:5");
}

TEST_F(CupReminders, DuringAMatchItCanOnlyBeRemoved) {
  const Fixture cup = Remind();
  SetClock(cup.start - 170);
  Tap("OpenReminders");
  ASSERT_TRUE(HasMenu());
  Backend::StartClassicMatch({.players = {Me(), Server().players.ComputerByLot(Backend::Strength::Rookie)}});
  ASSERT_TRUE(Await([&] { return Place() == Pitch && IsPlaying(); }));
  EXPECT_FALSE(HasMenu());

  // The start of the match has closed the menu. This click opens it again over the running match,
  // where it offers no way to join.
  Pass(5);
  Step("click 140 200");
  Pass(1.5);
  EXPECT_TRUE(Shows("cup_reminder.menu.state.blocked_by_match"));
  EXPECT_FALSE(Shows("cups_lobby.cups.item.join"));
  Tap("RemoveReminder");
  EXPECT_FALSE(HasMenu());
  EXPECT_FALSE(Find<CupsReminderBoxMapping>());
}

TEST_F(CupReminders, ItsRequestsHoldThePlayerUntilTheSummaryComes) {
  const char* summary = "Cups.Reminder.Summary";
  Server().interventions.Next("Cups.Reminder.Add", {.error = "Not now"});
  TapRemind();
  EXPECT_TRUE(Shows("Not now"));
  Tap("Ok");
  EXPECT_FALSE(Shows("cups_lobby.cups.item.reminded"));

  // With the summary held back, the item already shows its mark, but the player stays busy until
  // the release. The mark therefore doesn't prove that the request is over.
  Server().interventions.Next(summary, {.delay = Intervention::UntilReleased});
  Tap("Remind");
  EXPECT_TRUE(Shows("cups_lobby.cups.item.reminded"));
  EXPECT_FALSE(IsFree());
  Server().interventions.Release(summary);
  Pass(1);
  EXPECT_TRUE(IsFree());

  // A refusal is all that comes then.
  Server().interventions.Next("Cups.Reminder.Remove", {.error = "Not now"});
  Tap("OpenReminders");
  Tap("RemoveReminder");
  EXPECT_TRUE(Shows("Not now"));
  Tap("Ok");
  EXPECT_TRUE(IsFree());
  Tap("RemoveReminder");
  EXPECT_FALSE(Reminded().HasFirstCup());
  Tap("Remind");

  // The summary is lost this time. Confirming the notice leads home, and the reminder known before
  // must survive that.
  Server().interventions.Next(summary, {.cut = true});
  Tap("OpenReminders");
  Do("click Ok");
  EXPECT_EQ(Place(), Home);
  EXPECT_TRUE(Reminded().HasFirstCup());

  // A menu whose first list is empty never shows.
  Server().interventions.Next(summary,
                              {.change = [](ValueDictionary& message) { message["cups"] = ValueList(); }});
  // The menu appears at once, from the list known so far, and has to close by itself when the
  // emptied summary comes.
  Step("click OpenReminders");
  EXPECT_TRUE(HasMenu());
  EXPECT_TRUE(Until([&] { return !HasMenu(); }, 0.2));
}

TEST_F(CupReminders, CountdownsAreShortAndHomeCountsToTheNextCup) {
  const auto localizer = Get<Tournament::Localizers::ICupLocalizer>();
  // Below 600 s the text has minutes and seconds, from there on whole minutes. 7385 s are 2 h, 3
  // min and 5 s: the seconds are dropped, and with false the minutes as well.
  for (const auto& [seconds, text] : {std::pair{-5, "0:00"},
                                      {125, "2:05"},
                                      {599, "9:59"},
                                      {600, "10 min"},
                                      {3599, "59 min"},
                                      {7385, "2 h 3 min"}})
    EXPECT_EQ(localizer->ShortCountdownText(seconds, true), text);
  EXPECT_EQ(localizer->ShortCountdownText(7385, false), "2 h");

  // The masters begin sooner, but are closed to him.
  Server().interventions.Next(
      "Cups.Summary",
      {.change =
           [](ValueDictionary& message) {
             const auto start = [](const char* room, int seconds) {
               return Value(ValueDictionary{{"room_name", room}, {"next_in_sec", seconds}});
             };
             message["next_cup_starts"] = ValueList{start("cups_open", 300), start("cups_masters", 120)};
           }},
      2);
  Tap("Classic");
  // The open cup's 300 s have come down to 295 after five seconds. Had the masters' 120 s been
  // taken, the text could never match.
  EXPECT_TRUE(Until([&] { return Shows("The next cup kicks off in 00:04:55."); }, 6));
}
