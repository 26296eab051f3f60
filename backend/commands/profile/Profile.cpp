/*
 * Shows a player his own history by season and keeps the records it is made of. `AddProfile`
 * creates the tables and subscribes to the events that `Record` writes down. The array `Lists`
 * drives the reading: it decides which seasons `SeasonsOf` finds, what `DescribeSeason` counts,
 * and which commands `AnswerPage` serves. One of its tables, `played_matches`, is created and
 * filled by the details, so these must have joined the server before a profile is read. Levels of
 * the running season are read live, those of ended seasons from `season_levels`.
 */
#include "backend/GameServer.h"
#include "backend/club/Paging.h"
#include "backend/commands/Achievements.h"
#include "backend/commands/missions/Missions.h"
#include "backend/commands/profile/Details.h"
#include "backend/commands/standings/Standings.h"

// A player's own profile: a card for each of his seasons, with four lists behind it.
namespace Backend {

namespace {

using Row = Database::Row;

constexpr int PastSeasons = 20, RowsOfAPage = 8;

// `season` is the number of its Monday. Texts are kept by their keys, for he may come back in another language.
constexpr char Records[] = R"(
  CREATE TABLE earned_achievements (
    line INTEGER PRIMARY KEY,
    player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
    season INTEGER NOT NULL,
    time INTEGER NOT NULL,
    type TEXT NOT NULL,
    args TEXT NOT NULL) STRICT;
  CREATE INDEX earned_achievements_by_player ON earned_achievements (player, season);
  CREATE TABLE entered_codes (
    line INTEGER PRIMARY KEY,
    player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
    season INTEGER NOT NULL,
    time INTEGER NOT NULL,
    code TEXT NOT NULL,
    card INTEGER NOT NULL) STRICT;
  CREATE INDEX entered_codes_by_player ON entered_codes (player, season);
  CREATE TABLE completed_tasks (
    line INTEGER PRIMARY KEY,
    player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
    season INTEGER NOT NULL,
    time INTEGER NOT NULL,
    text_key TEXT NOT NULL,
    coins INTEGER NOT NULL,
    cards TEXT NOT NULL) STRICT;
  CREATE INDEX completed_tasks_by_player ON completed_tasks (player, season);
  CREATE TABLE season_levels (
    player TEXT REFERENCES players ON DELETE CASCADE,
    season INTEGER,
    classic INTEGER NOT NULL,
    head_to_head INTEGER NOT NULL,
    PRIMARY KEY (player, season)) STRICT;
)";

// The name is put together on reading, from the type and the arguments kept as JSON.
ValueDictionary DescribeAchievement(const Player& player, const Row& row) {
  const std::string type = row.Text("type");
  return {{"type", type}, {"name", AchievementName(player, type, row.Json("args").As<ValueList>())}};
}

ValueDictionary DescribeMatch(const Player& player, const Row& row) {
  // The row holds one outcome, seen from the player's side. His team has won if it is 'won', the
  // other if it is 'lost', and after 'drawn' both get false.
  const auto team = [&](ValueDictionary user, const char* goals, const char* outcome) {
    return ValueDictionary{
        {"user", std::move(user)}, {"score", row.Int(goals)}, {"won", row.Text("outcome") == outcome}};
  };
  // "ai" keeps the client from asking for details, which don't exist for an opponent who has left the server.
  const auto opponent = player.Server().players.Find(row.Text("opponent"));
  // An opponent who is still here is shown as he is now, not under the name he had at the match.
  const ValueDictionary other =
      opponent ? opponent->User() : ValueDictionary{{"label", row.Text("opponent_name")}, {"ai", true}};
  return {{"game_type", row.Text("mode") == NameOf(Mode::Classic) ? "unlimited" : "head_to_head"},
          {"friendly", row.Flag("friendly")},
          {"teams", ValueList{team(player.User(), "goals", "won"), team(other, "opponent_goals", "lost")}}};
}

ValueDictionary DescribeCode(const Player& player, const Row& row) {
  const Card* card = FindCard(row.Int("card"));
  // An id without a card, such as the 0 that `Redeem` reports for a code that gave only coins,
  // reads as coins. A card outside all collections stands for a pack.
  const std::string type = !card ? "coins" : card->collection().empty() ? "pack" : "card";
  ValueDictionary code{{"code", row.Text("code")}, {"type", player.Text("profile.code." + type)}};
  if (card) code["card_image"] = card->id();
  return code;
}

// `text_key` is a stem from which the keys of both texts are made.
ValueDictionary DescribeTask(const Player& player, const Row& row) {
  return {{"title", player.Text(row.Text("text_key") + ".title")},
          {"desc", player.Text(row.Text("text_key") + ".description")},
          {"reward_coins", row.Int("coins")},
          {"reward_cards", row.Array<int>("cards")}};
}

// One list of the profile. `key` names it in the answer and, after "num_", its count on the
// season's card. The shared queries need the columns `line`, `player`, `season` and `time` in each
// table. A placeholder can't stand for a table's name, so the name is joined into the SQL; it must
// stay a constant from here and never come from a request.
const struct SeasonList {
  std::string command, key, table;
  ValueDictionary (*describe)(const Player&, const Row&);

  int Count(const Player& player, Season season) const {
    return player.Server().database.Number(
        "SELECT count(*) FROM " + table + " WHERE player = ? AND season = ?",
        {player.uid, season.monday.number});
  }
} Lists[] = {
    {"UserProfile.GetAchievements", "achievements", "earned_achievements", DescribeAchievement},
    {"UserProfile.GetPlayedMatches", "played_matches", "played_matches", DescribeMatch},
    {"UserProfile.GetEnteredCodes", "entered_codes", "entered_codes", DescribeCode},
    {"UserProfile.GetCompletedDailyTasks", "completed_daily_tasks", "completed_tasks", DescribeTask},
};

// The seasons with entries, the oldest first, and always the running one.
std::vector<Season> SeasonsOf(const Player& player) {
  const Season running = player.Server().Feature<Seasons>().Running();
  // Builds one query over all the lists. UNION drops duplicates, so a season with both matches and
  // codes comes once. The numbered placeholders let the same two values serve every part.
  std::string recorded;
  for (const SeasonList& list : Lists) {
    recorded += std::string(recorded.empty() ? "" : " UNION ") + "SELECT season FROM " + list.table +
                " WHERE player = ?1 AND season < ?2";
  }
  // The running season is put in by hand, and the query asks for earlier ones only, so it is there
  // even without entries and never twice.
  std::vector<Season> seasons{running};
  // Descending order makes the limit keep the newest seasons, and inserting each at the front
  // turns them round. With 30 running and rows 23, 16 and 2, the result is 2, 16, 23, 30. At most
  // 21 seasons come back.
  for (const Row& row : player.Server().database.Run(recorded + " ORDER BY season DESC LIMIT ?3",
                                                     {player.uid, running.monday.number, PastSeasons}))
    seasons.insert(seasons.begin(), Season{Day{row.Int("season")}});
  return seasons;
}

ValueDictionary DescribeSeason(const Player& player, Season season) {
  GameServer& server = player.Server();
  // The running season has no row here, so its levels are the player's present ones. The same
  // happens for an ended season for which nothing was stored.
  const auto levels = server.database.First("SELECT * FROM season_levels WHERE player = ? AND season = ?",
                                            {player.uid, season.monday.number});
  // Null if he had no division in that season; the last one is shown then.
  const Division* division = DivisionOf(player, season);
  const Crowns crowns = CrownsOf(player, season);
  ValueDictionary card{
      {"season_uid", season.Uid()},
      {"label", server.Feature<Seasons>().Name(season, player)},
      {"timespan", Seasons::Timespan(season, player)},
      {"reached_level_classic", levels ? levels->Int("classic") : player.Level(Mode::Classic)},
      {"reached_level_h2h", levels ? levels->Int("head_to_head") : player.Level(Mode::HeadToHead)},
      {"reached_division_icon_classic", (division ? *division : Division::Last()).uid},
      {"finished_with_crown",
       ValueDictionary{{"classic", crowns.classic}, {"head_to_head", crowns.headToHead}}}};
  for (const SeasonList& list : Lists) card["num_" + list.key] = list.Count(player, season);
  return card;
}

void Hub(Call& call) {
  ValueList seasons;
  for (const Season season : SeasonsOf(call.player)) seasons.Add(DescribeSeason(call.player, season));
  // He is both the player described and the reader, so the dates are in his own language.
  call.Answer({{"details", Details(call.player, call.player)}, {"seasons", std::move(seasons)}});
}

void AnswerPage(Call& call, const SeasonList& list) {
  const Player& player = call.player;
  const std::vector<Season> seasons = SeasonsOf(player);
  // Looks only among the seasons that the hub shows. One that is too old or has no entries is
  // refused even if its name is well formed.
  const auto season = std::ranges::find(seasons, call.Text("season_uid"), &Season::Uid);
  if (season == seasons.end()) Refuse("profile.unknown_season");
  // The count must use the same conditions as the query below, or the pages wouldn't fit the rows.
  const Paging paging(list.Count(player, *season), call.Int("page", 1), RowsOfAPage);
  const std::string language = player.Language();
  ValueList items;
  // The newest entries come first. Sorting by `line`, which is unique, keeps entries of the same
  // moment in one order, so none is repeated or lost between two pages.
  for (const Row& row :
       call.server.database.Run("SELECT * FROM " + list.table +
                                    " WHERE player = ? AND season = ? ORDER BY line DESC LIMIT ? OFFSET ?",
                                {player.uid, season->monday.number, paging.size, paging.Offset()})) {
    ValueDictionary item = list.describe(player, row);
    // Added here for all the lists, so the describing functions needn't care about the time.
    item["date"] = DateText(language, "profile.moment", row.Long("time"));
    items.Add(std::move(item));
  }
  call.Answer({{list.key, std::move(items)}, {"page", paging.Description()}});
}

// `values` fill the columns after `time`.
void Record(const std::string& table, const Player& player, const ValueList& values) {
  GameServer& server = player.Server();
  // Adds one placeholder for each value. A code with its card makes "VALUES (NULL, ?, ?, ?, ?,
  // ?)", which fits the six columns of `entered_codes`.
  std::string statement = "INSERT INTO " + table + " VALUES (NULL, ?, ?, ?";
  // These three must stay in this order, which is that of the columns after `line` in each of the
  // tables.
  ValueList all{player.uid, server.Feature<Seasons>().Running().monday.number, server.timers.Now()};
  for (const Value& value : values) {
    statement += ", ?";
    all.Add(value);
  }
  server.database.Run(statement + ")", all);
}

}  // namespace

