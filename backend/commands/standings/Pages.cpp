/*
 * Answers three client requests: the list of divisions, one division's table in one season, and
 * one of the rankings. The handlers keep nothing between calls. The two paged ones build the full
 * list first, look up the caller's place in it, then cut out one page and describe the rows of
 * that page. The caller's place also yields his own entry and the number of the page on which he
 * stands. AddStandingsPages ties the handlers to their request names.
 */
#include <algorithm>

#include "backend/GameServer.h"
#include "backend/club/Paging.h"
#include "backend/commands/profile/Details.h"
#include "backend/commands/standings/Rankings.h"
#include "backend/commands/standings/Standings.h"

// The commands that show tables and rankings.
namespace Backend {

namespace {

constexpr int SeasonsOffered = 21;  // including the running one

// The place counts from 0 and is empty if he has no row. Any row type with a member `player` will
// do, here Standing and Score.
template <class Row>
std::optional<std::size_t> PlaceOf(const Player& player, const std::vector<Row>& rows) {
  const auto found = std::ranges::find(rows, player, &Row::player);
  return found == rows.end() ? std::nullopt : std::optional<std::size_t>(found - rows.begin());
}

ValueDictionary Describe(const Paging& paging, std::optional<std::size_t> own) {
  ValueDictionary page = paging.Description();
  // -1 tells the client that the player is not in this list.
  page["own"] = own ? paging.PageOf(*own) : -1;
  return page;
}

ValueDictionary Describe(const Division& division, const Player& reader) {
  return {{"uid", division.uid},
          {"name", division.Name(reader)},
          {"icon", division.uid},
          {"level", division.level}};
}

ValueDictionary Describe(Season season, const Player& reader) {
  const Seasons& seasons = reader.Server().Feature<Seasons>();
  return {{"uid", season.Uid()},
          {"name", seasons.Name(season, reader)},
          {"ends_at", Seasons::LastDay(season, reader)},
          {"current", season == seasons.Running()}};
}

// The player's details, with the classic figures of that season instead of his career.
ValueDictionary Describe(const Standing& row, const Player& reader) {
  ValueDictionary details = Details(row.player, reader);
  // stats and progress are copies, so each has to be put back into its parent below, or the
  // season's figures would be lost.
  ValueDictionary stats = details.At("stats_classic").As<ValueDictionary>();
  ValueDictionary progress = stats.At("xp_progress").As<ValueDictionary>();
  const int level = LevelForXp(row.xp);
  progress["current_xp"] = row.xp;
  progress["current_level"] = level;
  progress["next_level"] = level + 1;
  progress["current_level_xp"] = XpForLevel(level);
  progress["next_level_xp"] = XpForLevel(level + 1);
  stats["xp_progress"] = std::move(progress);
  stats["challenges_won"] = row.won;
  stats["challenges_draw"] = row.drawn;
  stats["challenges_lost"] = row.lost;
  details["stats_classic"] = std::move(stats);
  return {{"rank", row.rank},
          {"type", row.Rises()   ? "promotion"
                   : row.Drops() ? "relegation"
                                 : "default"},
          {"user_details", std::move(details)}};
}

void Overview(Call& call) {
  ValueList divisions;
  for (const Division& division : Division::All()) divisions.Add(Describe(division, call.player));
  call.Answer({{"divisions", std::move(divisions)}});
}

// Goes back season by season from the running one, which is also the default. An unknown uid ends
// in Refuse, which must not return, as there is no season to give back.
Season AskedSeason(const Call& call) {
  const Seasons& seasons = call.server.Feature<Seasons>();
  const std::string uid = call.Text("season_uid", seasons.Running().Uid());
  for (Season season = seasons.Running(); season >= seasons.First(); season = season + -1)
    if (season.Uid() == uid) return season;
  Refuse("divisions.unknown");
}

ValueList AvailableSeasons(const Player& reader) {
  const Seasons& seasons = reader.Server().Feature<Seasons>();
  ValueList offered;
  // The newest season comes first. If there have been three seasons so far, the list has three.
  // AskedSeason has no such limit, so an older season can still be asked for by its uid.
  for (Season season = seasons.Running(); season >= seasons.First() && offered.Count() < SeasonsOffered;
       season = season + -1)
    offered.Add(Describe(season, reader));
  return offered;
}

void DivisionPage(Call& call) {
  const Player& player = call.player;
  const Season season = AskedSeason(call);
  // Without a division in the request he sees the one he played in that season, or the last one if
  // he was in none.
  const Division* his = DivisionOf(player, season);
  const Division* division =
      Division::Find(call.Text("division_uid", std::string((his ? *his : Division::Last()).uid)));
  if (!division) Refuse("divisions.unknown");

  const std::vector<Standing> table = TableOf(call.server, *division, season);
  const auto own = PlaceOf(player, table);
  // The inner Paging only turns his place into a page number, which is the default. If he is not
  // in this table, the default is the page of the first row.
  const Paging paging(table.size(), call.Int("page", Paging(table.size(), 1).PageOf(own.value_or(0))));
  ValueList entries;
  for (const Standing& row : paging.Of(table)) entries.Add(Describe(row, player));
  ValueDictionary answer{{"division", Describe(*division, player)},
                         {"season", Describe(season, player)},
                         {"available_seasons", AvailableSeasons(player)},
                         {"entries", std::move(entries)},
                         {"page", Describe(paging, own)}};
  if (own) answer["own"] = Describe(table[*own], player);
  // If there is a reason, the client hides the button that leads to his own division.
  if (!DivisionOf(player)) answer["own_missing_reason"] = player.Text("divisions.not_in_any");
  call.Answer(std::move(answer));
}

void RankingPage(Call& call) {
  const Player& player = call.player;
  std::vector<std::string> types{"xp", "collection"};
  // Outside the classic world the cups are neither offered nor accepted, because the same list
  // serves for the check below.
  if (player.WorldMode() == Mode::Classic) types.push_back("cups");
  const std::string type = call.Text("type", types[0]);
  if (!std::ranges::count(types, type)) Refuse("rankings.unknown");

  const std::vector<Score> scores = type == "xp"     ? RankByXp(call.server, player.WorldMode())
                                    : type == "cups" ? RankByCups(call.server)
                                                     : RankByCollection(call.server);
  const auto entry = [&](std::size_t place) {
    return ValueDictionary{{"rank", static_cast<int>(place) + 1},
                           {"user_details", Details(scores[place].player, player)}};
  };
  const auto own = PlaceOf(player, scores);
  const Paging paging = Paging::Asked(call, scores.size());
  ValueList entries;
  // The distance from the start of scores is the place, so paging.Of has to give references into
  // scores itself, not copies. The third score has place 2 and thus rank 3.
  for (const Score& score : paging.Of(scores)) entries.Add(entry(&score - scores.data()));
  ValueDictionary answer{{"type", type},
                         {"collection", MainCollection},
                         {"available_types", types},
                         {"entries", std::move(entries)},
                         {"page", Describe(paging, own)}};
  // The rankings leave out players with 0 points. Such a player gets the reason for this type in
  // place of an entry.
  if (own)
    answer["own_rank"] = entry(*own);
  else
    answer["own_rank_missing_reason"] = player.Text("rankings.unlisted." + type);
  call.Answer(std::move(answer));
}

}  // namespace

void AddStandingsPages(GameServer& server) {
  server.On("Divisions.Hub.Overview", Overview);
  server.On("Divisions.Hub.Standings", DivisionPage);
  server.On("Ranking.Page", RankingPage);
}

}  // namespace Backend
