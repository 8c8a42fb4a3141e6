/*
 * Fills the raid's main screen, shows the time left in the season and reacts to its tabs.
 * InitChild sends GAMEINFO_TAP with the current tab, so the first view is set up by the same
 * handler as a later change. Each update of the open panel looks at the season again and closes
 * the panel once it is missing or over.
 */
#include "game/raid/season/QX_RaidInfoPanel.h"

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"
#include "game/ui/screens/QX_Cartoon.h"

REGISTER_COMPONENT(QX_RaidInfoPanel);

using enum GameEventType;
using enum TabItemList;

void QX_RaidInfoPanel::InitChild(const PanelData&) {
  QX_Cartoon::ViewCartoon(QX_Cartoon::CartoonList::RaidCartton);
  // A battle that ends opens the panel, too, and its season may be over.
  auto* season = Account::isSetInst() ? Account::Inst->Raid->CurrentSheet : nullptr;
  LB_Num->setText(season ? FormatText(LocalizationUI::GetUiText("RAID_TEXT_04"), season->RaidOrder) : "");
  LB_Time->setText("");
  TapItemList->SetNewTapList({Raid_Battle, Raid_Ranking, Raid_Ranking_Last, Raid_Shop});
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(SelectRaid));
}

void QX_RaidInfoPanel::update() {
  if (!IsOpen()) return;
  auto* season = Account::isSetInst() ? Account::Inst->Raid->CurrentSheet : nullptr;
  // A missing season counts as -1 and so ends like one that has run out. In the very second of
  // CloseDay the rest is 0 and the panel still stays; one second later it closes.
  std::int64_t left = season ? season->CloseDay - TimeControl::Secs() : -1;
  if (left < 0) {
    EndPanel();
    if (season) GameEventSubject::SendGameEvent(RAID_REFRESH_TIME_CONTROL, true);
    QX_NoticePanel::ViewPopupPanel(std::string("RaidErrorText_001"));
    return;
  }
  LB_Time->setText(TimeControl::ConvertSecToTimeTypeString(double(left), 10));
}

void QX_RaidInfoPanel::ChildHandleGameEvent(GameEvent& ge) {
  // Has to come first: only the number that comes with GAMEINFO_TAP may be read as a tab.
  if (ge == RAID_ENTER_STAGING) return EndPanel();
  TabItemList tab{ge.ReadInt()};
  // Tabs of other lists arrive by the same event. Leaving here keeps SelectRaid, which the reward
  // panel is opened with, one of these four.
  if (tab != Raid_Battle && tab != Raid_Ranking && tab != Raid_Ranking_Last && tab != Raid_Shop)
    return;  // the shop's own
  SelectRaid = tab;
  RaidDetail->node().setActive(tab == Raid_Battle);  // the rankings hear it themselves
  if (tab == Raid_Battle) RaidDetail->EnableUI();
  if (tab == Raid_Shop) UICtrl::Inst->ShowPanel(UI_PANEL::QX_RaidShop);
}

void QX_RaidInfoPanel::OnClickCloseBtn() {
  EndPanel();
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_DungeonListPanel);
}

void QX_RaidInfoPanel::OnClickMoreInfo() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_RaidRewardPanel, {int(SelectRaid)}); }
