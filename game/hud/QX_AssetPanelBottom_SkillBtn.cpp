/*
 * Runs a single skill button: whose skill it holds, what it shows, and when it fires, by a tap or
 * by itself. SetUnitData() finds the hero of the place and sets the status that update() acts on:
 * an idle button may fire by itself, a cooling one draws the rest of its cooldown. Firing only
 * sends a request and sets SkillUseAction; whether it worked comes back as an event. The buttons
 * share lastAtkTime, so a try by one holds up the others unless it is refused.
 */
#include <algorithm>

#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/battle/MainBattle.h"
#include "game/battle/units/GameUnit.h"
#include "game/battle/view/ShakeCamera.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/QX_AssetPanelBottom.h"
#include "game/quests/AchievementManager.h"
#include "game/shop/AccountShopMap.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_AssetPanelBottom_SkillBtn);

using Excel::SheetList;
using enum GameEventType;

namespace {

/// All buttons share one clock, so that skills come one after another. It runs on the game clock.
double lastAtkTime = 0, beforeTheTry = 0;
FORGET([] { lastAtkTime = beforeTheTry = 0; });

// Null if the sheet has no row for the hero's skill, so callers have to test it.
const Excel::Active* SkillOf(const Character& hero) {
  return SheetList::Inst->dic_Active->TryGetValue(hero.activeSkillID);
}

}  // namespace

void QX_AssetPanelBottom_SkillBtn::CreateBtnInit(int index, float wait, SkillBarManner of) {
  CurrentIndex = index;
  manner = of;
  // If AutoSkillTimer is 3 and the wait 0.5, more than 3.5 seconds must pass before it fires by
  // itself. Different waits keep two buttons from falling due together.
  if (SheetList::Inst) cooldownTime = SheetList::Inst->dic_CONST->AutoSkillTimer + wait;
  // The clock is everybody's: setting up one button makes all of them wait from now.
  lastAtkTime = TimeControl::CurTime, refusedAt = 0;
  ani->play("ani.idle");
}

// A hero without a Tag counts as nobody, so callers may use Tag once they have a hero.
Character* QX_AssetPanelBottom_SkillBtn::Hero() const {
  Character* hero = character && Account::Inst ? Account::Inst->characters->TryGetValue(character) : nullptr;
  return hero && hero->Tag ? hero : nullptr;
}

bool QX_AssetPanelBottom_SkillBtn::isEnable() const { return status == Status::idle && !ShakeCamera::isGrayScale(); }

// --- whose skill it is -----------------------------------------------------------------------------------------------

int QX_AssetPanelBottom_SkillBtn::HeroOfPlace() const {
  std::vector<int> team = QX_AssetPanelBottom::Team();
  // Place 4 in a team of three has nobody; the 0 it gives makes Hero() null and the button locked.
  return std::size_t(CurrentIndex) < team.size() ? team[std::size_t(CurrentIndex)] : 0;
}

// Starts afresh. SetUnitData() alone keeps the counted uses and isAway, so events that must not
// lose them call that instead.
void QX_AssetPanelBottom_SkillBtn::ChildUpdateAllInfo() {
  std::ranges::fill(SkillUserCountInWave, 0);
  isAway = false;
  UpdateShopBuffControl();
  SetUnitData();
}

void QX_AssetPanelBottom_SkillBtn::SetUnitData() {
  bool hasOthers = BattleRules::Now().ownButtons;
  node().setActive(!hasOthers);
  if (hasOthers) return;
  LB_Time->setText("");
  character = HeroOfPlace();
  Character* hero = Hero();
  if (!hero) return IconLockControl();
  // Sets every part of the button, and so comes first: ShowFallen() and ShowAway() change only
  // some of them on top. A hero both fallen and away is shown as fallen.
  ShowReady(*hero);
  bool staysFallen = MainBattle::isOnInst() && MainBattle::Inst->StaysFallen(character);
  if (staysFallen || !hero->isALiveUnit(GameManager::Mode, TimeControl::CurTime))
    ShowFallen();
  else if (isAway)
    ShowAway();
}

