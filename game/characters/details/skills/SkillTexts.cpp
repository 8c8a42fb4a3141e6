/*
 * Fills the texts of skills with the numbers of a level. Value formats the strength with its unit,
 * while Description puts one number into the text of the row, chosen by the number of the skill.
 * Skills that IsActiveInPassive4 picks out take that number from a sheet of their own instead.
 * Nothing is stored between calls, so the same skill and level give the same text as long as
 * tables and language stay the same.
 */
#include "game/characters/details/skills/SkillTexts.h"

#include <algorithm>
#include <cmath>

#include "game/core/text/FormatText.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LocalizationUI.h"

using Excel::SheetList;

namespace {

/// Of a skill that nobody has learned yet: what its first level will do.
float Strength(const Excel::Active& skill, int level) {
  // Levels 0 and 1 give the same value. With a base of 1.5 and 0.1 for each level, level 3 gives
  // 1.5 + 0.1 * 2 = 1.7, and an attack rate of 2 makes it 3.4.
  float value = skill.SkillBasePercent + skill.Value_Level * float(std::max(level, 1) - 1);
  return skill.AtkRate() > 0 ? value * skill.AtkRate() : value;
}

/// To the even neighbour when it lies in the middle.
int Rounded(double value) { return int(std::nearbyint(value)); }

/// The buff that its last part brings; none without one.
const Excel::Buff* BuffOf(const Excel::Active& skill) {
  // The way goes from the group's event to a projectile and from there to its buff. A link that is
  // not found is passed over, so a later group without a buff does not erase an earlier one.
  const Excel::Buff* buff = nullptr;
  for (auto* group : skill.Group())
    if (auto* shot = SheetList::Inst->dic_Projectile->TryGetValue(group->KeyEvent))
      if (auto* brought = SheetList::Inst->dic_Buff->TryGetValue(shot->Buff_Par)) buff = brought;
  return buff;
}

/// What heroes do by themselves: which of its values stands in the text says the number of the skill.
std::string OwnDescription(const Excel::Active& skill, int level) {
  // MaxLevel is raised to at least 1 because std::clamp needs a lower bound that is not above the
  // upper one.
  std::string text = skill.Description;
  auto* row = SheetList::Inst->dic_ActiveinPassive->GetPassive3Sheet(skill.SkillNumber,
                                                                     std::clamp(level, 1, std::max(skill.MaxLevel, 1)));
  if (!row) return text;
  std::size_t index = 0;
  double times = 1;
  switch (row->SkillNumber) {
    case 1104:
    case 1105:
    case 1107:
      break;
    case 1102:
    case 1103:
    case 1108:
      index = 2;
      break;
    case 1101:
      // A fraction in the table that the text shows as a percentage: 0.25 becomes 25.
      index = 1, times = 100;
      break;
    default:
      return text;
  }
  // A row with too few values leaves the text as it is, its placeholder included.
  return index < row->Value.size() ? FormatText(text, Rounded(row->Value[index] * times)) : text;
}

}  // namespace

// The row picks the format. In case 1 the strength is a fraction, so 0.125 reads 12.5%; the others
// show it unscaled.
std::string SkillTexts::Value(const Excel::Active& skill, int level) {
  float value = Strength(skill, level);
  switch (skill.SkillValueCountText) {
    case 1:
      return FormatText("{0:F1}%", value * 100);
    case 2:
      return FormatText("{0:F2}{1}", value, LocalizationUI::GetUiText("UI_Character_024"));
    case 3:
      return FormatText("{0:F2}", value);
    case 4:
      return FormatText("{0:F0}{1}", value, LocalizationUI::GetUiText("UI_Character_025"));
    default:
      return {};
  }
}

std::string SkillTexts::Value(const Excel::Passive& skill, int level) {
  if (skill.Parameter.empty()) return {};
  float value = skill.Parameter[0];
  // The second parameter is the growth for each level after the first: 0.05 and 0.01 give 0.07 at
  // level 3, which a percent unit shows as 7.0.
  if (level > 1 && skill.Parameter.size() > 1) value += skill.Parameter[1] * float(level - 1);
  constexpr int firstOfTouchHero = 201, lastOfTouchHero = 206;
  bool isFloat;
  std::string unit = SheetList::Localization->GetStatusType(App::Enum::STATS(skill.Type), isFloat);
  // These types are scaled by 100 and keep two decimals whatever their unit is, so they must be
  // caught before the unit is compared.
  if (skill.Type >= firstOfTouchHero && skill.Type <= lastOfTouchHero)
    return FormatText("{0:F2}{1}", value * 100, unit);
  return unit == Excel::LanguageDic::PerStr ? FormatText("{0:F1}{1}", value * 100, unit)
                                            : FormatText("{0:F2}{1}", value, unit);
}

std::string SkillTexts::Description(const Excel::Active& skill, int level) {
  if (Excel::ActiveDic::IsActiveInPassive4(skill.ID)) return OwnDescription(skill, level);
  std::string text = skill.Description;
  // Levels gained after the first; a skill not learned yet reads like level 1.
  const int further = std::max(0, level - 1);
  switch (skill.SkillNumber) {
    case 5:
      // Only the growth is rounded, not the sum: -0.5 for each level gives -1.5 at level 4, which
      // rounds to -2, so 30 becomes 28.0.
      return FormatText(text, FormatNumber(float(skill.Cooltime + Rounded(skill.Cooltime_Lv * float(further))), "F1"));
    case 8: {
      auto* buff = BuffOf(skill);
      return FormatText(text,
                        FormatNumber(buff ? buff->Apply_Time + buff->Apply_Level_Time * float(level - 1) : 0.f, "F1"));
    }
    case 11:
    case 12:
    case 15:
    case 17:
    case 25:
    case 26:
    case 28:
      // With 0.5 more for each level, level 2 adds 0.5, which rounds to 0, and level 4 adds 1.5,
      // which rounds to 2.
      return FormatText(text,
                        skill.SkillActiveCount_MainChar + Rounded(skill.SkillActiveCount_MainChar_Lv * float(further)));
    case 14: {
      auto* buff = BuffOf(skill);
      return FormatText(text, buff ? Rounded((buff->Apply_Value + buff->Apply_Level * float(level - 1)) * 100) : 0);
    }
    case 16:
    case 29:
      return FormatText(
          text, skill.SkillActiveCount_MainChar_Hit + Rounded(skill.SkillActiveCount_MainChar_Hit_Lv * float(further)));
    // The percentage is made whole before it gets its decimal, so a rate of 0.126 reads 13.0.
    case 18:
      return FormatText(
          text, FormatNumber(
                    float(Rounded((skill.SkillCast_HPRate + skill.SkillCast_HPRate_Lv * float(further)) * 100)), "F1"));
    case 23:
      return FormatText(text, FormatNumber(Strength(skill, level), "F0"));
    case 24:
    case 27:
      return FormatText(text, FormatNumber(Strength(skill, level), "F1"));
    default:
      return text;
  }
}
