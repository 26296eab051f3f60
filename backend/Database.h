#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "base/Value.h"

struct sqlite3;
struct sqlite3_stmt;

namespace Backend {

// The server's SQLite file. The changes of a transaction are on the disk when `Transact` returns.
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
    template <class T>
    std::vector<T> Array(std::string_view column) const {  // the entries of a JSON list
      std::vector<T> array;
      const Value list = Json(column);
      for (const Value& entry : list.As<ValueList>()) array.push_back(entry.As<T>());
      return array;
    }
    ValueDictionary columns;
  };

  explicit Database(const std::string& file);  // if empty, the data is kept in memory only

  // Creates a feature's tables in migration steps of one or more statements. The file remembers how many steps it has
  // run, so change a table by adding a step, never by editing one. Throws if the file has run more steps than there
  // are, because then it is from a newer version.
  void Tables(const std::string& feature, const std::vector<const char*>& steps);
  void RefuseUnknownTables();  // after all features have called `Tables`

  // Runs one statement and reads all its rows. It is kept for the next call with the same text, so pass values through
  // "?" placeholders, never inside the text. Lists and dictionaries are stored as JSON.
  std::vector<Row> Run(const std::string& statement, const ValueList& values = {});
  std::optional<Row> First(const std::string& statement, const ValueList& values = {});
  // The first column of the first row; 0 without a row.
  int Number(const std::string& statement, const ValueList& values = {});
  bool Change(const std::string& statement, const ValueList& values = {});  // whether it has changed a row

  // Runs the work as one transaction, and rolls it back if it throws. A transaction inside another becomes part of it.
  void Transact(const std::function<void()>& work);
  // Commits the transactions of the work without waiting for the disk. A power cut may undo the latest ones, so this is
  // only for work that no client hears of and that the server would simply repeat.
  void WithoutWaiting(const std::function<void()>& work);
  // Callbacks of the current transaction, in the order of registration, those of `OnRollback` in reverse. Without a
  // transaction, the first two run at once.
  void BeforeCommit(std::function<void()> work);
  void AfterCommit(std::function<void()> work);
  void OnRollback(std::function<void()> undo);  // restores what is kept in memory

 private:
  using Statement = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;
  void RequireWhole(const std::string& file);
  void KeepCopy(const std::string& file);
  void RequireTransaction() const;
  void Execute(const char* statements);
  void RunCommitted();

  std::unique_ptr<sqlite3, int (*)(sqlite3*)> connection;
  std::unordered_map<std::string, Statement> kept;  // by their text; they have to end before the connection
  std::set<std::string> features;
  int depth = 0;  // of nested transactions
  std::deque<std::function<void()>> beforeCommit, afterCommit, undos;
  bool runsCommitted = false;
};

}  // namespace Backend
