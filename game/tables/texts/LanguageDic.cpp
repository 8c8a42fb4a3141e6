/*
 * Finds the words for stats: the key of a bonus's name, the unit after a value, and the value
 * written out with that unit. The name keys come from a fixed table and need no loaded language.
 * Units other than the percent sign are texts of the language, so they can be missing, and then
 * the value stands alone.
 */
#include "game/tables/texts/LanguageDic.h"

#include "game/core/numbers/BigIntegerExtend.h"
#include "game/core/text/FormatText.h"

namespace Excel {
namespace {

using App::Enum::STAT_TARGET;
using App::Enum::STATS;

// A stat with its names, one column for each target in the order listed in StatKey. Columns left
// out are empty and count as no name.
struct StatNames {
  STATS stat;
  std::string_view names[5];
};
constexpr StatNames statNames[] = {
#define STAT_NAME(stat, ...) {STATS::stat, {__VA_ARGS__}},
#include "game/tables/heroes/StatNames.inc"
};

/// Empty when there is no name.
std::string StatKey(STAT_TARGET target, STATS stat, bool collection) {
  // The place of a target here is its column in StatNames, so the two must change together.
  constexpr STAT_TARGET order[] = {STAT_TARGET::UNIT, STAT_TARGET::GROUP, STAT_TARGET::PRICE, STAT_TARGET::Account,
                                   STAT_TARGET::TOUCHATTACK};
  auto column = std::find(std::begin(order), std::end(order), target) - std::begin(order);
  auto row = std::find_if(std::begin(statNames), std::end(statNames), [&](auto& names) { return names.stat == stat; });
  // Must come before the access below: a target outside the list would reach past the five names.
  if (column == std::size(order) || row == std::end(statNames)) return {};
  std::string_view name = row->names[column];
  // Before the slash is the usual name, after it the one for collections. "001/C001" gives
  // UI_StatName_001 and COLLECTION_UI_StatName_001; a name without a slash serves both.
  if (auto slash = name.find('/'); slash != name.npos)
    name = collection ? name.substr(slash + 1) : name.substr(0, slash);
  if (name.empty() || name == "-") return {};
  if (name[0] >= '0' && name[0] <= '9') return "UI_StatName_" + std::string(name);
  // The length keeps whole keys that begin with C, such as CostumeGoldPumpText, from being cut.
  if (name.size() == 4 && name[0] == 'C') return "COLLECTION_UI_StatName_" + std::string(name.substr(1));
  return std::string(name);
}

}  // namespace

std::string LanguageDic::GetStatsName(STAT_TARGET target, STATS state, bool viewErrorCode) {
  std::string key = StatKey(target, state, false);
  return key.empty() && viewErrorCode ? NameOf(target) + "-" + NameOf(state) : key;
}

std::string LanguageDic::GetCollectionStatsName(STAT_TARGET target, STATS state, bool viewErrorCode) {
  std::string key = StatKey(target, state, true);
  // Joined without the hyphen that GetStatsName puts between the two.
  return key.empty() && viewErrorCode ? NameOf(target) + NameOf(state) : key;
}

std::string LanguageDic::GetStatusType(STATS stats, bool& isFlot) const {
  struct Range {
    int first, last;
  };
  constexpr Range percent[] = {{1, 12},    {14, 14},   {22, 23},   {27, 36},   {38, 38},   {40, 41},   {43, 47},
                               {49, 49},   {51, 53},   {101, 112}, {115, 120}, {124, 124}, {133, 134}, {136, 138},
                               {201, 206}, {215, 219}, {301, 308}, {353, 355}, {950, 950}};
  constexpr Range wholePercent[] = {{54, 56}, {211, 212}};
  constexpr int seconds[] = {13, 15, 39, 42, 113, 114, 121, 125, 126, 132, 352};
  int kind = int(stats);
  auto in = [kind](auto& ranges) {
    return std::any_of(std::begin(ranges), std::end(ranges),
                       [&](Range r) { return kind >= r.first && kind <= r.last; });
  };
  // Stats in the first list are percentages with a fraction; those in wholePercent get the same
  // sign, but leave isFlot false.
  isFlot = in(percent);
  if (isFlot || in(wholePercent)) return PerStr;

  const char* key = std::find(std::begin(seconds), std::end(seconds), kind) != std::end(seconds) ? "UI_Character_024"
                    : kind == 21 || kind == 351                                                  ? "UI_StatName_063"
                    : kind == 122                                                                ? "TribeText_100"
                                                                                                 : "";
  const std::string* unit = TryGetValue(key);
  // Compared as text, not by address. Seconds count as fractional only when the language has a
  // word for them.
  isFlot = unit && key == std::string_view("UI_Character_024");
  return unit ? *unit : std::string();
}

std::string LanguageDic::GetStatsString(STATS type, const BigIntegerExtend& value) const {
  bool isFlot;
  std::string unit = GetStatusType(type, isFlot);
  // One digit always stays behind the point, unlike the general form below, which drops zeros.
  auto oneDecimal = [&](const BigIntegerExtend& shown) { return FormatText("{0:F1}{1}", shown.ToFloat(), unit); };
  switch (type) {
    case STATS::CRIT:
    case STATS::HIT:
    case STATS::DOD:
    case STATS::ATTSPEED:
      return oneDecimal(value * 100);
    case STATS::LEVEL_UP:
    case STATS::LEVEL_DOWN:
    case STATS::TRANSCENDENCE_LV_UP:
      // Levels are written in full and without a unit.
      return value.ToOriginString(true);
    case STATS::Breaktime:
    case STATS::AC_SECOND_SKILLCOLLTIME_DECREASE:
      return oneDecimal(value);
    default: {
      // Percentages are kept as fractions: 0.5 becomes 50 and is shown as 50%, while 12 becomes
      // 1200 and is shortened to 1.2a%.
      const BigIntegerExtend shown = unit == PerStr ? value * 100 : value;
      bool hasLetter = shown >= 1000;  // and no more than two digits behind the point
      return unit == PerStr && !hasLetter ? FormatText("{0:0.##}{1}", shown.ToFloat(), unit)
                                          : FormatText("{0}{1}", shown.ToDisplay(), unit);
    }
  }
}

}  // namespace Excel
