/*
 * Keeps each player's tasks for the day as rows in the database, counts progress on them and pays
 * each task once when its last step is done. Every use goes through a `TasksOfToday`, whose
 * constructor first adds the rows that are missing, so there is no separate step that hands out
 * tasks. Events about matches, packs, codes, accounts and the survey call `Step`, which pays
 * through `Achieve` and pushes the new state. The same description answers the client's request
 * and goes out to connected players each day.
 */
#include "backend/GameServer.h"
#include "backend/club/MatchPay.h"
#include "backend/club/Seasons.h"
#include "backend/commands/Achievements.h"
#include "backend/commands/missions/Missions.h"
#include "backend/commands/notices/Survey.h"
#include "backend/commands/shop/Shop.h"

// Four of the daily tasks are the same every day. The fifth is one that a player does only once, as long as any of
// those is left.
namespace Backend {

namespace {

constexpr const char* State = "DailyTasks.State";

// Rows of past days have a use: `NextOnceInLife` looks through them for tasks already done.
// Deleting old rows would offer those tasks again.
constexpr const char* Tables = R"(
  CREATE TABLE daily_tasks (
    player TEXT REFERENCES players ON DELETE CASCADE,
    day INTEGER,
    task TEXT,
    card INTEGER,
    steps INTEGER NOT NULL DEFAULT 0,
    PRIMARY KEY (player, day, task)) STRICT;
)";

// The name is also stored in the rows and is part of the key given to `Achieve`, so renaming a
// task cuts it off from its earlier progress.
struct Task {
  std::string name;  // names its texts, and for the fifth task also where its button leads
  int steps, coins;
  bool givesCard = false;

  std::string TextKey() const { return "missions.tasks." + name; }
};
const Task PlayTwo{"play_two", 2, 40}, WinClassic{"win_classic", 1, 60}, HeadToHead{"head_to_head", 1, 40},
    NewCards{"new_cards", 1, 0, true};
const Task Survey{"survey", 1, SurveyCoins}, DateOfBirth{"reveal_date_of_birth", 1, 50},
    FavouriteClub{"reveal_favourite_club", 1, 50};
// Both lists are in the order that counts: this one is how the tasks are listed, the next one is
// how the fifth task is chosen.
const Task* const Daily[] = {&PlayTwo, &WinClassic, &HeadToHead, &NewCards};
const Task* const OnceInLife[] = {&Survey, &DateOfBirth, &FavouriteClub};

// Creating one may write to the database. The day is fixed at that moment, so make a new one for
// each request or event instead of keeping it.
class TasksOfToday {
 public:
  explicit TasksOfToday(const Player& player)
      : player(player), server(player.Server()), day(server.timers.Today()) {
    for (const Task* task : Daily) Set(*task);
    // A fifth task that has a row today stays, even when it is done. Without this, answering the
    // survey would bring up the next task on the same day.
    if (std::ranges::any_of(OnceInLife, [this](const Task* task) { return Row(*task).has_value(); })) return;
    if (const Task* fifth = NextOnceInLife()) Set(*fifth);
  }

  ValueDictionary Description() const {
    ValueList tasks;
    // The constructor has made sure that these rows exist, so they can be read without a check.
    // The fifth may be missing, when none is left.
    for (const Task* task : Daily) tasks.Add(Describe(*task, *Row(*task)));
    for (const Task* task : OnceInLife)
      if (const auto row = Row(*task)) tasks.Add(Describe(*task, *row));
    return {{"short_date", DayText(day, player.Language())}, {"tasks", tasks}};
  }

  // Does nothing for a task that he doesn't have today, or has done.
  void Step(const Task& task) const {
    // The condition on `steps` makes the last step happen only once. For "play_two", the first
    // match returns 1 and ends below, the second returns 2 and pays 40 coins, and a third finds no
    // row to update.
    const auto row = server.database.First(
        "UPDATE daily_tasks SET steps = steps + 1 WHERE player = ? AND day = ? AND task = ? AND steps < ? "
        "RETURNING *",
        {player.uid, day.number, task.name, task.steps});
    if (!row || row->Int("steps") < task.steps) return;
    const std::vector<int> cards = CardsOf(*row);
    // The dialog for cards is headed "Just signed!", and may open over the code that has fulfilled the task.
    ValueDictionary title = Phrase(task.TextKey() + ".title");
    if (!cards.empty()) title = Phrase("missions.complete", {{"title", title}});
    // The key of a daily task contains the day, so it differs from one day to the next. A task
    // done once in life has the same key on whatever day it is fulfilled.
    const bool isPaid =
        Achieve(player, {.key = IsOnceInLife(task) ? task.name : "daily/" + day.Text() + "/" + task.name,
                         .type = cards.empty() ? "coin" : "cards",
                         .args = {title},
                         .coins = task.coins,
                         .cards = cards});
    if (isPaid) server.events.Tell(TaskDone{player, task.TextKey(), task.coins, cards});
    player.Push(State, Description());
  }

