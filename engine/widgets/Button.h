#pragma once
#include "engine/templates/Templates.h"
#include "engine/widgets/EventTrigger.h"
#include "engine/widgets/Notice.h"
#include "engine/widgets/Sprite.h"

namespace engine {

/// A picture to press; without one an invisible area.
class Button : public Sprite, public PointerTarget, public Clickable {
 public:
  Button();

  // In files: click="Operation", enabled="false", pressed and disabled (pictures of these states), disabledColor.
  Notice<> onClick;
  /// A disabled button still takes the press, and gives no click.
  bool isEnabled() const { return on_; }
  void setEnabled(bool on);
  /// Of the normal state; setPicture does the same.
  void setNormalPicture(std::string_view name) { setPicture(name); }

  void addClick(std::function<void()> call) override { onClick.add(std::move(call)); }
  void pointer(PointerEvent event) override;
  void enabled() override;
  void destroyed() override;

 private:
  void show();
  std::string pressed_, disabled_;
  Color disabledColor_;
  bool on_ = true, held_ = false;
};

}  // namespace engine
