#pragma once
// What the server does by itself for the guild raid: rivals choose areas for the guilds that they lead, and win there;
// at a season's end the places are written down, paid and told. All of it runs on the store's thread.
#include <string>
#include <vector>

#include "engine/cloud/local/ServerWork.h"
#include "game/guild/records/GuildRecords.h"
#include "game/guildraid/server/GuildRaidServer.h"

class GuildRaidSeasons {
 public:
  using Turn = engine::cloud::local::ServerWork::Turn;
  GuildRaidSeasons(engine::cloud::local::Records& records, const Turn& turn)
      : records(records), turn(turn), server(records, turn) {}

  static constexpr std::int64_t Step = 6 * 3600;  ///< every phase begins with one
  /// Does what has become due since the last step. A new store begins with the season before the present one, so that
  /// whoever is new finds its results.
  void Go();

 private:
  std::vector<const Excel::GuildBattle*> Due() const;
  void ChooseAreas(const Excel::GuildBattle& season);
  void Fight(const Excel::GuildBattle& season);
  engine::List Wins(const Excel::GuildBattle& season, int area, const GuildRecords::Entry& rival) const;
  void End(const Excel::GuildBattle& season);
  void Pay(const Excel::GuildBattle& season, const GuildRaidServer::Place& place);

  engine::cloud::local::Records& records;
  const Turn& turn;
  GuildRaidServer server;
  std::int64_t since = 0;  // the last step
};
