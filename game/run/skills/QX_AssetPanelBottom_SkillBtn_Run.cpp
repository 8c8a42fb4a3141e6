/*
 * Shows one skill place of the run battle and passes taps on to it. Each frame, update takes a
 * snapshot of the place and compares it with the one drawn last, and Draw then redraws the parts
 * that differ. A tap works from that drawn snapshot: an empty place goes to FillPlace, a filled
 * one to the battle's skills.
 */
#include "game/run/skills/QX_AssetPanelBottom_SkillBtn_Run.h"

#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/season2/Season2Skills.h"
#include "game/characters/details/season2/SkillSheet.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/run/MainBattle_Run.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"
#include "game/ui/lists/TabItemList.h"

REGISTER_COMPONENT(QX_AssetPanelBottom_SkillBtn_Run);

using Status = RunSkills::Status;

namespace {

// Null when there is no battle or when it is of another kind. Then update shows an empty place,
// and a tap does nothing.
MainBattle_Run* Battle() {
  return MainBattle::isOnInst() ? dynamic_cast<MainBattle_Run*>(MainBattle::Inst.get()) : nullptr;
}

}  // namespace

void QX_AssetPanelBottom_SkillBtn_Run::ChildUpdateAllInfo() {
  node().setActive(BattleRules::Now().ownButtons);
  // Forces a full draw in the next update, even if the place equals the one drawn before.
  isFresh = true;
  wasSilent = false;
  ani->play("ani.idle");
}

/// Only what has changed is drawn: in most frames nothing, or the ring of a skill that rests.
void QX_AssetPanelBottom_SkillBtn_Run::update() {
  MainBattle_Run* battle = Battle();
  RunSkills::Place now = battle ? battle->skills.Look(CurrentIndex) : RunSkills::Place();
  // The comparison covers the seconds left too, so a resting skill is drawn again whenever they
  // change.
  if (isFresh || now != shown) Draw(now);
  // ShowGag is called at a change, not in each frame. An empty place does not count as silent.
  if (bool silent = now.skill && RunSkills::IsSilent(); silent != wasSilent) ShowGag(wasSilent = silent);
}

void QX_AssetPanelBottom_SkillBtn_Run::Draw(const RunSkills::Place& now) {
  const RunSkills::Place before = std::exchange(shown, now);
  // The exchange stands left of || so that the flag is cleared whichever way the comparison of
  // skills goes.
  bool isOther = std::exchange(isFresh, false) || before.skill != now.skill;
  if (isOther) now.skill ? ShowSkill(*now.skill) : ShowLocked();
  // Clips belong to a change within the same skill. Another skill in the place is no use of it,
  // even if it is resting.
  if (!isOther && now.status != before.status) {
    if (now.status == Status::SkillCoolTime) ani->play("ani.fire", true);
    if (before.status == Status::SkillCoolTime) ani->play("ani.play", true);
  }
  bool isDead = now.status == Status::Die, rests = now.status == Status::SkillCoolTime;
  if (isOther || now.status != before.status) {
    Bg_Guage->setActive(isDead || rests);
    bg->setColor(isDead ? dieBgColor : originBgColor);
    Guage->setColor(isDead ? RevicerColor : coolTimeColor);
    Guage->setAmount(isDead ? 1 : 0);
    LB_Time->setText("");
    // While he is silenced the portrait keeps its present colour.
    if (!wasSilent) Portrait->setColor(isDead ? dim : lit);
  }
  // Look gives a resting skill a whole of at least its rest, so this never divides by zero. 3 of
  // 12 seconds give 0.25.
  if (rests) ShowRest(now.rest / now.whole, now.rest);
  ShowCount(now);
}

void QX_AssetPanelBottom_SkillBtn_Run::ShowSkill(const Excel::Active& skill) {
  constexpr int worksByItself = 2;
  auto& hero = (*Excel::SheetList::Inst->dic_Character)[Excel::CharacterDic::TouchAttackIdx];
  MyExtensions::SetNewImg(*Portrait, "Atlas/skill", skill.SkillIcon);
  MyExtensions::SetNewImg(*Icon_Character, "Atlas/Portrait01/Face01", hero.CharacterIcon_m);
  SkillSheet::ShowRank(*GradeIcon, skill.Grade);
  Portrait->node().setActive(true);
  Icon_Character->node().setActive(true);
  Icon_Lock->setActive(false);
  TypeMarkActive->setActive(skill.SkillActivePasiveType != worksByItself);
  TypeMarkPassive->setActive(skill.SkillActivePasiveType == worksByItself);
}

void QX_AssetPanelBottom_SkillBtn_Run::ShowCount(const RunSkills::Place& now) {
  if (!now.skill) {
    GradeIcon->node().setActive(false);
    TypeMarkActive->setActive(false);
    TypeMarkPassive->setActive(false);
  }
  // With 3 of 10 the gauge stands at 0.3 and the label reads 3/10. If an HP share is awaited as
  // well, its percentage is written last and replaces the count.
  bool counts = now.needed > 0, waits = now.status == Status::Condition && now.share > 0;
  conditionGuageObj->setActive(counts);
  LB_RemainCount->node().setActive(counts || waits);
  if (counts) conditionGuage->setAmount(float(now.count) / float(now.needed));
  if (counts) LB_RemainCount->setText(fmt::format("{}/{}", now.count, now.needed));
  if (waits) LB_RemainCount->setText(FormatText("{0:P0}", now.share));
}

/// An empty one leads to the page where he takes skills along, unless he has taken all that he knows.
void QX_AssetPanelBottom_SkillBtn_Run::FillPlace() {
  const Character* hero = Account::Inst->characters->TryGetValue(Excel::CharacterDic::TouchAttackIdx);
  if (hero && Season2Skills::IsOneAtHome(*hero))
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_GameInfoPanel, {TabItemList::Upgrade_Character, true});
  else
    ShowToolTip(LocalizationUI::GetUiText("RUN_SKILLS_COME_WITH_CARDS"));
}

void QX_AssetPanelBottom_SkillBtn_Run::OnClick_UseSkill() {
  MainBattle_Run* battle = Battle();
  if (!battle) return;
  if (!shown.skill) return FillPlace();
  // Asked here to tell the player the reason, since RunSkills::Ask drops a silenced skill without
  // a word.
  if (RunSkills::IsSilent()) return ShowToolTip(LocalizationUI::GetUiText("UI_ETC_438"));
  battle->skills.Tap(CurrentIndex);
}
