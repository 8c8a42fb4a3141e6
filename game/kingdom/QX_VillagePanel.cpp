/*
 * Sends the asset panel event with true when it opens, and leads on to the kingdom: to the weekly
 * tab if that ladder was the last, else to the stage tab.
 */
#include "game/kingdom/QX_VillagePanel.h"

#include "game/core/events/GameEventSubject.h"
#include "game/kingdom/QX_CKPanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_VillagePanel);

void QX_VillagePanel::InitChild(const PanelData&) {
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_UI_EVENT, true);
}

void QX_VillagePanel::OnClickKingdom() {
  using enum TabItemList;
  TabItemList last = QX_CKPanel::LastLadder();
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_CKPanel, {last == CK_Weekly ? CK_Weekly : CK_Stage});
}
