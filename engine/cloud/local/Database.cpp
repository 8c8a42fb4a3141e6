/*
 * Wraps one SQLite connection: opens it, keeps its prepared statements, binds values, steps
 * through rows and turns SQLite's codes into the cloud's errors. A statement is prepared once per
 * text and used again after its Row has reset it. Failures after opening go through fail, which
 * chooses the exception.
 */
#include "engine/cloud/local/Database.h"

#include <sqlite3.h>

namespace engine::cloud::local {

Database::Database(const std::filesystem::path& file, Mode mode) {
  int flags = mode == Mode::readOnly ? SQLITE_OPEN_READONLY : SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
  std::string name = mode == Mode::memory ? ":memory:" : file.string();
  if (sqlite3_open_v2(name.c_str(), &connection_, flags | SQLITE_OPEN_NOMUTEX, nullptr) != SQLITE_OK) {
    // SQLite usually hands out a connection even when opening fails. The message is copied before
    // the close frees it, and the destructor won't run after this throw.
    std::string why = connection_ ? sqlite3_errmsg(connection_) : "out of memory";
    sqlite3_close(connection_);
    throw Unavailable("the store cannot be opened: " + why);
  }
  sqlite3_extended_result_codes(connection_, 1);
  sqlite3_busy_timeout(connection_, 5000);  // the game was started twice: the other one's write takes moments
}

Database::~Database() {
  // Statements go first, since sqlite3_close refuses a connection that still has some.
  for (auto& [text, statement] : prepared_) sqlite3_finalize(statement);
  sqlite3_close(connection_);
}

void Database::fail(const char* doing) const {
  std::string why = fmt::format("the store fails to {}: {}", doing, sqlite3_errmsg(connection_));
  int code = sqlite3_extended_errcode(connection_);
  bool reading = code == SQLITE_IOERR_READ || code == SQLITE_IOERR_SHORT_READ;
  // The low byte is the primary code: SQLITE_IOERR_READ is 266, and 266 & 0xff gives 10,
  // SQLITE_IOERR. Failed reads break out and end as Unavailable, not Unwritable.
  switch (code & 0xff) {
    case SQLITE_IOERR:
      if (reading) break;
      [[fallthrough]];
    case SQLITE_FULL:
    case SQLITE_READONLY:
    case SQLITE_CANTOPEN:
      throw Unwritable(why);
    case SQLITE_BUSY:
      throw Busy(why);
  }
  throw Unavailable(why);
}

std::int64_t Database::version() {
  auto row = select("PRAGMA data_version");
  return row.next() ? row.integer(0) : 0;
}

bool Database::inTransaction() const { return !sqlite3_get_autocommit(connection_); }

sqlite3_stmt* Database::prepare(const char* text) {
  // A reference into the map, so the new statement is kept there; after a failure it stays null
  // and is prepared anew next time.
  sqlite3_stmt*& statement = prepared_[text];
  if (!statement &&
      sqlite3_prepare_v3(connection_, text, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr) != SQLITE_OK)
    fail("prepare a statement");
  return statement;
}

Database::Row::~Row() {
  if (!statement_) return;
  sqlite3_reset(statement_);
  sqlite3_clear_bindings(statement_);
}

bool Database::Row::next() {
  switch (sqlite3_step(statement_)) {
    case SQLITE_ROW:
      return true;
    case SQLITE_DONE:
      return false;
    default:
      owner_.fail(sqlite3_stmt_readonly(statement_) ? "read" : "write");
  }
}

std::string_view Database::Row::text(int column) const {
  // Fetch the text before its length, as fetching may convert it. The view lasts until the next
  // step or reset.
  auto* begin = reinterpret_cast<const char*>(sqlite3_column_text(statement_, column));
  return begin ? std::string_view(begin, size_t(sqlite3_column_bytes(statement_, column))) : std::string_view();
}

std::int64_t Database::Row::integer(int column) const { return sqlite3_column_int64(statement_, column); }

void Database::Row::bind(int place, std::string_view value) {
  // The caller's values outlive the row's only use in run, not in select: copy.
  if (sqlite3_bind_text64(statement_, place, value.data() ? value.data() : "", value.size(), SQLITE_TRANSIENT,
                          SQLITE_UTF8) != SQLITE_OK)
    owner_.fail("bind a text");
}

void Database::Row::bind(int place, std::int64_t value) {
  if (sqlite3_bind_int64(statement_, place, value) != SQLITE_OK) owner_.fail("bind a number");
}

}  // namespace engine::cloud::local
