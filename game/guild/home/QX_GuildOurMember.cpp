/*
 * Lists the guild's members or its applicants and lets the master act on them. Choose sets the
 * kind of list and whether it is managed, and RefreshScrollList sorts the guild's members and
 * fills a row for each that fits. A row keeps its own copy of the member and offers either
 * approval, through the QX_GuildJoinBlock panel, or removal after a question. A successful removal
 * notes the day on the device and sends Confirm_Guild_Flag.
 */
#include "game/guild/home/QX_GuildOurMember.h"
#include "game/guildraid/GuildRaidControl.h"

#include <algorithm>

#include "engine/device/Preferences.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guild/home/QX_GuildJoinBlock.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_GuildOurMember);
REGISTER_COMPONENT(QX_GuildOurMember_tem);

using Text = Excel::LanguageEnum;

namespace {

// The key under which the device keeps the day of the last removal.
constexpr const char* kickDay = "TribeMemberKickDay";

}  // namespace

// --- the list --------------------------------------------------------------------------------------------------------

void QX_GuildOurMember::Choose(int listType, bool isManaging) {
  if (isManaging && !MyGuild().isGuildMaster()) return;
  _showListType = listType, _showManagerMenu = isManaging;
  RefreshScrollList();
}

void QX_GuildOurMember::RefreshScrollList() {
  auto& guild = MyGuild().MyGuildInfo;
  if (!guild) return;
  bool isMaster = MyGuild().isGuildMaster();
  // Forced at every refresh, so that a player who is no longer master falls back to the plain list
  // of members.
  if (!isMaster) _showListType = GuildControl::EMember, _showManagerMenu = false;
  using Member = GuildControl::GuildInfo::MemberInfo;
  // Pairs compare by their first part, and false comes before true: the master with rank 50 is
  // (false, 50) and stands before (true, 3) and (true, 7). This reorders the guild's own list.
  std::ranges::stable_sort(guild->MemberList, {}, [&](const Member& member) {
    return std::pair(member.UID != guild->MasterUID, member.Ranking);
  });
  rows.Begin(*OriginItem, GridObj->node());
  for (const Member& member : guild->MemberList) {
    if (member.Membership != _showListType) continue;
    // The master's own row gets no buttons, so he cannot remove himself here.
    bool leads = member.UID == guild->MasterUID;
    rows.Next().SetItem(member, leads, _showManagerMenu && !leads);
  }
  rows.End();
  NothingHere->setActive(rows.Count() == 0);
  masterMenu->setActive(isMaster);
  // Counted over the whole list, whichever kind is on view.
  waitingNoti->setActive(std::ranges::count(guild->MemberList, int(GuildControl::EWaiting), &Member::Membership) > 0);
  bool waiting = _showListType == GuildControl::EWaiting;
  auto mark = [&](Sprite& button, bool chosen) { button.setPicture(chosen ? chosenPicture : otherPicture); };
  // In the managed views one button is marked: waiting for the applicants, manage for the members.
  mark(*membersBtn, !_showManagerMenu), mark(*waitingBtn, waiting), mark(*manageBtn, _showManagerMenu && !waiting);
  GridObj->arrange();
  scrollView->resetPosition();
}

// --- a row -----------------------------------------------------------------------------------------------------------

void QX_GuildOurMember_tem::SetItem(const GuildControl::GuildInfo::MemberInfo& member, bool isLeaderSlot,
                                    bool isManaged) {
  constexpr int largestUnit = 16;  // how the time is written
  // A copy, since a click comes later, when the guild's list may have been sorted or loaded anew.
  member_ = member;
  bool waits = member.Membership == GuildControl::EWaiting;
  ClassLeader->setActive(isLeaderSlot);
  ClassNomal->setActive(!isLeaderSlot);
  NicknameLabel->setText(member.Nickname);
  StageRankLabel->setText(member.Ranking == GuildControl::NoRanking ? Say(Text::TribeText_065)
                                                                    : std::to_string(member.Ranking));
  LastConnection->setText(TimeAgo(TimeControl::CurTime - double(member.ConnectTime), largestUnit));
  MainSprite->setColor(member.UID == FirebaseManager::Inst->UserUid() ? MyslotColor : MemberColor);
  // A managed row shows one of two buttons: approve for one who waits, remove for a member.
  isApprove = isManaged && waits;
  ApproveButton->setActive(isApprove);
  RemoveButton->setActive(isManaged && !waits);
  RaidFlags->setActive(!isManaged && !waits && GuildRaidControl::IsGuildRaidSeason());
  // With two wins the first two flags are lit; wins beyond the number of flags change nothing.
  std::size_t wins = std::size_t(MyGuild().raid->GetRaidTodayBattleWinCount(member.UID));
  for (std::size_t i = 0; i < Icon_RaidFlag.size(); i++)
    Icon_RaidFlag[i]->setPicture(i < wins ? "Icon_PartyOn" : "Icon_PartyOff");
}

void QX_GuildOurMember_tem::ShowApproveBlock() {
  if (!isApprove) return;
  UICtrl& screens = *UICtrl::Inst;
  // ShowPanel may return nothing; the panel is then looked up by its type, and without one nothing
  // happens.
  BasePanel* opened = screens.ShowPanel(UI_PANEL::QX_GuildChattingBlock);
  auto* block = opened ? dynamic_cast<QX_GuildJoinBlock*>(opened)
                       : screens.GetComponetPanel<QX_GuildJoinBlock>(UI_PANEL::QX_GuildChattingBlock);
  // Passes the label's text, so that the block shows the same words as the row, also for a member
  // without a rank.
  if (block) block->SetBlock(StageRankLabel->text(), node(), member_);
}

/// One a day, by the day of the month.
void QX_GuildOurMember_tem::OnClick_Remove() {
  // Counted in UTC: after a removal on the 14th the stored 14 refuses another until the 15th.
  if (world().part<Preferences>().integer(kickDay) == TimeControl::UTCNOW().Day())
    return void(QX_NoticePanel::ViewPopupPanel(Text::UI_ETC_495));
  // The question captures the UID by value, because the row may show somebody else by the time it
  // is answered.
  QX_NoticePanel::ViewPopupPanelBtn(
      FormatText(Say(Text::TribeText_056), member_.Nickname), Say(Text::TribeText_055),
      [user = member_.UID] { OnConfirmRemove(user).forget(); }, {}, {}, Say(Text::TribeText_055));
}

// Static, as the row may be gone when the answer comes; the preferences are therefore reached
// through Game::World().
engine::Task<> QX_GuildOurMember_tem::OnConfirmRemove(std::string user) {
  auto outcome = co_await GuildScreens::Ask(MyGuild().DBUpdateDataGuildMemberKick(std::move(user)));
  if (!outcome) co_return;
  if (*outcome) co_return GuildScreens::TellFault(*outcome);
  // Written after success alone, so a failed attempt does not use up the day.
  Game::World().part<Preferences>().set(kickDay, TimeControl::UTCNOW().Day());
  GameEventSubject::SendGameEvent(GameEventType::Confirm_Guild_Flag);
}
