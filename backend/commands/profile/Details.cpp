/*
 * Keeps a row for each match and cup it is told of and answers with a player's career totals and
 * collection progress. `AddDetails` creates the tables and subscribes `RecordMatch` and
 * `RecordCup`; `CareerOf` then sums the rows whenever it is asked, so no total is stored that
 * could drift from them. `Details` joins these sums with the progress from `Binder` and the dates
 * that `CompletedAt` reads from the ledger. For computer players the career comes from
 * `ComputerResults` instead.
 */
#include "backend/commands/profile/Details.h"

#include "backend/GameServer.h"
#include "backend/club/MatchPay.h"
#include "backend/commands/Binder.h"

namespace Backend {

namespace {

// `season` is the number of its Monday. An opponent who has left the server stays under his name.
constexpr char Results[] = R"(
  CREATE TABLE played_matches (
    line INTEGER PRIMARY KEY,
    player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
    season INTEGER NOT NULL,
    time INTEGER NOT NULL,
    mode TEXT NOT NULL,
    friendly INTEGER NOT NULL,
    outcome TEXT NOT NULL CHECK (outcome IN ('won', 'drawn', 'lost')),
    goals INTEGER NOT NULL,
    opponent TEXT REFERENCES players ON DELETE SET NULL,
    opponent_name TEXT NOT NULL,
    opponent_goals INTEGER NOT NULL) STRICT;
  CREATE INDEX played_matches_by_player ON played_matches (player, season);
  CREATE TABLE played_cups (
    line INTEGER PRIMARY KEY,
    player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
    season INTEGER NOT NULL,
    time INTEGER NOT NULL,
    place INTEGER NOT NULL,
    score INTEGER NOT NULL) STRICT;
  CREATE INDEX played_cups_by_player ON played_cups (player, season);
)";

void RecordMatch(const MatchEnded& event) {
  // The outcome's number is the index, so the order must follow the enumerators, and the words
  // must be those that the table's CHECK allows.
  constexpr const char* Outcomes[] = {"won", "drawn", "lost"};
  const auto& [match, own, other, pay] = event;
  GameServer& server = own.player.Server();
  // The values go in by position and have to keep the order of the columns. The NULL lets SQLite
  // number the `line`.
  server.database.Run("INSERT INTO played_matches VALUES (NULL, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                      {own.player.uid, server.Feature<Seasons>().Running().monday.number, server.timers.Now(),
                       NameOf(match.mode), match.friendly, Outcomes[static_cast<int>(own.outcome)], own.goals,
                       other.player.uid, other.player.Name(), other.goals});
}

void RecordCup(const CupEnded& event) {
  // Cups of computers leave no row, just as `CareerOf` reads none for them.
  if (event.player.Computer()) return;
  GameServer& server = event.player.Server();
  server.database.Run("INSERT INTO played_cups VALUES (NULL, ?, ?, ?, ?, ?)",
                      {event.player.uid, server.Feature<Seasons>().Running().monday.number,
                       server.timers.Now(), event.place, event.score});
}

ValueDictionary Stats(const Player& player, Mode mode) {
  const Tally career = CareerOf(player, mode);
  return {{"xp_progress", player.XpProgress(mode)}, {"challenges_won", career.won},
          {"challenges_draw", career.drawn},        {"challenges_lost", career.lost},
          {"cup_score", career.cupScore},           {"cups_first", career.cupsFirst},
          {"cups_second", career.cupsSecond}};
}

// When the player got the card that completed a collection. An empty name means all collections.
std::int64_t CompletedAt(const Player& player, const std::string& collection) {
  // A card counts from its first copy, so later copies don't move the date. The newest first
  // copies come first, so the first row that fits is the last card he lacked. With cards first got
  // at 10, 30 and 20 and another copy at 50, the answer is 30.
  for (const auto& row : player.Server().database.Run(
           "SELECT card, min(time) AS time FROM ledger WHERE player = ? AND kind = 'card' GROUP BY card "
           "ORDER BY 2 DESC",
           {player.uid})) {
    const Card* card = FindCard(row.Int("card"));
    if (card && (collection.empty() || card->IsCollection(collection))) return row.Long("time");
  }
  // Reached if no card in the ledger fits; the present moment then stands in for the date.
  return player.Server().timers.Now();
}

}  // namespace

Tally CareerOf(const Player& player, Mode mode) {
  GameServer& server = player.Server();
  if (player.Computer()) return server.Feature<ComputerResults>().OfCareer(*player.Computer(), mode);
  // A comparison is 1 or 0 in SQLite, so each sum counts rows. Without GROUP BY there is exactly
  // one row even if he has played nothing, which is why `matches` is used unchecked.
  const auto matches = server.database.First(
      "SELECT sum(outcome = 'won') AS won, sum(outcome = 'drawn') AS drawn, sum(outcome = 'lost') AS lost "
      "FROM played_matches WHERE player = ? AND mode = ?",
      {player.uid, NameOf(mode)});
  Tally career{.won = matches->Int("won"), .drawn = matches->Int("drawn"), .lost = matches->Int("lost")};
  // Cups belong to the classic mode alone. In other modes the cup fields keep the defaults of
  // `Tally`.
  if (mode != Mode::Classic) return career;
  const auto cups = server.database.First(
      "SELECT sum(score) AS score, sum(place = 1) AS first, sum(place = 2) AS second FROM played_cups "
      "WHERE player = ?",
      {player.uid});
  career.cupScore = cups->Int("score");
  career.cupsFirst = cups->Int("first");
  career.cupsSecond = cups->Int("second");
  return career;
}

ValueDictionary Details(const Player& player, const Player& reader) {
  // Takes the progress by value and adds to this copy, so what `Binder` returned stays as it is.
  // An unfinished collection gets no date at all.
  const auto dated = [&](ValueDictionary progress, const std::string& collection) {
    if (progress.At("collected") == progress.At("total"))
      progress["completed_at"] = DateText(reader.Language(), "profile.date", CompletedAt(player, collection));
    return progress;
  };
  ValueList collections;
  int collected = 0, total = 0;
  // The totals over all cards are added up from the collections: 3 of 5 and 4 of 4 make 7 of 9,
  // which is unfinished and has no date.
  for (const Value& entry : Binder::Collections(player.Cards())) {
    const auto& progress = entry.As<ValueDictionary>();
    collected += progress.At("collected").As<int>();
    total += progress.At("total").As<int>();
    collections.Add(dated(progress, progress.At("collection").As<std::string>()));
  }
  return {{"user", player.User()},
          {"collections", std::move(collections)},
          {"cards", dated({{"collected", collected}, {"total", total}}, "")},
          {"stats_classic", Stats(player, Mode::Classic)},
          {"stats_h2h", Stats(player, Mode::HeadToHead)}};
}

void AddDetails(GameServer& server) {
  server.database.Tables("details", {Results});
  // The row has to be written before another listener asks `CareerOf` about the same match, so the
  // order in which features subscribe matters.
  server.events.On<MatchEnded>(RecordMatch);
  server.events.On<CupEnded>(RecordCup);
  server.On("User.Details", [](Call& call) {
    const auto player = call.server.players.Find(call.Text("uid"));
    if (!player) Refuse("profile.unknown_player");
    call.Answer({{"details", Details(*player, call.player)}});
  });
}

}  // namespace Backend
