#pragma once
// Where the store keeps what it is given: a file on this disk, or a server that many machines share. Records.h says
// what the contents mean; here they are JSON texts.
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/Errors.h"

namespace engine::cloud::local {

/// Another connection holds the file, and waiting for it within the statement was in vain.
struct Busy : Unavailable {
  using Unavailable::Unavailable;
};
/// Somebody has changed what this transaction has read. Begun anew, it goes through.
struct LostRace : Unavailable {
  using Unavailable::Unavailable;
};
/// Whoever asks may not do that.
struct Forbidden : Error {
  using Error::Error;
};

/// One connection. Used by one thread at a time. Every operation raises Unavailable when the contents cannot be
/// reached.
class Database {
 public:
  /// Both stand until the receiver returns, which answers whether it wants more.
  using Receiver = std::function<bool(std::string_view path, std::string_view json)>;
  /// Only documents in which this field holds this text are wanted, or only so many of the last ones. Others may come,
  /// too.
  struct Wanted {
    std::string_view field = {}, text = {};
    int last = 0;
  };

  virtual ~Database() = default;

  /// Outside of a transaction each operation stands for itself. `about`: a path, the same for those that read alike; or
  /// empty.
  virtual void begin(std::string_view about) = 0;
  virtual void commit() = 0;
  virtual void rollback() = 0;
  virtual bool inTransaction() const = 0;
  /// What comes from now on belongs to this part of the transaction, which begins with part 0.
  virtual void enter(int) {}
  /// The part of the statement that has failed, where errors come later than their statements.
  virtual std::optional<int> failedPart() const { return {}; }

  virtual std::optional<std::string> document(std::string_view path) = 0;
  virtual void documents(std::string_view collection, std::optional<Wanted> wanted, const Receiver& receive) = 0;
  // What a write raises may come with the next read, or with the commit.
  virtual void write(std::string_view path, std::string_view json) = 0;
  virtual void remove(std::string_view path) = 0;
  /// Removes the first `most` documents that stand anywhere below a path, and answers how many there were. Nobody who
  /// watches them is told. For the server only.
  virtual int clear(std::string_view below, int most) = 0;

  virtual std::optional<std::string> live(std::string_view path) = 0;
  virtual void setLive(std::string_view path, std::string_view json) = 0;

  virtual std::optional<std::string> kept(std::string_view name) = 0;
  virtual void keep(std::string_view name, std::string_view json) = 0;

  virtual void log(std::int64_t at, std::string_view event, std::string_view parameter) = 0;
  virtual std::vector<std::string> events() = 0;

  /// Whether others write here, too, who must not be held up, and may hold something themselves.
  virtual bool isShared() const { return false; }
  /// Who asks; empty on a player's own disk, and for operators.
  virtual const std::string& player() const = 0;
  /// Changes when another connection has written.
  virtual std::int64_t version() = 0;
};

/// A file without content gets its tables; one of a later version of the game is refused.
std::unique_ptr<Database> openSqlite(const std::filesystem::path& file);
std::unique_ptr<Database> openMemory();
/// What is wrong with a file, or nothing. Looked at without touching it: whatever is wrong may still be mended from
/// outside. Only a write that was cut off, whose journal lies beside it, is undone first.
std::string damageOf(const std::filesystem::path& file);

}  // namespace engine::cloud::local
