// Rewards, boxes, stones, costumes and accessories that show or give nothing.
#include "game/tables/Boxes.h"
#include "game/tables/Coupons.h"
#include "game/tables/heroes/Accessories.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/stages/AttackTypes.h"
#include "tools/sheetpack/Checks.h"

using sheetpack::HasFile;
using sheetpack::HasPicture;

/// A price or a prize would stand there without its picture.
CHECK(currenciesHaveTheirLooks) {
  // REWARD expands to nothing and CURRENCY to its value with a comma, so the included list becomes
  // the numbers this loop runs over. A currency added there is checked without a change here.
  for (int currency : {
#define REWARD(name, value)
#define CURRENCY(name, value) value,
#include "game/tables/RewardTypes.inc"
       })
    if (!sheets.dic_rewards->ContainsKey(currency))
      refuse("rewards", "", "idx", fmt::format("the currency {} has no row", currency));
}

CHECK(goodsAreShown) {
  // Looks up a picture by atlas and name. The column is only for the report, and names the cell
  // with the picture rather than the one with the atlas.
  auto shown = [&](const char* sheet, int id, const char* column, std::string_view atlas, std::string_view name) {
    if (!HasPicture(atlas, name)) refuse(sheet, id, column, fmt::format("there is no picture {}/{}", atlas, name));
  };
  for (auto& [id, row] : *sheets.dic_rewards) {
    shown("rewards", id, "icon", row.iconPath, row.icon);
    // The three lists share one index. If their lengths differ, the row is refused once and its
    // pictures are not looked up, as the loop would read past the end of a shorter list.
    if (row.OverIconPath.size() != row.OverNum.size() || row.OverIcon.size() != row.OverNum.size())
      refuse("rewards", id, "OverNum", "needs an entry of OverIconPath and OverIcon for each amount");
    else
      for (std::size_t i = 0; i < row.OverNum.size(); i++)
        shown("rewards", id, "OverIcon", row.OverIconPath[i], row.OverIcon[i]);
  }
  for (auto& [id, row] : *sheets.dic_AttackTypeUI) {
    // Both icons of a row come from the same atlas.
    shown("AttackTypeUI", id, "icon", row.Atlas, row.icon);
    shown("AttackTypeUI", id, "BossIcon", row.Atlas, row.BossIcon);
  }
  for (auto& [id, row] : *sheets.dic_Stone) {
    shown("Stone", id, "Stone_Icon", row.Atlas_Name, row.Stone_Icon);
    // A ResultID of 0 names no stone and is allowed.
    if (row.ResultID && !sheets.dic_Stone->ContainsKey(row.ResultID))
      refuse("Stone", id, "ResultID", fmt::format("there is no stone {}", row.ResultID));
  }
  for (auto& [id, row] : *sheets.dic_AccessoryTab) {
    shown("AccessoryTab", id, "TabIcon", row.TabAtlasName, row.TabIcon);
    shown("AccessoryTab", id, "AreaGroupImeage", "", row.AreaGroupImeage);
  }
  for (auto& [id, row] : *sheets.dic_AccessoryList)
    shown("AccessoryList", id, "AcceIcon", row.AcceAtlasName, row.AcceIcon);
  for (auto& [id, row] : *sheets.dic_AccessoryCost) shown("AccessoryCost", id, "icon", row.iconPath, row.icon);
  for (auto& [id, row] : *sheets.dic_Costume) {
    shown("Costume", id, "CharacterIcon", row.CharacterIcon_Atlas, row.CharacterIcon);
    shown("Costume", id, "Sale_Img", row.Sale_Img_Path, row.Sale_Img);
  }
}

CHECK(goodsBelongToSomebody) {
  for (auto& [id, row] : *sheets.dic_Costume)
    if (!sheets.dic_Character->ContainsKey(row.Character))
      refuse("Costume", id, "Character", fmt::format("there is no character {}", row.Character));
  // A conversion joins a weapon and a stone. Both ends are tested, so a row with two wrong ids is
  // refused twice.
  for (auto& [id, row] : *sheets.dic_StoneConvert) {
    if (!sheets.dic_Arms->ContainsKey(row.ArmsID)) refuse("StoneConvert", id, "ArmsID", "there is no such weapon");
    if (!sheets.dic_Stone->ContainsKey(row.StoneID)) refuse("StoneConvert", id, "StoneID", "there is no such stone");
  }
  for (auto& [id, row] : *sheets.dic_AccessoryList) {
    if (!sheets.dic_AccessoryCost->ContainsKey(row.ReinforceCostValue))
      refuse("AccessoryList", id, "ReinforceCostValue", "there is no such material");
    // Spare values do no harm and pass: three counts need at least three values.
    if (row.StatUpgrade_Value.size() < row.StatUpgrade_Count.size())
      refuse("AccessoryList", id, "StatUpgrade_Value", "needs an entry for each band");
    // Without a row of its own a level succeeds once in twenty times, and nobody would see why.
    for (int level = 0; level < row.MaxLevel; level++)
      if (std::ranges::none_of(sheets.dic_AccessoryReinforceRatio->Values(), [&](auto& band) {
            // The lower bound belongs to the band, the upper one does not. Bands from 0 to 5 and
            // from 5 to 10 cover the levels 0 to 9, and level 5 falls into the second. For a
            // MaxLevel of 10 that is enough, since the loop asks for levels below MaxLevel only.
            return band.ReinforceRatioGroupID == row.ReinforceRatioGroupID &&
                   band.ReinforceRatioMinusMinValue <= level && level < band.ReinforceRatioMinusMaxValue;
          })) {
        refuse("AccessoryList", id, "ReinforceRatioGroupID",
               fmt::format("AccessoryReinforceRatio has no chance for level {}", level));
        // Names only the first level without a band. A wrong group would otherwise fill the report
        // with a line for each level.
        break;
      }
  }
  for (auto& [id, row] : *sheets.dic_AccessoryReinforceRatio)
    if (row.contains <= 0) refuse("AccessoryReinforceRatio", id, "contains", "0 takes the material and gives nothing");
  for (auto& [id, row] : *sheets.dic_BossRandomBox) {
    // The box names a group, not a single row, so an empty list is what shows a wrong id.
    if (sheets.dic_BossRandomBoxGroup->GetList(row.BoxGroupID).empty())
      refuse("BossRandomBox", id, "BoxGroupID", "BossRandomBoxGroup has no such group");
    // The sheet holds the path without its ending, so .xml is added here and must not be written
    // in the cell.
    if (!HasFile(row.BoxImgPath + ".xml")) refuse("BossRandomBox", id, "BoxImgPath", "there is no such template");
  }
  // Holds the time of the row before, in the order in which the table yields its rows. It begins
  // with 0, so the first time must be above 0. Equal times are refused as well: of 10, 30 and 30
  // the third fails.
  int spent = 0;
  for (auto& [id, row] : *sheets.dic_FieldSupplyBox) {
    if (!HasFile(row.BoxImage + ".xml")) refuse("FieldSupplyBox", id, "BoxImage", "there is no such template");
    if (row.SpendTime <= spent) refuse("FieldSupplyBox", id, "SpendTime", "must ascend: this row never counts");
    spent = row.SpendTime;
  }
  // Refuses each row whatever it holds, so the sheet passes only when it is empty.
  for (int id : sheets.dic_Coupon->Keys())
    refuse("Coupon", id, "Coupon_Code", "every player downloads this sheet and could read the code");
}
