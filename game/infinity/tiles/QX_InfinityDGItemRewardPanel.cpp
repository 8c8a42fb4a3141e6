/*
 * Lets the player open one card of a chest and then shows what the others held. InitChild lays the
 * cards face down, and the first touch draws from the tile's treasure group, turns the touched
 * card and grants the reward. After a delay the remaining draws fill the other cards and the OK
 * button appears.
 */
#include "game/infinity/tiles/QX_InfinityDGItemRewardPanel.h"

#include "game/account/Account.h"
#include "game/core/SoundEnum.h"
#include "game/core/UnitID.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/infinity/InfinityLog.h"
#include "game/infinity/tiles/InfinityDraw.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_InfinityDGItemRewardPanel);

using Excel::InfDungeonTreasure;
using Excel::SheetList;

namespace {
constexpr float untilOthersTurn = 1;  // seconds
}

void QX_InfinityDGItemRewardPanel::InitChild(const PanelData& data) {
  auto* tile = TileOf(data, App::Enum::InfDGTileType::Box);
  if (!tile) return;
  _rewardGroupID = tile->Tile_Box;
  for (std::size_t i = 0; i < ItemCards.size(); i++)
    ItemCards[i]->SetData_ItemClosed(int(i), [this](int card) { OnCallbackChoiceCard(card); });
  for (auto& fade : cardAlphaLists) fade->reset();
  ConfirmOkBtn->SetText(Excel::LanguageEnum::UI_ETC_011);
  ConfirmOkBtn->SetEventDelegate([this] { EndPanel(); });
  // OK appears only after the others have turned; until a card is touched, the cancel button is
  // the way out, and it takes no step.
  ConfirmOkBtn->node().setActive(false);
  ConfirmClosedBtn->SetText(LocalizationUI::GetUiText("Text_Cancel"));
  ConfirmClosedBtn->SetEventDelegate([this] { EndPanel(); });
  ConfirmClosedBtn->node().setActive(true);
}

void QX_InfinityDGItemRewardPanel::OnCallbackChoiceCard(int cardIdx) {
  if (!IsOpen() || !Account::isSetInst()) return;
  auto drawn = DrawOfGroup(world().random().looks, *SheetList::Inst->dic_InfDungeonTreasure, _rewardGroupID,
                           &InfDungeonTreasure::Ratio);
  if (drawn.empty()) {  // a chest without cards bars nobody's way
    TakeStep();
    return EndPanel();
  }
  const InfDungeonTreasure& won = *drawn[0];
  // All buttons go off before anything is granted, as a second touch would draw and reward again.
  for (std::size_t i = 0; i < ItemCards.size(); i++) {
    ItemCards[i]->SetButtonEnable(false);
    if (int(i) != cardIdx && i < cardAlphaLists.size()) cardAlphaLists[i]->playForward();
  }
  ItemCards[std::size_t(cardIdx)]->SetData_ItemOpen(won.RewardType, won.RewardValue, won.RewardCount, true);
  ConfirmClosedBtn->node().setActive(false);
  PlayEffectSound(won.RewardType != 0 ? SoundEnum::REWARD_DAILY_GET : SoundEnum::GACHA_OPEN_ITEM);
  // Stays on until StopWatching in the delayed call below, so the two belong together.
  Watch();

  TakeStep();
  // Granted now and not after the delay, so the reward does not hang on the animation. Type 0 is a
  // blank: nothing to grant or log.
  if (won.RewardType != 0) {
    RewardAddControl::ApplyRewardList({{won.RewardType, won.RewardValue, won.RewardCount}});
    InfinityLog::Write({{"RewardItem", won.idx}});
  }
  After(untilOthersTurn, [this, cardIdx, drawn] {
    // Draw 0 went to the touched card, so the others start at 1. With draws A, B, C and card 1
    // touched, card 1 shows A, card 0 shows B and card 2 shows C. If draws run out, the remaining
    // cards stay closed.
    std::size_t next = 1;
    for (std::size_t i = 0; i < ItemCards.size() && next < drawn.size(); i++) {
      if (int(i) == cardIdx) continue;
      const InfDungeonTreasure& other = *drawn[next++];
      ItemCards[i]->SetData_ItemOpen(other.RewardType, other.RewardValue, other.RewardCount, false);
    }
    ConfirmOkBtn->node().setActive(true);
    StopWatching();
  });
}
