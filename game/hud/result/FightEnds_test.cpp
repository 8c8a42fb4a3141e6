// The end of a fight is booked once in every mode, however often somebody calls it, and whatever opens its result.
#include <gmock/gmock.h>

#include "engine/value/Json.h"
#include "game/core/GameManager.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/GuildRaidTables.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/kingdom/KingdomLadder.h"
#include "game/kingdom/KingdomManager.h"
#include "game/pvp/PvPInfo.h"
#include "game/pvp/battle/MainBattle_Pvp.h"
#include "game/stage/battle/TestRoad.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/BasePanel.h"
#include "game/ui/UICtrl.h"

namespace {

// Enters the first stage of the kingdom ladder with two heroes. The status is filled first and the
// scene loaded last, so the scene finds the stage and the team in place.
void Kingdom() {
  constexpr auto ladder = CKStatus::GAME_MODE::NowKingdom;
  CKStatus::Now.SetKingdom(*KingdomLadder(ladder).Stage(1), ladder);
  CKStatus::Now.joins = std::make_shared<std::vector<int>>(std::vector{1001, 1002});
  CKStatus::Now.isFought = true;
  GameManager::Inst->LoadScene(SceneList::Elevator, false);
}

// The opponent borrows the player's own account, so the test needs no second one; a team of one
// hero stands against two.
void Arena() {
  auto opponent = std::make_shared<PvPRanking>();
  opponent->account = "mirror", opponent->ranking = 10, *opponent->team = {1001};
  opponent->SetAccount(Account::Inst);
  *Account::Inst->pvp->team = {1001, 1002};
  MainBattle_Pvp::CurrentRanking = opponent;
  GameManager::Inst->LoadScene(SceneList::PvP, false);
}

// The roulette result is written after BeginDay, so that nothing this call does to the day can
// overwrite it.
void Giant() {
  RouletteDungeon& day = *Account::Inst->rouletteDungeon;
  day.BeginDay();
  day.StoneRouletteResult = 211;
  GameManager::Inst->LoadScene(SceneList::DaeSoongSoong, false);
}

// Takes the first monster of the sheet as the opponent. The heroes are appended to the guild team,
// which is not emptied before.
void GuildRaid() {
  GuildRaidControl& raid = *Account::Inst->Guild->raid;
  raid.CurrentBattle = &*Excel::SheetList::Inst->dic_GuildBattleMonsterData->Values().begin();
  for (int id : {1001, 1002}) raid.guildBattleTeam->emplace_back().CharacterIdx = id;
  GameManager::Inst->LoadScene(SceneList::GuildRaid, false);
}

// One row for each mode that the test plays. A mode is entered either by a command of the test
// road or by a function, and the other of the two is null. The result panel is the one that the
// test opens too early on purpose.
struct {
  const char* name;
  SceneList mode;
  const char* command;
  void (*enter)();
  UI_PANEL result;
  REWARD_TYPE ticket;
} modes[] = {
    {"raid", SceneList::Raid, "raid", nullptr, UI_PANEL::QX_RaidResultPanel, REWARD_TYPE::Raid_Ticket},
    {"guild raid", SceneList::GuildRaid, nullptr, GuildRaid, UI_PANEL::QX_GuildResultPanel, REWARD_TYPE::NONE},
    {"arena", SceneList::PvP, nullptr, Arena, UI_PANEL::QX_PvPResultPanel, REWARD_TYPE::PVP_TICKET},
    {"kingdom", SceneList::Elevator, nullptr, Kingdom, UI_PANEL::QX_CKResultPanel, REWARD_TYPE::CK_Ticket},
    {"roulette dungeon", SceneList::Dungeon, nullptr, [] { GameManager::Inst->LoadScene(SceneList::Dungeon, false); },
     UI_PANEL::QX_RouletteDungeonClearPanel, REWARD_TYPE::DUNGEON_TICKET},
    {"stone dungeon", SceneList::DaeSoongSoong, nullptr, Giant, UI_PANEL::QX_DaeSoongSoongResultPanel,
     REWARD_TYPE::DaeSoongSoong_Ticket},
    {"infinity dungeon", SceneList::Infinity, "infinity fight 1", nullptr, UI_PANEL::QX_InfinityDGClearPanel,
     REWARD_TYPE::NONE},
};

/// Whatever a fight may pay, or book.
std::string Owned() {
  // Two states are compared as one JSON text. Only the chosen parts go into it, so a change
  // elsewhere in the account's data cannot make the comparison fail.
  engine::Map all = Account::Inst->GetAllData(), owned;
  for (const char* part : {"assets", "boxInven", "weaponInven", "stoneInven", "ticket", "kingdom", "rouletteDungeon"})
    owned.set(part, all[part]);
  owned.set("stars", all["InfinityDG"]["_s"]);
  owned.set("way", all["InfinityDG"]["_r"]);
  owned.set("wins", Account::Inst->Guild->raid->TotalGuildRaidMembers.size());
  return engine::toJson(owned);
}

// All modes are played one after the other on the same account, so what one has paid is still
// there in the next. That is why the tickets and the state before the end are read anew in each
// pass.
TEST(FightEnds, AreBookedOnce) {
  TestRoad road;
  road.run("skip-tutorial all");
  road.run("nickname Tansy");
  road.run("give DIAMOND 5000");
  road.run("give CHARACTER 1 1001"), road.run("give CHARACTER 1 1002");
  road.run("stage 130"), road.Pass(3);
  road.run("guild found Ferns");
  road.run("raid-season");
  Account::Inst->InfinityDG->SetTeamSetting({1001, 1002});
  for (auto& mode : modes) {
    SCOPED_TRACE(mode.name);
    // Read before the mode is entered, so a ticket counts as spent whether it is taken at the
    // entrance or at the end.
    int tickets = Account::Inst->GetTicketCount(mode.ticket);
    // The cast to void gives both branches the same type, which the conditional operator needs.
    mode.enter ? mode.enter() : void(road.run(mode.command));
    // The scene has to be there and its battle running before anything touches MainBattle::Inst. A
    // mode that does not get so far ends the whole test, not just its own pass.
    ASSERT_TRUE(road.Within(60, [&] {
      return GameManager::Mode == mode.mode && MainBattle::isOnInst() && MainBattle::Inst->State == STAGE_STATE::BATTLE;
    }));
    std::string before = Owned();
    // The result is opened and closed while the battle still runs; what the account owns must be
    // the same afterwards.
    if (BasePanel* result = UICtrl::Inst->ShowPanel(mode.result)) result->SilentEndPanel(false);
    EXPECT_TRUE(Owned() == before) << "a screen books nothing";
    // Two calls with no frame between them, and a third below after some time has passed: together
    // they must book one victory.
    for (int i = 0; i < 2; i++) MainBattle::Inst->EndBattle(true);
    road.Pass(6);
    std::string once = Owned();
    EXPECT_TRUE(once != before);
    // From 3 tickets 2 are left. The lower bound of 0 serves the modes without a ticket, whose
    // count has to be 0 before and after.
    EXPECT_EQ(Account::Inst->GetTicketCount(mode.ticket), std::max(tickets - 1, 0));
    MainBattle::Inst->EndBattle(true);
    road.Pass(2);
    EXPECT_TRUE(Owned() == once) << Owned() << "\n" << once;
    GameManager::Inst->LoadMainScene();
    road.Pass(3);
  }
}

}  // namespace
