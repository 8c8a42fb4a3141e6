/*
 * Turns a press on a menu button into a panel on the screen, a tooltip, or nothing when a rule of
 * the game says so. A press goes through OnClickBtn to the routine Open, which looks up the panel
 * id and the player's name a frame later and then calls the virtual CallShowPanel, where the kinds
 * of button apply their own rules. Locks come from the tutorial sheet, compared with the highest
 * stage cleared. The static lookups can be asked without a button, and asking may itself mark a
 * step as done.
 */
#include "game/ui/menu/btnOpenPopup.h"

#include "engine/templates/Templates.h"
#include "engine/widgets/controls/Button.h"
#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/services/chat/QX_ChattingPanel.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/stage/tutorial/DefeatAdvice.h"
#include "game/stage/tutorial/MenuNotifi.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(btnOpenPopup);
REGISTER_COMPONENT(btnOpenPopupLock);
REGISTER_COMPONENT(btnOpenPopupTutorial);

using Text = Excel::LanguageEnum;

static bool mustTellName() { return !Account::Inst || Account::Inst->accountLV->Nick.empty(); }

// --- any panel -------------------------------------------------------------------------------------------------------

void btnOpenPopup::created() {
  if (auto* button = node().get<Button>()) button->onClick.add(this, [this] { OnClickBtn(); });
}

void btnOpenPopup::enabled() { opening = {}; }

void btnOpenPopup::OnClickBtn() {
  if (!opening) opening = start(Open());
}

Routine btnOpenPopup::Open() {
  co_await nextFrame();
  // An unknown id is remembered as NONE, so the lookup runs once per button while the notice below
  // comes at each press.
  if (!GetPanelId) GetPanelId = PanelOf(openPanelId).value_or(UI_PANEL::NONE);
  UI_PANEL panel = *GetPanelId;
  if (panel == UI_PANEL::NONE) {
    QX_NoticePanel::ViewPopupPanel(Text::FIREBASE_01);
    co_return;
  }
  bool needsName = panel == UI_PANEL::QX_ShopPanel || panel == UI_PANEL::QX_BuffPanel;
  CallShowPanel(needsName && mustTellName() ? UI_PANEL::QX_NickNamePanel : panel, {});
}

void btnOpenPopup::CallShowPanel(UI_PANEL panel, const PanelData& data) { UICtrl::Inst->ShowPanel(panel, data); }

// --- with the game's rules -------------------------------------------------------------------------------------------

void btnOpenPopupLock::CallShowPanel(UI_PANEL panel, const PanelData&) {
  if (!GetTapId) GetTapId = TabOf(openTapId);
  auto locked = [&](std::string_view target) {
    const Excel::Tutorial* step = nullptr;
    // Locked is returned only with a step found, so step can be read below. Passing true also
    // marks a step already passed as done.
    if (btnOpenPopupTutorial::FindTutorialNotifi(target, step, true) != btnOpenPopupTutorial::Locked) return false;
    QX_ToolTip::SetUpdateToolTIpData(step->Text, node().worldPosition(), true);
    return true;
  };
  // The shop has a lock of its own that is asked first; the lock on QX_EventPanel then holds for
  // each panel, the shop included.
  if ((panel == UI_PANEL::QX_ShopPanel && locked("QX_GameInfoPanel")) || locked("QX_EventPanel")) return;

  UICtrl& screens = *UICtrl::Inst;
  TabItemList tab = *GetTapId;
  if (tab == TabItemList::Reward_DailyQuest) {
    if (auto* shortCut = node().get<DailyQuestShortCut>()) shortCut->OnclickOpenDailyQuest();
    return;
  }
  if (tab == TabItemList::Reward_PostOffice || tab == TabItemList::Reward_Achievements) {
    screens.ShowPanel(panel, {tab});
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(tab));
    return;
  }
  if (panel == UI_PANEL::QX_ChattingPanel) {
    screens.ShowPanel(mustTellName() ? UI_PANEL::QX_NickNamePanel : QX_ChattingPanel::ChattingPanel);
  } else if (panel == UI_PANEL::QX_TimePanel) {
    bool replays = Account::Inst && Account::Inst->sandClock->isActivate;
    // Three outcomes: an active sand clock outside a run opens QX_DeactivateTimePanel, inside a
    // run the panel gets 1, and with no active clock it gets 0.
    if (replays && !GameManager::IsRun())
      screens.ShowPanel(UI_PANEL::QX_DeactivateTimePanel);
    else
      screens.ShowPanel(panel, {replays ? 1 : 0});
  } else {
    screens.ShowPanel(panel, useParam ? PanelData{tab} : PanelData());
  }
}

// --- locked by the tutorial ------------------------------------------------------------------------------------------

namespace {

using Excel::TutorialDic;

int clearedStage() { return Account::Inst ? Account::Inst->loopStageNum->MaxClearStage : 0; }

}  // namespace

