/*
 * Shows the player's guild with one list that holds either the news or the members' messages. Both
 * come from the guild's ActiveStorys; a flag picks which of them stand in the rows, and ShowFilter
 * must run after it changes. RefreshActiveStory sorts the stories, lets MarkUnread find the newest
 * message, then builds rows from the texts that TextOf gives. The actions of a member, writing and
 * leaving, wait for the cloud and so check what is still there before they go on.
 */
#include "game/guild/home/QX_GuildOurInfo.h"

#include <algorithm>

#include "engine/device/Input.h"
#include "engine/device/Preferences.h"
#include "engine/widgets/pointer/Pointer.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildTables.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/services/chat/ChattingControl.h"
#include "game/tables/heroes/WeaponGrade.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"
#include "game/ui/screens/QX_InputPanel.h"

REGISTER_COMPONENT(QX_GuildOurInfo);
REGISTER_COMPONENT(QX_GuildOurInfo_tem);

using Text = Excel::LanguageEnum;
using Result = FirebaseManager;

namespace {

/// Empty when a table no longer knows what it is about.
std::string TextOf(const GuildControl::ActiveStory& story) {
  const Excel::SheetList& sheets = *Excel::SheetList::Inst;
  // Weapons and passives carry a table id here; for the other kinds data is text, and the number
  // goes unused.
  int id = std::atoi(story.data.c_str());
  switch (story.type) {
    case GuildControl::ActiveStoryType_Wepon: {
      const Excel::Arms* weapon = sheets.dic_Arms->TryGetValue(id);
      if (!weapon) return "";
      std::string color = fmt::format("Weapon_{}_TextColor", NameOf(App::Enum::WEAPON_GRADE(weapon->Grade)));
      return FormatText(Say(Text::UI_BROADCAST_ARMS), story.nick,
                        sheets.dic_CONST_STRING->GetWeaponGradeColorString(color), std::string(weapon->Name));
    }
    case GuildControl::ActiveStoryType_Message:
      return FormatText(LocalizationUI::GetUiText("Guild_Said"), story.nick, story.data);
    case GuildControl::ActiveStoryType_NewJoin:
      return FormatText(Say(Text::TribeText_079), story.data);
    case GuildControl::ActiveStoryType_Leave:
      return FormatText(Say(Text::TribeText_080), story.data);
    case GuildControl::ActiveStoryType_LevelUp:
      return Say(Text::TribeText_081);
    case GuildControl::ActiveStoryType_PassiveUp: {
      const Excel::GuildPassive* passive = sheets.dic_GuildPassive->TryGetValue(id);
      return passive ? FormatText(Say(Text::Trive_History_005), std::string(passive->Name)) : "";
    }
    case GuildControl::ActiveStoryType_Support:
      return FormatText(Say(Text::TribeText_083), LocalizationUI::GetUiText(story.data));
    default:
      return "";
  }
}

/// Of whom the player has hidden he reads nothing here either. A message has only the writer's name.
bool IsHidden(const GuildControl::ActiveStory& story) {
  // News is not hidden, and without a guild there is no member list to search.
  if (story.type != GuildControl::ActiveStoryType_Message || !MyGuild().MyGuildInfo) return false;
  // The name leads to a member and his UID to the player's block list. A writer who is not in the
  // member list therefore stays visible.
  return std::ranges::any_of(MyGuild().MyGuildInfo->MemberList, [&](auto& member) {
    return member.Nickname == story.nick && Account::Inst->Chatting->BlockUserContains(member.UID);
  });
}

}  // namespace

void QX_GuildOurInfo_tem::SetItem(const GuildControl::ActiveStory& story, const std::string& text) {
  DateTime at = OwnTime(story.time);
  // What players have written stands as it is; only the names of weapons have a colour.
  MessageLabel->setInlineColors(story.type == GuildControl::ActiveStoryType_Wepon);
  MessageLabel->setText(FormatDate(at, LocalizationUI::GetUiText("RaidFirstKillTimerText_002")) + "  " + text);
}

// --- what shows ------------------------------------------------------------------------------------------------------

