#pragma once

#include <memory>
#include <string>

#include "base/Value.h"

struct sqlite3;

// The server's one SQLite file. What a call has changed is on the disk when it returns.
//
//   database.Run("CREATE TABLE IF NOT EXISTS coins (player TEXT PRIMARY KEY, amount INTEGER)");
//   database.Run("INSERT INTO coins VALUES (?, ?)", {uid, 100});
//   for (auto& row : database.Run("SELECT amount FROM coins WHERE player = ?", {uid})) …
class Database {
 public:
  explicit Database(const std::string& file);  // empty: in memory only

  // Runs one statement and returns its rows. Values go in by "?", never into the text. Whole numbers come back as
  // 64-bit ones.
  List<ValueDictionary> Run(const std::string& statement, const ValueList& values = {});

 private:
  std::unique_ptr<sqlite3, int (*)(sqlite3*)> connection;
};
