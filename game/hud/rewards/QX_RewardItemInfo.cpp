/*
 * Fills a grid, a table or its own node with one pooled view for each reward of a list.
 * SetRewardList gives the former views back, loads and fills new ones, and has the list arranged
 * once they all have names. copyObject holds the views in use, and parentPanel the screen where
 * their particles are registered, so that ClearResource can undo both.
 */
#include "game/hud/rewards/QX_RewardItemInfo.h"

#include "game/core/Resource.h"
#include "game/core/text/FormatText.h"
#include "game/hud/rewards/QX_RewardItemView.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/BasePanel.h"

REGISTER_COMPONENT(QX_RewardItemInfo);

namespace {

/// For lists that are ordered by name: the best first, the others as they came.
std::string SortName(const RewardItem& item, int placed) {
  auto& tables = *Excel::SheetList::Inst;
  // Names compare as text, hence the padding and the subtraction: Grade 7 with RealGrade 12 gives
  // "03/008", ahead of Grade 5 with "05/...". An id without a row falls through to the last line.
  if (item.Type() == REWARD_TYPE::WEAPON || item.Type() == REWARD_TYPE::ARMS)
    if (auto* row = tables.dic_Arms->TryGetValue(item.value))
      return FormatText("{0:D2}/{1:D3}", 10 - row->Grade, 20 - row->RealGrade);
  if (item.Type() == REWARD_TYPE::S2_SKILL_CARD || item.Type() == REWARD_TYPE::S2_SKILL_CARD_SET)
    if (auto* row = tables.dic_Active->TryGetValue(item.value)) return FormatText("{0:D3}", 10 - row->Grade);
  return FormatText("{0:D3}", placed);
}

}  // namespace

Arrangement* QX_RewardItemInfo::Where() const {
  if (gridList) return &*gridList;
  return tableList ? &*tableList : nullptr;
}

void QX_RewardItemInfo::SetRewardList(const std::vector<RewardItem>& items, BasePanel* parent, bool) {
  // Must come before parentPanel changes, since the old views' particles are taken off the old
  // screen.
  ClearResource();
  parentPanel = parent;
  Arrangement* list = Where();
  if (list) list->node().setActive(!items.empty());
  // Skipped entries count too: with MaxCount 2 and a first entry of 0 gold, one view shows.
  std::size_t looked = MaxCount < 1 ? items.size() : std::min(items.size(), std::size_t(MaxCount));
  if (Ellipsis) Ellipsis->setActive(looked < items.size());
  for (std::size_t i = 0; i < looked; i++) {
    const RewardItem& item = items[i];
    // A boost for ever lasts 0 seconds.
    if (item.count == 0 && item.Type() != REWARD_TYPE::SHOP_BUFF) continue;
    Node* made = Resource::LoadResource(originItemPath, ResourceState::PoolObject, list ? &list->node() : &node());
    if (!made) continue;
    if (parent) parent->setChildAddParticleDepthControl(*made);
    // The view is not in copyObject yet, so the first gets 0.
    made->rename(SortName(item, TotalItemCount()));
    if (auto* view = made->get<QX_RewardItemView>()) view->SetReward(item, false, false, false);
    copyObject.emplace_back(made);
  }
  Reposition();
}

void QX_RewardItemInfo::ClearResource() {
  for (auto& view : std::exchange(copyObject, {})) {
    if (!view) continue;
    if (parentPanel) parentPanel->RemoveChildParticle(view.get());
    Resource::Release(view.get());
  }
  parentPanel.reset();
}

void QX_RewardItemInfo::Reposition() {
  if (tableList) tableList->reposition();
  if (gridList) gridList->reposition();
}