 private:
  // Compares addresses, not names, so a task must be passed as one of the constants above and
  // never as a copy.
  static bool IsOnceInLife(const Task& task) { return std::ranges::count(OnceInLife, &task); }
  static std::vector<int> CardsOf(const Database::Row& row) {
    return row.Int("card") ? std::vector{row.Int("card")} : std::vector<int>();
  }

  std::optional<Database::Row> Row(const Task& task) const {
    return server.database.First("SELECT * FROM daily_tasks WHERE player = ? AND day = ? AND task = ?",
                                 {player.uid, day.number, task.name});
  }

  // A new signing should be one that he lacks.
  const Card& DrawSigning() const {
    // Leaves the silver cards that he has no copy of. If he owns them all, any silver card may
    // come, and it is then a duplicate.
    auto missing = AllCards();
    std::erase_if(missing, [copies = player.Cards()](const Card* card) {
      return FrameOf(*card) != CardFrame::Silver || copies.contains(card->id());
    });
    return missing.empty() ? DrawCard(server.random, CardFrame::Silver) : *server.random.Pick(missing);
  }

  // The card is drawn when the row is created and stored there, so the reward that he sees is the
  // one that `Step` pays later. Drawing it again for an existing row would change the promise.
  void Set(const Task& task) const {
    if (Row(task)) return;
    const Value card = task.givesCard ? Value(DrawSigning().id()) : Value();
    server.database.Run("INSERT INTO daily_tasks (player, day, task, card) VALUES (?, ?, ?, ?)",
                        {player.uid, day.number, task.name, card});
  }

  // The page with an account's details, where most of these tasks lead, exists only for accounts of the identity
  // service.
  const Task* NextOnceInLife() const {
    const Value account = player.Fact("account");
    // The account that he has noted must also lead back to this same player, or he counts as
    // having no page.
    const bool hasPage = !account.IsNull() &&
                         server.accounts.Find(Accounts::Key::Identity, account.As<std::string>()) == player;
    for (const Task* task : OnceInLife) {
      // Stopping here works because the survey comes first in the list. Without a page, a player
      // who has answered it gets no fifth task.
      if (task != &Survey && !hasPage) break;
      // Looks at all days. A single step is enough, as each of these tasks has just one, while a
      // row left at 0 steps on an earlier day lets the task be offered again.
      if (!server.database.First("SELECT 1 FROM daily_tasks WHERE player = ? AND task = ? AND steps > 0",
                                 {player.uid, task->name}))
        return task;
    }
    return nullptr;
  }

  ValueDictionary Describe(const Task& task, const Database::Row& row) const {
    ValueDictionary description{{"title", player.Text(task.TextKey() + ".title")},
                                {"description", player.Text(task.TextKey() + ".description")},
                                {"fulfilled", row.Int("steps") >= task.steps},
                                {"reward", RewardOf(task.coins, CardsOf(row))}};
    if (IsOnceInLife(task)) {
      description["link_to_door_uid"] = task.name;
      description["link_label"] = player.Text("missions.open");
    }
    return description;
  }

  const Player player;
  GameServer& server;
  const Day day;
};

// Giving up counts for nothing. A classic win steps both "play_two" and "win_classic", and a
// classic draw or defeat only the first; a head-to-head match steps "head_to_head" whatever its
// outcome.
void OnMatchEnded(const MatchEnded& event) {
  if (event.own.gaveUp) return;
  const TasksOfToday tasks(event.own.player);
  tasks.Step(PlayTwo);
  if (event.match.mode == Mode::HeadToHead)
    tasks.Step(HeadToHead);
  else if (event.own.outcome == Outcome::Win)
    tasks.Step(WinClassic);
}

}  // namespace

void AddDailyTasks(GameServer& server) {
  server.database.Tables("daily_tasks", {Tables});
  server.On(State, [](Call& call) { call.Answer(TasksOfToday(call.player).Description()); });
  // The survey is the fifth task of everybody who hasn't answered it, and this pays him for it.
  server.events.On<SurveyAnswered>(
      [](const SurveyAnswered& event) { TasksOfToday(event.player).Step(Survey); });
  // Without events, the tasks can still be read and the survey still counts, but nothing else
  // makes progress.
  if (!server.eventful) return;

  server.events.On<MatchEnded>(OnMatchEnded);
  server.events.On<PackOpened>([](const PackOpened& event) { TasksOfToday(event.player).Step(NewCards); });
  server.events.On<CodeUsed>([](const CodeUsed& event) { TasksOfToday(event.player).Step(NewCards); });
  // At most one of these two has a row today, so the other step does nothing.
  server.events.On<AccountSynced>([](const AccountSynced& event) {
    const TasksOfToday tasks(event.player);
    tasks.Step(DateOfBirth);
    tasks.Step(FavouriteClub);
  });
  // Describing the tasks also creates the new day's rows. Players who aren't connected get theirs
  // at their next request or event.
  server.timers.EachDay("daily_tasks", [&server](Day) {
    for (const Player& player : server.players.Connected())
      player.Push(State, TasksOfToday(player).Description());
  });
}

}  // namespace Backend
