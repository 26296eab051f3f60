#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "base/Value.h"

struct sqlite3;

namespace Backend {

// The server's one SQLite file. What a transaction has changed is on the disk when it returns.
//
//   database.Tables("training", {R"(CREATE TABLE trainings (
//       player TEXT PRIMARY KEY REFERENCES players ON DELETE CASCADE, card INTEGER NOT NULL) STRICT)"});
//   database.Run("INSERT INTO trainings VALUES (?, ?)", {player.uid, card.id()});
//   if (auto row = database.First("SELECT card FROM trainings WHERE player = ?", {player.uid})) row->Int("card") …
class Database {
 public:
  // NULL reads as 0, false or empty.
  struct Row {
    int Int(std::string_view column) const { return static_cast<int>(Long(column)); }
    std::int64_t Long(std::string_view column) const;
    bool Flag(std::string_view column) const { return Long(column) != 0; }
    std::string Text(std::string_view column) const;
    Value Json(std::string_view column) const;
    ValueDictionary columns;
  };

  explicit Database(const std::string& file);  // empty: in memory only

  // A feature's tables, as the steps that have led to them; a step may hold several statements. The file remembers how
  // many it has taken, so a change is a further step, never an edit. Throws for a file that has taken more.
  void Tables(const std::string& feature, const std::vector<const char*>& steps);
  void RefuseUnknownTables();  // once all features have named theirs

  // One statement. Values go in by "?", never into the text; lists and dictionaries as JSON.
  std::vector<Row> Run(const std::string& statement, const ValueList& values = {});
  std::optional<Row> First(const std::string& statement, const ValueList& values = {});
  // The first column of the first row; 0 without a row.
  int Number(const std::string& statement, const ValueList& values = {});
  bool Change(const std::string& statement, const ValueList& values = {});  // whether it has changed a row

  // All of it, or, when it throws, nothing. One inside another becomes part of that.
  void Transact(const std::function<void()>& work);
  // Its transactions don't wait for the disk. A power cut may take back the latest ones, each as a whole, so it is for
  // work that nobody has been told of and that would simply be done again.
  void WithoutWaiting(const std::function<void()>& work);
  // These run in the order in which they were asked for; at once when there is no transaction.
  void BeforeCommit(std::function<void()> work);
  void AfterCommit(std::function<void()> work);
  void OnRollback(std::function<void()> undo);  // for what is kept in memory

 private:
  void RequireWhole(const std::string& file);
  void Execute(const char* statements);
  void RunCommitted();

  std::unique_ptr<sqlite3, int (*)(sqlite3*)> connection;
  std::set<std::string> features;
  int depth = 0;  // of transactions
  std::deque<std::function<void()>> beforeCommit, afterCommit, undos;
  bool runsCommitted = false;
};

}  // namespace Backend
