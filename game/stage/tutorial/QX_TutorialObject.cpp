/*
 * Runs a queue of tutorial steps on one panel, one step at a time. ShowTutorialObject opens the
 * panel or adds to the open one; TuTorialControl then clears the last step, takes the next one
 * that can be seen and hands it to Begin, which sets the status. From there update() and
 * OnClickTutorialObj act on that status, and both come back to TuTorialControl when the step is
 * over. With nothing left, the panel closes after a short delay. Two effects reach beyond the
 * panel and must be undone on each way out: the held battle and the static isStopSaveData.
 */
#include "game/stage/tutorial/QX_TutorialObject.h"

#include <algorithm>
#include <charconv>

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/battle/party/TouchAttack.h"
#include "game/battle/units/InGameTalk.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Game.h"
#include "game/core/MyExtensions.h"
#include "game/core/SaveNow.h"
#include "game/core/UnitID.h"
#include "game/core/events/EventNames.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/QX_AssetPanelBottom.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/stage/coins/DropGoldUnit.h"
#include "game/stage/tutorial/DefeatAdvice.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/stage/tutorial/TutorialGift.h"
#include "game/tables/RewardItem.h"
#include "game/ui/SleepTimeoutPanel.h"
#include "game/ui/UICtrl.h"
#include "game/ui/lists/TabItemList.h"
#include "game/ui/menu/btnOpenPopup.h"
#include "game/ui/screens/TouchPanel.h"

REGISTER_COMPONENT(QX_TutorialText);
REGISTER_COMPONENT(QX_TutorialObject);

using Excel::Tutorial;
using Kind = Excel::TutorialDic::Status;

namespace {

FORGET(QX_TutorialObject::ResetIsStopSaveData);

constexpr UI_PANEL tutorial = UI_PANEL::QX_TutorialPopUpObject;
constexpr float shortestSpeech = 0.2f, fingerBelow = 70;
constexpr float bossComesNear = 2;  // before the barricade's line
constexpr const char* readySkill = "ReadySkill";

// Matches the name exactly. No result means different things to the callers: ShowTutorialObject
// falls back to Bottom, while MoveToLayer stays on the layer it has.
std::optional<PanelType> LayerOf(const Tutorial& step) {
  static constexpr std::pair<std::string_view, PanelType> names[] = {
      {"Bottom", PanelType::Bottom}, {"Normal", PanelType::Normal}, {"TopView", PanelType::TopView}};
  for (auto& [name, layer] : names)
    if (name == step.LayerDepth) return layer;
  return {};
}

// Reads the number at the start of the text and ignores what follows, so "5" and "5s" both give 5.
// Empty text, or text that starts with no number, gives no result, and the caller picks its own
// default.
std::optional<float> SecondsOf(const Tutorial& step) {
  float seconds = 0;
  auto [end, fault] = std::from_chars(step.value.data(), step.value.data() + step.value.size(), seconds);
  return fault == std::errc() && !step.value.empty() ? std::optional(seconds) : std::nullopt;
}

// Splits at commas and keeps empty parts: "A,B:3" gives "A" and "B:3", "A," gives "A" and "".
// There is at least one part even for empty text, so callers may read parts[0] unchecked. The
// parts are views into the given text, which must outlive them.
std::vector<std::string_view> PartsOf(std::string_view text) {
  std::vector<std::string_view> parts;
  while (true) {
    std::size_t comma = text.find(',');
    parts.push_back(text.substr(0, comma));
    if (comma == text.npos) return parts;
    text.remove_prefix(comma + 1);
  }
}

/// What one after another is shown in.
void Sort(std::vector<const Tutorial*>& steps) {
  // The stage counts before the ID: stage 1 with ID 9 comes before stage 2 with ID 1. Equal pairs
  // keep the order in which they were given.
  std::ranges::stable_sort(steps, {}, [](const Tutorial* step) { return std::pair(step->stageId, step->ID); });
}

}  // namespace

void QX_TutorialText::created() {
  if (Words) Words->setPosition({0, raised, 0});
}

