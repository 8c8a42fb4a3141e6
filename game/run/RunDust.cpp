/*
 * Keeps one pooled dust effect at the runner's node: loaded on his first visible running frame,
 * afterwards only switched on and off.
 */
#include "game/run/RunDust.h"

#include "game/battle/BattleQueues.h"
#include "game/battle/units/GameUnit.h"
#include "game/core/Resource.h"

void RunDust::Step(GameUnit& runner) {
  bool runs = runner.aniNow == UNIT_ANI::RUN && BattleQueues::IsSeen();
  if (runs && !dust)
    dust = Resource::LoadResource("Effects/Common/eff_run_dust", ResourceState::PoolObject, &runner.node());
  if (dust && dust->activeSelf() != runs) dust->setActive(runs);
}

void RunDust::Release() {
  // Destroyed only when Release answers false.
  if (dust && !Resource::Release(dust.get())) dust->destroy();
  dust.reset();
}
