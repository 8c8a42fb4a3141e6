#pragma once
// The guild's line in the ranking of guilds, from within a transaction.
#include <string>
#include <string_view>

#include "engine/cloud/Documents.h"

class GuildRecords;

struct GuildRankRecord {
  /// Both live branches share one ranking.
  static std::string Collection(std::string_view branch);
  /// Counts how far the members have come, and writes the line anew.
  static void Write(engine::cloud::Transaction& documents, const GuildRecords& guild);
};
