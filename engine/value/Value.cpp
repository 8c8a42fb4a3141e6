/*
 * Implements the lookups, changes and comparisons of Map and Value. A map keeps its entries in
 * order of arrival and, once it has more than 16, also a list of their positions sorted by key;
 * entry() and remove() must keep the two in step, since position() relies on that list as soon as
 * it is not empty. Reading a Value of the wrong kind gives a default or a shared empty object,
 * while toList() and toMap() replace what was there. Equality and order treat integers and doubles
 * as one kind of number and ignore the order of keys in maps.
 */
#include "engine/value/Value.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace engine {
namespace {

// Handed out by reference when a lookup finds nothing, so these have to outlive the call.
const Value null;
const List noList;
const Map noMap;

// Up to here looking at every key is as quick as a search, and small maps are most of all maps.
constexpr std::size_t smallMap = 16;

// The doubles from which on no 64-bit integer follows.
constexpr double integerEnd = 9223372036854775808.0;

std::weak_ordering compareNumbers(double a, double b) {
  if (std::isnan(a) || std::isnan(b))
    return std::isnan(b) <=> std::isnan(a);  // below every number, so that sorting works
  return a < b ? std::weak_ordering::less : a > b ? std::weak_ordering::greater : std::weak_ordering::equivalent;
}

// Turning the integer into a double would lose digits: 9007199254740993 would equal
// 9007199254740992.0. The double is cut to an integer instead, after the range checks, because
// casting one that does not fit is undefined. -2^63 itself still fits, hence the strict comparison
// there.
std::weak_ordering compareNumbers(std::int64_t a, double b) {
  if (std::isnan(b)) return std::weak_ordering::greater;
  if (b >= integerEnd) return std::weak_ordering::less;
  if (b < -integerEnd) return std::weak_ordering::greater;
  double whole = std::trunc(b);
  if (auto order = a <=> std::int64_t(whole); order != 0) return order;
  // The whole parts are equal, so the fraction decides: 2 against 2.5 compares 0 with 0.5 and is
  // less, -2 against -2.5 compares 0 with -0.5 and is greater.
  return compareNumbers(0.0, b - whole);
}

}  // namespace

Map::Map(std::initializer_list<Entry> entries) {
  entries_.reserve(entries.size());
  for (const Entry& entry : entries) set(entry.key, entry.value);
}

std::size_t Map::position(std::string_view key) const {
  if (byKey_.empty()) {
    for (std::size_t i = 0; i < entries_.size(); i++)
      if (entries_[i].key == key) return i;
    return absent;
  }
  // Finds the first key that is not less than the wanted one, which may be a different key or the
  // end; hence the second check.
  auto found = std::lower_bound(byKey_.begin(), byKey_.end(), key,
                                [&](std::uint32_t at, std::string_view wanted) { return entries_[at].key < wanted; });
  return found != byKey_.end() && entries_[*found].key == key ? *found : absent;
}

const Value* Map::find(std::string_view key) const {
  std::size_t at = position(key);
  return at == absent ? nullptr : &entries_[at].value;
}

Value* Map::find(std::string_view key) { return const_cast<Value*>(std::as_const(*this).find(key)); }

const Value& Map::operator[](std::string_view key) const {
  const Value* found = find(key);
  return found ? *found : null;
}

Value& Map::entry(std::string_view key) {
  if (Value* found = find(key)) return *found;
  // The entry goes in before the index is touched, because less reads the keys through entries_.
  // Growing may move the entries, so references from earlier calls do not survive a new key.
  entries_.push_back({std::string(key), {}});
  auto less = [&](std::uint32_t a, std::uint32_t b) { return entries_[a].key < entries_[b].key; };
  auto last = std::uint32_t(entries_.size() - 1);
  if (!byKey_.empty()) {
    byKey_.insert(std::lower_bound(byKey_.begin(), byKey_.end(), last, less), last);
  } else if (entries_.size() > smallMap) {
    // The 17th entry builds the index for all at once; later ones are inserted singly.
    byKey_.resize(entries_.size());
    std::iota(byKey_.begin(), byKey_.end(), 0u);
    std::sort(byKey_.begin(), byKey_.end(), less);
  }
  return entries_.back().value;
}

// The value is a parameter of its own, so one copied from this same map stays intact when entry()
// moves the entries.
Value& Map::set(std::string_view key, Value value) { return entry(key) = std::move(value); }

bool Map::remove(std::string_view key) {
  std::size_t at = position(key);
  if (at == absent) return false;
  entries_.erase(entries_.begin() + std::ptrdiff_t(at));
  std::erase(byKey_, std::uint32_t(at));
  // Entries behind the gap moved up by one. Removing position 2 turns {3, 0, 2, 1} into {3, 0, 1}
  // and then {2, 0, 1}, still sorted by key.
  for (std::uint32_t& other : byKey_) other -= other > at;
  return true;
}

void Map::clear() {
  entries_.clear();
  byKey_.clear();
}

