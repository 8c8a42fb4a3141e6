#include "game/battle/view/FieldSounds.h"

#include "engine/draw/Camera.h"
#include "engine/sound/Sound.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

namespace {

constexpr size_t atOnce = 8;
constexpr double together = 0.05;  // seconds within which an ear hears two of a kind as one, only louder
constexpr float aside = 0.5f;      // how far to a side the edge of the screen lies
constexpr float apart = 0.06f;     // how much higher or lower one sounds than another
constexpr float fade = 0.03f;      // of one that gives way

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
  source.setFade(fade);
  return heard.emplace_back(source, 0);
}

}  // namespace

void FieldSounds::Play(const engine::ClipPtr& clip, Vec3 at) {
  if (!clip || !GameManager::Inst) return;
  auto& world = Game::World();
  const double now = world.time().real;
  std::erase_if(heard, [](const Heard& one) { return !one.source; });
  if (std::ranges::any_of(heard,
                          [&](const Heard& one) { return one.source->clip() == clip && now - one.begun < together; }))
    return;
  Heard& one = FreeOne(*GameManager::Inst);
  one.begun = now;
  const auto view = world.part<engine::Cameras>().lens(engine::View::battle);
  engine::SoundSource& source = *one.source;
  source.setClip(clip);
  source.setPan(std::clamp((at.x - view.centre.x) / view.halfWidth(), -1.f, 1.f) * aside);
  source.setPitch(1 + world.random().looks.range(-apart, apart));
  source.setVolume(Excel::SheetList::Inst->dic_CONST->EffectVolume * GameManager::VolumeControl);
  source.play();
}
