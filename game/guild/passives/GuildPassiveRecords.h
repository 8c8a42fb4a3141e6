#pragma once
// What a guild has learned, in the store, from within a transaction.
#include <string_view>

#include "engine/cloud/Documents.h"

class GuildRecords;

class GuildPassiveRecords {
 public:
  GuildPassiveRecords(engine::cloud::Transaction& documents, GuildRecords& guild);

  /// Levels by the numbers of the passives.
  const engine::Map& Learned() const { return learned; }
  int LevelOf(int passive) const;
  /// Raises a passive to `level` for skill points of the guild. Answers an outcome of FirebaseManager::DBResult.
  int Learn(int passive, int level, int price, std::string_view name);

 private:
  engine::cloud::Transaction& documents;
  GuildRecords& guild;
  std::string path;
  engine::Map learned;
};
