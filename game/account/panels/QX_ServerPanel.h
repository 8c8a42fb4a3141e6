#pragma once
#include <functional>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Button.h"
#include "game/ui/BasePanel.h"

/// Where to play: one of the two live servers. Opened with the number of the present one.
class QX_ServerPanel : public BasePanel {
 public:
  /// Gets the chosen number; the opener sets it right after ShowPanel.
  static inline std::function<void(int serverNum)> OnCallbackSelectCompleted;

  void SelectServer(int serverNum);  ///< shows a choice; a number of neither shows none
  void OnClick_Server01();
  void OnClick_Server02();
  void OnClick_Confirm();
  CLICK(QX_ServerPanel, OnClick_Server01);
  CLICK(QX_ServerPanel, OnClick_Server02);
  CLICK(QX_ServerPanel, OnClick_Confirm);

  void InitChild(const PanelData& data) override;

 private:
  void ShowServer(Button& button, Label& label, bool selected);

  LINK(Button, ServerButton01);
  LINK(Button, ServerButton02);
  LINK(Label, ServerLabel01);
  LINK(Label, ServerLabel02);
  SETTING(Color, selectColor, (Color{28 / 255.f, 34 / 255.f, 56 / 255.f, 1}));
  SETTING(Color, baseColor, Color::white());
  int selectServerNum = 0;
};
