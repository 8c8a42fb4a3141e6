/*
 * Lets the player pick an earlier stage to replay, or try a great boss ahead, and asks before a
 * replay is ended. FindFront reads how far he has come, ShowStages and the refresh methods draw
 * that, and the click handlers check everything again before they pay and hand over to
 * SandClockManager, which moves the player and reloads the scene. The battle goes on behind the
 * open panel, so events redraw it while the chosen stage stays. FindFront must have found a wave
 * before anything that uses maxStageData runs. The main road and the run mode share the panel but
 * differ in bosses and prices.
 */
#include "game/stage/replays/QX_TimePanel.h"

#include "game/account/Account.h"
#include "game/characters/details/Lack.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/GuideQuestControl.h"
#include "game/quests/guide/GuideMove.h"
#include "game/run/RunStageNum.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_TimePanel);
REGISTER_COMPONENT(QX_DeactivateTimePanel);

using Excel::SheetList;
using Text = Excel::LanguageEnum;

static constexpr int stepSound = 10004;
// BossStage turns this into the next whole hundred above the front: from stage 138 it is 138 / 100
// * 100 + 100 = 200. A player who has reached stage 200 itself gets 300.
static constexpr int bossEvery = 100;  // stages of the main stage

static SandClockManager& SandClock() { return *Account::Inst->sandClock; }
static PriceAsset& Balance(REWARD_TYPE currency) { return Account::Inst->assets->Assets(currency); }
static const Excel::StageData* Wave(int wave) { return SheetList::Inst->dic_StageData->TryGetValue(wave); }

// --- it opens --------------------------------------------------------------------------------------------------------

void QX_TimePanel::created() {
  for (Button* button : {upButton.get(), downButton.get()}) {
    if (!button) continue;
    // An EventTrigger that the node already has is used again; otherwise one is added.
    auto* finger = button->node().get<EventTrigger>();
    if (!finger) finger = &button->node().add<EventTrigger>();
    // The first step is made at once on the press, and DraggingStart then begins the repetition. A
    // short tap therefore moves by exactly one stage.
    finger->onPress.add(this, [this, button] {
      Press(*button);
      DraggingStart();
    });
    for (auto* released : {&finger->onRelease, &finger->onDragEnd}) released->add(this, [this] { DragEnd(); });
    // Sliding off the held button pauses the steps and sliding back resumes them. HoverIn compares
    // with the pressed button, so passing over the other one does not count.
    for (auto* over : {&finger->onHoverOver, &finger->onDragOver})
      over->add(this, [this, button] { HoverIn(*button); });
    for (auto* out : {&finger->onHoverOut, &finger->onDragOut}) out->add(this, [this] { HoverOut(); });
  }
  BossConfirm->SetEventDelegate([this] { OnClick_BossStage(); });
}

void QX_TimePanel::InitFirst() {
  FindFront();
  if (!maxStageData) return;
  // The choice begins one stage behind the front, at 10 when he has reached 11. On the first stage
  // it stays at 1.
  selectedStage = std::max(1, maxStageID - 1);
  gotoLevelLb->setText(std::to_string(selectedStage));
  BossConfirm->SetTopLabel(std::string());
}

void QX_TimePanel::FindFront() {
  // Without an account, or with a wave that the table lacks, this stays null, and InitChild then
  // closes the panel instead of drawing it.
  maxStageData = Account::isSetInst() ? Wave(Account::Inst->GetMaxClearStage()) : nullptr;
  if (!maxStageData) return;
  if (!GameManager::IsRun()) SandClock().UpdateBossTryDay();
  // Progress is stored in waves while the panel counts in stages: wave 53 lies in stage 11.
  maxStageID = Road::Now().StageOf(maxStageData->Stage);
}

void QX_TimePanel::InitChild(const PanelData& data) {
  if (!maxStageData) return EndPanel();
  TellGuide(GuideMove::TimePanel);
  // Opened without data, the panel keeps the view of its last opening. The next check therefore
  // also covers a leftover view, not just a wrong request.
  if (data.Count()) _viewUiType = data.Get<ViewUiType>(0);
  if (!GameManager::IsRun() || !SandClock().isActivate)
    _viewUiType = ViewUiType::Nomal;  // it may have closed as the other
  bool isReturn = _viewUiType == ViewUiType::ReturnS2;
  // Enabling matters as much as showing: OnClick_GoStage switches PrevMoveBtn off, and it would
  // still be grey at the next opening.
  for (auto* button : {&upButton, &downButton, &PrevMoveBtn}) {
    (*button)->node().setActive(!isReturn);
    (*button)->setEnabled(true);
  }
  for (auto* button : {&ReturnCancelBtn, &ReturnOkBtn}) (*button)->node().setActive(isReturn);
  backHint->node().setActive(!isReturn);
  ShowStages();
}