void QX_AssetPanelBottom_SkillBtn::ShowReady(Character& hero) {
  SkillUseAction = false;
  const Excel::Active* skill = SkillOf(hero);
  if (skill) {
    MyExtensions::SetNewImg(*Portrait, "Atlas/skill", skill->SkillIcon);
    // Handed over before isSkillCoolTime() is asked below, so that the answer can go by the
    // present skill's cooldown.
    hero.UpdateSkillCoolTIme(float(skill->Cooltime));
  }
  MyExtensions::SetNewImg(*Icon_Character, "Atlas/Portrait01/Face01", hero.Tag->PlayerSheet->CharacterIcon_m);
  Portrait->node().setActive(skill);
  Portrait->setColor(lit);
  Icon_Character->node().setActive(true);
  Icon_Character->setColor(lit);
  Icon_Lock->setActive(false);
  Guage->setColor(coolTimeColor);
  Guage->setAmount(0);
  status = hero.isSkillCoolTime() ? Status::SkillCoolTime : Status::idle;
  // Someone whose uses are spent stays idle and only gets the gauge's background;
  // OnClick_UseSkill() turns him down by the count.
  Bg_Guage->setActive(status == Status::SkillCoolTime || !CheckAvailabelUseCount());
  ShowGag(isSilence());
}

void QX_AssetPanelBottom_SkillBtn::ShowFallen() {
  // update() does nothing in this status, so the button stays as it is until an event leads to
  // SetUnitData().
  status = Status::Die;
  SkillUseAction = false;
  Bg_Guage->setActive(true);
  Guage->setColor(RevicerColor);
  Guage->setAmount(1);
  Portrait->setColor(dim);
}

/// His skill cools down meanwhile, but nobody can use it.
void QX_AssetPanelBottom_SkillBtn::ShowAway() {
  // The status stays as ShowReady() left it, which lets update() go on with the cooldown; isAway
  // keeps FireBySelf() from firing.
  Bg_Guage->setActive(true);
  Portrait->setColor(dim);
  Icon_Character->setColor(dim);
}

void QX_AssetPanelBottom_SkillBtn::IconLockControl() {
  status = Status::none;
  SkillUseAction = false;
  character = 0;
  ShowLocked();
}

// --- using it --------------------------------------------------------------------------------------------------------

bool QX_AssetPanelBottom_SkillBtn::CheckAvailabelUseCount() const {
  Character* hero = Hero();
  if (!hero) return false;
  const Excel::Active* skill = SkillOf(*hero);
  if (!skill) return true;
  int most = GameManager::Inst ? GameManager::Inst->GetSkillAvailableCount(GameManager::Mode, skill) : 1;
  int number = skill->SkillNumber;
  // Only skills numbered 1 and 2 have a count. With most at 2 they pass at 0 and 1 uses and are
  // refused at 2; any other number passes as long as the mode allows uses at all.
  return number == 1 || number == 2 ? SkillUserCountInWave[number] < most : most > 0;
}

void QX_AssetPanelBottom_SkillBtn::OnClick_UseSkill(bool isAutoSkill) {
  if (!Hero()) {
    if (!isAutoSkill) ShowToolTip(LocalizationUI::GetUiText("UI_SKILL_OF_NEXT_HERO"));
    return;
  }
  if (!CheckAvailabelUseCount())
    Bg_Guage->setActive(true);
  else if (MainBattle::isOnInst() && MainBattle::Inst->State == STAGE_STATE::BATTLE)
    CallUseSkill(!isAutoSkill);
}

void QX_AssetPanelBottom_SkillBtn::CallUseSkill(bool isTap) {
  Character* hero = Hero();
  // One request at a time: until it is answered or the button is set up anew, further taps do
  // nothing.
  if (!hero || SkillUseAction) return;
  if (isSilence()) {
    if (isTap) ShowToolTip(LocalizationUI::GetUiText("UI_ETC_438"));
    return;
  }
  if (!hero->isALiveUnit(GameManager::Mode, TimeControl::CurTime) || hero->isSkillCoolTime()) return;
  // Both are set before the event goes out. Should the answer come while it is still being sent, a
  // failure would otherwise be ignored as not asked for, or be told in the wrong way.
  SkillUseAction = true;
  wasTapped = isTap;
  GameEventSubject::SendGameEvent(PC_UNIT_USE_SKILL, character, isTap);
}

