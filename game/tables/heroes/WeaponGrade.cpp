/*
 * Names weapon grades and looks up their colours under keys built from those names, so renaming
 * one here also changes the key that is searched.
 */
#include "game/tables/heroes/WeaponGrade.h"

#include <fmt/format.h>

#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"

std::string_view NameOf(App::Enum::WEAPON_GRADE grade) {
  switch (grade) {
    using enum App::Enum::WEAPON_GRADE;
    case Normal:
      return "Normal";
    case High:
      return "High";
    case Rare:
      return "Rare";
    case Hero:
      return "Hero";
    case Legend:
      return "Legend";
    case Holy:
      return "Holy";
    case Mythic:
      return "Mythic";
    case Collectibles:
      return "Collectibles";
  }
  // The cast from int lets any number through; 8, for example, ends here.
  return {};
}

bool TakeGradeColor(int grade, std::string_view part, engine::Color& color) {
  std::string_view name = NameOf(App::Enum::WEAPON_GRADE(grade));
  // Grade 4 with "BgColor" asks for Weapon_Hero_BgColor; without a name nothing is looked up.
  return !name.empty() &&
         Excel::SheetList::Inst->dic_CONST_STRING->TryParseHtmlString(fmt::format("Weapon_{}_{}", name, part), color);
}
