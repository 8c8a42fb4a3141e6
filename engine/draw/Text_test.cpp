/*
 * Lays out sample texts with the fonts of a test world and compares lines, runs, colours, sizes
 * and drawn letters with what each script demands. Where a case needs a box, it is usually
 * measured from a sample text by the same `layout` that is under test, so the cases depend on what
 * fits and not on the metrics of a font. Several cases also follow a letter from the layout into
 * `draw`, since its id and position must agree with its pixels.
 */
#include "engine/draw/Text.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/frame/TestWorld.h"

namespace engine::text_test {

using testing::ElementsAre;

// The base classes are built before the members, so `world` exists by the time `fonts` is bound to
// its part.
struct TextTest : testing::Test, TestWorld {
  Fonts& fonts = world.part<Fonts>();

  // Joins the runs of each line in the order in which the layout holds them. A `width` of 0 breaks
  // only at line feeds, and a `most` of 0 allows any number of lines.
  std::vector<std::string> lines(std::string_view text, float width, int most = 0, TextStyle style = {}) {
    auto made = fonts.layout(text, style, width, most);
    // Sized by the layout's own count, since a line without runs must still appear: "one\ntwo\n"
    // gives a third, empty one.
    std::vector<std::string> found(made.lines);
    for (auto& run : made.runs) found[run.line] += run.text;
    return found;
  }
  float width(std::string_view text, TextStyle style = {}) { return fonts.layout(text, style).size.x; }
};

TEST_F(TextTest, LinesBreakWhereTheScriptAllowsIt) {
  struct Case {
    const char* text;
    const char* fits;  // the box is exactly as wide as this
    std::vector<std::string> lines;
  };
  const Case cases[] = {
      {"Der Held kämpft weiter", "Der Held kämpft", {"Der Held kämpft", "weiter"}},
      {"Der Held kämpft weiter", "Der Held k", {"Der Held", "kämpft", "weiter"}},
      {"Ein-Mann-Armee", "Ein-Mann-", {"Ein-Mann-", "Armee"}},
      {"Rüstungsverbesserung", "Rüstungs", {"Rüstungs", "verbesse", "rung"}},  // longer than a line
      {"one\ntwo\n", "one two", {"one", "two", ""}},
      {"英雄继续战斗，直到胜利。", "英雄继续战斗", {"英雄继续战", "斗，直到", "胜利。"}},  // no letter alone
      {"攻击第12波", "攻击第12", {"攻击第", "12波"}},
      {"もっと強い敵", "もっと強い", {"もっと", "強い敵"}},
      {"前进吧", "前进", {"前进", "吧"}},  // nothing left to give it
      {"「勇者」は戦う", "「勇者", {"「勇", "者」は", "戦う"}},
      {"영웅이 싸운다", "영웅이 싸운", {"영웅이", "싸운다"}},
      {"วีรบุรุษ\u200Bต่อสู้\u200Bต่อไป", "วีรบุรุษต่อสู้ต", {"วีรบุรุษต่อสู้", "ต่อไป"}},
      {"น้ำเงิน", "น้ำเ", {"น้ำ", "เงิ", "น"}},  // a vowel written in front stays with its letter
  };
  // The box has no slack, so a line exactly as wide as the box must still fit. "Der Held k" leaves
  // room for one letter of the next word, which then moves down whole.
  for (auto& one : cases) EXPECT_EQ(lines(one.text, width(one.fits)), one.lines) << one.text;
}

TEST_F(TextTest, TheLastAllowedLineIsCut) {
  // The cut falls inside a word: "three fo" is what fits of the second line, and "four" is not
  // dropped as a whole.
  EXPECT_THAT(lines("one two three four", width("one two") + 1, 2), ElementsAre("one two", "three fo"));
  EXPECT_TRUE(fonts.layout("one two", {}, width("one") + 1, 1).cut);
  EXPECT_FALSE(fonts.layout("one two", {}, width("one") + 1).split);
  // "two" fits into the room of "one" and moves down whole; "twice" does not fit even on a line of
  // its own, and only that counts as split.
  EXPECT_TRUE(fonts.layout("one twice", {}, width("one") + 1).split);
  EXPECT_FALSE(fonts.layout("one two", {}, width("one two") + 1, 1).cut);
}

TEST_F(TextTest, BracketsColourLettersAndTakeNoRoom) {
  auto made = fonts.layout("2/5[00FF7C](+[FF0000]1[-])[-] [x]", {});
  // The runs are "2/5", "(+", "1", ")" and " [x]". Each "[-]" goes back to the colour around it,
  // so ")" is green again after the red "1"; "[x]" names no colour and stays text.
  ASSERT_EQ(made.runs.size(), 5u);
  EXPECT_FALSE(made.runs[0].colored);
  EXPECT_EQ(made.runs[1].color, *Color::parse("00FF7C"));
  EXPECT_EQ(made.runs[2].color, *Color::parse("FF0000"));
  EXPECT_EQ(made.runs[3].color, *Color::parse("00FF7C"));
  EXPECT_EQ(made.runs[4].text, " [x]");
  EXPECT_NEAR(made.size.x, width("2/5(+1) [x]"), 0.01f);
}

TEST_F(TextTest, JapaneseLinesEndBetweenWords) {
  auto lines = [&](std::string_view text, std::string_view room) {
    std::vector<std::string> made;
    for (auto& run : fonts.layout(text, {}, width(room) + 1).runs) {
      // Works because the runs come in the order of their lines; a run of an earlier line would
      // shrink the vector and lose later ones.
      made.resize(run.line + 1);
      made.back() += run.text;
    }
    return made;
  };
  using testing::ElementsAre;
  fonts.setLanguage(Language::japanese);
  EXPECT_THAT(lines("街はモンスターだらけ", "街はモンス"), ElementsAre("街はモンス", "ターだらけ"));  // else too short
  EXPECT_THAT(lines("静かな街はモンスター", "静かな街はモンス"), ElementsAre("静かな街は", "モンスター"));
  EXPECT_THAT(lines("今日は戦いますか", "今日は戦いま"), ElementsAre("今日は", "戦いますか"));
  EXPECT_THAT(lines("変更のため再起動します", "変更のため再起"), ElementsAre("変更のため", "再起動します"));
  fonts.setLanguage(Language::chineseSimplified);
  EXPECT_THAT(lines("这个山谷的名字", "这个山谷"), ElementsAre("这个山谷", "的名字"));
}

TEST_F(TextTest, SizesGrowWithTheStyle) {
  TextStyle large{.size = 48}, spaced{.spacing = 5};
  EXPECT_NEAR(width("Torvale", large), 2 * width("Torvale"), 0.01f);
  // Four letters have three gaps of 5 between them, hence 15: nothing is added after the last one.
  EXPECT_NEAR(width("0000", spaced), width("0000") + 15, 0.01f);
  EXPECT_EQ(width("1111"), width("8888"));  // a running counter stands still
  EXPECT_EQ(fonts.layout("", {}).size, (Vec2{0, 0}));
}

TEST_F(TextTest, EveryLanguageHasItsLetters) {
  // A letter that no font has would be as wide as the stand-in.
  float missing = width("\U0010FFFD");
  for (auto text : {"ä", "é", "ñ", "Ж", "ệ", "한", "国", "國", "ก", "ç", "の", "★"})
    EXPECT_NE(width(text), missing) << text;
  EXPECT_EQ(width("น้ำ"), width("นำ"));  // a tone mark takes no room
}

TEST_F(TextTest, MarksDoNotMoveTheirLetter) {
  // At size 64 drawn 64 pixels high, one unit of the layout is one pixel, so position and image
  // can be added up. The outline of 2 widens both letters of a pair alike and cancels out.
  auto rightEdge = [&](std::string_view text) {
    auto last = fonts.layout(text, {.size = 64}).letters.back();
    auto image = fonts.draw(last.id, 64, 2);
    return last.x + image.corner.x + float(image.width);
  };
  // Both of a pair end in the same place, however far the mark juts out on the left.
  for (auto [marked, plain] :
       {std::pair{"ริ", "ร"}, {"ปี่", "ป"}, {"ปั", "ป"}, {"ปำ", "ปา"}, {"น้ำ", "นา"}, {"e\u0301", "e"}})
    EXPECT_NEAR(rightEdge(marked), rightEdge(plain), 1) << marked;
}

TEST_F(TextTest, OtherScriptsStandInTheirOrder) {
  // First the text as written, then its runs read from left to right. Hebrew words change places,
  // but the letters inside a word keep their written order, and 12.5 stays readable within a line
  // that runs to the left.
  const std::pair<const char*, const char*> cases[] = {
      {"Hello שלום עולם!", "Hello עולם שלום!"},
      {"שלום has joined.", "שלום has joined."},
      {"שלום עולם, 12.5 GG!", "!GG 12.5 ,עולם שלום"},
      {"שלום (12 34)", ")34 12( שלום"},  // whose brackets are drawn the other way round
      {"नमस्ते दोस्तों 7", "नमस्ते दोस्तों 7"},
  };
  for (auto [text, shown] : cases) {
    EXPECT_EQ(lines(text, 0), std::vector<std::string>{shown});
    EXPECT_FALSE(fonts.lacksLetters(fonts.layout(text, {}))) << text;
  }
  EXPECT_GT(width("ب ب ب ب"), width("بببب")) << "letters that touch take another form";
}

TEST_F(TextTest, NothingWithoutAnEndIsDrawnAsOne) {
  // Each part tends to combine with its neighbours and has no space after it. 300 of them must
  // still be broken to stay within 400 units.
  for (std::string part : {"ب", "😀\u200D", "न"}) {
    std::string text;
    for (int i = 0; i < 300; i++) text += part;
    EXPECT_LE(fonts.layout(text, {}, 400).size.x, 400) << part;
  }
}

TEST_F(TextTest, PicturesAndPilesOfMarksTakeTheRoomOfOneLetter) {
  for (auto text :
       {"👨\u200D👩\u200D👧", "👍🏽", "🇩🇪", "1\uFE0F\u20E3", "Z\u0337\u0351\u036B\u0343\u036A\u0302\u036B"}) {
    auto made = fonts.layout(text, {.size = 40});
    // Several code points, such as a family of three joined pictures, must end up as a single
    // letter with one id.
    EXPECT_EQ(made.letters.size(), 1u) << text;
    EXPECT_LT(made.size.x, 60) << text;
    EXPECT_FALSE(fonts.lacksLetters(made)) << text;
    auto image = fonts.draw(made.letters[0].id, 40, 0);
    // Lower edge plus height is the top of the image above the baseline; 60 allows one and a half
    // times the size of 40.
    EXPECT_LT(image.corner.y + float(image.height), 60) << text << " covers the line above";
  }
}

}  // namespace engine::text_test
