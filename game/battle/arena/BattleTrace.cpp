/*
 * Keeps a list of text lines stamped with the frame number and hands it over when tracing stops.
 * While tracing is on, one handler listens to event kinds 0 to 199, so what goes over the bus
 * lands in the same list, in order, as what units tell.
 */
#include "game/battle/arena/BattleTrace.h"

#include "game/battle/units/BaseUnit.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"

namespace {

std::vector<std::string> lines;
FORGET([] {
  BattleTrace::on = false;
  lines.clear();
});

void Hear(GameEvent& ge) { BattleTrace::Tell(nullptr, fmt::format("event {}", int(ge.Type()))); }

template <class F>
void forEachKind(F&& call) {
  constexpr int last = 200;
  for (int kind = 0; kind < last; kind++) call(GameEventType(kind), GameEventSubject::EventCaller(&Hear));
}

}  // namespace

void BattleTrace::Tell(const BaseUnit* unit, std::string what) {
  std::uint64_t frame = Game::World().time().frame;
  lines.push_back(unit ? fmt::format("{} {} {}", frame, unit->node().name(), what) : fmt::format("{} {}", frame, what));
}

void BattleTrace::Start() {
  Stop();
  on = true;
  forEachKind(&GameEventSubject::RegisterHandler);
}

std::vector<std::string> BattleTrace::Stop() {
  // Handlers are removed only if tracing was on, so Start can call this first without condition.
  if (std::exchange(on, false)) forEachKind(&GameEventSubject::UnregisterHandler);
  return std::exchange(lines, {});
}
