/*
 * Fills a list of lines about the odds of a product, each a title with its value or a heading.
 * CreateDesc reads the texts from dic_BoxRatio, takes its lines from descList, copies origin when
 * there are too few and switches off those left over, so the same list serves the next product
 * too.
 */
#include "game/shop/shelves/QX_BuyItemDesc.h"

#include "engine/templates/Templates.h"
#include "game/shop/tables/PointShops.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_BuyItemDesc);

void QX_BuyItemDesc::SetDesc(const std::string& titleText, const std::string& upgradeText) {
  SetDesc(titleText, "", upgradeText);
}

void QX_BuyItemDesc::SetDesc(const std::string& titleText, const std::string& PresentText,
                             const std::string& upgradeText) {
  bigBg->setActive(false);
  Title->setText(titleText), LB_Present->setText(PresentText), LB_Upgrade->setText(upgradeText);
}

void QX_BuyItemDesc::SetHeading(const std::string& title) {
  // Empties the texts of an earlier use. It also switches bigBg off, so it must come before the
  // next line.
  SetDesc("", "");
  bigBg->setActive(true);
  bigLb->setText(title);
}

void QX_BuyItemDesc::SetAlpha(float alpha) {
  for (auto* label : {&Title, &LB_Present, &LB_Upgrade}) (*label)->setAlpha(alpha);
}

int QX_BuyItemDesc::CreateDesc(const Excel::ShopInfo& product, QX_BuyItemDesc& origin, Node& parent, List& descList) {
  constexpr std::size_t linesOfSkillBoxes = 5;
  origin.node().setActive(false);
  auto* odds = Excel::SheetList::Inst->dic_BoxRatio->TryGetValue(product.ProductPopupBoxRatioIndex);
  std::size_t used = 0;
  auto next = [&]() -> QX_BuyItemDesc& {
    if (used == descList.size())
      descList.push_back(parent.world().part<Templates>().copy(origin.node(), &parent)->get<QX_BuyItemDesc>());
    QX_BuyItemDesc& line = *descList[used++];
    line.node().setActive(true);
    return line;
  };
  auto textOf = [](const std::vector<LocalizeString>& texts, std::size_t i) {
    return i < texts.size() ? texts[i].ToString() : std::string();
  };
  // Two texts make a line: 7 texts give 3 lines, and the last text is left out. Without odds there
  // are no lines.
  std::size_t lines = !odds ? 0 : product.SkillBoxLevel_Min ? linesOfSkillBoxes : odds->ProductPopupDesc.size() / 2;
  for (std::size_t i = 1, headings = 0; i <= lines; i++) {
    if (std::ranges::find(odds->OverrayGreed, int(i)) != odds->OverrayGreed.end()) {
      // Counted even when the title is empty, so that later headings keep their own.
      if (std::string title = textOf(odds->OverrayText, headings++); !title.empty()) next().SetHeading(title);
      continue;
    }
    std::string title = textOf(odds->ProductPopupDesc, 2 * i - 2), value = textOf(odds->ProductPopupDesc, 2 * i - 1);
    if (!title.empty() || !value.empty()) next().SetDesc(title, value);
  }
  for (std::size_t i = used; i < descList.size(); i++) descList[i]->node().setActive(false);
  return int(used);
}
