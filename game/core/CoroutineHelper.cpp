#include "game/core/CoroutineHelper.h"

#include "engine/templates/Templates.h"
#include "game/core/Game.h"

REGISTER_COMPONENT(CoroutineHelper);
FORGET([] { CoroutineHelper::Inst.reset(); });

void CoroutineHelper::created() {
  if (Inst)
    destroy();
  else
    Inst = this;
}
