/*
 * Keeps the closed boxes of a player by id and turns them into goods. AddBoxInven raises the
 * closed count and the total; both forms of GetAchiReward lead to Open, which draws the goods of
 * every box first, moves the opened ones from one count to the other, and then gives everything at
 * once and saves.
 */
#include "game/characters/collections/weapons/BoxInvenList.h"

#include "game/characters/collections/Counts.h"
#include "game/characters/collections/StoredItems.h"
#include "game/core/SaveNow.h"
#include "game/core/events/GameEventSubject.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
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
    // A plain 5 becomes a total of 5 with 5 closed and none opened. What is no number goes on
    // unchanged.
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
  // The closed count is an int, so the amount passes through ToCount; the total takes it as it
  // came.
  box.nowValue = AddedTo(box.nowValue, ToCount(count));
  box.totalValue += count;
  UpdateFlagSet();
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_INVENTORY);
}

void BoxInvenList::GetAchiReward(TabItemList SelectTap) {
  std::vector<int> ids;
  for (auto& [id, box] : Data) ids.push_back(id);
  Open(ids, SelectTap);
}

void BoxInvenList::GetAchiReward(int idxobj, TabItemList SelectTap) { Open({idxobj}, SelectTap); }

// Tells the rows that give weapons; Open holds a box back only if this is true of all its rows.
static bool IsWeapon(const Excel::ArmsBox* row) {
  REWARD_TYPE type{row->EventType};
  return type == REWARD_TYPE::ARMS || type == REWARD_TYPE::ARMS_TOTAL;
}

/// The boxes are opened and their goods given within one call, so every save has either the one or the other.
void BoxInvenList::Open(const std::vector<int>& ids, TabItemList SelectTap) {
  const Excel::ArmsBoxDic& boxes = *Excel::SheetList::Inst->dic_ArmsBox;
  QX_RewardGetPanel::RewardKeyList won;
  for (int id : ids) {
    BoxInven* box = Data.TryGetValue(id);
    auto* rows = box && box->nowValue > 0 ? boxes.GetBox(id) : nullptr;
    if (!rows) continue;
    bool holdsWeapons = std::ranges::all_of(*rows, IsWeapon);
    int opened = 0;
    // Runs on a copy of the count, as nowValue changes only after the loop. If 1 of 3 boxes yields
    // something and 2 weapon boxes yield nothing, `opened` is 1 and 2 stay closed.
    for (int count = box->nowValue; count > 0; count--) {
      std::vector<RewardItem> goods = boxes.GetBoxReward(id);
      // A box with other rows counts as opened even when its draw was empty.
      if (goods.empty() && holdsWeapons) continue;  // no hero could take one: the box stays closed
      QX_RewardGetPanel::AppendRewardList(won, goods);
      opened++;
    }
    if (!opened) continue;
    box->nowValue -= opened;
    box->usedValue += opened;
    UpdateFlagSet();
  }
  if (QX_RewardGetPanel::RewardGetComplete(won, "", false))
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(SelectTap));
  // Sent, and saved, even when nothing was opened; only the choice of the tab depends on a win.
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_INVENTORY);
  SaveNow();
}
