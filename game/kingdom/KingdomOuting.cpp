// How the player of `play` spends his tickets: he goes up as long as he wins, and skips cleared floors meanwhile.
#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/kingdom/KingdomManager.h"
#include "game/quests/GuideQuestControl.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/play/Outing.h"
#include "game/stage/play/ScreenPlay.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/ui/lists/TabItemList.h"

using ScreenPlay::IsOpen, ScreenPlay::TurnPages, ScreenPlay::WaitFor, ScreenPlay::FireSkills;

namespace {

// A defeat at stage 600 keeps him from the next floor until stage 604; he may skip cleared ones in
// between.
constexpr int opensBehind = 520, patience = 4;  // waves; stages after a defeat
int waitsForStage = 0;
// Starts each game without a wait left over from the one before.
FORGET([] { waitsForStage = 0; });

// Pages are turned first so that no open one stands before the button.
void Press(Driver& driver, const char* button) {
  TurnPages(driver);
  driver.run(std::string("click ") + button);
}

/// From the open lobby up and back. `level`: of the monsters, in place of the floor's; 0: that one.
std::string Ride(Driver& driver, int level) {
  Kingdom& ladder = Account::Inst->kingdom->kingdom;
  // Copied before the fight, since a victory moves both in the live record that `ladder` refers
  // to.
  const int floor = ladder.curLv, cleared = ladder.lastClearLv;
  Press(driver, "QX_CKPanel/ConfirmBtnObj");
  driver.frames(5);  // the button acts a frame after the press
  // Set only now because the lobby fills CKStatus when the button acts, which would put the
  // floor's own level back.
  if (level) CKStatus::Now.MonsterLevelInc = level;
  if (!WaitFor(driver, 20, [] { return GameManager::Mode == SceneList::Elevator && MainBattle::isOnInst(); }))
    throw DriverError("the lift does not leave");
  double begun = 0;
  bool isOver = WaitFor(driver, 300, [&] {
    // The clock starts with the battle itself, so the way there does not count. Until then 0 means
    // "not begun".
    if (begun == 0 && MainBattle::Inst->State == STAGE_STATE::BATTLE) begun = driver.world().time().now;
    FireSkills();
    return IsOpen(UI_PANEL::QX_CKResultPanel);
  });
  if (!isOver) throw DriverError(fmt::format("the fight on floor {} does not end", floor));
  bool won = !MainBattle::Inst->isNpcWin;
  // Taken while the result is still up; the frames and clicks that follow are no part of the
  // fight.
  int seconds = int(driver.world().time().now - begun);
  driver.frames(60);
  driver.run("click QX_CKResultPanel/ConfirBtn");
  WaitFor(driver, 20, [] { return IsOpen(UI_PANEL::QX_CKPanel); });
  driver.run("close QX_CKPanel");
  // The victory is booked by now, so a higher lastClearLv than before means that this floor was
  // new.
  return fmt::format("floor {} {} in {} s{}", floor, won ? "won" : "lost", seconds,
                     ladder.lastClearLv > cleared ? ", for the first time" : "");
}

/// The lobby, with those who fight on the road, at a floor.
void Choose(Driver& driver, int floor) {
  // Opened before the record is changed: the first look at the lobby begins the ladder anew and
  // would undo the choice.
  driver.run("open QX_CKPanel CK_Stage");
  *Account::Inst->kingdom->kingdom.joins = Account::Inst->characters->S1_SpawnPosition;
  Account::Inst->kingdom->kingdom.curLv = floor;
  // The record was changed directly, not through the screen, so the lobby is told by a tap on its
  // tab and given time to follow.
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(TabItemList::CK_Stage));
  driver.frames(30);
}

std::string GoUp(Driver& driver) {
  Account& account = *Account::Inst;
  auto* wave = Excel::SheetList::Inst->dic_StageData->TryGetValue(account.loopStageNum->MaxClearStage);
  int tickets = account.GetTicketCount(REWARD_TYPE::CK_Ticket);
  // An empty answer means that he does not go. Stage 520 itself is not enough, the next one is.
  if (!wave || account.loopStageNum->MaxClearStage <= opensBehind || tickets == 0) return {};
  const Kingdom& ladder = account.kingdom->kingdom;
  // First choice is the next uncleared floor, unless a defeat still makes him wait. Any ticket
  // will do for it.
  if (wave->STAGE_ID() >= waitsForStage) {
    Choose(driver, ladder.lastClearLv + 1);
    int cleared = ladder.lastClearLv;
    std::string came = Ride(driver, 0);
    // No new floor means a defeat, and the wait counts from the stage reached now.
    if (ladder.lastClearLv == cleared) waitsForStage = wave->STAGE_ID() + patience;
    return came;
  }
  bool isAsked = account.GuideQuest->IsAsking(GuideQuestControl::GQ_040);
  // While waiting he skips with three tickets or more, or with a single one when the guide quest
  // asks for it. With nothing cleared there is no floor to skip.
  if (tickets < (isAsked ? 1 : 3) || ladder.lastClearLv == 0) return {};  // he saves them for the next floor
  // The highest cleared floor is the one that is skipped.
  Choose(driver, ladder.lastClearLv);
  Press(driver, "QX_CKPanel/skipBtn");
  driver.frames(60);
  driver.run("click QX_CKResultPanel/ConfirBtn");
  driver.run("close QX_CKPanel");
  return fmt::format("floor {} skipped", ladder.lastClearLv);
}

const DriverCommand kingdomOutingCommands[] = {
    {"kingdom-fight [FLOOR [LEVEL]]",
     [](Driver& driver, Words words) -> Answer {
       Kingdom& ladder = Account::Inst->kingdom->kingdom;
       // The floor is read before the level, as the words come in that order. Without a level it
       // is 0, which keeps the floor's own.
       int floor = words.empty() ? ladder.curLv : int(words.number()), level = words.empty() ? 0 : int(words.number());
       // The floors below count as cleared, so a victory here is booked as the first one. A higher
       // record stays.
       ladder.lastClearLv = std::max(ladder.lastClearLv, floor - 1);
       Choose(driver, floor);
       return Ride(driver, level);
     }},
};

}  // namespace

OUTING(Elevator, GoUp);
