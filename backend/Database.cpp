/*
 * Wraps one SQLite connection: it checks and copies the file on opening, brings each feature's
 * tables up to date and returns the rows of statements as dictionaries. Transactions nest as
 * savepoints, and a depth counter tells the outermost one apart. Callbacks queue up until that one
 * ends, and a failed transaction cuts the queues back to where it began. Run and Execute first
 * check that a transaction counted as open really still is.
 */
#include "backend/Database.h"

#include <sqlite3.h>
#include <unistd.h>

#include <cerrno>
#include <ctime>
#include <filesystem>
#include <stdexcept>

#include "backend/Timers.h"
#include "base/Json.h"
#include "base/Log.h"
#include "engine/device/Files.h"
#include "engine/device/FolderCheck.h"
#include "engine/runtime/Runtime.h"

namespace Backend {

namespace {

void Bind(sqlite3_stmt* statement, int index, const Value& value) {
  switch (value.Kind()) {
    case ValueKind::Null:
      sqlite3_bind_null(statement, index);
      return;
    case ValueKind::Bool:
      sqlite3_bind_int(statement, index, value.As<bool>());
      return;
    case ValueKind::Int:
      sqlite3_bind_int(statement, index, value.As<int>());
      return;
    case ValueKind::Long:
      sqlite3_bind_int64(statement, index, value.As<std::int64_t>());
      return;
    case ValueKind::Double:
      sqlite3_bind_double(statement, index, value.As<double>());
      return;
    case ValueKind::Text: {
      const auto& text = value.As<std::string>();
      // SQLITE_TRANSIENT makes SQLite copy the text. This is needed because the JSON text of the
      // default case is a temporary that is gone before the statement runs.
      sqlite3_bind_text(statement, index, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT);
      return;
    }
    case ValueKind::Bytes: {
      const auto& bytes = value.As<std::vector<std::uint8_t>>();
      sqlite3_bind_blob(statement, index, bytes.data(), static_cast<int>(bytes.size()), SQLITE_TRANSIENT);
      return;
    }
    case ValueKind::Object:
      throw std::invalid_argument("The database can't hold such a value.");
    default:
      // Other kinds become JSON text, which the second call binds in its Text case.
      Bind(statement, index, Json::Write(value));
  }
}

Value Column(sqlite3_stmt* statement, int column) {
  switch (sqlite3_column_type(statement, column)) {
    case SQLITE_INTEGER:
      // SQLite doesn't remember whether a number was bound as a bool, an int or a long, so all of
      // them come back with 64 bits, and Row narrows them on reading.
      return std::int64_t{sqlite3_column_int64(statement, column)};
    case SQLITE_FLOAT:
      return sqlite3_column_double(statement, column);
    case SQLITE_NULL:
      return {};
    default: {
      auto text = static_cast<const char*>(sqlite3_column_blob(statement, column));
      return std::string_view(text, static_cast<std::size_t>(sqlite3_column_bytes(statement, column)));
    }
  }
}

// Runs before SQLite opens the files, because SQLite would create another one that can't be written either.
void RequireWritable(const std::string& file) {
  // ENOENT is fine, as SQLite creates the files it misses. The empty name of a database in memory
  // gives that error too.
  for (const char* part : {"", "-wal", "-shm"})
    if (const std::string path = file + part; access(path.c_str(), W_OK) != 0 && errno != ENOENT)
      throw std::runtime_error("The game can't save: " + path +
                               " is read-only. Make it writable and try again.");
}

std::string CopyOf(const std::string& file) { return file + ".copy"; }
Day DayOf(const std::string& file) {
  return Day::Of(std::chrono::system_clock::to_time_t(Files::CreationTime(file)));
}

[[noreturn]] void ThrowNewer() {
  throw std::runtime_error("The players' file is from a newer version of the game. It was left as it is.");
}

}  // namespace

std::int64_t Database::Row::Long(std::string_view column) const {
  const Value& value = columns.At(column);
  return value.IsNull() ? 0 : value.As<std::int64_t>();
}

std::string Database::Row::Text(std::string_view column) const {
  const Value& value = columns.At(column);
  return value.IsNull() ? "" : value.As<std::string>();
}

Value Database::Row::Json(std::string_view column) const {
  return columns.At(column).IsNull() ? Value() : ::Json::Parse(Text(column));
}

// The order of the steps matters: nothing writes before the file has passed the check for damage,
// and the copy comes after that check, so a damaged file can't replace a good copy.
Database::Database(const std::string& file) : connection(nullptr, sqlite3_close) {
  RequireWritable(file);
  sqlite3* opened = nullptr;
  int result = sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &opened);
  // SQLite usually hands out a connection even when opening fails, and it has to be closed, so it
  // gets its owner before the result is looked at.
  connection.reset(opened);
  if (result != SQLITE_OK) throw std::runtime_error("The players' file can't be opened: " + file);
  // If another process holds a lock, statements wait up to 5 seconds for it before they fail.
  sqlite3_busy_timeout(opened, 5000);
  RequireWhole(file);
  KeepCopy(file);
  // FULL makes each commit in WAL mode wait for the disk, as Transact promises. Foreign keys have
  // to be turned on for each connection, or ON DELETE CASCADE would do nothing. Neither setting
  // can be changed inside a transaction.
  Execute("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; PRAGMA foreign_keys = ON");
  // In a file, what undoes an inner transaction could fail on a full disk although the outer one still finds room.
  Execute("PRAGMA temp_store = MEMORY");
}

