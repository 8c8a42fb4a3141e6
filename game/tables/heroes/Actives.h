#pragma once
// What units do: normal attacks, skills, and skills that work by themselves.
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

/// A part of an action: whom it means, and the projectile that it lets go at a key of the clip.
struct ActiveDataGroup {
  COLUMNS((int, ID), (int, Target_Indicator), (int, Target_Order), (int, Target_Rf_Stat), (float, Detect),
          (std::string, KeyName), (int, KeyEvent), (float, Distance), (std::vector<int>, Target), (int, InterfaceView))
};
class ActiveDataGroupDic : public CustomDic<int, ActiveDataGroup> {};

/// An action. Its SkillBasePercent, grown by Value_Level a level, multiplies what its projectiles do.
struct Active {
  COLUMNS((int, ID), (int, SeqNo), (int, SeqNo_S2), (int, Grade), (LocalizeString, Name), (std::string, SkillIcon),
          (int, SkillActivePasiveType), (int, IsSkill), (int, SkillNumber), (int, OpenGrade),
          (std::vector<int>, ActiveDataGroup), (std::vector<LocalizeString>, SkillActiveComment),
          (LocalizeString, Description), (int, Price_Type), (int, Price_Group), (int, StartPrice), (int, StartGrade),
          (int, MaxLevel), (LocalizeString, SkillTypeDesc), (int, SkillValueCountText), (float, Value_Level),
          (float, SkillBasePercent), (int, Cooltime), (float, Cooltime_Lv), (float, SecondarySkillBaseStat),
          (int, SkillActiveCount_MainChar), (float, SkillActiveCount_MainChar_Lv), (int, SkillActiveCount_MainChar_Hit),
          (float, SkillActiveCount_MainChar_Hit_Lv), (float, SkillCast_HPRate), (float, SkillCast_HPRate_Lv),
          (std::string, Active_Effect_Prefab))

  // For the main thread only: both are found on the first request.
  const std::vector<const Excel::ActiveDataGroup*>& Group() const;  ///< those that exist
  float AtkRate() const;                                            ///< what screens multiply the value by

  /// Which clip it plays, counted from 1, and its name in a unit's order of actions.
  int GetSeqNo() const;

 private:
  mutable std::vector<const Excel::ActiveDataGroup*> dataGroups;
  mutable float AtkRateValue = 1;
};

class ActiveDic : public CustomDic<int, Active> {
 public:
  // The actions that work by themselves: one of each of three kinds for every hero.
  static bool IsActiveinPassive(int activeID) { return IsOfHero(activeID - 103000); }
  static bool IsActiveInPassive4(int activeID) { return IsOfHero(activeID - 104000); }
  static bool IsActiveInPassive5(int activeID) { return IsOfHero(activeID - 105000); }

 private:
  static bool IsOfHero(int number) { return number >= 1 && number <= 13 && number != 12; }
};

/// What an action that works by itself does at a level. Its SkillNumber says what the values mean.
struct ActiveinPassive {
  COLUMNS((int, Idx), (int, SkillNumber), (std::string, ActiveEffect), (float, ActiveRate), (float, ProjectileScale),
          (int, SkillLevel), (std::vector<double>, Value))
};

class ActiveinPassiveDic : public CustomDic<int, ActiveinPassive> {
 public:
  /// None when there is no such level. Battles may ask at every blow.
  const ActiveinPassive* GetPassive3Sheet(int skillNumber, int skillLv) const;

 private:
  void GenerateTableParse() override;
  std::map<std::pair<int, int>, const ActiveinPassive*> levels;  // by number and level
};

// Older forms for the run mode, which reads the tables above instead.
struct Active_S2 {
  COLUMNS((int, ID), (int, SeqNo), (LocalizeString, Name), (std::string, SkillIcon), (int, IsSkill), (int, SkillNumber),
          (int, OpenGrade), (std::vector<int>, ActiveDataGroup), (std::vector<LocalizeString>, SkillActiveComment),
          (LocalizeString, Description), (float, Value_Level), (int, MaxLevel), (int, Price_Group), (int, StartPrice),
          (int, StartGrade), (float, SkillCast_HPRate), (int, Cooltime), (LocalizeString, SkillTypeDesc),
          (int, SkillValueCountText), (float, SkillBasePercent), (float, SecondarySkillBaseStat),
          (int, SkillActiveCount_MainChar))
};
class Active_S2Dic : public CustomDic<int, Active_S2> {};
struct ActiveDataGroup_S2 : ActiveDataGroup {};
class ActiveDataGroup_S2Dic : public CustomDic<int, ActiveDataGroup_S2> {};

}  // namespace Excel
