/*
 * Keeps the buff of the road going while it is shown. UpdateBuffListView decides what the panel
 * may show and switches update() on. From then on update() follows either the time of the running
 * buff or the offer with its cooldown, ends a buff that is over and asks for the next offer. A new
 * buff is announced by a hero of the party if a line fits, otherwise by the text alone. What was
 * announced is kept outside the panel, so it outlasts a reopening. A smaller component shows the
 * running buff elsewhere and can end it too.
 */
#include "game/stage/buffs/QX_AssetRandomBuffText.h"

#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/battle/MainBattle.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/stage/buffs/StageBuff.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageBuffs.h"
#include "game/ui/UICtrl.h"
#include "game/ui/menu/btnOpenPopup.h"

REGISTER_COMPONENT(QX_AssetRandomBuffText);
REGISTER_COMPONENT(QX_AssetRandomBuffTextInfo);

namespace {

constexpr int timeLayout = 13;
constexpr Color greenTop{144 / 255.f, 204 / 255.f, 80 / 255.f, 1}, greenBottom{105 / 255.f, 161 / 255.f, 54 / 255.f, 1};

constexpr double offerIsNamed = 5;  // seconds; then its picture must do

/// What was told. Each battle opens the panel anew, and nobody wants to hear the same twice.
struct Told {
  std::int64_t buffUntil = 0;  // the end of the buff that somebody announced
  const Excel::StageTimerBuff* offer = nullptr;
} told;
FORGET([] { told = {}; });

std::string Clock(std::int64_t seconds) { return TimeControl::ConvertSecToTimeTypeString(double(seconds), timeLayout); }

}  // namespace

void QX_AssetRandomBuffText::ViewBuffText() {
  if (!UICtrl::Inst) return;
  if (auto* open = UICtrl::Inst->GetComponetPanel<QX_AssetRandomBuffText>(UI_PANEL::QX_AssetRandomBuffText))
    open->UpdateBuffListView();
}

void QX_AssetRandomBuffText::OnClickButtonControl() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_ScenarioRandomBuff); }

void QX_AssetRandomBuffText::created() {
  textAnimator->play("buff_text.buff_text_idle");
  textAnimator->play("buff_info.buff_info_notused_idle");
}

// --- where it shows --------------------------------------------------------------------------------------------------

void QX_AssetRandomBuffText::InitChild(const PanelData&) {
  // While the tutorial still locks the buffs, the panel listens for the stage event and tries
  // again each time, until one try succeeds or the panel is cleared.
  if (!UpdateBuffListView()) untilShown.Open();
}
void QX_AssetRandomBuffText::ChildClearObj() { untilShown.Close(); }

void QX_AssetRandomBuffText::ASSETPANEL_STAGE(GameEvent&) {
  if (UpdateBuffListView()) untilShown.Close();
}

bool QX_AssetRandomBuffText::UpdateBuffListView() {
  const BattleRules& rules = BattleRules::Now();
  const Excel::Tutorial* step = nullptr;
  // The lock of the tutorial counts on the main stage only; other modes never get past this point
  // as locked.
  bool isLocked = rules.IsMainStage() &&
                  btnOpenPopupTutorial::FindTutorialNotifi("QX_EventPanel", step, true) == btnOpenPopupTutorial::Locked;
  infoArea->setActive(!isLocked);
  if (isLocked) {
    DisAppearText();
    return false;
  }
  if (rules.road) {
    // This opens the gate in update(). Before it, no offer is asked for and no cooldown is removed
    // by this panel.
    isUpdate = true;
    GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_SHORTCUT_POSITION_CONTROL_CALL);
  } else {
    buffButton->node().setActive(false);
    LB_RemainTime->node().setActive(false);
  }
  // UpdateBuff and Announce use the battle, its buff group and the running row without asking
  // again, so all of them have to be there first.
  bool hasBuff = MainBattle::isOnInst() && MainBattle::Inst->BuffGroupList && !MainBattle::Inst->BuffGroupList->empty();
  if (hasBuff && rules.road && MyStageBuff().Running())
    UpdateBuff();
  else
    DisAppearText();
  return true;
}

// --- the buff is announced -------------------------------------------------------------------------------------------

void QX_AssetRandomBuffText::UpdateBuff() {
  const Excel::StageTimerBuff& row = *MyStageBuff().Running();
  LB_BuffSum->setText(row.BuffEncounterSubText);
  buffBackground->setGradient(greenTop, greenBottom);
  MyExtensions::SetNewImg(*buffIcon, row);
  DisAppearText();
  std::int64_t until = TimeControl::Secs() + MyStageBuff().RemainTime();
  // The end is worked out anew from the clock and the time left, so the same buff may come out a
  // second apart: 1000 and then 1001 is no news, 1000 and then 1600 is another buff. The new end
  // is stored in either case.
  if (std::abs(std::exchange(told.buffUntil, until) - until) > 1) Announce();
}