// A damaged file may still hold most of its data, so nothing is written to it, not even the contents of its journal.
void Database::RequireWhole(const std::string& file) {
  const auto keepJournal = [this](int yes) {
    sqlite3_db_config(connection.get(), SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, yes, nullptr);
  };
  // Has to come before the first query. If the constructor throws, the connection closes, and
  // closing would otherwise move the journal into the file.
  keepJournal(true);
  bool isWhole = false;
  try {
    // An empty file is whole, too, but beside a copy it has lost its players.
    isWhole = First("PRAGMA integrity_check(1)")->Text("integrity_check") == "ok" &&
              (Number("SELECT count(*) FROM sqlite_schema") > 0 || !Files::Exists(CopyOf(file)));
  } catch (...) {
    // Damage can also show as an error of the queries themselves. Other errors, such as a locked
    // file, go on to the caller, so that nobody is told to move a good file away.
    const int code = sqlite3_errcode(connection.get());
    if (code != SQLITE_CORRUPT && code != SQLITE_NOTADB) throw;
  }
  if (isWhole) return keepJournal(false);
  const std::string copy = CopyOf(file);
  throw std::runtime_error("The players' file is damaged and was left as it is. Move away " + file +
                           " and, if they exist, " + file + "-wal and " + file + "-shm. " +
                           (Files::Exists(copy)
                                ? "Then rename " + copy + " to " + file + ", and the game goes on as of " +
                                      DayOf(copy).Text() +
                                      ", or move the copy away, too, and it starts with new players."
                                : "The game then starts with new players."));
}

// All cards of a household lie in this file, so the first start of each day copies it for the case that it gets damaged.
void Database::KeepCopy(const std::string& file) {
  const bool isNew = Number("SELECT count(*) FROM sqlite_schema") == 0;
  const std::string copy = CopyOf(file), unfinished = copy + ".tmp";
  // The creation time of the copy tells its day, so a second start on the same day leaves it
  // alone. A database in memory has no tables yet and returns here, too.
  if (isNew || (Files::Exists(copy) && DayOf(copy) == Day::Of(std::time(nullptr)))) return;
  try {
    // VACUUM INTO fails if its target already has contents.
    Files::Delete(unfinished);  // from a start that was cut off
    const std::filesystem::path original = file;
    if (const auto trouble = FolderTrouble::Find(original.parent_path(), file_size(original)))
      throw std::runtime_error(trouble->reason);
    Run("VACUUM INTO ?", {unfinished});
    // The finished copy has to be on the disk before it takes the place of the last one. A power
    // cut before the move leaves yesterday's copy as it was.
    Files::Sync(unfinished);
    Files::Move(unfinished, copy);
  } catch (const std::exception& error) {
    // A failed copy doesn't stop the start, because the players' file itself has passed its check.
    Log::Warning("The players' file couldn't be copied: " + std::string(error.what()));
    std::error_code ignored;
    std::filesystem::remove(unfinished, ignored);
  }
}

