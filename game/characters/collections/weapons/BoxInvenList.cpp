#include "game/characters/collections/weapons/BoxInvenList.h"

#include "game/characters/collections/Counts.h"
#include "game/characters/collections/StoredItems.h"
#include "game/core/events/GameEventSubject.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(BoxInvenList);

void BoxInven::Fields(StoredFields& stored) {
  stored("T", totalValue);
  stored.AsText("N", nowValue);
  stored("U", usedValue);
}

BoxInvenList::BoxInvenList(std::string baseKey, const engine::Map& userData) : BoxInvenList(std::move(baseKey)) {
  engine::Map maps;
  for (auto& [id, stored] : userData) {
    int closed = 0;  // older versions stored no more than how many are still closed
    if (NJson::FromValue(stored, closed))
      maps.set(id, engine::Map{{"T", std::to_string(closed)}, {"N", closed}});
    else
      maps.set(id, stored);
  }
  EachStoredItem(maps, [&](int id, const engine::Map& stored) { StoredFields::Read(stored, Data[id]); });
}

engine::Map BoxInvenList::GetAllData() { return StoredItems(Data); }

void BoxInvenList::AddBoxInven(int idx, const BigIntegerExtend& count) {
  if (!Excel::SheetList::Inst->dic_ArmsBox->ContainsBox(idx)) return;
  BoxInven& box = Data[idx];
  box.nowValue = AddedTo(box.nowValue, ToCount(count));
  box.totalValue += count;
  UpdateFlagSet();
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_INVENTORY);
}