// The picture is replaced only if the step names one; otherwise the sprite keeps the one it has.
void QX_TutorialText::SetTutorialData(const Tutorial& step) {
  LabelText->setText(DefeatAdvice::TextOf(step));
  if (Sprite2D && !step.TextObjImg.empty()) MyExtensions::SetNewImg(*Sprite2D, atlas, step.TextObjImg);
}

// --- opening and closing ---------------------------------------------------------------------------------------------

BasePanel* QX_TutorialObject::ShowTutorialObject(Steps steps) {
  if (steps.empty() || !UICtrl::Inst) return nullptr;
  // Sorted before the layer is read, so that the panel opens on the layer of the step that is
  // shown first.
  Sort(steps);
  PanelType layer = LayerOf(*steps.front()).value_or(PanelType::Bottom);
  // Opening already runs the first step, and that may move to another layer, which ends this panel
  // and opens a new one. The caller then gets the one that is open now, so that its onFinshed
  // lands on a living panel.
  if (BasePanel* opened = UICtrl::Inst->ShowPanel(tutorial, layer, {steps}))
    return opened->IsOpen() ? opened : UICtrl::Inst->GetComponetPanel(tutorial);
  auto* open = UICtrl::Inst->GetComponetPanel<QX_TutorialObject>(tutorial);
  if (!open) return nullptr;
  // Joining steps go to the end without a new sort, and the current step is not disturbed.
  // Duplicates are found by address, so the same record is not queued twice, nor while it is being
  // shown. The panel keeps only pointers: the records must live longer than it does.
  for (const Tutorial* step : steps)
    if (step != open->SelectSeq && !std::ranges::count(open->TutorialList, step)) open->TutorialList.push_back(step);
  return open;
}

void QX_TutorialObject::InitChild(const PanelData& data) {
  // Set before the first step is taken, because TuTorialControl and Begin may clear it again.
  isStopSaveData = true;
  standby.Open();
  TutorialList = data.Get<Steps>(0);
  Sort(TutorialList);
  TuTorialControl();
}

/// Steps that come while it is about to close are shown first.
void QX_TutorialObject::CloseTutorialPopup() {
  isStopSaveData = false;
  Hold(false);
  // isClosing lets only one CloseSoon run, however often the end is reached during the delay.
  if (!std::exchange(isClosing, true)) start(CloseSoon());
}

// The delay leaves time for steps that a caller adds right after the last one. They are then shown
// in this panel instead of being lost with it.
Routine QX_TutorialObject::CloseSoon() {
  co_await seconds(0.1);
  // Cleared before TuTorialControl runs, so that the end of the added steps can start a close of
  // its own.
  isClosing = false;
  if (!TutorialList.empty()) {
    isStopSaveData = true;
    TuTorialControl();
    // A status other than idle means that a step is being shown, and isWaiting that one waits for
    // the main screen. In both cases the panel has to stay open.
    if (status != Status::idle || isWaiting) co_return;
    isClosing = false;
  }
  EndPanel();
  SaveNowAndRank();
}

// Takes back what would outlast the panel: the static save flag, the hold on the battle, the name
// on a skill button of another panel, and both event subscriptions.
void QX_TutorialObject::ChildClearObj() {
  isStopSaveData = false;
  Hold(false);
  LeaveSkill();
  stages.Close();
  standby.Close();
}

bool QX_TutorialObject::BackButtonControl() {
  if (status == Status::idle || status == Status::Boss_Appear) return false;  // nobody speaks: the key means others
  // The key counts as a tap. It is used up even when the tap is refused because
  // LockTouchTimeContril has not passed yet.
  OnClickTutorialObj();
  return true;
}

/// A phone that was left alone in the middle of a speech fights on, and is saved.
void QX_TutorialObject::Hold(bool on) {
  // Keeps what was asked for, before the standby screen may overrule it in the next line.
  // OnStandby calls Hold(isHolding) to apply the wish again; stored later, it would be lost and
  // the battle would run on after waking.
  isHolding = on;
  if (on && SleepTimeoutPanel::isSleepTimeOutOnOff) on = isStopSaveData = false;
  if (!MainBattle::Inst) return;
  if (on)
    MainBattle::Inst->StopTimeScale(*this);
  else
    MainBattle::Inst->ResetTimeScale(*this);
}

