/*
 * Opens and closes the spinner through UICtrl, and does nothing without one; `isSeen` reaches
 * InitChild as value 0.
 */
#include "game/ui/SmallConnectPanel.h"

#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(SmallConnectPanel);

void SmallConnectPanel::ShowSmallConnectingPanel(bool isSeen) {
  if (UICtrl::Inst) UICtrl::Inst->ShowPanel(UI_PANEL::SmallConnectPanel, {isSeen});
}
void SmallConnectPanel::EndSmallConnectingPanel() {
  if (UICtrl::Inst) UICtrl::Inst->EndPanel(UI_PANEL::SmallConnectPanel);
}
