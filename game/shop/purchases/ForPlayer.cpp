/*
 * Answers one question from five tests in a row, the turn of the product's series first and then
 * four ranges on the player's levels and stage, where the first that fails ends it.
 */
#include "game/shop/purchases/ForPlayer.h"

#include "game/account/Account.h"
#include "game/account/AccountLevel.h"
#include "game/shop/mileage/MileageManager.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/stage/LoopStageNum.h"

bool IsForPlayer(const Excel::ShopInfo& product) {
  // Both ends count, and a most of 0 leaves the top open: 5 passes 3 to 0.
  auto within = [](int value, int least, int most) { return value >= least && (most == 0 || value <= most); };
  Account& account = *Account::Inst;
  MileageManager& tracks = *account.mileage;
  return account.shopBoxMap->IsOnTurn(product) &&
         within(account.accountLV->CurrentLV, product.Condition_AccLv_Min, product.Condition_AccLv_Max) &&
         within(account.loopStageNum->MaxClearStage, product.Condition_Stage_Min, product.Condition_Stage_Max) &&
         within(tracks.ShownLevel(MileageManager::BoxLevel), product.BoxLevel_Min, product.BoxLevel_Max) &&
         within(tracks.ShownLevel(MileageManager::SkillBoxLevel), product.SkillBoxLevel_Min, product.SkillBoxLevel_Max);
}
