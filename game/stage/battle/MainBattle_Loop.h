#pragma once
#include "game/stage/battle/StageBattle.h"

namespace Excel {
struct StageData;
struct Tutorial;
}  // namespace Excel

/// The main stage: the road on which the game begins, and which goes on by itself.
class MainBattle_Loop : public StageBattle {
 public:
  const Excel::StageData* pDesc = nullptr;  ///< the loaded wave

  void update() override;
  int CurStage() const override;
  int GetWaveInfo() const override;  ///< the stage
  std::vector<int> CreateUnitList() const override;
  AppUnitPc* CreatePC(int idx) override;
  AppUnitNPC* CreateNPC(int idx) override;

 protected:
  SceneList Scene() const override { return SceneList::Scenario_Loop; }
  void LoadWave() override;
  void WaveIsThere() override;
  void CameBack() override;
  int Background() const override;
  int NextBackground() const override;
  bool IsFirstOfStage() const override;
  bool IsLastOfStage() const override;
  bool MayStall() const override { return CurStage() >= 100; }

  void Book(bool pcWin) override;
  bool MayBookEarly() const override { return FindWaveEndTutorial.empty(); }
  bool EndWaits(bool pcWin) override;
  void OnBattleEnd(bool pcWin) override;

 private:
  void endViewCarttonAction();
  void Won(const Excel::StageData& wave, bool hadBoss);
  void Lost();

  std::vector<const Excel::Tutorial*> FindWaveEndTutorial;  // to be shown before the victory counts
  enum class RoadEnd { ahead, reached, told } roadEnd = RoadEnd::ahead;
};
