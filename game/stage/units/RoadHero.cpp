/*
 * Shows at once what the player changes about a hero, and leads the hero into the raid gate.
 * RAID_ENTER_STAGING drives the way there: 0 puts him at his waiting place, 2 sets his state, goal
 * and delay. From then on GoesToGate() moves him frame by frame from SpawnMove to the goal, then
 * reports with a 5 and hands him to the battle for removal.
 */
#include "game/stage/units/RoadHero.h"

#include <cmath>

#include "game/battle/MainBattle.h"
#include "game/battle/party/AppUnitPc.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/ui/ParticleLifeCycle.h"

void RoadHero::Listen(bool isOn) { isOn ? hears.Open() : hears.Close(); }

void RoadHero::Reset() { LastAttachment.reset(); }

bool RoadHero::IsHe(int id) const { return hero.GENERIC() == UNIT_GENERIC::PC_UNIT && hero.Data().Idx() == id; }

// --- what the player changes -----------------------------------------------------------------------------------------

void RoadHero::CHARACTER_UPDATE_LEVELUP(GameEvent& ge) {
  // While LastAttachment holds a light, a further level starts no second one.
  if (!IsHe(ge.ReadInt()) || LastAttachment || !BattleQueues::IsSeen()) return;
  Node* light =
      Resource::LoadResource("Effects/Common/eff_Char_Lvup", ResourceState::PoolObject, &hero.manager->node());
  LastAttachment = light ? light->get<ParticleLifeCycle>() : nullptr;
  if (!LastAttachment) return;
  light->setPosition(hero.TargetPosition);
  // The light may outlast the hero, and this object lives inside him. So the Ref is tested before
  // anything of `this` is touched.
  LastAttachment->OnEndEvent = [this, alive = Ref<AppUnitPc>(hero)] {
    if (alive) LastAttachment.reset();
  };
}

void RoadHero::GAMEINFO_EQUIP_WEAPON(GameEvent& ge) {
  int weapon = ge.ReadInt();
  if (IsHe(ge.ReadInt())) hero.EquipWeapon(weapon);
}

void RoadHero::COSTUME_IS_SET(GameEvent& ge) {
  if (IsHe(ge.ReadInt())) hero.setUnitSkinData();
}

// --- into the raid ---------------------------------------------------------------------------------------------------

void RoadHero::RaidEnterStaging(GameEvent& ge) {
  constexpr int gateOpens = 0, touchHeroLeaves = 2;
  switch (ge.ReadInt()) {
    case gateOpens:
      return WaitAtTheGate();
    case touchHeroLeaves:
      hero.SetState(UNIT_STATE::RAID_ENTER);
      destination = {hero.manager->cameraPosition.x + hero.manager->cameraWidth * 0.6f, -3, 0};
      // Each hero draws his own wait of 0.2 to 1.2 seconds, so that they don't all set off in the
      // same frame.
      delay = float(MyExtensions::Next(BaseUnit::RandonSeed(), 0.2, 1.2));
      t = 0.1f;
      return;
    default:
      return;
  }
}

/// At his place in the party. Those who have none come from beyond the edge of the view.
void RoadHero::WaitAtTheGate() {
  if (hero.Data().charType != UNIT_TYPE::Normal) return;
  hero.SkillEnd();
  hero.ClearCurrentSkill();
  hero.SetAni(UNIT_ANI::IDLE);
  std::vector<int> party = hero.manager->CreateUnitList();
  if (std::ranges::find(party, hero.Data().Idx()) != party.end()) {
    hero.Spawn();
    hero.SpawnMove.x -= waitsAside;
  } else {
    const MainBattle& battle = *hero.manager;
    hero.SpawnMove = {battle.cameraPosition.x - battle.cameraWidth - 2 - waitsAside,
                      float(MyExtensions::Next(BaseUnit::RandonSeed(), -4, -1.5)), 0};
  }
  hero.SetPosition(hero.SpawnMove);
}

bool RoadHero::GoesToGate() {
  if (hero.State() != UNIT_STATE::RAID_ENTER) return false;
  // The wait counts down in TimeControl's time, the run below in the hero's own steps.
  if ((delay -= TimeControl::CurrentDeltaTime) > 0) return true;
  hero.SetAni(UNIT_ANI::RUN);
  t += hero.StepSeconds();
  // The share of the way grows faster and faster: 0.02 at t = 0.1, 0.36 at t = 1, and from about t
  // = 1.9 on the cap of 1, which keeps him from running past the goal.
  float way = std::min(0.6f * (0.3f * t + 0.3f * t * t), 1.f);
  hero.SetPosition(hero.SpawnMove + (destination - hero.SpawnMove) * way);
  Vec3 left = destination - hero.MainTF().position();
  if (std::hypot(left.x, left.y) >= 1) return true;
  GameEventSubject::SendGameEvent(GameEventType::RAID_ENTER_STAGING, 5);
  hero.manager->addDelUnit(hero);
  // Still true on arrival: he has just been given up for removal and must not go on to an ordinary
  // action.
  return true;
}
