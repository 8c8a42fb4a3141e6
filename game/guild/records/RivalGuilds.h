#pragma once
// The guilds of the rivals whom nobody plays, and what these do in any guild. The operators name them once
// (content/cloud/guilds.json, and "tribeName" in rivals.json); from then on who belongs where stands in the documents
// of the guilds, as for players. All of it runs on the store's thread.
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/ServerWork.h"
#include "engine/value/Value.h"

class RivalGuilds {
 public:
  /// Their rows as a ranking of these branches shows them: each with the name and the flag of his present guild.
  static engine::List Rows(engine::cloud::local::Records& records, const std::vector<std::string_view>& branches);
  /// A number of his own, by which a rival is always as busy and as eager, and always has the same heroes. Those of two
  /// rivals have nothing in common, whatever it is divided by.
  static std::size_t HabitOf(std::string_view account);

  RivalGuilds(engine::cloud::local::Records& records, const engine::cloud::local::ServerWork::Turn& turn);
  /// What they do once a day: they look into their guilds, let in whoever waits, and look for one. Each guild has its
  /// day in a transaction of its own.
  void Day();
  /// `seeker`: the id of a rival who looks for a guild and has chosen this one, or empty.
  void DayOf(std::string_view branch, std::string_view guild, std::string_view seeker);

 private:
  struct Rival {
    engine::Map row;
    std::string id;  ///< in the documents of guilds
    bool isFree = true;
    int Wave() const;
    engine::Map Entry(int membership, std::int64_t now) const;
  };
  void Found(std::string_view branch);
  void Visit(class GuildRecords& guild);
  Rival* SeekerFor(const GuildRecords& guild);
  void Join(GuildRecords& guild, const Rival& rival);
  std::vector<Rival*> Candidates(const GuildRecords& guild);

  engine::cloud::local::Records& records;
  const engine::cloud::local::ServerWork::Turn& turn;
  std::vector<Rival> rivals;
};
