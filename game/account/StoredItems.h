#pragma once
// Rewards as the cloud's documents hold them: a list of maps.
#include <string_view>
#include <vector>

#include "game/account/StoredFields.h"
#include "game/tables/RewardItem.h"

inline void StoreItems(StoredFields& stored, std::string_view key, std::vector<RewardItem>& items) {
  struct Item : RewardItem {
    void Fields(StoredFields& fields) {
      fields("count", count);
      fields.AsText("type", type);
      fields.AsText("value", value);
    }
  };
  std::vector<Item> all;
  for (const RewardItem& item : items) all.push_back({item});
  stored(key, all);
  items.assign(all.begin(), all.end());
}
