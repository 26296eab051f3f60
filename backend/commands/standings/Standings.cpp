/*
 * Keeps the classic divisions, between which players rise and drop after each season. The tables
 * of the running season are not stored: RunningLeague computes them on each request from the
 * experience ranking and the members of each division, and Exchange marks who would move.
 * CloseSeason stores the same result as final rows, and their column `next` decides where each
 * player stands in the season after. The newest row of a player is therefore his current division.
 * AddStandings prepares the tables, clears rows that are not final and connects all this to the
 * server's events.
 */
#include "backend/commands/standings/Standings.h"

#include <algorithm>
#include <array>
#include <climits>
#include <numeric>
#include <unordered_map>

#include "backend/GameServer.h"
#include "backend/club/ComputerResults.h"
#include "backend/club/MatchPay.h"
#include "backend/commands/Achievements.h"
#include "backend/commands/standings/Rankings.h"

namespace Backend {

namespace {

// `season` is the number of its Monday. `standings` holds the final tables of closed seasons, and in `next` each
// player's division for the season after.
constexpr char Tables[] = R"(
  CREATE TABLE standings (
    season INTEGER,
    place INTEGER,
    player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
    division TEXT NOT NULL,
    next TEXT NOT NULL,
    rank INTEGER NOT NULL,
    xp INTEGER NOT NULL,
    won INTEGER NOT NULL,
    drawn INTEGER NOT NULL,
    lost INTEGER NOT NULL,
    PRIMARY KEY (season, place)) STRICT, WITHOUT ROWID;
  CREATE UNIQUE INDEX standings_by_player ON standings (player, season);
  CREATE TABLE head_to_head_crowns (
    season INTEGER PRIMARY KEY,
    player TEXT NOT NULL REFERENCES players ON DELETE CASCADE) STRICT;
)";
// After a few years a player has hundreds of rows, and every description of him counts the divisions that he has won.
constexpr char WinnersIndex[] = "CREATE INDEX standings_by_winner ON standings (player) WHERE rank = 1";

// The order matters, because divisions are found by index: 0 is the first, 1 to 3 are the second
// ones, 4 to 12 the third ones and 13 the last. Below index i up to 3 lie 3i + 1 to 3i + 3, so
// second_2 at index 2 stands above third_4 to third_6 at 7 to 9. The uids are stored in the
// database, so a renamed one would no longer be found for old rows.
constexpr Division Pyramid[] = {{"first", 1, 1},   {"second_1", 2, 1}, {"second_2", 2, 2}, {"second_3", 2, 3},
                                {"third_1", 3, 1}, {"third_2", 3, 2},  {"third_3", 3, 3},  {"third_4", 3, 4},
                                {"third_5", 3, 5}, {"third_6", 3, 6},  {"third_7", 3, 7},  {"third_8", 3, 8},
                                {"third_9", 3, 9}, {"last", 5, 1}};
constexpr int Count = std::size(Pyramid), FirstThird = 4, Thirds = 9, RisersOfEach = 2;

using League = std::array<std::vector<Standing>, Count>;  // the tables, in the pyramid's order

// The pointer has to point into Pyramid itself. A copy of a division would give a meaningless
// index.
int IndexOf(const Division* division) { return static_cast<int>(division - Pyramid); }

// In the first season the computer players fill the pyramid from the top, by rating.
const Division* FirstDivisionOf(const ComputerPlayer& computer) {
  // This is worked out once. Equal ratings keep the order of the list. If a division had 20
  // places, place 45 would go to index 45 / 20 = 2, and whoever is beyond the pyramid's end goes
  // to the last division.
  static const auto divisions = [] {
    const auto& all = ComputerPlayers();
    std::vector<int> byRating(all.size());
    std::iota(byRating.begin(), byRating.end(), 0);
    std::ranges::stable_sort(byRating, std::greater(), [&](int i) { return all[i].rating; });
    std::vector<const Division*> divisions(all.size());
    for (int place = 0; const int i : byRating)
      divisions[i] = &Pyramid[std::min(Count - 1, place++ / Division::Places)];
    return divisions;
  }();
  // The index is the distance in the list, so `computer` has to be a reference into
  // ComputerPlayers(), not a copy.
  return divisions[&computer - ComputerPlayers().data()];
}

// Everybody who stands in a division in the running season, with his figures but no rank.
std::vector<Standing> Members(GameServer& server) {
  const Season running = server.Feature<Seasons>().Running(), before = running + -1;
  // Where the table of the season before sent each player. It is empty if no such table is stored,
  // and then the rating decides for the computer players.
  std::unordered_map<std::string, const Division*> moved;
  for (const auto& row :
       server.database.Run("SELECT player, next FROM standings WHERE season = ?", {before.monday.number}))
    moved[row.Text("player")] = Division::Find(row.Text("next"));

  std::vector<Standing> members;
  const auto& results = server.Feature<ComputerResults>();
  for (const ComputerPlayer& computer : ComputerPlayers()) {
    // Once there is a table of the season before, it has to contain each computer player, because
    // at() throws for a missing one.
    const Division* division = moved.empty() ? FirstDivisionOf(computer) : moved.at(computer.uid);
    const Tally tally = results.OfSeason(computer);
    // The division stands here twice, as the current and as the next one. Everybody stays where he
    // is unless Exchange changes the second.
    members.push_back(
        {{server, computer.uid}, division, division, 0, tally.xp, tally.won, tally.drawn, tally.lost});
  }
  // The conditions on the match belong to the join. In the WHERE clause they would remove the
  // persons who have not played this season, and these would vanish from their tables.
  constexpr char Results[] = R"(
    SELECT uid, sum(outcome = 'won') AS won, sum(outcome = 'drawn') AS drawn, sum(outcome = 'lost') AS lost
    FROM players
    LEFT JOIN played_matches ON player = uid AND season = ? AND mode = 'classic' AND NOT friendly
    WHERE kind != 'computer' GROUP BY players.rowid)";
  for (const auto& row : server.database.Run(Results, {running.monday.number})) {
    const Player person(server, row.Text("uid"));
    // A person who has not begun with the classic mode has no division and is in no table.
    if (const Division* division = DivisionOf(person))
      members.push_back({person, division, division, 0, person.Xp(Mode::Classic), row.Int("won"),
                         row.Int("drawn"), row.Int("lost")});
  }
  return members;
}

