#include "game/battle/view/BattleDisplay.h"

#include "game/account/notices/QX_ReachabilityNetwork.h"
#include "game/battle/MainBattle.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

void BattleDisplay::InitChild(const PanelData&) {
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_UI_EVENT, true);
}

void BattleDisplay::OnclickEndPanel() {
  if (!MainBattle::isOnInst() || !MainBattle::Inst->isBattlePlay()) return;
  MainBattle::Inst->StopTimeScale(node());
  isAsking = true;
  Question question = LeaveQuestion();
  QX_NoticePanel::ViewPopupPanelBtn(question.message, Excel::LanguageEnum::UI_ETC_055, question.title,
                                    [self = Ref<BattleDisplay>(this)] {
                                      if (self) self->Leave();
                                    });
}

void BattleDisplay::Leave() { GameManager::Inst->LoadMainScene(); }

/// A battle cannot outlive the account that it was begun with, and that is loaded anew after a lost connection.
void BattleDisplay::update() {
  // Another message may take the place of the question, and its answers with it.
  if (isAsking && !UICtrl::Inst->IsActivePanel(UI_PANEL::QX_POPUP_PANEL)) {
    isAsking = false;
    if (MainBattle::isOnInst()) MainBattle::Inst->ResetTimeScale(node());
  }
  if (QX_ReachabilityNetwork::isEnableNetWorkControl) {
    isDisconnectMoveLobby = true;
  } else if (std::exchange(isDisconnectMoveLobby, false)) {
    ConnectionIsBack();
    GameManager::Inst->LoadMainScene();
  }
}
