#pragma once
#include <functional>
#include <string_view>

#include "engine/motion/Tween.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"

enum class GameObjectType : int;
namespace Excel {
struct ArmsBoxDesc;
}

/// An icon that flies over the interface: a coin to its counter, a box to the stock.
class DropGoldSendIcon : public Component {
 public:
  /// From a point of the interface to what the main screen has published there, or to its middle. `Play` runs when it
  /// arrives. None without such a template.
  static DropGoldSendIcon* PlayForward(std::string_view Path, Vec3 startPosition, GameObjectType endPosition,
                                       std::function<void()> Play = {});
  static DropGoldSendIcon* PlayForward(std::string_view Path, Vec3 startPosition, Vec3 endPosition,
                                       std::function<void()> Play = {});
  void PlayForward(Vec3 startPosition, Vec3 endPosition, std::function<void()> Play);
  void setSprite(const Excel::ArmsBoxDesc& armboxDesc);

  void update() override;
  void disabled() override { PlayAction = nullptr, flying = false; }

 private:
  LINK(TweenScale, twScale);
  LINK(TweenPosition, getTween);
  LINK_OPTIONAL(Sprite, IconSprite);
  std::function<void()> PlayAction;
  bool flying = false;
};
