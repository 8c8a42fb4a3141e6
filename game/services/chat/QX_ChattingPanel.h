#pragma once
#include <deque>

#include "engine/widgets/Panel.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/InputField.h"
#include "engine/widgets/controls/ProgressBar.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/InfiniteScrollView.h"
#include "game/ui/parts/ConfirmBtnControl.h"
#include "game/ui/parts/ScrollText.h"

/// The chat, in two sizes: a small one beside the battle and a large one. Whoever writes too much at once waits for a
/// while; whoever the operators have silenced sees for how long.
class QX_ChattingPanel : public BasePanel {
 public:
  static inline UI_PANEL ChattingPanel = UI_PANEL::QX_ChattingPanel;  ///< the size that was used last

  QX_ChattingPanel();
  void SendMessageInside(const std::string& text);

  void onSubmit();
  void OnClick_ZoomIn() { Zoom(UI_PANEL::QX_ChattingPanel02); }
  void OnClick_ZoomOut() { Zoom(UI_PANEL::QX_ChattingPanel); }
  void OnClickOption();
  void OnClick_LocalFilter();
  void OnclickBlockList();
  CLICK(QX_ChattingPanel, onSubmit);
  CLICK(QX_ChattingPanel, OnClick_ZoomIn);
  CLICK(QX_ChattingPanel, OnClick_ZoomOut);
  CLICK(QX_ChattingPanel, OnClickOption);
  CLICK(QX_ChattingPanel, OnClick_LocalFilter);
  CLICK(QX_ChattingPanel, OnclickBlockList);

  void created() override;
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void EndPanel() override;
  void update() override;

 private:
  void InputHide();
  void InPutClear();
  void SetWritable(bool on);
  void OnvalueChanged();
  void Zoom(UI_PANEL panel);
  void UpdateNotice();
  void ShowFilter();
  void UpdateScrollChatting();
  Routine RefreshItem();
  void Focus();

  LINK(InfiniteScrollView, scrollControl);
  LINK(ScrollView, scview);
  LINK(InputField, InputControl);
  LINK(Node, GrayScale);
  LINK(ConfirmBtnControl, SendBtn);
  LINK(Node, BGTF);
  LINK(ScrollText, NoticeText);
  LINK(Button, LocalButton);
  LINK(Panel, UIPanel);
  LINK(Slider, UISlider);

  std::deque<double> ChattingMsgCall;  // when this opening's messages went out
  std::string unsent;                  ///< what was being written when the panel changed its size
  bool isChattingBlock = false;
  std::int64_t ChattingBlockEndTime = 0;
  bool ChattingCoolTime = false;
  bool isTyping = false;  // somebody was when the field was locked
  bool init = false;
  std::size_t listed = 0;  // messages at the last refresh
  RoutineHandle refreshing;
};