btnOpenPopupTutorial::Lock btnOpenPopupTutorial::FindTutorialNotifi(std::string_view TargetName,
                                                                    const Excel::Tutorial*& step, bool SendMenuNotifi) {
  // On OtherMode `step` stays as the caller had it, and on None it is null, so only Locked and
  // Passed give a step to read.
  if (!BattleRules::Now().IsMainStage()) return OtherMode;
  step = FindTutorialData(TargetName, false);
  if (!step) return None;
  // The step's stage must lie below the highest one cleared: a step for stage 10 still locks at 10
  // and lets go at 11.
  if (step->stageId >= clearedStage()) return Locked;
  if (SendMenuNotifi) sendMenuNotifi(step);
  return Passed;
}

const Excel::Tutorial* btnOpenPopupTutorial::FindTutorialData(std::string_view TargetName, bool isValue2) {
  for (auto* step : TutorialDic::TutorialSheet) {
    // Value2 is searched for the name as part of a longer text, while a lock must match its target
    // exactly.
    bool matches = isValue2 ? step->Value2.find(TargetName) != std::string::npos
                            : TutorialDic::Is(*step, TutorialDic::Status::UILock) && step->Target == TargetName;
    if (matches) return step;
  }
  return nullptr;
}

bool btnOpenPopupTutorial::FindTutorialData(int stageNo, std::vector<const Excel::Tutorial*>& list,
                                            std::vector<const Excel::Tutorial*>& WaveEnd) {
  for (auto* step : TutorialDic::TutorialSheet) {
    using enum TutorialDic::Status;
    bool shown = !TutorialDic::Is(*step, UILock) && !TutorialDic::Is(*step, PCLose_Touch) &&
                 !TutorialDic::Is(*step, PCLose_Stay);
    // Both lists are added to and never cleared here, so entries from an earlier call also count
    // in the result.
    if (shown && step->stageId < stageNo && DefeatAdvice::Helps(*step))
      (step->viewStageStartOrEnd == 1 ? WaveEnd : list).push_back(step);
  }
  return !list.empty() || !WaveEnd.empty();
}

void btnOpenPopupTutorial::sendMenuNotifi(const Excel::Tutorial* step) {
  if (step && Account::Inst) Account::Inst->menuNotifi->UpdateMenunotifi(std::to_string(step->ID));
}

void btnOpenPopupTutorial::enabled() {
  btnOpenPopup::enabled();
  if (!node().activeSelf()) return;
  const Excel::Tutorial* step = nullptr;
  bool locked = FindTutorialNotifi(openPanelId, step, true) == Locked;
  // It listens only while locked and enabled, so a stage cleared while the menu was closed is
  // noticed here, through the sprites still remembered.
  locked ? untilOpen.Open() : untilOpen.Close();
  if (locked || !sprites.empty()) BtnIconImgControl();  // it may be grey from another time
}

void btnOpenPopupTutorial::disabled() { untilOpen.Close(); }

void btnOpenPopupTutorial::BtnIconImgControl() {
  constexpr Color grey{0.5f, 0.5f, 0.5f, 1};
  const Excel::Tutorial* step = nullptr;
  bool locked = FindTutorialNotifi(openPanelId, step, true) == Locked;
  if (locked) {
    sprites = node().findAll<Sprite>();
    for (auto& label : node().findAll<Label>()) {
      // Skipping labels already hidden keeps those that were hidden for other reasons from being
      // shown later, and keeps a repeated call from listing a label twice.
      if (!label->node().activeSelf()) continue;
      label->node().setActive(false);
      labels.push_back(label);
    }
  } else {
    untilOpen.Close();
  }
  for (auto& sprite : sprites)
    if (sprite) sprite->setColor(locked ? grey : Color::white());
  if (locked) return;
  for (auto& label : labels)
    if (label) label->node().setActive(true);
  sprites.clear(), labels.clear();
}

void btnOpenPopupTutorial::CallShowPanel(UI_PANEL panel, const PanelData&) {
  const Excel::Tutorial* step = nullptr;
  auto explain = [this](std::string text) {
    QX_ToolTip::SetUpdateToolTIpData(std::move(text), node().worldPosition(), true);
  };
  if (FindTutorialNotifi(openPanelId, step, true) == Locked) return explain(step->Text);
  if (panel == UI_PANEL::QX_PvPInfoPanel && Excel::SheetList::Inst) {
    int startLevel = Excel::SheetList::Inst->dic_CONST->nPvP_StartLevel;
    // The start level itself is still too low: with 5, a player of level 5 gets the text and one
    // of level 6 the panel.
    if (!Account::Inst || Account::Inst->accountLV->CurrentLV <= startLevel)
      return explain(FormatText(LocalizationUI::GetUiText(Text::UI_ETC_334), startLevel));
  }
  if (panel == UI_PANEL::QX_BuffPanel) {
    const Excel::Tutorial* coming = FindTutorialData(openPanelId, true);
    // Here reaching the step's stage is enough: a step for stage 12 blocks at 11 and lets go at
    // 12. A blocked press ends without a word.
    if (coming && coming->stageId > clearedStage()) return;
  }
  UICtrl::Inst->ShowPanel(panel);
}
