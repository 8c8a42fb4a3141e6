#include "tools/sheetpack/Checks.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/device/Files.h"
#include "game/core/TestGame.h"
#include "tools/sheetpack/Packer.h"
#include "tools/sheetpack/Unread.h"

namespace sheetpack {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

/// The game's own content, in which single cells are spoiled.
struct Checks : testing::Test, TestGame {
  Sources sheets, texts;

  Checks() {
    content = engine::programFolder() / "../../content";
    Mistakes mistakes;
    sheets = ReadSheets(content, mistakes), texts = ReadTexts(content, mistakes);
    EXPECT_THAT(mistakes.All(), IsEmpty());
  }

  /// The cell of a row, which is found by its key. Also of rows that a recipe made.
  std::string& Cell(const std::string& sheet, const std::string& key, const std::string& column) {
    Source& source = (sheets.contains(sheet) ? sheets : texts).find(sheet)->second;
    auto row = std::ranges::find(source.rows, key, [](auto& cells) { return cells[0]; });
    auto place = std::ranges::find(source.columns, column);
    if (row == source.rows.end() || place == source.columns.end())
      throw std::invalid_argument(fmt::format("{} has no {} {}", sheet, key, column));
    return (*row)[std::size_t(place - source.columns.begin())];
  }

  std::vector<std::string> Refusals() {
    Mistakes mistakes;
    Pack(sheets, texts, mistakes);
    return mistakes.All();
  }
};

/// What is wrong with the content when a cell has this value.
struct Fault {
  const char *sheet, *key, *column, *value, *refused;
};
constexpr Fault faults[] = {
    // The capsule kingdom.
    {"NineSnake_Now", "7", "Boss_ID", "10999", "NineSnake_Now 7, column Boss_ID"},
    {"NineSnake_Now", "7", "BossSpawnPos", "99", "NineSnake_Now 7, column BossSpawnPos"},
    {"NineSnake_Now", "7", "LevelDesign", "99", "NineSnake_Now 7, column LevelDesign"},
    {"NineSnake_Now", "7", "Reward", "8", "NineSnake_Now 7, column Reward"},
    {"NineSnake_Now", "7", "BanChar", "[1001,1002,1003,1004,1005,1006,1007,1008,1009,1010]",
     "NineSnake_Now 7, column BanChar"},
    {"NineSnake_Now_Reward", "71", "RewardID", "9", "NineSnake_Now_Reward 72, column RewardID"},
    {"BossRaid_AI", "12", "SkillIndex", "200000203", "column BossSkillName: he has RaidSkill_201,RaidSkill_203,"},
    // What a guild does together.
    {"GuildMission", "1", "MissionType", "9", "GuildMission 1, column MissionType"},
    {"GuildMission", "3", "MissionType", "12", "GuildMission 3, column MissionType: nothing that a player does"},
    {"GuildMission", "3", "MissionType", "1", "GuildMission 3, column MissionType: each save"},
    {"GuildMission", "4", "MissionRewardGuildExp", "301", "GuildMission 4, column MissionRewardGuildExp"},
    {"GuildBoxData", "1", "BoxGroup", "[4]", "column BoxGroup: every guild begins"},
    {"GuildPassive", "4", "Parameter", "[1,0.5]", "GuildPassive 4, column Parameter"},
    // The roulette dungeon.
    {"RouletteDungeonData", "3", "RewardRatio", "[3000,3000]", "RouletteDungeonData 3, column RewardRatio"},
    {"RouletteDungeonData", "4", "PositionSpawnXPos", "[1]", "RouletteDungeonData 4, column PositionSpawnXPos"},
    {"RouletteDungeonData", "5", "DungeonLevelSetID", "99999", "RouletteDungeonData 5, column DungeonLevelSetID"},
    {"EventRouletteDungeonData", "2", "RewardCount", "[1,1]", "EventRouletteDungeonData 2, column RewardCount"},
    {"Monster", "300901", "isBoss", "0", "column DungeonLevelSetID: a level has one gate, not 0"},
    {"DungeonStageData", "11", "LevelID", "[99]", "there is no group 99"},
    {"LevelDesign", "31911", "POS", "[604,999]", "LevelDesign 31911, column POS"},
    {"Ani", "300901", "Die2", "idle", "a gate needs the key slow_end"},
    {"CONST_STRING", "EventDungeonEnd", "value", "soon", "CONST_STRING EventDungeonEnd, column value"},
    // Weapons, skills, bonuses.
    {"Achievement", "22", "Ach_Level", "[10,25,50,100,200]", "Achievement 22, column Ach_Level"},
    {"GuideQuest", "46", "QuestParameter", "5000", "GuideQuest 46, column QuestParameter"},
    {"ArmsPassive", "10011", "armIdx", "9999", "ArmsPassive 10011, column armIdx"},
    {"ActiveDataGroup", "100001", "Distance", "5", "ActiveDataGroup 100001, column Distance"},
    {"ActiveDataGroup", "100004", "KeyEvent", "7", "ActiveDataGroup 100004, column KeyEvent"},
    {"ActiveDataGroup", "110102", "KeyName", "thump", "ActiveDataGroup 110102, column KeyName"},
    {"ActiveDataGroup", "106007", "KeyName", "thump", "ActiveDataGroup 106007, column KeyName"},
    {"ActiveDataGroup", "107007", "KeyName", "hit", "ActiveDataGroup 107007, column KeyName"},
    {"Projectile", "10073", "Parameter", "[77]", "Projectile 10073, column Parameter"},
    {"Active", "100006", "SkillBasePercent", "0", "Active 100006, column SkillBasePercent"},
    {"Active", "100009", "Price_Group", "9", "Active 100009, column Price_Group"},
    {"Passive", "10011", "Parameter", "[0.02,0.0004]", "Passive 10011, column Parameter: 59 levels say the same"},
    {"Passive", "10053", "Parameter", "[0.3,0.01]", "Passive 10053, column Parameter: AC_WEAPONSTONE_DECREASE would"},
    {"Active", "103007", "Value_Level", "0", "Active 103007, column Value_Level: 9 levels say the same"},
    {"Active", "100003", "Cooltime", "0", "Active 100003, column Cooltime"},
    {"ActiveinPassive", "11201", "Value", "[77,0,40]", "ActiveinPassive 11201, column Value"},
    {"ActiveinPassive", "20101", "Value", "[77,0,0]", "ActiveinPassive 20101, column Value"},
    {"Arms", "4007", "Arm_Icon", "[Teapot]", "Arms 4007, column Arm_Icon"},
    {"ArmsListRatio", "13008", "Ratio", "1", "ArmsListRatio 13008, column Ratio"},
    {"Passive", "10011", "Target", "3", "Passive 10011, column Type"},
    {"Relic", "3", "DataIdx", "[77]", "Relic 3, column DataIdx"},
    {"AbilityGradeRatio", "5", "AbilityGrade", "7", "AbilityGradeRatio 5, column AbilityGrade"},
    {"Projectile", "10011", "AtkRate", "0", "Projectile 10011, column AtkRate"},
    {"Projectile", "10022", "RangeType", "2", "Projectile 10022, column RangeType"},
    {"Projectile", "10041", "Type", "8", "Projectile 10041, column Prefab"},
    {"AccessoryReinforceRatio", "3", "ReinforceRatioGroupID", "2", "column ReinforceRatioGroupID: AccessoryReinforc"},
    {"Relic", "2", "OpenType", "99", "Relic 2, column OpenType"},
    {"AccountPortrait", "4", "CaseValue", "1099", "AccountPortrait 4, column CaseType"},
    {"AccountLv", "12", "Char_Lv_Max", "0", "AccountLv 12, column Char_Lv_Max"},
    {"BossRaid_FirstKillRoulette", "3", "FirstKillRoulette_Value", "77", "BossRaid_FirstKillRoulette 3, column First"},
    // Who fights, and where.
    {"Spwan", "7", "Group", "2", "Spwan.tsv:1: Spwan, column Group: the barricade"},
    {"Spwan", "6", "Group", "3", "Spwan.tsv:1: Spwan, column Group: the touch hero"},
    {"Spwan", "3", "Pos", "9", "Spwan.tsv:1: Spwan, column Pos: hero 3"},
    {"Spwan", "9", "Pos", "11", "Spwan.tsv:10: Spwan 9, column Pos"},
    {"Spwan", "15", "posX", "99999", "Spwan 15, column posX"},
    {"Monster", "10101", "Type2", "29", "Monster 10101, column Type2: AttackTypeUI has no icon"},
    {"Character", "1001", "skill", "[100001,100002,77]", "Character 1001, column skill"},
    {"Character", "1002", "Max_MOVSPD", "0", "Character 1002, column Max_MOVSPD"},
    {"Character", "1000", "MOVSPD", "0", "Character 1000, column MOVSPD"},
    {"Character", "2000", "HP", "0", "Character 2000, column HP"},
    {"Character", "1004", "ATK", "0", "Character 1004, column ATK"},
    {"Character", "1005", "ATTSPEED", "0", "Character 1005, column ATTSPEED"},
    {"Character", "1006", "UnitType", "5", "Character 1006, column UnitType"},
    {"CONST", "Init_Character_ID_2", "value", "1001", "CONST Init_Character_ID_2, column value"},
    {"Character", "1003", "DefaultArmsID", "1001", "Character 1003, column DefaultArmsID"},
    {"Monster", "10203", "HP_inc", "0.05", "Monster 10203, column HP_inc"},
    {"Monster", "10101", "MOVSPD", "0", "Monster 10101, column MOVSPD"},
    {"Monster", "10102", "ATK", "0", "Monster 10102, column ATK"},
    {"AttackTypeUI", "22", "BossIcon", "Teapot", "AttackTypeUI 22, column BossIcon"},
    {"ShopCategoryTitle", "4", "Category_text_Icon", "Teapot", "ShopCategoryTitle 4, column Category_text_Icon"},
    {"Ani", "1008", "Skills", "[attack1,attack2,skill]", "Ani 1008, column Skills"},
    {"Ani", "10901", "Skills", "[attack1]", "Ani 10901, column Skills"},
    {"Ani", "10101", "Die2", "", "Ani 10101, column Die2"},
    {"Sound", "10030", "Idx", "10031", "Sound 10030, column Idx: the game asks for BOSS_DEAD"},
    // The road.
    {"LevelDesign", "7", "ID", "[0,0,0]", "StageData_LevelID 128, column LevelID"},
    {"LevelDesign", "2", "POS", "[11,13,77]", "LevelDesign 2, column POS"},
    {"LevelDesign", "3", "ID", "[10104,10101]", "StageData_LevelID 2, column LevelID"},  // nobody hits what flies yet
    {"CONST", "Stage_Max", "value", "11921", "CONST Stage_Max, column value"},
    {"CONST", "Stage_Max", "value", "11915", "CONST Stage_Max, column value: wave 11915 is not the last one"},
    {"Monster", "10201", "ATT_inc", "1.05512", "Monster 10201, column ATT_inc"},
    {"StageData_Gold", "1", "value", "1.04567", "StageData_Gold 1, column value"},
    {"ArmsPassive", "20011", "Upgrade_Value", "[0,01]", "ArmsPassive 20011, column Upgrade_Value"},
    {"StageBossBuffData", "2", "BossHP_Multi", "x1.3", "StageBossBuffData 2, column BossHP_Multi"},
    {"CharLvUp", "40", "lv", "9000", "CharLvUp 9000, column lv"},
    {"Reborn", "7", "Grade", "170", "Reborn 170, column Grade"},
    {"Tutorial", "2", "Target", "QX_EventPanle", "Tutorial 2, column Target"},
    // The infinity dungeon.
    {"InfDungeonBase", "7", "RoundCount", "4", "InfDungeonBase 7, column RoundCount"},
    {"InfDungeonBase", "1", "RoundCount", "1", "InfDungeonBase 2, column RoundIndex: one of its tiles can never"},
    {"InfDungeonTile", "1201", "Tile_Box", "9", "InfDungeonTile 1201, column Tile_Box"},
    {"InfDungeonTile", "1302", "Tile_Heal_Type", "4", "InfDungeonTile 1302, column Tile_Heal_Type"},
    {"InfDungeonTile", "2011", "Tile_Battle", "0", "InfDungeonTile 2011, column Tile_Battle"},
    {"InfDungeonBuff", "10", "BuffParameter", "[6]", "InfDungeonBuff 10, column BuffParameter"},
    // What is given.
    {"StageReward3", "3", "Stage", "99", "StageReward3 3, column ID"},
    {"StageReward3", "174", "Stage", "11921", "StageReward3 174, column Stage"},
    {"StageReward3", "1", "Class_Type", "1012", "StageReward3 1, column Class_Type"},
    {"StageReward3", "2", "EventType", "7", "StageReward3 2, column EventType"},
    {"Tutorial", "1", "Value2", "[{\\type\\:6,\\value\\:2000,\\count\\:1}]",
     "Tutorial.tsv:2: Tutorial 1, column Value2"},
    {"Tutorial", "1", "Value2", "1001", "Tutorial 1, column Value2"},
    {"Character", "1001", "Char_InitTalk", "", "Character 1001, column Char_InitTalk"},
    {"StageReward3", "12", "Class_Type", "6", "StageReward3 12, column Class_Type: there is no box 6"},
    {"BossRandomBoxGroup", "33", "BoxID", "6", "BossRandomBoxGroup 33, column BoxID"},
    {"FieldSupplyBox", "3", "BoxID", "7", "FieldSupplyBox 3, column BoxID"},
    {"CONST", "MonsterKillmarkRewardType", "value", "7", "CONST MonsterKillmarkRewardType, column value"},
    {"BossRandomBox", "2", "BoxGroupID", "9", "BossRandomBox 2, column BoxGroupID"},
    {"rewards", "4", "icon", "Teapot", "rewards 4, column icon"},
    {"rewards", "53", "idx", "99999", "the currency 53 has no row"},
    {"CapsuleAttend", "2", "EventType", "30", "CapsuleAttend 2, column EventType: a fixed sum"},
    // Texts and colours.
    {"CONST_STRING", "Weapon_Hero_Text", "value", "#FFF", "CONST_STRING Weapon_Hero_Text, column value"},
    {"EN", "FIREBASE_MANAGE_002", "text", "Until {0", "FIREBASE_MANAGE_002: the game cannot fill \"Until {0\""},
    {"KO", "Push_Message_003", "text", "{0}, {1}", "Push_Message_003: the English text has no {1}"},
    {"KO", "Push_Message_003", "text", "누구?", "Push_Message_003: it lacks {0}"},
    {"KO", "Push_Message_003", "text", "", "Push_Message_003: it is empty"},
    {"KO", "UI_PVP_041", "text", "{0} [7ED957](+{1})", "UI_PVP_041: it lacks [-]"},
    {"KO", "UI_PVP_041", "text", "{0} [FF0000](+{1})[-]", "UI_PVP_041: it lacks [7ED957]"},
    {"KO", "TurboEnhancePopupText", "text", "{0} {1}\n{2}\n{3}", "TurboEnhancePopupText: it lacks a line"},
    {"CONST_STRING", "Boss_AppearTalk", "value", "01,,03", "CONST_STRING Boss_AppearTalk, column value"},
    {"EN", "Boss_AppearTalk_02", "text", "", "EN.tsv has no Boss_AppearTalk_02"},
    {"EN", "Char_InitTalk_1001", "text", "", "column Char_InitTalk: EN.tsv has no Char_InitTalk_1001"},
};

/// Packing takes a second: the faults are shared out.
struct SpoiledCells : Checks, testing::WithParamInterface<std::size_t> {};
constexpr std::size_t shares = 8;
INSTANTIATE_TEST_SUITE_P(Share, SpoiledCells, testing::Range<std::size_t>(0, shares));

TEST_P(SpoiledCells, AreNamed) {
  for (std::size_t i = GetParam(); i < std::size(faults); i += shares) {
    const Fault& fault = faults[i];
    std::string& cell = Cell(fault.sheet, fault.key, fault.column);
    std::string sound = std::exchange(cell, fault.value);
    EXPECT_THAT(Refusals(), Contains(HasSubstr(fault.refused)));
    cell = sound;
  }
}

TEST_F(Checks, AWeaponWithoutItsPassivesCannotBeOwned) {
  EXPECT_THAT(Refusals(), IsEmpty());
  Cell("ArmsPassive", "10011", "armIdx") = Cell("ArmsPassive", "10012", "armIdx") = "1002";
  EXPECT_THAT(Refusals(), testing::ElementsAre(HasSubstr("Arms 1001, column ID")));
}

/// Content whose puppets can be changed.
struct PuppetChecks : Checks {
  PuppetChecks() {
    for (auto& entry : std::filesystem::directory_iterator(content))
      if (entry.path().filename() != "spine")
        std::filesystem::create_symlink(std::filesystem::canonical(entry), folder / entry.path().filename());
    std::filesystem::copy(content / "spine", folder / "spine");
    content = folder;
  }
  void Take(const char* puppet, std::string_view clip, std::string_view key) {
    auto file = folder / "spine" / puppet;
    std::string text = *engine::readFile(file);
    std::size_t begin = text.find(fmt::format("<clip name=\"{}\"", clip)),
                at = text.find(fmt::format("name=\"{}\"", key), begin);
    ASSERT_LT(at, text.find("</clip>", begin));
    text.replace(at, 6 + key.size(), "name=\"nothing");
    std::ofstream(file) << text;
  }
};

TEST_F(PuppetChecks, NameClipsThatLeaveSomethingOpen) {
  EXPECT_THAT(Refusals(), IsEmpty());
  Take("brute.puppet.xml", "attack1", "hit");
  Take("hero.puppet.xml", "heavy_hit", "hit_end");
  Take("flyer.puppet.xml", "skill", "skill_end");
  Take("walker.puppet.xml", "die", "slow_end");
  auto refusals = Refusals();
  for (const char* refused : {"ActiveDataGroup 110103, column KeyName", "ActiveDataGroup 110906, column KeyName",
                              "Ani 1009, column Skills", "Ani 10904, column Skills", "Ani 10101, column Die"})
    EXPECT_THAT(refusals, Contains(HasSubstr(refused)));
}

TEST_F(Checks, TheSheetsMarkWhatNobodyReads) {
  auto unread = FindUnread(content / "../game"), marked = FindMarked(sheets);
  std::vector<std::string> unmarked, read;
  std::ranges::set_difference(unread, marked, std::back_inserter(unmarked));
  std::ranges::set_difference(marked, unread, std::back_inserter(read));
  EXPECT_THAT(unmarked, IsEmpty()) << "nobody reads these: write \" (unused)\" behind their names in the sheet";
  EXPECT_THAT(read, IsEmpty()) << "these are read: take \" (unused)\" off their names in the sheet";
}

}  // namespace
}  // namespace sheetpack
