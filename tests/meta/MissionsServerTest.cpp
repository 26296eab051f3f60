/*
 * Drives the server through test players and checks what the missions features pay, push and
 * remember. The tests reach it by commands over a player's connection, by events told to the
 * server directly, and by web pages fetched from it. Payments are read from the ledger table by
 * key prefix, so each source can be summed apart from the others. Pushed messages wait in a
 * person's queue until they are taken, which is why several tests empty it before the step whose
 * pushes they expect. Days and weeks pass by moving the clock, so the order of skips, connections
 * and questions is part of each case.
 */
#include "backend/actions/Pages.h"
#include "backend/club/MatchPay.h"
#include "backend/club/Popups.h"
#include "backend/commands/missions/Missions.h"
#include "backend/commands/shop/Shop.h"
#include "backend/commands/solo/MatchEvent.h"
#include "backend/commands/standings/Standings.h"
#include "engine/device/WebPage.h"
#include "engine/net/WebRequests.h"
#include "tests/game/ServerTest.h"

// The server's side of daily tasks, weekly challenge, survey, news and announcements.
namespace {

using namespace Backend;
using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char *Tasks = "DailyTasks.State", *Popup = "WeeklyChallenge.Show";
constexpr const char* WeekOfNewCards = "2026-05-04 09:00";  // a Monday; the ten challenges begin anew

// The result points into the outer dictionary, so with a temporary argument it is good only until
// the end of the full expression. Challenge() copies it in time because it returns by value.
const ValueDictionary& Inner(const ValueDictionary& outer, const char* key) {
  return outer.At(key).As<ValueDictionary>();
}

class MissionsServer : public ServerTest {
 protected:
  MissionsServer() : ServerTest(true) {}

  static void SkipTour(Person& person) { person.Ask("Onboarding.Skip", {{"uid", "main_menu"}}); }
  // The skip comes first, so that the server handles the StartupMessage at the later time. The
  // popup and announcement tests use this as the moment at which something may open by itself.
  void ComeHomeAfter(std::chrono::seconds span) {
    Skip(span);
    ann.Ask("StartupMessage");
  }
  // Of all that have come under that name, the value of one key.
  static std::vector<Value> Each(Person& person, const std::string& command, const char* key) {
    // Asking waits for a reply, so what the server sent before it is in the queue when the loop
    // starts. Taking removes the messages, and a second call therefore sees only newer ones.
    person.Ask("KeepAlive");
    std::vector<Value> values;
    while (const auto message = person.Take(command)) values.push_back(message->Get(key));
    return values;
  }

  // A friendly one, so that all coins and levels are the missions'.
  void Play(Mode mode, Outcome outcome, Occasion occasion = Occasion::Lobby, bool gaveUp = false) {
    // The match goes straight to PayMatch with its outcome already set, so nothing is played out
    // here. The counter gives each one its own id: "1", "2" and so on.
    const Player other = Server().players.ComputerByLot(Strength::Rookie);
    PayMatch(
        {std::to_string(++matches), mode, occasion, true, {{{ann.player, outcome, 0, gaveUp}, {other}}}});
  }
  template <class Event>
  void Tell(const Event& event) {
    // The event is told inside a transaction, so that what its listeners write there belongs to
    // one unit.
    Server().database.Transact([&] { Server().events.Tell(event); });
  }
  // Keys is a prefix, to which the "%" is added. In LIKE an underscore stands for one character of
  // any kind, which also goes for the one in "reveal_". With kind "card" the sum counts cards
  // instead of coins.
  int PaidFor(const std::string& keys, const char* kind = "coins") {
    return Server().database.Number(
        "SELECT sum(change) FROM ledger WHERE player = ? AND key LIKE ? AND kind = ?",
        {ann.player.uid, keys + "%", kind});
  }

