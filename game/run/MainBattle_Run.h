#pragma once
#include "game/battle/march/ScrollingField.h"
#include "game/run/skills/RunSkills.h"
#include "game/stage/battle/StageBattle.h"
#include "game/tables/RewardItem.h"

class RunStageNum;
namespace Excel {
struct StageData;
}

/// The run mode: the road of one of five areas. The touch hero runs ahead, the camera follows him, and his party
/// follows both. Nine waves make a lap; whoever tries the boss meets the tenth, and behind it the next stage.
class MainBattle_Run : public StageBattle {
 public:
  const Excel::StageData* pDesc = nullptr;  ///< the loaded wave
  int Area() const { return area; }
  RunSkills skills{*this};

  int CurStage() const override;
  int GetWaveInfo() const override;  ///< the stage
  std::vector<int> CreateUnitList() const override;
  AppUnitPc* CreatePC(int idx) override;
  std::shared_ptr<Status_Unit> CreateRecord(Character& character, int place) override;
  AppUnitNPC* CreateNPC(int idx) override;
  void AdjustCameraScale(engine::Camera& camera) override;
  void SetCharacterSpawns() override { MainBattle::SetCharacterSpawns(); }
  /// A push has landed: for a moment everything stands still. Further ones make it longer.
  void HitStop(bool isCrit) override;
  void update() override;

 protected:
  SceneList Scene() const override { return SceneList::Scenario_Run; }
  void LoadWave() override;
  void WaveIsThere() override;
  int Background() const override;
  int NextBackground() const override { return 0; }
  bool IsFirstOfStage() const override;
  bool IsLastOfStage() const override;
  void PutCameraBack() override;
  void FieldIsClear() override;
  bool MayStall() const override { return CurStage() >= 100; }
  int LiveHeroes() const override;
  bool SomebodyLeadsOut() const override;
  void BattleState_BATTLE() override;
  void Book(bool pcWin) override;
  void OnBattleEnd(bool pcWin) override;
  void AddHandleGameEvent() override;
  void RemoveHandleGameEvent() override;

 private:
  RunStageNum& Progress() const;
  void BringThePartyAlong();
  void Won(const Excel::StageData& wave, bool hadBoss);
  void TellOfBoss(int stage);
  void Lost();
  void UNIT_TOUCHATTACK_IS_DIE(GameEvent&) { EndBattle(false); }
  Hearings hearsRun{{GameEventType::UNIT_TOUCHATTACK_IS_DIE, {this, &MainBattle_Run::UNIT_TOUCHATTACK_IS_DIE}}};

  ScrollingField field{*this};
  std::vector<RewardItem> prizes;                // of the wave that was won
  int area = 1;                                  // the player may already have turned to another one behind the fade
  int namedBoss = 0;                             // the stage whose boss the player was told of: not after every lap
  float hitStoppedTime = 0, maxStoppedTime = 0;  // seconds; a maximum of 0: time does not stand still
};
