/*
 * Pays the rewards of the road in the order of their ids and shows them as a scrolling list. One
 * counter in the account, TakedStageMaxRewardStep, holds the progress: the id after it is the next
 * to be paid, and both ways of taking raise it before they pay. A tap on a row arrives as
 * ACHIVEMENT_GET_ITEM and leaves its id in justTaken; the next SetScrollSetting moves that into
 * isTakeRewardAni, which steers the stamp and the scrolling. Way and Rows go through the account
 * and the sheets unchecked, so their callers must know that both are there.
 */
#include "game/stage/track/QX_StageReward.h"

#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/tutorial/pointers/TutorialMagnet.h"
#include "game/tables/RewardItem.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Road.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/stages/StageRewards.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/lists/QX_Game_TabList.h"

REGISTER_COMPONENT(QX_StageReward);

using Excel::SheetList;
using Excel::StageReward3;
using enum GameEventType;

namespace {

const Excel::StageReward3Dic& Rows() { return *SheetList::Inst->dic_StageReward3; }
LoopStageNum& Way() { return *Account::Inst->loopStageNum; }
bool IsPassed(const StageReward3& row) { return Way().HasWon(row.Stage); }
std::string NameOf(const Excel::StageData& wave) { return fmt::format("{}-{}", wave.STAGE_ID(), wave.WAVE_ID()); }
RewardItem RewardOf(const StageReward3& row) { return {row.EventType, row.Class_Type, row.RewardCount}; }

const QX_Game_TabItem::Badge track(TabItemList::Reward_StageClear, QX_StageReward::CanTake);

// Comes after the counter has risen, so that whoever asks CanTake on hearing it gets the new
// answer.
void TellTaken() {
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(TabItemList::Reward_StageClear));
  GameEventSubject::SendGameEvent(ACHIVEMENT_STAGEREWARD_REFRESH);
}

}  // namespace

// --- taking ----------------------------------------------------------------------------------------------------------

bool QX_StageReward::CanTake() {
  // Must stand before Way and Rows, which would follow a null pointer here.
  if (!Account::Inst || !SheetList::Inst || GameManager::IsRun()) return false;
  // The ids have to run without a gap: after step 3 it looks for 4 and nothing else, and past the
  // last row it finds null.
  auto* next = Rows().TryGetValue(Way().TakedStageMaxRewardStep + 1);
  return next && IsPassed(*next);
}

// Looks past the next reward: at step 1 with wave 15 won, the rows behind 10 and 15 are both
// asked. CanTake in front also makes sure of account and sheets.
bool QX_StageReward::IsDue(const std::function<bool(const RewardItem&)>& wanted) {
  return CanTake() && std::ranges::any_of(Rows().Values(), [&](const StageReward3& row) {
           return row.ID > Way().TakedStageMaxRewardStep && IsPassed(row) && wanted(RewardOf(row));
         });
}

/// Two quick taps ask for the same one twice: the second finds it taken.
bool QX_StageReward::StagebossrewardTake(int id) {
  auto* row = Rows().TryGetValue(id);
  if (!row || id != Way().TakedStageMaxRewardStep + 1 || !IsPassed(*row)) return false;
  // Raised before anything is paid or told, so a listener that asks for the same id meanwhile is
  // refused.
  Way().TakeRewardStageIndex();
  RewardAddControl::ApplyRewardList({RewardOf(*row)});
  TellTaken();
  return true;
}

void QX_StageReward::GetAllStageReward() {
  std::vector<RewardItem> rewards;
  // The body reads the same row that CanTake has just found, then the counter moves on. From step
  // 2 with wave 25 won it gathers 3, 4 and 5, and pays them in one go.
  for (; CanTake(); Way().TakeRewardStageIndex())
    rewards.push_back(RewardOf(*Rows().TryGetValue(Way().TakedStageMaxRewardStep + 1)));
  if (rewards.empty()) return;
  RewardAddControl::ApplyRewardList(rewards);
  TellTaken();
}

// --- the list --------------------------------------------------------------------------------------------------------

int QX_StageReward::MaxItemCount() { return Account::Inst && SheetList::Inst ? int(Rows().Count()) : 0; }

std::vector<GameEventType> QX_StageReward::ChildEventList(std::vector<GameEventType> list) {
  list.insert(list.end(), {ACHIVEMENT_GET_ITEM, ASSETPANEL_STAGE});
  return list;
}

