#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Notice.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/pointer/EventTrigger.h"

namespace engine {

/// One line of text that the player types, also with an input method. The typed text and the placeholder stand in two
/// labels below it, so that reading the first one never gives the placeholder. Missing ones are made.
class InputField : public Sprite, public PointerTarget {
 public:
  InputField();
  LINK_OPTIONAL(Label, textLabel);
  LINK_OPTIONAL(Label, placeholder);
  SETTING(int, limit, 0);          ///< most letters; 0: any number
  SETTING(bool, digits, false);    ///< takes nothing else
  SETTING(bool, password, false);  ///< shows stars
  SETTING(std::string, hint, "");  ///< the text of a placeholder that is made

  // In files: value="abc", enabled="false"
  const std::string& value() const { return value_; }
  void setValue(std::string text);  ///< tells onChange when it changed
  void setValueSilently(std::string text);
  bool isEnabled() const { return on_; }
  void setEnabled(bool on);
  bool selected() const;
  void select(bool on);  ///< opens and closes the keyboard
  void invite();         ///< selects it where there is a keyboard that covers nothing

  Notice<> onChange, onSubmit;

  void pointer(PointerEvent event) override;
  bool disabledNow() const override { return !on_; }
  void created() override;
  void disabled() override;
  void destroyed() override;

 protected:
  void draw(Canvas& canvas, float alpha) override;

 private:
  friend class Pointer;
  void type(std::string_view text);
  void compose(std::string_view text);
  void erase(bool next);  ///< the letter before the cursor, or the one behind it
  void step(int letters);
  void jump(bool toEnd);
  /// False when nobody waits for that. A text may be refused, so it stays open until its panel closes.
  bool enter();
  void put(std::string value, size_t cursor);
  void show();
  std::string lastThatFit(std::string text) const;
  Label& make(const char* name, float alpha);
  std::string value_;
  std::string composing_;  ///< by an input method: shown behind the value, and no part of it yet
  size_t cursor_ = 0;      // a place in the value, before a letter
  std::string before_;     // what of the shown text stands before it
  bool on_ = true;
};

}  // namespace engine
