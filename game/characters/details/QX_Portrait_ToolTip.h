#pragma once
#include "engine/widgets/Label.h"
#include "game/core/Prelude.h"

/// Over the portrait of a hero: how many of his best weapons wait in the stock. It goes by itself.
class QX_Portrait_ToolTip : public Component {
 public:
  void ShowInfo(int charIdx);

  void enabled() override { hiding.stop(); }

 private:
  Routine Hide();

  LINKS(Label, countList);
  RoutineHandle hiding;
};
