#include "game/hud/stock/QX_RewardPanel.h"

#include "game/core/events/GameEventSubject.h"
#include "game/quests/guide/GuideMove.h"

REGISTER_COMPONENT(QX_RewardPanel);

using enum GameEventType;
using enum TabItemList;

void QX_RewardPanel::InitChild(const PanelData& data) {
  TabList->SetNewTapList({Reward_StageClear, Reward_Inventory});
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(data.Get<TabItemList>(0, Reward_StageClear)));
  TellGuide(GuideMove::Inven);
}

/// A box that drops while the boxes show joins them.
void QX_RewardPanel::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == GAMEINFO_TAP)
    LastTapSelect = TabItemList(ge.ReadInt());
  else if (LastTapSelect == Reward_Inventory)
    GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(Reward_Inventory));
}
