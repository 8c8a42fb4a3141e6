/*
 * Follows keys to their texts in one TestGame: with no table, then with a small one, by key, by id
 * and through the label component.
 */
#include "game/tables/texts/LocalizeString.h"

#include <gtest/gtest.h>

#include "engine/value/Value.h"
#include "engine/widgets/Label.h"
#include "game/core/TestGame.h"
#include "game/core/text/Base64Zip.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

TEST(LocalizeString, ShowsItsTextAndStoresItsKey) {
  TestGame game;
  EXPECT_EQ(LocalizationUI::GetUiText("greeting"), "greeting");  // no texts are loaded yet
  // Keys and texts alternate, separated by tabs.
  Excel::SheetList::CreateLocal("EN",
                                Base64Zip::Zip("greeting\tHello\t0\tzero\t__buff_limit_time_over\tover\t99999\tmany"));
  for (auto& [key, text] : std::vector<std::pair<const char*, const char*>>{
           {"greeting", "Hello"}, {"unknown", "unknown"}, {"0", ""}, {"", ""}})
    EXPECT_EQ(LocalizeString(key).ToString(), text);
  engine::Map stored{{"title", LocalizeString("greeting")}};
  EXPECT_EQ(stored["title"].text(), "greeting");

  // A plain lookup finds the entry "0"; only LocalizeString treats that key as nothing.
  EXPECT_EQ(LocalizationUI::GetUiText("0"), "zero");
  // The key differs from the member's name here, so this fails if KeyOf answers with the name.
  EXPECT_EQ(LocalizationUI::GetUiText(Excel::LanguageEnum::buff_limit_time_over), "over");
  EXPECT_EQ(LocalizationUI::GetUiText(Excel::LanguageEnum::NoticeTitle), "NoticeTitle");
  // This number is no member, so KeyOf gives "99999", which the table has; -1 below is not in it
  // and comes back as its own digits.
  EXPECT_EQ(LocalizationUI::GetUiText(Excel::LanguageEnum(99999)), "many");
  EXPECT_EQ(LocalizationUI::GetUiText(Excel::LanguageEnum(-1)), "-1");

  engine::Node& shown = game.node();
  {
    // The key is set after the component is added, yet created() must already read it, hence the
    // scope around both.
    engine::World::Building building(game.world);  // as a template is built
    shown.add<engine::Label>();
    shown.add<LocalizationUI>().code = "greeting";
  }
  EXPECT_EQ(shown.get<engine::Label>()->text(), "Hello");
}

}  // namespace
