#include "game/hud/modes/QX_DungeonListPanel.h"

#include <algorithm>

REGISTER_COMPONENT(QX_DungeonListPanel);

void QX_DungeonListPanel::RefreshUIMenuAll() {
  constexpr UI_PANEL modes[] = {UI_PANEL::QX_RouletteDungeonEnterPanel, UI_PANEL::QX_CKPanel,
                                UI_PANEL::QX_RaidInfoPanel, UI_PANEL::QX_DaeSoongSoongDungeonPanel,
                                UI_PANEL::QX_InfinityDGLobbyPanel};
  for (std::size_t i = 0; i < std::min(std::size(modes), ItemDungeonLists.size()); i++)
    if (ItemDungeonLists[i]) ItemDungeonLists[i]->SetData(modes[i], [this] { OnEnterDungeon(); });
  tooltipObj->setActive(false);
  scrollview->resetPosition();
}

void QX_DungeonListPanel::EndPanel() {
  tooltipObj->setActive(false);
  BasePanel::EndPanel();
}

void QX_DungeonListPanel::OnClickTooltip() {
  canCloseTooltip = false;
  if (!std::exchange(closedTooltip, false)) tooltipObj->setActive(!tooltipObj->activeSelf());
}

void QX_DungeonListPanel::update() {
  const Input& hand = world().input();
  bool touched = std::ranges::count(hand.events, InputEvent::Kind::press, &InputEvent::kind) > 0;
  if (touched) closedTooltip = canCloseTooltip && tooltipObj->activeSelf();
  if (touched && closedTooltip) tooltipObj->setActive(false);
  canCloseTooltip = !touched && !hand.pressed;
}
