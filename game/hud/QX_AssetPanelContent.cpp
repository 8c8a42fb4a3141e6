/*
 * Shows or hides a section on its event, ignoring repeats, and hands other events to the subclass.
 */
#include "game/hud/QX_AssetPanelContent.h"

void QX_AssetPanelContent::HandleGameEvent(GameEvent& ge) {
  if (ge == GameEventType::ASSETPANEL_UI_EVENT)
    MoveToUIAni(ge.ReadBool());
  else
    ChildHandleGameEvent(ge);
}

void QX_AssetPanelContent::MoveToUIAni(bool show) {
  if (LastCall == show) return;
  LastCall = show;
  node().setActive(show);
}
