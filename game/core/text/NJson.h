#pragma once
// Records to JSON and back. A record states once which members travel, in the order in which they are written:
//
//   struct RankingSummary {
//     std::uint64_t ranking = 0;
//     std::string nick;
//     JSON_MEMBERS(ranking, nick)
//   };
//
//   std::string json = NJson::Encode(summary);
//   std::optional<std::vector<RankingSummary>> rows = NJson::Decode<std::vector<RankingSummary>>(answer);
//
// Members may be numbers, booleans, enumerations (as numbers), texts, big numbers, records, lists, maps by text or
// number, optionals (null when empty) and plain values. Another type joins in with ToJson and FromJson beside its
// declaration.
//
// What comes from elsewhere may be older or newer than this program: reading ignores members that the record lacks,
// takes a name in other letter case, and leaves a member that does not fit as it was.
#include <charconv>
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/value/Value.h"

class BigIntegerExtend;

#define JSON_MEMBERS(...)                                \
  static constexpr const char* JsonNames = #__VA_ARGS__; \
  auto JsonMembers() { return std::tie(__VA_ARGS__); }   \
  auto JsonMembers() const { return std::tie(__VA_ARGS__); }

// As a text that holds the whole part; only a text is read.
engine::Value ToJson(const BigIntegerExtend& number);
bool FromJson(const engine::Value& value, BigIntegerExtend& number);

class NJson {
 public:
  template <class T>
  static std::string Encode(const T& object) {
    return Write(ToValue(object));
  }
  /// None when the text is no JSON or not of this shape at all.
  template <class T>
  static std::optional<T> Decode(std::string_view json) {
    std::optional<engine::Value> value = Read(json);
    T object{};
    if (!value || !FromValue(*value, object)) return std::nullopt;
    return object;
  }

  template <class T>
  static engine::Value ToValue(const T& object);
  /// Whether the value fits. If not, the object stays as it was.
  template <class T>
  static bool FromValue(const engine::Value& value, T& object);

 private:
  static std::string Write(const engine::Value& value);
  static std::optional<engine::Value> Read(std::string_view json);
  static std::vector<std::string_view> Split(std::string_view names);
  /// Which member a name means, or -1. Members mostly come in their order, so the search begins at `expected`.
  static int MemberOf(const std::vector<std::string_view>& names, std::string_view name, std::size_t expected);
  static double Shortest(float value);  // the double that is written with the float's own digits
  static std::optional<std::int64_t> Integer(const engine::Value& value);
  static std::optional<double> Number(const engine::Value& value);
  static std::optional<std::string> Text(const engine::Value& value);

  template <class T>
  static const std::vector<std::string_view>& Names() {
    static const std::vector<std::string_view> names = Split(T::JsonNames);
    return names;
  }

  template <class T>
  static constexpr bool IsRecord = requires { T::JsonNames; };
  template <class T>
  static constexpr bool HasOwnForm = requires(const engine::Value& value, T& object) { FromJson(value, object); };
  template <class T>
  static constexpr bool IsMap = requires { typename T::mapped_type; };
  template <class T>
  static constexpr bool IsOptional = requires(T object) { object.has_value(); };
};

template <class T>
engine::Value NJson::ToValue(const T& object) {
  if constexpr (IsRecord<T>) {
    engine::Map map;
    auto name = Names<T>().begin();
    std::apply([&](const auto&... members) { (map.set(*name++, ToValue(members)), ...); }, object.JsonMembers());
    return map;
  } else if constexpr (HasOwnForm<T>) {
    return ToJson(object);
  } else if constexpr (std::is_enum_v<T>) {
    return std::int64_t(object);
  } else if constexpr (std::same_as<T, float>) {
    return Shortest(object);
  } else if constexpr (IsMap<T>) {
    engine::Map map;
    for (auto& [key, value] : object) {
      if constexpr (std::integral<typename T::key_type>)
        map.set(std::to_string(key), ToValue(value));
      else
        map.set(key, ToValue(value));
    }
    return map;
  } else if constexpr (IsOptional<T>) {
    return object ? ToValue(*object) : engine::Value();
  } else if constexpr (std::convertible_to<const T&, engine::Value>) {
    return object;
  } else {
    engine::List list;
    for (const auto& element : object) list.push_back(ToValue<typename T::value_type>(element));
    return list;
  }
}

template <class T>
bool NJson::FromValue(const engine::Value& value, T& object) {
  auto take = [&](auto read) {
    if (read) object = T(std::move(*read));
    return read.has_value();
  };
  if constexpr (IsRecord<T>) {
    if (!value.isMap()) return false;
    std::size_t expected = 0;
    for (auto& [name, member] : value.map()) {
      int wanted = MemberOf(Names<T>(), name, expected++), at = 0;
      std::apply([&](auto&... members) { ((at++ == wanted && FromValue(member, members)), ...); },
                 object.JsonMembers());
    }
    return true;
  } else if constexpr (HasOwnForm<T>) {
    return FromJson(value, object);
  } else if constexpr (std::same_as<T, engine::Value>) {
    object = value;
    return true;
  } else if constexpr (std::same_as<T, engine::Map>) {
    if (value.isMap()) object = value.map();
    return value.isMap();
  } else if constexpr (std::same_as<T, bool>) {
    if (value.isBoolean()) object = value.boolean();
    return value.isBoolean();
  } else if constexpr (std::integral<T>) {
    std::optional<std::int64_t> whole = Integer(value);
    return whole && std::in_range<T>(*whole) && take(whole);
  } else if constexpr (std::is_enum_v<T>) {
    std::underlying_type_t<T> number{};
    if (!FromValue(value, number)) return false;
    object = T(number);
    return true;
  } else if constexpr (std::floating_point<T>) {
    return take(Number(value));
  } else if constexpr (std::same_as<T, std::string>) {
    return take(Text(value));
  } else if constexpr (IsMap<T>) {
    if (!value.isMap()) return false;
    object.clear();
    for (auto& [name, member] : value.map()) {
      typename T::key_type key{};
      typename T::mapped_type element{};
      if (FromValue(engine::Value(name), key) && FromValue(member, element))
        object.insert_or_assign(std::move(key), std::move(element));
    }
    return true;
  } else if constexpr (IsOptional<T>) {
    object.reset();
    return value.isNull() || FromValue(value, object.emplace()) || (object.reset(), false);
  } else {
    if (!value.isList()) return false;
    object.clear();
    for (const engine::Value& item : value.list()) {
      typename T::value_type element{};
      if (FromValue(item, element)) object.push_back(std::move(element));
    }
    return true;
  }
}
