/*
 * Works out where the named bones of a puppet stand and how long its clips last, once for each
 * PuppetData. Of keys the results by the address of the data and calls read on the first request;
 * the reference it hands out survives later insertions, but not the clearing of the map.
 */
#include <unordered_map>

#include "game/battle/units/GameUnit.h"
#include "game/core/Game.h"

namespace {

std::unordered_map<const engine::PuppetData*, PuppetMarks> known;
FORGET([] { known.clear(); });

PuppetMarks read(const engine::PuppetData& data) {
  std::vector<engine::Transform> places;
  for (auto& bone : data.bones) {
    auto place = engine::Transform::of({bone.at.x, bone.at.y, 0}, bone.turn, {bone.scale.x, bone.scale.y, 1});
    // A parent has to come before its children in the list, as its place is taken from those
    // already worked out.
    places.push_back(bone.parent >= 0 ? places[std::size_t(bone.parent)] * place : place);
  }
  auto at = [&](std::initializer_list<const char*> names) -> std::optional<Vec2> {
    // The first name that the puppet has wins; with none of them the mark stays empty.
    for (const char* name : names)
      if (int bone = data.bone(name); bone >= 0) return places[std::size_t(bone)].position().flat();
    return {};
  };
  PuppetMarks marks;
  marks.tpHead = at({"eff_head", "head"});
  marks.eff_hit = at({"eff_hit"});
  marks.eff_talk = at({"eff_talk", "eff_head", "head"});
  marks.fx_particle = at({"Fx_particle", "eff_hit"});
  marks.bone_projectile = at({"projectile"});
  for (auto& clip : data.clips) marks.length[clip.name] = clip.seconds();
  return marks;
}

}  // namespace

const PuppetMarks& PuppetMarks::Of(engine::Puppet& puppet) {
  const engine::PuppetData& data = puppet.data();
  auto found = known.find(&data);
  return found == known.end() ? known.emplace(&data, read(data)).first->second : found->second;
}
