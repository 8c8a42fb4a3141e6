/*
 * Takes the unseen prizes when the panel opens, and on closing marks them as seen and leads home
 * from a battle that is not on the road.
 */
#include "game/hud/result/FightResultPanel.h"

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/core/GameManager.h"
#include "game/hud/result/FightPrizes.h"

void FightResultPanel::InitFirst() {
  // A copy, because Seen later erases from the list that Show refers to.
  if (Account::isSetInst()) prizes = Account::Inst->prizes->Show();
}

void FightResultPanel::EndPanel() {
  // A second call must not mark prizes or load the main scene again.
  if (!IsOpen()) return;
  if (Account::isSetInst()) Account::Inst->prizes->Seen();
  BasePanel::EndPanel();
  bool isAway = MainBattle::isOnInst() && !BattleRules::Now().road;
  if (isAway && GameManager::Inst) GameManager::Inst->LoadMainScene(leavesBehindCover);
}
