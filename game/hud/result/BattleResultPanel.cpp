/*
 * Fills the screen that ends a battle, with rows for the heroes' damage and a grid of views for
 * the rewards. ShowDamage ranks the damage, hands one hero to each row as far as there are rows,
 * and sets the clock t back to 0; update then grows the bars from that clock until TargetTime is
 * reached. ShowPrizes stands apart from the rows and needs nothing but a grid to fill.
 */
#include "game/hud/result/BattleResultPanel.h"

#include <algorithm>

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/battle/DamageByHero.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/result/FightPrizes.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(RaidResultCharacterPercent);

// --- a hero ----------------------------------------------------------------------------------------------------------

bool RaidResultCharacter::SetCharacterInfo(int id, const BigIntegerExtend& damage, const BigIntegerExtend&) {
  auto* row = Excel::SheetList::Inst->dic_Character->TryGetValue(id);
  node().setActive(row);
  if (!row) return false;
  MyExtensions::SetNewImg(*CharacterIcon, "Atlas/Portrait01/Portrait01", row->CharacterIcon);
  // Damage between 0 and 1 is shown as 1, so that a hero who has hit at all does not read as one
  // who has not; 0 itself stays 0.
  bigIntLabel->setText((damage > 0 ? std::max(damage, BigIntegerExtend(1)) : damage).ToDisplay());
  return true;
}

/// Who waits at home is not raised with the others: then his level says why his blows were nothing.
static std::string LevelOfWhoWaits(int id) {
  if (!Account::isSetInst()) return {};
  int best = 0, own = 0;
  for (auto& [other, hero] : *Account::Inst->characters) {
    best = std::max(best, hero->Level);
    if (other == id) own = hero->Level;
  }
  // An own level of 0 also covers an id that the account does not have. The limit is cut to a
  // whole number: with a best level of 50 it is 150 / 4 = 37, so a hero at 37 gets the text and
  // one at 38 does not.
  if (own == 0 || own > best * 3 / 4) return {};
  return LocalizationUI::GetUiText(Excel::LanguageEnum::UI_Character_004) +
         std::to_string(QX_TeamLevelUp_Upgrade::UnitLevel(own));
}

bool RaidResultCharacterPercent::SetCharacterInfo(int id, const BigIntegerExtend& damage,
                                                  const BigIntegerExtend& total) {
  if (!RaidResultCharacter::SetCharacterInfo(id, damage, total)) return false;
  // When nobody has dealt anything the total is 0, and the division must not be reached.
  GoalPosition = total > 0 ? (damage / total).ToFloat() : 0;
  constexpr float nothing = 0.0005f;  // as a share with one decimal it reads 0
  std::string level = GoalPosition < nothing ? LevelOfWhoWaits(id) : "";
  percentLabel->setText(level.empty() ? FormatText("{0:P1}", GoalPosition) : level);
  MoveGuage(0);
  return true;
}

// The share is the full length of the bar: with a share of 0.4, a progress of 0.5 gives a scale of
// 0.2. The clamp matters in the last frame, where t may have run past TargetTime.
void RaidResultCharacterPercent::MoveGuage(float progress) {
  percentGauge->setScale({GoalPosition * std::clamp(progress, 0.f, 1.f), 1, 1});
}

// --- the panel -------------------------------------------------------------------------------------------------------

void ShowPrizes(Arrangement& grid, const std::vector<RewardItem>& items) {
  std::vector<RewardItem> kinds;  // some may still be from an earlier fight
  // Equal rewards are added up before views are made, so 50 and 70 of one kind become a single
  // view of 120.
  for (const RewardItem& item : items) AddTo(kinds, item);
  for (const RewardItem& item : kinds)
    if (Node* made = grid.world().part<Templates>().make("UI/UIContent/Item_RaidPrize", &grid.node()))
      made->get<QX_RewardItemView>()->SetReward(item, false, false, true);
  grid.arrange();
}

void BattleResultPanel::created() {
  ConfirBtn->SetTopLabel("");
  ConfirBtn->SetText(Excel::LanguageEnum::UI_ETC_011);
  ConfirBtn->SetEventDelegate([this] { EndPanel(); });
  // FightResultPanel::EndPanel passes this on when it loads the main scene.
  leavesBehindCover = true;
}

void BattleResultPanel::ShowDamage(const Damage& damage) {
  auto ranked = DamageRanking::OfHeroes(damage);
  t = 0;
  for (std::size_t i = 0; i < AttackRate.size(); i++) {
    // Rows without a hero are hidden, and heroes beyond the last row are left out.
    AttackRate[i]->node().setActive(i < ranked.heroes.size());
    if (i < ranked.heroes.size())
      AttackRate[i]->SetCharacterInfo(ranked.heroes[i].first, ranked.heroes[i].second, ranked.total);
  }
}

void BattleResultPanel::update() {
  // t begins at TargetTime, so the bars rest until ShowDamage sets it to 0.
  if (t >= TargetTime) return;
  t += TimeControl::CurrentDeltaTime;
  for (auto& row : AttackRate) row->MoveGuage(t / TargetTime);
}
