#pragma once
// The battle of a road: wave after wave, stage after stage, by itself. The main stage and the run mode are such roads;
// each says in the operations below which waves there are, who comes, and what a victory means on its way.
//
//   Load -> [party walks in] -> waves come -> CheckClear -> OnBattleEnd -> Load of the next one, or
//                                                                         banner, walk-off, fade, Load
#include <functional>
#include <optional>
#include <vector>

#include "game/battle/MainBattle.h"
#include "game/core/SoundEnum.h"

class Account;
class AppUnitPc;
template <class Key, class Row>
class CustomDic;

class StageBattle : public MainBattle {
 public:
  // The clock of the wave, for the screens. That of a boss runs from the first blow on him; any other wave gets one
  // when it does not come to an end.
  float RemainTime = 1, TotalRemainTime = 1;  ///< seconds; a total of 0: there is none
  void AttackBoss(bool isAttacked) { isBossAttacked = isAttacked; }
  void MonsterIsHarmed() { unharmed = 0; }
  int isBossView = -1;  ///< the defence type of the boss in this wave; -1: none

  virtual int CurStage() const = 0;     ///< the wave that is fought
  void Load();                          ///< the present wave, from the beginning
  void ResetCurrentStageInitialized();  ///< the same after a standstill, through an empty scene
  void CallSapwnList(bool isBoss) override;
  void InitPC(bool isReadyUpdatePc) override;
  void SetBattleStatus(STAGE_STATE state) override;
  void EnterTheRaid() override;
  void SetCharacterSpawns() override;

  void firstUpdate() override;
  void update() override;
  void focusRegained() override;

 protected:
  // What differs from road to road.
  virtual SceneList Scene() const = 0;  ///< under which cooldowns and revivals are kept
  virtual void LoadWave() = 0;          ///< finds its rows, pays what is due, prepares the monsters
  virtual void WaveIsThere();           ///< everybody has been placed
  virtual int Background() const = 0;
  virtual int NextBackground() const = 0;  ///< behind the fade; 0: the same
  virtual bool IsFirstOfStage() const = 0;
  virtual bool IsLastOfStage() const = 0;
  virtual void PutCameraBack() {}     ///< the next wave begins where the road does; on a field that scrolls
  virtual void FieldIsClear();        ///< behind the fade, which leads into the next wave, or out of the mode
  virtual void CameBack();            ///< the player looks again
  virtual bool MayStall() const = 0;  ///< whether a standstill is worth a report

  /// The level of a wave's monsters, less what the account takes off. A wave without one has that of an earlier wave of
  /// its stage.
  float LevelOf(int wave, int waveInStage, const CustomDic<int, float>& levels) const;
  /// They come one after another and share what the wave yields.
  void AddWaves(const std::vector<int>& designs, const BigIntegerExtend& gold, float karmaRatio,
                const std::function<std::shared_ptr<Status_Unit>(int monster)>& record, const MonsterKind& kind);
  /// Seconds that a boss may take; 0: as long as he likes.
  virtual float BossTime() const;

  /// What the end of a wave means for the player's way, and what it pays. Once a wave: with the last blow when that
  /// brings a boss down, for the game may end while he falls, and so may a hero; otherwise with the battle.
  virtual void Book(bool pcWin) = 0;
  virtual bool MayBookEarly() const { return true; }
  bool isBossBooked = false;

  bool CheckClear() override;
  void OnBattleEnd(bool pcWin) override;
  void BattleState_END() override;
  void BattleState_FAIL() override;
  /// Somebody is still on the way who will call the fade.
  virtual bool SomebodyLeadsOut() const;
  void AllSpawnObjStop();
  /// For the end of a stage: the banner, then everybody walks off, and the fade leads into the next one. Nothing to
  /// show: they leave without a banner.
  void RunAwayPcAniCall(std::string shown);
  void HealParty();  ///< whoever fell is back for the next wave, the others catch their breath
  void OnBattle() override;
  void StartFighting();  ///< from here on a standstill counts

  void AddHandleGameEvent() override;
  void RemoveHandleGameEvent() override;
  int BgmSoundId() const override { return SoundEnum::BGM_Stage; }

  bool firstCall = false;            // a wave has been loaded before
  bool isNotWaveStartStage = false;  // the party stands on the field already
  bool isViewBossAlert = false;

 private:
  void ShowLandscape(int map);
  std::vector<int> Everybody() const;
  bool IsPartyInPlace() const;
  AppUnitPc* Place(int id, bool walksIn);
  void CHARACTER_REPOSITION_SET(GameEvent& ge);
  void FadeInOut_BlckScreen(GameEvent& ge);
  void FadeInOut_HideScreen(GameEvent& ge);
  Hearings hearsOnRoad{{GameEventType::CHARACTER_REPOSITION_SET, {this, &StageBattle::CHARACTER_REPOSITION_SET}},
                       {GameEventType::FadeInOut_BlckScreen, {this, &StageBattle::FadeInOut_BlckScreen}},
                       {GameEventType::FadeInOut_HideScreen, {this, &StageBattle::FadeInOut_HideScreen}}};
  Routine RepositionSoon();
  void Watch();
  void BookBoss();
  void RunClock();
  bool GoesNowhere(float seconds);
  void ReportStandstill();

  bool isBossAttacked = false;
  // Seconds of battle: since the wave came, and since a monster has lost health.
  float fought = 0, unharmed = 0;
  bool hasLastChance = false;  // the clock has begun because of them
  Ref<Node> stopSign;
  RoutineHandle initPcRoutine;
  bool isDisconnectMoveLobby = false;  // the screen of the lost connection is up
  // The watchdog. Time in which somebody holds the battle does not count.
  double quiet = 0;               // seconds since something happened
  float gamePauseRemainTime = 0;  // of the countdown; 0 or less: none runs
  int lastTime = 0;               // its last number
};
