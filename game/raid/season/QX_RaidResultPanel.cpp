#include "game/raid/season/QX_RaidResultPanel.h"

#include <algorithm>

#include "engine/templates/Templates.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(RaidResultCharacter);
REGISTER_COMPONENT(RaidResultCharacterPercent);
REGISTER_COMPONENT(QX_RaidResultPanel);

using Excel::SheetList;

// --- a hero ----------------------------------------------------------------------------------------------------------

void RaidResultCharacter::ShowContent(bool show) {
  if (UIContent) UIContent->setActive(show);
}

bool RaidResultCharacter::SetCharacterInfo(int id, const BigIntegerExtend& damage, const BigIntegerExtend&) {
  auto* row = SheetList::Inst->dic_Character->TryGetValue(id);
  node().setActive(row);
  if (!row) return false;
  MyExtensions::SetNewImg(*CharacterIcon, "Atlas/Portrait01/Portrait01", row->CharacterIcon);
  bigIntLabel->setText(damage.ToDisplay());
  return true;
}

bool RaidResultCharacterPercent::SetCharacterInfo(int id, const BigIntegerExtend& damage,
                                                  const BigIntegerExtend& total) {
  if (!RaidResultCharacter::SetCharacterInfo(id, damage, total)) return false;
  GoalPosition = (damage / total).ToFloat();
  percentLabel->setText(fmt::format("{:.1f} %", GoalPosition * 100));
  MoveGuage(0);
  return true;
}

void RaidResultCharacterPercent::MoveGuage(float progress) {
  percentGauge->setScale({GoalPosition * std::clamp(progress, 0.f, 1.f), 1, 1});
}

// --- the panel -------------------------------------------------------------------------------------------------------

const RaidRewardStatus* QX_RaidResultPanel::SendRewardList(std::int64_t MyRank, std::int64_t TotalRank) {
  auto tiers = SheetList::Inst->RewardTiers<RaidRewardStatus>(*SheetList::Inst->dic_BossRaidReward_Fight);
  return RaidRewardStatus::Of(*tiers, MyRank, TotalRank);  // the sheets keep the list
}

void QX_RaidResultPanel::created() {
  ConfirBtn->SetTopLabel("");
  ConfirBtn->SetText(Excel::LanguageEnum::UI_ETC_011);
  ConfirBtn->SetEventDelegate([this] { EndPanel(); });
}

void QX_RaidResultPanel::InitChild(const PanelData& data) {
  bool isWin = !data.Get<bool>(0);
  ani->setFlag("sucess", isWin);
  ani->setFlag("fail", !isWin);
  ani->play(isWin ? "ani.sucess" : "ani.fail");
  MyRank = data.Get<std::int64_t>(2), TotalRank = data.Get<std::int64_t>(3);
  SetUI(data.Get<Damage>(1));
  sr->node().setActive(!isWin);
  if (isWin) return;
  sr->setPicture(data.Get<float>(4) == 0 ? failSprite : loseSprite);
  sr->snap();
}

/// The touch hero is the player's own hand, and in nobody's list.
void QX_RaidResultPanel::SetUI(const Damage& damage) {
  std::vector<std::pair<int, BigIntegerExtend>> heroes;
  BigIntegerExtend total;
  for (auto& [id, dealt] : damage) {
    if (id == Excel::CharacterDic::TouchAttackIdx) continue;
    heroes.emplace_back(id, dealt);
    total += dealt;
  }
  std::ranges::stable_sort(heroes, std::greater(), &std::pair<int, BigIntegerExtend>::second);
  if (total == 0) total = 1;
  t = 0;
  for (std::size_t i = 0; i < AttackRate.size(); i++) {
    if (i < heroes.size())
      AttackRate[i]->SetCharacterInfo(heroes[i].first, heroes[i].second, total);
    else
      AttackRate[i]->node().setActive(false);
  }
  SetReward();
}

void QX_RaidResultPanel::SetReward() {
  const RaidRewardStatus* tier = SendRewardList(MyRank, TotalRank);
  rankLabel->setText(TotalRank > 0    ? FormatText(LocalizationUI::GetUiText("RaidResult_Place"), MyRank, TotalRank)
                     : TotalRank == 0 ? LocalizationUI::GetUiText("RaidResult_NoPlace")
                                      : "");
  if (tier) {
    for (const RewardItem& item : tier->RewardType)
      if (Node* made = world().part<Templates>().make("UI/UIContent/Item_RaidPrize", &rewardGrid->node()))
        made->get<QX_RewardItemView>()->SetReward(item, false, false, true);
    RewardAddControl::ApplyRewardList(tier->RewardType);
    GameEventSubject::SendGameEvent(GameEventType::FirebaseData_NotRedis_ForceUpdate);  // the battle has saved before
  }
  rewardGrid->arrange();
}

void QX_RaidResultPanel::update() {
  if (t >= TargetTime) return;
  t += TimeControl::CurrentDeltaTime;
  for (auto& row : AttackRate) row->MoveGuage(t / TargetTime);
}

void QX_RaidResultPanel::EndPanel() {
  BasePanel::EndPanel();
  if (GameManager::Inst) GameManager::Inst->LoadScene(SceneList::Scenario_Auto, true);
}
