/*
 * Picks one quest of the day for the main screen and turns a touch into a claim or a way to the
 * place where the quest is done. Progress events only set isStale; the next update with an account
 * runs DailyUIRefresh, which chooses the quest and either fills the widgets through SetDailyQuest
 * or hides them. The choice is left in QuestRewardIdx and _tableDailyQuest, and
 * OnclickOpenDailyQuest goes by these two. ObjectRefresh tells the listeners when the view appears
 * or goes.
 */
#include "game/quests/lists/QX_DailyQuestShortCut.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/hud/modes/ModeCard.h"
#include "game/quests/AchievementManager.h"
#include "game/quests/counting/Quests.h"
#include "game/quests/guide/QuestColors.h"
#include "game/quests/lists/QX_DailyQuest.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_DailyQuestShortCut);

using Excel::DailyQuestDic;
using Excel::SheetList;
using enum GameEventType;
using State = DailyQuest::State;
using Text = Excel::LanguageEnum;

namespace {

// step is an out parameter: when the answer is Locked, the caller can show its Text.
bool IsLocked(const char* panel, const Excel::Tutorial*& step) {
  return btnOpenPopupTutorial::FindTutorialNotifi(panel, step, true) == btnOpenPopupTutorial::Locked;
}

/// The quest is done in a mode that does not let the player in yet.
bool IsClosed(const Excel::DailyQuest& quest) {
  const Account& account = *Account::Inst;
  // The level must be above nPvP_StartLevel, not equal to it: with 10 there, level 10 is closed
  // and 11 is open. OnclickOpenDailyQuest uses the same bound.
  if (quest.QuestType == DailyQuestDic::PvpPlay)
    return account.accountLV->CurrentLV <= SheetList::Inst->dic_CONST->nPvP_StartLevel;
  REWARD_TYPE ticket = quest.QuestType == DailyQuestDic::DungeonClear ? REWARD_TYPE::DUNGEON_TICKET
                       : quest.QuestType == DailyQuestDic::CKClear    ? REWARD_TYPE::CK_Ticket
                                                                      : REWARD_TYPE::NONE;
  // One mode with this ticket that is not open yet is enough. A mode opens once MaxClearStage has
  // gone beyond opensBehind: with 300 there, stage 300 is still closed and 301 is open. Types
  // without a ticket count as open.
  return ticket != REWARD_TYPE::NONE && std::ranges::any_of(ModeCard::All(), [&](const ModeCard& mode) {
           return mode.ticket == ticket && mode.opensBehind >= account.loopStageNum->MaxClearStage;
         });
}

}  // namespace

std::vector<GameEventType> QX_DailyQuestShortCut::EventList() {
  return {ACHIVEMENT_DAILY_REFRESH, ASSETPANEL_SHORTCUT_POSITION_CONTROL_CALL, ASSETPANEL_STAGE};
}

void QX_DailyQuestShortCut::HandleGameEvent(GameEvent& ge) {
  // Whoever asks is answered at once with the present state, without a redraw; ObjectRefresh by
  // itself reports only changes.
  if (ge == ASSETPANEL_SHORTCUT_POSITION_CONTROL_CALL)
    GameEventSubject::SendGameEvent(ASSETPANEL_SHORTCUT_POSITION_CONTROL, ActiveObj);
  else
    isStale = true;
}

void QX_DailyQuestShortCut::update() {
  // isSetInst() is asked first, so isStale stays set until there is an account and the first
  // drawing is not lost.
  if (Account::isSetInst() && std::exchange(isStale, false)) DailyUIRefresh();
}

void QX_DailyQuestShortCut::DailyUIRefresh() {
  // Both are cleared before any way out, so a touch cannot act on a quest that no longer shows.
  QuestRewardIdx = {};
  _tableDailyQuest = nullptr;
  const Excel::Tutorial* step = nullptr;
  if (IsLocked("QX_EventPanel", step)) return ObjectRefresh(false);
  auto& table = *SheetList::Inst->dic_DailyQuest;
  auto& quests = Account::Inst->achievement->DailyQuests();
  // The candidates: next can be done or claimed now, closed waits for its mode to open, last is
  // the quest of type FinalDailyQuestType.
  struct Shown {
    const DailyQuest* quest = nullptr;
    const Excel::DailyQuest* row = nullptr;
  } next, closed, last;
  for (int id : table.KeyList) {
    auto* quest = quests.TryGetValue(id);
    auto* row = table.TryGetValue(id);
    if (!quest || !row || quest->state() == State::RewardGetComplete) continue;
    // Only an Idle quest can land in closed; one that is ready to be claimed goes to next even if
    // its mode is shut. In each place the first in KeyList order stays.
    Shown& place = row->QuestType == DailyQuestDic::FinalDailyQuestType ? last
                   : quest->state() == State::Idle && IsClosed(*row)    ? closed
                                                                        : next;
    if (!place.quest) place = {quest, row};
  }
  if (!next.quest) next = closed;
  bool finalWaits = last.quest && last.quest->state() == State::RewardGetEnable;
  // The final quest takes over when nothing else is left, or when it can be claimed while the
  // chosen one is still Idle. If the chosen one can be claimed as well, it goes before the final
  // quest.
  if (!next.quest || (next.quest->state() == State::Idle && finalWaits)) next = last;
  if (next.quest)
    SetDailyQuest(*next.quest, *next.row);
  else
    ObjectRefresh(false);
}

