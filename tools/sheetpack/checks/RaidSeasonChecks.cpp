/*
 * Compares the calendar of raids, their bosses and the prize wheel with the sheets, pictures and
 * screen they depend on. The first check walks the seasons, then the bosses, then hands both
 * tables of tiers to CheckTiers. The second counts the places drawn on the wheel's screen and
 * holds the prizes against them. They share no state, and a refusal does not end the walk, so one
 * run can report many problems.
 */
#include <fstream>
#include <iterator>

#include "game/raid/season/RaidTables.h"
#include "game/tables/stages/Monsters.h"
#include "tools/sheetpack/Rewards.h"

CHECK(raidSeasons) {
  // Each season is compared only with the row above it, so the sheet has to list them by date.
  const Excel::BossRaidMain* before = nullptr;
  for (auto& season : sheets.dic_BossRaidMain->Values()) {
    if (season.CloseDay < season.OpenDay) refuse("BossRaidMain", season.idx, "CloseDay", "it closes before it opens");
    // Opening and closing day both belong to a season: if one closes on day 10, the next may open
    // on day 11 at the earliest.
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
    // A reward is made of the entries at the same place in three lists, so the shortest sets how
    // many there are and no index runs past an end.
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

/// On fewer prizes than places a spin can stop at nothing.
CHECK(raidWheel) {
  std::ifstream file(sheetpack::content / "UI/QX_RaidRoulettePanel.xml");
  // The closing quote belongs to the search, so an id that merely begins with RewardSprite is not
  // counted. A file that cannot be opened gives an empty text and 0 places, which refuses any
  // prizes at all.
  std::string screen{std::istreambuf_iterator<char>(file), {}}, place = "id=\"RewardSprite\"";
  std::size_t places = 0;
  for (std::size_t at = screen.find(place); at != screen.npos; at = screen.find(place, at + 1)) places++;
  auto& prizes = *sheets.dic_BossRaid_FirstKillRoulette;
  // More prizes than places are refused too, not only fewer.
  if (prizes.Count() != places)
    refuse("BossRaid_FirstKillRoulette", "", "idx", fmt::format("the wheel has {} places", places));
  for (auto& prize : prizes.Values()) {
    sheetpack::CheckReward(sheets, refuse, "BossRaid_FirstKillRoulette", prize.idx,
                           {"FirstKillRoulette_Type", prize.FirstKillRoulette_Type},
                           {"FirstKillRoulette_Value", prize.FirstKillRoulette_Value});
    if (!sheetpack::HasPicture(prize.FirstKillRouletteImage_Atlas, prize.FirstKillRouletteImage_Name))
      refuse("BossRaid_FirstKillRoulette", prize.idx, "FirstKillRouletteImage_Name", "there is no such picture");
  }
}
