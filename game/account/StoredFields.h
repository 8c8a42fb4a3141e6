#pragma once
// How the parts of the account and the records inside them are stored: each names its fields once, for writing and for
// reading.
//
//   struct Achievement {
//     int _l = 0;
//     std::int64_t _v = 0;
//     BigIntegerExtend paid;
//
//     void Fields(StoredFields& stored) {
//       stored("_l", _l);          // a number
//       stored.AsText("_v", _v);   // the number as a decimal text; of a map or list, each number in it
//       stored("paid", paid);      // big numbers are always texts: their whole part
//     }
//   };
//
// A field may be a number, a boolean, an enumeration (as its number), a text, a big number, a plain value, a record
// with Fields, a list of these, or a map of these by text or number.
//
// Reading takes every number and boolean also from its text. A field that is not stored keeps its value, so a new
// part's values are the defaults. What is stored but does not fit raises StoredFields::Error, and the account does not
// load: playing on with half of it would overwrite the rest.
#include <concepts>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/value/Value.h"
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/core/text/NJson.h"

class StoredFields {
 public:
  struct Error : std::runtime_error {
    using runtime_error::runtime_error;
  };

  template <class T>
  static engine::Map Write(T& record) {
    StoredFields fields(nullptr);
    record.Fields(fields);
    return std::move(fields.written);
  }
  template <class T>
  static void Read(const engine::Map& stored, T& record) {
    StoredFields fields(&stored);
    record.Fields(fields);
  }

  /// The same with every list and map that is a JSON text turned into what it says: so does another player's account
  /// arrive.
  static engine::Map Opened(const engine::Map& stored);

  template <class T>
  void operator()(std::string_view key, T& field) {
    if (!stored)
      written.set(key, ToValue(field));
    else if (const engine::Value* found = stored->find(key))
      At(key, [&] { FromValue(*found, field); });
  }
  template <class T>
  void AsText(std::string_view key, T& number) {
    if (!stored)
      written.set(key, AllTexts(ToValue(number)));
    else
      (*this)(key, number);
  }
  /// Written only when it holds anything.
  template <class T>
  void IfAny(std::string_view key, T& list) {
    if (stored || !list.empty()) (*this)(key, list);
  }

  /// For what follows from the fields once they are read.
  bool IsReading() const { return stored; }

 private:
  explicit StoredFields(const engine::Map* from) : stored(from) {}

  template <class T>
  static constexpr bool IsRecord = requires(T& record, StoredFields& fields) { record.Fields(fields); };
  template <class T>
  static constexpr bool IsPlain =
      std::same_as<T, engine::Value> || std::same_as<T, engine::Map> || std::same_as<T, engine::List>;
  template <class T>
  static constexpr bool IsMap = !IsPlain<T> && requires { typename T::mapped_type; };
  template <class T>
  static constexpr bool IsList =
      !IsPlain<T> && !IsMap<T> && !std::same_as<T, std::string> && requires { typename T::value_type; };

  template <class T>
  static engine::Value ToValue(T& field);
  template <class T>
  static void FromValue(const engine::Value& value, T& field);

  static std::string TextOf(const engine::Value& value);
  static engine::Value AllTexts(engine::Value value);
  static bool Truth(const engine::Value& value);
  static BigIntegerExtend BigNumber(const engine::Value& value);
  [[noreturn]] static void Fail(const engine::Value& value);
  /// Errors name the way to the field: "characters/1001/_l".
  template <class F>
  static void At(std::string_view key, F&& read) {
    try {
      read();
    } catch (const Error& error) {
      throw Error(std::string(key) + "/" + error.what());
    }
  }

  const engine::Map* stored;
  engine::Map written;
};

template <class T>
engine::Value StoredFields::ToValue(T& field) {
  if constexpr (IsPlain<T>) {
    return field;
  } else if constexpr (IsRecord<T>) {
    return Write(field);
  } else if constexpr (IsMap<T>) {
    engine::Map map;
    for (auto& [key, value] : field) map.set(TextOf(NJson::ToValue(key)), ToValue(value));
    return map;
  } else if constexpr (IsList<T>) {
    engine::List list;
    for (auto&& element : field) {
      if constexpr (std::same_as<typename T::value_type, bool>)
        list.emplace_back(bool(element));
      else
        list.push_back(ToValue(element));
    }
    return list;
  } else {
    return NJson::ToValue(field);
  }
}

template <class T>
void StoredFields::FromValue(const engine::Value& value, T& field) {
  if constexpr (std::same_as<T, engine::Value>) {
    field = value;
  } else if constexpr (IsRecord<T> || IsMap<T> || std::same_as<T, engine::Map>) {
    if (!value.isMap()) Fail(value);
    if constexpr (std::same_as<T, engine::Map>) {
      field = value.map();
    } else if constexpr (IsRecord<T>) {
      Read(value.map(), field);
    } else {
      field.clear();
      for (auto& [name, element] : value.map())
        At(name, [&] {
          typename T::key_type key{};
          FromValue(engine::Value(name), key);
          FromValue(element, field[key]);
        });
    }
  } else if constexpr (IsList<T> || std::same_as<T, engine::List>) {
    if (!value.isList()) Fail(value);
    field.clear();
    for (const engine::Value& stored : value.list()) {
      typename T::value_type element{};
      FromValue(stored, element);
      field.push_back(std::move(element));
    }
  } else if constexpr (std::same_as<T, bool>) {
    field = Truth(value);
  } else if constexpr (std::same_as<T, BigIntegerExtend>) {
    field = BigNumber(value);
  } else {
    if (!NJson::FromValue(value, field)) Fail(value);
  }
}