void QX_TimePanel::ShowStages() {
  // Refresh has to come before the labels of the return view, since it writes the highest stage
  // into currentLevelLb. In that view the label shows the stage being replayed, and gotoLevelLb
  // the highest one.
  ShowBossStage();
  Refresh();
  if (_viewUiType != ViewUiType::ReturnS2) return;
  auto* now = Wave(Account::Inst->GetCurrentStage());
  if (!now) return;
  // OnClick_BossStage uses this in the return view: the boss tried is then that of the stage being
  // replayed.
  selectedStage = Road::run.StageOf(now->Stage);
  currentLevelLb->setText(std::to_string(selectedStage));
  BossStageLb->setText(std::to_string(selectedStage));
  gotoLevelLb->setText(std::to_string(maxStageID));
}

void QX_TimePanel::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == GameEventType::ASSETPANEL_REFRESH_SANDCLOCK_UI) {
    // A victory over the boss has ended the replay that it offers to end.
    if (_viewUiType == ViewUiType::ReturnS2) EndPanel();
    return;
  }
  // The battle goes on behind it. What the player has chosen stays; a button that he has pressed stays grey.
  if (GameManager::isSwitching) return;
  FindFront();
  if (maxStageData) ShowStages();
}

void QX_TimePanel::Refresh() {
  // The pictures follow the same limits as CanGo: down needs at least stage 2, up ends one stage
  // before the front.
  currentLevelLb->setText(std::to_string(maxStageID));
  downButton->setPicture(selectedStage < 2 ? "But_B_D" : "Bg_Rank");
  upButton->setPicture(selectedStage < maxStageID - 1 ? "Bg_Rank" : "But_B_D");
  RefreshBoss();
}

// --- the boss --------------------------------------------------------------------------------------------------------

int QX_TimePanel::BossStage() const { return maxStageData->STAGE_ID() / bossEvery * bossEvery + bossEvery; }

int QX_TimePanel::RunBossStage() const {
  const Account& account = *Account::Inst;
  return RunStageNum::Of(account, account.accountLV->runAreaStageType).StageOfBoss();
}

/// The road may end before the next great boss.
bool QX_TimePanel::HasBossStage() const { return Wave(Road::main.LastWaveOf(BossStage())); }
// True when the road has no wave for the next hundred. It stays false up to stage 100, where the
// panel announces stage 101 instead, and in the run mode, which has its own bosses.
bool QX_TimePanel::AreBossesBeaten() const {
  return !GameManager::IsRun() && maxStageID > bossEvery && !HasBossStage();
}

/// Before the first great boss has fallen there is none to try from here, only the stage from which there will be.
void QX_TimePanel::ShowBossStage() {
  // Great bosses are offered from stage 101 on, so at stage 100 or below the label names 101.
  bool isRun = GameManager::IsRun(), isLater = !isRun && maxStageID <= bossEvery;
  bool isOver = AreBossesBeaten();
  BossTitleLb->setText(isOver ? ""
                              : LocalizationUI::GetUiText(isLater ? "UI_SANDCLOCK_BOSS_LATER" : "UI_SANDCLOCK_BOSS"));
  BossStageLb->setText(isOver ? "" : std::to_string(isRun ? RunBossStage() : isLater ? bossEvery + 1 : BossStage()));
}

/// A defeat leads back to the beginning of the stage from which he was tried.
std::string QX_TimePanel::BossHint() const {
  const int wave = Account::Inst->GetCurrentStage();
  // During a replay there are no fresh waves to lose, and on the first wave of a stage none have
  // been won yet. Wave 1295 is the fifth of stage 138 and brings the warning, wave 1291 does not.
  bool hasWonWaves = !SandClock().isActivate && Road::main.PlaceOf(wave) > 1;
  return hasWonWaves ? FormatText(LocalizationUI::GetUiText("UI_SANDCLOCK_BOSS_WAVES"), Road::main.StageOf(wave))
                     : LocalizationUI::GetUiText("UI_SANDCLOCK_BOSS_HINT");
}

