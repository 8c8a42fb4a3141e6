/*
 * Fills the panel shown after a won boss: a sound and an animation, the stage, the area's flag,
 * one card per reward and a button that closes it. It only displays what it is handed: entry 0 of
 * the data is the stage number, entry 1 the list of rewards.
 */
#include "game/run/screens/QX_Season2ClearPanel.h"

#include "engine/templates/Templates.h"
#include "game/core/MyExtensions.h"
#include "game/core/SoundEnum.h"
#include "game/core/text/FormatText.h"
#include "game/hud/rewards/opening/QX_RewardReceivListItem.h"
#include "game/run/RunAreas.h"
#include "game/tables/RewardItem.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_Season2ClearPanel);

using Text = Excel::LanguageEnum;

void QX_Season2ClearPanel::InitChild(const PanelData& data) {
  ani->setFlag("isPlay", true);
  ani->play("ani.play");
  PlayEffectSound(SoundEnum::GAME_STATE_CLEAR);
  DungeonLevel->setText(FormatText(LocalizationUI::GetUiText(Text::UI_ETC_480), "", data.Get<int>(0)));
  MyExtensions::SetNewImg(*FlagIcon, "Atlas/Run", fmt::format("Area_{}", RunAreas::Present()));
  for (const RewardItem& item : data.Get<std::vector<RewardItem>>(1)) {
    // A reward with count 0 gets no card, and one whose card cannot be made is skipped, so the
    // rest still appear.
    Node* made =
        item.count == 0 ? nullptr : world().part<Templates>().make("UI/UIContent/Item_RewardCard", &RewardGrid->node());
    auto* card = made ? made->get<QX_RewardReceivListItem>() : nullptr;
    if (!card) continue;
    card->SetReward(item.Type(), item.value, item.count, false, false, false, 1, "");
    card->SetClipping(true);
  }
  // Only now are all cards in the grid, so they are laid out once.
  RewardGrid->arrange();
  ConfrimBtn->SetTopLabel("");
  ConfrimBtn->SetText(Text::UI_ETC_011);
  ConfrimBtn->SetEnable(true);
  ConfrimBtn->SetEventDelegate([this] { EndPanel(); });
}
