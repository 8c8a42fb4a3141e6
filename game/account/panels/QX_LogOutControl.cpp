#include "game/account/panels/QX_LogOutControl.h"

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/ui/SmallConnectPanel.h"

REGISTER_COMPONENT(QX_LogOutControl);

void QX_LogOutControl::OnClickLogOut() { LogOut().forget(); }

/// What the player did in the last minute is saved first: afterwards nobody may write it.
Task<> QX_LogOutControl::LogOut() {
  SmallConnectPanel::ShowSmallConnectingPanel();
  co_await Account::LastSave();
  SmallConnectPanel::EndSmallConnectingPanel();
  FirebaseManager::Inst->UserLogOut();
  GameManager::Inst->RestartLogoScene();
}
