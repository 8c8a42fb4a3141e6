#pragma once
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// A place in the team of a guild raid, from 1; the first also serves the touch hero.
struct GuildBattleCharPos {
  COLUMNS((int, idx), (int, SpawnPos), (int, MeleeType), (float, RangeBonus))
};
class GuildBattleCharPosDic : public CustomDic<int, GuildBattleCharPos> {};

}  // namespace Excel