void QX_GuildOurInfo::Show() {
  // Opening the page starts with the news; Renew alone keeps what the player has chosen.
  _isShowActiveStoryMessage = false;
  tooltip->setActive(false);
  Renew();
}

void QX_GuildOurInfo::Renew() {
  // Comes before the check for a guild, so that the list and its button are set without one, too.
  ShowFilter();
  if (!MyGuild().MyGuildInfo) return;
  card->Show(*MyGuild().MyGuildInfo);
  managementObj->setActive(MyGuild().isGuildMaster());
  GuildRaidBtn->SetIconText("Icon_Topmain_TribeBattleRanking02", Say(Text::TribeBattle_Text_004), 58, 58);
  GuildRaidBtn->SetEventDelegate([this] { OnEventGuildRaidMove(); });
  constexpr int most = GuildRaidControl::MaxDayBattleCount;
  const GuildRaidControl& raid = *MyGuild().raid;
  // Needs both a running season and a chosen area; index 0 counts as none chosen.
  OBJ_RaidCount->setActive(GuildRaidControl::IsGuildRaidSeason() && raid.GetRaidChoiceAreaIndex());
  // Shows what is left, not what is won: if the most were 3, one win would give "2/3", and four
  // wins "0/3" rather than a negative number.
  LB_RaidCount->setText(fmt::format("{}/{}", std::clamp(most - raid.GetRaidTodayBattleWinCount(), 0, most), most));
}

void QX_GuildOurInfo::ShowFilter() {
  ActivityBtnSprite->setPicture(_isShowActiveStoryMessage ? OnBlue : OnYellow);
  LB_Activity->setText(Say(_isShowActiveStoryMessage ? Text::TribeText_108 : Text::TribeText_004));
  RefreshActiveStory();
}

void QX_GuildOurInfo::SwitchMessageType() {
  _isShowActiveStoryMessage = !_isShowActiveStoryMessage;
  ShowFilter();
}

void QX_GuildOurInfo::MarkUnread() {
  constexpr std::string_view key = "GuildMessageRead";
  // Each match overwrites the one before, so the last one wins. That is the newest only because
  // the stories were sorted by time just before this call.
  std::string newest;
  for (auto& story : MyGuild().ActiveStorys)
    if (story.type == GuildControl::ActiveStoryType_Message && story.nick != Account::Inst->accountLV->Nick &&
        !IsHidden(story))
      newest = fmt::format("{} {}", story.time, story.nick);
  auto& device = world().part<Preferences>();
  // A message is known by time and writer, such as "100 Ann". With no message of others there is
  // nothing unread.
  bool isUnread = !newest.empty() && device.text(key) != newest;
  // Noted as read only while the messages are on view; under the news the dot shows instead.
  if (isUnread && _isShowActiveStoryMessage) device.set(key, newest);
  unreadDot->setActive(isUnread && !_isShowActiveStoryMessage);
}

/// The newest stand below, and in view.
void QX_GuildOurInfo::RefreshActiveStory() {
  auto& stories = MyGuild().ActiveStorys;
  // Sorts the guild's own list, not a copy. Stories of the same time keep their order.
  std::ranges::stable_sort(stories, {}, &GuildControl::ActiveStory::time);
  MarkUnread();
  rows.Begin(*OriginItem, GridObj->node());
  for (auto& story : stories) {
    // Skips whatever is not of the chosen kind: under the news a message gives true != false and
    // is left out, and under the messages a piece of news gives false != true.
    if ((story.type == GuildControl::ActiveStoryType_Message) != _isShowActiveStoryMessage || IsHidden(story)) continue;
    // The text is made first, because Next already takes up a row and an empty text should leave
    // no gap.
    if (std::string text = TextOf(story); !text.empty()) rows.Next().SetItem(story, text);
  }
  rows.End();
  NothingHere->setActive(rows.Count() == 0);
  GridObj->arrange();
  scrollView->resetPosition();
  // Twelve rows of height 50 make 600; in a view of 400 it moves to the lower end. A list that
  // fits stays at the top, where the reset has put it.
  if (float(rows.Count()) * GridObj->cell.y > scrollView->height()) scrollView->setDragAmount(0, 1);
}

