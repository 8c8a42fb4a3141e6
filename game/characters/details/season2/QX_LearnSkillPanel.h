/*
 * Declares the popup for learning and raising, which derives its price, sheets and button from
 * three stored numbers.
 */
#pragma once
#include "game/characters/details/season2/SkillCost.h"
#include "game/characters/details/season2/SkillSheet.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// Learns a skill of the run mode, or raises it: {type, hero, skill}
class QX_LearnSkillPanel : public BasePanel {
 public:
  // Passed as a plain number when the popup opens; whatever is not Upgrade is treated as Learn.
  enum PopupType : int { Learn = 0, Upgrade = 1 };

  void created() override;
  void InitChild(const PanelData& data) override;
  void ChildClearObj() override;
  bool ignoreVolumeDown() const override { return true; }
  void OnClick_Confirm();

 private:
  // None when there is nothing to pay for, which also disables the button.
  std::optional<SkillCost> Cost() const;
  void Refresh();
  void ShowPrice();
  Routine ShowNextLevel();

  LINK(Label, PopupTitleLabel);
  LINK(Node, TopSkillInfoObj);
  LINK(SkillSheet, TopSkill);
  LINK(Node, UpgradeInfoObj);
  LINK(SkillSheet, NextSkill);
  // The same index in these three makes one price line, and only this one's size is checked.
  LINKS(Node, PriceLine);
  LINKS(Sprite, PriceIcons);
  LINKS(Label, PriceCounts);
  LINK(ConfirmBtnControl, ConfirmBtn);
  SETTING(float, TopSkillLearnYPos, 0);
  SETTING(float, TopSkillUpgradeYPos, 0);
  int _popupType = Learn, _selectUnitID = 0, _selectSkillID = 0;
  bool isConnecting = false;  // the spinner shows
};
