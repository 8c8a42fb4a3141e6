/*
 * Follows an entry with two linked parts through its colours: hidden at first, disabled once it is
 * active, then enabled and disabled again.
 */
#include "game/hud/rewards/QX_DungeonEnterItemColor.h"

#include <gtest/gtest.h>

#include "engine/templates/Templates.h"
#include "game/core/TestGame.h"

namespace {

TEST(QX_DungeonEnterItemColor, AHiddenEntryCannotLookEnabled) {
  TestGame game;
  // The second part names no DisableColor, so it falls back to white; that is the #FFFFFF expected
  // below. The remaining parts are not linked at all, which must do no harm.
  game.addTemplate("Entry", R"(
<widget class="QX_DungeonEnterItemColor">
  <widget name="a" id="BackColorBG" class="QX_DungeonEnterItemColor.Status" EnableColor="#00FF00" DisableColor="#FF0000" HideColor="#000000"/>
  <widget name="b" id="DayLabel" class="QX_DungeonEnterItemColor.Status" EnableColor="#0000FF" HideColor="#000000"/>
</widget>)");
  Node& entry = *game.world.part<Templates>().make("Entry");
  auto& colors = *entry.get<QX_DungeonEnterItemColor>();
  auto shows = [&](const char* a, const char* b) {
    return entry.child("a")->get<Widget>()->color() == Color::parse(a) &&
           entry.child("b")->get<Widget>()->color() == Color::parse(b);
  };
  // No SetActive has come yet, so the wish to enable is refused and both parts take their hidden
  // colour.
  EXPECT_FALSE(colors.SetEnable(true));
  EXPECT_TRUE(shows("#000000", "#000000"));
  colors.SetActive(true);
  EXPECT_TRUE(shows("#FF0000", "#FFFFFF"));
  EXPECT_TRUE(colors.SetEnable(true));
  EXPECT_TRUE(shows("#00FF00", "#0000FF"));
  EXPECT_FALSE(colors.SetEnable(false));
  EXPECT_TRUE(shows("#FF0000", "#FFFFFF"));
}

}  // namespace
