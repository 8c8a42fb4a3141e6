#pragma once
// Collections are stored as a map of records by the id of the item.
#include "game/account/StoredFields.h"

template <class Items>
engine::Map StoredItems(Items& items) {
  engine::Map all;
  for (auto& [id, item] : items) all.set(std::to_string(id), StoredFields::Write(item));
  return all;
}

/// Calls with the id and the map of each stored item. What is none raises StoredFields::Error.
template <class F>
void EachStoredItem(const engine::Map& stored, F&& take) {
  for (auto& [key, value] : stored) {
    int id = 0;
    if (!NJson::FromValue(engine::Value(key), id) || !value.isMap())
      throw StoredFields::Error("\"" + key + "\" does not hold an item");
    take(id, value.map());
  }
}
