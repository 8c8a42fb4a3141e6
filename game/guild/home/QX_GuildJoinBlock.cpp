/*
 * Shows an applicant's rank and name at his row and sends the master's answer to the guild.
 * SetBlock stores whom it concerns, a click hands that id to Decide, and update closes the panel
 * on a release in a later frame than the one it opened in.
 */
#include "game/guild/home/QX_GuildJoinBlock.h"

#include "engine/device/Input.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/guild/GuildScreens.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_COMPONENT(QX_GuildJoinBlock);

using Result = FirebaseManager;

void QX_GuildJoinBlock::InitChild(const PanelData&) { openedAt = world().time().frame; }

void QX_GuildJoinBlock::SetBlock(const std::string& ranking, const Node& at,
                                 const GuildControl::GuildInfo::MemberInfo& applicant) {
  user = applicant.UID;
  LB_Lv->setText(ranking);
  LB_Id->setText(applicant.Nickname);
  AnchorTF->setWorldPosition(at.worldPosition());
}

void QX_GuildJoinBlock::update() {
  if (!IsOpen() || world().time().frame == openedAt) return;
  for (auto& event : world().input().events)
    if (event.kind == InputEvent::Kind::release) return EndPanel();
}

void QX_GuildJoinBlock::OnClick_Approve() { Decide(user, true).forget(); }
void QX_GuildJoinBlock::OnClick_Remove() { Decide(user, false).forget(); }

// Static, with its own copy of the id: the release that clicks also closes the panel, so nothing
// here may lean on its fields.
engine::Task<> QX_GuildJoinBlock::Decide(std::string user, bool lets) {
  GuildControl& guild = *Account::Inst->Guild;
  auto outcome = co_await GuildScreens::Ask(lets ? guild.DBUpdateDataGuildMemberApprove(std::move(user))
                                                 : guild.DBUpdateDataGuildMemberRefuse(std::move(user)));
  // No outcome ends it without an event. After an error code the event still goes out, so that
  // listeners look again.
  if (!outcome) co_return;
  if (*outcome == Result::DBResult_ErrorGuildOverMember)
    QX_NoticePanel::ViewPopupPanel(Excel::LanguageEnum::TribeText_059);
  else if (*outcome)
    GuildScreens::TellFault(*outcome);
  else if (lets)
    co_await GuildScreens::Ask(guild.DBGetDataGuildActiveStory());
  GameEventSubject::SendGameEvent(GameEventType::Confirm_Guild_Flag);
}
