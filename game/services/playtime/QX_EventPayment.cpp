/*
 * Shows the steps for time played as a list and pays them out. AdvertAttendent holds the progress
 * and decides what is due; this list draws it and hands over the rewards. A press on a row arrives
 * as ACHIVEMENT_GET_ITEM and leads to Receive(), while the button below takes all due steps at
 * once. Pay() then sends ASSETPANEL_UPDATE_EVENT_DATA, which comes back here and redraws the list.
 * While it is shown, the list also refreshes when the second changes.
 */
#include "game/services/playtime/QX_EventPayment.h"

#include "game/account/Account.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/quests/GuideQuestControl.h"
#include "game/services/ads/ADManager.h"
#include "game/services/playtime/AdvertAttendent.h"
#include "game/services/playtime/ConnectedEvent.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/lists/QX_Game_TabList.h"

REGISTER_COMPONENT(QX_EventPayment);

using enum GameEventType;

namespace {

const Excel::ConnectedEventDic& Steps() { return *Excel::SheetList::Inst->dic_ConnectedEvent; }
AdvertAttendent& Played() { return *Account::Inst->advert; }

const QX_Game_TabItem::Badge gifts(TabItemList::EVENT_TIME, [] {
  // isNextRewardOn() has to be asked first, since it also starts a new day; only then does
  // isAdRewardOn() speak of today.
  return Account::isSetInst() && (Played().isNextRewardOn() || Played().isAdRewardOn());
});

}  // namespace

// --- taking ----------------------------------------------------------------------------------------------------------

void QX_EventPayment::Pay(const std::vector<RewardItem>& rewards) {
  // Nothing due means no reward panel, no quest progress and no event.
  if (rewards.empty()) return;
  QX_RewardGetPanel::RewardKeyList list;
  QX_RewardGetPanel::AppendRewardList(list, rewards);
  QX_RewardGetPanel::RewardGetComplete(list, "", false);
  // Each reward counts for the quest, so taking two steps at once adds 2.
  Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_022, int(rewards.size()), 0);
  GameEventSubject::SendGameEvent(ASSETPANEL_UPDATE_EVENT_DATA);
}

/// The next step, whichever row was pressed; after the last one its reward once more, for an ad.
void QX_EventPayment::Receive() {
  // Ordinary steps go first, and the call also starts a new day, which would withdraw yesterday's
  // ad reward before it is asked for below.
  if (auto* step = Played().setNextReward()) return Pay({step->Reward()});
  if (!Played().isAdRewardOn()) return;
  // The reward is copied now, because curStepLv may be back at 0 when the ad ends and would no
  // longer lead to the last row.
  auto give = [reward = Steps().Step(Played().curStepLv - 1)->Reward()](bool isEarned) {
    if (!isEarned) return;
    Played().SetAdRewardReceive();  // a new day may have begun meanwhile: he has watched all the same
    Pay({reward});
  };
  ADManager::ShowRewardAd(Excel::ADType::AdvertAttendentReward, give, true);
}

// Ends by itself, as each step taken moves curStepLv on until none is due. The rewards are
// collected first, so that they are shown in one panel.
void QX_EventPayment::OnClickAllReceive() {
  std::vector<RewardItem> rewards;
  while (auto* step = Played().setNextReward()) rewards.push_back(step->Reward());
  Pay(rewards);
}

// --- the list --------------------------------------------------------------------------------------------------------

int QX_EventPayment::MaxItemCount() { return Account::Inst && Excel::SheetList::Inst ? int(Steps().Count()) : 0; }

void QX_EventPayment::SetScrollSetting(bool) {
  // Done before the rows are drawn, so that they do not show yesterday's steps.
  Played().isResetCheck();
  isShown = true;
  frame->setActive(true);
  confirmBtn->node().setActive(true);
  confirmBtn->SetTopLabel(std::string());
  confirmBtn->SetText(LocalizationUI::GetUiText("UI_REWARD_TAKE_ALL"));
  confirmBtn->SetEventDelegate([this] { OnClickAllReceive(); });
  confirmBtn->EnableUnless(Played().isNextRewardOn() ? "" : LocalizationUI::GetUiText("UI_NOTHING_TO_TAKE"));
  SetScrollView();
}