void AddProfile(GameServer& server) {
  server.database.Tables("profile", {Records});
  // A row for the running season would hide the live levels in `DescribeSeason`, so none may be
  // left when the server starts.
  server.database.Run("DELETE FROM season_levels WHERE season >= ?",
                      {server.Feature<Seasons>().Running().monday.number});
  server.On("UserProfile.Hub", Hub);
  // The handler keeps a reference to the element of `Lists`, which lives as long as the program,
  // not to something local to the loop.
  for (const SeasonList& list : Lists)
    server.On(list.command, [&list](Call& call) { AnswerPage(call, list); });

  server.events.On<Achieved>([](const Achieved& event) {
    Record("earned_achievements", event.player, {event.achievement.type, event.achievement.args});
  });
  server.events.On<CodeUsed>(
      [](const CodeUsed& event) { Record("entered_codes", event.player, {event.code, event.card}); });
  server.events.On<TaskDone>([](const TaskDone& event) {
    Record("completed_tasks", event.player, {event.textKey, event.coins, event.cards});
  });
  // Stores the levels as they stand when this handler runs, so a change made before it would go
  // into the ended season. If the event comes again for the same season, the new levels replace
  // the old.
  server.events.On<SeasonEnded>([&server](const SeasonEnded& event) {
    for (const Player& player : server.players.People()) {
      server.database.Run(
          "INSERT OR REPLACE INTO season_levels VALUES (?, ?, ?, ?)",
          {player.uid, event.monday.number, player.Level(Mode::Classic), player.Level(Mode::HeadToHead)});
    }
  });
}

}  // namespace Backend
