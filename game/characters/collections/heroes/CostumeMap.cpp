/*
 * Keeps the costumes of an account as a map in which only the presence of a key matters. Loading
 * fills it from stored text keys, and Set either adds a costume and marks the data for saving or
 * refunds its price.
 */
#include "game/characters/collections/heroes/CostumeMap.h"

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/collections/Refund.h"
#include "game/quests/AchievementManager.h"
#include "game/tables/RewardItem.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(CostumeMap);

CostumeMap::CostumeMap(std::string baseKey, const engine::Map& userData, bool) : CostumeMap(std::move(baseKey)) {
  for (auto& [key, stored] : userData) {
    int id = 0;
    std::int64_t value = 0;
    // Map keys are text, so "12" has to become 12 first. One bad entry fails the whole load.
    if (!NJson::FromValue(engine::Value(key), id) || !NJson::FromValue(stored, value))
      throw StoredFields::Error(key + " is no costume");
    CostumData[id] = value;
  }
}

engine::Map CostumeMap::GetAllData() { return NJson::ToValue(CostumData).map(); }

void CostumeMap::Set(int idx) {
  auto* row = Excel::SheetList::Inst->dic_Costume->TryGetValue(idx);
  if (!row) return;
  Account& account = *Account::Inst;
  account.ModifyStats();
  // A duplicate leaves the map and the quest count as they are.
  if (ContainsKey(idx)) {
    SendRefund(account, row->RefundLocalizeTitle, row->RefundLocalizeBody, RewardItem(row->Price_Type, 0, row->Price));
    return;
  }
  account.achievement->UpdateQuestData(AchievementManager::ADD_COSTUME, 1, -1, true);
  CostumData[idx] = -1;
  UpdateFlagSet();
  if (FirebaseManager::Inst) FirebaseManager::Inst->GetCostumeLog();
}
