/*
 * Shows how a raid battle ended, from the values in PanelData: whether it was lost, the damage by
 * hero, the rank, the number of players and, for a defeat, a number that tells its two kinds
 * apart. The touch hero's share gets a line of its own beside the common list of damage.
 */
#include "game/raid/season/QX_RaidResultPanel.h"

#include "game/battle/DamageByHero.h"
#include "game/core/SoundEnum.h"
#include "game/core/text/FormatText.h"
#include "game/raid/season/RaidTables.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_RaidResultPanel);

using Excel::SheetList;

// Null as long as the sheets are not there, so the caller has to check.
const RaidRewardStatus* QX_RaidResultPanel::SendRewardList(std::int64_t MyRank, std::int64_t TotalRank) {
  if (!SheetList::Inst) return nullptr;
  auto tiers = SheetList::Inst->RewardTiers<RaidRewardStatus>(*SheetList::Inst->dic_BossRaidReward_Fight);
  return RaidRewardStatus::Of(*tiers, MyRank, TotalRank);  // the sheets keep the list
}

void QX_RaidResultPanel::ShowTouchHero(const Damage& damage) {
  const int himself = Excel::CharacterDic::TouchAttackIdx;
  auto own = damage.find(himself);
  auto* row = SheetList::Inst ? SheetList::Inst->dic_Character->TryGetValue(himself) : nullptr;
  BigIntegerExtend total = DamageRanking(damage).total;
  // The total must be above 0 because the share is divided by it: 250 of 1000 gives 0.25, written
  // as a percentage.
  bool isThere = own != damage.end() && row && total > 0;
  touchHeroLabel->node().setActive(isThere);
  if (!isThere) return;
  touchHeroLabel->setText(FormatText(LocalizationUI::GetUiText("RaidResult_TouchHero"), row->Name,
                                     own->second.ToDisplay(), FormatText("{0:P1}", (own->second / total).ToFloat())));
}

void QX_RaidResultPanel::InitChild(const PanelData& data) {
  // The first value is true for a defeat, hence the negation.
  bool isWin = !data.Get<bool>(0);
  ani->setFlag("sucess", isWin);
  ani->setFlag("fail", !isWin);
  ani->play(isWin ? "ani.sucess" : "ani.fail");
  PlayEffectSound(isWin ? SoundEnum::GAME_STATE_CLEAR : SoundEnum::GAME_STATE_FAIL);
  auto rank = data.Get<std::int64_t>(2), players = data.Get<std::int64_t>(3);
  // With players above 0 the place is shown, with exactly 0 a text says that there is none, and a
  // negative number leaves the label empty.
  rankLabel->setText(players > 0    ? FormatText(LocalizationUI::GetUiText("RaidResult_Place"), rank, players)
                     : players == 0 ? LocalizationUI::GetUiText("RaidResult_NoPlace")
                                    : "");
  ShowDamage(data.Get<Damage>(1));
  ShowTouchHero(data.Get<Damage>(1));
  ShowPrizes(*rewardGrid, prizes);
  sr->node().setActive(!isWin);
  if (isWin) return;
  // Only exactly 0 counts as time up; with even 0.5 left the defeat is shown as one by a boss who
  // was too strong.
  bool isTimeUp = data.Get<float>(4) == 0;
  staysLabel->setText(LocalizationUI::GetUiText(isTimeUp ? "RaidResult_Stays" : "RaidResult_TooStrong"));
  sr->setPicture(isTimeUp ? failSprite : loseSprite);
  sr->snap();
}
