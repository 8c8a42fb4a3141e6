// How the player of `play` spends his tickets: he goes up as long as he wins, and skips cleared floors meanwhile.
#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/kingdom/KingdomManager.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/play/Outing.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/ui/UICtrl.h"
#include "game/ui/lists/TabItemList.h"

namespace {

constexpr int opensBehind = 520, patience = 4;  // waves; stages after a defeat
int waitsForStage = 0;
const Game::Forget forget([] { waitsForStage = 0; });

bool IsOpen(UI_PANEL panel) { return UICtrl::Inst && UICtrl::Inst->IsActivePanel(panel); }

template <class F>
bool Until(Driver& driver, double seconds, F&& happens) {
  for (int i = 0; i < seconds * 2 && !happens(); i++) driver.frames(30);
  return happens();
}

/// Turns the pages of the story, and presses.
void Press(Driver& driver, const char* button) {
  for (int i = 0; i < 20 && IsOpen(UI_PANEL::QX_Cartoon); i++) {
    driver.run("click QX_Cartoon/OnClickNext");
    driver.frames(30);
  }
  driver.run(std::string("click ") + button);
}

void FireSkills() {
  for (int id : MainBattle::Inst->CreateUnitList()) {
    Character* hero = Account::Inst->characters->TryGetValue(id);
    if (hero && hero->activeSkillID > 0 && !hero->isSkillCoolTime())
      GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL, id, false);
  }
}

std::string GoUp(Driver& driver) {
  Account& account = *Account::Inst;
  auto* wave = Excel::SheetList::Inst->dic_StageData->TryGetValue(account.loopStageNum->MaxClearStage);
  int tickets = account.GetTicketCount(REWARD_TYPE::CK_Ticket);
  if (!wave || account.loopStageNum->MaxClearStage <= opensBehind || tickets == 0) return {};
  Kingdom& ladder = account.kingdom->kingdom;
  bool climbs = wave->STAGE_ID() >= waitsForStage;
  if (!climbs && (tickets < 3 || ladder.lastClearLv == 0)) return {};
  driver.run("open QX_CKPanel CK_Stage");
  *ladder.joins = account.characters->S1_SpawnPosition;
  ladder.curLv = climbs ? ladder.lastClearLv + 1 : ladder.lastClearLv;
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(TabItemList::CK_Stage));
  driver.frames(30);
  int floor = ladder.curLv;
  if (!climbs) {
    Press(driver, "QX_CKPanel/skipBtn");
    driver.frames(60);
    driver.run("click QX_CKResultPanel/ConfirBtn");
    driver.run("close QX_CKPanel");
    return fmt::format("floor {} skipped", floor);
  }
  Press(driver, "QX_CKPanel/ConfirmBtnObj");
  if (!Until(driver, 20, [] { return GameManager::Mode == SceneList::Elevator && MainBattle::isOnInst(); }))
    throw DriverError("the lift does not leave");
  double begun = driver.world().time().now;
  bool isOver = Until(driver, 300, [&] {
    FireSkills();
    return IsOpen(UI_PANEL::QX_CKResultPanel);
  });
  if (!isOver) throw DriverError("the fight on floor " + std::to_string(floor) + " does not end");
  int seconds = int(driver.world().time().now - begun);
  bool won = ladder.lastClearLv >= floor;
  if (!won) waitsForStage = wave->STAGE_ID() + patience;
  driver.frames(60);
  driver.run("click QX_CKResultPanel/ConfirBtn");
  Until(driver, 20, [] { return IsOpen(UI_PANEL::QX_CKPanel); });
  driver.run("close QX_CKPanel");
  return fmt::format("floor {} {} in {} s", floor, won ? "won" : "lost", seconds);
}

}  // namespace

OUTING(Elevator, GoUp);
