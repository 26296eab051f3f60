/*
 * Creates the tables about players and what they have, and gives the computer players their rows.
 * The SQL comes in three steps that build on each other: the first tables, their conversion into
 * columns and facts, and the tables for possessions, progress and waiting messages. Rows that
 * refer to a player are declared to vanish with him, so deleting his row is enough for them.
 */
#include "backend/GameServer.h"

namespace Backend {

namespace {

// The tables of the first release, whose files had no version numbers.
constexpr char Beginning[] = R"(
  CREATE TABLE IF NOT EXISTS players (uid TEXT PRIMARY KEY, token TEXT NOT NULL, record TEXT NOT NULL);
  CREATE TABLE IF NOT EXISTS keys (kind INTEGER, hash TEXT, player TEXT NOT NULL, PRIMARY KEY (kind, hash));
  CREATE TABLE IF NOT EXISTS passwords (login TEXT PRIMARY KEY, salt TEXT NOT NULL, hash TEXT NOT NULL);
)";

// Splits the JSON record of each player into columns and one row in `facts` per remaining entry.
// The old tables are renamed first because the new ones take their names, and dropped last because
// the inserts read them. Players are inserted before the rows that refer to them. Without a label,
// the uid "ab12cd" becomes "Guest ab12". Only a `guest` entry that is false makes an account; a
// missing one makes a guest. Of the emblem, only the layers are kept, under a new name. Keys
// without a player are left behind, as the new table wouldn't accept them.
constexpr char WhoTheyAre[] = R"(
  ALTER TABLE players RENAME TO first_players;
  ALTER TABLE keys RENAME TO first_keys;

  CREATE TABLE players (
    uid TEXT PRIMARY KEY,
    token TEXT NOT NULL,
    name TEXT NOT NULL,
    kind TEXT NOT NULL CHECK (kind IN ('guest', 'account', 'computer')),
    leaving INTEGER NOT NULL DEFAULT 0) STRICT;
  CREATE TABLE facts (
    player TEXT REFERENCES players ON DELETE CASCADE,
    name TEXT,
    json TEXT NOT NULL,
    PRIMARY KEY (player, name)) STRICT;
  CREATE TABLE keys (
    kind INTEGER,
    hash TEXT,
    player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
    PRIMARY KEY (kind, hash)) STRICT;

  INSERT INTO players (uid, token, name, kind)
    SELECT uid, token, coalesce(record ->> 'label', 'Guest ' || substr(uid, 1, 4)),
           iif(record ->> 'guest' = 0, 'account', 'guest')
    FROM first_players;
  INSERT INTO facts
    SELECT uid, iif(key = 'emblem', 'emblem_layers', key), record -> iif(key = 'emblem', '$.emblem.layers', key)
    FROM first_players, json_each(record) WHERE key NOT IN ('label', 'guest');
  INSERT INTO keys SELECT * FROM first_keys WHERE player IN (SELECT uid FROM players);
  DROP TABLE first_players;
  DROP TABLE first_keys;
)";

// `kind` is the name of a mode for experience. `card` is 0 for anything but a card. `line` is the ledger line that has
// changed the holding last, which tells who reached an amount first.
constexpr char WhatTheyHave[] = R"(
  CREATE TABLE holdings (
    player TEXT REFERENCES players ON DELETE CASCADE,
    kind TEXT CHECK (kind IN ('coins', 'card', 'classic', 'head_to_head')),
    card INTEGER,
    amount INTEGER NOT NULL CHECK (amount BETWEEN 0 AND iif(kind = 'card', 9, 2147483647)),
    line INTEGER NOT NULL,
    PRIMARY KEY (player, kind, card)) STRICT;
  CREATE TABLE ledger (
    line INTEGER PRIMARY KEY,
    player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
    time INTEGER NOT NULL,
    kind TEXT NOT NULL,
    card INTEGER NOT NULL,
    change INTEGER NOT NULL,
    key TEXT NOT NULL) STRICT;
  CREATE INDEX ledger_by_player ON ledger (player);
  CREATE TABLE used_keys (
    player TEXT REFERENCES players ON DELETE CASCADE,
    key TEXT,
    PRIMARY KEY (player, key)) STRICT;
  CREATE TABLE levels (
    player TEXT REFERENCES players ON DELETE CASCADE,
    mode TEXT,
    reached INTEGER NOT NULL,
    best INTEGER NOT NULL,
    PRIMARY KEY (player, mode)) STRICT;
  CREATE TABLE ratings (
    player TEXT REFERENCES players ON DELETE CASCADE,
    mode TEXT,
    rating INTEGER NOT NULL,
    matches INTEGER NOT NULL,
    PRIMARY KEY (player, mode)) STRICT;
  CREATE TABLE outbox (
    place INTEGER PRIMARY KEY,
    player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
    command TEXT NOT NULL,
    message BLOB NOT NULL) STRICT;
  CREATE TABLE settled_days (name TEXT PRIMARY KEY, day INTEGER NOT NULL) STRICT;
)";

}  // namespace

void AddClubTables(GameServer& server) {
  Database& database = server.database;
  // The order matters: the second step renames tables of the first, and the third refers to the
  // new `players`. The first also passes on a database that already has its tables.
  database.Tables("club", {Beginning, WhoTheyAre, WhatTheyHave});

  // Computer players have rows, so that other tables can refer to them and a search finds them.
  if (database.First("SELECT 1 FROM players WHERE kind = 'computer'")) return;
  // Reached only while there is no computer player in the table, so the insert doesn't have to
  // deal with existing ones.
  ValueDictionary names;
  for (const ComputerPlayer& computer : ComputerPlayers()) names[computer.uid] = computer.name;
  // `json_each` turns the dictionary into one row per entry, with the uid as key and the name as
  // value, so a single statement adds them all.
  database.Run(
      "INSERT INTO players (uid, token, name, kind) SELECT key, '', value, 'computer' FROM json_each(?)",
      {names});
}

}  // namespace Backend
