#include "game/core/ManySounds.h"

#include "engine/sound/Sound.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

namespace {

constexpr size_t atOnce = 8;
constexpr double asOne = 0.05;       // seconds within which an ear hears two of a kind as one, only louder
constexpr float givesWayIn = 0.03f;  // seconds

struct Heard {
  Ref<engine::SoundSource> source;
  double begun;
};
std::vector<Heard> heard;
FORGET([] { heard.clear(); });

/// An idle one, a new one, or the one that has played for the longest time.
Heard& FreeOne(GameManager& app) {
  auto idle = std::ranges::find_if(heard, [](const Heard& one) { return !one.source->playing(); });
  if (idle != heard.end()) return *idle;
  if (heard.size() == atOnce) return *std::ranges::min_element(heard, {}, &Heard::begun);
  auto& source = app.node().add<engine::SoundSource>();
  source.setFade(givesWayIn);
  return heard.emplace_back(source, 0);
}

}  // namespace

void ManySounds::Play(const engine::ClipPtr& clip, float pitch, float side, float volume) {
  if (!clip || !GameManager::Inst || !Excel::SheetList::Inst) return;
  const double now = Game::World().time().real;
  std::erase_if(heard, [](const Heard& one) { return !one.source; });
  auto isAnother = [&](const Heard& one) { return one.source->clip() == clip && now - one.begun < asOne; };
  if (std::ranges::any_of(heard, isAnother)) return;
  Heard& one = FreeOne(*GameManager::Inst);
  one.begun = now;
  engine::SoundSource& source = *one.source;
  source.setClip(clip);
  source.setPan(side);
  source.setPitch(pitch);
  source.setVolume(volume * Excel::SheetList::Inst->dic_CONST->EffectVolume);
  source.play();
}
