/*
 * Shows one step of a reward track: its labels, the filled part of the way, and a reward row that
 * is borrowed from the pool in ChildUpdateAllInfo and given back in ChildUnregisterGameEvent.
 * RewardItem() is valid only between the two.
 */
#include "game/hud/stock/QX_StageRewardItem.h"

#include "game/core/Resource.h"

REGISTER_COMPONENT(QX_StageRewardItem);

void QX_StageRewardItem::ChildUpdateAllInfo() {
  ChangeGuageColor(GuageColor);
  Node* made = Resource::LoadResource("UI/UIContent/Item_Reward", ResourceState::PoolObject, &node());
  made->setPosition(RewardPosition);
  rewardItem = made->get<QX_RewardItem>();
}

void QX_StageRewardItem::ChildUnregisterGameEvent() {
  if (rewardItem) Resource::Release(&rewardItem->node());
  rewardItem = nullptr;
}

void QX_StageRewardItem::SetRewardItem(const std::string& curSt, const std::string& NexSt, float current, float next,
                                       std::optional<float> OldNext) {
  LB_Current_Num->node().setActive(!curSt.empty());
  LB_Current_Num->setText(curSt);
  LB_Num->setText(NexSt);
  float from = OldNext.value_or(0);
  // From 100 to 200, a player at 150 gets 0.5. At exactly 100 it is 0, and the icon still stands
  // on the step before.
  setScale(current >= next ? 1 : current > from ? (current - from) / (next - from) : 0);
  Icon_Reward->setActive(current <= next && (!OldNext || current > *OldNext));
}
