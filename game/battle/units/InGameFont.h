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
  std::size_t freeSeat() const;  ///< which no other number near it has
  void ClearFontResource();
  void ReleaseFont();

  LINK(Animator, animator);
  LINK(Widget, row);
  LINK(Table, tableResource);
  std::vector<Ref<Sprite>> SpriteList;
  Vec3 from;
  std::size_t seat = 0;
};
