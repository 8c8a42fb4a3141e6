/*
 * Runs a hero with three clips on a panel and checks their order, the return to the first, and
 * that hiding and showing him moves on in the list.
 */
#include "game/characters/team/TutorialSpine.h"

#include "engine/puppets/Puppet.h"
#include "game/characters/TestScreens.h"

namespace {

struct TutorialSpines : TestScreens {};

/// Each clip once, in a circle; whoever looks again later sees what comes next.
TEST_F(TutorialSpines, PlayTheirListInACircle) {
  addPanel(UI_PANEL::QX_HelpPanel, R"(<node name="hero" id="SpineCharacter" class="QX_ViewSpineCharacter TutorialSpine"
      characterIdx="1001" AnimationList="idle, run, pose01"/>)");
  ui().ShowPanel(UI_PANEL::QX_HelpPanel);
  Node& hero = *world.find("hero");
  auto playing = [&] { return std::string(hero.find<engine::Puppet>()->playing()); };
  auto next = [&] {
    std::string now = playing();
    // At most 600 steps, so a clip that never ends fails the comparison instead of hanging the
    // test.
    for (int i = 0; i < 600 && playing() == now; i++) frames();
    return playing();
  };
  EXPECT_EQ(playing(), "idle");
  EXPECT_EQ(next(), "run");
  EXPECT_EQ(next(), "pose01");
  EXPECT_EQ(next(), "idle");
  hero.setActive(false);
  EXPECT_FALSE(hero.find<engine::Puppet>(false));
  hero.setActive(true);
  // He was hidden during "idle", when the index already stood at "run".
  EXPECT_EQ(playing(), "run");
}

}  // namespace