bool QX_TutorialObject::IsSpeaking() {
  auto* open = UICtrl::Inst ? UICtrl::Inst->GetComponetPanel<QX_TutorialObject>(tutorial) : nullptr;
  // Either one is enough: a Popup_Close step and a monster finger that was followed once switch BG
  // off while TutorialObject stays on.
  return open && (open->BG->activeSelf() || open->TutorialObject->activeSelf());
}

void QX_TutorialObject::BattleIsOver(bool pcWin) {
  auto* open = UICtrl::Inst ? UICtrl::Inst->GetComponetPanel<QX_TutorialObject>(tutorial) : nullptr;
  if (!open) return;
  using enum Excel::TutorialDic::Status;
  // The barricade may fall to a shot of somebody who falls himself, and with him the last of them.
  auto isOfDefeat = [pcWin](const Tutorial* step) {
    // SelectSeq is passed in here as well and is null between steps, hence the check for null.
    return pcWin && step && (Excel::TutorialDic::Is(*step, PCLose_Touch) || Excel::TutorialDic::Is(*step, PCLose_Stay));
  };
  // The list is cleared of these steps before TuTorialControl is called below, or it could begin
  // one of them at once.
  std::erase_if(open->TutorialList, [&](const Tutorial* step) {
    return Excel::TutorialDic::Is(*step, Touch) || Excel::TutorialDic::Is(*step, Boss_Appear) || isOfDefeat(step);
  });
  // Ends the current step without Done(), so nothing is reported for it here. A boss step counts
  // only while it still looks for the boss: once Speak has run its status is Open_Popup, and the
  // speech stays until it is tapped.
  if (open->status == Status::Touch_Monster || open->status == Status::Touch_Skill ||
      open->status == Status::Boss_Appear || isOfDefeat(open->SelectSeq))
    open->TuTorialControl();
}

// --- the next step ---------------------------------------------------------------------------------------------------

/// The finger at a monster goes with the wave. What somebody says about the wave before stays until it is read.
void QX_TutorialObject::ASSETPANEL_STAGE(GameEvent&) {
  if (status == Status::Touch_Monster) TuTorialControl();
}

bool QX_TutorialObject::CanBeSeen(const Tutorial& step) const {
  // These two cannot wait for a free main screen: a Popup_Close step is there to close panels,
  // which may be the very ones that cover it, and a boss step watches the battle first and checks
  // the screen itself in LookForBoss.
  bool waitsByItself =
      Excel::TutorialDic::Is(step, Kind::Boss_Appear) || Excel::TutorialDic::Is(step, Kind::Popup_Close);
  return waitsByItself || UICtrl::Inst->IsMainScreenFree();
}

// Ends whatever is shown and begins the next step that can be seen. It reports nothing, so a step
// that counts as done must be reported before this call. The panel may be ended or replaced when
// it returns.
void QX_TutorialObject::TuTorialControl() {
  // Starts from now and grows by the delay of each step taken below. With the clock at 100 and a
  // TouchDelay of 2, taps count from 102 on.
  LockTouchTimeContril = TimeControl::Secs();
  ObjectOnOff = false;
  status = Status::idle;
  SelectSeq = nullptr;
  LeaveSkill();
  CenterText.reset();
  for (Node* shown : {TutorialObject.get(), BG.get(), NextBtn.get(), TouchFinger.get()}) shown->setActive(false);
  TouchLabel->node().setActive(false);
  // Lets the battle go between steps; Speak or a finger holds it again if the next step needs
  // that.
  Hold(false);
  isWaiting = false;
  for (std::size_t i = 0; i < TutorialList.size();) {
    const Tutorial& step = *TutorialList[i];
    // A step that has to wait keeps its place while the search goes on, so a later one may
    // overtake it. With a waiting speech at 0 and a Popup_Close at 1, the second begins and the
    // first stays in the list.
    if (!CanBeSeen(step)) {
      isWaiting = true;
      i++;
      continue;
    }
    // Asked before the step is erased, so that it travels to the new panel with the rest. After
    // true this panel has ended, and nothing more may be done with it.
    if (MoveToLayer(step)) return;
    LockTouchTimeContril += std::int64_t(step.TouchDelay);
    // `step` refers to the record and not to the slot in the list, so it stays valid. The index is
    // not raised, because the next step has moved into this place.
    TutorialList.erase(TutorialList.begin() + std::ptrdiff_t(i));
    if (Begin(step)) return;
  }
  // Nothing could begin. Either steps wait for the main screen and update() tries again, or the
  // list is empty and the panel closes.
  isStopSaveData = false;
  if (!isWaiting) CloseTutorialPopup();
}

