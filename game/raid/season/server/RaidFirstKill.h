#pragma once
// The server's side of a season's first kill: who was the first in the world to kill the last boss, the news of it, and
// his prize. All of it runs on the store's thread.
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"

class CurrentUserRaidData;
namespace Excel {
struct BossRaidMain;
}

class RaidFirstKill {
 public:
  RaidFirstKill(engine::cloud::local::Records& records, const engine::cloud::local::ServerMoment& moment,
                std::string_view branch)
      : records(records), moment(moment), branch(branch) {}

  /// When this player was the first to kill the season's last boss; 0: he was not. `hasKilled`: he has killed him, and
  /// is the first unless there is one.
  std::int64_t TimeOf(const Excel::BossRaidMain& season, const CurrentUserRaidData& player, bool hasKilled) const;

  /// Sends the prize of a killer who has not had his: what his wheel showed last, or what is drawn for who never
  /// turned it.
  void SendPrizes(std::string_view killer) const;
  /// The same for all who killed before `moment`.
  void SendPrizesBefore(std::int64_t moment) const;
  /// The same, but each in a transaction of its own: a killer writes his news, too, and may hold them.
  void OwePrizesBefore(std::int64_t moment) const;
  /// When the wheel of the next killer closes for good; 0: nobody is waiting for a prize.
  std::int64_t NextDeadline() const;

 private:
  std::string Collection() const;
  std::string News() const;
  void Announce(const CurrentUserRaidData& killer) const;
  void SendPrize(const std::string& season, const engine::Map& kill) const;

  engine::cloud::local::Records& records;
  const engine::cloud::local::ServerMoment& moment;
  std::string branch;
};
