#include "tools/sheetpack/Checks.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/device/Files.h"
#include "engine/value/Json.h"
#include "game/core/TestGame.h"
#include "game/core/text/Base64Zip.h"
#include "game/tables/sheets/TableReader.h"

namespace sheetpack {
namespace {

/// The game's own content, in which single cells are spoiled.
struct Checks : testing::Test, TestGame {
  engine::Map pack;

  Checks() {
    content = engine::programFolder() / "../../content";
    pack = engine::fromJson(Base64Zip::UnZip(*engine::readFile(engine::programFolder() / "data/export"))).map();
  }

  void Change(const std::string& sheet, std::string_view key, std::string_view column, std::string_view value) {
    std::string text = Base64Zip::UnZip(pack.find(sheet)->text()), changed;
    auto columns = Excel::TableReader::Find(sheet)->columns();
    std::size_t number = 0;
    std::string_view row;
    for (std::string_view rest = text; number == 0 || !rest.empty(); number++) {
      std::string_view cell = rest.substr(0, rest.find('\t'));
      rest.remove_prefix(std::min(cell.size() + 1, rest.size()));
      if (number % columns.size() == 0) row = cell;
      bool meant = row == key && columns[number % columns.size()].name == column;
      changed.append(number ? "\t" : "").append(meant ? value : cell);
    }
    ASSERT_NE(changed, text);
    pack.set(sheet, Base64Zip::Zip(changed));
  }

  std::vector<std::string> Refusals() {
    std::vector<std::string> refusals;
    RunChecks(Excel::SheetList(pack), Refuse([&](auto sheet, auto key, auto column, auto) {
                refusals.push_back(fmt::format("{} {} {}", sheet, key, column));
              }));
    return refusals;
  }
};

TEST_F(Checks, NameWhatWouldBreakTheGame) {
  EXPECT_THAT(Refusals(), testing::IsEmpty());
  struct {
    const char *sheet, *key, *column, *value, *refused;
  } faults[] = {
      {"ArmsPassive", "10011", "armIdx", "9999", "ArmsPassive 10011 armIdx"},
      {"ActiveDataGroup", "100001", "Distance", "5", "ActiveDataGroup 100001 Distance"},
      {"ActiveDataGroup", "100004", "KeyEvent", "7", "ActiveDataGroup 100004 KeyEvent"},
      {"Active", "100006", "SkillBasePercent", "0", "Active 100006 SkillBasePercent"},
      {"Active", "100009", "Price_Group", "9", "Active 100009 Price_Group"},
      {"Character", "1001", "skill", "[100001,100002,77]", "Character 1001 skill"},
      {"Character", "1002", "Max_MOVSPD", "0", "Character 1002 Max_MOVSPD"},
      {"Character", "1003", "DefaultArmsID", "1001", "Character 1003 DefaultArmsID"},
      {"Arms", "4007", "Arm_Icon", "[Teapot]", "Arms 4007 Arm_Icon"},
      {"Passive", "10011", "Target", "3", "Passive 10011 Type"},
      {"Relic", "3", "DataIdx", "[77]", "Relic 3 DataIdx"},
      {"AbilityGradeRatio", "5", "AbilityGrade", "7", "AbilityGradeRatio 5 AbilityGrade"},
      {"ActiveDataGroup", "110102", "KeyName", "thump", "ActiveDataGroup 110102 KeyName"},
      {"Ani", "10901", "Skills", "[attack1]", "Ani 10901 Skills"},
      {"Ani", "10101", "Die2", "", "Ani 10101 Die2"},
      {"Projectile", "10011", "AtkRate", "0", "Projectile 10011 AtkRate"},
      {"Monster", "10203", "HP_inc", "0.05", "Monster 10203 HP_inc"},
      {"LevelDesign", "7", "ID", "[0,0,0]", "StageData_LevelID 128 LevelID"},
      {"LevelDesign", "2", "POS", "[11,13,77]", "LevelDesign 2 POS"},
      {"LevelDesign", "3", "ID", "[10104,10101]", "StageData_LevelID 2 LevelID"},  // before anybody hits what flies
      {"CONST", "Stage_Max", "value", "521", "CONST Stage_Max value"},
      {"StageReward3", "3", "Stage", "99", "StageReward3 3 ID"},
      {"BossRandomBox", "2", "BoxGroupID", "9", "BossRandomBox 2 BoxGroupID"},
      {"rewards", "4", "icon", "Teapot", "rewards 4 icon"},
  };
  for (auto& fault : faults) {
    engine::Map sound = pack;
    Change(fault.sheet, fault.key, fault.column, fault.value);
    EXPECT_THAT(Refusals(), testing::Contains(fault.refused));
    pack = sound;
  }

  // Without its passives a weapon cannot be owned.
  Change("ArmsPassive", "10011", "armIdx", "1002");
  Change("ArmsPassive", "10012", "armIdx", "1002");
  EXPECT_THAT(Refusals(), testing::ElementsAre("Arms 1001 ID"));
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
    std::size_t begin = text.find(fmt::format("<clip name=\"{}\"", clip)), at = text.find(fmt::format("name=\"{}\"", key), begin);
    ASSERT_LT(at, text.find("</clip>", begin));
    text.replace(at, 6 + key.size(), "name=\"nothing");
    std::ofstream(file) << text;
  }
};

TEST_F(PuppetChecks, NameClipsThatLeaveSomethingOpen) {
  EXPECT_THAT(Refusals(), testing::IsEmpty());
  Take("brute.puppet.xml", "attack1", "hit");
  Take("flyer.puppet.xml", "skill", "skill_end");
  Take("walker.puppet.xml", "die", "slow_end");
  EXPECT_THAT(Refusals(), testing::IsSupersetOf({"ActiveDataGroup 110103 KeyName", "ActiveDataGroup 110906 KeyName",
                                                 "Ani 10904 Skills", "Ani 10101 Die"}));
}

}  // namespace
}  // namespace sheetpack
