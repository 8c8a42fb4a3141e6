/*
 * Shows how a fight has ended. InitChild() takes the result and the damage of each hero, lists the
 * heroes with their health and share, shows the prizes after a victory, and works out from which
 * sum to which the score has to run. From then on update() moves the time and ShowPoints() turns
 * it into the two numbers. Steps and prizes must be booked before the panel opens, because it
 * reads the dungeon as it stands after the fight.
 */
#include "game/infinity/screens/QX_InfinityDGClearPanel.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Input.h"
#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/battle/DamageByHero.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/SoundEnum.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityTables.h"
#include "game/infinity/ranking/InfinityRanking.h"
#include "game/infinity/screens/QX_InfinityDGMapPanel.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"

REGISTER_COMPONENT(QX_InfinityDGClearPanel);

using Excel::SheetList;

namespace {

constexpr float untilCounting = 1;  // seconds
constexpr float end = 2.5f;         // of the counting: the fight's points, a pause, the week's

}  // namespace

void QX_InfinityDGClearPanel::InitChild(const PanelData& data) {
  bool isWon = data.Get<bool>(0);
  ani->setFlag("success", isWon);
  ani->setFlag("failed", !isWon);
  ani->play(isWon ? "ani.success" : "ani.failed");
  PlayEffectSound(isWon ? SoundEnum::GAME_STATE_CLEAR : SoundEnum::GAME_STATE_FAIL);
  StarPointObj->setActive(false);
  WoundsLabel->setActive(!isWon);
  ConfrimBtn->SetText(Excel::LanguageEnum::UI_ETC_011);
  ConfrimBtn->SetTopLabel("");
  // Set before the account is looked for, so the panel can be closed without one.
  ConfrimBtn->SetEventDelegate([this] { EndPanel(); });
  if (!Account::isSetInst()) return;
  RefreshUnitAndAttackRate(data.Get<Damage>(1));
  if (isWon) ShowPrizes();
  RewardGrid->arrange();
  ScrollView->invalidateBounds();
  ScrollView->resetPosition();

  // The server may already know about the fight, or still hear of it. Nobody has less than nothing.
  const InfinityRanking& ranking = *Account::Inst->InfinityDG->ranking;
  int score = std::max(ranking.score(), 0);
  toEarnPoint = ranking.LastEarnScore;
  // With a score of 1000 and 50 earned, it runs from 950 to 1000 when the ranking has been sent,
  // and from 1000 to 1050 when it has not. A loss of 30 from an unsent 10 ends at 0.
  fromTotalPoint = std::max(ranking.endSendRanking() ? score - toEarnPoint : score, 0);
  toTotalPoint = std::max(ranking.endSendRanking() ? score : score + toEarnPoint, 0);
  waited = t = 0;
  isCounting = true;
  ShowPoints(0);
}

/// What the floor pays comes last, and is left to the map, which opens next.
void QX_InfinityDGClearPanel::ShowPrizes() {
  const InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  // The victory is already recorded, so the count is the number of the floor just won. Its rewards
  // are cut from the end of the list; the minimum keeps the unsigned size from wrapping when there
  // are fewer prizes than rewards.
  if (auto* floor = SheetList::Inst->dic_InfDungeonBase->Floor(dungeon.StageRecordCount()))
    prizes.resize(prizes.size() - std::min(prizes.size(), floor->Rewards().size()));
  // The map takes this flag when it opens and then shows the rewards left out here.
  QX_InfinityDGMapPanel::IsBattleWinSceneMove = true;
  for (const RewardItem& item : prizes)
    if (Node* made = world().part<Templates>().make(OriginReward, &RewardGrid->node()))
      made->get<QX_RewardItemView>()->SetReward(item, false, false, false);
  auto* tile = SheetList::Inst->dic_InfDungeonTile->TryGetValue(dungeon.choiceTileIndex);
  StarPointObj->setActive(tile && tile->Tile_Battle_Star > 0);
  if (tile) StarPointLable->setText(fmt::format("x{}", tile->Tile_Battle_Star));
}

void QX_InfinityDGClearPanel::RefreshUnitAndAttackRate(Damage damage) {
  const InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  // Team members who did no damage get an entry too, or they would be missing from the list.
  // Existing amounts stay, and empty places, which are -1, are skipped.
  for (int id : dungeon.TeamSetUnits)
    if (id > 0) damage.try_emplace(id);
  const DamageRanking ranked = DamageRanking::OfHeroes(std::move(damage));
  const std::vector<int> percents = ranked.Percents();
  auto& heroes = ranked.heroes;
  for (std::size_t i = 0; i < UnitList.size(); i++) {
    UnitList[i]->node().setActive(i < heroes.size());
    if (i >= heroes.size()) continue;
    int id = heroes[i].first;
    UnitList[i]->SetPcUnit(*this, id);
    if (!dungeon.IsAlive(id)) UnitList[i]->SetAnimation(QX_InfinityDGTeamSettingBig_tem::SpineAni::Stun);
    UnitList[i]->PlayHpGaugeMove(0, dungeon.HpRate(id));
    // The percents stand in the same order as the heroes; the gauge wants a share, so 37 becomes
    // 0.37.
    UnitList[i]->PlayDmgGaugeMove(0, float(percents[i]) / 100);
  }
  unitListGrid->arrange();
}

void QX_InfinityDGClearPanel::ShowPoints(float at) {
  // Clamping lets both numbers run on one clock: the earned points count from 0 to 1, the total
  // from 1.5 to 2.5. At 2 the first is complete and the second halfway.
  auto between = [](int from, int to, float share) {
    return int(std::lrint(std::lerp(float(from), float(to), std::clamp(share, 0.f, 1.f))));
  };
  earnPointLb->setText(
      fmt::format("{}{}", toEarnPoint < 0 ? "[FF7A59]" : "", FormatNumber(between(0, toEarnPoint, at), "N0")));
  totalPointLb->setText(FormatNumber(between(fromTotalPoint, toTotalPoint, at - 1.5f), "N0"));
}

/// A touch ends the counting.
void QX_InfinityDGClearPanel::update() {
  if (!isCounting) return;
  waited += TimeControl::CurrentDeltaTime;
  // A touch in this first second is not looked at, so one left over from the fight does not skip
  // the counting.
  if (waited < untilCounting) return;
  t += TimeControl::CurrentDeltaTime;
  // The end is still drawn once below, so the final numbers stand there before the counting stops.
  if (world().input().pressed) t = end;
  ShowPoints(t);
  isCounting = t < end;
}
