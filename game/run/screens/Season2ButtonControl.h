#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"

/// The button of the main screen that leads into the run mode, and back to the main stage.
class Season2ButtonControl : public Component {
 public:
  void enabled() override;
  void OnClick_Button();
  CLICK(Season2ButtonControl, OnClick_Button);

 private:
  LINK(Sprite, IconSprite);
  LINK(Label, NameLabel);
};
