#pragma once
// What the rivals whom nobody plays do together with the other members of a guild, once a day: a part of its missions,
// a point each for its box, and, where one of them leads, what the guild learns and its line in the ranking.
#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"

class GuildRecords;

struct RivalHelp {
  static void Day(engine::cloud::local::Records& records, const engine::cloud::local::ServerMoment& now,
                  GuildRecords& guild);
};
