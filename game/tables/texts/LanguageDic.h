#pragma once
// The texts of one language by their keys, and the words for stats.
#include <string>

#include "game/tables/heroes/Stats.h"
#include "game/tables/sheets/CustomDic.h"

class BigIntegerExtend;

namespace Excel {

class LanguageDic : public CustomDic<std::string, std::string> {
 public:
  static constexpr const char* PerStr = "%";

  /// The unit after a value of this stat. `isFlot` says whether the value is shown with a fraction.
  std::string GetStatusType(App::Enum::STATS stats, bool& isFlot) const;
  /// A value of this stat with its unit.
  std::string GetStatsString(App::Enum::STATS type, const BigIntegerExtend& value) const;

  /// The key of the name of a bonus on a stat; in collection screens some have a name of their own. Where there is
  /// none: nothing, or with viewErrorCode the names of target and stat.
  static std::string GetStatsName(App::Enum::STAT_TARGET target, App::Enum::STATS state, bool viewErrorCode);
  static std::string GetCollectionStatsName(App::Enum::STAT_TARGET target, App::Enum::STATS state, bool viewErrorCode);
};

}  // namespace Excel
