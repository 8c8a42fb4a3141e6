// The arena asks the server six things. Whatever comes back, or does not, the player goes on playing.
#include <gmock/gmock.h>

#include "engine/cloud/Http.h"
#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/Server.h"
#include "engine/value/Json.h"
#include "engine/widgets/pointer/Inspect.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/core/GameManager.h"
#include "game/pvp/PvPInfo.h"
#include "game/pvp/PvpConnect.h"
#include "game/pvp/PvpSeason.h"
#include "game/pvp/battle/MainBattle_Pvp.h"
#include "game/pvp/lobby/QX_PvPInfoPanel.h"
#include "game/stage/battle/TestRoad.h"
#include "game/ui/UICtrl.h"

namespace {

constexpr int liar = 4953;  // the port of a server that says whatever the test wants
constexpr const char* questions[] = {"PvP", "PvPLog", "PvPLogGet", "PvPMyRkGet", "PvPRkGet", "PvPRkRangeGet"};
std::map<std::string, std::string, std::less<>> said;

// The lookup is not checked, so `said` must have an entry for each question before anybody asks at
// this port.
std::string Reply(engine::cloud::local::Records&, const engine::cloud::local::ServerRequest& request) {
  return said.find(request.command())->second;
}
// Made when the program loads, before a test runs. The commands are bound to the one port, so the
// same questions asked elsewhere get their honest answers.
const std::vector<engine::cloud::local::ServerCommand> commands = [] {
  std::vector<engine::cloud::local::ServerCommand> all;
  for (const char* question : questions) all.emplace_back(std::vector{liar}, question, Reply);
  return all;
}();

struct PvpAnswers : testing::Test {
  TestRoad road;
  PvpAnswers() {
    for (const char* command : {"skip-tutorial", "nickname Tansy", "give CHARACTER 1 1001", "raise 300 3"})
      road.run(command);
    open();
    if (isOpen(UI_PANEL::QX_Cartoon)) road.run("close QX_Cartoon");
    road.Pass(1);
    // The player himself is among those offered, so 1 means that nobody else has come and more
    // than 1 that the server has answered.
    EXPECT_GT(offered(), 1u);
  }
  // The port is shared by the whole program. Without this, a test that has turned to the liar
  // would leave the next ones there.
  ~PvpAnswers() override { RedisServerConnect::SetPorts("LIVE"); }

  bool isOpen(UI_PANEL panel) { return UICtrl::Inst->IsActivePanel(panel); }
  QX_PvPInfoPanel& lobby() {
    return dynamic_cast<QX_PvPInfoPanel&>(*UICtrl::Inst->GetComponetPanel(UI_PANEL::QX_PvPInfoPanel));
  }
  std::size_t offered() { return lobby().Battle().Offered().size(); }
  void open() { road.run("open QX_PvPInfoPanel"), road.Pass(1); }
  void close() { road.run("close QX_PvPInfoPanel"), road.Pass(1); }
  void choose(TabItemList tab) {
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(tab));
    road.Pass(0.5);
  }
  void everyTab() {
    for (TabItemList tab :
         {TabItemList::PVP_RANKING, TabItemList::PVP_RECORD, TabItemList::PVP_LASTRANKING, TabItemList::PVP_BATTLE})
      choose(tab);
  }
  // Drops what is remembered of the player's ranking and of both lists, so that the panel has to
  // ask for them again.
  void forget() {
    Account::Inst->pvp->MyPvPRankingInfo = nullptr, QX_PvPInfoBase::pvpInst = QX_PvPInfoBase::pvpBattleInst = nullptr;
  }
  // A message to the player is allowed and gets closed, up to five in a row. The panel that waits
  // for a connection must not be left open.
  void expectCalm(const std::string& when) {
    EXPECT_FALSE(isOpen(UI_PANEL::SmallConnectPanel)) << when;
    for (int i = 0; i < 5 && isOpen(UI_PANEL::QX_POPUP_PANEL); i++) road.run("close QX_POPUP_PANEL"), road.Pass(0.5);
  }
  // `question` may be a pattern: "PvP*" covers the six of them, as each name begins that way. The
  // cast throws if the chosen cloud cannot play faults.
  void fault(const char* question, cloud::Fault fault, double seconds = 0) {
    dynamic_cast<cloud::Faults&>(road.world.part<cloud::Cloud>().chosen())
        .add({.call = "http.post", .path = std::string("*/") + question, .fault = fault, .seconds = seconds});
  }
  /// From the lobby into a fight and back.
  void fight(const std::string& when) {
    road.run("click QX_PvPInfoPanel/PvPStart:5");
    // An ASSERT leaves only this helper. The test that called it goes on with its next line.
    ASSERT_TRUE(road.Within(20, [] { return GameManager::Mode == SceneList::PvP && MainBattle::isOnInst(); })) << when;
    ASSERT_TRUE(road.Within(150, [&] { return isOpen(UI_PANEL::QX_PvPResultPanel); })) << when;
    road.Pass(2);
    road.run("click QX_PvPResultPanel/EndPanel");
    EXPECT_TRUE(road.Within(20, [&] { return isOpen(UI_PANEL::QX_PvPInfoPanel); })) << when;
    road.Pass(1);
  }
};

