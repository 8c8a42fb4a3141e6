/*
 * Answers which season of the guild raid applies at a moment, and turns a reward row into items.
 * The questions walk the rows in the order of the sheet and compare their days with a given time
 * or the present one; phase and order build on the current season. The rows returned belong to the
 * table, and null means that no season fits.
 */
#include "game/guildraid/GuildBattle.h"

#include <algorithm>

#include "game/core/time/TimeControl.h"

TABLE(GuildBattle)
TABLE(GuildBattleBanGroup)
TABLE(GuildBattleBossPassiveDesc)
TABLE(GuildBattleBossKillReward)
TABLE(GuildBattleWeeklyReward)

namespace Excel {
namespace {

/// The last row before the first one that lies ahead.
template <class Rows, class Test>
const GuildBattle* LastOf(const Rows& rows, Test isPast) {
  // Stays null when the first row already lies ahead. The rows must be sorted by day, as nothing
  // behind the first future row is seen.
  const GuildBattle* last = nullptr;
  for (const GuildBattle& row : rows) {
    if (!isPast(row)) break;
    last = &row;
  }
  return last;
}

}  // namespace

const GuildBattle* GuildBattleDic::GetCurrentRaidInfo(std::int64_t now) const {
  return LastOf(Values(), [=](auto& row) { return row.SelectDay <= now; });
}
const GuildBattle* GuildBattleDic::GetCurrentRaidInfo() const { return GetCurrentRaidInfo(TimeControl::Secs()); }

const GuildBattle* GuildBattleDic::GetNextSeasonRaidInfo() const {
  for (auto& row : Values())
    if (row.SelectDay > TimeControl::Secs()) return &row;
  // Count is asked first, since an empty table has no row before its end.
  return Count() ? &std::prev(end())->second : nullptr;
}

const GuildBattle* GuildBattleDic::GetBeforSeasonRaidInfo(std::int64_t now) const {
  // A season is not yet past in the very second of its CloseDay.
  return LastOf(Values(), [=](auto& row) { return row.CloseDay < now; });
}
const GuildBattle* GuildBattleDic::GetBeforSeasonRaidInfo() const {
  return GetBeforSeasonRaidInfo(TimeControl::Secs());
}

const GuildBattle* GuildBattleDic::GetRaidInfoFromOpenTime(std::int64_t openTime) const {
  for (auto& row : Values())
    if (row.OpenDay == openTime) return &row;
  return nullptr;
}

const GuildBattle* GuildBattleDic::GetShownRaidInfo() const {
  std::int64_t now = TimeControl::Secs();
  const GuildBattle* shown = nullptr;
  for (auto& row : Values()) {
    if (now < row.SelectDay) continue;
    shown = &row;
    // The first season still running wins, even if a later one has begun. Between two seasons the
    // loop passes over the one ahead and keeps the one that closed.
    if (now <= row.CloseDay) break;
  }
  return shown;
}

GuildRaidPhase GuildBattleDic::GetCurrentSchedule() const {
  const GuildBattle* season = GetCurrentRaidInfo();
  if (!season) return GuildRaidPhase::None;
  std::int64_t now = TimeControl::Secs();
  // With days 100, 200 and 300, second 199 is SelectDay, 200 is OpenDay and 300 is already
  // CloseDay, as in IsOpenAt.
  return now < season->OpenDay    ? GuildRaidPhase::SelectDay
         : now < season->CloseDay ? GuildRaidPhase::OpenDay
                                  : GuildRaidPhase::CloseDay;
}

int GuildBattleDic::GetCurrentOrder() const {
  const GuildBattle* season = GetCurrentRaidInfo();
  return season ? season->Order : 0;
}

std::vector<RewardItem> GuildBattleBossKillReward::Items() const {
  std::vector<RewardItem> items;
  // The shortest column sets the count: 3, 3 and 2 entries give two items.
  std::size_t count = std::min({BossKillRewardType.size(), BossKillRewardValue.size(), BossKillRewardCount.size()});
  for (std::size_t i = 0; i < count; i++)
    items.emplace_back(BossKillRewardType[i], BossKillRewardValue[i], BossKillRewardCount[i]);
  return items;
}

}  // namespace Excel
