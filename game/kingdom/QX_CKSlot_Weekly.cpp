/*
 * Refills the weekly reward list whenever the scroll event arrives, and shows the first reward of
 * type 1 in an item of its own, which is made once and then reused.
 */
#include "game/kingdom/QX_CKSlot_Weekly.h"

#include <algorithm>

#include "game/tables/sheets/SheetList.h"
#include "game/ui/lists/TabItemList.h"

REGISTER_COMPONENT(QX_CKSlot_Weekly);

void QX_CKSlot_Weekly::CK_UPDATE_SCROLL_STAGE(GameEvent& ge) {
  constexpr int isSure = 1;
  auto tab = TabItemList(ge.ReadInt());
  auto* group = Excel::SheetList::Inst->dic_CapsuleKingdomRewardWeekly->Group(ge.ReadInt());
  ckRewards.clear();
  if (tab == TabItemList::CK_Weekly && group) ckRewards = *group;
  auto first = std::ranges::find(ckRewards, isSure, &Excel::KingdomReward::RewardType);
  // The reward is read before erase, which makes the iterator unusable. Without such a reward an
  // item made earlier is hidden.
  const Excel::KingdomReward* apart = first == ckRewards.end() ? nullptr : *first;
  if (apart) ckRewards.erase(first);
  SetRewards(&ckRewards);
  if (apart && !sure)
    if (Node* made = world().part<Templates>().make("UI/UIContent/Item_CKReward", &node()))
      sure = made->get<QX_CKSlotItem>();
  if (!sure) return;
  sure->node().setActive(apart);
  sure->node().setPosition(ConfirRewardPos);
  if (apart) sure->SetCkSlotItem(*apart);
}
