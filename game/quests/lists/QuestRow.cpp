/*
 * Fills the progress and the claim button that both kinds of quest row share; a press comes back
 * through the row's own OnClick_Confirm.
 */
#include "game/quests/lists/QuestRow.h"

#include <algorithm>

#include "game/core/events/GameEventSubject.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

using Text = Excel::LanguageEnum;

void QuestRow::ShowProgress(int value, int target) {
  AchiLabel->setText(fmt::format("{}/{}", value, target));
  // A target of 0 is divided as 1, and 25 of 20 stays at 1.
  AchiGuage->setAmount(std::clamp(float(value) / float(std::max(target, 1)), 0.f, 1.f));
}

void QuestRow::ShowButton(bool canClaim, bool isDone, std::string band) {
  ConfirmBtn->SetText(isDone ? Text::UI_ETC_349 : Text::UI_ETC_348);
  ConfirmBtn->setToolTipDesc(isDone ? std::string() : LocalizationUI::GetUiText("UI_REWARD_WHEN_DONE"));
  ConfirmBtn->SetEnable(canClaim);
  ConfirmBtn->SetTopLabel(std::move(band));
  ConfirmBtn->SetEventDelegate([this] {
    // The claim goes first, so that the badges are asked again after it.
    OnClick_Confirm();
    GameEventSubject::SendGameEvent(GameEventType::REFRESH_TABITEM_NOTI);
  });
  Shine->setActive(canClaim);
}
