/*
 * Fills the end screen of a battle from the panel's data: the total, the text over the prizes,
 * each hero's damage and the prizes themselves.
 */
#include "game/dungeons/stone/battle/QX_DaeSoongSoongResultPanel.h"

#include "game/core/SoundEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_DaeSoongSoongResultPanel);

void QX_DaeSoongSoongResultPanel::InitChild(const PanelData& data) {
  totalLabel->setText(data.Get<BigIntegerExtend>(1).ToDisplay());
  prizeLabel->setText(LocalizationUI::GetUiText(data.Get<std::string>(2)));
  ShowDamage(data.Get<Damage>(0));
  ShowPrizes(*rewardGrid, prizes);
  PlayEffectSound(SoundEnum::GAME_STATE_CLEAR);
}
