#include "game/hud/result/FightResultPanel.h"

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/core/GameManager.h"
#include "game/hud/result/FightPrizes.h"

void FightResultPanel::InitFirst() {
  if (Account::isSetInst()) prizes = Account::Inst->prizes->Show();
}

void FightResultPanel::EndPanel() {
  if (!IsOpen()) return;
  if (Account::isSetInst()) Account::Inst->prizes->Seen();
  BasePanel::EndPanel();
  if (GameManager::Inst && !BattleRules::Of(GameManager::Mode).road)
    GameManager::Inst->LoadMainScene(leavesBehindCover);
}
