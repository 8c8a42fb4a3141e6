#pragma once
// SQLite, as far as the store needs it. Values are always bound, never pasted into the text of a statement.
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/cloud/Errors.h"

struct sqlite3;
struct sqlite3_stmt;

namespace engine::cloud::local {

/// Another connection holds the file, and waiting for it within the statement was in vain.
struct Busy : Unavailable {
  using Unavailable::Unavailable;
};

/// One connection. Used by one thread at a time.
class Database {
 public:
  enum class Mode { readOnly, readWrite, memory };

  /// Raises Unavailable, as every operation here does when the file cannot be used.
  Database(const std::filesystem::path& file, Mode mode);
  ~Database();
  Database(const Database&) = delete;
  bool inTransaction() const;
  std::int64_t version();  ///< changes when another connection has written

  /// A prepared statement with its values. `while (row.next()) row.text(0)`.
  class Row {
   public:
    Row(Row&& other) noexcept : owner_(other.owner_), statement_(std::exchange(other.statement_, nullptr)) {}
    ~Row();
    bool next();
    std::string_view text(int column) const;  ///< until the next row
    std::int64_t integer(int column) const;

   private:
    friend class Database;
    Row(Database& owner, sqlite3_stmt* statement) : owner_(owner), statement_(statement) {}
    void bind(int place, std::string_view value);
    void bind(int place, std::int64_t value);
    Database& owner_;
    sqlite3_stmt* statement_;
  };

  /// `statement` is a literal; it is prepared once.
  template <class... Values>
  Row select(const char* statement, const Values&... values) {
    Row row(*this, prepare(statement));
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
  std::unordered_map<const char*, sqlite3_stmt*> prepared_;
};

}  // namespace engine::cloud::local
