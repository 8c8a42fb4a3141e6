#pragma once
#include <array>

#include "engine/widgets/controls/Button.h"
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

namespace Excel {
struct Arms;
}

/// A switch for a grade, with the number of weapons in it that can be merged.
class QX_But_Synthesis : public Component {
 public:
  void Toggle(bool isOn);
  void SetNoti(int count);

 private:
  SETTING(std::string, onBgSpriteName, "But_Square_Big_Y");
  SETTING(std::string, offBgSpriteName, "But_Square_Big_BB_02");
  LINK(Button, mainBtn);
  LINK(Node, OnLabel);
  LINK(Node, OffLabel);
  LINK(Node, CheckMark);
  LINK(Label, Noti);
};

/// Merges all weapons of a hero, from weak to strong. Opened with the id of one of them.
class QX_SynthesisAllPanel : public BasePanel {
 public:
  static constexpr int Grades = 5;

  void InitChild(const PanelData& data) override;
  void RefreshUI();
  void OnClick_Toggle(Node& pressed);
  void OnClick_SynthesisAll();
  CLICK(QX_SynthesisAllPanel, OnClick_Toggle);

 private:
  std::vector<const Excel::Arms*> Chosen() const;
  int CountChain(int weapon) const;

  LINK(QX_But_Synthesis, AllBtn);
  LINKS(QX_But_Synthesis, GradeBtn);
  LINK(ConfirmBtnControl, ConfirmBtn);

  int startIdx = 0, syntheAllSpecificCount = 0;
  bool toggleAll = true;
  std::array<bool, Grades> toggle{};
};
