#pragma once
// Who the player can own and field, and what it costs to raise them.
#include "game/core/Icon.h"
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

class Character;

namespace Excel {

/// A hero, the touch-controlled hero or the barricade. HP_inc, ATT_inc and DEF_inc are factors for each level.
struct Character {
  COLUMNS((int, ID), (LocalizeString, Name), (int, Order), (int, CharType), (int, UnitType), (int, AttackType),
          (float, Height), (float, Width), (std::string, CharacterIcon), (std::string, CharacterIcon_m),
          (std::string, CharacterIcon_s), (std::string, CharacterBackgroundImage), (std::string, Union_img),
          (int, Areagroup), (int, Air_Ground), (int, Type1), (int, Type2), (int, Ani),
          (std::vector<int>, DamagedEffect), (int, Pos), (float, HP), (float, ATK), (float, DEF), (float, CRIT),
          (float, CPOW), (float, HIT), (float, DOD), (float, ATTSPEED), (float, MOVSPD), (float, HP_inc),
          (float, HP_recover), (float, ATT_inc), (float, DEF_inc), (float, break_rate), (float, break_rate_inc),
          (float, break_time), (float, break_time_inc), (float, Max_ATTSPEED), (float, Max_ATTSPEED_S2),
          (float, Max_MOVSPD), (float, Min_ATTSPEED), (float, Min_MOVSPD), (int, MineSkill), (int, RageSkill),
          (std::vector<int>, skill), (std::vector<int>, SkillSeq), (std::vector<int>, SkillSeq_S2),
          (std::vector<int>, MeleeSkillSeq), (int, DefaultArmsID), (float, weapon_Scale), (int, isSale),
          (std::string, Sale_Img_Path), (std::string, Sale_Img), (std::string, IngameFaceTexture),
          (std::string, DungeonCharImagePath), (int, Price_Cash), (int, Dead_Sound), (LocalizeString, UI_Dialogue1),
          (LocalizeString, UI_Dialogue2), (LocalizeString, UI_Dialogue3), (LocalizeString, UI_SaleCondition),
          (LocalizeString, Char_Story), (LocalizeString, Char_Concept), (LocalizeString, Char_InitTalk),
          (LocalizeString, Char_DeadTalk), (LocalizeString, Char_ReviveTalk), (LocalizeString, Char_SkinTalk),
          (std::string, Skin), (std::string, Projectile_Base), (int, DefaultCostume), (float, TouchSkill_Gauge),
          (float, RevivalTimeRatio), (LocalizeString, RefundLocalizeTitle), (LocalizeString, RefundLocalizeBody))

  BigIntegerExtend HPAmount, ATKAmount, DEFAmount;  ///< HP, ATK and DEF as what stats count in
};
inline Icon IconOf(const Character& row) { return {row.Sale_Img_Path, row.Sale_Img}; }

class CharacterDic : public CustomDic<int, Character> {
 public:
  // The touch-controlled hero and the barricade: their ids and weapon types. 0 until the first table is read.
  static inline int TouchAttackIdx = 0, TouchAttackUnitType = 0, BarricadeIndex = 0, BarricadeUnitType = 0;

  const Character* GetCharacter(int unitID) const { return TryGetValue(unitID); }
  /// The id of who wields the weapons of a type; 0 when nobody does.
  int GetUnitType(int type) const;

 protected:
  void GenerateTableParse() override;

 private:
  std::unordered_map<int, int> keyValuePairs;  // weapon type to the first id
};

/// The way from a level to the next.
struct CharLvUp {
  COLUMNS((int, lv), (int, nextLv), (BigIntegerExtend, needGold))
};
class CharLvUpDic : public CustomDic<int, CharLvUp> {};

/// What the step up to a grade costs, in karma.
struct Reborn {
  COLUMNS((int, Grade), (BigIntegerExtend, Cost), (int, Karma_Init_Price), (int, CarUpgradeCost))
};
class RebornDic : public CustomDic<int, Reborn> {};

/// A step that nobody may pass while another hero is still below it.
struct LvUpLimit {
  COLUMNS((int, idx), (int, LvLimit_Char), (int, LvLimit_CharGrade))
};

/// Steps of levels count what screens show, not the levels that are bought. The highest one is the end of the way.
class LvUpLimitDic : public CustomDic<int, LvUpLimit> {
 public:
  bool IsLockLevel(int level) const;
  bool IsLockLevel(const ::Character& character) const;
  bool IsLastLevel(int level) const;  ///< nobody rises beyond it, whoever follows
  bool IsLockGrade(int grade) const;
  bool IsLockGrade(const ::Character& character) const;

 private:
  bool IsLocked(int at, int LvUpLimit::* step, int (*of)(const ::Character&)) const;
};

}  // namespace Excel
