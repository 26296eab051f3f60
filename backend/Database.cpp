#include "backend/Database.h"

#include <sqlite3.h>

#include <stdexcept>

namespace {

using Statement = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;

void Bind(sqlite3_stmt* statement, int place, const Value& value) {
  switch (value.Kind()) {
    case ValueKind::Null:
      sqlite3_bind_null(statement, place);
      return;
    case ValueKind::Bool:
      sqlite3_bind_int(statement, place, value.As<bool>());
      return;
    case ValueKind::Int:
      sqlite3_bind_int(statement, place, value.As<int>());
      return;
    case ValueKind::Long:
      sqlite3_bind_int64(statement, place, value.As<std::int64_t>());
      return;
    case ValueKind::Double:
      sqlite3_bind_double(statement, place, value.As<double>());
      return;
    case ValueKind::Text: {
      const auto& text = value.As<std::string>();
      sqlite3_bind_text(statement, place, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT);
      return;
    }
    default:
      throw std::invalid_argument("The database can't hold such a value.");
  }
}

Value Column(sqlite3_stmt* statement, int column) {
  switch (sqlite3_column_type(statement, column)) {
    case SQLITE_INTEGER:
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

}  // namespace

Database::Database(const std::string& file) : connection(nullptr, sqlite3_close) {
  sqlite3* opened = nullptr;
  int result = sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &opened);
  connection.reset(opened);
  if (result != SQLITE_OK) throw std::runtime_error("The players' file can't be opened: " + file);
  sqlite3_busy_timeout(opened, 5000);
  Run("PRAGMA journal_mode = WAL");
  Run("PRAGMA synchronous = FULL");
}

List<ValueDictionary> Database::Run(const std::string& text, const ValueList& values) {
  auto fail = [this] { throw std::runtime_error(sqlite3_errmsg(connection.get())); };
  sqlite3_stmt* prepared = nullptr;
  if (sqlite3_prepare_v2(connection.get(), text.c_str(), -1, &prepared, nullptr) != SQLITE_OK) fail();
  Statement statement(prepared, sqlite3_finalize);
  for (int i = 0; i < values.Count(); ++i) Bind(prepared, i + 1, values[i]);

  List<ValueDictionary> rows;
  int result;
  while ((result = sqlite3_step(prepared)) == SQLITE_ROW) {
    ValueDictionary row;
    for (int i = 0; i < sqlite3_column_count(prepared); ++i) {
      row[std::string_view(sqlite3_column_name(prepared, i))] = Column(prepared, i);
    }
    rows.Add(std::move(row));
  }
  if (result != SQLITE_DONE) fail();
  return rows;
}
