#pragma once
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/ui/BasePanel.h"

/// One document that the player accepts.
class QX_TermsPanelItem : public Component {
 public:
  void SetItem(std::string title, std::string url);  ///< not accepted yet
  void SetActiveOnOff(bool on);
  bool ActiveOnOff = false;

  void OnclickCheckBox() { SetActiveOnOff(!ActiveOnOff); }
  void OnclickDetailView();
  CLICK(QX_TermsPanelItem, OnclickCheckBox);
  CLICK(QX_TermsPanelItem, OnclickDetailView);

 private:
  LINK(Label, TitleLabel);
  LINK(Node, CheckBox);
  std::string OpenUrl;
};

/// The terms of use, before anything else on a new device. Accepting always accepts both documents.
class QX_TermsPanel : public BasePanel {
 public:
  void OnclickBtn();
  CLICK(QX_TermsPanel, OnclickBtn);

  bool isTerminated() const override { return true; }
  bool BackButtonControl() override { return true; }
  void created() override;
  void InitChild(const PanelData& data) override;

 private:
  Routine CloseSoon();

  LINK(QX_TermsPanelItem, originItem);
  LINK(Arrangement, ItemGrid);
  LINK(Node, TouchBlockObj);
  Ref<QX_TermsPanelItem> PrivateItem;  // a copy of the first one
};
