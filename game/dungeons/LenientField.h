#pragma once
#include "game/account/StoredFields.h"
#include "game/core/GameManager.h"

/// A field of the dungeons whose numbers count as 0 when they cannot be read. A list must still be a list, and a map a
/// map.
template <class T>
void LenientField(StoredFields& stored, std::string_view key, T& field) {
  if (!stored.IsReading()) return stored(key, field);
  if constexpr (requires { typename T::mapped_type; }) {
    engine::Map values;
    stored(key, values);
    for (auto& [name, value] : values) field[name] = GameManager::GetParse_Int(value);
  } else if constexpr (requires { typename T::value_type; }) {
    engine::List values;
    stored(key, values);
    for (auto& value : values) field.push_back(GameManager::GetParse_Int(value));
  } else {
    engine::Value value = field;
    stored(key, value);
    field = T(GameManager::GetParse_Long(value));
  }
}