// After some failures, such as a full disk, SQLite rolls back the whole transaction, not just the inner one that failed.
// If the caller of that one goes on, each further statement would be saved by itself.
void Database::RequireTransaction() const {
  // SQLite is in autocommit mode only while no transaction is open, so finding it with a depth
  // above 0 means that the transaction is gone.
  if (depth > 0 && sqlite3_get_autocommit(connection.get()))
    throw std::runtime_error("The transaction has been rolled back.");
}

void Database::Execute(const char* statements) {
  RequireTransaction();
  if (sqlite3_exec(connection.get(), statements, nullptr, nullptr, nullptr) != SQLITE_OK)
    throw std::runtime_error(sqlite3_errmsg(connection.get()));
}

void Database::Tables(const std::string& feature, const std::vector<const char*>& steps) {
  // The name is the key of the feature's row in versions, so two features sharing it would count
  // each other's steps.
  if (!features.insert(feature).second) throw std::logic_error("Two features are called " + feature);
  Transact([&] {
    Execute("CREATE TABLE IF NOT EXISTS versions (feature TEXT PRIMARY KEY, steps INTEGER NOT NULL) STRICT");
    const int wanted = static_cast<int>(steps.size());
    // Without a row this is 0, and all steps run. With 3 steps taken and 5 wanted, steps[3] and
    // steps[4] run and 5 is stored. If a step fails, the transaction undoes the earlier ones as
    // well.
    const int taken = Number("SELECT steps FROM versions WHERE feature = ?", {feature});
    if (taken > wanted) ThrowNewer();
    for (int step = taken; step < wanted; ++step) Execute(steps[step]);
    if (taken < wanted) Run("INSERT OR REPLACE INTO versions VALUES (?, ?)", {feature, wanted});
  });
}

// Finds what the count of steps can't: a file with a feature that no call of Tables has named.
void Database::RefuseUnknownTables() {
  for (const Row& row : Run("SELECT feature FROM versions"))
    if (!features.contains(row.Text("feature"))) ThrowNewer();
}

std::vector<Database::Row> Database::Run(const std::string& text, const ValueList& values) {
  RequireTransaction();
  auto fail = [&] { throw std::runtime_error(sqlite3_errmsg(connection.get()) + (" in: " + text)); };
  // A new text gets an empty entry first. If preparing fails, the entry stays empty and the next
  // call tries again.
  Statement& statement = kept.try_emplace(text, nullptr, sqlite3_finalize).first->second;
  sqlite3_stmt* prepared = statement.get();
  if (!prepared) {
    if (sqlite3_prepare_v3(connection.get(), text.c_str(), -1, SQLITE_PREPARE_PERSISTENT, &prepared, nullptr))
      fail();
    statement.reset(prepared);
  }
  // Also after an error, because an open statement blocks the commit. The next call may give fewer values.
  const Statement use(prepared, [](sqlite3_stmt* used) {
    // The statement is only rewound, not finalized, because it belongs to the kept ones.
    sqlite3_reset(used);
    return sqlite3_clear_bindings(used);
  });
  // SQLite counts placeholders from 1. One without a value stays NULL.
  for (int i = 0; i < values.Count(); ++i) Bind(prepared, i + 1, values[i]);

  std::vector<Row> rows;
  int result;
  // All rows are read before the return, so a caller can run the same text again while going
  // through them.
  while ((result = sqlite3_step(prepared)) == SQLITE_ROW) {
    ValueDictionary row;
    for (int i = 0; i < sqlite3_column_count(prepared); ++i) {
      // Columns of the same name overwrite each other, so a join has to rename them with AS.
      row[std::string_view(sqlite3_column_name(prepared, i))] = Column(prepared, i);
    }
    rows.push_back({std::move(row)});
  }
  if (result != SQLITE_DONE) fail();
  return rows;
}

