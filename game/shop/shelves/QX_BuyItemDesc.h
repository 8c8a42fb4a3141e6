#pragma once
#include "engine/widgets/Label.h"
#include "game/core/Prelude.h"

namespace Excel {
struct ShopInfo;
}

/// A line about the odds of a product: a title and a value, or a heading.
class QX_BuyItemDesc : public Component {
 public:
  using List = std::vector<Ref<QX_BuyItemDesc>>;
  /// Makes the lines of a product below `parent`, or uses those again that were made. Answers how many there are.
  static int CreateDesc(const Excel::ShopInfo& product, QX_BuyItemDesc& origin, Node& parent, List& descList);

  void SetDesc(const std::string& titleText, const std::string& upgradeText);
  void SetDesc(const std::string& titleText, const std::string& PresentText, const std::string& upgradeText);
  void SetHeading(const std::string& title);
  void SetAlpha(float alpha);

 private:
  LINK(Label, Title);
  LINK(Label, LB_Present);
  LINK(Label, LB_Upgrade);
  LINK(Node, bigBg);
  LINK(Label, bigLb);
};
