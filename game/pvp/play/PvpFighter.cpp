/*
 * Plays arena fights through the driver, for scripts and for the guided player. Fight waits for
 * the arena's battle, follows it to its end, and answers with outcome and length once the result
 * panel is open. GoFight is the whole outing: it checks whether to go, opens the lobby, presses
 * the button that Choose names, calls Fight and closes the panels again.
 */
#include "game/pvp/play/PvpFighter.h"

#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/pvp/PvPInfo.h"
#include "game/pvp/PvpSeason.h"
#include "game/pvp/battle/MainBattle_Pvp.h"
#include "game/pvp/lobby/QX_PvPInfoPanel.h"
#include "game/stage/play/Outing.h"
#include "game/stage/play/ScreenPlay.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"

using engine::Driver;
using engine::DriverError;
using ScreenPlay::IsOpen, ScreenPlay::TurnPages, ScreenPlay::WaitFor;

namespace {

MainBattle_Pvp* Now() { return dynamic_cast<MainBattle_Pvp*>(MainBattle::Inst.get()); }

}  // namespace

void PvpFighter::FireSkills() {
  if (!MainBattle::isOnInst() || MainBattle::Inst->State != STAGE_STATE::BATTLE) return;
  ScreenPlay::FireSkills();
}

std::string PvpFighter::Fight(Driver& driver, bool firesSkills) {
  if (!WaitFor(driver, 20, [] { return GameManager::Mode == SceneList::PvP && Now(); }))
    throw DriverError("the heroes do not leave for the arena");
  // Holds the time left at the first look, so the length counts from there: 60 at first and 17.6
  // at the end give 42 seconds, as the fraction is cut off.
  float full = 0;
  bool isOver = WaitFor(
      driver, 400,
      [&] {
        if (firesSkills) FireSkills();
        if (Now() && full == 0) full = Now()->RemainTime();
        return !Now() || Now()->IsOver();
      },
      15);
  // The wait also ends when the battle disappears, so that case must be ruled out before Now() is
  // used below.
  if (!isOver || !Now()) throw DriverError("the fight does not end");
  const char* outcome = Now()->Outcome() > 0 ? "won" : Now()->Outcome() < 0 ? "lost" : "tied";
  int seconds = int(full - Now()->RemainTime());
  if (!WaitFor(driver, 30, [] { return IsOpen(UI_PANEL::QX_PvPResultPanel); })) throw DriverError("there is no result");
  return fmt::format("{} in {} s", outcome, seconds);
}

// --- the guided player of `play` spends his tickets ------------------------------------------------------------------

namespace {

/// The strongest whom he should beat, else the weakest. Answers the number of his button, from 1.
int Choose(const PvPRankingList& offered, const PvPRanking& mine) {
  int best = 0, at = 0;
  BigIntegerExtend chosen, own(mine.TeamAttack);
  bool isBeatable = false;
  for (auto& row : offered) {
    // His own row is skipped without counting, as its start button is hidden; the number thus
    // counts only the rows that can be fought.
    if (row->account == mine.account) continue;
    at++;
    BigIntegerExtend his(row->TeamAttack);
    bool weaker = his <= own;
    // With an own strength of 100 and offers of 120, 80 and 90, the choice moves from 120 to 80,
    // the first beatable one, and then to 90, so the answer is 3. Equal strength counts as
    // beatable.
    bool better = !best || (weaker && !isBeatable) || (weaker == isBeatable && (weaker ? his > chosen : his < chosen));
    if (!better) continue;
    best = at, chosen = his, isBeatable = weaker;
  }
  return best;
}

std::string GoFight(Driver& driver) {
  Account& account = *Account::Inst;
  auto& constants = *Excel::SheetList::Inst->dic_CONST;
  // Leaves with an empty answer before anything is opened. With 59 seconds of the season left he
  // stays away, with 60 he may go.
  if (account.accountLV->CurrentLV <= constants.nPvP_StartLevel || account.accountLV->Nick.empty() ||
      account.GetTicketCount(REWARD_TYPE::PVP_TICKET) == 0 || PvpSeason::Now().Key() - TimeControl::Secs() < 60)
    return {};
  driver.run("open QX_PvPInfoPanel");
  TurnPages(driver);
  auto* lobby = dynamic_cast<QX_PvPInfoPanel*>(UICtrl::Inst->GetComponetPanel(UI_PANEL::QX_PvPInfoPanel));
  if (!lobby ||
      !WaitFor(driver, 30, [&] { return lobby->Battle().Offered().size() > 1 && lobby->Battle().isConfirmBtnEnable; }))
    throw DriverError("the arena offers nobody");
  // The lineup in S1_SpawnPosition becomes the arena team, and the event goes out only when that
  // changes something.
  if (auto& road = account.characters->S1_SpawnPosition; *account.pvp->team != road) {
    *account.pvp->team = road;
    GameEventSubject::SendGameEvent(GameEventType::CHARACTER_REPOSITION_DATA);
  }
  driver.frames(30);
  // Copied now, because the row may hold another place after the fight.
  std::uint64_t before = account.pvp->MyPvPRankingInfo->ranking;
  driver.run(fmt::format("click QX_PvPInfoPanel/PvPStart:{}",
                         Choose(lobby->Battle().Offered(), *account.pvp->MyPvPRankingInfo)));
  std::string came = PvpFighter::Fight(driver, true);
  driver.frames(120);
  driver.run("click QX_PvPResultPanel/EndPanel");
  WaitFor(driver, 20, [] { return IsOpen(UI_PANEL::QX_PvPInfoPanel); });
  driver.frames(30);
  driver.run("close QX_PvPInfoPanel");
  auto& mine = account.pvp->MyPvPRankingInfo;
  return fmt::format("arena {}, place {} to {}", came, before, mine ? mine->ranking : 0);
}

}  // namespace

OUTING(PvP, GoFight);
