/*
 * Shows one guild and lets the player join it or withdraw from it. InitChild keeps a copy of the
 * guild and sets the button by the player's membership; the two coroutines then send the request
 * and, where things have changed, ask the guild screen to load again through Refresh_Guild_Panel.
 */
#include "game/guild/join/QX_GuildPopupInfo.h"

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_COMPONENT(QX_GuildPopupInfo);

using Text = Excel::LanguageEnum;
using Result = FirebaseManager;

void QX_GuildPopupInfo::InitChild(const PanelData& data) {
  if (!Account::isSetInst()) return;
  shown = data.Get<GuildControl::GuildInfo>(0);
  card->Show(shown);
  const GuildControl& mine = *Account::Inst->Guild;
  bool isMine = mine.GuildUID() == shown.GuildUID;
  JoinConfirBtn->SetText(mine.IsMembershipGuild() && isMine ? Text::TribeText_088 : Text::TribeText_026);
  JoinConfirBtn->setToolTipDesc(Text::TribeText_057);
  // Without a guild he may join, and at his own he may withdraw. Tied to another guild, he sees
  // the join text on a disabled button, with the tooltip as the reason.
  JoinConfirBtn->SetEnable(!mine.IsMembershipGuild() || isMine);
  JoinConfirBtn->SetEventDelegate(
      [this] { (Account::Inst->Guild->IsMembershipGuild() ? OnClick_RemoveGuild() : OnClick_GuildJoin()).forget(); });
}

engine::Task<> QX_GuildPopupInfo::OnClick_GuildJoin() {
  constexpr int daysToMinutes = 16;
  if (!GuildScreens::HasName()) co_return;
  Ref<QX_GuildPopupInfo> self(this);
  auto outcome = co_await GuildScreens::Ask(Account::Inst->Guild->DBUpdateDataGuildMemberJoin(shown.GuildUID));
  if (!outcome) co_return;
  // The cases that break go on to close the popup and reload, since the player's or the guild's
  // state differs from what is shown. Those that return leave the popup open, as the guild is
  // still there.
  switch (*outcome) {
    case Result::DBResult_Success:
      break;
    case Result::DBResult_ErrorGuildNotJoin:
      QX_NoticePanel::ViewPopupPanel(Text::TribeText_057);
      break;
    case Result::DBResult_ErrorGuildNotExists:
      QX_NoticePanel::ViewPopupPanel(Text::TribeText_058);
      break;
    case Result::DBResult_ErrorGuildOverMember:
      QX_NoticePanel::ViewPopupPanel(Text::TribeText_059);
      co_return;
    case Result::DBResult_ErrorGuildLeaveCooltime:
      QX_NoticePanel::ViewPopupPanel(
          FormatText(LocalizationUI::GetUiText("Guild_JoinLater"),
                     TimeControl::ConvertSecToTimeTypeString(std::max(0., Account::Inst->Guild->ExitCooltimeLeft()),
                                                             daysToMinutes)));
      co_return;
    case Result::DBResult_ErrorGuildJoinNotConditionStage:
      QX_NoticePanel::ViewPopupPanel(Text::TribeText_084);
      co_return;
    default:
      GuildScreens::TellFault(*outcome);
      co_return;
  }
  // He is in, or things are not as the list has shown them.
  if (self) self->EndPanel();
  GameEventSubject::SendGameEvent(GameEventType::Refresh_Guild_Panel);
}

engine::Task<> QX_GuildPopupInfo::OnClick_RemoveGuild() {
  // The popup closes before the request, so nothing after this line may use its members.
  EndPanel();
  if (co_await GuildScreens::Ask(Account::Inst->Guild->DBUpdateDataGuildMemberWithdraw()))
    GameEventSubject::SendGameEvent(GameEventType::Refresh_Guild_Panel);
}
