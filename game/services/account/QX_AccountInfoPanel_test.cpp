/*
 * Checks the account's panels against the shipped sheets and a test account: which bonus texts a
 * level brings, which faces are unlocked and what a click on one does, and which names are
 * accepted. The first two tests change the account and then open a panel, so that the texts and
 * clicks come from the new state. The last two call the static checks for names and need no panel.
 */
#include "game/services/account/QX_AccountInfoPanel.h"

#include <gtest/gtest.h>

#include "engine/device/Files.h"
#include "engine/value/Json.h"
#include "game/account/TestAccount.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/guild/join/QX_GuildPopupMakeBase.h"
#include "game/services/account/QX_NickNamePanel.h"
#include "game/services/account/QX_ProfilePanel.h"
#include "game/tables/sheets/ShippedSheets.h"
#include "game/tables/texts/NickfilterDic.h"
#include "game/ui/TestPanels.h"

namespace {

// Opening ends the panel first, so a loop over several cases doesn't look at the texts of the case
// before. The game runs 0.3 seconds after each step to carry it out.
struct AccountScreens : testing::Test, TestPanels {
  ShippedSheets shipped;
  TestAccount account;
  void open(UI_PANEL panel) {
    ui().EndPanel(panel);
    run(0.3);
    ui().ShowPanel(panel);
    run(0.3);
  }
};

TEST_F(AccountScreens, TheLevelBringsMoreUntilItsMost) {
  struct Case {
    int level;
    const char *gold, *nextGold, *karma, *nextKarma;
  };
  // At 40 gold gives 40% and the next level 41%. From 100 on gold has reached its most: the label
  // for the present value is empty and the other one holds +100%. Karma begins only at 101, with
  // 1% and 2% to come.
  for (const Case& at : {Case{40, "+40.00%", "+41.00%", "", ""}, Case{99, "+99.00%", "+100.00%", "", ""},
                         Case{100, "", "+100.00%", "", ""}, Case{101, "", "+100.00%", "+1.00%", "+2.00%"}}) {
    account->accountLV->CurrentLV = at.level;
    open(UI_PANEL::QX_AccountInfoPanel);
    EXPECT_EQ(textOf("AccountLvGoldPrev"), at.gold) << at.level;
    EXPECT_EQ(textOf("AccountLvGoldNext"), at.nextGold) << at.level;
    EXPECT_EQ(textOf("accountLvKarmaPrev"), at.karma) << at.level;
    EXPECT_EQ(textOf("accountLvKarmaNext"), at.nextKarma) << at.level;
  }
}

TEST_F(AccountScreens, AFaceIsUnlockedByWhatItShows) {
  auto& rows = *Excel::SheetList::Inst->dic_AccountPortrait;
  // A row that asks for a level is tried one level below its count. The other rows get level 1000,
  // which shows that no level makes up for what the account doesn't own.
  for (auto& row : rows.Values()) {
    account->accountLV->CurrentLV = row.CaseCount - 1;
    if (row.CaseType != 1) account->accountLV->CurrentLV = 1000;
    EXPECT_FALSE(QX_ProfilePanel::IsUnlocked(row)) << row.idx;
  }
  account->accountLV->CurrentLV = 10;
  account.Own(1001);
  open(UI_PANEL::QX_ProfilePanel);
  // InitChild names the node of each icon after the picture of its row, and these clicks rely on
  // that. The first face is locked: the account keeps icon 0 and a hint appears.
  click("face_02_01_s");
  run(0.4);
  EXPECT_EQ(account->accountLV->PartyIcon, 0);
  EXPECT_NE(textOf("LimitedAccountlv"), "");
  click("face_01_01_s");
  // Choosing a face closes the panel 0.1 seconds later, so 0.3 are enough to see it gone.
  run(0.3);
  EXPECT_EQ(account->accountLV->PartyIcon, 2);
  EXPECT_FALSE(isOpen(UI_PANEL::QX_ProfilePanel));
}

TEST_F(AccountScreens, ANameFollowsTheRules) {
  struct Case {
    const char *name, *fault;
  };
  // Length is judged first, then sameness, then the signs, and the list of forbidden names last.
  // The lone emoji is one sign but counts as two units, so it passes the length and fails as no
  // letter. The Thai word with marks is good because it begins with a consonant, while the pair of
  // bare marks isn't. The byte ff is no valid text and is read as sign 0.
  for (auto [name, fault] : {Case{"A", "UI_ETC_302"},
                             {"Abcdefghijkl", ""},
                             {"Abcdefghijklm", "UI_ETC_303"},
                             {"Lena", "UI_NOTHING_CHANGED"},
                             {"Tor vale", "UI_ETC_136"},
                             {"Tor_vale", "UI_ETC_136"},
                             {"Tor\U0001F600", "UI_ETC_136"},
                             {"\U0001F600", "UI_ETC_136"},    // two units
                             {"\U0001D538bc", "UI_ETC_136"},  // a letter, but in no font
                             {"Abc\u3164", "UI_ETC_136"},     // looks like "Abc"
                             {"한글이름", ""},
                             {"José7", ""},
                             {"ไทย", ""},
                             {"น้ำผึ้ง", ""},
                             {"\u0E49\u0E31", "UI_ETC_136"},
                             {"Ab\xff", "UI_ETC_136"},
                             {"Moderator7", "UI_ETC_305"}})
    EXPECT_EQ(QX_NickNamePanel::FaultOf(name, "Lena"), fault) << name;
}

/// Whoever reads them in a ranking may want one like it.
TEST_F(AccountScreens, RivalsAndTheirGuildsFollowThemToo) {
  for (auto [file, place] : {std::pair("rivals", "RANKING_RIVALS"), std::pair("infinity", "INFINITY_RIVALS")}) {
    auto text = engine::readFile(engine::programFolder() / fmt::format("../../content/cloud/{}.json", file));
    ASSERT_TRUE(text);
    auto rivals = engine::fromJson(*text)[place].list();
    // Without this an empty list would pass, as the loop below would have nothing to check.
    EXPECT_GT(rivals.size(), 20u);
    for (auto& rival : rivals) {
      const std::string name = rival["nick"].text(), guild = rival["tribeName"].text();
      EXPECT_EQ(QX_NickNamePanel::FaultOf(name, ""), "") << name;
      if (!guild.empty()) EXPECT_EQ(QX_GuildPopupMakeBase::FaultOf(guild), "") << guild;
    }
  }
}

}  // namespace
