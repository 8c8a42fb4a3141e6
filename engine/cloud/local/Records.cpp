/*
 * Carries out what one transaction reads and writes, on top of a Database that deals in paths and
 * JSON texts. Reads parse the text and note their path in `seen_`; writes first work out
 * increments and unions against what is stored, then note their path in `changed_`.
 * Records::transaction wraps this in begin and commit and repeats the work after a lost race or
 * without a part that was refused. `concerns` links the two sets of paths, so that others can tell
 * whether a write touches what they have read.
 */
#include "engine/cloud/local/Records.h"

#include <random>
#include <thread>

#include "engine/cloud/Errors.h"
#include "engine/cloud/local/Database.h"
#include "engine/frame/Log.h"
#include "engine/value/Json.h"

namespace engine::cloud::local {
namespace {

void check(std::string_view path, bool document) {
  // Collections and documents take turns along a path: "LIVE/a/mailBox" has two slashes and is a
  // collection, "LIVE/a/mailBox/7" has three and is a document.
  bool odd = std::count(path.begin(), path.end(), '/') % 2 == 1;
  bool gap = path.empty() || path.front() == '/' || path.back() == '/' || path.find("//") != path.npos;
  if (gap || odd != document)
    throw Error(fmt::format("\"{}\" is no path of a {}", path, document ? "document" : "collection"));
}

Value parsed(std::string_view path, std::string_view json) {
  try {
    return fromJson(json);
  } catch (const std::exception& error) {
    throw Unreadable(fmt::format("{} cannot be read: {}", path, error.what()));
  }
}

Map parsedMap(std::string_view path, std::string_view json) {
  Value value = parsed(path, json);
  if (!value.isMap()) throw Unreadable(fmt::format("{} cannot be read: it is no map", path));
  return std::move(value.toMap());
}

/// "accountLV.nick". Null when there is none.
const Value& fieldOf(const Map& fields, std::string_view name) {
  size_t dot = name.find('.');
  const Value* value = &fields[name.substr(0, dot)];
  // For "accountLV.nick" the first step took "accountLV"; this one drops the ten characters up to
  // the dot and takes "nick".
  while (dot != name.npos) {
    name.remove_prefix(dot + 1);
    dot = name.find('.');
    value = &(*value)[name.substr(0, dot)];
  }
  return *value;
}

bool comparable(const Value& a, const Value& b) { return a.kind() == b.kind() || (a.isNumber() && b.isNumber()); }

bool matches(const Map& fields, const Condition& condition) {
  const Value& value = fieldOf(fields, condition.field);
  // Values of different kinds match no condition, not even an unequal one such as less; 3 and 3.5
  // are both numbers and can be compared.
  if (!comparable(value, condition.value)) return false;
  switch (condition.compare) {
    case Compare::equal:
      return value == condition.value;
    case Compare::less:
      return value < condition.value;
    case Compare::lessOrEqual:
      return value <= condition.value;
    case Compare::greater:
      return value > condition.value;
  }
  return false;
}

// What increment and arrayUnion make: a map with one key that no document of the game uses.
constexpr std::string_view addKey = "\x1f+", uniteKey = "\x1f|";

const Value* operand(const Value& value, std::string_view key) {
  // A map that holds the key among others is plain data, not an operation.
  return value.isMap() && value.map().size() == 1 ? value.map().find(key) : nullptr;
}

/// The value to store in the place of `stored` when `written` is written there.
Value applied(const Value& stored, Value written, bool merge) {
  if (const Value* by = operand(written, addKey)) {
    // A stored fraction keeps the sum a fraction: 2.5 and 1 make 3.5. Otherwise whole numbers are
    // added as such and stay exact.
    if (by->isInteger() && !(stored.isNumber() && !stored.isInteger())) {
      std::int64_t sum;  // kept at its end rather than turned round
      // Overflow needs two numbers of the same sign, so the sign of `by` tells which end was
      // passed.
      if (__builtin_add_overflow(stored.integer(), by->integer(), &sum))
        sum = by->integer() < 0 ? std::numeric_limits<std::int64_t>::min() : std::numeric_limits<std::int64_t>::max();
      return sum;
    }
    return stored.number() + by->number();
  }
  if (const Value* values = operand(written, uniteKey)) {
    List list = stored.list();
    // The growing list is searched, so doubles among the new values fall away, too: [1, 2] with
    // [2, 3, 3] becomes [1, 2, 3].
    for (const Value& value : values->list())
      if (std::find(list.begin(), list.end(), value) == list.end()) list.push_back(value);
    return list;
  }
  if (!written.isMap()) return written;
  // With {a: {y: 2}} stored, writing {a: {x: 1}} gives {a: {x: 1, y: 2}} when merging, else {a:
  // {x: 1}}. Without merging, increments inside the map find nothing stored to add to.
  Map result = merge ? stored.map() : Map();
  for (auto& [key, value] : written.map()) result.set(key, applied(result[key], value, merge));
  return result;
}

}  // namespace

std::string_view parentOf(std::string_view path) {
  size_t slash = path.rfind('/');
  return slash == path.npos ? std::string_view() : path.substr(0, slash);
}

bool concerns(std::string_view changed, std::string_view path) {
  // Live paths match as a whole: without the test for the colon, a write to ":CHAT/GREETING" would
  // count as one to ":CHAT".
  return changed == path || (!changed.starts_with(':') && parentOf(changed) == path);
}

// `work` may run many times, so it should change nothing but the records, and begin its parts in
// the same order each time, as they are known by number. A refused part is skipped in the next
// run, while an error outside of the parts ends the transaction.
Records::Paths Records::transaction(Database& database, const std::function<void(Records&)>& work,
                                    std::string_view about) {
  constexpr int mostRaces = 30;
  LeftOut leftOut;
  for (int lost = 0;;) {
    Records records(database);
    records.leftOut_ = &leftOut;
    database.begin(about);
    try {
      work(records);
      database.commit();
      for (auto& [part, why] : leftOut) log::error("something was left out of what was to be stored: {}", why);
      return std::move(records.changed_);
    } catch (...) {
      auto error = std::current_exception();
      int culprit = database.failedPart().value_or(records.part_);
      // Where there was no room the database may have undone it by itself.
      if (database.inTransaction()) guarded("undoing a transaction", [&] { database.rollback(); });
      try {
        std::rethrow_exception(error);
      } catch (const LostRace&) {
        // Thirty lost races are followed by another try; the next one is passed on to the caller.
        if (lost++ == mostRaces) throw;
        leftOut.clear();  // what was refused may be right by now
      } catch (const std::exception& refusal) {
        if (!culprit || !isRefusal(refusal)) throw;
        leftOut[culprit] = refusal.what();
        continue;
      }
    }
    // Those who met shall not meet again at once.
    thread_local std::minstd_rand chance{std::random_device()()};
    // The wait is random, below 2 ms after the first lost race and below 64 ms from the sixth on.
    // A refusal goes round without it.
    std::this_thread::sleep_for(std::chrono::microseconds(chance() % (1000u << std::min(lost, 6))));
  }
}

bool Records::isRefusal(const std::exception& error) {
  // Unreadable is asked for first, as it would otherwise pass for an Unavailable. What is written
  // there will be no better the next time; a store out of reach may be.
  return dynamic_cast<const Unreadable*>(&error) || !dynamic_cast<const Unavailable*>(&error);
}

void Records::besides(const std::function<void(Transaction&)>& work) {
  // Counted even when the part is skipped, so that those behind it keep their numbers.
  int part = ++parts_;
  if (leftOut_ && leftOut_->contains(part)) return;
  database_.enter(part_ = part);
  work(*this);
  database_.enter(part_ = 0);  // after an error nothing more is done
}

std::optional<Map> Records::get(std::string_view path) {
  check(path, true);
  // Noted before the read, so that an absent document counts as seen and its creation is noticed.
  if (seen_) seen_->emplace(path);
  auto json = database_.document(path);
  if (!json) return {};
  return parsedMap(path, *json);
}

std::vector<Document> Records::find(std::string_view collection, const Query& query) {
  check(collection, false);
  if (seen_) seen_->emplace(collection);
  std::vector<Document> found;
  auto limit = query.limit > 0 ? size_t(query.limit) : std::numeric_limits<size_t>::max();
  std::optional<Database::Wanted> wanted;
  // Narrows what the database hands over, by the last condition that asks for an equal text. All
  // conditions are still checked below.
  for (auto& one : query.where)
    if (const std::string* text = one.value.ifText(); text && one.compare == Compare::equal)
      wanted = {.field = one.field, .text = *text};
  // Descending without a field to order by means the order of the database, backwards. The wanted
  // ones are then at its end, so the walk must not stop at the limit.
  const bool fromEnd = query.order.empty() && query.descending;
  if (fromEnd && query.where.empty()) wanted = {.last = query.limit};
  database_.documents(collection, wanted, [&](std::string_view path, std::string_view json) {
    Map fields;
    try {
      fields = parsedMap(path, json);
    } catch (const Unreadable& error) {  // anybody may have written it: it must not hide all others
      log::error("{}", error.what());
      return true;
    }
    if ((query.order.empty() || !fieldOf(fields, query.order).isNull()) &&
        std::all_of(query.where.begin(), query.where.end(), [&](auto& one) { return matches(fields, one); }))
      found.push_back({std::string(path.substr(collection.size() + 1)), std::move(fields)});
    return found.size() < limit || !query.order.empty() || fromEnd;
  });
  if (fromEnd) std::ranges::reverse(found);
  if (!query.order.empty())
    std::stable_sort(found.begin(), found.end(), [&](const Document& a, const Document& b) {
      const Value &left = fieldOf(a.fields, query.order), &right = fieldOf(b.fields, query.order);
      // The sides are swapped rather than the result reversed, so equal ones keep the order they
      // were found in.
      return query.descending ? right < left : left < right;
    });
  if (found.size() > limit) found.resize(limit);
  return found;
}

// Does not check the path: the callers have done so, themselves or through get().
void Records::write(std::string_view path, const Map& fields) {
  database_.write(path, toJson(fields));
  changed_.emplace(path);
}

void Records::set(std::string_view path, const Map& fields) {
  check(path, true);
  write(path, applied({}, fields, false).map());
}

void Records::merge(std::string_view path, const Map& fields) {
  Value stored = get(path).value_or(Map());
  write(path, applied(stored, fields, true).map());
}

void Records::update(std::string_view path, const Map& fields) {
  auto stored = get(path);
  if (!stored) throw Absent(fmt::format("{} does not exist", path));
  for (auto& [name, value] : fields) stored->set(name, applied((*stored)[name], value, false));
  write(path, *stored);
}

void Records::remove(std::string_view path) {
  check(path, true);
  database_.remove(path);
  changed_.emplace(path);
}

int Records::clear(std::string_view below, int most) {
  int gone = database_.clear(below, most);
  if (gone > 0) changed_.emplace(below);
  return gone;
}

std::optional<std::string> Records::live(std::string_view path) {
  if (seen_) seen_->emplace(fmt::format(":{}", path));
  return database_.live(path);
}

void Records::setLive(std::string_view path, std::string_view json) {
  database_.setLive(path, json);
  changed_.emplace(fmt::format(":{}", path));
}

void Records::changeLive(std::string_view path, std::string_view json) {
  // An absent value differs from any text and is written. Texts are compared, not what they mean.
  if (live(path) != json) setLive(path, json);
}

const std::string& Records::player() const { return database_.player(); }
bool Records::isShared() const { return database_.isShared(); }

std::optional<Value> Records::kept(std::string_view name) {
  auto json = database_.kept(name);
  if (!json) return {};
  return parsed(name, *json);
}

void Records::keep(std::string_view name, const Value& value) {
  database_.keep(name, toJson(value));
  changed_.emplace("kept");
}

void Records::log(std::int64_t at, std::string_view event, std::string_view parameter) {
  database_.log(at, event, parameter);
}

std::vector<std::string> Records::events() { return database_.events(); }

}  // namespace engine::cloud::local

namespace engine::cloud {

using namespace local;

// Nothing is added here: applied() does it inside the transaction, to what is stored by then.
Value increment(Value by) { return Map{{std::string(addKey), std::move(by)}}; }
Value arrayUnion(List values) { return Map{{std::string(uniteKey), std::move(values)}}; }

}  // namespace engine::cloud