void QX_TimePanel::RefreshBoss() {
  std::string go = LocalizationUI::GetUiText(Text::UI_PVP_003);
  PriceAsset& coins = Balance(REWARD_TYPE::S2_BOSS_COIN);
  bool isRun = GameManager::IsRun(), lacksCoin = isRun && !coins.CheckCost(1);
  // The text for the main road set here is replaced further down if no boss is left.
  bossHint->setText(!isRun ? BossHint()
                           : LocalizationUI::GetUiText(lacksCoin ? "UI_SANDCLOCK_NO_COINS" : "UI_SANDCLOCK_BOSS_COIN"));
  bool isOver = AreBossesBeaten();
  BossConfirm->node().setActive(!isOver);
  // The run mode is settled first and returns: its bosses cost one coin each and know neither free
  // tries nor diamonds.
  if (isRun) {
    if (lacksCoin)
      BossConfirm->SetText(Text::UI_ETC_467);
    else
      BossConfirm->SetPrice(REWARD_TYPE::S2_BOSS_COIN, fmt::format("{} ({}/1)", go, coins.Value().ToDisplay()));
    return BossConfirm->SetEnable(!lacksCoin && !SandClock().isBossTryActive);  // one fight at a time
  }
  if (isOver) return bossHint->setText(LocalizationUI::GetUiText("UI_SANDCLOCK_BOSS_NONE"));
  if (maxStageID <= bossEvery) {
    BossConfirm->SetText(Text::UI_ETC_468);
    return BossConfirm->SetEnable(false);
  }
  // While free tries are left, the button shows how many remain out of the day's number, such as
  // 1/2.
  if (SandClock().IsBossTryFree()) {
    BossConfirm->SetText(fmt::format("{} ({}/{})", go, SandClock().BossTryRemain(),
                                     int(SheetList::Inst->dic_CONST->BossChallengeS1Count)));
    return BossConfirm->SetEnable(true);
  }
  int price = SandClock().BossTryPrice();
  BossConfirm->SetPrice(REWARD_TYPE::DIAMOND, std::to_string(price));
  BossConfirm->setToolTipDesc(TextOfLack(REWARD_TYPE::DIAMOND));
  BossConfirm->SetEnable(Balance(REWARD_TYPE::DIAMOND).CheckCost(price));
}

// Checks again what RefreshBoss has checked, since coins, diamonds, day and front may have changed
// since the button was drawn. A check that fails greys the button and charges nothing.
void QX_TimePanel::OnClick_BossStage() {
  if (GameManager::IsRun()) {
    PriceAsset& coins = Balance(REWARD_TYPE::S2_BOSS_COIN);
    if (!coins.CheckCost(1)) return BossConfirm->SetEnable(false);
    // In the normal view the choice is a stage to go back to, so it gives way to the boss of the
    // current run.
    if (_viewUiType == ViewUiType::Nomal) selectedStage = RunBossStage();
    coins.Calculator(1);
    SandClock().ActivateSandClock(selectedStage, true);
    return BossConfirm->SetEnable(false);
  }
  // Turned away before any price is worked out, so a boss behind the end of the road costs neither
  // a free try nor diamonds.
  if (maxStageID <= bossEvery || !HasBossStage()) return BossConfirm->SetEnable(false);
  SandClock().UpdateBossTryDay();  // the panel may be open since yesterday
  if (SandClock().IsBossTryFree()) return TryBoss();
  int price = SandClock().BossTryPrice();
  if (!Balance(REWARD_TYPE::DIAMOND).CheckCost(price)) return BossConfirm->SetEnable(false);
  // Runs only after the player agrees, and the game goes on until then. The panel may be gone or
  // closed, the account unloaded, or the front may have moved on to another boss than the one he
  // was asked about; in each case nothing is paid.
  auto pay = [self = Ref(this), boss = BossStage()] {
    if (!self || !self->IsOpen() || !Account::isSetInst() || self->BossStage() != boss) return;
    // Midnight may have passed during the question. The count then starts again, and TryBoss finds
    // a free try and takes no diamonds.
    SandClock().UpdateBossTryDay();
    self->TryBoss();
  };
  QX_NoticePanel::AskToPay(
      LocalizationUI::GetUiText("UI_SANDCLOCK"),
      fmt::format("{} {}\n{}", LocalizationUI::GetUiText("UI_SANDCLOCK_BOSS"), BossStage(), BossHint()),
      REWARD_TYPE::DIAMOND, FormatText("{0:N0}", price), std::move(pay));
}