/// The panel stands on one layer: for another one it opens anew, and takes along who waits for its end.
bool QX_TutorialObject::MoveToLayer(const Tutorial& step) {
  auto layer = LayerOf(step);
  if (!layer || *layer == isPanelType) return false;
  // Steps and callback are taken out before the panel ends. Left in place, the callback could tell
  // the caller that all is over while steps are still to come.
  Steps rest = std::exchange(TutorialList, {});
  auto waits = std::exchange(onFinshed, nullptr);
  SilentEndPanel(false);
  // The callback goes on to the new panel. If none opens, it is called here, so that the caller
  // does not wait for ever.
  if (BasePanel* next = ShowTutorialObject(std::move(rest)))
    next->onFinshed = std::move(waits);
  else if (waits)
    waits();
  return true;
}

bool QX_TutorialObject::Begin(const Tutorial& step) {
  SelectSeq = &step;
  switch (Kind(step.Type)) {
    case Kind::Touch:
      // Only the exact text "MONSTER" means the field; everything else points at a skill button.
      status = step.Value2 == "MONSTER" ? Status::Touch_Monster : Status::Touch_Skill;
      // Saving stays allowed, since it may take long until there is something to point at.
      isStopSaveData = false;
      isFirstOnTouchMonster = false;
      TouchLabel->setText(step.Text);
      // Only prepares the children: TutorialObject itself stays hidden until TouchFingerSet shows
      // it.
      ShowChildren(step.TextObj, {}, &step);
      if (status == Status::Touch_Monster) stages.Open();
      return true;
    case Kind::Stay:
      Speak(step, Status::SpeechGuide_StopGamePlay, true);
      TimeScal = SecondsOf(step).value_or(shortestSpeech);
      // Reported at the start, because both the timer and a tap end this kind through
      // TuTorialControl, which reports nothing. The same holds for PCLose_Stay and Popup_Close.
      btnOpenPopupTutorial::sendMenuNotifi(&step);
      return true;
    case Kind::PCLose_Stay:
      Speak(step, Status::SpeechGuide, false);
      TimeScal = SecondsOf(step).value_or(shortestSpeech);
      btnOpenPopupTutorial::sendMenuNotifi(&step);
      return true;
    case Kind::PCLose_Touch:  // heroes who lose may have been left alone for the night: they fight on, and are saved
      Speak(step, Status::Open_Popup, false);
      // Has to follow Speak, which sets the flag.
      isStopSaveData = false;
      return true;
    case Kind::Popup_Open:
      Speak(step, Status::Open_Popup, true);
      return true;
    case Kind::Receive_Reward:
      Speak(step, Status::Receive_Reward, true);
      return true;
    case Kind::Call_Event:
      Speak(step, Status::Call_Event, true);
      return true;
    case Kind::Popup_Close:
      Speak(step, Status::Popup_Close, true);
      // Has to follow Speak, which switches BG on.
      BG->setActive(false);
      // Without a readable number there is no timer, and the step waits for a tap, unlike a speech
      // of kind Stay, which then lasts only shortestSpeech.
      TimeScal = SecondsOf(step).value_or(0);
      btnOpenPopupTutorial::sendMenuNotifi(&step);
      return true;
    case Kind::Boss_Appear:
      // Shows nothing yet. SelectSeq keeps the step until LookForBoss lets it speak.
      status = Status::Boss_Appear;
      return true;
    default:
      break;
  }
  SelectSeq = nullptr;
  return false;
}

