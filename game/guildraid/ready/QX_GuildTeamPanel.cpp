/*
 * Frames the boss screen with tabs and a countdown. InitChild opens the detail and sends a tab
 * event, which comes back through ChildHandleGameEvent and selects the part to show.
 */
#include "game/guildraid/ready/QX_GuildTeamPanel.h"

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/season/GuildRaidClock.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_GuildTeamPanel);

using enum TabItemList;

void QX_GuildTeamPanel::InitChild(const PanelData&) {
  if (!Account::isSetInst() || !Excel::SheetList::Inst) return;
  detail->Open();
  tabList->SetNewTapList({Guild_Raid_Reward, Guild_Raid_Log, Guild_Raid_Ranking});
  // Sent last, because ShowTab draws from what Open has prepared.
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(Guild_Raid_Reward));
}

void QX_GuildTeamPanel::ChildHandleGameEvent(GameEvent& ge) {
  TabItemList tab{ge.ReadInt()};
  // The event carries a bare number that may name a tab of another list, so only the three tabs of
  // this panel are passed on.
  if (Account::isSetInst() && (tab == Guild_Raid_Reward || tab == Guild_Raid_Log || tab == Guild_Raid_Ranking))
    detail->ShowTab(tab);
}

void QX_GuildTeamPanel::update() {
  if (!IsOpen() || !Excel::SheetList::Inst) return;
  std::int64_t now = TimeControl::Secs();
  // Stores the new second and compares the old one, so the labels are written once a second and
  // not in each frame.
  if (std::exchange(shownSecond, now) == now) return;
  GuildRaidClock clock = GuildRaidClock::Now();
  LB_TimeName->setText(clock.title);
  LB_Time->setText(clock.rest);
}

void QX_GuildTeamPanel::EndPanel() {
  BasePanel::EndPanel();
  if (!Account::isSetInst() || !Excel::SheetList::Inst) return;
  // The map opens only while there is a current raid; otherwise a notice takes its place.
  if (Excel::SheetList::Inst->dic_GuildBattle->GetCurrentRaidInfo())
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildRaidMain);
  else
    QX_NoticePanel::ViewPopupPanel(Excel::LanguageEnum::TribeBattle_Text_005);
}
