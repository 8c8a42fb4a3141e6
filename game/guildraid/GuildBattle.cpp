#include "game/guildraid/GuildBattle.h"

TABLE(GuildBattle)

const Excel::GuildBattle* Excel::GuildBattleDic::GetRaidInfoFromOpenTime(std::int64_t openTime) const {
  for (auto& row : Values())
    if (row.OpenDay == openTime) return &row;
  return nullptr;
}
