/*
 * Makes pooled cells for the kinds that a screen asks for, and gives them back when the screen
 * stops listening. RewardLists remembers the kinds across closings, while CreateList holds just
 * the living cells, so UpdateAllInfo() can build the bar again from the former.
 */
#include "game/shop/assetbar/QX_PriceAssetList.h"

#include "game/core/Resource.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_PriceAssetList);

namespace {

constexpr const char* OriginItem = "UI/UIContent/Resource";

bool IsShown(REWARD_TYPE type) {
  auto tables = Excel::SheetList::Inst;
  return type != REWARD_TYPE::View_Ad && type != REWARD_TYPE::BLACKTICKET_GOLD_PRICE && tables && tables->dic_rewards &&
         tables->dic_rewards->ContainsKey(int(type));
}

}  // namespace

void QX_PriceAssetList::AddReward(const std::vector<REWARD_TYPE>& types) {
  for (REWARD_TYPE type : types) {
    if (CreateList.contains(type) || !IsShown(type)) continue;
    if (std::ranges::find(RewardLists, type) == RewardLists.end()) RewardLists.push_back(type);
    Node* made = Resource::LoadResource(OriginItem, ResourceState::PoolObject, &grid->node());
    auto* cell = made ? made->get<QX_PriceAssetUpdate>() : nullptr;
    if (!cell) continue;
    // The kind must be set first: UpdateAllInfo() draws icon and amount from it.
    cell->SetNewRewardInfo(type);
    cell->UpdateAllInfo();
    CreateList.emplace(type, cell);
  }
  grid->arrange();
  grid->reposition();
}

void QX_PriceAssetList::UnregisterGameEvent() {
  // Empties the map before the cells go, so the next AddReward() takes none of them for living.
  for (auto& [type, cell] : std::exchange(CreateList, {})) {
    if (!cell) continue;
    cell->UnregisterGameEvent();
    Resource::Release(&cell->node());
  }
}
