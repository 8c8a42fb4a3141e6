/*
 * Shows what the places of a ranking earn, as two lists between which the player switches. A
 * choice goes from Show through TiersOf, which the subclass answers, to the list, then to one row
 * for each tier and one view for each reward. Rows and views are made when first needed and merely
 * hidden when fewer are wanted, so the vectors can be longer than what is on show. Widths come
 * last, as the rewards on show divide the room among them.
 */
#include "game/raid/season/ranking/QX_RaidRewardPanel.h"

#include "engine/templates/Templates.h"
#include "game/core/Resource.h"
#include "game/raid/season/RaidTables.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_RaidRewardInfo);
REGISTER_COMPONENT(QX_RaidRewardList);
REGISTER_COMPONENT(QX_RaidRewardPanel);

using Excel::SheetList;

// --- a place ---------------------------------------------------------------------------------------------------------

void QX_RaidRewardInfo::SetItem(const RaidRewardStatus& tier) {
  ShowTier(tier);
  SetRewardInfo(tier);
}

QX_RewardItemView& QX_RaidRewardInfo::GetRewardItem(std::size_t index) {
  if (CreateRewardList.empty()) CreateRewardList.push_back(RewardOrigin);
  // Index 2 on an empty list puts in the original and then makes two copies.
  while (CreateRewardList.size() <= index)
    CreateRewardList.emplace_back(
        world().part<Templates>().copy(RewardOrigin->node(), &RewardTable->node())->get<QX_RewardItemView>());
  return *CreateRewardList[index];
}

void QX_RaidRewardInfo::SetRewardInfo(const RaidRewardStatus& tier) {
  // SetWidth divides by this count, so it must run again after the rewards have changed.
  isActiveIndex = tier.RewardType.size();
  for (std::size_t i = 0; i < isActiveIndex; i++) {
    GetRewardItem(i).node().setActive(true);
    GetRewardItem(i).SetReward(tier.RewardType[i], false, false, true);
  }
  for (std::size_t i = isActiveIndex; i < CreateRewardList.size(); i++) CreateRewardList[i]->node().setActive(false);
}

void QX_RaidRewardInfo::SetWidth(float width) {
  // The background gets its width before the anchors are applied, and the table's width is read
  // only after both.
  BgSprite->setWidth(width);
  TableWidghet->applyAnchors();
  // Whole numbers: a table of 500 with 3 rewards gives 166 to each and leaves 2 over. Without
  // rewards the loop does not run, so there is no division by 0.
  for (std::size_t i = 0; i < isActiveIndex; i++)
    if (auto* view = CreateRewardList[i]->node().get<Widget>())
      view->setWidth(float(int(TableWidghet->width()) / int(isActiveIndex)));
  RewardTable->arrange();
}

// --- the list --------------------------------------------------------------------------------------------------------

void QX_RaidRewardList::SetRaidRewardList(const std::vector<RaidRewardStatus>& tiers) {
  for (std::size_t i = 0; i < tiers.size(); i++) {
    // Rows of an earlier list are used again. As one is added at a time, i equals the size exactly
    // when a row is lacking.
    if (i == rewardInfo.size()) {
      Node* made =
          Resource::LoadResource("UI/UIContent/Item_RaidReward", ResourceState::PoolObject, &RewardGrid->node());
      if (!made) return;
      rewardInfo.emplace_back(made->get<QX_RaidRewardInfo>());
    }
    rewardInfo[i]->node().setActive(true);
    rewardInfo[i]->SetItem(tiers[i]);
  }
  for (std::size_t i = tiers.size(); i < rewardInfo.size(); i++) rewardInfo[i]->node().setActive(false);
  Arrange();
  // Two choices within one frame would otherwise leave two routines waiting, and each would reset
  // the scroll position.
  settling.stop();
  settling = start(ArrangeSoon());
}

void QX_RaidRewardList::Arrange() {
  // The order counts: the rows get their width, the grid places them, the scroll view forgets its
  // old bounds, and only then it goes back to its start.
  for (auto& row : rewardInfo) row->SetWidth(RewardScroll->width());
  RewardGrid->arrange();
  RewardScroll->invalidateBounds();
  RewardScroll->resetPosition();
}

/// The panel has its final width only then.
Routine QX_RaidRewardList::ArrangeSoon() {
  co_await nextFrame();
  Arrange();
}

void QX_RaidRewardList::ReleaseObj() {
  // The member is emptied before the rows go back, so the list holds no row that the pool may hand
  // out again; the next list loads its own. References that have become empty are passed over.
  for (auto& row : std::exchange(rewardInfo, {}))
    if (row) Resource::Release(&row->node());
}

// --- the panel -------------------------------------------------------------------------------------------------------

void PlaceRewardsPanel::InitChild(const PanelData& data) {
  // Show reads the sheets without a test, so without them the panel is left as it is.
  if (!SheetList::Inst) return;
  auto* tab = SheetList::Inst->dic_UIResource->TryGetValue(data.Get<int>(0));
  PopupLabel->setText(tab ? std::string(tab->ContentName) : "");
  Show(isSeasonChosen);
}

void PlaceRewardsPanel::ChangeBtnStatus(Button& button, Label& label, bool isChosen) {
  // The button of the list on show is disabled, so a tap can only lead to the other one.
  button.setEnabled(!isChosen);
  label.setColor(isChosen ? Color::black() : Color::white());
  label.setOutline(isChosen ? Color::white() : Color::black());
}

void PlaceRewardsPanel::Show(bool ofSeason) {
  isSeasonChosen = ofSeason;
  ChangeBtnStatus(*battleBtn, *battleLabel, !ofSeason);
  ChangeBtnStatus(*weeklyBtn, *weeklyLabel, ofSeason);
  rewardList->SetRaidRewardList(*TiersOf(*SheetList::Inst, ofSeason));
}

PlaceRewardsPanel::Tiers QX_RaidRewardPanel::TiersOf(const SheetList& sheets, bool ofSeason) const {
  // The ranking row reckons a player's share from this same season sheet, so a change of its tiers
  // shows in both places.
  return ofSeason ? sheets.RewardTiers<RaidRewardStatus>(*sheets.dic_BossRaidReward_Result)
                  : sheets.RewardTiers<RaidRewardStatus>(*sheets.dic_BossRaidReward_Fight);
}