// Merging {"a":{"y":2}} into {"a":{"x":1}} gives {"a":{"x":1,"y":2}}. A new key starts as null, so
// its value is simply moved in.
void Map::merge(Map other) {
  for (auto& [key, value] : other.entries_) {
    Value& mine = entry(key);
    if (mine.isMap() && value.isMap())
      mine.toMap().merge(std::move(value.toMap()));
    else
      mine = std::move(value);
  }
}

bool operator==(const Map& a, const Map& b) {
  // Keys are unique within a map, so with equal sizes it is enough to find each key of a in b.
  if (a.size() != b.size()) return false;
  for (std::size_t i = 0; i < a.size(); i++) {
    auto& [key, value] = a.entries_[i];
    // Maps that were made alike hold their keys at the same places.
    const Value* other = b.entries_[i].key == key ? &b.entries_[i].value : b.find(key);
    if (!other || !(value == *other)) return false;
  }
  return true;
}

std::weak_ordering operator<=>(const Map& a, const Map& b) {
  // Sorts pointers, not entries, so neither map is copied or changed.
  auto sorted = [](const Map& map) {
    std::vector<const Map::Entry*> all;
    for (const Map::Entry& entry : map) all.push_back(&entry);
    std::sort(all.begin(), all.end(), [](auto* x, auto* y) { return x->key < y->key; });
    return all;
  };
  auto left = sorted(a), right = sorted(b);
  return std::lexicographical_compare_three_way(left.begin(), left.end(), right.begin(), right.end(),
                                                [](auto* x, auto* y) -> std::weak_ordering {
                                                  if (auto order = x->key <=> y->key; order != 0) return order;
                                                  return x->value <=> y->value;
                                                });
}

bool Value::boolean(bool otherwise) const {
  auto* held = std::get_if<bool>(&data_);
  return held ? *held : otherwise;
}

std::int64_t Value::integer(std::int64_t otherwise) const {
  if (auto* held = std::get_if<std::int64_t>(&data_)) return *held;
  // The range is checked before the cast, and NaN fails both comparisons, so it gives the default.
  // -3.7 gives -3.
  if (auto* held = std::get_if<double>(&data_); held && *held >= -integerEnd && *held < integerEnd)
    return std::int64_t(*held);
  return otherwise;
}

double Value::number(double otherwise) const {
  if (auto* held = std::get_if<double>(&data_)) return *held;
  if (auto* held = std::get_if<std::int64_t>(&data_)) return double(*held);
  return otherwise;
}

std::string Value::text(std::string_view otherwise) const {
  const std::string* held = ifText();
  return held ? *held : std::string(otherwise);
}

const List& Value::list() const {
  auto* held = std::get_if<List>(&data_);
  return held ? *held : noList;
}

const Map& Value::map() const {
  auto* held = std::get_if<Map>(&data_);
  return held ? *held : noMap;
}

const Value& Value::operator[](std::size_t index) const {
  const List& all = list();
  return index < all.size() ? all[index] : null;
}

List& Value::toList() {
  if (!isList()) data_ = List();
  return std::get<List>(data_);
}

Map& Value::toMap() {
  if (!isMap()) data_ = Map();
  return std::get<Map>(data_);
}

// Containers of the same kind skip the ordering: maps need no sorting, and different sizes answer
// at once. Everything else, mixed numbers included, goes through it.
bool operator==(const Value& a, const Value& b) {
  if (a.isMap() && b.isMap()) return a.map() == b.map();
  if (a.isList() && b.isList()) return a.list() == b.list();
  if (a.isText() && b.isText()) return *a.ifText() == *b.ifText();
  return (a <=> b) == 0;
}

std::weak_ordering operator<=>(const Value& a, const Value& b) {
  using Kind = Value::Kind;
  if (a.isNumber() && b.isNumber()) {
    auto *x = std::get_if<std::int64_t>(&a.data_), *y = std::get_if<std::int64_t>(&b.data_);
    if (x && y) return *x <=> *y;
    if (x) return compareNumbers(*x, std::get<double>(b.data_));
    // The helper wants the integer first, so the result is turned round: for 2.5 and 2 it says
    // less, and 0 <=> less is greater.
    if (y) return 0 <=> compareNumbers(*y, std::get<double>(a.data_));
    return compareNumbers(std::get<double>(a.data_), std::get<double>(b.data_));
  }
  if (a.kind() != b.kind()) return a.kind() <=> b.kind();
  switch (a.kind()) {
    case Kind::boolean:
      return a.boolean() <=> b.boolean();
    case Kind::text:
      return *a.ifText() <=> *b.ifText();
    case Kind::list:
      return std::lexicographical_compare_three_way(a.list().begin(), a.list().end(), b.list().begin(), b.list().end());
    case Kind::map:
      return a.map() <=> b.map();
    // Two nulls are equal; numbers were dealt with above and do not get here.
    case Kind::null:
    case Kind::integer:
    case Kind::number:
      break;
  }
  return std::weak_ordering::equivalent;
}

}  // namespace engine
