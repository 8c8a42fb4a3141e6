#include "game/dungeons/stone/battle/QX_DaeSoongSoongResultPanel.h"

#include <algorithm>

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/dungeons/DungeonRankingControl.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/stone/StoneTables.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_DaeSoongSoongResultPanel);

void QX_DaeSoongSoongResultPanel::created() {
  ConfirBtn->SetTopLabel("");
  ConfirBtn->SetText(Excel::LanguageEnum::UI_ETC_011);
  ConfirBtn->SetEventDelegate([this] { EndPanel(); });
}

void QX_DaeSoongSoongResultPanel::InitChild(const PanelData& data) {
  auto total = data.Get<BigIntegerExtend>(1);
  totalLabel->setText(total.ToDisplay());
  if (!Account::isSetInst()) return;
  if (total > 0) Account::Inst->dungeonRanking->SendRankingData(total);
  SetUI(data.Get<Damage>(0));
}

void QX_DaeSoongSoongResultPanel::SetUI(const Damage& damage) {
  std::vector<std::pair<int, BigIntegerExtend>> heroes;
  BigIntegerExtend sum;
  for (auto& [id, dealt] : damage) {
    if (id == Excel::CharacterDic::TouchAttackIdx) continue;
    heroes.emplace_back(id, dealt);
    sum += dealt;
  }
  std::ranges::stable_sort(heroes, std::greater(), &std::pair<int, BigIntegerExtend>::second);
  if (sum == 0) sum = 1;
  t = 0;
  for (std::size_t i = 0; i < AttackRate.size(); i++) {
    AttackRate[i]->node().setActive(i < heroes.size());
    if (i < heroes.size()) AttackRate[i]->SetCharacterInfo(heroes[i].first, heroes[i].second, sum);
  }
  SetReward();
}

/// All of it stands in one save: the stones and the empty roll, or neither.
void QX_DaeSoongSoongResultPanel::SetReward() {
  StoneDay& day = *Account::Inst->rouletteDungeon;
  bool isDouble = day.isDouble(), isJackpot = day.StoneRouletteResult && day.isJackpot();
  int times = (isDouble ? 2 : 1) * (isJackpot ? 2 : 1);
  std::vector<RewardItem> stones;
  if (auto* land = day.Land())
    for (std::size_t slot = 0; slot < std::min<std::size_t>(land->StoneImage.size(), StoneDay::Slots); slot++) {
      int count = day.GetStoneRewardCount(int(slot)) * times;
      if (count > 0 && Excel::SheetList::Inst->dic_Stone->ContainsKey(land->StoneImage[slot]))
        stones.emplace_back(int(REWARD_TYPE::CONVER_STONE), land->StoneImage[slot], count);
    }
  prizeLabel->setText(LocalizationUI::GetUiText(isDouble && isJackpot ? "Stone_PrizeBoth"
                                                : isDouble            ? "Stone_PrizeDouble"
                                                : isJackpot           ? "Stone_PrizeJackpot"
                                                                      : "Stone_Prize"));
  for (const RewardItem& item : stones)
    if (Node* made = world().part<Templates>().make("UI/UIContent/Item_RaidPrize", &rewardGrid->node()))
      made->get<QX_RewardItemView>()->SetReward(item, false, false, true);
  rewardGrid->arrange();
  if (!stones.empty()) RewardAddControl::ApplyRewardList(stones);
  day.ClearStoneDungeon();
  GameEventSubject::SendGameEvent(GameEventType::Firebase_Data_ForceUpdate);
}

void QX_DaeSoongSoongResultPanel::update() {
  if (t >= TargetTime) return;
  t += TimeControl::CurrentDeltaTime;
  for (auto& row : AttackRate) row->MoveGuage(t / TargetTime);
}

void QX_DaeSoongSoongResultPanel::EndPanel() {
  BasePanel::EndPanel();
  if (GameManager::Inst) GameManager::Inst->LoadScene(SceneList::Scenario_Auto, true);
}