/// The present step stands below the last one that was taken.
void QX_EventPayment::ResetScrollPosition() {
  // Remembered so that the next Refresh() scrolls only if the step has changed since.
  shownStep = Played().curStepLv;
  if (Played().curStepLv > 1) List().SetFocusToDirect(Played().curStepLv - 1);
}

void QX_EventPayment::ClearChild() {
  QX_TapItemScroll::ClearChild();
  // From here on events and update() are ignored until SetScrollSetting() runs again.
  isShown = false;
  frame->setActive(false);
  confirmBtn->node().setActive(false);
}

std::vector<GameEventType> QX_EventPayment::ChildEventList(std::vector<GameEventType> list) {
  list.insert(list.end(), {ACHIVEMENT_GET_ITEM, ASSETPANEL_UPDATE_EVENT_DATA});
  return list;
}

void QX_EventPayment::ChildHandleGameEvent(GameEvent& ge) {
  if (!isShown) return;
  if (ge == ASSETPANEL_UPDATE_EVENT_DATA) return Refresh();
  // Other lists send this event too, so the number it carries must name this kind of reward.
  if (ge == ACHIVEMENT_GET_ITEM && ge.ReadInt() == int(QX_RewardItem::Status::EVENT_TIME)) Receive();
}

void QX_EventPayment::Refresh() {
  List().UpdateChildren();
  int step = Played().curStepLv;
  // Scrolls only when the step has moved on, so that the refresh each second does not pull the
  // list away from where the player scrolled. After a new day the step is 0, and max() keeps the
  // index from being -1.
  if (std::exchange(shownStep, step) != step) List().SetFocus(std::max(step - 1, 0));
  confirmBtn->EnableUnless(Played().isNextRewardOn() ? "" : LocalizationUI::GetUiText("UI_NOTHING_TO_TAKE"));
  GameEventSubject::SendGameEvent(REFRESH_TABITEM_NOTI);
}

void QX_EventPayment::update() {
  // exchange() stores the present second and gives back the one before, so frames within the same
  // second stop here.
  if (!isShown || !Account::isSetInst() || std::exchange(second, TimeControl::Secs()) == TimeControl::Secs()) return;
  Refresh();
}

/// Time that was played beyond a step counts for the ones after it, too. Each step says how long there is to play until
/// then, the steps before it included.
void QX_EventPayment::SetItem(QX_StageRewardItem& row, int realIndex) {
  using enum QX_RewardItem::State;
  AdvertAttendent& played = Played();
  // After the last step curStepLv is one past the end, so the row before it is the one offered
  // again for an ad.
  bool isForAd = played.isAdRewardOn() && realIndex == played.curStepLv - 1;
  double passed = played.TodayPassedTime - double(played.TodayReceivedTime);
  // Takes off what the open steps before this row still use up. With steps of 300 and 600, none
  // taken and 400 seconds played, the second row has 100 and still needs 500.
  for (int before = played.curStepLv; before < realIndex; before++) passed -= Steps().Step(before)->ConnectedTime;
  double needed = Steps().Step(realIndex)->ConnectedTime, remain = std::max(needed - passed, 0.);
  bool isNow = realIndex == played.curStepLv;
  // The order decides: the ad row is also below curStepLv and would otherwise count as taken.
  // Waiting means that the time is reached, but a step before it has to be taken first.
  auto state = isForAd                        ? Takeable
               : realIndex < played.curStepLv ? Taken
               : isNow && remain <= 0         ? Takeable
               : remain <= 0                  ? Waiting
                                              : Next;
  row.SetRewardItem("", std::to_string(realIndex + 1), float(played.curStepLv), float(realIndex),
                    realIndex > 0 ? std::optional(float(realIndex)) : std::nullopt);
  row.ChangeGuageColor(ColorGuage);
  // The bar fills with the time for this row alone: 500 of 600 seconds left gives about 0.17, and
  // a taken row is full.
  row.setScale(realIndex < played.curStepLv ? 1 : float(1 - std::min(remain / needed, 1.)));
  QX_RewardItem& gift = row.RewardItem();
  gift.SetRewardItem(QX_RewardItem::Status::EVENT_TIME, realIndex, Steps().Step(realIndex)->Reward(), state);
  gift.SetNextGoalText(TimeControl::ConvertSecToTimeTypeString(remain, 1));
  gift.SetAdIcon(isForAd);
}
