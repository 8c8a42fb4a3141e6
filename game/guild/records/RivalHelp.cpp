/*
 * Does a day's share of the rivals in one guild. Day counts those who are full members, closes the
 * missions' old day, and adds help to missions and box in proportion to that count. Where a rival
 * leads, it also spends the skill points and may write the guild's line in the ranking.
 */
#include "game/guild/records/RivalHelp.h"

#include <algorithm>
#include <numeric>

#include "game/account/cloud/LiveBranches.h"
#include "game/guild/GuildMission.h"
#include "game/guild/GuildTables.h"
#include "game/guild/box/GuildBoxRecords.h"
#include "game/guild/missions/GuildMissionRecords.h"
#include "game/guild/passives/GuildPassiveRecords.h"
#include "game/guild/ranking/GuildRankRecord.h"
#include "game/guild/records/GuildRecords.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/sheets/ServerTable.h"

using engine::cloud::local::Records;
using engine::cloud::local::ServerMoment;
using Guild = GuildControl;

namespace {

/// The cheapest steps first, those of what is new before others, as long as there are points.
void SpendPoints(Records& records, GuildRecords& guild, const Excel::GuildPassiveDic& table,
                 const Excel::SkillLvUpDic& prices) {
  GuildPassiveRecords passives(records, guild);
  struct Step {
    int price, level, id;
    auto operator<=>(const Step&) const = default;
  };
  auto next = [&] {
    // Stands for no step: its price is one above what the guild has. With 6 points it is 7, so a
    // step for 6 compares as smaller and wins, while one for 7 loses against id 0. Steps compare
    // by price, then level, then id.
    Step best{guild.Number(Guild::FIELD_SKILLPOINT) + 1, 0, 0};
    for (const Excel::GuildPassive& row : table.Values()) {
      int level = passives.LevelOf(row.ID);
      if (auto price = prices.GetCost(row, level)) best = std::min(best, Step{price->ToInt(), level, row.ID});
    }
    return best;
  };
  std::string master = guild.Fields()[Guild::FIELD_MASTER_NAME].text();
  // The search starts anew after each step, because the levels, and with them the prices, have
  // changed. A result of Learn that counts as true ends the spending.
  for (Step step = next(); step.id != 0; step = next())
    if (passives.Learn(step.id, step.level + 1, step.price, master)) return;
}

/// The rivals have the same guilds on both live servers, which share a ranking. Each stands there once, unless players
/// belong to it.
bool IsAtHome(const GuildRecords& guild) {
  if (!LiveBranches::Contains(guild.Branch())) return true;
  std::string name = guild.Fields()[Guild::FIELD_NAME].text();
  // The letters of "Moss" add up to 418, which is even, so it stands for the first live branch. An
  // odd sum belongs to the other. Both servers thus decide alike without asking each other.
  bool isEven = std::accumulate(name.begin(), name.end(), 0) % 2 == 0;
  return isEven == (guild.Branch() == LiveBranches::All.front());
}

}  // namespace

void RivalHelp::Day(Records& records, const ServerMoment& now, GuildRecords& guild) {
  auto helps = [](const GuildRecords::Entry& member) {
    return member.Membership == Guild::EMember && GuildRecords::IsRival(member.UID);
  };
  auto rivals = int(std::ranges::count_if(guild.Entries(), helps));
  if (!rivals) return;
  GuildAims aims(*ServerTable<Excel::GuildMissionDic>(now, "GuildMission"),
                 *ServerTable<Excel::GuildBaseDic>(now, "GuildBase"));
  GuildBoxes boxes(*ServerTable<Excel::GuildBoxDataDic>(now, "GuildBoxData"));
  GuildMissionRecords missions(records, guild, aims);
  // The old day must end before today's help is added, or that help would be counted with the day
  // before.
  missions.EndDay();
  missions.Help(rivals);
  GuildBoxRecords(records, guild, boxes, "").Help(rivals);
  if (!GuildRecords::IsRival(guild.Master())) return;
  SpendPoints(records, guild, *ServerTable<Excel::GuildPassiveDic>(now, "GuildPassive"),
              *ServerTable<Excel::SkillLvUpDic>(now, "SkillLvUp"));
  // With a player among the members the guild is no longer the same on both servers, so its line
  // is written wherever it is.
  if (rivals < guild.MemberCount() || IsAtHome(guild)) GuildRankRecord::Write(records, guild);
}