void QX_TutorialObject::Speak(const Tutorial& step, Status next, bool holdsBattle) {
  status = next;
  isStopSaveData = true;
  ShowChildren(step.TextObj, step.Target, &step);
  TutorialObject->setActive(true);
  BG->setActive(true);
  NextBtn->setActive(true);
  // False does not release anything; TuTorialControl has already done so before the step began.
  if (holdsBattle) Hold(true);
  if (CenterText) InGameTalk::ListenTo(*CenterText);
}

// Shows the children named by text and target and hides all others; an empty name matches none.
// `says` is read only for a child that speaks, and CenterText is set here for Speak.
void QX_TutorialObject::ShowChildren(std::string_view text, std::string_view target, const Tutorial* says) {
  for (auto& child : TutorialObject->children()) {
    bool speaks = !text.empty() && child->name() == text;
    child->setActive(speaks || (!target.empty() && child->name() == target));
    if (!speaks) continue;
    CenterText = child;
    auto* words = child->get<QX_TutorialText>();
    if (!words) continue;
    words->SetTutorialData(*says);
    if (Node* place = words->PlaceOfNext()) NextBtn->setWorldPosition(place->worldPosition());
  }
}

// Reports first, because TuTorialControl replaces SelectSeq.
void QX_TutorialObject::Done() {
  btnOpenPopupTutorial::sendMenuNotifi(SelectSeq);
  TuTorialControl();
}

// --- what a step waits for -------------------------------------------------------------------------------------------

void QX_TutorialObject::update() {
  float seconds = TimeControl::CurrentDeltaTime;
  if (isWaiting && status == Status::idle && UICtrl::Inst->IsMainScreenFree()) TuTorialControl();
  switch (status) {
    case Status::SpeechGuide_StopGamePlay:
      // The time of such a speech stands still while it is covered: with 5 seconds, covered after
      // 2, there are 3 left when it is on top again.
      if (UICtrl::Inst->IndexOfCurrentPosition(this) != 0) break;  // something lies above it
      [[fallthrough]];
    case Status::SpeechGuide:
      if ((TimeScal -= seconds) <= 0) TuTorialControl();
      break;
    case Status::Popup_Close:
      // A TimeScal of 0 from Begin means no timer, so only a value above 0 is counted down.
      if (TimeScal > 0 && (TimeScal -= seconds) <= 0) PopupCloseCall();
      break;
    case Status::Touch_Monster:
      PointAtMonster();
      break;
    case Status::Touch_Skill:
      PointAtSkill();
      break;
    case Status::Boss_Appear:
      LookForBoss();
      break;
    default:
      break;
  }
}

/// Whom a hero would hit now.
static GameUnit* FindEnemyObj(GameUnit& hero) {
  if (!hero.pSkill) return nullptr;
  AttackTargets found = FindUnitTarget::FindTargetUnit(hero, hero.pSkill);
  if (found.empty() || found[0].targetList.empty()) return nullptr;
  GameUnit* first = found[0].targetList[0].get();
  // A target on the hero's own side is no enemy and gives null.
  return first && first->GENERIC() != hero.GENERIC() ? first : nullptr;
}

void QX_TutorialObject::PointAtMonster() {
  // A free main screen is needed only for the finger to appear; once it shows, it goes on
  // following the monster.
  if (!ObjectOnOff && !UICtrl::Inst->IsMainScreenFree()) return;
  TouchAttack* hero = TouchAttack::Ins.get();
  if (!hero || !MainBattle::Inst) return;
  // Stays with one monster until it dies, then looks for the next. Without one, the next update
  // tries again.
  if (!MonsterObj || MonsterObj->isDieUnit) {
    MonsterObj = FindEnemyObj(*hero);
    if (!MonsterObj) return;
  }
  // Who strikes already has chosen a target, and hears of no other.
  if (!ObjectOnOff && hero->State() != UNIT_STATE::ATTACK_ING &&
      !hero->TouchAttackCall(MonsterObj->TargetPosition, true, false, false))
    return;
  // True only when the finger has just appeared, so the battle is held and the game saved once and
  // not in each update.
  if (TouchFingerSet(true)) {
    isFirstOnTouchMonster = true;
    Hold(true);
    // The coins of the wave before have arrived: a game that is killed now loses none of them.
    SaveNowAndRank();
  }
  // Points at three quarters of the head's height: with a head.y of 2 that is 1.5 above the
  // monster's position. The last step, fingerBelow, is taken in the finger's own coordinates and
  // so has to come after the world position is set.
  Vec3 head = MonsterObj->MarkOf(&PuppetMarks::tpHead);
  TouchFinger->setWorldPosition(DropGoldUnit::GetPos(MonsterObj->TargetPosition + Vec3{head.x, head.y * 0.75f, 0}));
  TouchFinger->setPosition(TouchFinger->position() - Vec3{0, fingerBelow, 0});
}

