/*
 * Moves the player along the waves of one run area and pays for beaten bosses. UpdateMaxStage
 * leads to Won or Lost, which set the next wave, the highest wave and the count of defeats, and
 * switch the account's hourglass off where a boss try ends. The first wave of the present stage is
 * derived from CurrentStage, so it has to be set anew whenever that changes stage.
 * AddNewStageReward reads the wave just won and the hourglass before Won alters both.
 */
#include "game/run/RunStageNum.h"

#include "game/account/Account.h"
#include "game/hud/result/FightPrizes.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/stages/StageRewards.h"

using Excel::SheetList;

static bool IsWave(int wave) { return SheetList::Inst->dic_StageData->ContainsKey(wave); }

RunStageNum::RunStageNum(std::string key, const engine::Map& userData) : RunStageNum(std::move(key)) {
  Load(userData);
  // The way back is not among the stored fields, so it is worked out from the loaded wave.
  SetDieRollBackStageId();
}

RunStageNum& RunStageNum::Of(const Account& account, int area) {
  const AccountPart<RunStageNum>* tracks[areas] = {&account.runStageNum1, &account.runStageNum2, &account.runStageNum3,
                                                   &account.runStageNum4, &account.runStageNum5};
  // Area 3 reads entry 2; 0 or 6 falls back to entry 0.
  return **tracks[area >= 1 && area <= areas ? area - 1 : 0];
}

void RunStageNum::Fields(StoredFields& stored) {
  // These keys are the saved format: under another name, old progress would not be found.
  stored.AsText("_C", CurrentStage);
  stored("_T", TakedStageMaxRewardStep);
  stored("NowMax", MaxClearStage);
  stored("StageTry", StageTry);
  stored("LastReward", LastRewardGetStage);
}

// --- the way ---------------------------------------------------------------------------------------------------------

void RunStageNum::setDirRollBackStageId(bool updateTry) {
  // A wave that the tables do not know sends the player back to wave 1.
  if (!IsWave(CurrentStage)) {
    CurrentStage = ifDieRollBackStageId = 1;
    return;
  }
  // Wave 27 lies in stage 3, whose first wave is 21.
  int first = Road::run.FirstWaveOf(Road::run.StageOf(CurrentStage));
  if (updateTry && first != ifDieRollBackStageId) StageTry = 0;
  ifDieRollBackStageId = first;
}

void RunStageNum::SetBossStage(int stageID) {
  int reached = MaxClearStage;
  while (stageID < 1 && reached > 1 && !IsWave(reached)) reached--;  // the tables may have become shorter
  // From a highest wave of 27, a stageID of 0 leads to stage 3 and so to wave 30.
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
    // CurrentStage is already one further. Boss 30 with highest 29 gives 31, a new victory; boss
    // 20 with highest 31 gives 21, an old one.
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
    // After wave 9 CurrentStage is 10, and 10 - 1 + 1 reaches the stage's ten waves: back to 1,
    // before the boss.
    CurrentStage = ifDieRollBackStageId;  // the next lap
  }
  // Must follow the lap's return, or wave 10 would count as reached without a boss try.
  MaxClearStage = std::max(MaxClearStage, CurrentStage);
  setDirRollBackStageId(true);
  // At the last wave there is no next one, so its stage begins again.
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

/// Whoever has jumped ahead is paid for the stages between, too; but no coins for tries that he did not need.
void RunStageNum::AddSkipped(int area, int stage, std::vector<RewardItem>& rewards) const {
  // With highest wave 1 and nothing paid, a victory in stage 98 adds stages 1 to 97; its own lines
  // are already in the list.
  for (int skipped = std::max(Road::run.StageOf(MaxClearStage), LastRewardGetStage + 1); skipped < stage; skipped++)
    if (auto* row = GetStageReward(area, skipped))
      for (auto& line : row->Lines())
        if (REWARD_TYPE(line.item.type) != REWARD_TYPE::S2_BOSS_COIN) AddTo(rewards, line.item);
}

std::vector<RewardItem> RunStageNum::AddNewStageReward(int area) {
  int stage = Road::run.StageOf(CurrentStage);
  // Wave 20 pays for stage 2, wave 19 pays nothing.
  if (!IsWave(CurrentStage) || CurrentStage != Road::run.LastWaveOf(stage)) return {};
  auto* row = GetStageReward(area, stage);
  if (!row) return {};
  bool first = LastRewardGetStage < stage;
  std::vector<RewardItem> rewards;
  for (auto& line : row->Lines())
    if (first || !line.onlyFirst) rewards.push_back(line.item);
  if (Account::Inst->sandClock->isBossTryActive) AddSkipped(area, stage, rewards);
  // Written after AddSkipped, which still needs the old value to know where the unpaid stages
  // begin.
  if (first) LastRewardGetStage = stage;
  Account::Inst->prizes->Give(rewards);
  UpdateFlagSet();
  return rewards;
}

bool RunStageNum::HasBeatenBossOf(int stage) const { return Road::run.LastWaveOf(stage) <= MaxClearStage; }

int RunStageNum::StageOfBoss() const {
  constexpr int first = 20;               // the run's first stage suits this one of the road
  constexpr float withoutDanger = 0.35f;  // of those behind it that he has come to
  const int own = Road::run.StageOf(MaxClearStage);
  if (StageTry > 0) return own;
  const int road = Road::main.StageOf(Account::Inst->loopStageNum->MaxClearStage);
  // Road stage 300 gives 0.35 * 280, so 98. Below road stage 20 the product is negative and his
  // own stage wins.
  return std::max(own, int(withoutDanger * float(road - first)));
}
