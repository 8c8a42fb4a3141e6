#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/pointer/EventTrigger.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

namespace Excel {
struct StageData;
}

/// The hourglass: the player chooses the stage that he goes back to, or tries the next great boss.
class QX_TimePanel : public BasePanel {
 public:
  enum class ViewUiType : int {
    Nomal = 0,
    ReturnS2 = 1,  ///< a replay of the run mode goes on: end it, or try the boss
  };

  void OnClickButtonUp() { Press(*upButton); }
  void OnClickButtonDown() { Press(*downButton); }
  void OnClick_GoStage();
  void OnClick_BossStage();
  void OnClick_ReturnCancel() { EndPanel(); }
  void OnClick_RetrunOk();
  CLICK(QX_TimePanel, OnClick_GoStage);
  CLICK(QX_TimePanel, OnClick_ReturnCancel);
  CLICK(QX_TimePanel, OnClick_RetrunOk);

  QX_TimePanel() { EventTypeList = {GameEventType::ASSETPANEL_REFRESH_SANDCLOCK_UI, GameEventType::ASSETPANEL_STAGE}; }
  void created() override;
  void InitFirst() override;
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void ChildClearObj() override { DragEnd(); }

 private:
  void FindFront();   // how far the player has come
  void ShowStages();  // where he is, and what lies ahead
  void Refresh();
  void RefreshBoss();
  std::string BossHint() const;
  int BossStage() const;  // of the main stage: the next whole hundred
  bool HasBossStage() const;
  bool AreBossesBeaten() const;
  int RunBossStage() const;
  void ShowBossStage();
  void TryBoss();

  // A button that is held goes on, faster and faster.
  void Press(Button& button);
  bool CanGo() const;
  void GoTo(int step);
  void DraggingStart();
  void DragEnd();
  void HoverIn(Button& button) { isHover = selectedBtn.get() == &button; }
  void HoverOut() { isHover = false; }
  Routine Repeat();

  LINK(Label, currentLevelLb);
  LINK(Label, gotoLevelLb);
  LINK(Label, backHint);
  LINK(Label, bossHint);
  LINK(Label, BossTitleLb);
  LINK(Label, BossStageLb);
  LINK(Button, downButton);
  LINK(Button, upButton);
  LINK(Button, PrevMoveBtn);
  LINK(Button, ReturnCancelBtn);
  LINK(Button, ReturnOkBtn);
  LINK(ConfirmBtnControl, BossConfirm);
  Ref<Button> selectedBtn;
  ViewUiType _viewUiType = ViewUiType::Nomal;
  int selectedStage = 1, maxStageID = 1;
  bool isDrag = false, isHover = false;
  double t = 0;                                    // seconds that it is held
  const Excel::StageData* maxStageData = nullptr;  // the highest wave reached
};

/// Ends a replay.
class QX_DeactivateTimePanel : public BasePanel {
 public:
  QX_DeactivateTimePanel() { EventTypeList = {GameEventType::ASSETPANEL_REFRESH_SANDCLOCK_UI}; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent&) override { EndPanel(); }  ///< a victory has ended it meanwhile

 private:
  void DeactivateSandClock();
  LINK(Label, question);
  LINK(ConfirmBtnControl, leftBtn);
  LINK(ConfirmBtnControl, rightBtn);
};
