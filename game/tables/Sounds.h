#pragma once
#include <memory>

#include "game/tables/sheets/CustomDic.h"

namespace engine {
struct Clip;
}

namespace Excel {

struct Sound {
  COLUMNS((int, Idx), (int, Skill), (std::string, Name), (std::string, Resource))
};
class SoundDic : public CustomDic<int, Sound> {
 public:
  using CustomDic::TryGetValue;
  /// The sound of a skill, as "100003.Shot": the first of that name. None also while such sounds are switched off.
  std::shared_ptr<const engine::Clip> TryGetValue(std::string_view name) const;

 private:
  void GenerateTableParse() override;
  std::unordered_map<std::string, int> keyValuePairs;
};

}  // namespace Excel
