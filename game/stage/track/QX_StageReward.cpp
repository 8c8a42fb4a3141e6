#include "game/stage/track/QX_StageReward.h"

#include "game/account/Account.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/hud/stock/QX_RewardItem.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/RewardItem.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/stages/StageRewards.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/lists/QX_Game_TabList.h"

REGISTER_COMPONENT(QX_StageRewardItem);
REGISTER_COMPONENT(QX_StageReward);

using Excel::SheetList;
using Excel::StageReward3;
using enum GameEventType;

namespace {

constexpr int stageReward = int(QX_RewardItem::Status::StageReward);

const Excel::StageReward3Dic& Rows() { return *SheetList::Inst->dic_StageReward3; }
LoopStageNum& Way() { return *Account::Inst->loopStageNum; }
bool IsPassed(const StageReward3& row) { return row.Stage < Way().MaxClearStage; }
RewardItem RewardOf(const StageReward3& row) { return {row.EventType, row.Class_Type, row.RewardCount}; }

const QX_Game_TabItem::Badge track(TabItemList::Reward_StageClear, QX_StageReward::CanTake);

void TellTaken() {
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(TabItemList::Reward_StageClear));
  GameEventSubject::SendGameEvent(ACHIVEMENT_STAGEREWARD_REFRESH);
}

}  // namespace

// --- taking ----------------------------------------------------------------------------------------------------------

bool QX_StageReward::CanTake() {
  if (!Account::Inst || !SheetList::Inst || GameManager::IsRun()) return false;
  auto* next = Rows().TryGetValue(Way().TakedStageMaxRewardStep + 1);
  return next && IsPassed(*next);
}

/// Two quick taps ask for the same one twice: the second finds it taken.
bool QX_StageReward::StagebossrewardTake(int id) {
  auto* row = Rows().TryGetValue(id);
  if (!row || id != Way().TakedStageMaxRewardStep + 1 || !IsPassed(*row)) return false;
  Way().TakeRewardStageIndex();
  RewardAddControl::ApplyRewardList({RewardOf(*row)});
  TellTaken();
  return true;
}

void QX_StageReward::GetAllStageReward() {
  std::vector<RewardItem> rewards;
  for (; CanTake(); Way().TakeRewardStageIndex())
    rewards.push_back(RewardOf(*Rows().TryGetValue(Way().TakedStageMaxRewardStep + 1)));
  if (rewards.empty()) return;
  RewardAddControl::ApplyRewardList(rewards);
  TellTaken();
}

// --- the list --------------------------------------------------------------------------------------------------------

int QX_StageReward::MaxItemCount() { return Account::Inst && SheetList::Inst ? int(Rows().Count()) : 0; }

std::vector<GameEventType> QX_StageReward::ChildEventList(std::vector<GameEventType> list) {
  list.push_back(ACHIVEMENT_GET_ITEM);
  return list;
}

void QX_StageReward::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == ACHIVEMENT_GET_ITEM && ge.ReadInt() == stageReward) StagebossrewardTake(ge.ReadInt());
}

void QX_StageReward::SetScrollSetting(bool) {
  if (GameManager::Mode == SceneList::Scenario_Run) return;
  AllReceiveBtn->setActive(CanTake());
  GameEventSubject::SendGameEvent(REFRESH_TABITEM_NOTI);
  SetScrollView();
}

void QX_StageReward::ClearChild() {
  QX_TapItemScroll::ClearChild();
  AllReceiveBtn->setActive(false);
}

void QX_StageReward::ResetScrollPosition() {
  if (!MaxItemCount()) return;
  int position = Rows().getIdFindIdIdex(Way().TakedStageMaxRewardStep);
  if (position > 1) List().SetFocus(position);
}

void QX_StageReward::SetItem(QX_StageRewardItem& row, int position) {
  using enum QX_StageRewardItem::State;
  const StageReward3& here = Rows().At(position);
  const StageReward3* before = position > 0 ? &Rows().At(position - 1) : nullptr;
  int step = Way().TakedStageMaxRewardStep;
  auto state = !IsPassed(here)       ? (!before || IsPassed(*before) ? next : locked)
               : here.ID <= step     ? taken
               : here.ID == step + 1 ? takeable
                                     : waiting;
  int from = before ? before->Stage : 0;
  float way = float(Way().MaxClearStage - 1 - from) / float(std::max(here.Stage - from, 1));
  row.Show(here, state, std::clamp(way, 0.f, 1.f));
}

void QX_StageRewardItem::Show(const StageReward3& row, State state, float way) {
  auto* wave = SheetList::Inst->dic_StageData->TryGetValue(row.Stage);
  node().setActive(wave);
  if (!wave) return;
  auto* now = SheetList::Inst->dic_StageData->TryGetValue(Way().MaxClearStage);
  std::string reached = now ? fmt::format("{}-{}", now->STAGE_ID(), now->WAVE_ID()) : "";
  Show(fmt::format("{}-{}", wave->STAGE_ID(), wave->WAVE_ID()), RewardOf(row), state, way,
       FormatText(LocalizationUI::GetUiText("UI_REWARD_WAVES_LEFT"), row.Stage - Way().MaxClearStage + 1), stageReward,
       row.ID);
  LB_Next->setText(FormatText(LocalizationUI::GetUiText("UI_ETC_337"), reached));
}

void QX_StageRewardItem::Show(const std::string& name, const RewardItem& reward, State state, float way,
                              const std::string& remain, int list, int step) {
  StageLabel->setText(name);
  rewardItemView->SetReward(reward, false, false, false);
  Taken->setActive(state == State::taken);
  Shine->setActive(state == State::takeable || state == State::waiting);
  Lock->setActive(state == State::locked);
  Progress->node().setActive(state == State::next);
  Fill->setAmount(way);
  LB_Current_Num->setText(remain);
  LB_Next->setText("");
  GetBtn->node().setActive(state == State::takeable);
  GetBtn->SetText(LocalizationUI::GetUiText("UI_REWARD_TAKE"));
  GetBtn->SetEventDelegate([=] { GameEventSubject::SendGameEvent(ACHIVEMENT_GET_ITEM, list, step); });
}
