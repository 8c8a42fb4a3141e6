#include "game/ui/QX_StageFadeOut.h"

#include "game/core/CoroutineHelper.h"
#include "game/core/GameEventSubject.h"

namespace {
RoutineHandle sliding;
int result;
Routine slide(GameEventType start, GameEventType end) {
  co_await nextFrame();
  GameEventSubject::SendGameEvent(start, result);
  GameEventSubject::SendGameEvent(end, result);
}
}  // namespace

void QX_StageFadeOut::CoverScreen(int SendResult, GameEventType start, GameEventType End) {
  result = SendResult;
  if (!sliding && CoroutineHelper::Inst) sliding = CoroutineHelper::Inst->start(slide(start, End));
}
