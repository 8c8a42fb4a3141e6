#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/core/Prelude.h"

namespace Excel {
struct ShopInfo;
}

/// One of the things that a product holds, small: on its card and in the confirmation.
class QX_ShopMiniItem : public Component {
 public:
  /// `viewDetail`: it comes every day. The second picture stands in the corner; none for "" and "0".
  void SetShopMiniItem(const std::string& atlas, const std::string& icon, int count, bool viewDetail,
                       const std::string& atlasName, const std::string& iconName, bool isDouble);

  using List = std::vector<Ref<QX_ShopMiniItem>>;
  /// Shows all that a product holds, in views that are made once and used again.
  static void ShowAll(const Excel::ShopInfo& product, QX_ShopMiniItem& origin, Arrangement& row, List& made);
  static void HideAll(List& made);

 private:
  LINK(Sprite, iconSprite);
  LINK(Label, Countlabel);
  LINK_OPTIONAL(Node, DetailBG);
  LINK_OPTIONAL(Sprite, leftTopIcon);
  LINK(Sprite, backgroundSprite);
  LINK_OPTIONAL(Node, doubleIcon);
  SETTING(int, MaxWidth, 52);
  SETTING(Color, normalTop, (Color::white()));
  SETTING(Color, normalBot, (Color::white()));
  SETTING(Color, vipTop, (Color::white()));
  SETTING(Color, vipBot, (Color::white()));
};