void QX_TutorialObject::PointAtSkill() {
  GameUnit* hero = MainBattle::Inst ? MainBattle::Inst->ctrlList.GetPC(App::Enum::UnitID::BangBaDa) : nullptr;
  // The battle runs on until this hero lives, has an enemy to hit and the main screen is free.
  // ObjectOnOff ends the search once a button was found.
  if (ObjectOnOff || !hero || hero->isDieUnit || !FindEnemyObj(*hero) || !UICtrl::Inst->IsMainScreenFree()) return;
  BasePanel* screen = UICtrl::Inst->GetComponetPanel(UI_PANEL::QX_AssetPanel);
  if (!screen) return;
  for (auto& button : screen->node().findAll<QX_AssetPanelBottom_SkillBtn>(false))
    if (button->isEnable()) {
      enableBtn = button;
      TouchFingerSet(true);
      Hold(true);
      skillTarget = button->node().find<TutorialMagnetWidget>();
      // The button gets the same name that TouchFingerSet has given to SkillFinger. LeaveSkill
      // must clear both.
      if (skillTarget) skillTarget->SetMagnetName(readySkill);
      return;
    }
}

void QX_TutorialObject::LeaveSkill() {
  SkillFinger->SetMagnetName("");
  if (skillTarget) skillTarget->SetMagnetName("");
  skillTarget.reset();
  enableBtn.reset();
}

// Returns whether anything changed. The status decides which of the two fingers shows, so it has
// to be set before.
bool QX_TutorialObject::TouchFingerSet(bool on) {
  if (std::exchange(ObjectOnOff, on) == on) return false;
  TouchFinger->setActive(on && status == Status::Touch_Monster);
  SkillFinger->SetMagnetName(on && status == Status::Touch_Skill ? readySkill : "");
  TouchLabel->node().setActive(on);
  TutorialObject->setActive(on);
  BG->setActive(on);
  return true;
}