bool QX_AssetPanelBottom_SkillBtn::isSilence() const {
  GameUnit* unit = character && MainBattle::isOnInst() ? MainBattle::Inst->ctrlList.GetPC(character) : nullptr;
  return unit && unit->unit && MainBattle::Inst->IsSilenced(*unit);
}

void QX_AssetPanelBottom_SkillBtn::UpdateShopBuffControl() {
  isEnableAutoSkill = Account::Inst && Account::Inst->shops->buffGroup.UpdateShopBuffControl(ShopBuff::AUTO_SKILL);
}

// --- time ------------------------------------------------------------------------------------------------------------

void QX_AssetPanelBottom_SkillBtn::update() {
  Character* hero = Hero();
  if (!hero || !MainBattle::isOnInst()) return;
  if (status == Status::idle)
    FireBySelf();
  else if (status == Status::SkillCoolTime)
    CoolDown(*hero);
}

/// Any skill makes all buttons wait anew. The first ready one waits the least, and so comes first. Whose try is
/// refused, because he reaches nobody yet, waits alone.
void QX_AssetPanelBottom_SkillBtn::FireBySelf() {
  if (!isEnableAutoSkill || isAway || ShakeCamera::isGrayScale() || MainBattle::Inst->TimeScale() == 0) return;
  // The later of the shared time and this button's own refusal counts. At 20, with lastAtkTime 15,
  // refusedAt 18 and cooldownTime 3.5, only 2 seconds have passed, so it goes on waiting.
  if (TimeControl::CurTime - std::max(lastAtkTime, refusedAt) <= cooldownTime) return;
  // Takes the turn before trying, so that buttons updated after this one wait. The old time is
  // kept for PassTurn().
  beforeTheTry = std::exchange(lastAtkTime, TimeControl::CurTime);
  // The turn stays taken here: before the first damage, or with the level-up panel open, all
  // buttons wait another round.
  if (!MainBattle::Inst->hasDamagedSomeOne || UICtrl::Inst->IsActivePanel(UI_PANEL::QX_TeamLevelUp)) return;
  OnClick_UseSkill(true);
  // Still idle with no request under way means that the try was turned down on the spot, by spent
  // uses or silence for example. Otherwise the answering event decides.
  if (status == Status::idle && !SkillUseAction) PassTurn();
}

// A try at 20 after a skill at 15 puts lastAtkTime back to 15 and refusedAt to 20: the others may
// fire as if nothing had happened, and only this one waits.
void QX_AssetPanelBottom_SkillBtn::PassTurn() {
  refusedAt = TimeControl::CurTime;
  lastAtkTime = beforeTheTry;
}

void QX_AssetPanelBottom_SkillBtn::CoolDown(Character& hero) {
  if (!hero.isSkillCoolTime()) {
    ani->play("ani.play", true);
    return SetUnitData();
  }
  // While the battle pauses, each frame's time is handed to the hero as a pause, so that it
  // doesn't count towards his cooldown.
  if (MainBattle::Inst->OnPauseTime()) hero.AddCollTimeApplicationPause(TimeControl::CurrentDeltaTime);
  // With 3 of 12 seconds left the gauge stands at 0.25; a cooldown of no length gives 0 instead of
  // a division by zero.
  ShowRest(hero.SkillUseCoolTime > 0 ? float(hero.CoolTimeLeft()) / hero.SkillUseCoolTime : 0, hero.CoolTimeLeft());
}

void QX_AssetPanelBottom_SkillBtn::focusLost() {
  pausedAt = status == Status::SkillCoolTime ? TimeControl::CurTime : 0;
}

