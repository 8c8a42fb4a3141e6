// The contents in a file of the player's folder. Values are always bound, never pasted into the text of a statement.
#include <sqlite3.h>

#include <thread>

#include "engine/cloud/local/Database.h"
#include "engine/cloud/local/Records.h"

namespace engine::cloud::local {
namespace {

// Stands in the file as user_version. The number written at the end of makeTables has to be
// changed along with it.
constexpr int formatVersion = 1;

enum class Mode { readOnly, readWrite, memory };

// One connection with its prepared statements. Rows refer back to it, so it must outlive them. A
// statement is shared by all who use the same literal, so a row has to end before the same select
// is made again.
class Sqlite {
 public:
  Sqlite(const std::filesystem::path& file, Mode mode);
  ~Sqlite();
  Sqlite(const Sqlite&) = delete;
  // Asks SQLite itself, since some errors, a full disk for example, can make it roll back on its
  // own; a flag kept here would then be wrong.
  bool inTransaction() const { return !sqlite3_get_autocommit(connection_); }

  /// A prepared statement with its values. `while (row.next()) row.text(0)`.
  class Row {
   public:
    // The other row is left without a statement, so only the last holder resets it.
    Row(Row&& other) noexcept : owner_(other.owner_), statement_(std::exchange(other.statement_, nullptr)) {}
    ~Row() {
      if (!statement_) return;
      // The statement stays prepared for its next use. Resetting also ends a select that was not
      // read to its end, which would otherwise keep its read open.
      sqlite3_reset(statement_);
      sqlite3_clear_bindings(statement_);
    }
    bool next();
    /// Until the next row.
    std::string_view text(int column) const {
      // The text is fetched before its size, because fetching may convert the value and the size
      // is that of the converted text. A NULL gives an empty view.
      auto* begin = reinterpret_cast<const char*>(sqlite3_column_text(statement_, column));
      return begin ? std::string_view(begin, size_t(sqlite3_column_bytes(statement_, column))) : std::string_view();
    }
    std::int64_t integer(int column) const { return sqlite3_column_int64(statement_, column); }

   private:
    friend class Sqlite;
    Row(Sqlite& owner, sqlite3_stmt* statement) : owner_(owner), statement_(statement) {}
    // A view without data would be bound as NULL, which the NOT NULL columns refuse, so it gets a
    // pointer to an empty text instead.
    void bind(int place, std::string_view value) {
      // The caller's values outlive the row's only use in run, not in select: copy.
      if (sqlite3_bind_text64(statement_, place, value.data() ? value.data() : "", value.size(), SQLITE_TRANSIENT,
                              SQLITE_UTF8) != SQLITE_OK)
        owner_.fail("bind a text");
    }
    void bind(int place, std::int64_t value) {
      if (sqlite3_bind_int64(statement_, place, value) != SQLITE_OK) owner_.fail("bind a number");
    }
    Sqlite& owner_;
    sqlite3_stmt* statement_;
  };

  /// `statement` is a literal; it is prepared once.
  template <class... Values>
  Row select(const char* statement, const Values&... values) {
    // The row exists before anything is bound: if a value fails, its destructor still leaves the
    // statement reset for the next caller.
    Row row(*this, prepare(statement));
    // SQLite counts its places from 1, and the fold binds from left to right, so the first value
    // goes to the first question mark.
    int place = 0;
    (row.bind(++place, values), ...);
    return row;
  }
  template <class... Values>
  void run(const char* statement, const Values&... values) {
    Row row = select(statement, values...);
    while (row.next()) {
    }
  }

 private:
  sqlite3_stmt* prepare(const char* statement);
  [[noreturn]] void fail(const char* doing) const;

