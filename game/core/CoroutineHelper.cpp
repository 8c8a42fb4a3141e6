#include "game/core/CoroutineHelper.h"

#include "engine/templates/Templates.h"

REGISTER_COMPONENT(CoroutineHelper);

void CoroutineHelper::created() {
  if (Inst) destroy();
  else Inst = this;
}
