// What the server of a group lets somebody do for his guild, beside the sheets that his game goes by.
#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>

#include "engine/device/Files.h"
#include "game/guild/GuildMission.h"
#include "game/guild/GuildTables.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/GuildRaidTables.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ShippedSheets.h"

TEST(GuildRights, AgreeWithTheSheets) {
  ShippedSheets shipped;
  const Excel::SheetList& sheets = *shipped.tables;
  std::string rights = engine::readFile(engine::programFolder() / "../../game/account/cloud/rights.sql").value_or("");
  std::erase_if(rights, [](unsigned char sign) { return std::isspace(sign); });
  auto expect = [&](std::string text) {
    std::erase_if(text, [](unsigned char sign) { return std::isspace(sign); });
    EXPECT_NE(rights.find(text), std::string::npos) << "rights.sql must say: " << text;
  };

  std::string ends;
  int places = sheets.dic_GuildBase->begin()->second.GuildMaxMember, firstPlaces = places;
  for (const Excel::GuildBase& level : sheets.dic_GuildBase->Values()) {
    EXPECT_EQ(level.GuildMaxMember, places++) << "width_bucket in places() adds one with each level";
    if (places - firstPlaces < int(sheets.dic_GuildBase->Count()))
      ends += fmt::format("{}{:.0f}", ends.empty() ? "" : ",", level.exp_need_stack);
    EXPECT_LE(level.GuildLvGetSkillPoint, 3);
  }
  expect(fmt::format("SELECT {} + width_bucket(exp, ARRAY[{}]::numeric[])", firstPlaces, ends));

  int exp = 0;
  for (const Excel::GuildMission& mission : sheets.dic_GuildMission->Values())
    exp = std::max(exp, mission.MissionRewardGuildExp);
  expect(fmt::format("WHEN 'missions' THEN {} WHEN 'exp of a mission' THEN {} WHEN 'points of a level' THEN 3",
                     sheets.dic_GuildMission->Values().back().Idx, exp));
  int score = 0;
  for (const Excel::GuildBattleMonsterData& boss : sheets.dic_GuildBattleMonsterData->Values())
    score = std::max(score, boss.BossKillTribeScore);
  expect(fmt::format("WHEN 'score of a raid' THEN {} WHEN 'raids in a day' THEN {} WHEN 'seconds out' THEN {:.0f}",
                     score, int(GuildRaidControl::MaxDayBattleCount), double(sheets.dic_CONST->GuildExitCooltime)));
  for (const Excel::GuildBoxData& box : sheets.dic_GuildBoxData->Values())
    expect(fmt::format(R"('{}', {}, '{{"type": "{}", "value": "{}", "count": "{}"}}')", box.Idx, box.RequirePoint,
                       box.TribeRewardType, box.TribeRewardValue, box.TribeRewardCount));
}
