#include "game/run/RunStageNum.h"

#include "game/account/Account.h"
#include "game/hud/result/FightPrizes.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/stages/StageRewards.h"
#include "game/ui/UICtrl.h"

using Excel::SheetList;

static bool IsWave(int wave) { return SheetList::Inst->dic_StageData->ContainsKey(wave); }

RunStageNum::RunStageNum(std::string key, const engine::Map& userData) : RunStageNum(std::move(key)) {
  Load(userData);
  SetDieRollBackStageId();
}

RunStageNum& RunStageNum::Of(const Account& account, int area) {
  const AccountPart<RunStageNum>* tracks[areas] = {&account.runStageNum1, &account.runStageNum2, &account.runStageNum3,
                                                   &account.runStageNum4, &account.runStageNum5};
  return **tracks[area >= 1 && area <= areas ? area - 1 : 0];
}

void RunStageNum::Fields(StoredFields& stored) {
  stored.AsText("_C", CurrentStage);
  stored("_T", TakedStageMaxRewardStep);
  stored("NowMax", MaxClearStage);
  stored("StageTry", StageTry);
  stored("LastReward", LastRewardGetStage);
}

// --- the way ---------------------------------------------------------------------------------------------------------

void RunStageNum::setDirRollBackStageId(bool updateTry) {
  if (!IsWave(CurrentStage)) {
    CurrentStage = ifDieRollBackStageId = 1;
    return;
  }
  int first = Road::run.FirstWaveOf(Road::run.StageOf(CurrentStage));
  if (updateTry && first != ifDieRollBackStageId) StageTry = 0;
  ifDieRollBackStageId = first;
}

void RunStageNum::SetBossStage(int stageID) {
  int reached = MaxClearStage;
  while (stageID < 1 && reached > 1 && !IsWave(reached)) reached--;  // the tables may have become shorter
  CurrentStage = Road::run.LastWaveOf(stageID < 1 ? Road::run.StageOf(reached) : stageID);
}

void RunStageNum::UpdateMaxStage(bool pcWin) {
  if (pcWin)
    Won();
  else
    Lost();
  UpdateFlagSet();
}

void RunStageNum::Won() {
  bool advanced = SheetList::Inst->dic_CONST->Stage_Max > float(CurrentStage);
  if (advanced) CurrentStage++;
  SandClockManager& clock = *Account::Inst->sandClock;
  if (clock.isBossTryActive) {
    if (MaxClearStage < CurrentStage) {
      clock.DeactiveateSandClockClearBoss();
    } else {  // one who had been beaten before
      clock.BossTryIsOver();
      CurrentStage = ifDieRollBackStageId;
    }
  } else if (!IsWave(ifDieRollBackStageId)) {
    CurrentStage = 1;
    clock.DeactiveateSandClock();
  } else if (CurrentStage - ifDieRollBackStageId + 1 >= Road::run.WavesOf(Road::run.StageOf(ifDieRollBackStageId))) {
    CurrentStage = ifDieRollBackStageId;  // the next lap
  }
  MaxClearStage = std::max(MaxClearStage, CurrentStage);
  setDirRollBackStageId(true);
  if (!advanced) CurrentStage = ifDieRollBackStageId;
}

void RunStageNum::Lost() {
  StageTry++;
  CurrentStage = ifDieRollBackStageId;
  if (SandClockManager& clock = *Account::Inst->sandClock; clock.isBossTryActive) clock.DeactiveateSandClock();
}

// --- what a boss yields ----------------------------------------------------------------------------------------------

const Excel::StageReward_S2* RunStageNum::GetStageReward(int area, int stage) {
  return SheetList::Inst->dic_StageReward_S2->Of(area, stage);
}

void RunStageNum::AddNewStageReward(int area) {
  int stage = Road::run.StageOf(CurrentStage);
  if (!IsWave(CurrentStage) || CurrentStage != Road::run.LastWaveOf(stage)) return;
  auto* row = GetStageReward(area, stage);
  if (!row) return;
  bool first = LastRewardGetStage < stage;
  if (first) LastRewardGetStage = stage;
  std::vector<RewardItem> rewards;
  for (auto& line : row->Lines())
    if (first || !line.onlyFirst) rewards.push_back(line.item);
  Account::Inst->prizes->Give(rewards);
  UpdateFlagSet();
  if (UICtrl::Inst) UICtrl::Inst->ShowPanel(UI_PANEL::QX_Season2ClearPanel, {stage, rewards});
}
