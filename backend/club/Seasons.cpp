/*
 * Runs the weekly seasons. A daily timer ends the running season on a Monday: it tells
 * `SeasonEnded`, moves on by a week and takes everybody's Classic experience. The running season
 * comes from the last settled day in the database, not from the clock.
 */
#include "backend/club/Seasons.h"

#include <algorithm>

#include "backend/GameServer.h"

namespace Backend {

std::string DayText(Day day, const std::string& language, const char* pattern) {
  return DateText(language, pattern, day.Begins());
}

Seasons::Seasons(GameServer& server) : server(server) {
  Database& database = server.database;
  database.Tables("seasons", {"CREATE TABLE first_season (monday INTEGER NOT NULL) STRICT"});
  server.timers.EachDay("seasons", [this](Day day) {
    if (day == day.Monday()) EndRunning();
  });
  running = Season::Of({database.Number("SELECT day FROM settled_days WHERE name = 'seasons'")});
  // The first season can't be later than the running one. If it is, it is replaced by the running
  // one.
  database.Run("DELETE FROM first_season WHERE monday > ?", {running.monday.number});
  database.Run("INSERT INTO first_season SELECT ? WHERE NOT EXISTS (SELECT 1 FROM first_season)",
               {running.monday.number});
  first = {{database.Number("SELECT monday FROM first_season")}};
}

void Seasons::EndRunning() {
  // Told first, so that listeners still find the ended season in `Running` and the experience that
  // it brought.
  server.events.Tell(SeasonEnded{running.monday});
  // A rollback restores only the database, so the member needs this.
  server.database.OnRollback([this, ended = running] { running = ended; });
  running = running + 1;
  for (const Player& player : server.players.People()) player.BeginSeason();
}

// If the clock shows Monday but the season hasn't ended yet, this is still Sunday.
Day Seasons::Today() const { return std::clamp(server.timers.Today(), running.monday, running.Sunday()); }

std::string Seasons::Name(Season season, const Player& reader) const {
  // The first season is number 1, and the one two weeks later is number 3.
  return reader.Text("seasons.name", {{"number", season.monday.Week() - first.monday.Week() + 1}});
}

std::string Seasons::Timespan(Season season, const Player& reader) {
  return DayText(season.monday, reader.Language()) + " – " +
         DayText(season.Sunday(), reader.Language(), "seasons.day_and_year");
}

std::string Seasons::LastDay(Season season, const Player& reader) {
  return DayText(season.Sunday(), reader.Language());
}

void AddSeasons(GameServer& server) { server.Feature<Seasons>(); }

}  // namespace Backend
