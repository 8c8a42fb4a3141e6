#pragma once
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"

namespace engine {
class Button;
}

/// Gives the label the size of its text, and breaks lines only where they would be longer.
void LimitWidth(Label& label, float most);

/// The line in the corner of a screen that support asks for.
std::string UserIdText();

/// The same as ConfirmBtnControl::EnableUnless for a plain button, with a QX_ToolTipTouchControl over it:
/// <button ...> <use path="UI/Parts/WhyNot"/> </button>
void EnableUnless(engine::Button& button, std::string whyNot);

/// On a label whose letters stand closer or wider in Korean than in all other languages.
class LabelSpacer : public Component {
 public:
  SETTING(int, space1, 0);  ///< Korean
  SETTING(int, space2, 0);
  void created() override;
};

/// A picture with a text.
class IconText : public Component {
 public:
  void SetIconAndLabel(std::string atlas, std::string icon, std::string text);

 private:
  LINK(Sprite, iconSprite);
  LINK(Label, labelText);
};
