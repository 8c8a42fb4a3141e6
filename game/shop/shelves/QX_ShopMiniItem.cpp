/*
 * Shows a product's contents as a row of small views. The table row holds them as parallel lists,
 * of which the counts decide how many entries are looked at. Views made for an earlier product are
 * hidden first, then filled again from the front, and new ones are copied from the origin only
 * when they run out.
 */
#include "game/shop/shelves/QX_ShopMiniItem.h"

#include <charconv>

#include "engine/templates/Templates.h"
#include "game/core/MyExtensions.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/tables/ShopInfo.h"

REGISTER_COMPONENT(QX_ShopMiniItem);

static bool IsSet(const std::string& picture) { return !picture.empty() && picture != "0"; }

void QX_ShopMiniItem::SetShopMiniItem(const std::string& atlas, const std::string& icon, int count, bool viewDetail,
                                      const std::string& atlasName, const std::string& iconName, bool isDouble) {
  if (doubleIcon) doubleIcon->setActive(isDouble);
  Countlabel->setText(fmt::format("x{}", count));
  MyExtensions::SetNewImg(*iconSprite, atlas, icon);
  Vec2 natural = iconSprite->pictureSize();
  // Scales to the set width and keeps the proportions: at 52, a picture of 104 by 80 becomes 52 by
  // 40. A picture without width is left alone, which avoids dividing by zero.
  if (natural.x > 0) iconSprite->setSize(natural * (float(MaxWidth) / natural.x));
  if (DetailBG) DetailBG->setActive(viewDetail);
  bool isVip = icon.find("Vip") != std::string::npos;
  backgroundSprite->setGradient(isVip ? vipTop : normalTop, isVip ? vipBot : normalBot);
  if (!leftTopIcon) return;
  bool hasCorner = IsSet(atlasName) && IsSet(iconName);
  leftTopIcon->node().setActive(hasCorner);
  if (hasCorner) MyExtensions::SetNewImg(*leftTopIcon, atlasName, iconName);
}

void QX_ShopMiniItem::HideAll(List& made) {
  for (auto& view : made) view->node().setActive(false);
}

void QX_ShopMiniItem::ShowAll(const Excel::ShopInfo& product, QX_ShopMiniItem& origin, Arrangement& row, List& made) {
  HideAll(made);
  origin.node().setActive(false);
  // A list shorter than the counts yields an empty string or 0 instead of reading past its end.
  auto at = [](const auto& list, std::size_t i) {
    return i < list.size() ? list[i] : typename std::decay_t<decltype(list)>::value_type();
  };
  std::size_t used = 0;
  for (std::size_t i = 0; i < product.ProductIntro_Count.size(); i++) {
    const std::string &text = product.ProductIntro_Count[i], atlas = at(product.ProductIntro_Atlas, i),
                      icon = at(product.ProductIntro_Icon, i);
    // Text that does not start with a number leaves this at 0, so the entry is skipped.
    int count = 0;
    std::from_chars(text.data(), text.data() + text.size(), count);
    if (count < 1 || !IsSet(atlas) || !IsSet(icon)) continue;
    if (used == made.size())
      made.push_back(row.world().part<Templates>().copy(origin.node(), &row.node())->get<QX_ShopMiniItem>());
    // Counts views, not entries: when entry 0 is skipped, entry 1 takes the first view.
    QX_ShopMiniItem& view = *made[used++];
    view.node().setActive(true);
    view.SetShopMiniItem(atlas, icon, count, at(product.ProductIntro_Dailyimage, i) == 1,
                         at(product.ProductIntro_Icon_Face_Atlas, i), at(product.ProductIntro_Icon_face, i),
                         ShopBoxMap::IsPromo(product) && icon != "Icon_VipCoin");
  }
  row.reposition();
}
