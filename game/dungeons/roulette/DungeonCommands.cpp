// For scripts: the ladders of the roulette dungeon, a level's windows, and a run through the cave. And how the player
// of `play` spends his tickets there.
#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/battle/party/TouchAttack.h"
#include "game/core/Game.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/RouletteTables.h"
#include "game/dungeons/roulette/MainBattle_RouletteDungeon.h"
#include "game/dungeons/roulette/QX_DungeonPanel.h"
#include "game/quests/GuideQuestControl.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/play/Outing.h"
#include "game/stage/play/ScreenPlay.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"

using ScreenPlay::IsOpen, ScreenPlay::TurnPages, ScreenPlay::WaitFor, ScreenPlay::FireSkill;

namespace {

constexpr REWARD_TYPE dungeonTicket = REWARD_TYPE::DUNGEON_TICKET;
constexpr UI_PANEL window = UI_PANEL::QX_RouletteDungeonEnterPanel, won = UI_PANEL::QX_RouletteDungeonClearPanel,
                   lost = UI_PANEL::QX_DungeonFailPanel;

RouletteLadder& Ladder(bool isEvent) { return Account::Inst->rouletteDungeon->Ladder(isEvent); }
// Null when no battle runs or when it is one of another mode. Callers ask again each time instead
// of keeping the pointer, as the battle can end between frames.
MainBattle_RouletteDungeon* Battling() { return dynamic_cast<MainBattle_RouletteDungeon*>(MainBattle::Inst.get()); }

std::string Tell(const char* name, const RouletteLadder& ladder) {
  std::string levels;
  for (int level = 1; level <= ladder.MaxLevel; level++) {
    int windows = ladder.TryGetRewardResult(level), guest = ladder.TryGetHelper(level);
    // Levels without anything to tell are left out; the chosen one is told even when its windows
    // have not turned.
    if (windows == 0 && !ladder.IsFirstRewardAcquired(level) && level != ladder.NowLevel) continue;
    levels += fmt::format("; {}: windows {}, guest {}{}", level, windows, guest,
                          ladder.IsFirstRewardAcquired(level) ? ", won" : "");
  }
  return fmt::format("{}: level {} of {}{}", name, ladder.NowLevel, ladder.MaxLevel, levels);
}

std::vector<std::string> TellDungeons() {
  std::vector<std::string> lines{fmt::format("{} tickets", Account::Inst->GetTicketCount(dungeonTicket)),
                                 Tell("dungeon", Ladder(false)), Tell("event", Ladder(true))};
  if (auto* battle = Battling()) {
    int monsters = 0;
    // Monsters marked as dead may still be in the list, so they are not counted.
    for (GameUnit& monster : battle->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT)) monsters += !monster.isDieUnit;
    lines.push_back(fmt::format("in level {}, {:.1f} s left, hero at {:.1f} of {:g}, {} monsters", battle->Level(),
                                battle->Clock().RemainTime(),
                                TouchAttack::Ins ? TouchAttack::Ins->TargetPosition.x : 0.f, battle->GatePosition().x,
                                monsters));
  }
  return lines;
}

// --- a run -----------------------------------------------------------------------------------------------------------

/// Opens the window, turns the pages of its story, and waits until the windows stand.
void Open(Driver& driver) {
  driver.run("open QX_RouletteDungeonEnterPanel");
  TurnPages(driver);
  driver.frames(360);
}

/// From the open window to the gate and back. The guest's skill is fired whenever it is ready.
std::string Run(Driver& driver) {
  // Noted before the run, because a victory can move NowLevel on, and the report has to name the
  // level that was played.
  int level = Ladder(QX_DungeonPanel::IsEvent()).NowLevel;
  driver.run("click confirmEnterDungeon");
  if (!WaitFor(driver, 20, [] { return Battling(); })) throw DriverError("nobody gets into the dungeon");
  // Asked once the battle stands, so that a guest set on the way in is the one whose skill is
  // fired.
  int guest = Ladder(QX_DungeonPanel::IsEvent()).TryGetHelper(level);
  float left = 0, way = 0;
  bool isOver = WaitFor(driver, 400, [&] {
    // Fired in each round of the wait, whether or not a battle is found in it.
    FireSkill(guest);
    // Both values are taken only while the fight is on. When the battle ends or its object is
    // gone, the last ones remain for the report.
    if (auto* battle = Battling(); battle && battle->State == STAGE_STATE::BATTLE) {
      left = battle->Clock().RemainTime();
      // A share of the way, turned into per cent at the end: a hero at 30 with the gate at 40
      // gives 0.75, told as 75 %.
      if (TouchAttack::Ins) way = TouchAttack::Ins->TargetPosition.x / battle->GatePosition().x;
    }
    return IsOpen(won) || IsOpen(lost);
  });
  if (!isOver) throw DriverError(fmt::format("the run through level {} does not end", level));
  // Kept before the click, since the panel that tells victory from defeat is closed by it.
  bool isWon = IsOpen(won);
  driver.frames(60);
  driver.run(isWon ? "click ConfrimBtn" : "click ExitBtn");
  WaitFor(driver, 20, [] { return IsOpen(window); });
  driver.frames(300);
  std::string came = fmt::format("level {} with {} {} with {:.0f} s left", level, guest, isWon ? "won" : "lost", left);
  return isWon ? came : fmt::format("{}, {:.0f} % of the way", came, way * 100);
}

