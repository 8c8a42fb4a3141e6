#pragma once
// The infinity dungeon as the account knows it: the way of this week, what is left of the heroes, and what they have
// bought. Everything but the team is forgotten when the week is over.
//
//   InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
//   dungeon.SetUnitHp(1001, 0.4f);                                      // as a fight has left him
//   dungeon.SetStageClearAndMove(dungeon.choiceTileRoundNum);           // one floor on
//   SaveNow();
//
// Most operations do not ask for a save: whoever takes a step does. What stands in one frame with it is stored with it,
// so whatever a step costs or brings belongs into that frame.
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/OrderedMap.h"
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/core/time/StoredMoments.h"

namespace App::Enum {
enum class UNIT_TRIBE : int;
}
namespace Excel {
struct InfDungeonSeason;
struct InfDungeonTile;
}  // namespace Excel
class InfinityRanking;

class InfinityDGControl : public FireBaseStorageControl {
 public:
  static constexpr int StartTileIndex = 1000, EndTileIndex = 99999;
  static constexpr std::size_t MaxTeamSetUnit = 5;

  /// A fight that was not won yet: its monsters keep their wounds.
  struct CurrentBattleInfo {
    int currentIndex = 1;                               ///< how many floors were cleared before it
    int tileNum = 0;                                    ///< the tile on its floor, from 1; 0: an older game did not say
    std::map<std::int64_t, BigIntegerExtend> npcNowHp;  ///< the damage that each has taken, by his place from 1
    int remainBarrier = -1;                             ///< blows that their shield still takes; -1: it is untouched

    bool IsOf(int clearedFloors, int tile) const {
      return currentIndex == clearedFloors && (tileNum == 0 || tileNum == tile);
    }
    void Enter(int clearedFloors, int tile);  ///< another fight than the last one begins with untouched monsters
    void ClearBattleData();
    void SetRemainBarrier(int remain);
  };

  explicit InfinityDGControl(std::string baseKey) : InfinityDGControl(std::move(baseKey), {}) {}
  InfinityDGControl(std::string baseKey, const engine::Map& userData);
  engine::Map GetAllData() override;

  // --- the clock --- on the game's calendar
  bool CheckNextInitializeTime();           ///< forgets the week once it is over; true when it did
  bool CheckNextUnitRecoveTime();           ///< heals everybody once a night; true when it did
  int GetSeasonCalculateRemainSec() const;  ///< what is left of the hour on Monday in which nobody may enter; else 0
  std::int64_t GetInitializeTimeSpan() const { return nextInitializeTime.Left(); }  ///< seconds to the end of the week
  std::int64_t UntilHealed() const { return nextUnitRecoveTime.Left(); }
  static std::int64_t GetNextInitializeTime();
  static std::int64_t GetNextUnitRecoveTime();
  static const Excel::InfDungeonSeason* GetNowSeasonInfo();  ///< none outside of every season

  // --- the way ---
  std::vector<int> StepRecords;  ///< the tile that was taken on each floor, from 1
  int FailedStageTileNum = 0;    ///< the tile of the next floor where a fight was lost, 0: none. Only that one is open
  int StageRecordCount() const { return int(StepRecords.size()); }
  int CurrentIndex() const { return StepRecords.empty() ? -1 : StepRecords.back(); }
  int GetLastRecordStageTileNum() const { return StepRecords.empty() ? 0 : StepRecords.back(); }
  int GetRecordStageTileNum(int stage) const;  ///< 0 where he has not been
  void SetStageClearAndMove(int stageTileNum);
  void SetStageBattleFailed(int stageTileNum) { FailedStageTileNum = stageTileNum; }

  // The tile that was touched last: its number on the floor, and its row. Not stored.
  int choiceTileRoundNum = 0, choiceTileIndex = 0;
  void SetLastChoiceNextTile(int tileRoundNum, int tileIndex);
  const Excel::InfDungeonTile* tmpTileData = nullptr;  ///< of the fight that goes on, or is entered
  CurrentBattleInfo battleInfo;

  // --- the heroes ---
  std::vector<int> TeamSetUnits;           ///< by place, -1 in an empty one
  OrderedMap<int, float> CharacterHpRate;  ///< 0: he is dead. Who is missing is in full health
  void SetTeamSetting(const std::vector<int>& setList);
  /// Takes the dead out of the team, and the touch hero; true for any dead. Whoever is well again is back.
  bool RemoveTeamSetDeadUnit();
  void MakeTeam();                   ///< without anybody in it, the first of the heroes who can stand
  bool IsAnybodyAlive() const;       ///< of all who may fight there
  static std::string AllDownText();  ///< that nobody is, and when all are well again
  float HpRate(int unitIdx) const;   ///< from 0 to 1
  void SetUnitHp(int unitIdx, float remainHp);
  bool IsAlive(int unitIdx) const;                ///< and the player's
  BigIntegerExtend GetUnitHP(int unitIdx) const;  ///< 0 for who is not the player's, or has no stats yet
  void HealUnit(int unitID, float recoveValue);   ///< wakes the dead, too
  void SetUnitRevive(int unitID, float hpRate);   ///< nothing for the living
  int DieUnitCount() const { return int(DeadUnits().size()); }
  std::vector<int> DeadUnits() const;
  int PaidRevievCount = 0;  ///< this week
  void AddPaidReviev(int addValue) { PaidRevievCount = std::max(0, PaidRevievCount + addValue); }

  // --- blessings ---
  int HaveStarPoint = 0;             ///< what is left to spend; a change is told as ASSETPANEL_UPDATEASSET
  OrderedMap<int, int> ActiveBuffs;  ///< how many of each, by its row
  std::vector<int> ShowBuffList;     ///< the cards of the shop on the next floor, once somebody has looked in
  void AddStarPoint(int addValue);
  void AddActiveBuff(int buffIndex) { ActiveBuffs[buffIndex]++; }
  void RemoveActiveBuff(int buffIndex);
  /// The sum of a parameter over all blessings of a kind, each as often as the player has it.
  float BuffSum(int buffType, std::size_t parameter = 0) const;

  // --- cooldowns --- as the heroes write them
  OrderedMap<int, std::string> tempCharacterCooltime;     ///< while a fight goes on
  OrderedMap<int, std::string> characterCooltimeForSave;  ///< between fights
  void copyOriginToTemp() { tempCharacterCooltime = characterCooltimeForSave; }
  void copyTempToOrigin();
  /// Seconds by which blessings and the present tile shorten the cooldown of a hero's first or second skill; below 0
  /// they make it longer.
  float SkillCooltimeCut(int skillNumber, App::Enum::UNIT_TRIBE tribe) const;

  using RankingData = InfinityRanking;
  std::shared_ptr<InfinityRanking> ranking;  ///< the player's place, and the best; not stored

  // For the driver: the week, or the night, ends now.
  void DevTest_AllInitialize();
  void DevTest_MaxHP();

 private:
  void Load(const engine::Map& userData);

  std::vector<int> chosenTeam;  // as the player has put it together, with those who have fallen since
  Deadline nextInitializeTime, nextUnitRecoveTime;
};
REGISTER_PART(InfinityDGControl);

InfinityDGControl& MyInfinity();  ///< of the player who is signed in
