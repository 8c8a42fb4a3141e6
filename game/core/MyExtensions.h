#pragma once
// What nearly every screen does with its widgets.
#include <string>
#include <string_view>

#include "engine/widgets/Sprite.h"
#include "game/core/Icon.h"
#include "game/core/Prelude.h"

namespace engine {
class Label;
}
namespace Excel {
struct Costume;
struct rewards;
}  // namespace Excel

class MyExtensions {
 public:
  /// Shows a picture of an atlas ("Atlas/skill") or of the common one; nothing when there is no such atlas. An atlas of
  /// the same file name as the sprite's present one counts as that one, whatever its folder.
  static void SetNewImg(Sprite& sprite, std::string AtlasName, std::string Img);
  static void SetNewImg(Sprite& sprite, std::string img) { SetNewImg(sprite, "Atlas/Common", std::move(img)); }
  template <Excel::HasIcon Row>
  static void SetNewImg(Sprite& sprite, const Row& row) {
    Excel::Icon icon = IconOf(row);
    SetNewImg(sprite, std::string(icon.atlas), std::string(icon.name));
    if (icon.scale != 0) sprite.node().setScale({icon.scale, icon.scale, icon.scale});
  }

  /// The icon of a reward from an amount on: an entry of the row's lists.
  static void SetNewImg(Sprite& sprite, const Excel::rewards& row, int overIcon);
  /// The large picture of a costume, or of the character when there is no costume.
  static void SetNewImg(Sprite& sprite, const Excel::Costume* costume, int characterID);
  /// A profile picture by its number; the first one for a number that there is not.
  static void GetAccountIcon(Sprite& sprite, int idx);

  /// The text of a label that stands in a table: what stands beside it moves along.
  static void SetTextInRow(Label& label, std::string text);

  /// The colour of an attack or defence type on its ring; a common one for a type that there is not.
  static void AttackTypeToRingColor(Widget& widget, int attackType);

  static void SetActive(Component& widget, bool OnOff) { widget.node().setActive(OnOff); }
  static void SetActive(Node& widget, bool OnOff) { widget.setActive(OnOff); }

  /// Somewhere from the minimum up to the maximum, which itself never comes.
  static double Next(Random& random, double minimum, double maximum) {
    return minimum + (maximum - minimum) * random.unit();
  }
};
