/*
 * Follows the flag by the Move_GuildFlag_Btn event, and on a tap fills a bubble with the guild's
 * passives, which update closes again by the game clock.
 */
#include "game/guild/flag/QX_GuildFlagBtn.h"

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildTables.h"
#include "game/guild/passives/GuildBonusText.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(GuildStatusText);
REGISTER_COMPONENT(QX_GuildFlagBtn);

/// The flag may stand there already.
void QX_GuildFlagBtn::firstUpdate() {
  // Hidden before the request goes out: hiding afterwards could undo an answer that came during
  // the send.
  button->setActive(false), bubbleObj->setActive(false);
  GameEventSubject::SendGameEvent(GameEventType::Refresh_GuildFlag);
}

void QX_GuildFlagBtn::Move(GameEvent& ge) {
  // The order is that of the sender, QX_GuildFlag::setFlag: x, y, then 1 for shown or -1 for
  // hidden.
  float x = ge.ReadFloat(), y = ge.ReadFloat();
  bool isShown = ge.ReadFloat() == 1;
  node().setWorldPosition({x, y, 0});
  button->setActive(isShown);
  if (!isShown) bubbleObj->setActive(false);
}

void QX_GuildFlagBtn::OnBtnClick() {
  constexpr std::int64_t shows = 5;  // seconds
  if (!Account::isSetInst() || !Account::Inst->Guild->IsMembershipRegular()) return;
  const GuildControl& guild = *Account::Inst->Guild;
  guildTitle->setText(guild.MyGuildInfo->GuildName);
  texts.Begin(*origin, grid->node());
  for (auto& learned : guild.Passives)
    if (auto* passive = Excel::SheetList::Inst->dic_GuildPassive->TryGetValue(learned.Index))
      texts.Next().SetText(GuildBonusText::Name(*passive),
                           GuildBonusText::Rounded(*passive, passive->ValueAt(learned.Level)));
  texts.End();
  if (texts.Count() == 0) return;
  bubbleObj->setActive(true);
  // Three lines of height 30 need 112 + 3 * 30 = 202 with the default room.
  frame->setHeight(FrameRoom + float(texts.Count()) * grid->cell.y);
  grid->arrange();
  // Another tap starts the time anew: taps at 100 and 103 close it at 108.
  bubbleOffTime = TimeControl::Secs() + shows;
}

void QX_GuildFlagBtn::update() {
  if (!bubbleOffTime || TimeControl::Secs() < bubbleOffTime) return;
  bubbleOffTime = 0;
  bubbleObj->setActive(false);
}

void QX_GuildFlagBtn::OnClickShop() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildShop); }
