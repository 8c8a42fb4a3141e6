/*
 * Holds an on or off state that a click flips, shows it through the tick node, and switches off
 * the others of its group before telling its own listeners.
 */
#include "engine/widgets/controls/Toggle.h"

#include "engine/widgets/Setting.h"

namespace engine {

REGISTER_ELEMENT(Toggle, "toggle");

Toggle::Toggle() { setting<&Toggle::setValueSilently>(*this, "value"); }

void Toggle::setValueSilently(bool on) {
  value_ = on;
  if (tick) tick->setActive(on);
}

void Toggle::setValue(bool on) {
  if (on == value_) return;
  // Stored before the others are switched off. Their setValue(false) skips the group loop, so the
  // calls do not spread.
  setValueSilently(on);
  if (on && group > 0 && node().parent())
    for (auto& other : node().parent()->findAll<Toggle>())
      if (other && other != this && other->group == group) other->setValue(false);
  onChange();
}

void Toggle::pointer(PointerEvent event) {
  // The value comes first, so that a click action reads the new one.
  if (event == PointerEvent::click && isEnabled() && !(group > 0 && value_)) setValue(!value_);
  Button::pointer(event);
}

void Toggle::created() { setValueSilently(value_); }

void Toggle::destroyed() {
  onChange.clear();
  Button::destroyed();
}

}  // namespace engine
