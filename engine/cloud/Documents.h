#pragma once
// Documents: maps of plain values at paths that alternate between collections and documents ("LIVE_USER/id/mailBox/7").
//
// What callers rely on, here and in Live:
// - No call completes inside itself; answers and deliveries come on the main thread in the order of the calls. A call
//   starts at once, awaited or not.
// - A watch delivers the present content first, and before the answer of any read that was started after it.
// - get answers none only when the document is surely absent. What cannot be read is an error.
// - 64-bit integers survive exactly. Nobody may depend on the order of a map's keys.
// - Collections come in the order of the document ids.
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/Subscription.h"
#include "engine/frame/Task.h"
#include "engine/value/Value.h"

namespace engine::cloud {

struct Document {
  std::string id;
  Map fields;
};

enum class Compare { equal, less, lessOrEqual, greater };

struct Condition {
  std::string field;  ///< a dot leads into a map: "accountLV.nick"
  Compare compare;
  Value value;  ///< matches values of its own kind only; integers and doubles are one kind
};

struct Query {
  std::vector<Condition> where = {};  ///< all of them; a document without the field matches none
  std::string order = {};             ///< a field; documents without it are left out. Empty: by id
  bool descending = false;
  int limit = 0;  ///< 0: all
};

/// A value of merge or update that adds to the stored number, whoever else adds to it; an absent one counts as 0.
Value increment(Value by);
/// A value of merge or update that appends those of `values` that the stored list does not hold yet.
Value arrayUnion(List values);

/// What the work of a transaction does with documents; its operations are those of Documents. It reads what it has
/// written itself.
class Transaction {
 public:
  virtual ~Transaction() = default;
  virtual std::optional<Map> get(std::string_view path) = 0;
  virtual std::vector<Document> find(std::string_view collection, const Query& query = {}) = 0;
  virtual void set(std::string_view path, const Map& fields) = 0;
  virtual void merge(std::string_view path, const Map& fields) = 0;
  virtual void update(std::string_view path, const Map& fields) = 0;
  virtual void remove(std::string_view path) = 0;

  /// Does `work` as well, if it can be done: when the service refuses any of it, or it raises an error of its own, all
  /// of it is left out and logged, and everything else is done as if it had never been there. A lost connection ends
  /// the whole transaction, as ever. Not within itself.
  virtual void besides(const std::function<void(Transaction&)>& work) = 0;
};

class Documents {
 public:
  virtual ~Documents() = default;

  virtual Task<std::optional<Map>> get(std::string path) = 0;
  virtual Task<std::vector<Document>> find(std::string collection, Query query = {}) = 0;

  /// Replaces the whole document.
  virtual Task<> set(std::string path, Map fields) = 0;
  /// Creates the document when it is absent. Maps merge key by key at every depth.
  virtual Task<> merge(std::string path, Map fields) = 0;
  /// Replaces each named field as a whole. Raises Absent when there is no such document.
  virtual Task<> update(std::string path, Map fields) = 0;
  /// Documents below it stay.
  virtual Task<> remove(std::string path) = 0;

  /// What it returns is the answer: a refusal, for one, after which it has written nothing.
  using Work = std::function<Value(Transaction&)>;
  /// Does all of `work`, or nothing when it raises an error, which is the answer then. It runs on another thread, and
  /// again from its beginning when somebody changes meanwhile what it has read: let it hold values only. `path`: of
  /// the document that it is about.
  virtual Task<Value> transact(std::string path, Work work) = 0;

  /// Delivers the content now and after every change: a document as a list of one or none, a collection in the order of
  /// its ids.
  virtual Subscription watch(std::string path, std::function<void(std::vector<Document>)> listener) = 0;
};

}  // namespace engine::cloud
