/*
 * Chooses the tab that shows first and keeps track of the one in front. InitChild sets the pointer
 * flags before it sends GAMEINFO_TAP, because the lists use them up while filling their rows.
 */
#include "game/hud/stock/QX_RewardPanel.h"

#include "game/core/events/GameEventSubject.h"
#include "game/hud/stock/QX_RewardInventory.h"
#include "game/quests/guide/GuideMove.h"
#include "game/stage/track/QX_StageReward.h"

REGISTER_COMPONENT(QX_RewardPanel);

using enum GameEventType;
using enum TabItemList;

void QX_RewardPanel::InitChild(const PanelData& data) {
  auto tab = data.Get<TabItemList>(0, Reward_StageClear);
  bool isPointing = data.Get<bool>(1);
  if (auto* road = node().find<QX_StageReward>()) road->IsTutorialOn(isPointing && tab == Reward_StageClear);
  if (auto* boxes = node().find<QX_RewardInventory>()) boxes->IsTutorialOn(isPointing && tab == Reward_Inventory);
  TabList->SetNewTapList({Reward_StageClear, Reward_Inventory});
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(tab));
  TellGuide(GuideMove::Inven);
}

/// A box that drops while the boxes show joins them.
void QX_RewardPanel::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == GAMEINFO_TAP)
    LastTapSelect = TabItemList(ge.ReadInt());
  else if (LastTapSelect == Reward_Inventory)
    GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(Reward_Inventory));
}
