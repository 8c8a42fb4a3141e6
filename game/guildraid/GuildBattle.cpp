#include "game/guildraid/GuildBattle.h"

#include "game/core/time/TimeControl.h"

TABLE(GuildBattle)

const Excel::GuildBattle* Excel::GuildBattleDic::GetRaidInfoFromOpenTime(std::int64_t openTime) const {
  for (auto& row : Values())
    if (row.OpenDay == openTime) return &row;
  return nullptr;
}

const Excel::GuildBattle* Excel::GuildBattleDic::GetBeforSeasonRaidInfo() const {
  const GuildBattle* closed = nullptr;
  for (auto& row : Values()) {
    if (row.CloseDay >= TimeControl::Secs()) break;
    closed = &row;
  }
  return closed;
}
