/*
 * Checks the raid seasons, their bosses and the rewards of both rankings in the published tables.
 * The seasons are compared with the row above them, so their order in the sheet counts, while
 * bosses and rewards are looked up in other tables.
 */
#include "game/raid/season/RaidTables.h"
#include "game/tables/stages/Monsters.h"
#include "tools/sheetpack/Rewards.h"

CHECK(raidSeasons) {
  const Excel::BossRaidMain* before = nullptr;
  for (auto& season : sheets.dic_BossRaidMain->Values()) {
    if (season.CloseDay < season.OpenDay) refuse("BossRaidMain", season.idx, "CloseDay", "it closes before it opens");
    // Both days belong to a season: if the one above closes on day 10, this one may open on day 11
    // at the earliest.
    if (before && season.OpenDay <= before->CloseDay)
      refuse("BossRaidMain", season.idx, "OpenDay", "the season above is still open, or comes later");
    before = &season;
    auto bosses = sheets.dic_BossRaidGroup->Values();
    if (std::ranges::find(bosses, season.GroupID, &Excel::BossRaidGroup::GroupID) == bosses.end())
      refuse("BossRaidMain", season.idx, "GroupID", "there is no boss of this group");
  }
  for (auto& boss : sheets.dic_BossRaidGroup->Values()) {
    if (!sheets.dic_Monster->ContainsKey(boss.BossIdx))
      refuse("BossRaidGroup", boss.idx, "BossIdx", "there is no such monster");
    if (!sheetpack::HasFile(boss.BossImage + ".svg"))
      refuse("BossRaidGroup", boss.idx, "BossImage", "there is no such picture");
    // The three lists may differ in length. With 3 kinds, 3 values and 2 counts only the first two
    // rewards are checked, and no index runs past its list.
    std::size_t count =
        std::min({boss.BossKillRewardType.size(), boss.BossKillRewardValue.size(), boss.BossKillRewardCount.size()});
    for (std::size_t i = 0; i < count; i++)
      sheetpack::CheckReward(sheets, refuse, "BossRaidGroup", boss.idx,
                             {"BossKillRewardType", boss.BossKillRewardType[i]},
                             {"BossKillRewardValue", boss.BossKillRewardValue[i]});
  }
  sheetpack::CheckTiers(sheets, refuse, "BossRaidReward_Fight", *sheets.dic_BossRaidReward_Fight);
  sheetpack::CheckTiers(sheets, refuse, "BossRaidReward_Result", *sheets.dic_BossRaidReward_Result);
}
