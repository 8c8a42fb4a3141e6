/*
 * Fights until the boss reaches a given moment, updates the bar by hand and compares the width of
 * its sprites with his clock.
 */
#include "game/raid/battle/boss/RaidBossSkillBar.h"

#include <cmath>

#include "engine/templates/Templates.h"
#include "game/raid/battle/TestRaid.h"

namespace {

struct BossSkillBar : TestRaid {
  Node& bar = *world.part<Templates>().make("UI/Character/RaidBossHPBar");
  Node& part(std::string_view id) {
    Node* found = nullptr;
    bar.walk([&](Node& node) {
      auto ids = engine::idsOf(node);
      if (std::ranges::find(ids, id) != ids.end()) found = &node;
      return false;
    });
    return *found;
  }
  /// Without the boss's other bar the whole is hidden.
  void Look() { bar.findAll<RaidBossSkillBar>()[0]->update(); }
  float width(std::string_view id) { return part(id).get<Sprite>()->width(); }
};

TEST_F(BossSkillBar, ShowsWhatIsLeftOfTheWait) {
  Fight();
  RaidNpcBossUnit& boss = Boss();
  for (int id : {1001, 1002}) Hero(id).setNowHp(1000000);
  // Two of the five seconds have passed when three are left, so the bar has to cover 3 / 5 = 0.6
  // of its back.
  double stood = Until(5, [&] { return boss.TimeToSkill() <= 3; });
  EXPECT_NEAR(stood, 2, 0.1);
  Look();
  EXPECT_TRUE(part("content").activeSelf());
  EXPECT_EQ(width("slideBar"), std::ceil(width("slideBack") * boss.TimeToSkill() / 5)) << "of five seconds";
  EXPECT_NEAR(width("slideBar") / width("slideBack"), 0.6, 0.02);
  // This boss's clock runs only in the state IDLE, so as soon as he attacks the next update has to
  // hide the content.
  Until(5, [&] { return boss.State() == UNIT_STATE::ATTACK_ING; });
  Look();
  EXPECT_FALSE(part("content").activeSelf()) << "while he acts";
}

}  // namespace
