#include "game/pvp/result/QX_PvPResultPanel.h"

#include "game/account/Account.h"
#include "game/core/Resource.h"
#include "game/core/SaveNow.h"
#include "game/core/SoundEnum.h"
#include "game/core/text/FormatText.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/pvp/PvPInfo.h"
#include "game/pvp/PvpTables.h"
#include "game/pvp/battle/MainBattle_Pvp.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_PvPResultPanel);

void QX_PvPResultPanel::InitChild(const PanelData& data) {
  int outcome = data.Get<int>(0);
  auto mine = data.Get<std::uint64_t>(1), his = data.Get<std::uint64_t>(2);
  const PvPRanking* row = Account::isSetInst() ? Account::Inst->pvp->MyPvPRankingInfo.get() : nullptr;
  EndPanelEnable = outcome == 0;

  struct Look {
    int outcome;
    const char *flag, *state;
    int sound;
  };
  for (auto& [of, flag, state, sound] :
       {Look{1, "win", "ani.win", SoundEnum::GAME_STATE_CLEAR},
        Look{-1, "lose", "ani.lose", SoundEnum::GAME_STATE_FAIL}, Look{0, "draw", "ani.draw", 0}}) {
    ani->setFlag(flag, of == outcome);
    if (of != outcome) continue;
    ani->play(state);
    if (sound) PlayEffectSound(sound);
  }
  for (Animator::Mark& mark : ani->marks())
    if (mark.name == "idle") mark.entered = [this](const std::string&) { EndPanelEnable = true; };

  std::int64_t moved = PvpBattleLog::Points(outcome, mine, his), points = row ? row->pvpPoint : 0;
  LB_Present->setText(moved > 0 ? FormatText(LocalizationUI::GetUiText("UI_PVP_041"), points, moved)
                                : FormatText(LocalizationUI::GetUiText("UI_PVP_042"), points, -moved));
  LBUserRank->setText(row ? std::to_string(row->ranking) : "-");
  SendNetworkData();
}

/// A defeat earns as much: the place counts.
void QX_PvPResultPanel::SendNetworkData() {
  auto* fight = dynamic_cast<MainBattle_Pvp*>(MainBattle::Inst.get());
  const PvPRanking* row = Account::isSetInst() ? Account::Inst->pvp->MyPvPRankingInfo.get() : nullptr;
  if (fight && row && fight->TakeReward()) {
    auto tiers = Excel::SheetList::Inst->RewardTiers<PvPRewardStatus>(*Excel::SheetList::Inst->dic_PvPReward_Fight);
    if (auto* tier = PvPRewardStatus::Of(*tiers, row->ranking, PvPRankingList::MaxPvPRankingCount)) {
      for (const RewardItem& item : tier->RewardType)
        if (Node* card = Resource::LoadResource(OriginReward, ResourceState::PoolObject, &RewardGrid->node())) {
          setChildAddParticleDepthControl(*card);
          rewardItemList.emplace_back(card);
          if (auto* view = card->get<QX_RewardItemView>()) view->SetReward(item, false, false, true);
        }
      RewardAddControl::ApplyRewardList(tier->RewardType);
      SaveNow();  // as the ticket was
    }
  }
  RewardGrid->arrange();
  RewardScroll->invalidateBounds();
  RewardScroll->resetPosition();
}

void QX_PvPResultPanel::ChildClearObj() {
  for (auto& card : std::exchange(rewardItemList, {}))
    if (card) Resource::Release(card.get());
}

void QX_PvPResultPanel::EndPanel() {
  if (!EndPanelEnable) return;
  BasePanel::EndPanel();
  if (auto* fight = dynamic_cast<MainBattle_Pvp*>(MainBattle::Inst.get())) fight->LoadStageScene();
}