  // "x" for each task that is done, "-" for the others, with the door that one links to.
  static std::string Marks(const ValueDictionary& state) {
    // The door follows its task's mark without a separator: "x-x--survey" means that the first and
    // third of five are done and that the fifth is open and leads to the survey. Cutting off four
    // characters leaves the fifth task, as long as the first four have no door.
    std::string marks;
    for (const Value& entry : state.At("tasks").As<ValueList>()) {
      const auto& task = entry.As<ValueDictionary>();
      marks += task.At("fulfilled").As<bool>() ? "x" : "-";
      if (task.Has("link_to_door_uid")) marks += task.At("link_to_door_uid").As<std::string>();
    }
    return marks;
  }
  std::string Marks() { return Marks(ann.Ask(Tasks)); }
  ValueDictionary Challenge() { return Inner(ann.Ask("WeeklyChallenge.State"), "running"); }
  int Steps() { return Inner(Challenge(), "objectives").At("fulfilled").As<int>(); }

  WebAnswer Fetch(const std::string& address) {
    // The answer arrives in a callback, so frames are run until it is there. The callback writes
    // to this local by reference, and the loop does not let the function return before that has
    // happened.
    std::optional<WebAnswer> answer;
    Lifetime lifetime;
    runtime.System<WebRequests>().Send(WebRequest::Get(address), lifetime,
                                       [&](WebAnswer got) { answer = got; });
    while (!answer) Frames();
    return *answer;
  }
  std::string Page(const char* name, const char* locale = "en") {
    return PageAddresses(ann.player, locale).At(name).As<std::string>();
  }
  std::vector<std::string> Answers() {
    std::vector<std::string> links;
    // Binding the loop to the data member keeps the whole temporary page alive while it runs.
    // Under the rules before C++23 this would no longer hold if parts became a function.
    for (const auto& part : WebPage::Read(Fetch(Page("survey_url")).body).parts)
      if (part.address.starts_with("http")) links.push_back(part.address);
    return links;
  }

