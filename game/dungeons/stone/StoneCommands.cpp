// For scripts: the day of the stone dungeon, and a battle there.
#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/battle/units/GameUnit.h"
#include "game/characters/collections/weapons/StoneInven.h"
#include "game/dungeons/DungeonRankingControl.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/stone/StoneTables.h"
#include "game/dungeons/stone/battle/DaeSoongSoongNpcBossUnit.h"
#include "game/dungeons/stone/battle/MainBattle_DaeSoongSoong.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/play/Outing.h"
#include "game/stage/play/ScreenPlay.h"
#include "game/tables/REWARD_TYPE.h"

using ScreenPlay::IsOpen, ScreenPlay::TurnPages, ScreenPlay::WaitFor, ScreenPlay::FireSkill;

namespace {

template <class List>
std::string Joined(const List& ids) {
  return fmt::format("{}", fmt::join(ids, ","));
}

// Counts pieces, not kinds: two kinds with 3 and 4 pieces make 7.
int StonesInBag() {
  int count = 0;
  for (auto& [id, stone] : *Account::Inst->stoneInven) count += stone.Count;
  return count;
}

std::vector<std::string> TellStones() {
  RouletteDungeon& day = *Account::Inst->rouletteDungeon;
  // Both land and row may be null, hence the -1 and the price 0 in the lines below.
  auto* land = day.Land();
  auto* row = day.Today();
  auto& ranking = *Account::Inst->dungeonRanking;
  // The roll is padded to three digits, so 33 reads 033. A roll of 0 means none, but its three
  // equal digits would pass isJackpot, so the roll itself is tested first.
  std::vector<std::string> lines{
      fmt::format("land {}, {} tickets{}", land ? land->Area : -1,
                  Account::Inst->GetTicketCount(REWARD_TYPE::DaeSoongSoong_Ticket),
                  StoneDay::isOpenSeason() ? "" : ", closed"),
      fmt::format("at home {}", Joined(day.BanList)),
      fmt::format("places {}", Joined(day.spawnList)),
      fmt::format("roll {:03}{}, gauge {} of {}, next for {}", day.StoneRouletteResult,
                  day.StoneRouletteResult && day.isJackpot() ? " (three of a kind)" : "", day.doubleCount,
                  StoneDay::DoubleFrom, row ? row->PriceAfter(day.PriceBuyCount()) : 0),
      fmt::format("week {}{}", ranking.IsRanked() ? ranking.myRankingData->TotalDamage : "0",
                  ranking.IsCounting() ? ", a battle waits" : ""),
      fmt::format("{} stones in the bag", StonesInBag())};
  // Null without a battle as well as in a battle of another kind; then the account's lines are the
  // whole answer.
  auto* battle = dynamic_cast<MainBattle_DaeSoongSoong*>(MainBattle::Inst.get());
  if (!battle) return lines;
  lines.push_back(fmt::format("{:.1f} s left, damage {}", battle->Clock().RemainTime(),
                              battle->TotalDamage().ToOriginString(true)));
  for (auto& [hero, damage] : battle->Damage().All()) {
    // A hero may have dealt damage and be gone or dead by now. He is still listed, with 0 % HP.
    GameUnit* unit = battle->ctrlList.GetPC(hero);
    lines.push_back(fmt::format("{} at place {}: {}, {:.0f} % HP", hero, battle->PlaceOf(hero),
                                damage.ToOriginString(true), unit && !unit->isDieUnit ? unit->HpShare() * 100 : 0));
  }
  return lines;
}

// --- a battle --------------------------------------------------------------------------------------------------------

constexpr UI_PANEL lobby = UI_PANEL::QX_DaeSoongSoongDungeonPanel, result = UI_PANEL::QX_DaeSoongSoongResultPanel;

/// From the menu into the lobby, round the giant, and back. Skills are fired whenever they are ready.
std::string Fight(Driver& driver) {
  // An open lobby is used as it is, so the command also works from there.
  if (!IsOpen(lobby)) driver.run("open QX_DaeSoongSoongDungeonPanel");
  driver.frames(60);
  TurnPages(driver);
  driver.frames(420);
  driver.run("click BattleBtn");
  // Looked up afresh on each call, since the battle can end and its object vanish between two
  // polls.
  auto fight = [] { return dynamic_cast<MainBattle_DaeSoongSoong*>(MainBattle::Inst.get()); };
  if (!WaitFor(driver, 20, fight)) throw DriverError("nobody gets to the giant");
  // These two outlive the battle: they keep the last values seen while it could still be asked,
  // for the report at the end.
  int standing = 0;
  std::string dealt;
  bool isOver = WaitFor(driver, 200, [&] {
    auto* battle = fight();
    // Counted anew at each poll of a running battle. Once the state changes the count stays, so it
    // tells who stood at the last poll of the fight and does not add up over polls.
    if (battle && battle->State == STAGE_STATE::BATTLE) standing = 0;
    // The conditional yields a copy of the map, or an empty one without a battle. So skills fired
    // inside the loop may add damage without disturbing the iteration.
    for (auto& [id, damage] : battle ? battle->Damage().All() : std::map<int, BigIntegerExtend>()) {
      GameUnit* unit = battle->ctrlList.GetPC(id);
      if (battle->State != STAGE_STATE::BATTLE || !unit || unit->isDieUnit) continue;
      standing++;
      FireSkill(id);
    }
    if (battle) dealt = battle->TotalDamage().ToOriginString(true);
    // The result panel ends the wait, not the battle's state: its button is clicked next.
    return IsOpen(result);
  });
  if (!isOver) throw DriverError("the battle with the giant does not end");
  driver.frames(120);
  driver.run("click ConfirBtn");
  WaitFor(driver, 20, [] { return IsOpen(lobby); });
  driver.frames(420);
  return fmt::format("dealt {}, {} still stood", dealt, standing);
}

const DriverCommand stoneCommands[] = {
    {"stone [ROLL [GAUGE]]\nthe stone dungeon; with a roll its slots show that (stone 333 10)",
     [](Driver&, Words words) -> Answer {
       RouletteDungeon& day = *Account::Inst->rouletteDungeon;
       // Each number() takes a word, so the second test sees whether a gauge follows. "stone 333
       // 10" sets the roll to 333 and the gauge to 10; "stone 333" leaves the gauge alone. Both
       // are written directly, without the Stamp and SaveNow of a real roll.
       if (!words.empty()) day.StoneRouletteResult = int(words.number());
       if (!words.empty()) day.doubleCount = int(words.number());
       return TellStones();
     }},
    {"stone-fight\na battle of the stone dungeon, there and back",
     [](Driver& driver, Words) -> Answer { return Fight(driver); }},
};

// --- the player of `play` --------------------------------------------------------------------------------------------

std::string Visit(Driver& driver) {
  constexpr int opensBehind = 7920;  // waves
  Account& account = *Account::Inst;
  // The limit itself is not enough: with 7920 as the highest cleared stage there is no visit, with
  // 7921 there is. An empty answer means that nothing was done.
  if (account.loopStageNum->MaxClearStage <= opensBehind || !StoneDay::isOpenSeason() ||
      account.GetTicketCount(REWARD_TYPE::DaeSoongSoong_Ticket) == 0)
    return {};
  std::string came = "stone dungeon: " + Fight(driver);
  // Fight comes back to the lobby and leaves it open, so it has to be closed here.
  driver.run("close QX_DaeSoongSoongDungeonPanel");
  return came;
}

}  // namespace

// Makes Visit one of the outings of the automatic player.
OUTING(DaeSoongSoong, Visit);
