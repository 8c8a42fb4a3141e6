/*
 * Reads the living boss's clock at each update and draws it as an icon with a bar that shrinks
 * with the wait. Without a known next skill or a running clock the content is hidden.
 */
#include "game/raid/battle/boss/RaidBossSkillBar.h"

#include <algorithm>
#include <cmath>

#include "game/core/MyExtensions.h"
#include "game/raid/battle/boss/RaidBoss.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(RaidBossSkillBar);

void RaidBossSkillBar::update() {
  const RaidBoss* boss = RaidBoss::Inst && !RaidBoss::Inst->isDieUnit ? RaidBoss::Inst.get() : nullptr;
  const Excel::Active* next = boss ? Excel::SheetList::Inst->dic_Active->TryGetValue(boss->NextSkill()) : nullptr;
  bool shows = next && boss->IsClockRunning() && boss->FullTime() > 0;
  content->setActive(shows);
  if (!shows) return;
  MyExtensions::SetNewImg(*nextSkillIcon, "Atlas/skill", next->SkillIcon);
  float share = std::clamp(boss->TimeToSkill() / boss->FullTime(), 0.f, 1.f);
  // Rounded up: 3 of 5 seconds on a back 201 wide gives 121.
  slideBar->setSize({std::ceil(share * slideBack->width()), slideBar->height()});
  slideBar->node().setActive(share > 0);
}
