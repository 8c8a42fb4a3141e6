#include "game/raid/season/QX_RaidResultPanel.h"

#include "game/core/SoundEnum.h"
#include "game/core/text/FormatText.h"
#include "game/raid/season/RaidTables.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_RaidResultPanel);

using Excel::SheetList;

const RaidRewardStatus* QX_RaidResultPanel::SendRewardList(std::int64_t MyRank, std::int64_t TotalRank) {
  if (!SheetList::Inst) return nullptr;
  auto tiers = SheetList::Inst->RewardTiers<RaidRewardStatus>(*SheetList::Inst->dic_BossRaidReward_Fight);
  return RaidRewardStatus::Of(*tiers, MyRank, TotalRank);  // the sheets keep the list
}

void QX_RaidResultPanel::InitChild(const PanelData& data) {
  bool isWin = !data.Get<bool>(0);
  ani->setFlag("sucess", isWin);
  ani->setFlag("fail", !isWin);
  ani->play(isWin ? "ani.sucess" : "ani.fail");
  PlayEffectSound(isWin ? SoundEnum::GAME_STATE_CLEAR : SoundEnum::GAME_STATE_FAIL);
  auto rank = data.Get<std::int64_t>(2), players = data.Get<std::int64_t>(3);
  rankLabel->setText(players > 0    ? FormatText(LocalizationUI::GetUiText("RaidResult_Place"), rank, players)
                     : players == 0 ? LocalizationUI::GetUiText("RaidResult_NoPlace")
                                    : "");
  ShowDamage(data.Get<Damage>(1));
  ShowPrizes(*rewardGrid, prizes);
  sr->node().setActive(!isWin);
  if (isWin) return;
  bool isTimeUp = data.Get<float>(4) == 0;
  staysLabel->setText(LocalizationUI::GetUiText(isTimeUp ? "RaidResult_Stays" : "RaidResult_TooStrong"));
  sr->setPicture(isTimeUp ? failSprite : loseSprite);
  sr->snap();
}
