#include <gtest/gtest.h>

#include "game/core/GameManager.h"
#include "game/core/TestGame.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

namespace {

TEST(GameServices, ReadsNumbersOfCloudDocumentsLeniently) {
  struct Case {
    Value value;
    std::int64_t whole;
    int small;
    float number;
  };
  for (auto& [value, whole, small, number] : {
           Case{"  -7 ", -7, -7, -7},
           Case{"12.0", 0, 0, 12},
           Case{"abc", 0, 0, 0},
           Case{"9223372036854775807", INT64_MAX, 0, 9223372036854775807.f},
           Case{"9223372036854775808", 0, 0, 9223372036854775808.f},
           Case{"1,000.5", 0, 0, 1000.5f},
           Case{"2e3", 0, 0, 2000},
           Case{5'000'000'000, 5'000'000'000, 0, 5e9f},
           Case{12.0, 12, 12, 12},
           Case{12.5, 0, 0, 12.5f},
           Case{1e30, 0, 0, 1e30f},
           Case{nullptr, 0, 0, 0},
       }) {
    EXPECT_EQ(GameManager::GetParse_Long(value), whole) << value.text() << value.number();
    EXPECT_EQ(GameManager::GetParse_Int(value), small) << value.text() << value.number();
    EXPECT_EQ(GameManager::GetParse_Float(value), number) << value.text() << value.number();
  }
}

struct Skill {
  int IsSkill, SkillNumber;
};

TEST(GameServices, LimitsSkillsByModeAndNumber) {
  TestGame game;
  GameManager& app = game.node().add<GameManager>();
  auto tables = std::make_shared<Excel::SheetList>();
  auto constants = std::make_shared<Excel::CONSTDic>();
  constants->SkillCountLimit_Stage_1 = 2.9f;
  constants->SkillCountLimit_Stage_2 = 3;
  constants->SkillCountLimit_TribeRaid_2 = 5;
  tables->dic_CONST = constants;
  Excel::SheetList::Publish(tables);

  constexpr int unlimited = 99'999'999;
  struct Case {
    SceneList mode;
    std::optional<Skill> skill;
    int uses;
  };
  for (auto& [mode, skill, uses] : {
           Case{SceneList::Scenario_Run, Skill{1, 1}, 2},
           Case{SceneList::Scenario_Loop, Skill{1, 2}, 3},
           Case{SceneList::GuildRaid, Skill{1, 2}, 5},
           Case{SceneList::Scenario_Loop, Skill{1, 3}, unlimited},
           Case{SceneList::Scenario_Loop, Skill{0, 1}, unlimited},
           Case{SceneList::Scenario_Loop, std::nullopt, unlimited},
           Case{SceneList::Infinity, Skill{1, 1}, unlimited},
       })
    EXPECT_EQ(app.GetSkillAvailableCount(mode, skill ? &*skill : nullptr), uses) << nameOf(mode);
  Excel::SheetList::Publish(nullptr);
}

}  // namespace