  Person& ann = NewPerson();
  int matches = 0;
};

TEST_F(MissionsServer, TasksCountWhatIsPlayedToTheEndAndPayOnceADay) {
  // Collects the coins of each TaskDone in the order told, which shows that a task is announced
  // once, and not only that the sum is right.
  std::vector<int> told;
  Server().events.On<TaskDone>([&](const TaskDone& event) { told.push_back(event.coins); });
  Play(Mode::HeadToHead, Outcome::Loss, Occasion::Lobby, true);
  Play(Mode::Classic, Outcome::Draw);
  EXPECT_EQ(Marks(), "-----survey");
  Play(Mode::HeadToHead, Outcome::Win);
  EXPECT_EQ(Marks(), "x-x--survey");
  Play(Mode::Classic, Outcome::Win, Occasion::ChosenComputer);
  EXPECT_EQ(Marks(ann.Await(Tasks)), "xxx--survey") << "it is pushed";
  Play(Mode::Classic, Outcome::Win);
  Play(Mode::HeadToHead, Outcome::Win);
  // The head-to-head win fulfilled two tasks at 40 coins each and the classic win a third at 60,
  // which makes 140. The two further wins of the same day add nothing.
  EXPECT_EQ(PaidFor("daily/"), 140);
  EXPECT_THAT(told, ElementsAre(40, 40, 60));

  // Empties the queue, so that Await finds the state pushed by the change of day and not one left
  // over from the matches above.
  ann.Heard();
  SetCalendar("2026-03-12 00:00");
  const ValueDictionary next = ann.Await(Tasks);
  EXPECT_EQ(Marks(next), "-----survey");
  EXPECT_EQ(next.At("short_date"), Value("12 Mar"));
  Play(Mode::Classic, Outcome::Win);
  // The classic win pays its 60 again on the new day: 140 + 60 = 200.
  EXPECT_EQ(PaidFor("daily/"), 200);
}

TEST_F(MissionsServer, TheCardThatATaskPromisesIsPaidAndShownOverARestart) {
  // Gathers the silver cards that he lacks and grants all but the last, so that only one card is
  // left for the task to promise. There must be at least one such card, or back() has nothing to
  // return.
  std::vector<int> silver;
  for (const Card* other : AllCards())
    if (FrameOf(*other) == CardFrame::Silver && !ann.player.Copies(other->id()))
      silver.push_back(other->id());
  const int missing = silver.back();
  silver.pop_back();
  ann.player.Grant({.cards = silver});
  const ValueDictionary task = ann.Ask(Tasks).At("tasks").As<ValueList>()[3].As<ValueDictionary>();
  const int card = Inner(task, "reward").At("cards").As<std::vector<int>>().at(0);
  EXPECT_EQ(card, missing) << "a new signing is a card that he lacks";
  // One restart falls between the promise and its payment, the next between the payment and its
  // showing. Both the promised card and the pending notice must therefore outlast the running
  // server.
  Restart();
  Tell(CodeUsed{ann.player, "ABC"});
  Restart();
  ann.Connect();
  EXPECT_EQ(ann.player.Copies(card), 1);
  EXPECT_THAT(Each(ann, "Achievement.Receive", "type"), ElementsAre("cards"));
  // A pack would fulfil the same fourth task, but it is done for today, so the ledger still holds
  // one card.
  Tell(PackOpened{ann.player, "basic", {}});
  EXPECT_EQ(PaidFor("daily/", "card"), 1);
}

TEST_F(MissionsServer, ALegendComesInAPackThatCounts) {
  // Enough coins for the purchase below, which takes the first item of the shop's first area. Only
  // the fourth mark may change by it.
  ann.player.Grant({.coins = 9000});
  const char* const shop = "prism_cards";
  const ValueDictionary hub = ann.Ask("Shop.Hub", {{"shop_uid", shop}});
  const auto area = hub.At("areas").As<ValueList>()[0].As<ValueDictionary>();
  const auto tile = area.At("tiles").As<ValueList>()[0].As<ValueDictionary>();
  ann.Ask("Shop.Purchase", {{"shop_item_uid", Inner(tile, "item").At("shop_item_uid")}, {"shop_uid", shop}});
  EXPECT_EQ(Marks(), "---x-survey");
}

TEST_F(MissionsServer, TheFifthTaskIsTheFirstThatHeHasNeverDone) {
  // Returns what follows the first four marks. With no fifth task the string has exactly four
  // characters, and substr(4) then gives an empty string; it would throw only if there were fewer.
  const auto nextDay = [&] {
    Skip(24h);
    return Marks().substr(4);
  };
  // A sync of a guest must not count for anything: the survey is still the open fifth task the
  // next day.
  Tell(AccountSynced{ann.player});
  EXPECT_EQ(nextDay(), "-survey");
  Fetch(Answers().at(0));
  EXPECT_EQ(Marks().substr(4), "xsurvey");
  EXPECT_EQ(nextDay(), "") << "a guest has no account to look through";

  Server().accounts.Link(ann.player, Accounts::Key::Identity, "Ann");
  // The doors come in this order, one a day. The second sync on the same day must not fulfil the
  // next door ahead of its turn, and the loop would notice that the following day. Both together
  // pay 100.
  for (const std::string door : {"reveal_date_of_birth", "reveal_favourite_club"}) {
    EXPECT_EQ(nextDay(), "-" + door);
    Tell(AccountSynced{ann.player});
    Tell(AccountSynced{ann.player});
    EXPECT_EQ(Marks().substr(4), "x" + door);
  }
  EXPECT_EQ(nextDay(), "");
  EXPECT_EQ(PaidFor("reveal_"), 100);
}

TEST_F(MissionsServer, TheSurveyKeepsTheFirstAnswerAndPaysOnce) {
  const auto answers = Answers();
  ASSERT_EQ(answers.size(), 4u);
  // Neither an unknown answer nor a key made of the bare uid may count as taking part; the second
  // does not even find a page.
  Fetch(Page("survey_url") + "&answer=nonsense");
  EXPECT_EQ(Fetch(Server().Address() + "/survey?answer=cups&key=" + ann.player.uid).status, 404);
  EXPECT_EQ(ann.Ask("Survey.Summary").At("user_participated"), Value(false));

  // The first valid answer stands. One on the same day and one a day later change neither the
  // stored "classic" nor the 100 coins, and the page then offers no more links.
  Fetch(answers[1]);
  Fetch(answers[2]);
  Skip(24h);
  Fetch(answers[3]);
  EXPECT_EQ(ann.Ask("Survey.Summary").At("user_participated"), Value(true));
  EXPECT_EQ(PaidFor("survey"), 100);
  EXPECT_EQ(Server().database.First("SELECT answer FROM survey")->Text("answer"), "classic");
  EXPECT_THAT(Answers(), IsEmpty());
  EXPECT_EQ(NewPerson().Ask("Survey.Summary").At("user_participated"), Value(false));
}

TEST_F(MissionsServer, TenChallengesTakeTurnsAndEachCountsOnlyItsOwnDeed) {
  // Type and mode are compared with the challenge's "type" and "relevant_for" to find the deed it
  // asks for. Total is how often act must run to fulfil it.
  struct Deed {
    std::string type, mode;
    int total;
    std::function<void()> act;
  };
  std::vector<Deed> deeds{
      {"unlock_cards", "generic", 5, [&] { Tell(CardGained{ann.player, 1, false}); }},
      {"match_events", "classic", 3, [&] { Tell(MatchEventWon{ann.player}); }},
      {"ascend_levels", "classic", 2, [&] { Tell(LevelReached{ann.player, Mode::Classic, 2}); }}};
  for (const Mode mode : {Mode::Classic, Mode::HeadToHead}) {
    const std::string name(NameOf(mode));
    // Mode and name are captured by copy because the deed outlives this loop. The counter lives in
    // the lambda, hence mutable: odd wins are against a chosen computer, even ones against the
    // only one on offer, and both must count.
    deeds.push_back({"win_matches_ai", name, 5, [=, this, win = 0]() mutable {
                       Play(mode, Outcome::Win,
                            ++win % 2 ? Occasion::ChosenComputer : Occasion::OnlyComputer);
                     }});
    deeds.push_back({"win_matches_1vs1", name, 3, [=, this] { Play(mode, Outcome::Win); }});
    deeds.push_back(
        {"challenge_friends", name, 2, [=, this] { Play(mode, Outcome::Loss, Occasion::Challenge); }});
  }
  // Pointers into the vector are good here because it no longer grows.
  std::set<const Deed*> met;
  for (int week = 0; week < 10; ++week, Skip(7 * 24h)) {
    const ValueDictionary challenge = Challenge();
    SCOPED_TRACE(ToText(challenge));
    EXPECT_FALSE(challenge.At("description").As<std::string>().starts_with("missions."));
    const Deed* asked = nullptr;
    // Each deed that is not asked for is done once, and below come near misses: a level in the
    // other mode, draws, defeats by a computer and a challenge given up. After all this the count
    // must still be 0.
    for (const Deed& deed : deeds) {
      if (challenge.At("type") == Value(deed.type) && challenge.At("relevant_for") == Value(deed.mode))
        asked = &deed;
      else
        deed.act();
    }
    Tell(LevelReached{ann.player, Mode::HeadToHead, 2});
    for (const Mode mode : {Mode::Classic, Mode::HeadToHead}) {
      Play(mode, Outcome::Draw);
      Play(mode, Outcome::Loss, Occasion::ChosenComputer);
      Play(mode, Outcome::Loss, Occasion::Challenge, true);
    }
    ASSERT_TRUE(asked);
    met.insert(asked);
    EXPECT_EQ(Steps(), 0);

    // The ledger keeps the prizes of earlier weeks, so only the difference belongs to this one.
    const int coins = PaidFor("weekly/"), cards = PaidFor("weekly/", "card");
    for (int step = 0; step < asked->total; ++step) {
      EXPECT_EQ(Challenge().At("fulfilled"), Value(false));
      asked->act();
    }
    // One deed beyond the total: the steps stay at the total and the prize is not paid twice.
    asked->act();
    EXPECT_EQ(Challenge().At("fulfilled"), Value(true));
    EXPECT_EQ(Steps(), asked->total);
    const std::pair paid{PaidFor("weekly/") - coins, PaidFor("weekly/", "card") - cards};
    // The prizes repeat every three weeks: two cards, then 150 coins and a card, then 300 coins.
    // Week 7 gives 7 % 3 = 1, so 150 coins and a card.
    EXPECT_EQ(paid, (std::array<std::pair<int, int>, 3>{{{0, 2}, {150, 1}, {300, 0}}}[week % 3]));
  }
  // Nine kinds share ten weeks, so each has come up and exactly one of them twice.
  EXPECT_EQ(met.size(), deeds.size());
}

TEST_F(MissionsServer, TheChallengePopsUpWhenNewAndAtEachStepButNeverOverAnotherPopup) {
  // One number for each popup since the last call, namely the steps done that it shows. An empty
  // result means that none came.
  const auto popups = [&] {
    std::vector<int> steps;
    for (const Value& objectives : Each(ann, Popup, "objectives"))
      steps.push_back(objectives.As<ValueDictionary>().At("fulfilled").As<int>());
    return steps;
  };
  const auto fresh = [&](std::size_t count) {
    std::vector<int> cards;
    for (const Card* card : AllCards())
      if (cards.size() < count && !ann.player.Copies(card->id())) cards.push_back(card->id());
    return cards;
  };
  // Ten minutes before the end of a Saturday are 600 seconds: a challenge ends at that midnight,
  // and on Sunday none is running.
  SetCalendar("2026-05-02 23:50");
  EXPECT_EQ(Challenge().At("seconds_left"), Value(600));
  ComeHomeAfter(60s);
  SkipTour(ann);
  ComeHomeAfter(30s);
  EXPECT_THAT(popups(), IsEmpty()) << "neither in the tour nor on the heels of its welcome";
  ann.Heard();
  ComeHomeAfter(60s);  // after the first daily bonus
  EXPECT_THAT(popups(), ElementsAre(0));
  EXPECT_THAT(Each(ann, "Announcement.Show", "uid"), IsEmpty());
  ComeHomeAfter(60s);
  SetCalendar("2026-05-03 00:00");
  EXPECT_FALSE(ann.Ask("WeeklyChallenge.State").Has("running"));
  EXPECT_THAT(popups(), IsEmpty());

  SetCalendar(WeekOfNewCards);
  ComeHomeAfter(60s);
  EXPECT_THAT(popups(), ElementsAre(0));
  Skip(5s);
  // Three cards in one grant make a single popup that shows 3, not one for each card.
  ann.player.Grant({.cards = fresh(3)});
  EXPECT_THAT(popups(), ElementsAre(3));
  Skip(5s);
  // The fourth of five steps. The pack opened below brings the last one.
  ann.Ask("Shop.Purchase", {{"shop_item_uid", "card_" + ToText(CardsOfType("stadium")[0]->id())}});
  EXPECT_EQ(Steps(), 4);
  EXPECT_THAT(popups(), IsEmpty()) << "it would open below the notice of what he has bought";
  ann.Heard();
  Server().database.Transact([&] { OpenBoughtPack(ann.player, BasicPack); });
  auto heard = ann.Heard();
  // Other messages may come in between; only the order of the pack and the two prizes matters.
  std::erase_if(
      heard, [](const std::string& name) { return name != "Pack.Opened" && name != "Achievement.Receive"; });
  EXPECT_THAT(heard, ElementsAre("Pack.Opened", "Achievement.Receive", "Achievement.Receive"))
      << "the day's task and the challenge come behind what has fulfilled them";
  ComeHomeAfter(5s);
  EXPECT_THAT(popups(), IsEmpty()) << "the prize has told him";
}

TEST_F(MissionsServer, AChallengeIsLostOnlyWhenTooFewMatchEventsRemain) {
  SetCalendar("2026-04-04 23:40");  // two more open before midnight
  ASSERT_EQ(Challenge().At("type"), Value("match_events"));
  // Three wins are asked for. None won and two to come make 2, which is too few; after the first
  // win 1 + 2 = 3 is just enough.
  EXPECT_EQ(Challenge().At("can_be_fulfilled"), Value(false));
  Tell(MatchEventWon{ann.player});
  EXPECT_EQ(Challenge().At("can_be_fulfilled"), Value(true));
  Tell(MatchEventWon{ann.player});
  Tell(MatchEventWon{ann.player});
  SetCalendar("2026-04-04 23:59");
  EXPECT_EQ(Challenge().At("can_be_fulfilled"), Value(true)) << "or it would show as done and as lost";
}

TEST_F(MissionsServer, AnnouncementsComeOneByOneUntilSeen) {
  const auto announced = [&] { return Each(ann, "Announcement.Show", "uid"); };
  SetCalendar("2026-03-15 09:00");  // a Sunday, so that no challenge takes a turn
  ann.Connect();
  ComeHomeAfter(60s);
  EXPECT_THAT(announced(), IsEmpty());
  SkipTour(ann);
  ComeHomeAfter(2s);
  EXPECT_THAT(announced(), IsEmpty()) << "on the heels of the tour";
  // An open question holds announcements back until it is answered.
  NoteQuestion(ann.player);
  ComeHomeAfter(60s);
  EXPECT_THAT(announced(), IsEmpty()) << "beside a challenge";
  NoteAnswer(ann.player);
  ComeHomeAfter(60s);  // for the first daily bonus
  ComeHomeAfter(60s);
  EXPECT_THAT(announced(), ElementsAre("welcome"));
  for (const std::string& code : PrintedCodes(Server()))
    ann.Ask("Code.Redeem", {{"code", code}, {"confirm_execution", true}});
  ann.Connect("de");
  ComeHomeAfter(1s);
  EXPECT_THAT(announced(), IsEmpty()) << "he has only changed the language";
  ComeHomeAfter(60s);
  EXPECT_THAT(announced(), ElementsAre("packs")) << "the kiosk has no codes left for today";
  ann.Send("Announcement.Seen", {{"uid", "welcome"}});
  // Send does not wait, so this question makes sure that the server has dealt with the message
  // before the test goes on.
  ann.Ask("KeepAlive");

  ann.player.Begin(Whereabouts::Match);
  ann.Connect("de");
  ComeHomeAfter(60s);
  const Player other = Server().players.ComputerByLot(Strength::Rookie);
  // Unlike the matches of Play this is no friendly, and he gives it up. That brings the fair play
  // announcement, which overtakes the one about packs.
  PayMatch(
      {"given up", Mode::Classic, Occasion::Lobby, false, {{{ann.player, Outcome::Loss, 0, true}, {other}}}});
  ann.player.End(Whereabouts::Match);
  EXPECT_THAT(announced(), IsEmpty());
  ComeHomeAfter(1s);
  EXPECT_THAT(Each(ann, "Announcement.Show", "title"), ElementsAre("Bis zum Abpfiff"));
  ann.Send("Announcement.Seen", {{"uid", "fair_play"}});
  ComeHomeAfter(30s);
  EXPECT_THAT(announced(), IsEmpty());
  ComeHomeAfter(30s);
  // It was shown before but never reported as seen, so it comes again, though not within 30
  // seconds of the last one. Opening a pack settles it without such a report.
  EXPECT_THAT(announced(), ElementsAre("packs"));
  OpenBoughtPack(ann.player, BasicPack);
  ComeHomeAfter(60s);
  EXPECT_THAT(announced(), IsEmpty()) << "he knows them by now";
}

TEST_F(MissionsServer, AClosedSeasonIsNewsWithItsWinnersNameAsItIs) {
  ann.Connect();
  EXPECT_THAT(Each(ann, "News.Update", "unread"), ElementsAre(3));
  ann.Ask("News.MarkAllAsRead");
  EXPECT_EQ(ann.Await("News.Update"), (ValueDictionary{{"total", 3}, {"unread", 0}}));

  // A Monday, on which the season's result becomes one more unread item beside the three already
  // read.
  SetCalendar("2026-03-16 00:00");
  const ValueDictionary update = ann.Await("News.Update");
  EXPECT_EQ(update.At("unread"), Value(1));
  EXPECT_THAT(Inner(update, "teaser").At("title").As<std::string>(), testing::EndsWith(" takes the title"));

  // The name holds markup and something shaped like a placeholder. Both must reach the reader as
  // plain text, so the page may neither interpret the one nor fill in the other.
  ann.player.Rename("<a href=x>%articles%");
  Tell(SeasonClosed{Season::Of(Server().timers.Today()), {}, ann.player});
  const auto parts = WebPage::Read(Fetch(Page("news_url", "de")).body).parts;
  ASSERT_EQ(parts.size(), 10u);
  EXPECT_EQ(parts[0].text, "<a href=x>%articles% holt den Titel");
}

}  // namespace
