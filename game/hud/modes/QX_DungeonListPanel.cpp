/*
 * Fills the menu with one item per ModeCard and runs its help tooltip. Items are made on the first
 * opening and given fresh data on each one. For the tooltip, update judges the press and
 * OnClickTooltip the click that follows, linked by two flags.
 */
#include "game/hud/modes/QX_DungeonListPanel.h"

#include <algorithm>

REGISTER_COMPONENT(QX_DungeonListPanel);

void QX_DungeonListPanel::RefreshUIMenuAll() {
  const auto& modes = ModeCard::All();
  while (ItemDungeonLists.size() < modes.size()) {
    Node* made = world().part<Templates>().make("UI/DungeonList/ModeCard", &cardsGrid->node());
    ItemDungeonLists.emplace_back(made->get<QX_DungeonList_tem>());
    setChildAddPanelDepthControl(*made);
    UpdateEventHandler(*ItemDungeonLists.back());
  }
  setChildAddPanelDepthControl(*tooltipObj->parent());  // above the cards, which have just been made
  for (std::size_t i = 0; i < modes.size(); i++) ItemDungeonLists[i]->SetData(modes[i], [this] { OnEnterDungeon(); });
  cardsGrid->arrange();
  tooltipObj->setActive(false);
  scrollview->resetPosition();
}

void QX_DungeonListPanel::EndPanel() {
  tooltipObj->setActive(false);
  BasePanel::EndPanel();
}

void QX_DungeonListPanel::OnClickTooltip() {
  canCloseTooltip = false;
  // If the press of this same click has just closed the help, the click uses up the flag instead
  // of opening it again.
  if (!std::exchange(closedTooltip, false)) tooltipObj->setActive(!tooltipObj->activeSelf());
}

void QX_DungeonListPanel::update() {
  const Input& hand = world().input();
  bool touched = std::ranges::count(hand.events, InputEvent::Kind::press, &InputEvent::kind) > 0;
  if (touched) closedTooltip = canCloseTooltip && tooltipObj->activeSelf();
  if (touched && closedTooltip) tooltipObj->setActive(false);
  // True only after a frame without a touch, so the touch that opens the help cannot close it
  // while held.
  canCloseTooltip = !touched && !hand.pressed;
}
