/*
 * Finds sound clips by skill and name, through an index that GenerateTableParse fills from the
 * rows.
 */
#include "game/tables/Sounds.h"

#include "game/core/Resource.h"

TABLE(Sound)

void Excel::SoundDic::GenerateTableParse() {
  for (auto& row : Values())
    if (row.Skill != 0) keyValuePairs.emplace(fmt::format("{}.{}", row.Skill, row.Name), row.Idx);
}

std::shared_ptr<const engine::Clip> Excel::SoundDic::TryGetValue(std::string_view name) const {
  auto found = keyValuePairs.find(std::string(name));
  return found == keyValuePairs.end() ? nullptr : Resource::LoadAudioClip(found->second);
}
