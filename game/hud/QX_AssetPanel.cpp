#include "game/hud/QX_AssetPanel.h"

#include <cmath>

#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/stage/battle/StageBattle.h"
#include "game/stage/track/QX_StageReward.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/AttackTypes.h"
#include "game/tables/stages/StageData.h"
#include "game/ui/UICtrl.h"
#include "game/ui/lists/TabItemList.h"

REGISTER_COMPONENT(QX_AssetPanel);

using enum GameEventType;

static constexpr int lastSeconds = 10;  // in which the clock calls for hurry

QX_AssetPanel::QX_AssetPanel() {
  EventTypeList = {ASSETPANEL_STAGE, ASSETPANEL_VIEW_BOSSICON, ACHIVEMENT_STAGEREWARD_REFRESH};
}

void QX_AssetPanel::InitChild(const PanelData&) {
  bar->AddReward({REWARD_TYPE::DIAMOND});
  if (Account::Inst) ShowStage(Account::Inst->GetCurrentStage());
}

void QX_AssetPanel::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == ASSETPANEL_STAGE)
    ShowStage(ge.ReadInt());
  else if (ge == ASSETPANEL_VIEW_BOSSICON)
    ShowBoss(ge.ReadInt());
  else
    ShowBadge();
}

void QX_AssetPanel::ShowStage(int wave) {
  if (auto* row = Excel::SheetList::Inst->dic_StageData->TryGetValue(wave))
    StageLabel->setText(fmt::format("{}-{}", row->STAGE_ID(), row->WAVE_ID()));
  ShowBadge();
}

void QX_AssetPanel::ShowBadge() { RewardBadge->setActive(QX_StageReward::CanTake()); }

void QX_AssetPanel::ShowBoss(int defenceType) {
  if (!BossIcon) return;
  auto* type = Excel::SheetList::Inst->dic_AttackTypeUI->TryGetValue(defenceType);
  BossIcon->node().setActive(type);
  if (type) MyExtensions::SetNewImg(*BossIcon, type->Atlas, type->BossIcon);
}

void QX_AssetPanel::update() {
  auto* battle = dynamic_cast<StageBattle*>(MainBattle::Inst.get());
  bool shows = battle && battle->TotalRemainTime > 0;
  BossGauge->setActive(shows);
  if (!shows) return;
  float left = std::max(battle->RemainTime, 0.f);
  BossTime->setAmount(left / battle->TotalRemainTime);
  int seconds = int(std::ceil(left));
  if (std::exchange(shownSeconds, seconds) == seconds) return;
  BossSeconds->setText(std::to_string(seconds));
  bool hurry = seconds <= lastSeconds;
  BossSeconds->setColor(hurry ? Color{1, 0.9f, 0.3f, 1} : Color::white());
  if (BossTick && hurry) BossTick->playFromStart();
}

void QX_AssetPanel::OnClickStageReward() {
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_RewardPanel, {TabItemList::Reward_StageClear});
}
