#pragma once
#include <optional>

#include "engine/frame/Task.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/ProgressBar.h"
#include "game/ui/BasePanel.h"

/// Stands in for the ads of a network: a page over everything that wants to be watched for five seconds. The battle
/// stands still behind it, as it does on a phone. A script decides with `advert` what becomes of it.
class QX_AdPage : public BasePanel {
 public:
  /// Answers, once it has closed, whether the player has watched to the end.
  static Task<bool> Show();

  void InitChild(const PanelData& data) override;
  void ChildClearObj() override;
  bool BackButtonControl() override;
  void update() override;

 private:
  bool IsWatched() const { return passed >= length; }

  SETTING(float, length, 5);  ///< seconds
  LINK(ProgressBar, Bar);
  LINK(Label, LB_Remain);
  LINK(Node, Earned);
  float passed = 0;
  std::optional<TaskSource<bool>> answer;
};
