#pragma once
#include "game/ui/BasePanel.h"

class ConfirmBtnControl;

/// Asks for a review in the store.
class QX_Review : public BasePanel {
 public:
  /// Asks who has come to one of the waves at which he is asked, as soon as nothing else lies on the main screen and
  /// his last fight was won.
  static void AskAt(int wave, int defeats);

  void OnClickConfirmBtn();
  void GoStore();

  void created() override;
  void InitChild(const PanelData& data) override;

 private:
  LINK(ConfirmBtnControl, cancelBtn);
  LINK(ConfirmBtnControl, acceptBtn);
};
