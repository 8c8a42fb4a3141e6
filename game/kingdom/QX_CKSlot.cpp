#include "game/kingdom/QX_CKSlot.h"

#include "game/kingdom/CKRewardBonus.h"

REGISTER_COMPONENT(QX_CKSlotItem);
REGISTER_COMPONENT(QX_CKSlot);

void QX_CKSlotItem::SetCkSlotItem(const Excel::KingdomReward& reward) {
  auto type = REWARD_TYPE(reward.EventType);
  bgSprite->setColor(type == REWARD_TYPE::NSF_Badge ? badgeColor : defaltColor);
  BigIntegerExtend bonus = (reward.RewardCount * CKRewardBonus(type)).ToOrigin();
  rewardItem->SetReward(type, reward.Class_Type, reward.RewardCount, false, false, true, 1,
                        bonus > 0 ? bonus.ToOriginString(true) : "");
}

void QX_CKSlot::SetRewards(const Excel::KingdomRewards* group) {
  std::size_t count = group ? group->size() : 0;
  while (rows.size() < count) {
    Node* made = world().part<Templates>().make("UI/UIContent/Item_CKReward", &grid->node());
    if (!made) break;
    rows.emplace_back(made->get<QX_CKSlotItem>());
  }
  for (std::size_t i = 0; i < rows.size(); i++) {
    rows[i]->node().setActive(i < count);
    if (i < count) rows[i]->SetCkSlotItem(*(*group)[i]);
  }
  grid->arrange();
  scrollView->invalidateBounds();
  scrollView->resetPosition();
}
