/*
 * Shows how a fight in the arena ended. InitChild plays the animation of the outcome, writes
 * points and place, and fills the grid with prizes. EndPanel does nothing while EndPanelEnable is
 * false. The cards come from the resource pool, so ChildClearObj has to hand them back.
 */
#include "game/pvp/result/QX_PvPResultPanel.h"

#include "game/account/Account.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/text/FormatText.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/pvp/PvPInfo.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_PvPResultPanel);

void QX_PvPResultPanel::InitChild(const PanelData& data) {
  int outcome = data.Get<int>(0);
  auto mine = data.Get<std::uint64_t>(1), his = data.Get<std::uint64_t>(2);
  const PvPRanking* row = Account::isSetInst() ? Account::Inst->pvp->MyPvPRankingInfo.get() : nullptr;
  // A draw can be closed at once. After a win or a defeat the panel stays until its animation
  // enters the mark "idle".
  EndPanelEnable = outcome == 0;

  struct Look {
    int outcome;
    const char *flag, *state;
    int sound;
  };
  for (auto& [of, flag, state, sound] : {Look{1, "win", "ani.win", SoundEnum::GAME_STATE_CLEAR},
                                         Look{-1, "lose", "ani.lose", SoundEnum::GAME_STATE_FAIL},
                                         Look{0, "draw", "ani.draw", SoundEnum::GAME_STATE_DRAW}}) {
    ani->setFlag(flag, of == outcome);
    if (of != outcome) continue;
    ani->play(state);
    PlayEffectSound(sound);
  }
  for (Animator::Mark& mark : ani->marks())
    if (mark.name == "idle") mark.entered = [this](const std::string&) { EndPanelEnable = true; };

  // Worked out anew from the outcome and both places, by the function that the server books with.
  // Zero takes the second text, and a loss loses its sign there: -5 is shown as 5.
  std::int64_t moved = PvpBattleLog::Points(outcome, mine, his), points = row ? row->pvpPoint : 0;
  LB_Present->setText(moved > 0 ? FormatText(LocalizationUI::GetUiText("UI_PVP_041"), points, moved)
                                : FormatText(LocalizationUI::GetUiText("UI_PVP_042"), points, -moved));
  LBUserRank->setText(row ? std::to_string(row->ranking) : "-");
  ShowPrizes();
}

void QX_PvPResultPanel::ShowPrizes() {
  for (const RewardItem& item : prizes)
    if (Node* card = Resource::LoadResource(OriginReward, ResourceState::PoolObject, &RewardGrid->node())) {
      setChildAddParticleDepthControl(*card);
      rewardItemList.emplace_back(card);
      if (auto* view = card->get<QX_RewardItemView>()) view->SetReward(item, false, false, true);
    }
  RewardGrid->arrange();
  RewardScroll->invalidateBounds();
  RewardScroll->resetPosition();
}

void QX_PvPResultPanel::ChildClearObj() {
  // The list is emptied before anything is released, so a second call finds no card to release
  // again.
  for (auto& card : std::exchange(rewardItemList, {}))
    if (card) Resource::Release(card.get());
}

void QX_PvPResultPanel::EndPanel() {
  if (EndPanelEnable) FightResultPanel::EndPanel();
}
