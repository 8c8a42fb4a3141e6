/*
 * Checks in twelve languages that nine steps of the guide call a thing by the word on its button.
 * The texts are read from the content files, the longest word of the button is cut to a stem, and
 * the text of the step must contain that stem.
 */
#include <gtest/gtest.h>

#include <fstream>
#include <map>
#include <sstream>

#include "engine/device/Files.h"
#include "game/core/TestGame.h"

namespace {

using Texts = std::map<std::string, std::string>;

Texts TextsOf(const std::string& language) {
  std::ifstream file(engine::programFolder() / "../../content/texts" / (language + ".tsv"));
  Texts texts;
  // Cuts at the first tab and skips a line without one. A file that cannot be opened gives an
  // empty map, which the ASSERT in the test reports.
  for (std::string line; std::getline(file, line);)
    if (std::size_t tab = line.find('\t'); tab != line.npos) texts[line.substr(0, tab)] = line.substr(tab + 1);
  return texts;
}

/// Where the letters of a text begin.
std::vector<std::size_t> Letters(const std::string& text) {
  std::vector<std::size_t> starts;
  // In UTF-8 a byte of the form 10xxxxxx continues a letter, so it begins none.
  for (std::size_t i = 0; i < text.size(); i++)
    if ((text[i] & 0xC0) != 0x80) starts.push_back(i);
  return starts;
}

/// The longest word without what changes when it stands in a sentence: a capital, and an ending.
std::string StemOf(const std::string& name, bool bendsWords) {
  std::istringstream words(name);
  std::string longest;
  for (std::string word; words >> word;)
    if (Letters(word).size() > Letters(longest).size()) longest = word;
  auto letters = Letters(longest);
  if (!bendsWords || letters.size() < 2) return longest;
  // A short word loses only its first letter, so Shop becomes hop. From five letters on the last
  // two go as well, and Wardrobe becomes ardro.
  if (letters.size() < 5) return longest.substr(letters[1]);
  return longest.substr(letters[1], letters[letters.size() - 2] - letters[1]);
}

TEST(GuideWords, CallAThingByTheNameOnItsButton) {
  constexpr std::pair<const char*, const char*> steps[] = {
      {"GuideQuest_Name_018", "UI_SANDCLOCK"},
      {"GuideQuest_Name_022", "UI_TAB_PLAYTIME"},
      {"GuideQuest_Name_026", "UI_TAB_ACHIEVEMENTS"},
      {"GuideQuest_Name_027", "UI_SHOP"},
      {"GuideQuest_Name_029", "UI_WARDROBE"},
      {"GuideQuest_Name_033", "MainUIBottomButtonText_004"},
      {"GuideQuest_Name_040", "MainUIBottomButtonText_005"},
      {"GuideQuest_Name_042", "UI_TAB_BOOSTS"},
      {"GuideQuest_Name_047", "UI_ARENA"},
  };
  for (const char* language : {"EN", "DE", "ES", "FR", "PT", "RU", "VN", "JP", "KO", "CN", "TW", "TH"}) {
    Texts texts = TextsOf(language);
    // The five languages listed here are searched for the whole word.
    bool bendsWords = std::string("JP KO CN TW TH").find(language) == std::string::npos;
    for (auto& [step, button] : steps) {
      ASSERT_TRUE(texts.contains(step) && texts.contains(button)) << language << " " << step;
      EXPECT_NE(texts[step].find(StemOf(texts[button], bendsWords)), std::string::npos)
          << language << ": \"" << texts[step] << "\" leads to \"" << texts[button] << "\"";
    }
  }
}

}  // namespace
