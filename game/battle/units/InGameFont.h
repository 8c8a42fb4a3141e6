#pragma once
#include <string>
#include <vector>

#include "engine/motion/Animator.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/core/Prelude.h"

/// A number that floats up from whoever was hit. At most ten live at a time; the next one takes over the oldest.
class InGameFont : public Component {
 public:
  /// `color`: hexadecimal digits without "#".
  static void CreateFloatingValue(const std::string& value, const std::string& color, Vec3 pos, bool bCritical,
                                  float fontScale);
  static void AllReleaseFont();  ///< releases every floating number

  void created() override;
  void destroyed() override { SpriteList.clear(); }

 private:
  void DisplayValue(const std::string& value, const std::string& color, Vec3 pos, bool bCritical, float fontScale);
  Vec3 freeSeat() const;  ///< where it covers no other, or as little as can be
  float coveredBy(const InGameFont& other, Vec3 seat) const;
  Vec3 lettersAt(Vec3 seat, float height) const;  ///< their middle on the screen
  void ClearFontResource();
  void ReleaseFont();

  LINK(Animator, animator);
  LINK(Widget, row);
  LINK(Table, tableResource);
  std::vector<Ref<Sprite>> SpriteList;
  Vec2 half;  ///< how far its letters reach from their middle, at its own size
  bool isCritical = false;
};