void QX_DailyQuestShortCut::SetDailyQuest(const DailyQuest& quest, const Excel::DailyQuest& questTable) {
  _tableDailyQuest = &questTable;
  ObjectRefresh(true);
  // Quests already taken were passed over in DailyUIRefresh, so whatever is not Idle here is
  // treated as claimable.
  bool isDone = quest.state() != State::Idle;
  int target = questTable.QuestParameter, value = std::min(quest.value(), target);
  if (isDone) QuestRewardIdx = questTable.Idx;
  // The max keeps a target of 0 from dividing by zero; 7 of 20 fills 0.35.
  GuageSprite->setAmount(isDone ? 1 : float(value) / float(std::max(target, 1)));
  QuestProgress->setText(isDone ? LocalizationUI::GetUiText(Text::UI_ETC_381) : fmt::format("{}/{}", value, target));
  ShowQuestGround(*Bg_C, isDone);
  PlayQuestType->setFlag("Complete", isDone);
  QuestName->setText(QX_DailyQuest_Item::TitleOf(questTable));
  Reward->SetReward(questTable.QuestRewardType, 0, questTable.QuestRewardCount);
}

void QX_DailyQuestShortCut::ObjectRefresh(bool OnOff) {
  View->setActive(OnOff);
  // Listeners hear only of a change. ActiveObj starts as false, so hiding the view at the start
  // sends nothing.
  if (std::exchange(ActiveObj, OnOff) != OnOff)
    GameEventSubject::SendGameEvent(ASSETPANEL_SHORTCUT_POSITION_CONTROL, OnOff);
}

void QX_DailyQuestShortCut::TellHow(std::string_view key) const {
  QX_ToolTip::SetUpdateToolTIpData(LocalizationUI::GetUiText(key), node().worldPosition(), true);
}

void QX_DailyQuestShortCut::OnclickOpenDailyQuest() {
  if (QuestRewardIdx) return Account::Inst->achievement->ReceiveDailyQuest(*QuestRewardIdx, true);
  UICtrl& screens = *UICtrl::Inst;
  if (!_tableDailyQuest) {
    screens.ShowPanel(UI_PANEL::QX_AchiPanel, {TabItemList::Reward_DailyQuest});
    return;
  }
  switch (_tableDailyQuest->QuestType) {
    case DailyQuestDic::DungeonClear:
    case DailyQuestDic::CKClear:
      screens.ShowPanel(UI_PANEL::QX_DungeonListPanel);
      break;
    case DailyQuestDic::PvpPlay: {
      const Excel::Tutorial* step = nullptr;
      int level = SheetList::Inst->dic_CONST->nPvP_StartLevel;
      // The tutorial's lock is asked first and explains itself with its own text; the level counts
      // only after it.
      if (IsLocked("QX_PvPInfoPanel", step))
        QX_ToolTip::SetUpdateToolTIpData(step->Text, node().worldPosition(), true);
      else if (Account::Inst->accountLV->CurrentLV > level)
        screens.ShowPanel(UI_PANEL::QX_PvPInfoPanel);
      else
        QX_ToolTip::SetUpdateToolTIpData(FormatText(LocalizationUI::GetUiText(Text::UI_ETC_334), level),
                                         node().worldPosition(), true);
      break;
    }
    case DailyQuestDic::MileagePurchaseProduct: {
      constexpr int Gacha = 3;  // of the shop's tabs on the left
      screens.ShowPanel(UI_PANEL::QX_ShopPanel, {TabItemList::Shop_Package, Gacha});
      break;
    }
    case DailyQuestDic::FinalDailyQuestType:
      screens.ShowPanel(UI_PANEL::QX_AchiPanel, {TabItemList::Reward_DailyQuest});
      break;
    // The others are done right here.
    case DailyQuestDic::WaveClear:
    case DailyQuestDic::MonsterKill:
    case DailyQuestDic::BossKill:
      TellHow("DailyQuest_How_Road");
      break;
    case DailyQuestDic::UseCharacterSkill:
      TellHow("DailyQuest_How_Skills");
      break;
    case DailyQuestDic::UseTouchSkill:
      TellHow("DailyQuest_How_Tap");
      break;
    // Types without a case, PlayTime among them, leave the touch without effect.
    default:
      break;
  }
}