// Those who rise into a division: the best two of each of the three below, or its share of the last one's best.
std::vector<Standing*> RisersInto(League& league, int index) {
  // The pointers lead into the tables of `league`, so these must not grow or be sorted while the
  // result is in use.
  std::vector<Standing*> risers;
  const auto offer = [&](int below, std::size_t place) {
    // Nobody rises without a rank, which means without experience, and a short table simply offers
    // fewer.
    if (place < league[below].size() && league[below][place].rank > 0)
      risers.push_back(&league[below][place]);
  };
  for (int place = 0; place < RisersOfEach; ++place) {
    // The last division feeds nine others, so its best 18 are dealt out in turn. third_2 has index
    // 5 and gets places 0 * 9 + 1 and 1 * 9 + 1, the second and the eleventh of the table.
    if (index >= FirstThird)
      offer(Count - 1, place * Thirds + index - FirstThird);
    else
      for (int below = 1; below <= 3; ++below) offer(3 * index + below, place);
  }
  return risers;
}

// From the top down, each player who rises swaps places with one from the end of the division above. If somebody has
// deleted his account, one player fewer goes down, so the gap moves to the last division.
void Exchange(League& league) {
  // The sizes are counted apart because the rows stay in their tables; only `next` changes.
  // Suppose the first division lacks one player. The best of second_1 fills the gap and nobody
  // goes down for him, but second_1 now counts one fewer, so later it takes in a player without
  // sending one down.
  std::array<int, Count> sizes;
  std::ranges::transform(league, sizes.begin(),
                         [](const auto& table) { return static_cast<int>(table.size()); });
  // The order from the top matters twice: a gap is passed on to a division that is still to come,
  // and the players who rise out of this table are already marked, so that the search for those
  // who drop stops before them.
  for (int index = 0; index < Count - 1; ++index) {
    auto dropping = league[index].rbegin();
    for (Standing* riser : RisersInto(league, index)) {
      riser->next = &Pyramid[index];
      if (sizes[index] < Division::Places)
        ++sizes[index], --sizes[IndexOf(riser->division)];
      else if (dropping != league[index].rend() && !dropping->Rises())
        dropping++->next = riser->division;
    }
  }
}

League RunningLeague(GameServer& server) {
  std::unordered_map<std::string, int> ranks;
  // This is the rank among all players of the mode, with ties already settled by RankByXp.
  for (int rank = 0; const Score& score : RankByXp(server, Mode::Classic)) ranks[score.player.uid] = ++rank;
  League league;
  for (Standing& member : Members(server)) {
    // Whoever is missing in the ranking has no experience, and the map gives him 0, which means no
    // rank.
    member.rank = ranks[member.player.uid];
    league[IndexOf(member.division)].push_back(std::move(member));
  }
  for (auto& table : league) {
    // Those without a rank go to the end and keep their order. The others are then numbered within
    // the division, so overall ranks 4, 9 and 0 become 1, 2 and 0.
    std::ranges::stable_sort(table, {}, [](const Standing& row) { return row.rank ? row.rank : INT_MAX; });
    for (int place = 1; Standing & row : table)
      if (row.rank) row.rank = place++;
  }
  Exchange(league);
  return league;
}

