/*
 * Checks the promises that the server makes to its features, mostly through small commands and
 * listeners added by the tests. A person sends a command, the handler changes the database and
 * queues messages, and the test compares what he hears with what was saved. Failures are raised at
 * different depths to see how much is taken back. The remaining tests move the clock, change rooms
 * or restart the server, and look at the order in which things arrive.
 */
#include <filesystem>

#include "base/Json.h"
#include "engine/device/Files.h"
#include "tests/game/ServerTest.h"

// What every feature may rely on: transactions, rooms, whereabouts, the outbox and time.
namespace {

using namespace Backend;
using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;

using CommandsTest = ServerTest;

TEST_F(CommandsTest, ACommandAndItsMessagesTakeEffectCompletelyOrNotAtAll) {
  // Does everything that can be taken back, even the answer, before it looks at "fail". A failure
  // therefore has to withdraw messages that were already queued.
  Server().On("Try", [](Call& call) {
    call.player.Push("Before");
    call.player.Grant({.coins = 5});
    call.player.Post("Popup", {});
    call.Answer();
    call.player.Push("After");
    if (!call.request.Has("fail")) return;
    call.player.Begin(Whereabouts::Match);
    if (call.Text("fail") == "throw") throw std::runtime_error("a secret of the server");
    // He has 300 + 5 coins at this point, so taking 1000 is refused.
    call.player.Take({.coins = 1000});
  });
  Person& ann = NewPerson("de");
  // The rows fail by a refusal, by an unexpected exception, by a number where text is expected,
  // and by an unknown command. The last two name the culprit in error_arg.
  const struct {
    const char* command;
    Value fail;
    const char *error, *arg;
  } failures[] = {
      {"Try", "refuse", "Dafür reichen deine Münzen nicht.", ""},
      {"Try", "throw", "Auf dem Spielserver ist etwas schiefgegangen. Bitte versuch es noch einmal.", ""},
      {"Try", 5, "Mit dieser Anfrage kann der Spielserver nichts anfangen.", "fail"},
      {"Nonsense", 5, "Der Spielserver kennt diese Anfrage nicht.", "Nonsense"},
  };
  for (const auto& [command, fail, error, arg] : failures) {
    EXPECT_EQ(ann.Ask(command, {{"fail", fail}, {"scope", "match_1"}}),
              (ValueDictionary{{"error", error}, {"error_arg", arg}, {"scope", "match_1"}}));
    EXPECT_THAT(ann.Heard(), IsEmpty());
    EXPECT_EQ(ann.player.Coins(), 300);
    // The match begun in the handler has to be taken back along with the coins.
    EXPECT_TRUE(ann.player.IsFree());
  }
  // The exception's own words go to the log only; the player gets a general sentence.
  EXPECT_TRUE(TakeLog("a secret of the server"));

  ann.Send("Try");
  // The popup is posted before the answer but heard last, since Post goes through the outbox while
  // Push keeps its place around the answer.
  EXPECT_THAT(ann.Heard(), ElementsAre("Before", "Shop.UpdateCoins", "Try", "After", "Popup"));
  EXPECT_EQ(ann.player.Coins(), 305);
}

TEST_F(CommandsTest, AFailureThatIsCaughtTakesBackOnlyItsOwnPart) {
  Person& ann = NewPerson();
  Server().database.Transact([&] {
    ann.player.Push("Kept");
    // Attempt returns true if its part failed. The one coin and its push disappear, so there is a
    // single Shop.UpdateCoins and 300 + 10 coins.
    EXPECT_TRUE(Server().Attempt([&] {
      ann.player.Grant({.coins = 1});
      Refuse("no");
    }));
    ann.player.Grant({.coins = 10});
  });
  EXPECT_THAT(ann.Heard(), ElementsAre("Kept", "Shop.UpdateCoins"));
  EXPECT_EQ(ann.player.Coins(), 310);
}

TEST_F(CommandsTest, AFullDiskTakesBackEverythingEvenIfItsFailureIsCaught) {
  const Player ann = Server().players.Create();
  Server().database.Run("PRAGMA max_page_count = 1");  // the file can't grow
  EXPECT_ANY_THROW(Server().database.Transact([&] {
    // A full disk can make SQLite roll back the whole transaction, not only the inner part. If
    // later writes went through after the caught failure, "alone" would be saved on its own, so
    // they must throw, and so must the outer Transact.
    EXPECT_TRUE(Server().Attempt([&] { ann.Post("Popup", {{"text", std::string(200'000, 'x')}}); }));
    EXPECT_ANY_THROW(ann.SetFact("alone", true));
    ann.Grant({.coins = 10});
  }));
  EXPECT_TRUE(TakeLog("disk is full"));
  EXPECT_EQ(ann.Coins(), 300);
}

TEST_F(CommandsTest, AnInnerTransactionNeedsNoFileOfItsOwn) {
  const Player ann = Server().players.Create();
  // About 90,000 characters of facts, so the update below has many pages to remember in case it
  // must be undone.
  for (int i = 0; i < 30; ++i) ann.SetFact(ToText(i), std::string(3000, 'x'));
  rlimit usual{};
  getrlimit(RLIMIT_NOFILE, &usual);
  // A soft limit of 0 forbids opening new files, while those already open stay usable. The hard
  // limit is kept, so the old value can be set again.
  const rlimit none{0, usual.rlim_max};
  setrlimit(RLIMIT_NOFILE, &none);
  Server().database.Transact(
      [&] { EXPECT_FALSE(Server().Attempt([&] { Server().database.Run("UPDATE facts SET json = '1'"); })); });
  setrlimit(RLIMIT_NOFILE, &usual);
}

TEST_F(CommandsTest, WhoLeavesForGoodCanBeWrittenAboutUntilTheCommit) {
  const Player ann = Server().players.Create();
  Server().database.Transact([&] {
    Server().players.Remove(ann);
    // This runs when ann is already removed. The grant must not throw, and it must not bring her
    // back either.
    Server().database.BeforeCommit([&] { ann.Grant({.coins = 10}); });
  });
  EXPECT_FALSE(Server().players.Find(ann.uid));
}

TEST_F(CommandsTest, InterventionsReachPushesAndKeepTheOrder) {
  Person &ann = NewPerson(), &bob = NewPerson();
  Server().On("Pay", [](Call& call) {
    call.player.Grant({.coins = 1});
    call.Answer();
  });
  // The intervention is tied to ann's uid, so bob's push passes unchanged and on time.
  Server().interventions.Next("Shop.UpdateCoins", {.change = [](ValueDictionary& push) { push["coins"] = 7; },
                                                   .delay = Intervention::UntilReleased,
                                                   .player = ann.player.uid});
  bob.Send("Pay");
  EXPECT_THAT(bob.Heard(), ElementsAre("Shop.UpdateCoins", "Pay"));
  ann.Send("Pay");
  // The answer isn't delayed itself, but it waits behind the held push, or the order would be
  // lost.
  EXPECT_THAT(ann.Heard(), IsEmpty());
  Server().interventions.Release("Shop.UpdateCoins");
  Frames(4);
  // Has to look into the inbox before Heard empties it. Only the message says 7; the balance is
  // still 301.
  EXPECT_EQ(ann.inbox.at(0).content.Get("coins"), Value(7));
  EXPECT_THAT(ann.Heard(), ElementsAre("Shop.UpdateCoins", "Pay"));

  // The command is answered with the error and not carried out, so the coins stay at 301.
  Server().interventions.Next("Pay", {.error = "closed"});
  EXPECT_EQ(ann.Ask("Pay", {{"scope", "s"}}), (ValueDictionary{{"error", "closed"}, {"scope", "s"}}));
  EXPECT_EQ(ann.player.Coins(), 301);
}

TEST_F(CommandsTest, TheOutboxWaitsUntilHeIsConnectedReadyAndFree) {
  Person& ann = NewPerson();
  const ValueDictionary pack{{"cards", std::vector<int>{1, 2}}};
  ann.player.Begin(Whereabouts::Cup);
  ann.player.Post("Pack", pack);
  // He is in a cup, not a match, so ending the match doesn't free him and the pack keeps waiting.
  ann.player.End(Whereabouts::Match);
  EXPECT_THAT(ann.Heard(), IsEmpty());
  EXPECT_THROW(ann.player.Begin(Whereabouts::Searching), Refusal);
  ann.player.End(Whereabouts::Cup);
  EXPECT_EQ(ann.Await("Pack"), pack);

  ann.Disconnect();
  // Posted while he is away and followed by a restart, so both must be kept in the database.
  ann.player.Post("First", {});
  ann.player.Post("Second", {});
  Restart();
  // Listeners belong to the running server and have to be added after the restart.
  Server().events.On<BeforeReady>([](const BeforeReady& event) { event.player.Push("Before"); });
  Server().events.On<AfterReady>([](const AfterReady& event) { event.player.Push("After"); });
  const auto heard = [&] {
    auto names = ann.Heard();
    // Leaves out what the features push.
    std::erase_if(
        names, [](const std::string& name) { return name.find('.') != name.npos || name == "OnlyFriendly"; });
    return names;
  };
  ann.LogIn();
  // Being logged in is not enough: the outbox waits for ClientReady.
  EXPECT_THAT(heard(), IsEmpty());
  ann.Send("ClientReady");
  EXPECT_THAT(heard(), ElementsAre("Before", "ClientReady", "After", "First", "Second"));
  // First and Second were delivered on the last connection and must not come again.
  ann.Connect();
  EXPECT_THAT(heard(), ElementsAre("Before", "After"));
}

TEST_F(CommandsTest, ARoomDecidesWhoJoinsAndASecondLoginEndsTheFirst) {
  Person &ann = NewPerson(), &bob = NewPerson();
  std::vector<std::string> told;
  // Makes a listener that takes any event and only writes down a word, so one list shows the order
  // across rooms and sign-ins.
  const auto note = [&](const char* what) { return [&told, what](const auto&) { told.push_back(what); }; };
  Server().events.On<Disconnected>(note("gone"));
  Server().events.On<SignedIn>(note("signed in"));
  Server().rooms.Open("hall");
  Server().rooms.Open("box", {.admit = [&](const Player& player) { player.RequireFree(); },
                              .joined = note("joined"),
                              .left = note("left")});
  // The hall has no conditions, but the box admits only players who are free. The refused attempt
  // must leave him in the hall.
  bob.player.Begin(Whereabouts::Match);
  EXPECT_EQ(bob.Join("hall"), "");
  EXPECT_THAT(bob.Join("box"), testing::HasSubstr("You're in the middle of a match."));
  EXPECT_TRUE(Server().rooms.Has("hall", bob.player));

  // Joining a room leaves the one before, so box, hall, box gives "joined", "left", "joined".
  for (const char* room : {"box", "hall", "box"}) EXPECT_EQ(ann.Join(room), "");
  EXPECT_THAT(Server().rooms.Members("box"), ElementsAre(ann.player));
  Person again(runtime, ann.player, [this] { Frames(); });
  again.Connect();
  // The second login first takes ann out of the box, then disconnects her, and only then signs in
  // the new connection.
  EXPECT_THAT(told, ElementsAre("joined", "left", "joined", "left", "gone", "signed in"));
  EXPECT_FALSE(ann.IsConnected());
  EXPECT_TRUE(ann.player.IsReady());

  again.Join("box");
  told.clear();
  // Closing a room takes everybody out without calling "left", and nobody can join it afterwards.
  Server().rooms.Close("box");
  Frames(4);
  EXPECT_FALSE(again.IsIn("box"));
  EXPECT_NE(again.Join("box"), "");
  EXPECT_THAT(told, IsEmpty());
}

TEST_F(CommandsTest, TimersRunInOrderUnlessStoppedAndEachIsATransaction) {
  const Player ann = Server().players.Create();
  Timers& timers = Server().timers;
  std::string ran;
  Lifetime lifetime, ended;
  // Registered first but due last, so the order "abc" comes from the times and not from the
  // registration.
  timers.At(timers.Now() + 30, lifetime, [&] { ran += "c"; });
  timers.After(10, lifetime, [&] {
    ran += "a";
    ann.Grant({.coins = 1});
    // The failure takes back the coin but not the letter, which is no part of the database. The
    // timers due later must still run.
    throw std::runtime_error("oh");
  });
  timers.After(5, ended, [&] { ran += "!"; });
  ended.End();
  Timer turn = timers.After(5, [&] { ran += "!"; });
  // Assigning a new timer stops the one held before; otherwise its "!" would show up after 5
  // seconds.
  turn = timers.After(20, [&] { ran += "b"; });
  Skip(8s);
  // 20 seconds minus the 8 skipped leaves 12.
  EXPECT_NEAR(turn.SecondsLeft(), 12, 0.001);
  Skip(1min);
  EXPECT_EQ(ran, "abc");
  EXPECT_FALSE(turn.IsRunning());
  EXPECT_TRUE(TakeLog("oh"));
  EXPECT_EQ(ann.Coins(), 300);
}

TEST_F(CommandsTest, DaysOnWhichTheServerWasOffAreSettledOnce) {
  std::vector<std::string> days;
  const auto listen = [&] {
    Server().timers.EachDay("test", [&](Day day) { days.push_back(day.Text()); });
    Frames();
  };
  listen();
  SetCalendar("2026-03-11 23:59");
  EXPECT_THAT(days, IsEmpty());
  Skip(1min);
  EXPECT_THAT(days, ElementsAre("2026-03-12"));
  // The first start finds the 13th and the 14th unsettled and reports both. Going back to the 12th
  // and then to the 14th again must report nothing, because those days are done.
  for (const char* date : {"2026-03-14 09:00", "2026-03-12 09:00", "2026-03-14 10:00"}) {
    Stop();
    SetCalendar(date);
    Start();
    listen();
  }
  EXPECT_THAT(days, ElementsAre("2026-03-12", "2026-03-13", "2026-03-14"));
  EXPECT_EQ(Server().timers.Today().Monday().Text(), "2026-03-09");
}

TEST(ServerTexts, AreThereInBothLanguages) {
  // Goes down through the groups, joining names with dots, until it meets one with "en" or "de".
  // Such a group must have exactly these two. Text returns the key itself for an unknown text,
  // which the second check rules out.
  const std::function<void(const std::string&, const Value&)> check = [&](const std::string& key,
                                                                          const Value& value) {
    const auto& group = value.As<ValueDictionary>();
    if (group.Has("en") || group.Has("de")) {
      EXPECT_THAT(group.Keys(), testing::UnorderedElementsAre("en", "de")) << key;
      EXPECT_NE(Text("de", key), key);
      return;
    }
    for (const auto& [name, inner] : group) check(key + "." + name, inner);
  };
  for (const std::filesystem::path file : Files::List("backend/texts"))
    check(file.stem(), Json::Parse(*Files::Read(file)));
  // An unknown language falls back to English, and German numbers get a dot for the thousands.
  EXPECT_EQ(Text("fr", "server.unknown_card"), "There is no such card.");
  EXPECT_EQ(Text("de", "shop.too_few_coins", {{"arg", 4700}}), "Dafür fehlen dir noch 4.700 Münzen.");
}

}  // namespace