void QX_TimePanel::TryBoss() {
  // Both ways come through here, the free one directly and the paid one after the question, so
  // price and balance are worked out afresh.
  if (!SandClock().IsBossTryFree()) {
    PriceAsset& diamonds = Balance(REWARD_TYPE::DIAMOND);
    int price = SandClock().BossTryPrice();
    if (!diamonds.CheckCost(price)) return BossConfirm->SetEnable(false);
    diamonds.Calculator(price);
  }
  // Must follow the payment, because counting the try raises the price: counted first, a try at
  // 100 would cost 200.
  SandClock().UpdateBossTryPay();
  SandClock().ActivateSandClock(BossStage(), true);
  BossConfirm->SetEnable(false);
}

// --- the way back ----------------------------------------------------------------------------------------------------

void QX_TimePanel::OnClick_GoStage() {
  // Keeps a second click from starting the replay again while the scene loads; InitChild enables
  // the button once more.
  PrevMoveBtn->setEnabled(false);
  SandClock().ActivateSandClock(selectedStage, false);
}

void QX_TimePanel::OnClick_RetrunOk() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_DeactivateTimePanel); }

void QX_TimePanel::Press(Button& button) {
  // The pressed button is also the direction: CanGo and GoTo compare it with upButton and take any
  // other as down.
  selectedBtn = &button;
  isHover = true;
  GoTo(1);
}

bool QX_TimePanel::CanGo() const {
  if (!selectedBtn) return false;
  return selectedBtn.get() == upButton.get() ? selectedStage < maxStageID - 1 : selectedStage >= 2;
}

void QX_TimePanel::GoTo(int step) {
  if (!CanGo()) return;
  // Larger steps stop at the limits instead of passing them: from stage 2 a step of 3 down ends at
  // 1.
  selectedStage = selectedBtn.get() == upButton.get() ? std::min(selectedStage + step, maxStageID - 1)
                                                      : std::max(selectedStage - step, 1);
  PlayEffectSound(stepSound);
  gotoLevelLb->setText(std::to_string(selectedStage));
  Refresh();
}

void QX_TimePanel::DraggingStart() {
  t = 0;
  isDrag = true;
  // Ends a repetition that is still running, or two of them would move the choice at once.
  stopRoutines();
  start(Repeat());
}

void QX_TimePanel::DragEnd() {
  // Also called when the panel is cleared, so that no repetition outlives it.
  selectedBtn = nullptr;
  isDrag = isHover = false;
  stopRoutines();
}

Routine QX_TimePanel::Repeat() {
  // This pause separates a tap from a hold. After it come two steps of 1 until t is about 0.55,
  // then five steps of 2 until about 1.05, and after that steps of 3.
  co_await seconds(0.25);
  t = 0.25;
  while (isDrag) {
    if (!CanGo()) {
      isDrag = false;
    } else if (!isHover) {
      // Off the button the time goes on counting, so the pace can be faster when the finger
      // returns.
      co_await nextFrame();
      t += TimeControl::CurrentDeltaTime;
    } else if (t < 0.5) {
      GoTo(1);
      co_await seconds(0.15);
      t += 0.15f;
    } else if (t < 1) {
      GoTo(2);
      co_await seconds(0.1);
      t += 0.1f;
    } else if (t < 2) {
      GoTo(3);
      co_await seconds(0.05);
    } else {
      GoTo(11);
      co_await nextFrame();
    }
  }
}

// --- back to the front -----------------------------------------------------------------------------------------------

void QX_DeactivateTimePanel::InitChild(const PanelData&) {
  leftBtn->SetTopLabel(std::string());
  rightBtn->SetTopLabel(std::string());
  leftBtn->SetText(Text::UI_ETC_094);
  rightBtn->SetText(Text::UI_ETC_093);
  // In a boss fight of the run mode the question differs, as that fight has been paid for with a
  // coin.
  bool costsCoin = GameManager::IsRun() && SandClock().isBossTryActive;
  question->setText(LocalizationUI::GetUiText(costsCoin ? "RUN_LEAVE_BOSS" : "UI_SANDCLOCK_END"));
  leftBtn->SetEventDelegate([this] { EndPanel(); });
  rightBtn->SetEventDelegate([this] { DeactivateSandClock(); });
}

void QX_DeactivateTimePanel::DeactivateSandClock() {
  // The quest is credited before the replay is ended, which loads the scene anew.
  Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_018, 1, 0);
  SandClock().DeactiveateSandClock();
}
