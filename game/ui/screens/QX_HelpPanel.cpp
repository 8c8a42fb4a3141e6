/*
 * Builds the list of rewards at the first opening that finds a table, and afterwards only
 * refreshes it. Each item is a copy of OriginItem under GridList. It keeps the key of its reward
 * and not the row, and looks the row up at each update, so a refresh shows what the table holds by
 * then.
 */
#include "game/ui/screens/QX_HelpPanel.h"

#include "game/core/MyExtensions.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_HelpPanelItem);
REGISTER_COMPONENT(QX_HelpPanel);

static const Excel::rewardsDic* allRewards() {
  return Excel::SheetList::Inst ? Excel::SheetList::Inst->dic_rewards.get() : nullptr;
}

void QX_HelpPanel::InitChild(const PanelData&) {
  for (auto& item : panelItems) item->UpdatePanelItem();  // the language may have changed
  // Without a table no items are made, and the next opening tries again.
  if (!panelItems.empty() || !allRewards()) return;
  for (auto& reward : allRewards()->Values()) {
    if (reward.Description.ToString().empty()) continue;
    Node* made = world().part<Templates>().copy(OriginItem->node(), &GridList->node());
    made->rename(fmt::format("HelpItem_{}", reward.Order_idx));
    made->setActive(true);
    panelItems.emplace_back(made->get<QX_HelpPanelItem>());
    panelItems.back()->UpdatePanelItem(reward.idx);
  }
  GridList->arrange();
  scrollView->resetPosition();
}

void QX_HelpPanelItem::UpdatePanelItem(int reward) {
  CurReward = reward;
  UpdatePanelItem();
}

void QX_HelpPanelItem::UpdatePanelItem() {
  auto* row = allRewards() ? allRewards()->TryGetValue(CurReward) : nullptr;
  // An item whose row is gone keeps its last texts and picture.
  if (!row) return;
  NameLabel->setText(row->name);
  DescLabel->setText(row->Description);
  MyExtensions::SetNewImg(*IconSprite, *row);
}
