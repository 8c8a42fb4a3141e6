#pragma once
// What a battle may meet on its way: buffs and debuffs that appear at random, those that the player is offered, those
// of a stage's boss, and the stat changes in them.
#include "game/core/Icon.h"
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

struct StageBuffEncounter {
  COLUMNS((int, Idx), (int, Type), (int, BuffType), (int, CountMin), (int, CountMax), (int, BuffEncounterRatio),
          (int, BuffEncounterGroup), (LocalizeString, BuffEncounterSubText))
};
class StageBuffEncounterDic : public CustomDic<int, StageBuffEncounter> {};

/// A stat change of the buff GroupId. With contains 1 the value is a factor.
struct BuffEncounterGroup {
  COLUMNS((int, Idx), (int, GroupId), (int, BuffType), (float, BuffValue), (int, contains))
};
class BuffEncounterGroupDic : public CustomDic<int, BuffEncounterGroup> {};

/// A character's line when a buff on a stat begins.
struct BuffEncounterPreset {
  COLUMNS((int, Idx), (int, CharID), (int, BuffStat), (int, BuffType), (std::string, BuffEncounterImgPath),
          (LocalizeString, BuffEncounterMainText))
};
class BuffEncounterPresetDic : public CustomDic<int, BuffEncounterPreset> {};

/// An offer of the main stages. Times are seconds; the ratios are weights out of 10,000.
struct StageTimerBuff {
  COLUMNS((int, Idx), (int, BuffEncounterRatio), (int, BuffEncounterGroup), (int, BuffEncounterTime),
          (int, BuffEncounterCoolTime), (int, BuffEncounterCoolTime_Ad), (LocalizeString, BuffEncounterSubText),
          (std::string, BuffEncounterIconPath), (std::string, BuffEncounterIcon))
};
class StageTimerBuffDic : public CustomDic<int, StageTimerBuff> {};
inline Icon IconOf(const StageTimerBuff& row) { return {row.BuffEncounterIconPath, row.BuffEncounterIcon}; }

/// What the boss of a stage has in addition: projectiles that buff it when it appears and that it fires with its blows.
struct StageBossBuffData {
  COLUMNS((int, idx), (int, Type), (int, StageID), (int, StageBossBuffID), (int, StageBossProjectileID),
          (int, StageBossSymbolEffect), (LocalizeString, StageBossBuffMainText), (LocalizeString, StageBossBuffDesc),
          (std::string, BossHP_Multi))
  BigIntegerExtend AtkFactor = 1;  ///< BossHP_Multi: whatever its name says, it multiplies the boss's attack
};
class StageBossBuffDataDic : public CustomDic<int, StageBossBuffData> {
 public:
  enum class StageType : int { ScenarioLoop = 1, CK_Basement = 2, ScenarioRun = 3 };
  /// In the order of the sheet; none when the kind has no rows.
  const std::vector<const StageBossBuffData*>* TryGetTypeLists(StageType type) const;
  /// What the boss has in the wave that the player fights, on the road that he is on.
  std::vector<const StageBossBuffData*> OfPresentWave() const;

 private:
  void GenerateTableParse() override;
  std::unordered_map<StageType, std::vector<const StageBossBuffData*>> typeList;
};

}  // namespace Excel