TEST_F(PvpAnswers, NonsenseIsNoAnswer) {
  engine::Map body = PvpConnect::Head(PvpSeason::Now().Key());
  body.set("start", 0), body.set("count", 20);
  // The honest answers are collected first, while the port still leads to the real commands. A
  // question without an answer is kept as an empty object.
  for (const char* question : questions) {
    auto answer = cloud::answer(road, PvpConnect::Ask(question, body));
    said[question] = answer.value_or("{}");
  }
  RedisServerConnect::PortNum = liar;
  // One question lies at a time while the other five stay honest, so a failure names its cause.
  // Six questions with seven answers each make 42 rounds.
  for (const char* question : questions) {
    std::string honest = said[question];
    // From nothing at all and broken JSON, through valid JSON of the wrong shape, to a list of the
    // right shape whose fields cannot be read.
    for (const char* nonsense : {"", "{", "null", "[7,\"x\",{\"rank\":[]}]", "\"sorry\"", R"({"MyRk":"x","Total":-5})",
                                 R"([{"account":"a","nick":"b","GetAllData":"{","team":"[","TeamAttack":"much"}])"}) {
      said[question] = nonsense;
      // Otherwise the tabs could show what they remember and the nonsense would not be asked for.
      forget();
      everyTab();
      expectCalm(std::string(question) + " " + nonsense);
    }
    said[question] = honest;
  }
  // With each answer honest again the list has to fill, so the nonsense has left nothing behind
  // that blocks it.
  everyTab();
  EXPECT_GT(offered(), 1u);
}

/// The arena asks a newcomer for his name, over its open lobby.
TEST_F(PvpAnswers, WhoeverHasJustGotHisNameMayFight) {
  Account::Inst->accountLV->Nick.clear();
  // Opened anew so that the lobby meets him without a name. The name given below has to reach the
  // panel while it stays open.
  close(), open();
  EXPECT_FALSE(lobby().Battle().isConfirmBtnEnable);
  EXPECT_FALSE(lobby().Battle().WhyNot().empty());
  road.run("nickname Tansy");
  road.Pass(0.1);
  EXPECT_TRUE(lobby().Battle().isConfirmBtnEnable);
  auto names = engine::findShown(road.world, "NickNameLabel");
  EXPECT_TRUE(std::ranges::count(names, "Tansy", &engine::Shown::text)) << "his row tells it, too";
}

/// All panels with tabs tell everybody which one is chosen.
TEST_F(PvpAnswers, TabsOfOtherPanelsDoNotCount) {
  // The event goes to whoever listens, so the arena hears a tab that belongs to another panel and
  // must keep its list.
  choose(TabItemList::Raid_Ranking);
  EXPECT_GT(offered(), 1u);
  close(), open();
  EXPECT_GT(offered(), 1u);
}

TEST_F(PvpAnswers, WhoLeavesDoesNotWait) {
  for (const char* question : questions)
    for (cloud::Fault kind : {cloud::Fault::fail, cloud::Fault::delay, cloud::Fault::drop}) {
      std::string when = std::string(question) + " " + std::to_string(int(kind));
      // The 3 seconds outlast the visit to the tabs, which takes 0.5 for each of four, so the
      // panel closes while a delayed answer may still be on its way.
      fault(question, kind, 3);
      forget();
      everyTab();
      close();
      expectCalm(when);
      open();
      // A delayed answer has come after 3 seconds, so 8 are plenty. A dropped one brings nothing,
      // and the wait has to outlast the patience of whoever asked.
      road.Pass(kind == cloud::Fault::drop ? 45 : 8);
      expectCalm(when);
      road.run("cloud on");
      close();
      forget();
      // With the cloud working and the memory cleared, the lobby must recover without a restart.
      open();
      EXPECT_GT(offered(), 1u) << when;
    }
}

TEST_F(PvpAnswers, WhoCannotBeReadIsNotFought) {
  // No text, broken JSON, and valid JSON whose heroes are no map: none of them yields a team,
  // though the opponent's team names 1001.
  for (const char* heroes : {"", "{", R"({"characters":7})"}) {
    auto opponent = std::make_shared<PvPRanking>();
    opponent->account = "somebody", opponent->GetAllData = heroes, *opponent->team = {1001};
    int tickets = Account::Inst->GetTicketCount(REWARD_TYPE::PVP_TICKET);
    lobby().Battle().PvpEnter(opponent, {});
    road.Pass(2);
    EXPECT_TRUE(isOpen(UI_PANEL::QX_POPUP_PANEL)) << "he is told: " << heroes;
    expectCalm(heroes);
    // Refusal has to come before the ticket is taken.
    EXPECT_EQ(Account::Inst->GetTicketCount(REWARD_TYPE::PVP_TICKET), tickets);
    EXPECT_FALSE(lobby().isTouchCloseEnable) << "nothing is in the way";
  }
  // A whole fight from the same lobby shows that the refusals have not left it locked.
  fight("against somebody else");
}

TEST_F(PvpAnswers, LastWeekMayNotBeThere) {
  // First only the search fails, then each call to the documents, so that the panel also meets a
  // failure at any other step.
  for (const char* call : {"documents.find", "documents.*"}) {
    road.run(fmt::format("fault {} fail", call));
    choose(TabItemList::PVP_LASTRANKING);
    road.Pass(1);
    EXPECT_TRUE(isOpen(UI_PANEL::QX_POPUP_PANEL)) << "he is told";
    expectCalm(call);
    road.run("cloud on");
    // Goes back to another tab, so that choosing last week's ranking in the next round is a change
    // again.
    choose(TabItemList::PVP_BATTLE);
  }
  choose(TabItemList::PVP_LASTRANKING);
  EXPECT_GT(engine::findShown(road.world, "RankingLabel").size(), 4u);
}

/// It is read once, and the screen may be another one by then. Behind the hundredth nobody is on the list.
TEST_F(PvpAnswers, HisOwnPlaceOfLastWeekStays) {
  const std::string& me = FirebaseManager::Inst->UserUid();
  // Puts his result among those of the season before, under the key that the panel will read.
  // Place 114 lies outside of the list, so the label can only come from his own record.
  cloud::answer(
      road, FirebaseManager::Inst->Cloud().documents().set(
                fmt::format("{}_PVP/{}/BattleResult/{}", FirebaseManager::Branch(), PvpSeason::Now().Previous(), me),
                {{"rank", 114}, {"nick", "Tansy"}, {"account", me}, {"team", "[1001]"}}));
  // The restart at the end of the first round empties the memory, so the second has to fetch the
  // place again.
  for (const char* when : {"at first", "after a restart"}) {
    choose(TabItemList::PVP_LASTRANKING);
    road.Pass(1);
    auto places = engine::findShown(road.world, "RankingLabel");
    EXPECT_TRUE(std::ranges::count(places, "114", &engine::Shown::text)) << when;
    road.run("restart"), road.run("enter");
    open();
  }
}

/// The row, the result and the server agree on what a fight has moved.
TEST_F(PvpAnswers, FromPlace50AgainstPlace10) {
  // Level 300 is meant to win and level 1 to lose, with the places fixed at 50 and 10: the first
  // moves his points by +23, the second by -11.
  struct {
    int level;
    const char* told;
    std::int64_t moved;
  } fights[] = {{300, "(+23)", 23}, {1, "(-11)", -11}};
  for (auto& [level, told, moved] : fights) {
    road.run(fmt::format("raise {} 1", level));
    // A reference to the account's pointer, not a copy of it, so the checks below follow when the
    // lobby puts a new ranking in its place.
    auto& mine = Account::Inst->pvp->MyPvPRankingInfo;
    std::int64_t before = mine->pvpPoint;
    auto last = lobby().Battle().Offered().back();
    // The last one offered may be the player himself; then the first is taken, so that he does not
    // fight his own entry.
    auto opponent = last == mine ? lobby().Battle().Offered().front() : last;
    mine->ranking = 50, opponent->ranking = 10;
    MainBattle_Pvp::CurrentRanking = opponent;
    GameManager::Inst->LoadScene(SceneList::PvP, false);
    ASSERT_TRUE(road.Within(150, [&] { return isOpen(UI_PANEL::QX_PvPResultPanel); }));
    road.Pass(2);
    // Checked on the result panel first and again in the lobby, where a reckoning of the server
    // that differs would show.
    EXPECT_EQ(mine->pvpPoint, before + moved);
    EXPECT_THAT(engine::findShown(road.world, "LB_Present").at(0).text, testing::HasSubstr(told));
    road.run("click QX_PvPResultPanel/EndPanel");
    EXPECT_TRUE(road.Within(20, [&] { return isOpen(UI_PANEL::QX_PvPInfoPanel); }));
    road.Pass(2);
    EXPECT_EQ(mine->pvpPoint, before + moved) << "as the server says";
  }
}

/// Without a connection his points and his place are still his own, and move as they will.
TEST_F(PvpAnswers, WhatIsKnownOfHimStays) {
  auto& mine = Account::Inst->pvp->MyPvPRankingInfo;
  auto opponent = lobby().Battle().Offered().back();
  if (opponent == mine) opponent = lobby().Battle().Offered().front();
  // The numbers are set by hand because nothing can be fetched: 170 points less the 11 for losing
  // from place 50 against place 10 leave 159.
  mine->pvpPoint = 170, mine->ranking = 50, opponent->ranking = 10;
  // Back to level 1, so that he loses.
  road.run("raise 1 1");
  // From here on each question of the arena fails, so the result and the lobby have only what the
  // account itself knows.
  fault("PvP*", cloud::Fault::fail);
  MainBattle_Pvp::CurrentRanking = opponent;
  GameManager::Inst->LoadScene(SceneList::PvP, false);
  ASSERT_TRUE(road.Within(150, [&] { return isOpen(UI_PANEL::QX_PvPResultPanel); }));
  road.Pass(2);
  EXPECT_THAT(engine::findShown(road.world, "LB_Present").at(0).text, testing::HasSubstr("159"));
  road.run("click QX_PvPResultPanel/EndPanel");
  ASSERT_TRUE(road.Within(20, [&] { return isOpen(UI_PANEL::QX_PvPInfoPanel); }));
  road.Pass(3);
  EXPECT_EQ(mine->pvpPoint, 159);
  EXPECT_EQ(mine->ranking, 50u);
  EXPECT_EQ(Account::Inst->pvp->battleLogs.at(0)->MovePoint, -11) << "it is listed as lost";
}

TEST_F(PvpAnswers, TheOthersComeWithTheServer) {
  close();
  forget();
  fault("PvP*", cloud::Fault::fail);
  open();
  EXPECT_EQ(offered(), 1u) << "the player alone";
  road.run("cloud on");
  // The lobby is not opened again: it has to ask once more by itself within these 6 seconds.
  road.Pass(6);
  EXPECT_GT(offered(), 1u);
}

TEST_F(PvpAnswers, AFightEndsWithoutThem) {
  for (cloud::Fault kind : {cloud::Fault::fail, cloud::Fault::delay, cloud::Fault::drop}) {
    // The fault lasts through the whole fight, from its beginning to the way back into the lobby.
    fault("PvP*", kind, 6);
    fight(std::to_string(int(kind)));
    road.run("cloud on");
    close();
    expectCalm(std::to_string(int(kind)));
    forget();
    open();
    EXPECT_GT(offered(), 1u);
  }
  // The answer is still on its way when the game restarts. The 6 seconds after entering outlast
  // the delay of 5, so a late answer would arrive in the new session.
  fault("PvP*", cloud::Fault::delay, 5);
  forget();
  choose(TabItemList::PVP_RANKING);
  road.run("restart");
  road.run("enter");
  road.Pass(6);
  expectCalm("after a restart");
}

}  // namespace
