/*
 * Fills a grid with a pooled view for each reward that is worth showing, and gives the old views
 * back before the next fill. SetRewardList starts with ClearResource, then makes, names and fills
 * the views, and ends with Reposition, so that names and contents are there when the grid is laid
 * out. The views and parentPanel belong together: effects are taken from the same panel that they
 * were given to.
 */
#include "game/hud/rewards/opening/QX_RewardItemInfo.h"

#include "game/core/Resource.h"
#include "game/hud/rewards/opening/QX_RewardReceivListItem.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Weapons.h"
#include "game/ui/BasePanel.h"

REGISTER_COMPONENT(QX_RewardItemInfo);

namespace {

/// The best grades come first, and behind them, in its own order, what has none.
std::string SortName(const RewardItem& item, int place) {
  constexpr int above = 10, highestStep = 20;  // all grades
  auto* weapon = QX_RewardItemView::WeaponOf(item.Type(), item.value);
  auto* skill = QX_RewardItemView::SkillCardOf(item.Type(), item.value);
  // Subtracting makes the best grade the smallest, and the zeros in front let letters sort like
  // numbers: a weapon of Grade 5 and RealGrade 12 gives 05/008, a skill of Grade 4 gives 06/000,
  // and the fourth view, if it is neither, gives 10/003.
  if (weapon) return fmt::format("{:02}/{:03}", above - weapon->Grade, highestStep - weapon->RealGrade);
  return skill ? fmt::format("{:02}/000", above - skill->Grade) : fmt::format("{:02}/{:03}", above, place);
}

}  // namespace

void QX_RewardItemInfo::SetRewardList(const std::vector<RewardItem>& items, BasePanel* parent, bool setClippingOn) {
  ClearResource();
  parentPanel = parent;
  mainGrid->node().setActive(!items.empty());
  std::size_t looksAt = MaxCount < 1 ? items.size() : std::min(items.size(), std::size_t(MaxCount));
  if (Ellipsis) Ellipsis->setActive(looksAt < items.size());
  for (std::size_t i = 0; i < looksAt; i++) {
    const RewardItem& item = items[i];
    // An entry that is skipped still uses up MaxCount: with 2, a list whose second entry is
    // nothing shows one view.
    if (QX_RewardItemView::IsNothing(item)) continue;
    Node* made = Resource::LoadResource(originItemPath, ResourceState::PoolObject, &mainGrid->node());
    auto* view = made ? made->get<QX_RewardItemView>() : nullptr;
    if (!view) continue;
    views.emplace_back(made);
    made->rename(SortName(item, TotalItemCount));
    view->SetReward(item, false, false, false);
    if (parent) parent->setChildAddParticleDepthControl(*made);
    // Filling a card turns its clipping off, so this has to come after SetReward.
    if (auto* card = dynamic_cast<QX_RewardReceivListItem*>(view); card && setClippingOn) card->SetClipping(true);
    TotalItemCount++;
  }
  Reposition();
}

void QX_RewardItemInfo::ClearResource() {
  // The panel lets go of the effects first, as a released view may be used again elsewhere.
  for (auto& view : std::exchange(views, {})) {
    if (!view) continue;
    if (parentPanel) parentPanel->RemoveChildParticle(view.get());
    Resource::Release(view.get());
  }
  TotalItemCount = 0;
  parentPanel = nullptr;
}

void QX_RewardItemInfo::Reposition() {
  if (table) table->reposition();
  mainGrid->reposition();
}

int QX_RewardItemInfo::maxPerLine() const { return mainGrid->columnsNow(); }
