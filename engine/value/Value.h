#pragma once
// One plain value for documents, JSON and settings: null, boolean, 64-bit integer, double, text, list or map.
//
//   Value hero = Map{{"_n", "Lena"}, {"_l", 12}, {"_s", List{1, 2}}};
//   hero["_n"].text();              // "Lena"
//   hero["pet"]["_l"].integer(1);   // 1: a missing place on the way is null, and null answers the default
//   hero.toMap().set("_l", 13);
//
// JSON stands in Json.h.
#include <compare>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

class Value;
using List = std::vector<Value>;

/// Values by key, in the order in which the keys came. Two maps are equal whatever their order.
class Map {
 public:
  struct Entry;  ///< for (auto& [key, value] : map)

  Map() noexcept;
  Map(std::initializer_list<Entry> entries);
  Map(const Map&);
  Map(Map&&) noexcept;
  Map& operator=(const Map&);
  Map& operator=(Map&&) noexcept;
  ~Map();

  std::size_t size() const;
  bool empty() const { return size() == 0; }
  const Entry* begin() const;
  const Entry* end() const;

  bool contains(std::string_view key) const { return find(key); }
  const Value* find(std::string_view key) const;  ///< none when absent
  Value* find(std::string_view key);
  const Value& operator[](std::string_view key) const;  ///< null when absent; never adds the key

  Value& entry(std::string_view key);             ///< the value to write into: a new key begins as null
  Value& set(std::string_view key, Value value);  ///< a known key keeps its place
  bool remove(std::string_view key);              ///< whether it was there
  void clear();
  /// Maps merge key by key at every depth; anything else replaces what stood under its key.
  void merge(Map other);

  friend bool operator==(const Map& a, const Map& b);
  friend std::weak_ordering operator<=>(const Map& a, const Map& b);

 private:
  static constexpr std::size_t absent = std::size_t(-1);
  std::size_t position(std::string_view key) const;

  std::vector<Entry> entries_;
  std::vector<std::uint32_t> byKey_;  // positions sorted by key; only large maps keep it
};

class Value {
 public:
  enum class Kind { null, boolean, integer, number, text, list, map };

  Value() = default;
  Value(std::nullptr_t) {}
  template <std::same_as<bool> T>  // a template, or every pointer would turn into a boolean
  Value(T value) : data_(value) {}
  /// What only an unsigned integer holds becomes a double.
  template <std::integral T>
    requires(!std::same_as<T, bool> && !std::same_as<T, char>)
  Value(T value) : data_(std::int64_t(value)) {
    if (std::in_range<std::int64_t>(value)) return;
    data_ = double(value);
  }
  template <std::floating_point T>
  Value(T value) : data_(double(value)) {}
  Value(std::string text) : data_(std::move(text)) {}
  Value(std::string_view text) : data_(std::string(text)) {}
  Value(const char* text) : data_(std::string(text)) {}
  Value(List list) : data_(std::move(list)) {}
  Value(Map map) : data_(std::move(map)) {}

  Kind kind() const { return Kind(data_.index()); }
  bool isNull() const { return kind() == Kind::null; }
  bool isBoolean() const { return kind() == Kind::boolean; }
  bool isInteger() const { return kind() == Kind::integer; }
  bool isNumber() const { return kind() == Kind::integer || kind() == Kind::number; }  ///< an integer or a double
  bool isText() const { return kind() == Kind::text; }
  bool isList() const { return kind() == Kind::list; }
  bool isMap() const { return kind() == Kind::map; }

  // Each answers `otherwise` when the value is of another kind.
  bool boolean(bool otherwise = false) const;
  std::int64_t integer(std::int64_t otherwise = 0) const;  ///< of a double its whole part, when that fits
  double number(double otherwise = 0) const;               ///< of integers too
  std::string text(std::string_view otherwise = "") const;
  const std::string* ifText() const { return std::get_if<std::string>(&data_); }  ///< the text itself, without a copy

  const List& list() const;                                                   ///< an empty one when the value is none
  const Map& map() const;                                                     ///< an empty one when the value is none
  const Value& operator[](std::string_view key) const { return map()[key]; }  ///< null when there is none
  const Value& operator[](std::size_t index) const;                           ///< null when there is none

  // To write into. A value of another kind becomes an empty one first.
  List& toList();
  Map& toMap();

  /// Integers and doubles compare as numbers, exactly. Between kinds the order is that of Kind.
  friend bool operator==(const Value& a, const Value& b);
  friend std::weak_ordering operator<=>(const Value& a, const Value& b);

 private:
  std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Map> data_;
};

struct Map::Entry {
  std::string key;
  Value value;
};

// Here, since they need the whole entry.
inline Map::Map() noexcept = default;
inline Map::Map(const Map&) = default;
inline Map::Map(Map&&) noexcept = default;
inline Map& Map::operator=(const Map&) = default;
inline Map& Map::operator=(Map&&) noexcept = default;
inline Map::~Map() = default;
inline std::size_t Map::size() const { return entries_.size(); }
inline const Map::Entry* Map::begin() const { return entries_.data(); }
inline const Map::Entry* Map::end() const { return entries_.data() + entries_.size(); }

}  // namespace engine
