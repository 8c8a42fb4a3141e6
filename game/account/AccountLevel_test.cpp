/*
 * Checks the profile against a small level table and a live test account: how experience becomes a
 * level, who is told of a rise, what the level adds to the stats, and when a review is asked for.
 * The stored form is tested in both directions, including values of another type than the profile
 * writes itself. Most tests set fields of the live profile directly and then call the step that
 * works out the rest.
 */
#include "game/account/AccountLevel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/templates/Templates.h"
#include "engine/value/Json.h"
#include "game/account/TestAccount.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/TestGame.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/TestQuests.h"
#include "game/ui/BasePanel.h"
#include "game/ui/UICtrl.h"

namespace {

using App::Enum::STATS;

// An empty panel, registered so that the template in the review test can name it as its class.
struct ReviewPanel : BasePanel {};
REGISTER_COMPONENT(ReviewPanel);

// The account is declared before the reference, since members are made in that order and the
// reference is bound to a part of it.
struct Profile : testing::Test, TestGame, TestSheets {
  TestAccount account;
  AccountLevel& profile = *account->accountLV;

  Profile() {
    // Three levels that cost 10, 20.5 and 1e16. The third row is not in use, which PartyLv and
    // CharLvMax respect, while LevelInit walks through it all the same.
    tables->dic_AccountLv = Excel::TableReader::Read<Excel::AccountLvDic>(
        "1\t10\t1\t\t\t\t3\t50\t1\t1\t1\t2\t20.5\t1\t\t\t\t4\t60\t1\t1\t1\t3\t1e16\t0\t\t\t\t5\t70\t1\t1\t1");
  }
};

TEST_F(Profile, TheLevelFollowsFromTheExperience) {
  struct Case {
    const char* exp;
    int level;
    std::uint64_t inLevel;
  };
  // The first two levels cost 30.5 together, so 30 stays in level 2 and 31 reaches level 3. The
  // long number checks that the rest is exact: 5000000000000030 less 30.5, without its fraction.
  // The last one pays for all three rows and ends at level 4 with 0.
  for (auto [exp, level, inLevel] : {Case{"0", 1, 0},
                                     {"9.9", 1, 9},
                                     {"10", 2, 0},
                                     {"30", 2, 20},
                                     {"31", 3, 0},
                                     {"5000000000000030", 3, 4999999999999999},
                                     {"99999999999999999999", 4, 0}}) {
    profile.exp = exp;
    profile.LevelInit(false);
    EXPECT_EQ(profile.CurrentLV, level) << exp;
    EXPECT_EQ(profile.CurrentExp, inLevel) << exp;
  }
  EXPECT_EQ(tables->dic_AccountLv->PartyLv(), 2);  // the highest in use
  EXPECT_EQ(tables->dic_AccountLv->CharLvMax(), 60);
}

TEST_F(Profile, ANewLevelIsToldOnceAndOnlyOfTheLiveAccount) {
  // Static, because the handler is a plain function pointer and can capture nothing; it is
  // therefore cleared before use.
  static std::vector<std::pair<int, int>> told;
  told.clear();
  GameEventSubject::RegisterHandler(
      GameEventType::ASSETPANEL_USERLEVEL, +[](GameEvent& ge) {
        // Read in a statement of its own, because the order in which two calls among the arguments
        // run is not fixed.
        int before = ge.ReadInt();
        told.emplace_back(before, ge.ReadInt());
      });
  // This profile rises from 3 to 4, but it is not the one that the live account holds, so nothing
  // may be told.
  AccountLevel other("accountLV", fromJson(R"({"exp":"31"})").map());
  other.exp = "99999999999999999999";
  other.LevelInit(false);
  EXPECT_TRUE(told.empty());

  // The first collecting of the data goes from level 1 to 3 in one event, the second finds no
  // change, and the fall back to level 1 is not told.
  profile.setPartyLv("31");
  profile.GetAllData();  // as each save does
  profile.GetAllData();
  profile.exp = 0;
  profile.LevelInit(false);
  EXPECT_THAT(told, testing::ElementsAre(std::pair(1, 3)));
}

TEST_F(Profile, ItStandsWhatOthersHaveWrittenIntoIt) {
  struct {
    // A level that is no number does no harm, as it is never read. A name stored as a number comes
    // back as text, and null as an empty name that is written as null again.
    const char *stored, *nick;
  } cases[] = {
      {R"({"nick":"Lena","level":"?"})", "Lena"}, {R"({"nick":1234567})", "1234567"}, {R"({"nick":null})", ""}};
  for (auto& one : cases) {
    AccountLevel read("accountLV", fromJson(one.stored).map());
    EXPECT_EQ(read.Nick, one.nick);
    EXPECT_EQ(read.GetAllData()["nick"], read.NickOrNone());
  }
}

TEST_F(Profile, TheLevelRaisesGoldAndFromAHundredOnKarma) {
  auto constants = std::make_shared<Excel::CONSTDic>();
  // Halves have an exact float form, so the results can be compared with plain equality.
  constants->AccountLv_GoldBonusRate = constants->AccountLv_TicketBonusRate = 0.5f;
  constants->AccountLv_GoldBonusMaxRate = 60;
  constants->AccountLv_TicketBonusMaxRate = 1;
  tables->dic_CONST = constants;
  struct Case {
    int level;
    float gold, karma;
  };
  // At level 200 both limits take hold: gold would be 100 and is held at 60, karma would be 50 and
  // is held at 1.
  for (auto [level, gold, karma] : {Case{4, 2, 0}, {100, 50, 0}, {101, 50.5f, 0.5f}, {200, 60, 1}}) {
    // Set by hand, since the table of this test only leads up to level 4.
    profile.CurrentLV = level;
    AccountLevel::UpdateGoldLevel(*Account::Inst);
    const StatusDetail& stats = account->AccountState;
    EXPECT_EQ(stats[STATS::AC_LEVEL_GOLD_INCREASE], gold) << level;
    EXPECT_EQ(stats[STATS::AC_LEVEL_KARMA_INCREASE], karma) << level;
    // Up to level 100 the entry itself must be missing; reading it as 0 would not show the
    // difference.
    EXPECT_EQ(stats.TryGetValue(STATS::AC_LEVEL_KARMA_INCREASE) != nullptr, karma > 0) << level;
  }
}

TEST_F(Profile, TheStoredFormComesBack) {
  profile.UID = "me";
  profile.exp = "12345678901234567890123.75";
  profile.reviewedStage = {5, 9};
  profile.runAreaStageType = 2;
  profile.lastCoinTime = 1766448000;
  auto& reports = TestReports::Listen();
  std::string json = toJson(profile.GetAllData());
  // The experience loses its fraction when stored, and the level is 4 because it pays for the
  // whole table.
  EXPECT_EQ(json, R"({"uid":"me","exp":"12345678901234567890123","iconNum":0,"sr":false,"nick":null,"level":4,)"
                  R"("reviewed":[5,9],"isRun":false,"runArea":2,"adCoin":0,"lastCoin":1766448000})");
  EXPECT_EQ(reports.LastUpdate, (TestReports::Update{AchievementManager::AccountLevelUp, 4, -1, true}));
  EXPECT_EQ(toJson(AccountLevel("accountLV", fromJson(json).map()).GetAllData()), json);

  // The stored level of 50 gives way to the 2 that an experience of 10 yields. A document without
  // an id leaves it empty: only a new player is given one.
  AccountLevel bare("accountLV", Map{{"exp", "10"}, {"level", 50}});
  EXPECT_EQ(bare.UID, "");
  EXPECT_EQ(bare.CurrentLV, 2);
}

TEST_F(Profile, TheIdTellsWhenTheAccountWasMade) {
  // The last of these contains every digit once, so each of the ten letters is turned back at
  // least once.
  for (std::int64_t second : {1766448000l, 1999999999l, 9876543210l}) {
    // The quarter of a second must vanish, since the id holds whole seconds.
    TimeControl::SetServerTime(double(second) + 0.25 - TimeControl::GapTime);
    AccountLevel made("accountLV");
    EXPECT_EQ(made.UID.size(), 30u);
    EXPECT_EQ(made.GetCreateAccountTime(), second);
  }
  EXPECT_EQ(AccountLevel("accountLV", Map{{"uid", "--"}}).GetCreateAccountTime(), 0);
  EXPECT_THAT(AccountLevel::RandomString(5), testing::MatchesRegex("[a-zA-Z0-9]{5}"));
}

TEST_F(Profile, TheReviewIsAskedForOnceAStage) {
  addTemplate("UI/StartMain/QX_Review", "<panel class='ReviewPanel'/>");
  UICtrl& panels = node().add<UICtrl>();
  // Closes the panel after each question, so that the next answer does not see one left open.
  auto asked = [&](int stage) {
    profile.CheckReview(stage);
    bool open = panels.IsActivePanel(UI_PANEL::QX_Review);
    panels.EndPanel(UI_PANEL::QX_Review);
    return open;
  };
  auto& cloud = node().add<FirebaseManager>();
  FirebaseManager::Inst = &cloud;
  // Neither address counts as a store page. The refused questions must not note stage 5 either, or
  // the first question with a store would fail.
  for (const char* none : {"", "https://torvale.example/store"}) {
    cloud.AppVersionUpdateURL = none;
    EXPECT_FALSE(asked(5)) << none;
  }
  cloud.AppVersionUpdateURL = "https://store";
  EXPECT_TRUE(asked(5));
  EXPECT_FALSE(asked(5));
  EXPECT_TRUE(asked(6));
  // Asked twice, to show that a legendary reward is not remembered as a stage is.
  for (int reward : {1, 2}) EXPECT_TRUE(asked(AccountLevel::ForLegend)) << reward;
  profile.SendReview();
  EXPECT_FALSE(asked(7));
  EXPECT_FALSE(asked(AccountLevel::ForLegend));
}

}  // namespace
