#pragma once
// A level of the roulette dungeon, or of its event: the touch hero and a guest run to the right, through all that
// stands in the way, and break the gate at the end before the time is up. It is lost when the touch hero falls.
//
// The level and whether it is the event's follow from the ladder and the tab that the player entered from.
#include "game/battle/BattleClock.h"
#include "game/battle/MainBattle.h"
#include "game/battle/march/ScrollingField.h"
#include "game/core/SoundEnum.h"
#include "game/dungeons/roulette/RouletteWaves.h"

class RouletteLadder;
namespace Excel {
struct RouletteDungeonData;
}

class MainBattle_RouletteDungeon : public MainBattle {
 public:
  // For units and screens.
  int Level() const { return level; }
  const Excel::RouletteDungeonData* Row() const { return row; }
  Vec3 GatePosition() const { return waves.GatePosition(); }
  const BattleClock& Clock() const { return clock; }
  static float FullTime();  ///< with what the account adds

  /// The heroes begin at the entrance, with all the time. Whoever stands in the way stays there.
  void Revive();
  void GateFalls();  ///< its last blow has landed: that is the victory, whatever comes now

  void firstUpdate() override;
  void update() override;
  AppUnitPc* CreatePC(int idx) override;
  std::shared_ptr<Status_Unit> CreateRecord(Character& character, int place) override;
  int GetWaveInfo() const override { return loads; }
  bool IsShotMirrored(const GameUnit& sender, const Excel::Active& skill, const GameUnit* target) const override;

 protected:
  int BgmSoundId() const override { return SoundEnum::BGM_Dungeon; }
  void AddHandleGameEvent() override;
  void RemoveHandleGameEvent() override;
  void BattleState_BATTLE() override;
  void BattleState_FAIL() override;
  void BattleState_DELAY_BATTLE_END() override {}  // the gate's clip says when it is over
  bool CheckClear() override { return true; }      // gate, touch hero and clock tell their ends themselves
  bool EndWaits(bool pcWin) override;
  void OnBattleEnd(bool pcWin) override;
  std::optional<PointPlan> PlanPoint(const Excel::Spwan& row) const override;
  float PointShift(bool monsters, float leftmost) const override;

 private:
  RouletteLadder& Ladder() const;
  std::string LoadDungeonStart();
  void Load();
  void CameraMove();
  void UNIT_TOUCHATTACK_IS_DIE(GameEvent&) { EndBattle(false); }
  void DUNGEON_BOSS_KILL(GameEvent&);
  void FadeInOut_BlckScreen(GameEvent&);
  Hearings hearsDungeon{
      {GameEventType::UNIT_TOUCHATTACK_IS_DIE, {this, &MainBattle_RouletteDungeon::UNIT_TOUCHATTACK_IS_DIE}},
      {GameEventType::DUNGEON_BOSS_KILL, {this, &MainBattle_RouletteDungeon::DUNGEON_BOSS_KILL}},
      {GameEventType::FadeInOut_BlckScreen, {this, &MainBattle_RouletteDungeon::FadeInOut_BlckScreen}}};

  ScrollingField field{*this};
  RouletteWaves waves{*this};
  BattleClock clock;
  bool isEvent = false;
  int level = 0;
  const Excel::RouletteDungeonData* row = nullptr;
  int loads = 0;  // the start, and each return
  enum class Victory { none, gateFalls, gateHasFallen, shown } victory = Victory::none;
};
