#include "game/dungeons/stone/battle/QX_DaeSoongSoongResultPanel.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/SaveNow.h"
#include "game/dungeons/DungeonRankingControl.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/stone/StoneTables.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_DaeSoongSoongResultPanel);

void QX_DaeSoongSoongResultPanel::InitChild(const PanelData& data) {
  auto total = data.Get<BigIntegerExtend>(1);
  totalLabel->setText(total.ToDisplay());
  if (!Account::isSetInst()) return;
  if (total > 0) Account::Inst->dungeonRanking->SendRankingData(total);
  ShowDamage(data.Get<Damage>(0));
  SetReward();
}

/// All of it stands in one save: the stones and the empty roll, or neither.
void QX_DaeSoongSoongResultPanel::SetReward() {
  StoneDay& day = *Account::Inst->rouletteDungeon;
  bool isDouble = day.isDouble(), isJackpot = day.StoneRouletteResult && day.isJackpot();
  int times = (isDouble ? 2 : 1) * (isJackpot ? 2 : 1);
  std::vector<RewardItem> stones;
  if (auto* land = day.Land())
    for (std::size_t slot = 0; slot < std::min<std::size_t>(land->StoneImage.size(), StoneDay::Slots); slot++) {
      int count = day.GetStoneRewardCount(int(slot)) * times;
      if (count > 0 && Excel::SheetList::Inst->dic_Stone->ContainsKey(land->StoneImage[slot]))
        stones.emplace_back(int(REWARD_TYPE::CONVER_STONE), land->StoneImage[slot], count);
    }
  prizeLabel->setText(LocalizationUI::GetUiText(isDouble && isJackpot ? "Stone_PrizeBoth"
                                                : isDouble            ? "Stone_PrizeDouble"
                                                : isJackpot           ? "Stone_PrizeJackpot"
                                                                      : "Stone_Prize"));
  ShowPrizes(*rewardGrid, stones);
  if (!stones.empty()) RewardAddControl::ApplyRewardList(stones);
  day.ClearStoneDungeon();
  SaveNowAndRank();
}