// Picks one line at random among those that speak of a stat in the running buff group and belong
// to a hero who is in the party. Lines with a CharID of -1 belong to nobody and are left out.
void QX_AssetRandomBuffText::Announce() {
  std::vector<int> party = MainBattle::Inst->CreateUnitList();
  std::vector<const Excel::BuffEncounterPreset*> lines;
  for (auto& line : Excel::SheetList::Inst->dic_BuffEncounterPreset->Values()) {
    bool fits = line.BuffType == 1 && std::ranges::any_of(*MainBattle::Inst->BuffGroupList,
                                                          [&](auto* row) { return row->BuffType == line.BuffStat; });
    if (fits && line.CharID != -1 && std::ranges::count(party, line.CharID)) lines.push_back(&line);
  }
  if (lines.empty()) return textAnimator->setTrigger("TextAppear");
  const auto& line = *lines[std::size_t(world().random().battle.range(0, int(lines.size())))];
  heroPicture->setPicture(line.BuffEncounterImgPath);
  LB_Main->setText(line.BuffEncounterMainText);
  LB_Sub->setText(MyStageBuff().Running()->BuffEncounterSubText);
  // The text comes when the hero has left again; the next battle, with which all begins anew, does not repeat it.
  isTextDue = true;
  // The marks keep their callbacks from one announcement to the next, so all are emptied before
  // the one for Idle is set. Idle may be entered more than once; isTextDue lets only the first
  // time bring the text.
  for (auto& mark : textAnimator->marks()) {
    mark.entered = nullptr;
    if (mark.name == "Idle")
      mark.entered = [this](const std::string&) {
        if (std::exchange(isTextDue, false)) textAnimator->setTrigger("TextAppear");
      };
  }
  textAnimator->setTrigger("AppearBuff");
  isBuffOn = true;
}

void QX_AssetRandomBuffText::DisAppearText() {
  if (!std::exchange(isBuffOn, false)) return;
  textAnimator->setTrigger("TextDisAppear");
  // A TextAppear that the animator has not yet used up would otherwise bring the text back after
  // it has gone.
  textAnimator->resetTrigger("TextAppear");
}

// --- time passes -----------------------------------------------------------------------------------------------------

void QX_AssetRandomBuffText::update() {
  if (!isUpdate || !Account::isSetInst()) return;
  StageBuff& buffs = MyStageBuff();
  bool isRunning = buffs.HasRun() && buffs.RemainTime() > 0;
  buffButton->node().setActive(!isRunning);
  LB_RemainTime->node().setActive(isRunning);
  if (isRunning) {
    LB_Desc->node().setActive(false);
    // The seconds are part of what is compared, so the label is written once a second and not each
    // frame.
    if (!IsNew({LB_RemainTime.get(), buffs.RemainTime(), buffs.Running()})) return;
    LB_RemainTime->setText(Clock(buffs.RemainTime()));
    if (auto* row = buffs.Running()) MyExtensions::SetNewImg(*remainIcon, *row);
    return;
  }
  // The old buff has to be ended before the next offer is asked for below.
  if (buffs.EndWhenOver()) DisAppearText();
  const Excel::StageTimerBuff* offer = nullptr;
  if (!buffs.SetNextNewBuff(offer)) return LB_Desc->node().setActive(false);
  bool isCooling = buffs.IsCooling() && buffs.CoolTime() > 0;
  // A cooldown whose time is used up is still marked as cooling. The mark is removed here, and
  // this same frame already shows the offer as ready.
  if (buffs.IsCooling() && !isCooling) buffs.RemoveCoolTime();
  coolShadow->node().setActive(isCooling);
  LB_CoolTime->node().setActive(isCooling);
  LB_Enable->node().setActive(!isCooling);
  // Forgetting the offer while it cools makes it count as new once it is ready, even if it is the
  // same row, and its name then shows for five seconds. A panel opened later finds the offer
  // already told and shows the button without the name.
  if (isCooling)
    told.offer = nullptr;
  else if (std::exchange(told.offer, offer) != offer)
    nameUntil = TimeControl::CurTime + offerIsNamed;
  LB_Desc->node().setActive(!isCooling && TimeControl::CurTime < nameUntil);
  buffButton->setEnabled(!isCooling);
  // A ready offer is compared with 0 seconds, so its picture and text are written once; a cooling
  // one is written each second.
  if (!IsNew({isCooling ? LB_CoolTime.get() : LB_Desc.get(), isCooling ? buffs.CoolTime() : 0, offer})) return;
  MyExtensions::SetNewImg(*buttonIcon, *offer);
  if (isCooling) {
    LB_CoolTime->setText(Clock(buffs.CoolTime()));
    // The shadow shrinks with the time left: 30 seconds of 120 cover 0.25 of the button. The lower
    // bound of 1 keeps a row without a cooldown from dividing by zero.
    coolShadow->setAmount(float(buffs.CoolTime()) / float(std::max(1, offer->BuffEncounterCoolTime)));
  } else {
    LB_Desc->setText(offer->BuffEncounterSubText);
  }
}

// --- in other modes --------------------------------------------------------------------------------------------------

void QX_AssetRandomBuffTextInfo::enabled() {
  // Hidden first, so that it stays hidden without an account or a running buff. Name and picture
  // are set only here; update() writes nothing but the time.
  infoObj->setActive(false);
  const Excel::StageTimerBuff* row = Account::isSetInst() ? MyStageBuff().Running() : nullptr;
  if (!row) return;
  LB_Name->setText(row->BuffEncounterSubText);
  MyExtensions::SetNewImg(*icon, *row);
  infoObj->setActive(true);
}

void QX_AssetRandomBuffTextInfo::update() {
  if (!Account::isSetInst() || !MyStageBuff().HasRun()) return;
  // Asking also ends the buff, so it runs out on these screens as well, without the panel of the
  // main screen.
  if (MyStageBuff().EndWhenOver())
    infoObj->setActive(false);
  else
    LB_Time->setText(Clock(MyStageBuff().RemainTime()));
}
