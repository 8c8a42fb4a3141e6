/*
 * Turns pointer events into clicks and shows the state of the button by its picture, its shade and
 * the place of what stands on it. pointer() and the setters change a field and then call show(),
 * which works out the whole look anew, so the order of the changes does not matter. A disabled
 * look goes before a pressed one.
 */
#include "engine/widgets/controls/Button.h"

#include "engine/frame/World.h"
#include "engine/widgets/Setting.h"

namespace engine {

REGISTER_ELEMENT(Button, "button");

Button::Button() {
  setting<&Button::setEnabled>(*this, "enabled");
  setting<&Button::setPressedPicture>(*this, "pressed");
  setting<&Button::setDisabledPicture>(*this, "disabled");
  setting<&Button::setDisabledColor>(*this, "disabledColor");
}

void Button::setEnabled(bool on) {
  if (on == on_) return;
  on_ = on;
  show();
}
void Button::setPressedPicture(std::string name) {
  pressedPicture_ = std::move(name);
  show();
}
void Button::setDisabledPicture(std::string name) {
  disabledPicture_ = std::move(name);
  show();
}
void Button::setDisabledColor(Color shade) {
  disabledColor_ = shade;
  show();
}

void Button::show() {
  constexpr Color dark{0.82f, 0.82f, 0.86f, 1};
  std::string pressed = held_ && pressedPicture_.empty() ? ownPressedPicture() : pressedPicture_;
  if (!on_)
    setState(disabledPicture_.empty() ? disabledColor_ : Color::white(), disabledPicture_);
  else if (held_)
    setState(pressed.empty() ? dark : Color::white(), pressed);
  else
    setState(Color::white(), {});
  // A press shown only by the dark shade leaves the children where they are.
  sink(on_ && held_ && !pressed.empty());
}

/// What stands on a button goes down and up with the picture. What somebody has moved meanwhile stays where it is.
void Button::sink(bool down) {
  constexpr Vec3 way{0, -6, 0};
  // A filled sunk_ means that they are down already. So show() may run many times during one press
  // without moving them another 6 each time.
  if (down != sunk_.empty()) return;
  if (down) {
    for (auto& child : node().children()) {
      sunk_.emplace_back(child, child->position());
      child->setPosition(child->position() + way);
    }
  } else {
    for (auto& [child, from] : std::exchange(sunk_, {}))
      if (child && child->position() == from + way) child->setPosition(from);
  }
}

/// The one that lies beside the normal picture, if there is any: But_B_B_Pressed.
std::string Button::ownPressedPicture() const {
  // A name with a slash is a whole path. Otherwise the atlas goes in front: "Ok" in the atlas
  // "Main" is looked up as "Main/Ok_Pressed".
  std::string name = picture() + "_Pressed", path = name.find('/') == name.npos ? atlas() + "/" + name : name;
  return node().world().part<Pictures>().has(path) ? name : "";
}

void Button::pointer(PointerEvent event) {
  if (event == PointerEvent::press || event == PointerEvent::release) {
    held_ = event == PointerEvent::press;
    show();
  }
  if (event == PointerEvent::click && on_) onClick();
}

void Button::check(std::vector<std::string>& problems) {
  Sprite::check(problems);
  for (auto& name : {pressedPicture_, disabledPicture_}) Sprite::check(name, problems);
}

void Button::disabled() {
  // Lets go without waiting for a release, or it could come back still held and with its children
  // down.
  held_ = false;
  show();
  Sprite::disabled();
}

void Button::destroyed() {
  onClick.clear();
  sunk_.clear();
  Sprite::destroyed();
}

}  // namespace engine