void QX_GuildOurInfo::update() {
  // While something is selected, such as a text field, a space belongs to it and must not switch
  // the list.
  if (world().part<Pointer>().selected()) return;
  for (auto& event : world().input().events)
    if (event.kind == InputEvent::Kind::text && event.text == " ") return SwitchMessageType();
}

// --- what a member does ----------------------------------------------------------------------------------------------

void QX_GuildOurInfo::OnClick_MessageInput() {
  // These fields are static and shared by all who use the input panel, so each is set before it
  // opens, the empty description included.
  QX_InputPanel::TitleText = Say(Text::TribeText_086);
  QX_InputPanel::DescText = {};
  QX_InputPanel::ButtonText = Say(Text::UI_ETC_011);
  constexpr int letters = 40;
  QX_InputPanel::MaxLetters = letters;
  // The input panel may finish after this page is gone, hence the reference. An empty message is
  // not sent.
  QX_InputPanel::CompletedAction = [self = Ref<QX_GuildOurInfo>(this)](std::string message) {
    if (self && !message.empty()) self->OnMessageInput(std::move(message)).forget();
  };
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_INPUTPANEL);
}

engine::Task<> QX_GuildOurInfo::OnMessageInput(std::string message) {
  Ref<QX_GuildOurInfo> self(this);
  auto told = MyGuild().DBUpdateDataGuildActiveStory(GuildControl::ActiveStoryType_Message, std::move(message));
  auto outcome = co_await GuildScreens::Ask(std::move(told));
  // Checked before the fault is told: once the page or the account is gone, nobody is told
  // anything.
  if (!outcome || !self || !Account::isSetInst()) co_return;
  if (*outcome) co_return GuildScreens::TellFault(*outcome);
  _isShowActiveStoryMessage = true;  // so that he sees what he has written
  // An inactive page keeps the choice without drawing rows.
  if (node().active()) ShowFilter();
}

void QX_GuildOurInfo::OnClick_GuildLeave() {
  QX_NoticePanel::ViewPopupPanelBtn(
      Say(Text::TribeText_048) + "\n\n" + Say(Text::TribeText_050), Say(Text::TribeText_047),
      [self = Ref<QX_GuildOurInfo>(this)] {
        if (self) self->OnGuildLeaveConfirm().forget();
      },
      {}, {}, Say(Text::TribeText_047));
}

engine::Task<> QX_GuildOurInfo::OnGuildLeaveConfirm() {
  if (!MyGuild().MyGuildInfo) co_return;
  // Panel and name are taken before the request, since after leaving the guild's data may no
  // longer be there to read the name from.
  Ref<BasePanel> panel(node().findUp<BasePanel>());
  std::string name = MyGuild().MyGuildInfo->GuildName;
  auto outcome = co_await GuildScreens::Ask(MyGuild().DBUpdateDataGuildMemberLeave());
  if (!outcome) co_return;
  if (*outcome) co_return GuildScreens::TellFault(*outcome);
  if (panel) panel->EndPanel();
  QX_NoticePanel::ViewPopupPanel(Say(Text::TribeText_053), FormatText(Say(Text::TribeText_049), name));
  // Makes the flag on the field and GuildDoor look at the membership again.
  GameEventSubject::SendGameEvent(GameEventType::Refresh_GuildFlag);
}

void QX_GuildOurInfo::OnClick_ChangeFlag() {
  if (MyGuild().isGuildMaster())
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildMakePanel, {true});
  else
    QX_NoticePanel::ViewPopupPanel(Text::TribeText_054);
}

void QX_GuildOurInfo::OnClick_Manager() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildManagerPanel); }

void QX_GuildOurInfo::OnEventGuildRaidMove() {
  // Without a current raid the page stays open under the notice; otherwise its panel closes before
  // the raid screen opens.
  if (!Excel::SheetList::Inst->dic_GuildBattle->GetCurrentRaidInfo()) {
    QX_NoticePanel::ViewPopupPanel(Text::TribeBattle_Text_005);
    return;
  }
  if (auto* panel = node().findUp<BasePanel>()) panel->EndPanel();
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildRaidMain);
}
