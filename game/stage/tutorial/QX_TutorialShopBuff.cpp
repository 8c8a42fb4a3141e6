/*
 * Lets the player open a set of boxes one by one and hands over all their rewards together after
 * the last. Each press hides an outline and notes its product in `taken`; when no outline is left,
 * the products become rewards, the node hides and the tutorial gets a tap. Switching the node on
 * starts over with all boxes.
 */
#include "game/stage/tutorial/QX_TutorialShopBuff.h"

#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_TutorialShopBuff);

using Excel::SheetList;

/// Whatever the product holds, it lasts as long as the tutorial says; one of them for ever.
static void Add(int productID, QX_RewardGetPanel::RewardKeyList& rewards) {
  constexpr int lastsForEver = 110010;
  auto* product = SheetList::Inst->dic_ShopProduct->ShopInfo->TryGetValue(Excel::ShopType::BuffShop, productID);
  if (!product) return;
  // -1 stands for no end; the other products last TutorialBuffTime.
  BigIntegerExtend seconds = productID == lastsForEver ? -1 : int(SheetList::Inst->dic_CONST->TutorialBuffTime);
  // IDs and counts belong together by index, so entries without a partner are left out.
  for (std::size_t i = 0; i < std::min(product->ArmsBoxID.size(), product->ArmsBoxCount.size()); i++)
    for (BigIntegerExtend opened; opened < product->ArmsBoxCount[i]; opened += 1)
      if (auto inside = SheetList::Inst->dic_ArmsBox->GetBoxReward(product->ArmsBoxID[i]); !inside.empty())
        QX_RewardGetPanel::AppendRewardList(rewards, RewardItem(int(inside[0].Type()), inside[0].value, seconds));
}

// The number in an outline's name is not its product: BoxOutLine110001 gives 110009.
std::array<QX_TutorialShopBuff::Box, 5> QX_TutorialShopBuff::Boxes() const {
  return {{{BoxOutLine110013.get(), 110015},
           {BoxOutLine110001.get(), 110009},
           {BoxOutLine110002.get(), 110011},
           {BoxOutLine110003.get(), 110012},
           {BoxOutLine110004.get(), 110010}}};
}

void QX_TutorialShopBuff::enabled() {
  taken.clear();
  for (const Box& box : Boxes()) box.outline->setActive(true);
  if (UICtrl::Inst) UICtrl::Inst->AddBackButton(this);
}

void QX_TutorialShopBuff::disabled() {
  if (UICtrl::Inst) UICtrl::Inst->RemoveBackButton(this);
}

void QX_TutorialShopBuff::OnClickBox(Node& pressed) {
  bool isLast = true;
  for (const Box& box : Boxes()) {
    if (&pressed == box.outline && box.outline->activeSelf()) {
      box.outline->setActive(false);
      taken.push_back(box.product);
    }
    // Looks at all boxes, so the loop must not stop at the pressed one.
    isLast &= !box.outline->activeSelf();
  }
  if (!isLast) return;
  // All at once: whoever leaves before finds all of them again.
  QX_RewardGetPanel::RewardKeyList rewards;
  // Emptied while it is read, so no product is given twice.
  for (int product : std::exchange(taken, {})) Add(product, rewards);
  QX_RewardGetPanel::RewardGetComplete(rewards, "", false);
  node().setActive(false);
  Parent->OnClickTutorialObj();
}

// Each press of the key opens the first box still left, in the order of Boxes(), and the key goes
// no further.
bool QX_TutorialShopBuff::BackButtonControl() {
  for (const Box& box : Boxes())
    if (box.outline->activeSelf()) {
      OnClickBox(*box.outline);
      break;
    }
  return true;
}