  sqlite3* connection_ = nullptr;
  // The key is the address, not the text. That holds for literals, which stay where they are; a
  // buffer filled with another text would be given the old statement.
  std::unordered_map<const char*, sqlite3_stmt*> prepared_;
};

Sqlite::Sqlite(const std::filesystem::path& file, Mode mode) {
  int flags = mode == Mode::readOnly ? SQLITE_OPEN_READONLY : SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
  std::string name = mode == Mode::memory ? ":memory:" : file.string();
  // Without SQLite's own mutex the connection may be used by only one thread at a time.
  if (sqlite3_open_v2(name.c_str(), &connection_, flags | SQLITE_OPEN_NOMUTEX, nullptr) != SQLITE_OK) {
    // SQLite usually hands out a connection even when opening fails. Its message is read before it
    // is closed, and it is closed here because the destructor does not run after a constructor
    // that throws.
    std::string why = connection_ ? sqlite3_errmsg(connection_) : "out of memory";
    sqlite3_close(connection_);
    throw Unavailable("the store cannot be opened: " + why);
  }
  sqlite3_extended_result_codes(connection_, 1);
  sqlite3_busy_timeout(connection_, 5000);  // the game was started twice: the other one's write takes moments
}

Sqlite::~Sqlite() {
  // The statements go first, as sqlite3_close refuses a connection that still has some.
  for (auto& [text, statement] : prepared_) sqlite3_finalize(statement);
  sqlite3_close(connection_);
}

// Turns SQLite's last error into the kind of exception callers tell apart: Busy is tried again
// when opening, Unwritable makes the store report that it cannot write, the rest is Unavailable.
// Call it straight after the failed call, before another one replaces the error.
void Sqlite::fail(const char* doing) const {
  std::string why = fmt::format("the store fails to {}: {}", doing, sqlite3_errmsg(connection_));
  int code = sqlite3_extended_errcode(connection_);
  bool reading = code == SQLITE_IOERR_READ || code == SQLITE_IOERR_SHORT_READ;
  // The low byte is the general code: SQLITE_IOERR_READ is 266, and 266 & 0xff is 10,
  // SQLITE_IOERR. A failed read is taken out of that group, since it says nothing about writing.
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

sqlite3_stmt* Sqlite::prepare(const char* text) {
  // A reference into the map, so a success is remembered at once. After a failure the entry stays
  // null and the next call prepares again.
  sqlite3_stmt*& statement = prepared_[text];
  if (!statement &&
      sqlite3_prepare_v3(connection_, text, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr) != SQLITE_OK)
    fail("prepare a statement");
  return statement;
}

bool Sqlite::Row::next() {
  switch (sqlite3_step(statement_)) {
    case SQLITE_ROW:
      return true;
    case SQLITE_DONE:
      return false;
    default:
      owner_.fail(sqlite3_stmt_readonly(statement_) ? "read" : "write");
  }
}

// --- the contents ----------------------------------------------------------------------------------------------------

class SqliteDatabase : public Database {
 public:
  SqliteDatabase(const std::filesystem::path& file, Mode mode) : in_(file, mode) {
    if (mode == Mode::readWrite) {
      // In this mode others can go on reading while one connection writes. It needs a file, so the
      // store in memory goes without.
      in_.run("PRAGMA journal_mode=WAL");
      in_.run("PRAGMA synchronous=FULL");  // what was answered survives a power cut, too
    }
    makeTables();
  }

  // Taking the write lock at once: a second process that wrote in between would else fail the first write.
  void begin(std::string_view) override { in_.run("BEGIN IMMEDIATE"); }
  void commit() override { in_.run("COMMIT"); }
  void rollback() override { in_.run("ROLLBACK"); }
  bool inTransaction() const override { return in_.inTransaction(); }

  std::optional<std::string> document(std::string_view path) override {
    return first(in_.select("SELECT json FROM documents WHERE path=?", path));
  }
  // The wish is left aside here: the documents directly in the collection come in order of path
  // until the receiver returns false. Both views hold only during the call, and the receiver must
  // not ask for documents itself, as that would use the same statement.
  void documents(std::string_view collection, std::optional<Wanted>, const Receiver& receive) override {
    auto row = in_.select("SELECT path, json FROM documents WHERE parent=? ORDER BY path", collection);
    while (row.next() && receive(row.text(0), row.text(1))) {
    }
  }
  // On a conflict only the json is replaced; the parent follows from the path and cannot have
  // changed.
  void write(std::string_view path, std::string_view json) override {
    in_.run(
        "INSERT INTO documents(path, parent, json) VALUES(?,?,?) ON CONFLICT(path) DO UPDATE SET json=excluded.json",
        path, parentOf(path), json);
  }
  void remove(std::string_view path) override { in_.run("DELETE FROM documents WHERE path=?", path); }
  // Removes at most `most` documents at any depth and returns how many went, so a caller can work
  // in steps. For "OLD" the range lies between "OLD/" and "OLD0", which holds just the paths that
  // begin with "OLD/".
  int clear(std::string_view below, int most) override {
    in_.run(
        "DELETE FROM documents WHERE path IN (SELECT path FROM documents WHERE path > ? AND path < ? ORDER BY path "
        "LIMIT ?)",
        fmt::format("{}/", below), fmt::format("{}0", below), std::int64_t(most));  // 0 follows the slash
    // Speaks of the last statement that changed rows, so nothing may be written in between.
    auto row = in_.select("SELECT changes()");
    return row.next() ? int(row.integer(0)) : 0;
  }

  std::optional<std::string> live(std::string_view path) override {
    return first(in_.select("SELECT json FROM live WHERE path=?", path));
  }
  void setLive(std::string_view path, std::string_view json) override {
    in_.run("INSERT INTO live(path, json) VALUES(?,?) ON CONFLICT(path) DO UPDATE SET json=excluded.json", path, json);
  }

  std::optional<std::string> kept(std::string_view name) override {
    return first(in_.select("SELECT json FROM kept WHERE name=?", name));
  }
  void keep(std::string_view name, std::string_view json) override {
    in_.run("INSERT INTO kept(name, json) VALUES(?,?) ON CONFLICT(name) DO UPDATE SET json=excluded.json", name, json);
  }

  void log(std::int64_t at, std::string_view event, std::string_view parameter) override {
    in_.run("INSERT INTO events(at, name, parameter) VALUES(?,?,?)", at, event, parameter);
  }
  // In the order of writing, not by `at`, which may run backwards with the player's clock.
  std::vector<std::string> events() override {
    std::vector<std::string> all;
    auto row = in_.select("SELECT name, parameter FROM events ORDER BY rowid");
    while (row.next()) all.push_back(fmt::format("{} {}", row.text(0), row.text(1)));
    return all;
  }

  const std::string& player() const override {
    static const std::string nobody;
    return nobody;
  }
  // Changes when another connection has written to the file, not through writes of this one. The
  // number means something only compared with an earlier one of the same connection.
  std::int64_t version() override {
    auto row = in_.select("PRAGMA data_version");
    return row.next() ? row.integer(0) : 0;
  }

 private:
  // The row ends with this call, so its text is copied before the reset makes the view invalid.
  static std::optional<std::string> first(Sqlite::Row row) {
    return row.next() ? std::optional(std::string(row.text(0))) : std::nullopt;
  }

  void makeTables() {
    std::int64_t found = 0;
    {
      // The block ends the row, so this read is over before the write lock is taken.
      auto row = in_.select("PRAGMA user_version");
      if (row.next()) found = row.integer(0);
    }
    if (found > formatVersion) throw Unavailable("the store was written by a later version of the game");
    if (found == formatVersion) return;
    // Another process may have made the tables since the version was read, hence IF NOT EXISTS.
    // Tables and version are committed together; if a step throws, closing the connection rolls
    // them all back.
    in_.run("BEGIN IMMEDIATE");
    in_.run("CREATE TABLE IF NOT EXISTS documents(path TEXT PRIMARY KEY, parent TEXT NOT NULL, json TEXT NOT NULL)");
    in_.run("CREATE INDEX IF NOT EXISTS documents_by_parent ON documents(parent, path)");
    in_.run("CREATE TABLE IF NOT EXISTS live(path TEXT PRIMARY KEY, json TEXT NOT NULL)");
    in_.run("CREATE TABLE IF NOT EXISTS kept(name TEXT PRIMARY KEY, json TEXT NOT NULL)");
    in_.run("CREATE TABLE IF NOT EXISTS events(at INTEGER NOT NULL, name TEXT NOT NULL, parameter TEXT NOT NULL)");
    in_.run("PRAGMA user_version=1");
    in_.run("COMMIT");
  }

  Sqlite in_;
};

}  // namespace

// Only Busy is tried again, with a fresh connection each time. The pauses grow from 5 to 54
// milliseconds, about 1.5 seconds in all, and the 51st refusal is passed on.
std::unique_ptr<Database> openSqlite(const std::filesystem::path& file) {
  // Two games that make the store at the same moment refuse each other at once, whatever the connection's patience.
  for (int refused = 0;; refused++) {
    try {
      return std::make_unique<SqliteDatabase>(file, Mode::readWrite);
    } catch (const Busy&) {
      if (refused == 50) throw;
      std::this_thread::sleep_for(std::chrono::milliseconds(5 + refused));
    }
  }
}

std::unique_ptr<Database> openMemory() { return std::make_unique<SqliteDatabase>("", Mode::memory); }

std::string damageOf(const std::filesystem::path& file) {
  std::error_code none;
  // A journal left behind by an interrupted write has to be rolled back before the file can be
  // read, and a read-only connection cannot do that.
  bool cutOff = std::filesystem::exists(file.string() + "-journal", none);
  Sqlite before(file, cutOff ? Mode::readWrite : Mode::readOnly);
  // One finding is enough, so the check stops at the first. A file that cannot be read at all
  // throws instead of returning a text.
  auto check = before.select("PRAGMA quick_check(1)");
  return check.next() && check.text(0) == "ok" ? "" : "the store is damaged";
}

}  // namespace engine::cloud::local
