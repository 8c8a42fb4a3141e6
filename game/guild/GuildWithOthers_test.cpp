// What the player's game tells his guild, and what becomes of it when the cloud fails in between.
#include <gtest/gtest.h>

#include "game/account/AccountLevel.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/core/events/GameEventSubject.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildMission.h"
#include "game/guild/GuildTables.h"
#include "game/guild/passives/GuildBonusText.h"
#include "game/guild/records/GuildRecords.h"
#include "game/quests/AchievementManager.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/heroes/Stats.h"
#include "game/tables/sheets/TableReader.h"
#include "game/tables/texts/LanguageDic.h"

namespace {

/// Texts of the test, as long as it stands.
struct TestTexts {
  explicit TestTexts(const char* sheet) {
    Excel::SheetList::Localization = Excel::TableReader::Read<Excel::LanguageDic>(sheet);
  }
  ~TestTexts() { Excel::SheetList::Localization = nullptr; }
};

struct GuildWithOthers : testing::Test, TestBelongings {
  static constexpr int monsters = 2;  // the mission that counts them
  GuildWithOthers() {
    live().accountLV->Nick = "Ann";
    give(REWARD_TYPE::DIAMOND, 0, 1000);
    wait(guild().DBGetDataGuildTotalList());
    wait(guild().DBUpdateDataGuildMake("G", "Moss", "", 1, 0, {}));
    save();
  }
  GuildControl& guild() { return *live().Guild; }
  static std::string path(std::string_view below) {
    return FirebaseManager::GetDocument_Guild("G") + std::string(below);
  }
  Map at(std::string_view below) { return wait(faults->documents().get(path(below))).value_or(Map()); }
  void change(std::string_view below, Map fields) { wait(faults->documents().merge(path(below), std::move(fields))); }