void QX_TutorialObject::LookForBoss() {
  if (!MainBattle::Inst) return;
  for (GameUnit& unit : MainBattle::Inst->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
    if (unit.Data().isBoss) {
      if (unit.TargetPosition.x >= MainBattle::Inst->BarricadePosition - bossComesNear) return;
      // While the main screen is covered, the battle is only held and the status stays, so the
      // next update tries again. Speak changes the status to Open_Popup: this search ends, and the
      // tap then goes through OpenPopup with the Value2 of the boss step.
      if (UICtrl::Inst->IsMainScreenFree())
        Speak(*SelectSeq, Status::Open_Popup, true);
      else
        Hold(true);
      return;
    }
}

// --- a tap -----------------------------------------------------------------------------------------------------------

void QX_TutorialObject::OnClickTutorialObj() {
  if (TimeControl::Secs() < LockTouchTimeContril) return;
  switch (status) {
    case Status::SpeechGuide_StopGamePlay:
    case Status::SpeechGuide:
      return TuTorialControl();
    case Status::Touch_Monster:
      if (!ObjectOnOff) return;
      // Only the first tap reports the step and lets the battle go. The step itself stays, and
      // further taps only attack, until the next wave or the end of the battle takes it away.
      if (std::exchange(isFirstOnTouchMonster, false)) {
        btnOpenPopupTutorial::sendMenuNotifi(SelectSeq);
        Hold(false);
        // From now on the finger only shows the way: taps belong to the field again, and so does the first one.
        BG->setActive(false);
        if (MonsterObj) TouchPanel::MousePress(MonsterObj->TargetPosition);
      }
      if (TouchAttack::Ins) TouchAttack::Ins->NormalAttackCall(false);
      return;
    case Status::Touch_Skill:
      // Empty until PointAtSkill has found a button, so earlier taps do nothing.
      if (!enableBtn) return;
      Hold(false);
      // The battle runs again before the skill is used, and enableBtn is emptied before the call,
      // so that a tap during it would end at the check above.
      std::exchange(enableBtn, {})->OnClick_UseSkill(false);
      return Done();
    case Status::Open_Popup:
      OpenPopup();
      // Done follows even if no panel could be opened, so a name that PanelOf does not know cannot
      // block the steps behind it.
      return Done();
    case Status::Call_Event:
      CallEvent();
      return Done();
    case Status::Popup_Close:
      return PopupCloseCall();
    case Status::Receive_Reward:
      ReceiveReward();
      return Done();
    case Status::idle:
    case Status::Boss_Appear:
      return;
  }
}

// Value2 holds a panel and, after a comma, an optional tab. Without a tab the panel opens plainly,
// except QX_TeamLevelUp, which is given its own.
void QX_TutorialObject::OpenPopup() {
  if (!SelectSeq) return;
  auto parts = PartsOf(SelectSeq->Value2);
  auto panel = PanelOf(parts[0]);
  if (!panel) return;
  TabItemList tab = parts.size() > 1 ? TabOf(parts[1]) : TabItemList::NONE;
  if (tab == TabItemList::NONE) {
    if (*panel == UI_PANEL::QX_TeamLevelUp)
      UICtrl::Inst->ShowPanel(*panel, {TabItemList::TeamLevelUp});
    else
      UICtrl::Inst->ShowPanel(*panel);
  } else if (*panel == UI_PANEL::QX_TimePanel) {
    UICtrl::Inst->ShowPanel(*panel, PanelType::Bottom, {});
  } else {
    UICtrl::Inst->ShowPanel(*panel, {tab, true});
  }
  DefeatAdvice::Opened(*SelectSeq);
}

// The first part names the event, the others are its arguments in their order. "NAME,abc,x:3"
// writes the text "abc" and then the number 3: what stands before a colon is dropped, and a part
// without a number behind its colon writes nothing.
void QX_TutorialObject::CallEvent() {
  auto parts = PartsOf(SelectSeq->Value2);
  auto kind = EventOf(parts[0]);
  if (!kind) return;
  if (parts.size() == 1) {
    GameEventSubject::SendGameEvent(*kind);
    return;
  }
  GameEvent event(*kind, true);
  for (std::size_t i = 1; i < parts.size(); i++) {
    std::size_t colon = parts[i].find(':');
    if (colon == std::string_view::npos) {
      if (!parts[i].empty()) event.Write(parts[i]);
      continue;
    }
    std::string_view digits = parts[i].substr(colon + 1);
    int number = 0;
    if (std::from_chars(digits.data(), digits.data() + digits.size(), number).ec == std::errc()) event.Write(number);
  }
  GameEventSubject::SendGameEvent(event);
}

void QX_TutorialObject::PopupCloseCall() {
  for (std::string_view name : PartsOf(SelectSeq->Value2))
    if (auto panel = PanelOf(name)) UICtrl::Inst->EndPanel(*panel);
  // Not Done(), because Begin has already reported the step.
  TuTorialControl();
}

void QX_TutorialObject::ReceiveReward() {
  std::vector<RewardItem> rewards = GiftOf(*SelectSeq);
  if (rewards.empty()) return;
  // The heading is given only when a character is among the rewards.
  bool isHero = std::ranges::count(rewards, REWARD_TYPE::CHARACTER, &RewardItem::Type);
  QX_RewardGetPanel::ViewRewardPopup(std::move(rewards), "", isHero ? "TUTORIAL_TEXT_136" : "");
}
