// Levels of skills that are sold and change nothing that one could see.
#include "game/characters/details/skills/SkillTexts.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Passives.h"
#include "tools/sheetpack/Checks.h"

using Excel::Active;
using Excel::Passive;

namespace {

// Finds levels of a skill whose texts are the same as those of the level before. Shown builds what
// is compared: description and value for an active skill, the value alone for a passive one. One
// generic check serves both sheets and makes a single refusal for each skill.
std::string Shown(const Active& skill, int level) {
  return SkillTexts::Description(skill, level) + "\n" + SkillTexts::Value(skill, level);
}
std::string Shown(const Passive& skill, int level) { return SkillTexts::Value(skill, level); }

}  // namespace

CHECK(eachLevelOfASkillShows) {
  auto check = [&](const char* sheet, const char* grows, auto& skill) {
    std::string alike;
    int count = 0;
    // Compares neighbours only, so a MaxLevel of 5 means four comparisons. All matches are
    // counted, but only the first three levels are listed.
    for (int level = 1; level < skill.MaxLevel; level++)
      if (Shown(skill, level) == Shown(skill, level + 1) && ++count <= 3)
        alike += fmt::format("{}{}", alike.empty() ? "" : ", ", level + 1);
    if (count)
      refuse(sheet, skill.ID, grows,
             fmt::format("{} levels say the same as those before them: {}{}", count, alike, count > 3 ? " ..." : ""));
  };
  // An active skill without a description is left out.
  for (auto& [id, skill] : *sheets.dic_Active)
    if (!skill.Description.Text.empty()) check("Active", "Value_Level", skill);
  for (auto& [id, skill] : *sheets.dic_Passive) check("Passive", "Parameter", skill);
}
