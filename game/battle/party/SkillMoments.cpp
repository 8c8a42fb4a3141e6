/*
 * Keeps a list of the units that are firing a skill, at most one moment for each, as a component
 * of the battle's node. Begin adds a moment and darkens and slows the field if asked to; End takes
 * it out and undoes that, and update does so for those whose unit or clip gave out. The speed
 * belongs to all moments together, so it goes back only when none that darkens is left.
 */
#include "game/battle/party/SkillMoments.h"

#include <algorithm>

#include "game/battle/MainBattle.h"
#include "game/battle/units/GameUnit.h"
#include "game/battle/view/ShakeCamera.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

constexpr auto darkness = GameEventType::PC_UNIT_USE_SKILL_DARK_APPEAR;

SkillMoments& SkillMoments::Of(MainBattle& battle) {
  SkillMoments* known = battle.node().get<SkillMoments>();
  return known ? *known : battle.node().add<SkillMoments>();
}

void SkillMoments::Begin(GameUnit& unit, int name, bool darkens, std::function<void()> over) {
  // An older moment of the same unit ends first, with its `over`, and may give the speed back
  // before it is read below.
  End(unit);
  MainBattle& battle = *unit.manager;
  // While another moment darkens, TimeScale would give the slowed speed, so the value from before
  // is kept.
  if (!Darken()) usualSpeed = battle.TimeScale();
  moments.push_back(
      {unit, unit.aniMgr, unit.aniMgr ? unit.aniMgr->current() : nullptr, name, darkens, std::move(over)});
  if (BattleQueues::IsSeen()) {
    Resource::LoadAudioClip(SoundEnum::UI_SKILL_USE, false);
    if (Node* rays = ShakeCamera::CreateNewEffect("Effects/Common/eff_skill_start", battle.node(), 0))
      rays->setPosition(unit.TargetPosition);
  }
  if (!darkens) return;
  battle.SetSkillSpeed(Excel::SheetList::Inst->dic_CONST->game_speed);
  // Whoever fires is exempt from the slow motion: a usual speed of 2 stays 2, one of 0.5 becomes
  // 1.
  unit.SetTimeScale(std::max(usualSpeed, 1.f));
  GameEventSubject::SendGameEvent(darkness, true, name);
}

bool SkillMoments::Has(const GameUnit& unit) const {
  return std::ranges::any_of(moments, [&](auto& moment) { return moment.unit == &unit; });
}

bool SkillMoments::Darken() const {
  return std::ranges::any_of(moments, [](auto& moment) { return moment.darkens; });
}

bool SkillMoments::End(GameUnit& unit) {
  auto found = std::ranges::find_if(moments, [&](auto& moment) { return moment.unit == &unit; });
  if (found == moments.end()) return false;
  End(std::size_t(found - moments.begin()));
  return true;
}

// Needed when a skill goes on in another clip; otherwise update takes the change of clip for the
// end.
void SkillMoments::GoOn(GameUnit& unit) {
  for (Moment& moment : moments)
    if (moment.unit == &unit && moment.puppet) moment.clip = moment.puppet->current();
}

/// Whoever hears of it may begin or end others.
void SkillMoments::End(std::size_t index) {
  // Moved out and erased before anybody is told: a listener that changes the list would leave a
  // reference into it dangling.
  Moment moment = std::move(moments[index]);
  moments.erase(moments.begin() + std::ptrdiff_t(index));
  if (moment.unit) {
    moment.unit->ResetDialogue();
    moment.unit->ResetCustomTimeScale();
  }
  if (moment.darkens) {
    GameEventSubject::SendGameEvent(darkness, false, moment.name);
    // Asked after the event, so a dark moment that a listener has just begun keeps the field slow.
    if (auto* battle = node().get<MainBattle>(); battle && !Darken()) battle->SetSkillSpeed({});
  }
  if (moment.over) moment.over();
}

void SkillMoments::update() {
  for (std::size_t i = 0; i < moments.size();) {
    const Moment& moment = moments[i];
    bool goesOn = moment.unit && !moment.unit->isDieUnit && !moment.unit->unit->Buffs.isStun;
    // A moment that began without a clip lasts until End is called or the unit is gone, dead or
    // stunned.
    if (goesOn && moment.clip)
      goesOn = moment.puppet && moment.puppet->current() == moment.clip && !moment.clip->over();
    if (goesOn)
      i++;
    else
      End(i);
  }
}

void SkillMoments::Speak(GameUnit& unit, const Excel::Active& skill) {
  std::vector<std::string> lines;
  for (const LocalizeString& line : skill.SkillActiveComment)
    if (std::string text = line; !text.empty()) lines.push_back(std::move(text));
  // Leaves before ResetDialogue, so a skill without lines does not cut off what the unit is
  // saying.
  if (lines.empty()) return;
  unit.ResetDialogue();
  unit.ShowDialogue(lines[std::size_t(unit.world().random().looks.range(0, int(lines.size())))]);
}