// One statement inserts the whole league. The key of json_each is the position in the array and
// becomes the place, which runs on through all divisions in the pyramid's order; sorting by it
// restores each table. The values have to follow the order of the columns. Rows of the same season
// must be gone before, since a place can be taken only once.
void Store(Database& database, Season season, const League& league) {
  ValueList rows;
  for (const auto& table : league)
    for (const Standing& row : table)
      rows.Add(ValueList{row.player.uid, row.division->uid, row.next->uid, row.rank, row.xp, row.won,
                         row.drawn, row.lost});
  database.Run(
      "INSERT INTO standings SELECT ?, key, value ->> 0, value ->> 1, value ->> 2, value ->> 3, value ->> 4, "
      "value ->> 5, value ->> 6, value ->> 7 FROM json_each(?)",
      {season.monday.number, rows});
}

// A player without experience is told only if he goes down. This has no key, because a season that has ended while the
// clock was ahead is played again. What it pays for is reset right after, so nothing is paid twice.
void PayPrize(const Standing& row) {
  if (row.rank == 0 && !row.Drops()) return;
  // The first case that fits counts, so the winner of a division gets 500 coins even if he also
  // rises, not 300 or 800. Whoever drops without a rank gets the message but no coins. The name in
  // the message is that of the division he goes to.
  const auto [type, coins] = row.rank == 1 ? std::pair("division_winner", 500)
                             : row.Rises() ? std::pair("division_promoted", 300)
                             : row.Drops() ? std::pair("division_relegated", row.rank ? 50 : 0)
                                           : std::pair("division_stayed", 100);
  Achieve(row.player, {.type = type, .args = {row.next->Title(), row.next->uid}, .coins = coins});
}

// The division appears in the description of the user as well as in his progress, so both are sent
// again.
void PushDivision(const Player& player) {
  player.PushUser();
  player.Push("Me.XpProgress", player.XpProgress(player.WorldMode()));
}

void CloseSeason(GameServer& server, Season season) {
  // This has to come before Store. Members asks DivisionOf, which follows the newest row, and
  // after storing that would already be the next division. Running() still has to be the season
  // that is closed here, because the figures are taken from it.
  const League league = RunningLeague(server);
  SeasonClosed closed{season};
  for (const auto& table : league)
    std::ranges::copy_if(table, back_inserter(closed.people),
                         [](const Standing& row) { return !row.player.Computer(); });
  // If nobody in the first division has experience, its top row has no rank and the season has no
  // winner.
  if (!league[0].empty() && league[0][0].rank == 1) closed.winner = league[0][0].player;
  if (const auto leaders = RankByXp(server, Mode::HeadToHead); !leaders.empty())
    server.database.Run("INSERT INTO head_to_head_crowns VALUES (?, ?)",
                        {season.monday.number, leaders[0].player.uid});
  Store(server.database, season, league);
  if (server.eventful)
    for (const Standing& row : closed.people) PayPrize(row);
  server.events.Tell(closed);
  // The rows are stored by now, so the division that the client receives is the new one.
  for (const Standing& row : closed.people)
    if (row.next != row.division) PushDivision(row.player);
}

// A player's first classic match puts him into the last division, even if it earns him no experience. The match has
// been recorded by now.
void Welcome(const MatchEnded& ended) {
  const Player& player = ended.own.player;
  if (ended.match.mode != Mode::Classic) return;
  // Like DivisionOf, this counts friendly matches too. With a different condition the message
  // could come at a moment when his division does not change.
  const int played = player.Server().database.Number(
      "SELECT count(*) FROM played_matches WHERE player = ? AND mode = 'classic'", {player.uid});
  if (played == 1) PushDivision(player);
}

// A lower level is better. The current division stays the best if a past one is only equal: from
// third_2, a past third_5 changes nothing, but a past second_1 does.
const Division& BestDivisionOf(const Player& player, const Division& current) {
  const Division* best = &current;
  for (const auto& row :
       player.Server().database.Run("SELECT DISTINCT division FROM standings WHERE player = ?", {player.uid}))
    if (const Division* past = Division::Find(row.Text("division")); past->level < best->level) best = past;
  return *best;
}

}  // namespace

std::span<const Division> Division::All() { return Pyramid; }

// Gives nullptr for an unknown uid, which may come from a client's request. The result points into
// Pyramid, as IndexOf needs it.
const Division* Division::Find(std::string_view uid) {
  const auto* found = std::ranges::find(Pyramid, uid, &Division::uid);
  return found == std::end(Pyramid) ? nullptr : found;
}

