#include "game/pvp/result/QX_PvPRewardPanel.h"

#include "game/core/Resource.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_PvPRewardInfo);
REGISTER_COMPONENT(QX_PvpRewardList);
REGISTER_COMPONENT(QX_PvPRewardPanel);

using Excel::SheetList;

// --- a tier ----------------------------------------------------------------------------------------------------------

void QX_PvPRewardInfo::SetItem(const PvPRewardStatus& tier) {
  ShowTier(tier);
  SetRewardInfo(tier);
}

void QX_PvPRewardInfo::SetRewardInfo(const PvPRewardStatus& tier) {
  for (std::size_t i = 0; i < RewardOrigin.size(); i++) {
    bool shows = i < tier.RewardType.size();
    RewardOrigin[i]->node().setActive(shows);
    if (shows) RewardOrigin[i]->SetReward(tier.RewardType[i], false, false, true);
  }
  RewardTable->arrange();
}

// --- a table ---------------------------------------------------------------------------------------------------------

void QX_PvpRewardList::SetPvpRewardList(const std::vector<PvPRewardStatus>& tiers) {
  for (std::size_t i = 0; i < tiers.size(); i++) {
    if (i == rewardInfo.size()) {
      Node* made =
          Resource::LoadResource("UI/UIContent/Item_PvpReward", ResourceState::PoolObject, &RewardGrid->node());
      auto* row = made ? made->get<QX_PvPRewardInfo>() : nullptr;
      if (!row) return;
      rewardInfo.emplace_back(row);
    }
    rewardInfo[i]->node().setActive(true);
    rewardInfo[i]->SetItem(tiers[i]);
  }
  for (std::size_t i = tiers.size(); i < rewardInfo.size(); i++) rewardInfo[i]->node().setActive(false);
  RewardGrid->arrange();
  RewardScroll->invalidateBounds();
  RewardScroll->resetPosition();
}

void QX_PvpRewardList::ReleaseObj() {
  for (auto& row : std::exchange(rewardInfo, {}))
    if (row) Resource::Release(&row->node());
}

// --- the panel -------------------------------------------------------------------------------------------------------

void QX_PvPRewardPanel::InitChild(const PanelData& data) {
  if (!SheetList::Inst) return;
  auto* tab = SheetList::Inst->dic_UIResource->TryGetValue(data.Get<int>(0));
  PopupLabel->setText(tab ? std::string(tab->ContentName) : "");
  Show(isOfWeek);
}

void QX_PvPRewardPanel::Show(bool ofWeek) {
  isOfWeek = ofWeek;
  BattleBtn->setEnabled(ofWeek);
  WeeklyBtn->setEnabled(!ofWeek);
  SheetList& sheets = *SheetList::Inst;
  rewardList->SetPvpRewardList(ofWeek ? *sheets.RewardTiers<PvPRewardStatus>(*sheets.dic_PvPReward_Weekly)
                                      : *sheets.RewardTiers<PvPRewardStatus>(*sheets.dic_PvPReward_Fight));
}
