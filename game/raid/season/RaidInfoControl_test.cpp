#include "game/raid/season/RaidInfoControl.h"

#include <gmock/gmock.h>

#include "game/characters/collections/TestBelongings.h"
#include "game/raid/season/RaidTables.h"
#include "game/shop/TicketBaseMap.h"
#include "game/tables/sheets/TestTable.h"

namespace {

using cloud::Fault;

/// The third season, whose chain is the third, too; a cloud with the raid's server in it.
struct Raids : testing::Test, TestBelongings {
  Raids() { device.data = programFolder() / "data"; }
  RaidInfoControl& raid() { return *live().Raid; }
  int tickets() { return live().ticket->RaidTicket().Count(); }
  void look() {
    raid().RaidSheetControl();
    for (int i = 0; i < 200 && raid().isEnableRaidTime && !raid().IsReady(); i++) frames();
  }
  void pass(int seconds) { frames(60 * seconds); }
  /// An attempt that takes this share off. Answers the player's place and how many there are.
  std::pair<std::int64_t, std::int64_t> hit(float share) {
    pass(1);
    std::optional<std::pair<std::int64_t, std::int64_t>> answer;
    BigIntegerExtend damage = raid().CurrentBattleLog->BossDamage() + raid().BossGroupSheet->MaxHp * share;
    GameManager::Inst->start(raid().RaidSetMyLogEndConnect(damage, [&](auto place, auto total) {
      EXPECT_FALSE(answer) << "once only";
      answer = {place, total};
    }));
    for (int i = 0; i < 1200 && !answer; i++) frames();
    return answer.value_or(std::pair(-1, -1));
  }
  float left() {
    BigIntegerExtend whole = raid().BossGroupSheet->MaxHp;
    return ((whole - raid().CurrentBattleLog->BossDamage()) / whole).ToFloat();
  }
  int boss() { return raid().BossGroupSheet->idx; }
  int lettersOfKills() {
    return int(std::ranges::count_if(letters(), [](auto& one) { return one.id.starts_with("Raid_"); }));
  }
};

TEST_F(Raids, EveryWoundStays) {
  look();
  ASSERT_TRUE(raid().IsReady());
  EXPECT_EQ(boss(), 301);
  int before = tickets();
  live().accountLV->Nick = "Tansy";
  auto [place, total] = hit(0.4f);
  EXPECT_EQ(place, 1);
  EXPECT_EQ(total, 1);
  EXPECT_NEAR(left(), 0.6f, 0.001f);
  raid().CurrentBattleLog->BattleAttakMonster()[RaidBattleLog::BossKey] = "12";
  hit(0.4f);
  loadAnew(), look();  // as after a start
  EXPECT_EQ(boss(), 301);
  EXPECT_NEAR(left(), 0.2f, 0.001f);
  EXPECT_EQ(raid().CurrentBattleLog->BattleAttakMonster()[RaidBattleLog::BossKey], "12");
  EXPECT_THAT(stored("LIVE_RAID_RECORD/3/PLAYERS/" + manager().UserUid()), testing::HasSubstr("Tansy"));
  EXPECT_EQ(lettersOfKills(), 0);
  hit(0.4f);
  EXPECT_EQ(boss(), 302);
  EXPECT_EQ(left(), 1);
  EXPECT_EQ(tickets(), before - 3);
  EXPECT_EQ(lettersOfKills(), 1);
  loadAnew(), look();
  EXPECT_EQ(boss(), 302);
  EXPECT_EQ(raid().CurrentRaidGroup.size(), 2u);
  hit(0.1f);
  EXPECT_EQ(lettersOfKills(), 1) << "one for each boss and season";
}

/// Between two starts the sheet may give him other HP.
TEST_F(Raids, ThePartOfTheBossThatWasLeftStaysLeft) {
  look();
  hit(0.4f);
  const RaidBattleLog last = *raid().CurrentBattleLog;
  const std::string total = raid().CurrentPlayRaid->TotalDamage;
  for (float timesTheHp : {1000.f, 0.001f}) {
    SCOPED_TRACE(timesTheHp);
    RaidBattleLog then = last;
    std::string damage = (last.BossDamage() * timesTheHp).ToOriginString(true);
    then.BossBattleAttack = then.BattleAttakMonster()[RaidBattleLog::BossKey] = damage;
    then.UpdateDataRefresh();
    wait(faults->documents().merge("LIVE_RAID_RECORD/3/PLAYERS/" + manager().UserUid(),
                                   {{"battleLog", NJson::Encode(then)}, {"TotalDamage", damage}}));
    loadAnew(), look();
    EXPECT_NEAR(left(), 0.6f, 0.001f);
    raid().CurrentBattleLog->ResetRaidBattleData();  // as after an attempt that was broken off
    EXPECT_EQ(raid().CurrentBattleLog->BattleAttakMonster()[RaidBattleLog::BossKey],
              raid().CurrentBattleLog->BossBattleAttack);
    EXPECT_NEAR((BigIntegerExtend(raid().CurrentPlayRaid->TotalDamage) / total).ToFloat(), 1, 0.001f);
  }
}

TEST_F(Raids, ABattleThatTheServerHasNotHeardOfIsSentBeforeTheNextQuestion) {
  look();
  faults->add({.call = "http.post", .path = "*RaidSetMyLog"});
  int before = tickets();
  EXPECT_EQ(hit(1), std::pair(std::int64_t(0), std::int64_t(0)));
  EXPECT_EQ(tickets(), before - 1);
  EXPECT_EQ(lettersOfKills(), 0);
  faults->clear();
  wait(manager().GetUserDB());  // killed right after it
  look();
  EXPECT_EQ(boss(), 302);
  EXPECT_EQ(lettersOfKills(), 1);
  EXPECT_EQ(stored(manager().Origin() + "/RaidLog/Unsent"), "absent");
}

/// An empty record in place of the season's would be written over it by the next battle.
TEST_F(Raids, WithoutTheServerNothingIsKnownAndNobodyAsksInEveryFrame) {
  look();
  hit(1);
  struct {
    const char *name, *call;
  } cases[] = {{"the record", "*/RaidGetMy"}, {"the log", "*/RaidGetMyLog"}};
  for (auto& [name, call] : cases) {
    SCOPED_TRACE(name);
    faults->add({.call = "http.post", .path = call});
    look();
    EXPECT_FALSE(raid().isEnableRaidTime);
    EXPECT_FALSE(raid().CurrentPlayRaid);
    int asked = faults->count("http.post");
    for (int i = 0; i < 60; i++) raid().RaidSheetControl(), frames();
    EXPECT_EQ(faults->count("http.post"), asked);
    faults->clear();
    pass(11), look();
    ASSERT_TRUE(raid().IsReady());
    EXPECT_EQ(boss(), 302);
  }
}

TEST_F(Raids, NothingShowsBeforeBothAnswersAreThere) {
  faults->add({.call = "http.post", .path = "*/RaidGetMyLog", .fault = Fault::hold});
  look();
  EXPECT_TRUE(raid().isEnableRaidTime);
  EXPECT_FALSE(raid().IsReady());
  auto old = Account::Inst;
  wait(manager().GetUserDB());  // somebody else signs in meanwhile
  faults->clear(), faults->release(), frames(10);
  EXPECT_FALSE(old->Raid->IsReady()) << "the answer goes nowhere";
  EXPECT_FALSE(raid().IsReady());
}

TEST_F(Raids, TheSeasonIsTheFirstOpenOneOfTheSheet) {
  shipped.tables->dic_BossRaidMain = TestTable<Excel::BossRaidMainDic>(
      {"idx=1 GroupID=1 OpenDay=100 CloseDay=200", "idx=2 GroupID=1 OpenDay=300 CloseDay=400",
       "idx=3 GroupID=1 OpenDay=250 CloseDay=260", "idx=4 GroupID=77 OpenDay=500 CloseDay=600"});
  struct {
    int now, open, next;
  } cases[] = {{100, 1, 0}, {200, 1, 0}, {201, 0, 250}, {255, 3, 300}, {261, 0, 300}, {550, 0, 0} /* no bosses */};
  for (auto& [now, open, next] : cases) {
    SCOPED_TRACE(now);
    TimeControl::CurTime = now;
    raid().RaidSheetControl();
    EXPECT_EQ(raid().isEnableRaidTime, open > 0);
    EXPECT_EQ(raid().CurrentSheet ? raid().CurrentSheet->idx : 0, open);
    EXPECT_EQ(raid().NextOpenRaidDay, next);
  }
}

}  // namespace
