// Seasons that follow each other, bosses whom somebody can meet and beat, letters with something in them.
#include <algorithm>

#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/GuildRaidTables.h"
#include "game/tables/stages/Monsters.h"
#include "tools/sheetpack/Rewards.h"

// Checks the guild raid in two separate steps: first the calendar of seasons, then the bosses and
// what they pay. Seasons are compared with the row above, so the sheet must list them by time.
// Bosses are the middle of a net of sheets: areas must be named by some boss, and each boss must
// name a monster, a wave group, an AI cycle, a reward and a picture that exist. Problems go to
// refuse, and the loops carry on.
CHECK(guildRaidSeasons) {
  const Excel::GuildBattle* before = nullptr;
  for (auto& season : sheets.dic_GuildBattle->Values()) {
    auto refused = [&](const char* column, std::string_view why) { refuse("GuildBattle", season.idx, column, why); };
    // Equal days are refused as well. Days 10, 12 and 20 pass, and the next season may then be
    // chosen from 20 on.
    if (season.OpenDay <= season.SelectDay || season.CloseDay <= season.OpenDay)
      refused("OpenDay", "it is chosen, fought and closed in this order");
    // Whoever looks for the present one stops at the first that lies ahead.
    if (before && season.SelectDay < before->CloseDay) refused("SelectDay", "the season above is still fought");
    if (before && season.Order <= before->Order) refused("Order", "results and letters are kept by this number");
    for (int area : season.AreaIdx)
      if (!sheets.dic_GuildBattleAreaData->ContainsKey(area)) refused("AreaIdx", "there is no such area");
    // Set even after a refusal, so the next season is measured against its direct neighbour.
    before = &season;
  }
}

CHECK(guildRaidBosses) {
  auto bosses = sheets.dic_GuildBattleMonsterData->Values();
  for (auto& area : sheets.dic_GuildBattleAreaData->Values())
    if (std::ranges::find(bosses, area.idx, &Excel::GuildBattleMonsterData::AreaBossGroup) == bosses.end())
      refuse("GuildBattleAreaData", area.idx, "idx", "nobody can be fought there");
  // Gathered once before the bosses are visited, because several rows share a GroupID and the
  // bosses name only the group. A wave group counts only if at least one of its rows has the
  // RegenType 4.
  std::set<int> waves, cycles;
  for (auto& wave : sheets.dic_GuildBattleLevelDesign->Values())
    if (constexpr int ofTheBoss = 4; wave.RegenType == ofTheBoss) waves.insert(wave.GroupID);
  for (auto& step : sheets.dic_GuildBattleBossAi->Values()) cycles.insert(step.GroupID);
  for (auto& boss : bosses) {
    auto refused = [&](const char* column, std::string_view why) {
      refuse("GuildBattleMonsterData", boss.idx, column, why);
    };
    if (!sheets.dic_Monster->ContainsKey(boss.ClanBattleBossidx))
      refused("ClanBattleBossidx", "there is no such monster");
    if (!waves.contains(boss.GuildBattleSlaveMonsterGroupIndex))
      refused("GuildBattleSlaveMonsterGroupIndex", "the boss himself comes with none of these waves");
    if (!cycles.contains(boss.GuildBattleAIIndex)) refused("GuildBattleAIIndex", "there is no such cycle");
    if (!sheets.dic_GuildBattleBossKillReward->ContainsKey(boss.BossBattleRewardTable))
      refused("BossBattleRewardTable", "a win would bring nothing");
    if (!sheetpack::HasPicture(boss.BossImageAtlas, boss.BossImageName))
      refused("BossImageName", "there is no such picture");
  }
  // Types and values are two lists paired by position; the shorter one sets the end, so neither is
  // read past its last entry.
  for (auto& reward : sheets.dic_GuildBattleBossKillReward->Values())
    for (std::size_t i = 0; i < std::min(reward.BossKillRewardType.size(), reward.BossKillRewardValue.size()); i++)
      sheetpack::CheckReward(sheets, refuse, "GuildBattleBossKillReward", reward.idx,
                             {"BossKillRewardType", reward.BossKillRewardType[i]},
                             {"BossKillRewardValue", reward.BossKillRewardValue[i]});
}