const DriverCommand dungeonCommands[] = {
    {"dungeon [LEVEL [ROLL]]\nthe roulette dungeon; with a roll its windows show that (dungeon 3 222)",
     [](Driver&, Words words) -> Answer {
       if (words.empty()) return TellDungeons();
       RouletteLadder& ladder = Ladder(QX_DungeonPanel::IsEvent());
       int level = int(words.number());
       // Turns away 0 and numbers without a row before anything is changed, so that the write to
       // the result list below has a place for the level.
       if (!ladder.Row(level)) throw DriverError("there is no such level");
       // The highest open level only rises. Choosing level 3 when 10 is open leaves 10 open.
       ladder.MaxLevel = std::max(ladder.MaxLevel, level);
       ladder.NowLevel = level;
       // The roll is stored as it stands, a digit for each window with the first one last: 312
       // makes the first window show a 2.
       if (!words.empty()) ladder.RouletteResultList[std::size_t(level) - 1] = int(words.number());
       // A guest who is already there stays, so calling the command again for the same level does
       // not change him.
       if (ladder.TryGetHelper(level) == 0) ladder.SetHelper(level);
       RouletteDungeon::SaveData();
       return TellDungeons();
     }},
    {"dungeon-run [LEVEL [GUEST]]\na run through the roulette dungeon, there and back",
     [](Driver& driver, Words words) -> Answer {
       RouletteDungeon& dungeon = *Account::Inst->rouletteDungeon;
       if (!words.empty()) {
         // The level is chosen before the window opens, which then finds it in place.
         dungeon.NowLevel = int(words.number());
         dungeon.MaxLevel = std::max(dungeon.MaxLevel, dungeon.NowLevel);
       }
       if (!IsOpen(window)) Open(driver);
       if (!words.empty()) {
         // Called for its side effect: it makes the guest list reach the level, without which the
         // next line could write past the end.
         dungeon.ResetRouletteHelper(dungeon.NowLevel);
         dungeon.RouletteHelperList[std::size_t(dungeon.NowLevel) - 1] = int(words.number());
       }
       return Run(driver);
     }},
};

// --- the player of `play` --------------------------------------------------------------------------------------------

constexpr int opensBehind = 220, patience = 8;  // waves; stages after a defeat, which make a level of the dungeon
// The stage from which he tries the highest level again. At 0 he is not waiting, since no stage
// lies below it.
int waitsForStage = 0;
FORGET([] { waitsForStage = 0; });

/// He goes on while he wins. After a defeat he skips the last level that he has won, until he is stronger: for tickets
/// that would be lost otherwise, or because the guide asks for a level.
std::string GoDown(Driver& driver) {
  Account& account = *Account::Inst;
  auto* wave = Excel::SheetList::Inst->dic_StageData->TryGetValue(account.loopStageNum->MaxClearStage);
  // An empty answer means that he did not go. Wave 220 itself is not enough, 221 is; the dungeon's
  // card in DungeonCard.cpp names the same number, so both should change together.
  if (!wave || account.loopStageNum->MaxClearStage <= opensBehind || account.GetTicketCount(dungeonTicket) == 0)
    return {};
  RouletteDungeon& dungeon = *account.rouletteDungeon;
  // A defeat at stage 50 sets the mark to 58, so he waits through stage 57 and fights again from
  // 58 on.
  bool isWaiting = wave->STAGE_ID() < waitsForStage;
  bool isAsked = account.GuideQuest->IsAsking(GuideQuestControl::GQ_033);
  // While he waits, he spends tickets only from three on, or from one when the guide asks. With
  // MaxLevel 1 there is no level below it that he could skip.
  if (isWaiting && (account.GetTicketCount(dungeonTicket) < (isAsked ? 1 : 3) || dungeon.MaxLevel == 1)) return {};
  // The flag counts as 1: with level 7 open, he skips 6 while waiting and otherwise fights in 7.
  dungeon.NowLevel = dungeon.MaxLevel - isWaiting;
  QX_DungeonPanel::tabItem = TabItemList::DungeonEnterPanel;
  Open(driver);
  std::string came;
  if (isWaiting) {
    driver.run("click OnSkipBtn");
    // Gives the screen time to answer the first click before the second one looks for its button.
    driver.frames(60);
    driver.run("click ConfrimBtn");
    driver.frames(300);
    came = fmt::format("dungeon level {} skipped", dungeon.NowLevel);
  } else {
    int highest = dungeon.MaxLevel;
    came = "dungeon " + Run(driver);
    // He fought on the highest level, so a victory would have opened the next one, and an
    // unchanged MaxLevel counts as a defeat. On the last level of the ladder it stays unchanged
    // after a victory too, and he then waits in the same way.
    if (dungeon.MaxLevel == highest) waitsForStage = wave->STAGE_ID() + patience;
  }
  driver.run("close QX_RouletteDungeonEnterPanel");
  return came;
}

}  // namespace

OUTING(Dungeon, GoDown);
