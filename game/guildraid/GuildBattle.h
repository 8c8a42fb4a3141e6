#pragma once
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// A season of the guild raid. Its days are seconds since 1970.
struct GuildBattle {
  COLUMNS((int, idx), (int, Order), (std::int64_t, SelectDay), (std::int64_t, OpenDay), (std::int64_t, CloseDay),
          (std::vector<int>, AreaIdx), (int, BanGroup), (float, OverRatedCount), (int, OverRatedMin))
};

class GuildBattleDic : public CustomDic<int, GuildBattle> {
 public:
  const GuildBattle* GetBeforSeasonRaidInfo() const;  ///< the last season that has closed, or none
  const GuildBattle* GetRaidInfoFromOpenTime(std::int64_t openTime) const;  ///< none when no season opens then
};

}  // namespace Excel
