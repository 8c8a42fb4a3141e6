#include "game/kingdom/QX_CKPanel.h"

#include "game/account/Account.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"
#include "game/quests/guide/GuideMove.h"
#include "game/ui/UICtrl.h"
#include "game/ui/screens/QX_Cartoon.h"

REGISTER_COMPONENT(QX_CKPanel);

FORGET([] { QX_CKPanel::Forget(); });

void QX_CKPanel::InitChild(const PanelData& data) {
  if (!Account::isSetInst()) return;
  Account::Inst->kingdom->InitMonthFirstDay();  // whoever did not come through the menu has not begun yet
  TabItemList asked = data.Get<TabItemList>(0, LastSelectTap);
  LastSelectTap = QX_CKInfo::IsLadder(asked) ? asked : TabItemList::CK_Stage;
  ckinfo->Open();
  priceAssetList->AddReward({REWARD_TYPE::CK_Ticket});
  TabList->SetNewTapList({TabItemList::CK_Stage, TabItemList::CK_Shop});
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(LastSelectTap));
  QX_Cartoon::ViewCartoon(QX_Cartoon::CartoonList::CKCartton);
  TellGuide(GuideMove::CKPanel);
}

/// The shop has tabs, too.
void QX_CKPanel::ChildHandleGameEvent(GameEvent& ge) {
  auto tab = TabItemList(ge.ReadInt());
  if (QX_CKInfo::IsLadder(tab)) LastSelectTap = tab;
}

bool QX_CKPanel::BackButtonControl() { return ckinfo->IsLeaving() || BasePanel::BackButtonControl(); }

void QX_CKPanel::OnClickClosePanel() {
  EndPanel();
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_DungeonListPanel);
}
