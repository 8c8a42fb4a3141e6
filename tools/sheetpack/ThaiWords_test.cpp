#include "tools/sheetpack/ThaiWords.h"

#include <gtest/gtest.h>

namespace sheetpack {
namespace {

TEST(ThaiWordsTest, MarksStandBetweenThaiWordsOnly) {
  struct Case {
    const char *text, *marked;
  } cases[] = {
      {"วีรบุรุษต่อสู้", "วีรบุรุษ|ต่อสู้"},
      {"รับ {0} เหรียญทอง", "รับ {0} เหรียญ|ทอง"},
      {"Tap to start", "Tap to start"},
      {"용사여, 환영합니다", "용사여, 환영합니다"},
      {"", ""},
  };
  for (auto& one : cases) {
    std::string marked = MarkThaiWords(one.text);
    for (std::size_t at; (at = marked.find("\u200B")) != marked.npos;) marked.replace(at, 3, "|");
    EXPECT_EQ(marked, one.marked);
  }
}

TEST(ThaiWordsTest, WordsOfTheGameStayWhole) {
  const std::vector<std::string> own = {"เรน", "มาริส", "เรด", "เรดกิลด์"};
  struct Case {
    const char *text, *marked;
  } cases[] = {
      {"ให้มาริสก่อน", "ให้|มาริส|ก่อน"},  // a dictionary finds "มา" in it
      {"มาริสเรน 5", "มาริส|เรน 5"},   // no second mark, and none before a space
      {"ชนะเรดกิลด์", "ชนะ|เรดกิลด์"},   // the longer one of two
      {"เรดาร์", "เรดาร์"},            // begins like one, and is another word
      {"{0} เรด [7ED957]x", "{0} เรด [7ED957]x"},
  };
  for (auto& one : cases) {
    std::string marked = MarkThaiWords(one.text, own);
    for (std::size_t at; (at = marked.find("\u200B")) != marked.npos;) marked.replace(at, 3, "|");
    EXPECT_EQ(marked, one.marked);
  }
}

}  // namespace
}  // namespace sheetpack
