#pragma once
// What the boxes of each level hold, level by level. It opens with a level:
//
//   UICtrl::Inst->ShowPanel(UI_PANEL::QX_ShopRatio, {2});
#include <map>

#include "engine/widgets/controls/ScrollView.h"
#include "game/shop/shelves/QX_BuyItemDesc.h"
#include "game/ui/BasePanel.h"

namespace Excel {
enum class LanguageEnum : int;
struct ShopProduct;
}  // namespace Excel

class QX_ShopRatioBase : public BasePanel {
 public:
  void OnClickLeft() { Show(thisLv - 1); }
  void OnClickRight() { Show(thisLv + 1); }
  CLICK(QX_ShopRatioBase, OnClickLeft);
  CLICK(QX_ShopRatioBase, OnClickRight);

  void InitChild(const PanelData& data) override { Show(data.Get<int>(0)); }
  void EndPanel() override;
  void OnDestroyed() override { descList.clear(); }

 protected:
  QX_ShopRatioBase(int Excel::ShopProduct::* level, Excel::LanguageEnum title) : levelOf(level), titleText(title) {}

 private:
  void Show(int level);
  void ListLevels();

  LINK(Label, titleLabel);
  LINK(Label, levelLabel);
  LINK(ScrollView, scrollView);
  LINK(Arrangement, twoColumngrid);
  LINK(QX_BuyItemDesc, twoColumnDesc);
  LINKS(Sprite, sprites);  ///< a mark for each level
  LINK(Node, leftButton);
  LINK(Node, rightButton);

  int Excel::ShopProduct::* levelOf;
  Excel::LanguageEnum titleText;
  std::map<int, const Excel::ShopInfo*> tableList;  // the first product of each level
  int thisLv = 0;
  QX_BuyItemDesc::List descList;
};

/// Of the boxes with weapons.
class QX_ShopRatio : public QX_ShopRatioBase {
 public:
  QX_ShopRatio();
};

/// Of the sets of skill cards.
class QX_ShopRatioSkill : public QX_ShopRatioBase {
 public:
  QX_ShopRatioSkill();
};
