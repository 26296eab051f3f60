/*
 * Kills server processes with SIGKILL and checks that the database file still tells a consistent
 * story. The child process made by fork runs the server and dies, while the parent waits for it,
 * opens the same file and compares balances. In the first test the child reports confirmed trades
 * through a pipe, so the parent knows the least that must have been saved. In the second, a reward
 * is cut off between its commit and its popup.
 */
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "backend/commands/Achievements.h"
#include "tests/backend/Books.h"
#include "tests/game/ServerTest.h"

namespace {

using namespace Backend;

constexpr int SomeCard = 600;

// Trades until it is killed, and writes the number of each trade into the pipe once the client has heard of it.
[[noreturn]] void Trade(EngineTest& test, const std::string& uid, int pipe) try {
  GameServer server(test.runtime, {.data = test.data});
  server.On("Trade", [](Call& call) {
    const int number = call.Int("number");
    // Each trade brings 7 - 4 = 3 coins and leaves the number of cards as it was. The key leaves
    // one row in used_keys, by which trades are counted.
    call.player.Grant(
        {.coins = 7, .cards = {SomeCard, SomeCard}, .key = "trade/" + ToText(number), .quiet = true});
    call.player.Take({.coins = 4, .cards = {SomeCard, SomeCard}});
    call.Answer(call.request);
  });
  Person ann(test.runtime, {server, uid}, [&] { test.Frames(); });
  ann.LogIn();
  // Goes on from the number of saved trades, so the keys of a new round haven't been used before.
  int next = server.database.Number("SELECT count(*) FROM used_keys WHERE key LIKE 'trade/%'");
  // Several are always under way, so the server is seldom idle.
  for (int i = 0; i < 8; ++i) ann.Send("Trade", {{"number", ++next}});
  while (true) {
    const int confirmed = ann.Await("Trade").At("number").As<int>();
    // An int is small enough to be written to a pipe in one piece, so the reader never gets half a
    // number.
    if (write(pipe, &confirmed, sizeof confirmed) < 0) _exit(1);
    // One new trade for each confirmed one keeps eight under way.
    ann.Send("Trade", {{"number", ++next}});
  }
} catch (...) {
  // The child must end here, or it would go on running the parent's tests.
  _exit(1);
}

using KilledServerTest = EngineTest;

TEST_F(KilledServerTest, BalancesEqualTheLedgerAndNothingConfirmedIsLost) {
  int copies = 0;  // in the first pack, by chance
  const std::string uid = [&] {
    GameServer server(runtime, {.data = data});
    Person ann(runtime, server.players.Create(), [this] { Frames(); });
    ann.LogIn();
    copies = ann.player.Copies(SomeCard);
    return ann.player.uid;
  }();
  Random random(1);
  for (int round = 0; round < 20; ++round) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    const pid_t child = fork();
    if (child == 0) Trade(*this, uid, ends[1]);
    // The parent has to close its own writing end, or the last read would wait forever instead of
    // reporting the end.
    close(ends[1]);
    int confirmed = 0, status = 0;
    // Waits for the first confirmed trade, so there is something to lose. The random pause of up
    // to 30 milliseconds then moves the kill to a different point in each round.
    ASSERT_GT(read(ends[0], &confirmed, sizeof confirmed), 0);
    usleep(random.Below(30'000));
    kill(child, SIGKILL);
    waitpid(child, &status, 0);
    // A child that failed by itself exits with 1 and must not pass for a killed one.
    ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL);
    while (read(ends[0], &confirmed, sizeof confirmed) > 0) continue;
    close(ends[0]);

    GameServer server(runtime, {.data = data});
    const Player ann(server, uid);
    const int trades = server.database.Number("SELECT count(*) FROM used_keys WHERE key LIKE 'trade/%'");
    const int otherCoins = server.database.Number(
        "SELECT sum(change) FROM ledger WHERE kind = 'coins' AND change > 0 AND key NOT LIKE 'trade/%'");
    // There may be more trades than confirmed ones, because the kill can come after a commit but
    // before the client hears of it.
    ASSERT_GE(trades, confirmed);
    // With 300 other coins and 50 trades he must have 450; half a trade would break this sum.
    ASSERT_EQ(ann.Coins(), otherCoins + 3 * trades) << "a trade was saved only in part";
    ASSERT_EQ(ann.Copies(SomeCard), copies);
    ASSERT_EQ(UnbalancedHoldings(server.database), 0);
  }
}

using KilledWithARewardTest = ServerTest;

TEST_F(KilledWithARewardTest, TheRewardIsPaidOnceAndShown) {
  // The first moment kills the process as soon as the reward is committed. The second holds back
  // the push, and the child kills itself afterwards.
  const std::pair<const char*, std::function<void(GameServer&)>> moments[] = {
      {"at the commit", [](GameServer& server) { server.database.AfterCommit([] { raise(SIGKILL); }); }},
      {"before the push is out", [](GameServer& server) {
         server.interventions.Next("Achievement.Receive", {.delay = Intervention::UntilReleased});
       }}};
  Person& ann = NewPerson();
  for (const auto& [moment, prepare] : moments) {
    SCOPED_TRACE(moment);
    // The moment serves as the key, so each round earns a reward of its own.
    const Achievement prize{.key = moment, .type = "coin", .coins = 70};
    const int coins = ann.player.Coins();
    // An SQLite connection must not be carried across a fork, so the child starts its own server.
    Stop();
    // With noexcept an exception ends the child by abort instead of leading it back into the test,
    // and the check for SIGKILL notices.
    const auto earn = [&]() noexcept {
      Start();
      ann.Connect();
      Server().database.Transact([&] {
        prepare(Server());
        Achieve(ann.player, prize);
      });
      ann.Heard();
      raise(SIGKILL);
    };
    const pid_t child = fork();
    if (child == 0) earn();
    int status = 0;
    waitpid(child, &status, 0);
    ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL);

    // The first restart must show the popup that was cut off, and the second must not show it
    // again. Achieve returns false both times, as the key is used, so the 70 coins are added once.
    for (const int popups : {1, 0}) {
      Restart();
      ann.Connect();
      EXPECT_FALSE(Achieve(ann.player, prize));
      EXPECT_EQ(std::ranges::count(ann.Heard(), "Achievement.Receive"), popups);
    }
    EXPECT_EQ(ann.player.Coins(), coins + 70);
  }
}

}  // namespace
