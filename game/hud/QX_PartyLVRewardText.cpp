/*
 * Shows the new party level for a second when a level event with data arrives, while one icon per
 * level gained flies to its target. The label and the icons run as separate routines, so hiding
 * the label does not cut the flight short.
 */
#include "game/hud/QX_PartyLVRewardText.h"

#include "game/core/text/FormatText.h"
#include "game/stage/coins/DropGoldSendIcon.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_PartyLVRewardText);

void QX_PartyLVRewardText::ChildUpdateAllInfo() {
  rouTine.stop();
  AnchorCenter->setActive(false);
}

/// A battle that loads sends the same event without levels.
void QX_PartyLVRewardText::HandleGameEvent(GameEvent& ge) {
  if (!ge.UseMemoryStream()) return;
  int before = ge.ReadInt(), now = ge.ReadInt();
  // Without this, the Hide of an earlier rise would take the new text away too soon.
  rouTine.stop();
  AnchorCenter->setActive(true);
  PartyLevelText->setText(FormatText(LocalizationUI::GetUiText("UI_ETC_358"), now));
  rouTine = start(Hide());
  start(SendPoints(now - before));
}

Routine QX_PartyLVRewardText::Hide() {
  co_await seconds(1);
  AnchorCenter->setActive(false);
}

Routine QX_PartyLVRewardText::SendPoints(int count) {
  // From level 3 to 5 two icons leave, 0.1 seconds apart; with no gain, none.
  for (; count > 0; count--) {
    DropGoldSendIcon::PlayForward("Effects/Common/eff_DropSpannerAdd", PartyLevelupIcon->worldPosition(),
                                  EndPosition->worldPosition());
    co_await seconds(0.1f);
  }
}
