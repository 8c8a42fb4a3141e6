/*
 * Shows where the player is on the road, the health of the monsters, the boss and the time left
 * for him. Opening the panel and ASSETPANEL_STAGE both redraw the road through UPDTE_StageInfo,
 * which also starts the watch over a boss with a power of his own. Health and boss icon follow
 * their own events, while update() reads the clock from Manager in every frame. Manager is fetched
 * on opening and is null when the battle is not a StageBattle; clock and watch then stay off.
 * buffControl holds the one watch that may run, and it stops when the panel is disabled.
 */
#include "game/hud/QX_AssetPanelTop.h"

#include <cmath>

#include "game/account/Account.h"
#include "game/battle/units/GameUnit.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/stage/battle/StageBattle.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/stage/track/QX_StageReward.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/AttackTypes.h"
#include "game/tables/stages/StageBuffs.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/stages/StageRewards.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"
#include "game/ui/lists/TabItemList.h"

REGISTER_COMPONENT(QX_AssetPanelTop);

using Excel::SheetList;
using enum GameEventType;

namespace {

constexpr int lastSeconds = 10;    // in which the clock calls for hurry
constexpr float gaugeSteps = 400;  // it moves by whole pixels

}  // namespace

std::vector<GameEventType> QX_AssetPanelTop::ChildEventList(std::vector<GameEventType> list) {
  list.insert(list.end(),
              {ASSETPANEL_VIEW_BOSSICON, ASSETPANEL_STAGE, UNIT_UPDATE_TOTAL_HP, ACHIVEMENT_STAGEREWARD_REFRESH});
  return list;
}

void QX_AssetPanelTop::ChildUpdateAllInfo() {
  // Fetched before the calls below, because the watch that they may start reads it.
  Manager = dynamic_cast<StageBattle*>(MainBattle::Inst.get());
  if (!Account::Inst || !SheetList::Inst) return;
  UPDTE_StageInfo(Account::Inst->GetCurrentStage());
  // Without a manager, -1 is looked up, and ShowBoss hides the icon if the table has no such row.
  ShowBoss(Manager ? Manager->isBossView : -1);
}

void QX_AssetPanelTop::ChildHandleGameEvent(GameEvent& ge) {
  if (!Account::Inst) return;
  switch (ge.Type()) {
    case ASSETPANEL_STAGE:
      if (!Account::Inst->Raid->isEnableRaidTime) Account::Inst->Raid->RaidSheetControl();
      return UPDTE_StageInfo(ge.ReadInt());
    case ASSETPANEL_VIEW_BOSSICON:
      return ShowBoss(ge.ReadInt());
    case ACHIVEMENT_STAGEREWARD_REFRESH:
      return setInfoRewardBtnOnOff(Account::Inst->GetMaxClearStage());
    case UNIT_UPDATE_TOTAL_HP: {
      // False comes alone, as SetWaveInfo sends it; the number and the text follow only after
      // true.
      if (!ge.ReadBool()) return guageEffect->ClearMaxGuagePosition();
      // Read in a statement of its own, since C++ does not fix the order in which arguments are
      // evaluated and the values must leave the event in the order they were put in.
      float part = ge.ReadFloat();
      return guageEffect->SetGuagePosition(part, ge.ReadString());
    }
    default:
      return;
  }
}

// --- the road --------------------------------------------------------------------------------------------------------

void QX_AssetPanelTop::UPDTE_StageInfo(int StageNo) {
  // Hidden first, because the watch started by SetBossBuffData may show it again.
  LB_BossBuffInit->node().setActive(false);
  SetWaveInfo(StageNo);
  setInfoRewardBtnOnOff(Account::Inst->GetMaxClearStage());
  SetBossBuffData();
}

void QX_AssetPanelTop::SetWaveInfo(int StageNo) {
  guageEffect->ClearMaxGuagePosition();
  auto* row = SheetList::Inst->dic_StageData->TryGetValue(StageNo);
  // A number without a row, such as one past the end of the road, leaves the texts blank and the
  // gauge empty.
  if (!row) {
    for (auto* label : {LB_StageNum_L.get(), LB_StageNum_R.get(), LB_wave.get()}) label->setText("");
    return WaveGuage->SetGuagePosition(0, 0);
  }
  const Road& road = Road::Now();
  int stage = road.StageOf(StageNo), wave = road.PlaceOf(StageNo), waves = road.WavesOf(stage);
  LB_StageNum_L->setText(std::to_string(stage));
  bool isReplay = !GameManager::IsRun() && Account::Inst->sandClock->isActivate;
  // The next stage is named only if its first wave has a row: on the last stage, and in a replay,
  // the right side stays blank.
  bool goesOn = !isReplay && SheetList::Inst->dic_StageData->ContainsKey(road.FirstWaveOf(stage + 1));
  LB_StageNum_R->setText(goesOn ? std::to_string(stage + 1) : "");
  LB_wave->setText(FormatText(LocalizationUI::GetUiText("UI_ETC_306"), wave, waves));
  // Only the waves already behind count: in wave 3 of 5 the gauge gets 2 of 5, and in the first
  // wave 0.
  WaveGuage->SetGuagePosition(wave - 1, waves);
  GameEventSubject::SendGameEvent(UNIT_UPDATE_TOTAL_HP, false);
}

