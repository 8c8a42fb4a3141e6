#pragma once
#include "game/ui/BasePanel.h"

class ConfirmBtnControl;

/// Asks for a review in the store.
class QX_Review : public BasePanel {
 public:
  void OnClickConfirmBtn();
  void GoStore();

  void created() override;
  void InitChild(const PanelData& data) override;

 private:
  LINK(ConfirmBtnControl, cancelBtn);
  LINK(ConfirmBtnControl, acceptBtn);
};
