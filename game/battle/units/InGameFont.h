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
  /// Where it covers no other once it has risen so far.
  Vec3 freeSeat(Vec3 risen) const;
  Vec3 middle(Vec3 inside) const;  ///< a point of its own on the screen
  void ClearFontResource();
  void ReleaseFont();

  LINK(Animator, animator);
  LINK(Widget, row);
  LINK(Table, tableResource);
  std::vector<Ref<Sprite>> SpriteList;
  Vec2 half;  ///< how far its letters reach from their middle
};
