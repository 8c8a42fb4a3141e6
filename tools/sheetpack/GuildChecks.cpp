// Levels that nobody can pass, and flags that fit into one number.
#include <limits>

#include "game/guild/GuildMarks.h"
#include "game/guild/GuildTables.h"
#include "tools/sheetpack/Checks.h"

CHECK(guildLevelsHaveNoEnd) {
  double stack = 0;
  const Excel::GuildBase* last = nullptr;
  for (auto& row : sheets.dic_GuildBase->Values()) {
    stack += row.exp_need;
    if (float(stack) != row.exp_need_stack)
      refuse("GuildBase", row.GuildLevel, "exp_need_stack", fmt::format("it takes {} up to here", stack));
    last = &row;
  }
  // Past it a guild would fall back to the first level.
  if (last && last->exp_need <= float(std::numeric_limits<int>::max()))
    refuse("GuildBase", last->GuildLevel, "exp_need", "a guild can pass the last level");
}

CHECK(guildFlagsFitIntoOneNumber) {
  for (auto& row : sheets.dic_GuildMarkColor->Values())
    if (row.idx < 1 || row.idx > 99) refuse("GuildMarkColor", row.idx, "idx", "a flag has room for two digits");
  for (auto& [mark, picture] : *sheets.dic_GuildMarkImage)
    if (!sheetpack::HasPicture("Atlas/GuildMark", picture))
      refuse("GuildMarkImage", mark, "value", "there is no such picture");
}
