/*
 * Works out what a hero's stat at a given place is worth and how much of it he lends. The place is
 * an index into one table, whose stat type selects both the final stat in Of and the matching
 * passive in PassiveBonus; Share multiplies the two. Results are computed afresh from the hero at
 * each call.
 */
#include "game/characters/team/season2/LentStats.h"

#include <algorithm>
#include <charconv>

#include "game/account/Account.h"
#include "game/battle/units/UnitKinds.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

using STATS = App::Enum::STATS;

namespace {

struct Place {
  const char *icon, *name;
  STATS passive;
};
// The row number is the place, the same index that the lists of lenders use, so changing the order
// changes what heroes already placed there lend.
constexpr std::array<Place, LentStats::places> all{{
    {"icon_ps_02", "UI_StatName_002", STATS::S2_ADDITIONAL_ATK},
    {"icon_ps_03", "UI_StatName_003", STATS::S2_ADDITIONAL_DEF},
    {"icon_ps_01", "UI_StatName_001", STATS::S2_ADDITIONAL_MAXHP},
    {"icon_ps_04", "UI_StatName_004", STATS::S2_ADDITIONAL_CRIT},
    {"icon_ps_05", "UI_StatName_005", STATS::S2_ADDITIONAL_CPOW},
}};
constexpr float usualShare = 0.1f;

/// The first one that he has learned counts; further ones add nothing.
float PassiveBonus(const Character& hero, STATS type) {
  for (auto& [id, level] : hero.passive) {
    int number = 0;
    // A key that does not begin with a number leaves 0 here, and the search goes on with that.
    std::from_chars(id.data(), id.data() + id.size(), number);
    auto* row = Excel::SheetList::Inst->dic_Passive->TryGetValue(number);
    if (!row || row->Type != int(type) || level < 1 || row->Parameter.size() < 2) continue;
    // Level 1 gives the first parameter alone. With 0.05 and 0.01, level 3 gives 0.05 + 0.01 * 2 =
    // 0.07.
    return row->Parameter[0] + row->Parameter[1] * float(level - 1);
  }
  return 0;
}

}  // namespace

bool LentStats::IsAPlaceWaiting() {
  if (!Account::isSetInst()) return false;
  const StringMapCharacter& roster = *Account::Inst->characters;
  // An empty place holds -1; a hero who stands nowhere has both positions below zero.
  return std::ranges::count(roster.GetS2_AbilityUnits(), -1) > 0 && std::ranges::any_of(roster.Data, [](auto& owned) {
           const Character& hero = *owned.second;
           return hero.PlayerSheet() && UNIT_TYPE(hero.PlayerSheet()->CharType) == UNIT_TYPE::Normal &&
                  hero.pos_s2_bat < 0 && hero.pos_s2_abi < 0;
         });
}

const char* LentStats::Icon(std::size_t place) { return place < places ? all[place].icon : ""; }
std::string LentStats::Name(std::size_t place) {
  return place < places ? LocalizationUI::GetUiText(all[place].name) : "";
}

std::string LentStats::Value::Text() const {
  // A fraction of 0.125 reads "12.50%".
  return isFraction ? FormatText("{0:F2}%", fraction * 100) : big.ToDisplay();
}
LentStats::Value operator+(const LentStats::Value& a, const LentStats::Value& b) {
  // The kind comes from the left side, so both values have to belong to the same place.
  return {a.big + b.big, a.fraction + b.fraction, a.isFraction};
}

LentStats::Value LentStats::Of(const Character& hero, std::size_t place) {
  // Without a record, or beyond the last place, the result is a plain zero.
  if (!hero.Tag || place >= places) return {};
  const AppDataPc& record = *hero.Tag;
  switch (all[place].passive) {
    case STATS::S2_ADDITIONAL_ATK:
      return {record.Final_ATK()};
    case STATS::S2_ADDITIONAL_DEF:
      return {record.Final_Def()};
    case STATS::S2_ADDITIONAL_MAXHP:
      return {record.Final_MaxHp()};
    case STATS::S2_ADDITIONAL_CRIT:
      return {0, record.Final_Crit(), true};
    default:
      return {0, record.Final_CPOW(), true};
  }
}

LentStats::Value LentStats::Share(const Character& hero, std::size_t place) {
  Value own = Of(hero, place);
  if (place >= places) return own;
  BigIntegerExtend bonus = PassiveBonus(hero, all[place].passive);
  // A stat of 5000 with a bonus of 0.07 lends 5000 * 0.17 = 850. Both parts are multiplied, as the
  // one not in use is zero.
  return {own.big * (BigIntegerExtend(usualShare) + bonus), own.fraction * (bonus.ToFloat() + usualShare),
          own.isFraction};
}
