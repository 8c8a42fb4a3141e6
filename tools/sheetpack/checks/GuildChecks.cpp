// Levels that nobody can pass, flags that fit into one number, missions that can be done, boxes that can be filled.
#include <algorithm>
#include <limits>

#include "game/guild/GuildMarks.h"
#include "game/guild/GuildMission.h"
#include "game/guild/GuildTables.h"
#include "game/guild/missions/GuildMissionRecords.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/heroes/Stats.h"
#include "tools/sheetpack/Rewards.h"

// Goes through the guild sheets and reports rows that would spoil play by naming the sheet, the
// row, the column and the reason. The loops go on after a refusal, so one run can list many
// problems. The checks hand nothing to each other, and each reads its sheets afresh. The level
// check adds up the needs from row to row and takes the last row for the highest level, so it
// counts on GuildBase being listed in rising order.
CHECK(guildLevelsHaveNoEnd) {
  double stack = 0;
  const Excel::GuildBase* last = nullptr;
  for (auto& row : sheets.dic_GuildBase->Values()) {
    stack += row.exp_need;
    // The sum stays a double and is narrowed only to compare, so rounding does not pile up. Needs
    // of 100 and 150 ask for 100 and 250 here: the row's own need is included.
    if (float(stack) != row.exp_need_stack)
      refuse("GuildBase", row.GuildLevel, "exp_need_stack", fmt::format("it takes {} up to here", stack));
    // Stays null on an empty sheet, which then passes. The largest int becomes 2147483648 as a
    // float, so a last need of exactly that is still refused.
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

CHECK(guildMissionsCanBeDone) {
  using Missions = Excel::GuildMissionDic;
  constexpr int never[] = {Missions::None, Missions::GetGold, Missions::GetSoul, Missions::PlayGameTime,
                           Missions::Gacha_Weapon};
  // Without any level this stays at the largest float, and no reward is refused for its size.
  float smallest = std::numeric_limits<float>::max();
  for (auto& level : sheets.dic_GuildBase->Values()) smallest = std::min(smallest, level.exp_need);
  for (auto& row : sheets.dic_GuildMission->Values()) {
    auto refused = [&](const char* column, std::string_view why) { refuse("GuildMission", row.Idx, column, why); };
    // Must come before the search in the list above, which holds None as well: this one row needs
    // the type that all others are refused for.
    if (row.Idx == GuildMissionRecords::Daily) {
      if (row.MissionType != Missions::None) refused("MissionType", "it counts the other missions, so it needs 0");
    } else if (std::ranges::count(never, row.MissionType)) {
      refused("MissionType", "nothing that a player does counts for it");
    } else if (row.MissionType == Missions::AccountLevelUp) {
      refused("MissionType", "each save tells the whole level: it is done at once");
    }
    if (row.MissionParameter < 1) refused("MissionParameter", "it asks for nothing");
    // With a smallest need of 100, a reward of 100 passes and 101 is refused. A guild at 99 that
    // gains 100 has 99 left over, too little for another level.
    if (float(row.MissionRewardGuildExp) > smallest)
      refused("MissionRewardGuildExp", "a guild could pass two levels at once, and get the points of one");
    sheetpack::CheckReward(sheets, refuse, "GuildMission", row.Idx, {"MissionRewardType", row.MissionRewardType},
                           {"MissionRewardValue", row.MissionRewardValue});
  }
}

CHECK(guildBoxesCanBeFilled) {
  // An empty sheet passes; only one with rows must have the group 1.
  if (sheets.dic_GuildBoxData->Count() && !sheets.dic_GuildBoxData->TryGetGroupList(1))
    refuse("GuildBoxData", "", "BoxGroup", "every guild begins with the first box of group 1");
  for (auto& row : sheets.dic_GuildBoxData->Values()) {
    if (row.Idx < 1) refuse("GuildBoxData", row.Idx, "Idx", "0 stands for no box");
    if (row.RequirePoint < 1) refuse("GuildBoxData", row.Idx, "RequirePoint", "it would be full at once, for ever");
    sheetpack::CheckReward(sheets, refuse, "GuildBoxData", row.Idx, {"TribeRewardType", row.TribeRewardType},
                           {"TribeRewardValue", row.TribeRewardValue});
  }
}

CHECK(guildPassivesHavePrices) {
  using App::Enum::STATS;
  for (auto& row : sheets.dic_GuildPassive->Values()) {
    auto refused = [&](const char* column, std::string_view why) { refuse("GuildPassive", row.ID, column, why); };
    if (row.Parameter.size() != 2) {
      refused("Parameter", "it needs the first value, and what each further level adds");
    } else if (STATS(row.Type) == STATS::LEVEL_DOWN || STATS(row.Type) == STATS::AC_BOSS_BOX_DROP_MAXIMUM_INCREASE) {
      for (float value : row.Parameter)
        if (value != float(int(value))) refused("Parameter", "only whole numbers count for this stat");
    }
    // Levels are asked for from 0, so the first one needs a price too. A MaxLevel of 3 asks for 0,
    // 1 and 2, named 1 to 3 in the message.
    for (int level = 0; level < row.MaxLevel; level++)
      if (!sheets.dic_SkillLvUp->GetCost(row, level))
        refused("Price_Group", fmt::format("level {} has no price", level + 1));
    if (!sheetpack::HasPicture(row.TribePassiveAtlas, row.TribePassiveIcon))
      refused("TribePassiveIcon", "there is no such picture");
  }
}
