// Constants that break the game outside of their bounds.
#include "game/tables/Looks.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/stages/AttackTypes.h"
#include "tools/sheetpack/Checks.h"

// Holds single values from the sheets against what the game can bear: numbers against an inclusive
// range, ends of text keys against the known keys, and colours against their notation. Each check
// reads the loaded sheets and reports through refuse, which gets the sheet, the row, the column
// and the problem. A refusal does not end a loop, so one run names several faults. The checks pass
// nothing to each other and need no order among themselves.
CHECK(constantsKeepTheirBounds) {
  const Excel::CONSTDic& constants = *sheets.dic_CONST;
  // Stands for no upper limit, but is finite: a constant above a billion is refused as well.
  constexpr float any = 1e9f;
  struct {
    const char* name;
    float value, least, most;
  } bounds[] = {
      {"Character_LevelGauge", constants.Character_LevelGauge, 1, any},
      {"LevelCountValue", constants.LevelCountValue, 1, any},
      {"Damage_Recount_Ratio", constants.Damage_Recount_Ratio, .0001f, any},
      {"Damage_Recount_Ratio_S2", constants.Damage_Recount_Ratio_S2, .0001f, any},
      {"TimeLimit", constants.TimeLimit, 1, any},
      {"LevelSpawnTime", constants.LevelSpawnTime, 0, any},
      {"GoldBaseValue", constants.GoldBaseValue, 1, any},
      {"game_speed", constants.game_speed, .01f, 1},
      {"BossKillTimeScale", constants.BossKillTimeScale, .01f, 1},
      {"Char_Slot_Travel", constants.Char_Slot_Travel, 1, 5},
      {"MonsterKillmarkRewardBase", constants.MonsterKillmarkRewardBase, 1, any},
      {"OFFLINE_REWARD_BASETIME", constants.OFFLINE_REWARD_BASETIME, 1, any},
      {"GemMineMaxTime", constants.GemMineMaxTime, 1, any},
      {"box_rotation_time", constants.box_rotation_time, 1, any},
      {"Offline_BoxCountBaseTime", constants.Offline_BoxCountBaseTime, 1, any},
      {"PvP_StartTime", constants.PvP_StartTime, 0, 24},
      {"PvP_Time_Delay", constants.PvP_Time_Delay, 30, 1829},
  };
  // Both ends belong to the range: a game_speed of 1 passes, 1.5 is refused.
  for (auto& bound : bounds)
    if (bound.value < bound.least || bound.value > bound.most)
      refuse("CONST", bound.name, "value",
             fmt::format("{} must lie from {} to {}", bound.value, bound.least, bound.most));
}

CHECK(bossesHaveTheirSay) {
  // The list holds only the ends of the keys: an entry 3 asks for Boss_AppearTalk_3.
  for (const std::string& end : sheets.dic_CONST_STRING->bossAppearTalk)
    if (std::string key = "Boss_AppearTalk_" + end; !sheetpack::textKeys.contains(key))
      refuse("CONST_STRING", "Boss_AppearTalk", "value", fmt::format("EN.tsv has no {}", key));
}

/// A colour that cannot be read leaves what it should paint white.
CHECK(colorsCanBeRead) {
  // Takes six or eight hexadecimal digits and no leading sign: FFC44D passes, #FFC44D fails. An
  // empty text has no wrong digit, so only the test of its length refuses it. The unsigned char
  // matters, because std::isxdigit is undefined for negative values.
  auto color = [&](const char* sheet, const auto& key, const char* column, std::string_view text) {
    bool digits = std::ranges::all_of(text, [](unsigned char c) { return std::isxdigit(c); });
    if (!digits || (text.size() != 6 && text.size() != 8))
      refuse(sheet, key, column, fmt::format("\"{}\" is no colour: write FFC44D", text));
  };
  const Excel::CONST_STRINGDic& texts = *sheets.dic_CONST_STRING;
  // Gets each text constant, but only those whose name begins with Weapon_ or contains COLOR are
  // read as colours. The match heeds case, so a new colour needs one of these names to be checked.
  auto constant = [&](std::string_view name, const std::string& text) {
    if (name.starts_with("Weapon_") || name.find("COLOR") != name.npos) color("CONST_STRING", name, "value", text);
  };
// Turns an entry of the list included below into a call with the constant's name as text and its
// value.
#define CONSTANT(name) constant(#name, texts.name);
#include "game/tables/sheets/TextConstants.inc"
  for (auto& [id, row] : *sheets.dic_AttackTypeUI) {
    color("AttackTypeUI", id, "Color", row.Color);
    color("AttackTypeUI", id, "RingColor", row.RingColor);
  }
  // An outline may be left empty. The two colours of AttackTypeUI above may not.
  for (auto& [id, row] : *sheets.dic_Ani)
    if (!row.OutLineColor.empty()) color("Ani", id, "OutLineColor", row.OutLineColor);
}
