#pragma once
// What one transaction of the store can do. Misuse of a path is an Error, whatever cannot be read is Unavailable.
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/Documents.h"
#include "engine/value/Value.h"

namespace engine::cloud::local {

class Database;

class Records : public Transaction {
 public:
  using Paths = std::set<std::string, std::less<>>;

  /// What is looked at is noted in `seen`: documents and collections, and live values with a colon before their path.
  explicit Records(Database& database, Paths* seen = nullptr) : database_(database), seen_(seen) {}

  /// Does all of `work`, or nothing when it throws, and answers what it wrote. It is done again from its beginning when
  /// somebody else has changed meanwhile what it has read.
  static Paths transaction(Database& database, const std::function<void(Records&)>& work, std::string_view about = {});

  std::optional<Map> get(std::string_view path) override;
  std::vector<Document> find(std::string_view collection, const Query& query = {}) override;
  void set(std::string_view path, const Map& fields) override;
  void merge(std::string_view path, const Map& fields) override;
  void update(std::string_view path, const Map& fields) override;
  void remove(std::string_view path) override;
  void besides(const std::function<void(Transaction&)>& work) override;

  /// Removes the first `most` documents that stand anywhere below a path, and answers how many there were: for the
  /// server, to clear away what nobody looks at any more. Who watches them is not told.
  int clear(std::string_view below, int most);

  /// JSON texts, one for each path.
  std::optional<std::string> live(std::string_view path);
  void setLive(std::string_view path, std::string_view json);
  void changeLive(std::string_view path, std::string_view json);  ///< who listens hears of it only when it is new

  /// Who asks, where the server of a group knows it; else empty.
  const std::string& player() const;
  /// Whether this is the server of a group, not a player's own disk.
  bool isShared() const;

  /// What the stand-in itself keeps: who is signed in, the reminders, the push topics.
  std::optional<Value> kept(std::string_view name);
  void keep(std::string_view name, const Value& value);

  /// What happened in the game, for its makers: "Stage_clear5 {"play_time":12.5}".
  void log(std::int64_t at, std::string_view event, std::string_view parameter);
  std::vector<std::string> events();

  /// What this transaction wrote: documents, live values with a colon before their path, and "kept" for anything else.
  const Paths& changed() const { return changed_; }

 private:
  /// Parts of a transaction that cannot be done, and why.
  using LeftOut = std::map<int, std::string>;
  /// Whether an error is about what was asked for, and would come again.
  static bool isRefusal(const std::exception& error);

  void write(std::string_view path, const Map& fields);

  Database& database_;
  Paths* seen_;
  Paths changed_;
  const LeftOut* leftOut_ = nullptr;
  int parts_ = 0, part_ = 0;  // how many have begun; the present one, 0 outside of them
};

/// Whether a write to `changed` changes what was seen at `path`: the document itself, or one of the collection.
bool concerns(std::string_view changed, std::string_view path);

/// The collection that a document stands in, or the document that a collection stands in.
std::string_view parentOf(std::string_view path);

}  // namespace engine::cloud::local
