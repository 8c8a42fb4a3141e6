/*
 * Lists the quests of the day, with a claim button in each row and one for all. Choosing the tab
 * copies the sheet's ids into shown and sorts them there; a row gets its id by index and reads the
 * quest's state from the account when it draws. Progress reports only mark rows as stale and
 * refresh the claim-all button. A claim goes to the account's achievement manager before the
 * badges are told.
 */
#include "game/quests/lists/QX_DailyQuest.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/hud/modes/ModeCard.h"
#include "game/quests/AchievementManager.h"
#include "game/quests/counting/Quests.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/lists/QX_Game_TabList.h"
#include "game/ui/parts/SmallWidgets.h"

REGISTER_COMPONENT(QX_DailyQuest);
REGISTER_COMPONENT(QX_DailyQuest_Item);

using Excel::DailyQuestDic;
using Excel::SheetList;
using State = DailyQuest::State;

namespace {

// With no account set there is nothing to claim, and the manager is not touched.
bool CanClaimToday() { return Account::isSetInst() && Account::Inst->achievement->DailyQuests().GetReceiveItem() > 0; }

const QX_Game_TabItem::Badge dailyBadge(TabItemList::Reward_DailyQuest, CanClaimToday);

}  // namespace

// --- a row -----------------------------------------------------------------------------------------------------------

std::string QX_DailyQuest_Item::TitleOf(const Excel::DailyQuest& row) {
  // A PlayTime parameter is divided as a float, so 90 gives 1.5 and not 1; other types pass theirs
  // unchanged.
  std::string name = row.QuestName;
  return row.QuestType == DailyQuestDic::PlayTime ? FormatText(name, float(row.QuestParameter) / 60)
                                                  : FormatText(name, row.QuestParameter);
}

void QX_DailyQuest_Item::SetNewItem(int keyList) {
  CurrentQuest = keyList;
  Draw();
}

void QX_DailyQuest_Item::Draw() {
  auto* row = SheetList::Inst->dic_DailyQuest->TryGetValue(CurrentQuest);
  // An id that the sheet lacks hides the row; a later valid one shows it again.
  node().setActive(row);
  if (!row) return;
  auto* quest = Account::Inst->achievement->DailyQuests().TryGetValue(CurrentQuest);
  // A quest the account has no entry for counts as Idle, with a value of 0.
  State state = quest ? quest->state() : State::Idle;
  bool isTaken = state == State::RewardGetComplete;
  BGSprite->setColor(row->QuestType == DailyQuestDic::FinalDailyQuestType ? TopColor : baseColor);
  AchiInfo->setText(TitleOf(*row));
  // The count stops at the goal: 25 of 20 reads 20/20.
  ShowProgress(quest ? std::min(quest->value(), row->QuestParameter) : 0, row->QuestParameter);
  ShowButton(state == State::RewardGetEnable, isTaken, LocalizationUI::GetUiText(Excel::LanguageEnum::UI_ETC_350));
  // The modes that some of them want open later.
  std::string lock = row->QuestType == DailyQuestDic::CKClear ? ModeCard::LockOf(UI_PANEL::QX_CKPanel)
                     : row->QuestType == DailyQuestDic::DungeonClear
                         ? ModeCard::LockOf(UI_PANEL::QX_RouletteDungeonEnterPanel)
                         : "";
  // ShowButton has just set the button's text, so the lock's text must come after it to stay.
  if (!lock.empty()) ConfirmBtn->SetText(lock);
  EffectObj->setActive(quest && !isTaken);
  Icon_Clear->setActive(isTaken);
  mainItemView->SetReward(row->QuestRewardType, 0, row->QuestRewardCount);
}

void QX_DailyQuest_Item::OnClick_Confirm() { Account::Inst->achievement->ReceiveDailyQuest(CurrentQuest, true); }

// --- the list --------------------------------------------------------------------------------------------------------

std::vector<GameEventType> QX_DailyQuest::ChildEventList(std::vector<GameEventType> list) {
  list.push_back(GameEventType::ACHIVEMENT_DAILY_REFRESH);
  return list;
}

void QX_DailyQuest::ChildHandleGameEvent(GameEvent&) {
  // While the list's node is off the button is left alone; SetScrollSetting brings it up to date
  // when the tab is chosen.
  if (List().node().activeSelf()) ShowReceiveAll();
}

void QX_DailyQuest::ShowReceiveAll() {
  EnableUnless(*ReceiveAll, CanClaimToday() ? "" : LocalizationUI::GetUiText("UI_NOTHING_TO_TAKE"));
}

void QX_DailyQuest::SetScrollSetting(bool) {
  AchievementManager& quests = *Account::Inst->achievement;
  // A copy of its own: sorting must not disturb the sheet's KeyList, whose order the shortcut on
  // the main screen goes by.
  shown = SheetList::Inst->dic_DailyQuest->KeyList;
  // SortedAchive answers with a signed number, below 0 when x goes first, while sort wants a bool.
  std::ranges::sort(shown, [&](int x, int y) { return quests.SortedAchive(x, y) < 0; });
  ReceiveAll->node().setActive(true);
  ShowReceiveAll();
  GameEventSubject::SendGameEvent(GameEventType::REFRESH_TABITEM_NOTI);
  SetScrollView();
}

void QX_DailyQuest::ClearChild() {
  QX_TapItemScroll::ClearChild();
  // Undoes the setActive(true) of SetScrollSetting.
  ReceiveAll->node().setActive(false);
}

void QX_DailyQuest::OnClick_ReceiveAll() {
  Account::Inst->achievement->ReceiveDailyQuestAll(true);
  // Asked after the claim, so the button shows whether something is still left.
  ShowReceiveAll();
  GameEventSubject::SendGameEvent(GameEventType::REFRESH_TABITEM_NOTI);
}