void QX_StageReward::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == ASSETPANEL_STAGE) return Follow();
  // The event carries two numbers, first the kind and then the id, and they must be read in that
  // order.
  if (ge != ACHIVEMENT_GET_ITEM || ge.ReadInt() != int(QX_RewardItem::Status::StageReward)) return;
  // Noted before the taking, whose events may already fill the list anew.
  justTaken = ge.ReadInt();
  StagebossrewardTake(justTaken);
}

/// The heroes fight on behind it.
void QX_StageReward::Follow() {
  if (!List().node().active() || BattleRules::Now().road == &Road::run) return;
  isTakeRewardAni = 0;  // its stamp has come down
  AllReceiveBtn->setActive(CanTake());
  GameEventSubject::SendGameEvent(REFRESH_TABITEM_NOTI);
  ShowRowsAnew();
}

void QX_StageReward::SetScrollSetting(bool) {
  if (BattleRules::Now().road == &Road::run) return;
  // Handed over and cleared at once, so the stamp falls in one filling and the next one finds 0.
  isTakeRewardAni = std::exchange(justTaken, 0);
  AllReceiveBtn->setActive(CanTake());
  GameEventSubject::SendGameEvent(REFRESH_TABITEM_NOTI);
  SetScrollView();
}

void QX_StageReward::ClearChild() {
  QX_TapItemScroll::ClearChild();
  AllReceiveBtn->setActive(false);
}

/// The last one that was taken stands on top, and the next one below it. When it is taken, it moves up: the next button
/// comes to where the finger is.
void QX_StageReward::ResetScrollPosition() {
  if (!MaxItemCount()) return;
  int last = Rows().getIdFindIdIdex(Way().TakedStageMaxRewardStep);
  // At step 3, with ids from 1, `last` is 2: after a taking the list starts at 1 and then moves to
  // 2, otherwise it stands at 2 directly. Position 0 needs no scrolling.
  if (last > 0) List().SetFocusToDirect(isTakeRewardAni ? last - 1 : last);
  if (last > 0 && isTakeRewardAni) List().SetFocus(last);
}

void QX_StageReward::SetItem(QX_StageRewardItem& row, int position) {
  using enum QX_RewardItem::State;
  const StageReward3& here = Rows().At(position);
  const StageReward3* before = position > 0 ? &Rows().At(position - 1) : nullptr;
  auto* wave = SheetList::Inst->dic_StageData->TryGetValue(here.Stage);
  row.SetActive(wave);
  if (!wave) return;
  int step = Way().TakedStageMaxRewardStep;
  // With rewards behind 5, 10, 15 and so on up to 30, wave 18 reached and step 3, the rows 1 to 3
  // are Taken, 4 is Next, 5 and 6 are Locked. With wave 26 reached and step 0, row 1 is Takeable,
  // 2 to 5 are Waiting and 6 is Next.
  auto state = !IsPassed(here)       ? (!before || IsPassed(*before) ? Next : Locked)
               : here.ID <= step     ? Taken
               : here.ID == step + 1 ? Takeable
                                     : Waiting;
  auto* now = state == Next ? SheetList::Inst->dic_StageData->TryGetValue(Way().MaxClearStage) : nullptr;
  std::string reached = now ? FormatText(LocalizationUI::GetUiText("UI_ETC_337"), NameOf(*now)) : "";
  // The wave that is being fought counts half.
  float way = float(Way().MaxClearStage) + (Way().isRoadWon ? 0.5f : -0.5f);
  // At wave 18, still being fought, `way` is 17.5, between the 15 of the row before and the 20 of
  // this one. The first row has no lower end to give.
  row.SetRewardItem(reached, NameOf(*wave), way, float(here.Stage),
                    before ? std::optional(float(before->Stage)) : std::nullopt);
  row.RewardItem().SetRewardItem(QX_RewardItem::Status::StageReward, here.ID, RewardOf(here), state,
                                 here.ID == isTakeRewardAni);
  // The flag waits until a row that can be taken is drawn, and is used up by it. The id stays, so
  // later fillings point at the same row until it is Taken.
  if (state == Takeable && std::exchange(isTutorialFlag, false)) pointedAt = here.ID;
  TutorialMagnet::Mark(row.RewardItem().node(), *basePanel(),
                       state == Takeable && here.ID == pointedAt ? "StageReward_Get" : "");
  // The wave being fought is still to be won, hence the 1: for a reward behind 20 at wave 18 it
  // says 3.
  row.RewardItem().SetNextGoalText(
      FormatText(LocalizationUI::GetUiText("UI_REWARD_WAVES_LEFT"), here.Stage - Way().MaxClearStage + 1));
}
