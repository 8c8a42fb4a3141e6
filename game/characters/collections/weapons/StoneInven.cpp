/*
 * Keeps how many stones of each kind the player has. Stones enter and leave through AddStoneInven
 * or the stone's own AddCount, and `netUpdate` decides whether the change is marked for saving.
 */
#include "game/characters/collections/weapons/StoneInven.h"

#include "game/account/Account.h"
#include "game/characters/collections/Counts.h"
#include "game/characters/collections/StoredItems.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(StoneInven);

using Excel::SheetList;

void StoneItem::Fields(StoredFields& stored) {
  stored.AsText("_c", Count);
  stored("_g", _g);
}

void StoneItem::AddCount(int value, bool netUpdate) {
  Count = AddedTo(Count, value);
  if (netUpdate) FireBaseStorageControl::UpdateFlagSet();
}

StoneInven::StoneInven(std::string baseKey, const engine::Map& userData, bool isConverteJson)
    : StoneInven(std::move(baseKey)) {
  EachStoredItem(isConverteJson ? StoredFields::Opened(userData) : userData, [&](int id, const engine::Map& stored) {
    StoneItem& stone = Data[id];
    // Set before the read, so that a stored "_g" has the last word. A stone won in play begins at
    // 0, as not yet seen.
    stone._g = 1;
    StoredFields::Read(stored, stone);
  });
}

engine::Map StoneInven::GetAllData() { return StoredItems(Data); }

int StoneInven::GetHaveCount(int index) const {
  const StoneItem* stone = Data.TryGetValue(index);
  return stone ? stone->Count : 0;
}

int StoneInven::GetSyntheticNeedCount(int index) const {
  auto* row = SheetList::Inst->dic_Stone->TryGetValue(index);
  return row ? row->UseArmsCount : 0;
}

void StoneInven::AddStoneInven(int idx, const BigIntegerExtend& count, bool netUpdate) {
  if (!SheetList::Inst->dic_Stone->ContainsKey(idx)) return;
  // A kind whose count has fallen to 0 keeps its entry, so it is new only once.
  auto [stone, isNew] = Data.try_emplace(idx);
  stone->second.AddCount(ToCount(count), netUpdate);
  // Only the first stone of a kind has the stats worked out again. This needs a live account, so
  // whoever fills one in the making passes `netUpdate` as false.
  if (isNew && netUpdate) Account::Inst->ModifyStats();
}