void QX_AssetPanelBottom_SkillBtn::focusRegained() {
  double away = TimeControl::CurTime - std::exchange(pausedAt, 0);
  Character* hero = Hero();
  // Left at 100 and back at 160, the hero is credited with 60 seconds of pause. Back at 500 it
  // would be 400, above longestPause, and nothing is added.
  if (hero && status == Status::SkillCoolTime && away > 0 && away < longestPause)
    hero->AddCollTimeApplicationPause(away);
}

// --- events ----------------------------------------------------------------------------------------------------------

std::vector<GameEventType> QX_AssetPanelBottom_SkillBtn::EventList() {
  return {UNIT_STAT_CHANGE,           UNIT_STAT_CHANGE_EQUIP_SKILL,
          UNIT_STAT_COOLTIME_CHECK,   CHARACTER_REPOSITION,
          UNIT_STAT_REVIVE,           PC_UNIT_USE_SKILL_FAIL,
          ASSETPANEL_UPDATE_SHOPBUFF, ASSETPANEL_SET_SHOPBUFF,
          PC_UNIT_USE_SKILL_SUCESS,   ASSETPANEL_STAGE,
          UNIT_STAT_DEPORT_ON,        UNIT_STAT_DEPORT_OFF,
          UNIT_STAT_SILENCE};
}

void QX_AssetPanelBottom_SkillBtn::HandleGameEvent(GameEvent& ge) {
  // These events are handled without reading whom they name, since they can concern any button.
  // The rest must pass the test of the hero below.
  switch (ge.Type()) {
    case ASSETPANEL_UPDATE_SHOPBUFF:
    case ASSETPANEL_SET_SHOPBUFF:
      return UpdateShopBuffControl();
    case ASSETPANEL_STAGE:
      SkillUseAction = false;
      return UpdateShopBuffControl();
    case UNIT_STAT_CHANGE:
    case CHARACTER_REPOSITION:
      // A bar that counts from its opening keeps its uses when the team changes; the others start
      // again from 0.
      return manner.countsFromOpening ? SetUnitData() : ChildUpdateAllInfo();
    case UNIT_STAT_CHANGE_EQUIP_SKILL:
      return SetUnitData();
    case UNIT_STAT_SILENCE:
      return ShowGag(isSilence());
    default:
      break;
  }
  // Reading takes the hero's id out of the event, so the next ReadInt() in the failure case gives
  // the reason. A button without a hero still listens to UNIT_STAT_DEPORT_OFF, because
  // UNIT_STAT_DEPORT_ON may have locked it and cleared its character.
  if (ge.ReadInt() != character && !(ge == UNIT_STAT_DEPORT_OFF && !character)) return;
  switch (ge.Type()) {
    case UNIT_STAT_COOLTIME_CHECK:
    case UNIT_STAT_REVIVE:
      return SetUnitData();
    case UNIT_STAT_DEPORT_OFF:
      isAway = false;
      return SetUnitData();
    case UNIT_STAT_DEPORT_ON:
      if (!manner.darkWhenAway) return IconLockControl();
      isAway = true;
      return SetUnitData();
    case PC_UNIT_USE_SKILL_FAIL: {
      auto why = Excel::LanguageEnum(ge.ReadInt());
      // Without a request of its own under way, the button has nothing to explain or give back.
      if (!std::exchange(SkillUseAction, false)) return;
      if (wasTapped)
        ShowToolTip(LocalizationUI::GetUiText(why));
      else
        PassTurn();
      return;
    }
    case PC_UNIT_USE_SKILL_SUCESS: {
      // Whoever taps a skill himself has fired it by hand, also while the others fire by themselves.
      bool isByHand = std::exchange(wasTapped, false) || !isEnableAutoSkill;
      if (isByHand) Account::Inst->achievement->UpdateQuestData(AchievementManager::UseCharacterSkill, 1, -1, true);
      // Uses are counted only while skills don't fire by themselves.
      if (isEnableAutoSkill) return;
      const Excel::Active* skill = Hero() ? SkillOf(*Hero()) : nullptr;
      if (skill && (skill->SkillNumber == 1 || skill->SkillNumber == 2)) SkillUserCountInWave[skill->SkillNumber]++;
      return;
    }
    default:
      return;
  }
}