// The title is not bound to a language yet, so it can be put into a message for any reader; Name
// turns it into words. second_3 gives the phrase divisions.names.2 with the number 3.
ValueDictionary Division::Title() const {
  return Phrase("divisions.names." + std::to_string(level), {{"number", number}});
}

std::string Division::Name(const Player& reader) const { return Words(reader.Language(), Title()); }

const Division* DivisionOf(const Player& player) {
  Database& database = player.Server().database;
  // The newest final row tells where he went after that season. Without one, a computer player
  // stands where his rating put him.
  if (const auto row = database.First(
          "SELECT next FROM standings WHERE player = ? ORDER BY season DESC LIMIT 1", {player.uid}))
    return Division::Find(row->Text("next"));
  if (const ComputerPlayer* computer = player.Computer()) return FirstDivisionOf(*computer);
  // A person begins in the last division. Experience alone is not enough as a sign, because a
  // first match may earn none, so the recorded matches are asked as well. Until then he has no
  // division.
  const bool hasBegun =
      player.Xp(Mode::Classic) > 0 ||
      database.First("SELECT 1 FROM played_matches WHERE player = ? AND mode = 'classic'", {player.uid});
  return hasBegun ? &Division::Last() : nullptr;
}

const Division* DivisionOf(const Player& player, Season season) {
  GameServer& server = player.Server();
  // For a closed season this is the division he played in, not the one he went to afterwards. The
  // running season has no rows yet, so there his current division counts. For another season
  // without a row the answer is nullptr.
  if (const auto row = server.database.First("SELECT division FROM standings WHERE player = ? AND season = ?",
                                             {player.uid, season.monday.number}))
    return Division::Find(row->Text("division"));
  return season == server.Feature<Seasons>().Running() ? DivisionOf(player) : nullptr;
}

Crowns CrownsOf(const Player& player, Season season) {
  // `rows` is the start of the query up to the point where a condition can follow, so it has to
  // end in WHERE or AND. The first crown is for winning any division, not just the top one.
  const auto has = [&](const std::string& rows) {
    return player.Server()
        .database
        .First("SELECT 1 FROM " + rows + " player = ? AND season = ?", {player.uid, season.monday.number})
        .has_value();
  };
  return {has("standings WHERE rank = 1 AND"), has("head_to_head_crowns WHERE")};
}

int DivisionsWon(const Player& player) {
  // The condition on the rank is that of the partial index standings_by_winner, so that SQLite can
  // count in it.
  return player.Server().database.Number("SELECT count(*) FROM standings WHERE player = ? AND rank = 1",
                                         {player.uid});
}

std::vector<Standing> TableOf(GameServer& server, const Division& division, Season season) {
  // The running season is computed for all divisions even though one is wanted, because the moves
  // in a table depend on its neighbours. `division` has to be an element of Pyramid here, not a
  // copy.
  if (season == server.Feature<Seasons>().Running()) return RunningLeague(server)[IndexOf(&division)];
  std::vector<Standing> table;
  for (const auto& row :
       server.database.Run("SELECT * FROM standings WHERE season = ? AND division = ? ORDER BY place",
                           {season.monday.number, division.uid}))
    table.push_back({{server, row.Text("player")},
                     &division,
                     Division::Find(row.Text("next")),
                     row.Int("rank"),
                     row.Int("xp"),
                     row.Int("won"),
                     row.Int("drawn"),
                     row.Int("lost")});
  return table;
}

void AddStandings(GameServer& server) {
  server.database.Tables("standings", {Tables, WinnersIndex});
  const int running = server.Feature<Seasons>().Running().monday.number;
  // Rows of the running season or later ones remain if the clock was ahead. DivisionOf would take
  // them for the newest, and Store could not insert the season again, so they go before the first
  // event arrives.
  server.database.Run("DELETE FROM standings WHERE season >= ?", {running});
  server.database.Run("DELETE FROM head_to_head_crowns WHERE season >= ?", {running});
  server.events.On<SeasonEnded>([&server](const SeasonEnded& ended) { CloseSeason(server, {ended.monday}); });
  server.events.On<MatchEnded>(Welcome);
  server.events.On<DescribingUser>([](const DescribingUser& event) {
    // A player without a division gets no such entry at all, rather than an empty one.
    if (const Division* division = DivisionOf(event.player))
      event.user["division_icon_classic"] = division->uid;
  });
  server.events.On<DescribingProgress>([](const DescribingProgress& event) {
    if (const Division* division = DivisionOf(event.player))
      event.progress["best_division_icon_classic"] = BestDivisionOf(event.player, *division).uid;
  });
}

}  // namespace Backend
