// How fast the battle goes, and who holds it.
#include <algorithm>

#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/battle/MainBattle.h"
#include "game/core/events/GameEventSubject.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/stage/TurboMode.h"

/// What the player has bought counts whenever nothing asks for a speed of its own.
float MainBattle::UsualSpeed() const {
  if (!Account::isSetInst()) return 1;
  auto* bought = Account::Inst->shops->buffGroup.UpdateShopBuffControl(ShopBuff::TIME_SCALE);
  return bought ? bought->BuffParameter : 1;
}

float MainBattle::Turbo(int kind) {
  return Account::isSetInst() ? Account::Inst->turboMode->TryGetValue(kind).value_or(1) : 1;
}

void MainBattle::SetTimeScale(std::optional<float> timeScale) {
  LastCallScale = timeScale;
  Refresh();
}

void MainBattle::SetSkillSpeed(std::optional<float> timeScale) {
  skillSpeed = timeScale;
  Refresh();
}

// An owner is entered once however often he stops the time, so a single ResetTimeScale lets go of
// all his stops.
void MainBattle::StopTimeScale(Counted& owner) {
  if (std::find(holds.begin(), holds.end(), &owner) == holds.end()) holds.emplace_back(owner);
  Refresh();
}

void MainBattle::ResetTimeScale(Counted& owner) {
  std::erase(holds, &owner);
  Refresh();
}

/// Whoever is gone holds nothing.
bool MainBattle::IsHeld() const {
  return std::any_of(holds.begin(), holds.end(), [](auto& owner) { return bool(owner); });
}

void MainBattle::Refresh() {
  // The scale from SetTimeScale outranks that of a skill, and the bought speed counts only when
  // both are empty. Turbo multiplies whichever won: with 0.5 asked, 2 from a skill and a turbo of
  // 1.5, the speed is 0.75.
  const auto& asked = LastCallScale ? LastCallScale : skillSpeed;
  speed = asked ? *asked : UsualSpeed();
  if (BattleRules::Now().turboSpeed) speed *= Turbo(ShopBuff::TIME_SCALE);
  std::erase_if(holds, [](auto& owner) { return !owner; });
  if (TimeScale() == toldSpeed) return;
  // Remembered before the units are told, so a unit that causes another Refresh at the same scale
  // ends at the comparison above instead of going round again.
  toldSpeed = TimeScale();
  for (BaseUnit& unit : ctrlList) unit.OnTimeScale();
}

void MainBattle::ASSETPANEL_SET_SHOPBUFF(GameEvent&) { Refresh(); }
void MainBattle::ASSETPANEL_UPDATE_SHOPBUFF(GameEvent&) { Refresh(); }
