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
      : records(records), turn(turn), server(records, this->turn), since(turn.since) {}

  static constexpr std::int64_t Step = 6 * 3600;  ///< every phase begins with one
  /// Does what has become due since the last step. A new store begins with the season before the present one, so that
  /// whoever is new finds its results.
  void Go();

  // --- what follows from it, each in a transaction of its own ---
  /// The seasons that are due, by their orders, one after the other: the rivals choose, then each guild fights, then
  /// the season ends.
  void Season(const engine::Map& due);
  void Fight(const engine::Map& guild);
  void End(const engine::Map& season);

 private:
  std::vector<const Excel::GuildBattle*> Due() const;
  const Excel::GuildBattle& SeasonOf(std::int64_t order) const;
  void ChooseAreas(const Excel::GuildBattle& season);
  engine::List Wins(const Excel::GuildBattle& season, int area, const GuildRecords::Entry& rival) const;
  void Pay(const Excel::GuildBattle& season, const GuildRaidServer::Place& place);

  engine::cloud::local::Records& records;
  Turn turn;
  GuildRaidServer server;
  std::int64_t since;  // the last step
};