/// The next reward of the road shows already on the way to it.
void QX_AssetPanelTop::setInfoRewardBtnOnOff(int stage) {
  auto* reached = SheetList::Inst->dic_StageData->TryGetValue(stage);
  // A stage without a row is shown as the bare number.
  MaxStageRewardLabel->setText(std::to_string(reached ? Road::Now().StageOf(stage) : stage));
  But_Reward->setActive(QX_StageReward::CanTake());
  if (GameManager::IsRun()) return ShowRunEmblem();
  auto& rows = *SheetList::Inst->dic_StageReward3;
  int taken = Account::Inst->GetTakedStageMaxRewardStep();
  for (int i = 0; i < int(rows.Count()); i++) {
    const Excel::StageReward3& next = rows.At(i);
    // With step 3 taken, rows 1 to 3 are passed over, row 4 is drawn and the loop ends. This needs
    // the rows in rising order of ID. When all are taken, the icon stays as it was.
    if (next.ID <= taken) continue;
    auto* kind = SheetList::Inst->dic_rewards->TryGetValue(next.EventType);
    // GetItemIcon sets the sprite itself if it can; SetIconSprite steps in when it answers false.
    if (kind && !QX_RewardItemView::GetItemIcon(REWARD_TYPE(next.EventType), next.Class_Type, *RewardSprite))
      QX_RewardItemView::SetIconSprite(next.RewardCount, *kind, true, *RewardSprite);
    return;
  }
}

void QX_AssetPanelTop::ShowRunEmblem() {
  static constexpr const char* areas[] = {
      "", "Union_Dadazizoz", "Union_Ghost", "Union_Reaper", "Union_NineSnake", "Union_SixHorn"};
  int area = Account::Inst->accountLV->runAreaStageType;
  // An area outside 1 to 5 takes entry 0, which keeps the index inside the array.
  MyExtensions::SetNewImg(*RewardSprite, areas[area >= 1 && area <= 5 ? area : 0]);
}

void QX_AssetPanelTop::OnClick_RewardBtn() {
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_RewardPanel, {TabItemList::Reward_StageClear});
}

// --- the boss --------------------------------------------------------------------------------------------------------

void QX_AssetPanelTop::ShowBoss(int defenceType) {
  // A type without a row means that there is no boss to show.
  auto* type = SheetList::Inst->dic_AttackTypeUI->TryGetValue(defenceType);
  BossIcon->node().setActive(type);
  if (type) MyExtensions::SetNewImg(*BossIcon, type->Atlas, type->BossIcon);
}

/// Some bosses have a power of their own. A banner tells of it.
void QX_AssetPanelTop::SetBossBuffData() {
  // The old watch and auras go first, since a wave without a row never enters the loop and would
  // keep those of the wave before.
  buffControl.stop();
  bossAura1->setActive(false);
  bossAura2->setActive(false);
  for (auto* row : SheetList::Inst->dic_StageBossBuffData->OfPresentWave()) {
    start(TellOfPower(row->StageBossBuffMainText));
    bossAura1->setActive(row->StageBossSymbolEffect == 1);
    bossAura2->setActive(row->StageBossSymbolEffect == 2);
    // Should a wave have several rows, each tells its banner, but the auras follow the last one
    // and a single watch remains.
    buffControl.stop();
    buffControl = start(BossBuffControl());
  }
}

/// What opens with this panel shall not lie over the banner.
Routine QX_AssetPanelTop::TellOfPower(std::string text) {
  co_await nextFrame();
  // The text is the routine's own copy, as the caller has long returned when this line runs.
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_ClearPanel, {std::move(text)});
}

Routine QX_AssetPanelTop::BossBuffControl() {
  Ref<GameUnit> boss;
  while (!boss) {
    // Asked in every round, so that the search ends when a run begins and does not go on for a
    // boss who never comes.
    if (!Manager || GameManager::IsRun()) co_return;
    // The boss may appear later than the wave is announced, so the units are searched every 0.1
    // seconds until one is found.
    for (GameUnit& unit : Manager->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
      if (!boss && unit.unit && unit.Data().isBoss) boss = unit;
    co_await seconds(0.1f);
  }
  auto show = [this](float part) { LB_BossBuffInit->setText(FormatText("{0:P0}", part)); };
  for (; boss && !boss->isDieUnit; co_await nextFrame()) {
    // Once the protection is gone the watch ends. A label that was showing stays and reads 0; one
    // that was never shown stays hidden.
    if (!boss->Data().Buffs.isDecreaseDamageOn()) {
      show(0);
      co_return;
    }
    show(boss->Data().Buffs.GetDecreaseDamage());
    LB_BossBuffInit->node().setActive(true);
  }
  // Reached when the boss dies or his unit is gone.
  LB_BossBuffInit->node().setActive(false);
}

void QX_AssetPanelTop::update() {
  float total = Manager ? Manager->TotalRemainTime : 0;
  BossGuageBg->setActive(total > 0);
  // The time can run below zero, which neither gauge nor number shall show.
  if (total > 0) ShowSeconds(std::max(Manager->RemainTime, 0.f));
}

void QX_AssetPanelTop::ShowSeconds(float left) {
  // With 12.34 of 30 seconds left, 164.5 steps round to 165, and the gauge stands at 0.4125. The
  // division needs a total above 0, which update() has checked.
  WaveTimeGuage->setAmount(std::round(left / Manager->TotalRemainTime * gaugeSteps) / gaugeSteps);
  // Rounded up, so 9.2 seconds read as 10 and 0 appears only at the very end.
  int seconds = int(std::ceil(left));
  // The number, its colour and the tick change once a second and not in every frame. As
  // shownSeconds starts at -1, the first value gets through.
  if (std::exchange(shownSeconds, seconds) == seconds || !BossSeconds) return;
  BossSeconds->setText(std::to_string(seconds));
  bool hurry = seconds <= lastSeconds;
  BossSeconds->setColor(hurry ? Color{1, 0.9f, 0.3f, 1} : Color::white());
  if (BossTick && hurry) BossTick->playFromStart();
}
