/*
 * Puts a guild's passive bonus into words: its name, and its value with the unit of its stat.
 * Value and Rounded both take the unit from Unit, which also reports whether the stat has
 * decimals; percents are stored as fractions and multiplied by 100 here.
 */
#include "game/guild/passives/GuildBonusText.h"

#include <cmath>

#include "game/core/text/FormatText.h"
#include "game/guild/GuildTables.h"
#include "game/tables/heroes/Stats.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LocalizationUI.h"

using App::Enum::STAT_TARGET;
using App::Enum::STATS;

namespace {

/// Of boxes there may be a single one, for which many languages have another word.
std::string Unit(const Excel::GuildPassive& passive, float value, bool& hasDecimals) {
  constexpr int boxes = 122;
  auto& texts = Excel::SheetList::Localization;
  // Without loaded texts the unit is empty and hasDecimals keeps the caller's false.
  std::string unit = texts ? texts->GetStatusType(STATS(passive.Type), hasDecimals) : std::string();
  return passive.Type == boxes && value == 1 ? LocalizationUI::GetUiText("TribeText_100_One") : unit;
}

}  // namespace

std::string GuildBonusText::Name(const Excel::GuildPassive& passive) {
  return LocalizationUI::GetUiText(
      Excel::LanguageDic::GetStatsName(STAT_TARGET(passive.Target), STATS(passive.Type), true));
}

std::string GuildBonusText::Value(const Excel::GuildPassive& passive, float value) {
  bool hasDecimals = false;
  std::string unit = Unit(passive, value, hasDecimals);
  if (unit == "%") value *= 100;
  // A fraction of 0.075 becomes 7.5: "7.50%" with decimals, "7%" without, as int() cuts off.
  return hasDecimals ? FormatText("{0:F2}{1}", value, unit) : FormatText("{0}{1}", int(value), unit);
}

std::string GuildBonusText::Rounded(const Excel::GuildPassive& passive, float value) {
  bool hasDecimals = false;
  std::string unit = Unit(passive, value, hasDecimals);
  // nearbyint follows the current rounding mode, by default to even: 0.125 gives "+12%", 0.375
  // "+38%". Other units keep their value unrounded.
  return FormatText("+{0}{1}", unit == "%" ? std::nearbyint(value * 100) : value, unit);
}
