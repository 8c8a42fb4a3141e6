/*
 * Draws a button whose picture and label depend on whether the run mode is on, and decides what a
 * click does. Outside the run mode a click opens the stage map panel. Inside it a question comes
 * first, and the main scene is loaded from that question's callback.
 */
#include "game/run/screens/Season2ButtonControl.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(Season2ButtonControl);

using Text = Excel::LanguageEnum;

void Season2ButtonControl::enabled() {
  bool isRun = GameManager::IsRun();
  MyExtensions::SetNewImg(*IconSprite, isRun ? "Icon_Season2_Out" : "Icon_Season2_In");
  NameLabel->setText(isRun ? LocalizationUI::GetUiText(Text::UI_ETC_055) : LocalizationUI::GetUiText("UI_RUN"));
}

void Season2ButtonControl::OnClick_Button() {
  if (!Account::isSetInst()) return;
  int opens = int(Excel::SheetList::Inst->dic_CONST->S2_MoveButtonActiveStage);
  // With opens at 100, a MaxClearStage of 99 gets the tooltip and 100 goes on. This holds for the
  // way out too, as it stands before the mode is asked.
  if (Account::Inst->loopStageNum->MaxClearStage < opens) {
    QX_ToolTip::SetUpdateToolTIpData(LocalizationUI::GetUiText(Text::UI_ETC_489), IconSprite->node().worldPosition(),
                                     true);
    return;
  }
  if (!GameManager::IsRun()) {
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_StageMapSeason2);
    return;
  }
  // A running boss try changes just the wording of the question.
  bool costsCoin = Account::Inst->sandClock->isBossTryActive;
  QX_NoticePanel::ViewPopupPanelBtn(
      LocalizationUI::GetUiText(costsCoin ? "RUN_LEAVE_BOSS" : "UI_ETC_465"),
      LocalizationUI::GetUiText(Text::UI_ETC_011),
      [] {
        // The manager is looked up again here, as the answer comes after this click is over.
        if (GameManager::Inst) GameManager::Inst->LoadScene(SceneList::Scenario_Loop, true);
      },
      {}, {}, LocalizationUI::GetUiText(Text::NoticeTitle));
}
