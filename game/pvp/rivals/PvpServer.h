#pragma once
// The arena's part of the ranking server inside the local cloud: who has how many points in a season, and the fights of
// the players. All of it runs on the store's thread.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"
#include "game/hud/ranking/Standings.h"
#include "game/pvp/PvpRecords.h"
#include "game/pvp/PvpSeason.h"
#include "game/pvp/rivals/RivalTeams.h"

class PvpServer {
 public:
  PvpServer(engine::cloud::local::Records& records, const engine::cloud::local::ServerMoment& moment,
            std::string_view branch);

  /// The one that has this key; raises an error for a number that is no season's.
  PvpSeason Season(std::int64_t key) const;
  bool IsOver(const PvpSeason& season) const { return season.End() <= moment.time; }

  struct Entry {
    PvPGetServerData record;  ///< with his place
    bool isRival = false;
    const RivalTeams::Team* team = nullptr;  ///< of a rival: his snapshot is unpacked only for whoever wants it
  };
  /// Everybody, as it is now or was when the season ended. Equal points go to the stronger team.
  Standings<Entry> Ranking(const PvpSeason& season) const;
  /// The same for one who looks: each rival has the team that suits his place and the strength of that player. Without
  /// `teamAttack` it is what the server has heard last.
  Standings<Entry> RankingFor(const PvpSeason& season, std::string_view account, std::string teamAttack = {}) const;
  /// A row of it with all that others may see.
  static PvPGetServerData Whole(const Entry& entry);

  struct Start {
    std::int64_t place = 0, points = 0;
  };
  /// Where somebody begins whose team is so strong: a dozen places below what it is worth. So whoever is offered to him
  /// first is weaker, and nobody who comes late in the week has to pass all those whom he would beat in his sleep.
  Start StartOf(const Standings<Entry>& ranking, const std::string& teamAttack) const;

  /// A player's row of a season, and below it his fights.
  std::string RecordPath(const PvpSeason& season, std::string_view account) const;
  std::optional<PvPGetServerData> Record(const PvpSeason& season, std::string_view account) const;

 private:
  std::int64_t PointsAtFirst() const;

  engine::cloud::local::Records& records;
  const engine::cloud::local::ServerMoment& moment;
  std::string branch;
  RivalTeams teams;
};
