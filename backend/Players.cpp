/*
 * Stores each player as one database row, with the record as JSON text. `Find` returns a copy, so
 * changes to it last only once `Save` writes it back.
 */
#include "backend/Players.h"

#include "backend/Database.h"
#include "backend/Secrets.h"
#include "base/Json.h"

Players::Players(Database& database) : database(database) {
  database.Run(
      "CREATE TABLE IF NOT EXISTS players (uid TEXT PRIMARY KEY, token TEXT NOT NULL, record TEXT NOT NULL)");
}

Player Players::Create() {
  Player player{RandomText(12), RandomText(32), {}};
  Save(player);
  return player;
}

std::optional<Player> Players::Find(const std::string& uid) const {
  auto rows = database.Run("SELECT token, record FROM players WHERE uid = ?", {uid});
  if (rows.IsEmpty()) return {};
  const ValueDictionary& row = rows[0];
  return Player{uid, row.At("token").As<std::string>(),
                Json::Parse(row.At("record").As<std::string>()).As<ValueDictionary>()};
}

void Players::Save(const Player& player) {
  // Replaces the whole row of a known uid, so the player must carry his token as well as his
  // record.
  database.Run("INSERT OR REPLACE INTO players VALUES (?, ?, ?)",
               {player.uid, player.token, Json::Write(player.record)});
}
