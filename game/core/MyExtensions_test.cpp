/*
 * Checks how MyExtensions picks pictures and ring colours, above all its fallbacks. Small SVG
 * files stand for atlases and hand-made rows for the game's tables, and each test reads the result
 * back from a single sprite that it changes again and again.
 */
#include "game/core/MyExtensions.h"

#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/core/TestGame.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/TestTable.h"
#include "game/tables/stages/AttackTypes.h"

namespace Excel {
struct Pebble {
  std::string Atlas_Name, Stone_Icon;
};
// Has to be in the namespace of its row type: the HasIcon concept and SetNewImg find it by
// argument-dependent lookup.
static Icon IconOf(const Pebble& row) { return {row.Atlas_Name, row.Stone_Icon, 0.5f}; }
}  // namespace Excel

namespace {

TEST(MyExtensions, ShowsPicturesByAtlasAndName) {
  TestGame game;
  for (const char* picture : {"Atlas/Stones/red", "Atlas/Stones/blue", "Atlas/Old/Stones/red", "Atlas/Heroes/lena"}) {
    auto file = game.folder / (std::string(picture) + ".svg");
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'/>";
  }
  Sprite& sprite = game.node().add<Sprite>();
  struct Case {
    const char *atlas, *name, *shownAtlas, *shownName;
  };
  // The order matters, as each case starts from the atlas that the one before has left.
  // Atlas/Old/Stones has no blue, so the second case can only mean the blue of Atlas/Stones; the
  // third empties the picture but keeps the atlas.
  for (auto [atlas, name, shownAtlas, shownName] : {
           Case{"Atlas/Stones", "red", "Atlas/Stones", "red"},
           Case{"Atlas/Old/Stones", "blue", "Atlas/Stones", "blue"},  // of one file name: the same atlas
           Case{"Atlas/Nothing", "red", "Atlas/Stones", ""},
           Case{"Atlas/Heroes", "lena", "Atlas/Heroes", "lena"},
       }) {
    MyExtensions::SetNewImg(sprite, atlas, name);
    EXPECT_EQ(sprite.atlas(), shownAtlas) << atlas;
    EXPECT_EQ(sprite.picture(), shownName) << atlas;
  }
  // Comes from Atlas/Heroes, so the atlas changes back, and the icon's scale of 0.5 goes to the
  // node.
  MyExtensions::SetNewImg(sprite, Excel::Pebble{"Atlas/Stones", "red"});
  EXPECT_EQ(sprite.picture(), "red");
  EXPECT_EQ(sprite.node().scale().x, 0.5f);
}

TEST(MyExtensions, RingsHaveTheColourOfTheirTypeOrACommonOne) {
  TestGame game;
  TestSheets sheets;
  sheets.tables->dic_AttackTypeUI =
      TestTable<Excel::AttackTypeUIDic>({"Idx=1 RingColor=FF0000", "Idx=2 RingColor=reddish", "Idx=3"});
  auto texts = std::make_shared<Excel::CONST_STRINGDic>();
  sheets.tables->dic_CONST_STRING = texts;
  Sprite& ring = game.node().add<Sprite>();
  auto colorOf = [&](int type) {
    MyExtensions::AttackTypeToRingColor(ring, type);
    return ring.color();
  };
  texts->ATTACKTYPEMATCHING_BASECOLOR = "00FF00";
  EXPECT_EQ(colorOf(1), (Color{1, 0, 0, 1}));
  // Type 2 has an unreadable colour, 3 has none and 4 has no row; all three take the common green.
  for (int type : {2, 3, 4}) EXPECT_EQ(colorOf(type), (Color{0, 1, 0, 1})) << type;
  // The published tables share this object, so the next lookup sees the change.
  texts->ATTACKTYPEMATCHING_BASECOLOR = "greenish";
  EXPECT_EQ(colorOf(2), Color::white());
}

}  // namespace
