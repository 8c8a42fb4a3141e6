#pragma once
#include "engine/templates/Templates.h"
#include "engine/widgets/Notice.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/pointer/EventTrigger.h"

namespace engine {

/// A picture to press; without one an invisible area.
class Button : public Sprite, public PointerTarget, public Clickable {
 public:
  Button();

  // In files: click="Operation", enabled="false", pressed and disabled (pictures of these states), disabledColor.
  SETTING(float, reach, 0);  ///< so far around its picture it can be pressed, too
  Notice<> onClick;
  /// A disabled button still takes the press, and gives no click.
  bool isEnabled() const { return on_; }
  void setEnabled(bool on);
  /// Without one it is the picture NAME_Pressed beside the normal one. Of the states that have neither, the picture is
  /// the normal one with a shade.
  void setPressedPicture(std::string name);
  void setDisabledPicture(std::string name);
  void setDisabledColor(Color shade);

  void addClick(std::function<void()> call) override { onClick.add(std::move(call)); }
  void pointer(PointerEvent event) override;
  float pointerReach() const override { return reach; }
  bool disabledNow() const override { return !on_; }
  bool takesClicks() const override { return !on_ || !onClick.empty(); }
  void check(std::vector<std::string>& problems) override;
  void disabled() override;
  void destroyed() override;

 private:
  void show();
  void sink(bool down);
  std::string ownPressedPicture() const;
  std::string pressedPicture_, disabledPicture_;
  Color disabledColor_{0.62f, 0.62f, 0.66f, 1};
  bool on_ = true, held_ = false;
  std::vector<std::pair<Ref<Node>, Vec3>> sunk_;  // what stands on it, and from where it went down with it
};

}  // namespace engine
