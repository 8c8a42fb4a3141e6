/*
 * Fills one summary of what a land's accessories give against one tab's opponents: their pictures,
 * then the attack and defence bonus. AccessoryBonusText turns the stored fractions into
 * percentages, and the accessory rows use it as well.
 */
#include "game/characters/details/accessories/Item_Accessory.h"

#include "game/account/Account.h"
#include "game/characters/collections/bonuses/AccessoryControl.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Accessories.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(Item_Accessory);

using Excel::SheetList;

std::string AccessoryBonusText(int statType, const BigIntegerExtend& value, bool isSigned) {
  // Values are fractions: 0.25 becomes 25 and, with isSigned, shows as "+25%". Defence keeps two
  // decimals, so 0.1234 shows as 12.34%. If percent.isSigned() is false, defence shows a plain 0%
  // without a plus.
  BigIntegerExtend percent = value * 100;
  std::string sign = isSigned ? "+" : "";
  if (statType == AccessoryControl::AccStatType_Atk) return sign + FormatText("{0}%", percent.ToDisplay());
  if (statType != AccessoryControl::AccStatType_Def) return {};
  return percent.isSigned() ? sign + FormatText("{0:F2}%", percent.ToFloat()) : FormatText("{0}%", 0);
}

void Item_Accessory::SetData(int areaGroup, const Excel::AccessoryTab& tab) {
  // This tab has no heroes to look up and gets a single common picture instead.
  constexpr int raidMonsters = 6;
  MyExtensions::SetNewImg(*RegionSprite, tab.TabAtlasName, tab.TabIcon);
  std::size_t next = 0;
  auto show = [&](const char* atlas, const std::string& picture) {
    // Heroes beyond the number of picture places are left out.
    if (next == CharacterPotos.size()) return;
    CharacterPotos[next]->node().setActive(true);
    MyExtensions::SetNewImg(*CharacterPotos[next++], atlas, picture);
  };
  if (tab.TabID == raidMonsters)
    show("Atlas/Common", "Icon_TopMain_RaidHunt");
  else
    for (auto& hero : SheetList::Inst->dic_Character->Values())
      if (hero.Areagroup == tab.TabID) show("Atlas/Portrait01/Face01", hero.CharacterIcon_s);
  // Places left over from an earlier call are hidden before the grid is laid out again.
  for (; next < CharacterPotos.size(); next++) CharacterPotos[next]->node().setActive(false);
  CharGrid->reposition();

  AccessoryControl& accessories = *Account::Inst->Accessory;
  StateLabel1->setText(
      AccessoryBonusText(AccessoryControl::AccStatType_Atk, accessories.GetAttackBuffVal(areaGroup, tab.TabID), true));
  StateLabel2->setText(
      AccessoryBonusText(AccessoryControl::AccStatType_Def, accessories.GetDefenceBuffVal(areaGroup, tab.TabID), true));
}