  void kill(int count) { live().achievement->UpdateQuestData(AchievementManager::MonsterKill, count, -1, true); }
  int stored(int mission) { return int(at(fmt::format("/MISSION/{}", mission))["mspar"].integer()); }
  int known(int mission) {
    for (auto& one : guild().MissionRewards)
      if (one.Index == mission) return one.Parameter;
    return -1;
  }
  int goal(int mission) { return shipped.tables->dic_GuildMission->GetCompleteValue(mission); }
  int claim(int mission) { return wait(guild().DBUpdateDataGuildMissionGetReward(mission)); }
  BigIntegerExtend coins() { return purse(REWARD_TYPE::GUILD_COIN).Value(); }
};

TEST_F(GuildWithOthers, TellsItOfEachMonsterOnce) {
  kill(3);
  faults->add({.call = "documents.transact", .path = "*_GUILD", .fault = cloud::Fault::hold});
  auto telling = guild().DBUpdateDataGuildMissionParameter();
  kill(4);  // while it is on its way
  EXPECT_EQ(known(monsters), -1);
  faults->clear(), faults->release();
  EXPECT_EQ(wait(std::move(telling)), 0);
  EXPECT_EQ(stored(monsters), 3);
  // What could not be told goes with the next save, and a save never fails for it.
  faults->add({.call = "documents.transact", .path = "*_GUILD"});
  EXPECT_TRUE(wait(live().UpdateDataForceAsync()));
  kill(5);
  faults->clear();
  EXPECT_EQ(stored(monsters), 3);
  save();
  EXPECT_EQ(stored(monsters), 12);
  EXPECT_EQ(known(monsters), 12);
  // Another guild has nothing of it.
  kill(6);
  wait(guild().DBUpdateDataGuildMemberLeave());
  EXPECT_TRUE(Excel::GuildMissionDic::UpdateParameter.empty());
}

TEST_F(GuildWithOthers, HasARewardAndItsNoteInOneSave) {
  kill(goal(monsters));
  save();
  const BigIntegerExtend before = coins();
  EXPECT_EQ(claim(monsters), 0);
  EXPECT_GT(coins(), before);
  EXPECT_EQ(at("")["exp"].integer(), 0) << "nothing is stored before the reward is";
  // Until then it counts as taken here, whatever the guild says.
  wait(guild().DBUpdateDataGuildMissionParameter());
  EXPECT_EQ(claim(monsters), FirebaseManager::DBResult_ErrorGuildRewardGet);
  // A game that ends now has neither.
  wait(manager().GetUserDB());
  EXPECT_EQ(coins(), before);
  wait(guild().DBUpdateDataGuildMissionParameter());
  EXPECT_EQ(claim(monsters), 0);
  loadAnew();
  EXPECT_GT(coins(), before);
  EXPECT_EQ(at("")["exp"].integer(), 10);
  wait(guild().DBUpdateDataGuildMissionParameter());
  EXPECT_EQ(claim(monsters), FirebaseManager::DBResult_ErrorGuildRewardGet);
}

/// A master who was away for a week, and somebody who was refused: both find no entry of their own, and no note. Who
/// has been told once is not told again, and who closes the game before hears of it the next time.
TEST_F(GuildWithOthers, TellsAReplacedMasterAndNoRefusedApplicant) {
  for (const char* known : {"Moss", ""}) {
    wait(faults->documents().merge(manager().Origin(), {{"Guild", Map{{"uid", "G"}}}}));
    wait(faults->documents().remove(path("/MEMBER/" + manager().UserUid())));
    wait(faults->documents().merge("LIVE_RANKING/" + manager().UserUid(), {{"tribeName", known}}));
    wait(manager().GetUserDB());
    EXPECT_FALSE(guild().IsMembershipGuild());
    const int loss = *known ? FirebaseManager::DBResult_ErrorGuildNotMember : 0;
    loadAnew();
    loadAnew();
    EXPECT_EQ(guild().TakeLoss(), loss);
    EXPECT_EQ(guild().TakeLoss(), 0);
    loadAnew();
    EXPECT_EQ(guild().Loss(), 0);
    EXPECT_LE(guild().ExitCooltimeLeft(), 0) << "he may come back at once";
  }
}

/// Each of these comes from a button of another page.
TEST_F(GuildWithOthers, TellsWhoIsOutWhateverHeDoes) {
  std::function<int()> presses[] = {
      [&] { return claim(monsters); },
      [&] { return wait(guild().SupportBox(false)); },
      [&] { return wait(guild().DBUpdateDataGuildActiveStory(GuildControl::ActiveStoryType_Message, "hi")); },
  };
  const Map mine = at("/MEMBER/" + manager().UserUid()), all = at("");
  for (bool hasEnded : {false, true})
    for (auto& press : presses) {
      change("", all), change("/MEMBER/" + manager().UserUid(), mine);
      wait(faults->documents().merge(manager().Origin(), {{"Guild", Map{{"uid", "G"}}}}));
      guild().SetGuildUID("G");
      ASSERT_EQ(wait(guild().DBGetDataGuildMyGuildInfo(false)), 0);
      wait(faults->documents().remove(hasEnded ? path("") : path("/MEMBER/" + manager().UserUid())));
      press();
      EXPECT_FALSE(guild().IsMembershipGuild());
      EXPECT_EQ(guild().TakeLoss(), hasEnded ? FirebaseManager::DBResult_ErrorGuildNotExists
                                             : FirebaseManager::DBResult_ErrorGuildNotMember);
    }
}

TEST_F(GuildWithOthers, PaysForAPointThatIsThereAndGivesOneADay) {
  EXPECT_EQ(wait(guild().LookAtBox()), 0);
  EXPECT_EQ(wait(guild().SupportBox(false)), 0);
  faults->add({.call = "documents.transact", .path = "*_GUILD"});
  EXPECT_ANY_THROW(wait(guild().SupportBox(true)));
  EXPECT_EQ(purse(REWARD_TYPE::DIAMOND).Value(), 1000);
  faults->clear();
  EXPECT_EQ(wait(guild().SupportBox(true)), 0);
  EXPECT_EQ(purse(REWARD_TYPE::DIAMOND).Value(), 950);
  EXPECT_EQ(wait(guild().SupportBox(true)), FirebaseManager::DBResult_ErrorGuildRewardGet);
  frames();
  EXPECT_EQ(guild().Box.Points(), 2);
  EXPECT_EQ(guild().Box.Log().size(), 2u);
  // A save that began before does not give the day's point back.
  guild().lastSupportTime = 0;
  loadAnew();
  EXPECT_NE(guild().lastSupportTime, 0);
}

TEST_F(GuildWithOthers, ReadsTheLogOfItsBoxAsOthersMayHaveWrittenIt) {
  TestTexts texts("Trive_Assist_001\t{0} gave\tTrive_History_006\tfull: {0}\tBox\tEmber Chest\tOther\t{0} lies");
  wait(guild().LookAtBox());
  auto writes = [&](const char* id, const char* text, const char* param) {
    change(fmt::format("/SupplyBox/BOX/GUILD_BOX_LOG/{}", id), {{"localKey", text}, {"sender", param}, {"time", id}});
  };
  writes("1", "Trive_Assist_001", "Box");  // somebody is called so
  writes("2", "Trive_History_006", "Box");
  writes("3", "Other", "Ann");
  frames(20);
  std::vector<std::string> lines;
  for (auto& line : guild().Box.Log()) lines.push_back(line.text);
  EXPECT_EQ(lines, (std::vector<std::string>{"full: Ember Chest", "Box gave"}));
}

TEST_F(GuildWithOthers, HearsNothingOfABoxThatIsNoLongerHis) {
  wait(guild().LookAtBox());
  frames(20);
  EXPECT_TRUE(guild().Box.IsKnown());
  // The last one leaves while his game saves and looks: nothing comes to stand below a guild that is no more.
  kill(5);
  auto leaving = guild().DBUpdateDataGuildMemberLeave();
  auto looking = guild().LookAtBox();
  auto telling = guild().DBUpdateDataGuildMissionParameter();
  auto counting = guild().DBUpdateDataGuildTPoint(false);
  wait(std::move(leaving)), wait(std::move(looking)), wait(std::move(telling)), wait(std::move(counting));
  save();
  EXPECT_FALSE(guild().Box.IsKnown());
  for (const char* below : {"/MISSION", "/SupplyBox", "/SupplyBox/BOX/GUILD_BOX_LOG", "/MEMBER", "/PASSIVE"})
    EXPECT_TRUE(wait(faults->documents().find(path(below))).empty()) << below;
  EXPECT_EQ(TestCloudGame::stored(FirebaseManager::GetDocument_GuildRank("G")), "absent");
}

TEST_F(GuildWithOthers, CountsItsPointsEveryTenMinutesFromTheFirstBattleOn) {
  auto points = [&] {
    return fromJson(TestCloudGame::stored(FirebaseManager::GetDocument_GuildRank("G")))["tp"].integer();
  };
  live().loopStageNum->MaxClearStage = 77;
  wait(guild().DBUpdateDataGuildTPoint(true));
  device.pass(599'000'000'000), frames();
  wait(guild().DBUpdateDataGuildTPoint(true));
  EXPECT_NE(points(), 77);
  device.pass(2'000'000'000), frames();
  wait(guild().DBUpdateDataGuildTPoint(true));
  EXPECT_EQ(points(), 77);
}

TEST_F(GuildWithOthers, RoundsBonusesToTheEvenNeighbour) {
  TestTexts texts("");
  Excel::GuildPassive gold;
  gold.Type = int(App::Enum::STATS::AC_STAGE_GOLD_GET_UP);
  EXPECT_EQ(GuildBonusText::Rounded(gold, 0.125f), "+12%");
  EXPECT_EQ(GuildBonusText::Rounded(gold, 0.135f), "+14%");
  EXPECT_EQ(GuildBonusText::Value(gold, 0.07f), "7.00%");
}

}  // namespace
