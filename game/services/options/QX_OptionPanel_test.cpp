/*
 * Drives the options screen through its visible texts, as a player would, and then checks the
 * settings, the stored preferences and what the test device was asked to do. The fixture opens the
 * panel at once, so a test that needs another starting state has to close it and open it again.
 * The cases cover switches, lists of choices, outside links, the support mail and the languages.
 */
#include "game/services/options/QX_OptionPanel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/Preferences.h"
#include "engine/value/Json.h"
#include "game/account/TestAccount.h"
#include "game/core/text/Base64Zip.h"
#include "game/core/text/ReadLocalJsonData.h"
#include "game/services/options/GameOption.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/sheets/TableReader.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LanguageList.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/SleepTimeoutPanel.h"
#include "game/ui/TestPanels.h"

namespace {

/// As whoever runs the game does it, in the texts.
void UseOwnAddresses() {
  // The export is a packed JSON object with one text per language, and each of those is packed
  // once more, hence the second UnZip.
  const Value pack = fromJson(Base64Zip::UnZip(*readFile(programFolder() / "data/export")));
  std::string texts = Base64Zip::UnZip(pack["EN"].text());
  // Ends because the replacement does not contain the text that is searched for.
  for (std::string_view example = ".example"; texts.find(example) != texts.npos;)
    texts.replace(texts.find(example), example.size(), ".game");
  Excel::SheetList::Localization = Excel::TableReader::Read<Excel::LanguageDic>(texts);
}

struct OptionScreen : testing::Test, TestPanels {
  TestAccount account;
  OptionScreen() { open(); }
  void open() {
    ui().ShowPanel(UI_PANEL::QX_OptionPanel);
    // Gives the panel time to open before the first click.
    run(0.3);
  }
};

TEST_F(OptionScreen, ASwitchIsStoredAndKeptOnTheDevice) {
  click("Sound effects");
  EXPECT_FALSE(GameOption::EffectSound());
  EXPECT_EQ(account->option->_e, 0);
  // The setting must also reach the preferences, not just the account object.
  EXPECT_THAT(world.part<Preferences>().text("GameOption"), testing::HasSubstr("\"_e\":0"));
  click("Sound effects");
  EXPECT_TRUE(GameOption::EffectSound());

  // A value other than 0 and 1 is also switched off by one click: 2 becomes 0, not 1.
  GameOption::VSync(2);
  click("Vertical sync");
  EXPECT_EQ(GameOption::VSync(), 0);
}

TEST_F(OptionScreen, AFrameRateIsChosenFromItsList) {
  // While the list is closed, the button itself carries the present value, so this click opens the
  // list and the next one picks from it.
  click("60");
  click("45");
  EXPECT_EQ(GameOption::FrameRate(), 45);
  EXPECT_EQ(device.frameRate, 45);
  EXPECT_EQ(textOf("30"), "") << "the list has closed";
  // The button now reads 45, so this opens the list again.
  click("45");
  click("30");
  EXPECT_EQ(GameOption::FrameRate(), 30);
}

TEST_F(OptionScreen, StandbyNowComesAlsoWhenItIsSwitchedOff) {
  account->option->SetSleepTimeOut(0);
  // An entry reads its setting when the panel is set up. After a change behind its back the panel
  // must be opened anew before the button says "Off".
  ui().EndPanel(UI_PANEL::QX_OptionPanel), run(0.3), open();
  click("Off");
  click("Now");
  EXPECT_TRUE(SleepTimeoutPanel::rightnowSleepActive);
  EXPECT_FALSE(isOpen(UI_PANEL::QX_OptionPanel));
  EXPECT_FALSE(GameOption::SleepTimeOut());
}

TEST_F(OptionScreen, AnAddressThatIsStillAnExampleIsNotOpened) {
  for (const char* button : {"Support", "Coupon", "Community"}) {
    click(button);
    EXPECT_EQ(textOf("LB_Text01"), "There is no address for this yet.") << button;
    // The popup must be gone before the next button is pressed, or its old text could satisfy the
    // next check.
    ui().EndPanel(UI_PANEL::QX_POPUP_PANEL), run(0.3);
  }
  EXPECT_TRUE(device.opened.empty());
}

TEST_F(OptionScreen, TheSupportMailSaysWhoWrites) {
  UseOwnAddresses();
  account->accountLV->UpdateNick("Jörg");
  click("Support");
  ASSERT_EQ(device.opened.size(), 1u);
  std::string mail;
  const std::string& sent = device.opened[0];
  // Blanks have to be sent as %20, since a plus sign in a mailto link stays a plus sign.
  EXPECT_EQ(sent.find('+'), sent.npos);
  EXPECT_EQ(sent.find(' '), sent.npos);
  for (std::size_t i = 0; i < sent.size(); i++)
    if (sent[i] == '%') {
      // Two hex digits make one byte: "%20" gives 32, a blank. The "ö" of the name arrives as two
      // such bytes and is whole again once both are appended.
      mail += char(std::stoi(sent.substr(i + 1, 2), nullptr, 16));
      // Skips the two digits; the loop itself steps over the percent sign.
      i += 2;
    } else
      mail += sent[i];
  EXPECT_THAT(mail, testing::StartsWith("mailto:support@torvale.game?subject=Torvale: a question&body="));
  for (const std::string& part :
       {std::string("Device: driven(Handheld)\n"), "User ID: " + account->UID(), std::string("Name: Jörg\n")})
    EXPECT_THAT(mail, testing::HasSubstr(part));
}

// --- languages -------------------------------------------------------------------------------------------------------

TEST_F(OptionScreen, OnlyLanguagesWithTextsCanBeChosen) {
  auto languageNow = [] { return Excel::SheetList::Language(); };
  ASSERT_EQ(languageNow(), Excel::LanguageList::EN);
  // German stays in the list but has no texts here, so clicking it must not select it.
  ReadLocalJsonData::ReadableLanguage = {Excel::LanguageList::EN, Excel::LanguageList::KO};
  click("English");
  run(0.3);
  ASSERT_TRUE(isOpen(UI_PANEL::QX_LanguagePanel));
  click("Deutsch");
  click("OK");
  run(0.1);
  EXPECT_FALSE(isOpen(UI_PANEL::QX_LanguagePanel)) << "nothing was chosen";
  EXPECT_EQ(languageNow(), Excel::LanguageList::EN);

  click("English");
  run(0.3);
  click("한국어");
  click("OK");
  run(0.3);
  EXPECT_EQ(languageNow(), Excel::LanguageList::KO);
  EXPECT_EQ(world.part<Preferences>().text("userLanguage"), "KO");
  ASSERT_TRUE(isOpen(UI_PANEL::QX_POPUP_PANEL));
  EXPECT_EQ(QX_NoticePanel::ViewPopupPanel("Another message"), nullptr) << "the game must start anew";
}

TEST_F(OptionScreen, AListOfLanguagesOffersTheSameOnes) {
  ui().EndPanel(UI_PANEL::QX_OptionPanel), run(0.3);
  addTemplate(
      "UI/QX_OptionPanel",
      "<panel class='QX_OptionPanel'><use path='UI/UIContent/OptionList' Toggle='Language' at='0 300'/></panel>");
  ReadLocalJsonData::ReadableLanguage = {Excel::LanguageList::EN, Excel::LanguageList::KO};
  open();
  click("OnClickToggle");
  std::vector<std::string> offered;
  // The choices are the buttons that sit directly below an Arrangement. English is disabled as the
  // present language and the others for want of texts, which leaves Korean.
  for (auto& label : ui().node().findAll<Button>())
    if (label->node().active() && label->isEnabled() && label->node().parent()->get<Arrangement>())
      offered.push_back(label->node().find<Label>()->text());
  EXPECT_THAT(offered, testing::ElementsAre("한국어"));
}

}  // namespace
