/*
 * Shows a hero as a small portrait with grade, skill, health and a badge, and holds the gauge
 * arithmetic that the big figure uses too. SetPcUnit stores who is shown and RefreshUI rebuilds
 * everything from the account; ShowBadge, its last step, also runs alone when the team list
 * changes. Health is set directly on a refresh and grows through update only after
 * PlayHpGaugeMove.
 */
#include "game/infinity/screens/QX_InfinityDGTeamSetting_tem.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/Rgb.h"

REGISTER_COMPONENT(QX_InfinityDGTeamSetting_tem);

using Excel::SheetList;

namespace {

constexpr Color selectColor = Rgb(107, 255, 121), iconEnableColor = Rgb(57, 75, 110),
                iconDisAbleColor = Rgb(72, 72, 72);

}  // namespace

void GrowingGauge::Move(float start, float end) {
  from = std::max(start, 0.f), to = std::min(end, 1.f);
  if (to < from) from = to;
}

bool GrowingGauge::Advance(float time) {
  if (from == to) return false;
  // Landing exactly on the end value is what makes the comparison above stop the gauge. The step
  // that reaches the end still returns true, so the final value gets drawn. At a speed of 1.5,
  // going from 0 to 1 takes two thirds of a second.
  from = std::min(from + time * speed, to);
  return true;
}

void QX_InfinityDGTeamSetting_tem::SetPcUnit(int unitID, bool enableBtn, Team team) {
  _unitID = unitID;
  _enableBtn = enableBtn;
  // The list is shared, not copied: ShowBadge sees later changes to the team without another
  // SetPcUnit.
  _createUnits = std::move(team);
  RefreshUI();
}

void QX_InfinityDGTeamSetting_tem::RefreshUI() {
  SelectRectObject->setActive(false);
  OverBgSprite->node().setActive(false);
  Character* hero = Account::isSetInst() ? Account::Inst->characters->TryGetValue(_unitID) : nullptr;
  const Excel::Character* row = hero ? hero->PlayerSheet() : nullptr;
  for (Node* part : {&iconSprite->node(), &NumLabel->node(), &Bg_Quality->node(), &SkillSprite->node(),
                     HpFrontSprite.get(), HpBackSprite.get()})
    part->setActive(row);
  button->setEnabled(row && _enableBtn);
  PartyCheck->setColor(row ? iconEnableColor : iconDisAbleColor);
  // No hero, or one without a table row, leaves an empty slot that cannot be pressed.
  if (!row) return Icon_Select->node().setActive(false);

  MyExtensions::SetNewImg(*iconSprite, "Atlas/Portrait01/Face01", row->CharacterIcon_m);
  iconSprite->setGrey(false);
  MyExtensions::AttackTypeToRingColor(*Bg_Quality, row->AttackType);
  NumLabel->setText(std::to_string(hero->Grade()));
  auto* skill = SheetList::Inst->dic_Active->TryGetValue(hero->activeSkillID);
  SkillSprite->node().setActive(skill);
  if (skill) MyExtensions::SetNewImg(*SkillSprite, "Atlas/skill", skill->SkillIcon);
  // Show also ends a growth that is still running.
  hp.Show(Account::Inst->InfinityDG->HpRate(_unitID));
  HpFrontSprite->setScale({hp.Now(), 1, 1});
  ShowBadge();
}

void QX_InfinityDGTeamSetting_tem::ShowBadge() {
  if (!Account::isSetInst() || !Account::Inst->characters->ContainsKey(_unitID)) return;
  bool isDead = !Account::Inst->InfinityDG->IsAlive(_unitID),
       isPicked = _createUnits && std::ranges::count(*_createUnits, _unitID);
  iconSprite->setGrey(isDead);
  // Only switches the blind on and the button off; it takes RefreshUI to undo either, for instance
  // after a revival.
  if (isDead) OverBgSprite->node().setActive(true), button->setEnabled(false);
  Icon_Select->node().setActive(isPicked || isDead);
  // Being picked goes before being dead: a dead hero who is still in the team keeps the team's
  // picture, though his portrait is grey.
  Icon_Select->setPicture(isPicked ? "Icon_TopMain_Weapon01" : "Icon_TopMain_Block");
  Icon_Select->setColor(isPicked ? selectColor : Color::white());
}

void QX_InfinityDGTeamSetting_tem::PlayHpGaugeMove(float start, float end) {
  HpFrontSprite->setActive(true), HpBackSprite->setActive(true);
  hp.Move(start, end);
  HpFrontSprite->setScale({hp.Now(), 1, 1});
}

void QX_InfinityDGTeamSetting_tem::update() {
  if (hp.Advance(TimeControl::CurrentDeltaTime)) HpFrontSprite->setScale({hp.Now(), 1, 1});
}

void QX_InfinityDGTeamSetting_tem::SetButtonCallback(std::function<void(int)> callback) {
  // Overrides what RefreshUI has decided, even for a dead hero, so it has to be called after
  // SetPcUnit.
  button->setEnabled(true);
  _buttonCallback = std::move(callback);
}

void QX_InfinityDGTeamSetting_tem::OnClick() {
  // The event goes out for the living only, whereas the callback is told of a dead hero too.
  if (Account::isSetInst() && Account::Inst->InfinityDG->IsAlive(_unitID))
    GameEventSubject::SendGameEvent(GameEventType::CHARACTER_SELECT_BOTTOM_LIST, _unitID);
  if (_buttonCallback) _buttonCallback(_unitID);
}