std::optional<Database::Row> Database::First(const std::string& statement, const ValueList& values) {
  auto rows = Run(statement, values);
  return rows.empty() ? std::nullopt : std::optional(std::move(rows.front()));
}

int Database::Number(const std::string& statement, const ValueList& values) {
  const auto row = First(statement, values);
  return row ? row->Int(row->columns.begin()->Key()) : 0;
}

bool Database::Change(const std::string& statement, const ValueList& values) {
  Run(statement, values);
  // SQLite counts the rows of the latest INSERT, UPDATE or DELETE, without those removed by a
  // cascade. Other statements don't reset the count, so this is only for these three.
  return sqlite3_changes(connection.get()) > 0;
}

void Database::Transact(const std::function<void()>& work) {
  // These sizes mark where this transaction's callbacks begin. If 3 were waiting and the work adds
  // 2 before it fails, the queue shrinks back to 3.
  const std::size_t before = beforeCommit.size(), after = afterCommit.size(), undone = undos.size();
  // Outside a transaction a savepoint opens one, and its release commits. Inner ones can share the
  // name, because SQLite takes the most recent. The depth rises only after this has succeeded.
  Execute("SAVEPOINT work");
  const bool isOutermost = ++depth == 1;
  try {
    work();
    // Goes by index because a callback may add another, which then runs in this loop as well. The
    // transaction is still open, so an exception here undoes everything.
    for (std::size_t i = 0; isOutermost && i < beforeCommit.size(); ++i) beforeCommit[i]();
    Execute("RELEASE work");
  } catch (...) {
    --depth;
    // After some failures, such as a full disk, SQLite has rolled back already. So the result doesn't matter.
    sqlite3_exec(connection.get(), isOutermost ? "ROLLBACK" : "ROLLBACK TO work; RELEASE work", nullptr,
                 nullptr, nullptr);
    // The newest change is undone first, so each callback finds the state that its own change had
    // left.
    for (; undos.size() > undone; undos.pop_back()) undos.back()();
    beforeCommit.resize(before);
    afterCommit.resize(after);
    throw;
  }
  --depth;
  // The outer transaction can still fail, so the callbacks of an inner one stay queued for it.
  if (!isOutermost) return;
  beforeCommit.clear();
  undos.clear();
  RunCommitted();
}

void Database::WithoutWaiting(const std::function<void()>& work) {
  // Needs to be called outside a transaction, where SQLite allows this change.
  Execute("PRAGMA synchronous = NORMAL");
  Guarded(work);
  Execute("PRAGMA synchronous = FULL");
}

// Callbacks may register further ones, which run after those that are waiting already.
void Database::RunCommitted() {
  // A callback may run a transaction of its own, whose end leads here again. That call returns at
  // once, and the loop already running takes over the new callbacks.
  if (std::exchange(runsCommitted, true)) return;
  while (!afterCommit.empty()) {
    const auto work = std::move(afterCommit.front());
    afterCommit.pop_front();
    Guarded(work);
  }
  runsCommitted = false;
}

void Database::BeforeCommit(std::function<void()> work) {
  // No commit is coming that could run the work later, so it gets a transaction of its own.
  if (depth == 0) return Transact(work);
  beforeCommit.push_back(std::move(work));
}

void Database::AfterCommit(std::function<void()> work) {
  afterCommit.push_back(std::move(work));
  if (depth == 0) RunCommitted();
}

void Database::OnRollback(std::function<void()> undo) {
  // Outside a transaction nothing can be rolled back, so the callback is dropped.
  if (depth > 0) undos.push_back(std::move(undo));
}

}  // namespace Backend
