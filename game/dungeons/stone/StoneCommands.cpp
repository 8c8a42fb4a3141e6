// For scripts: the day of the stone dungeon, and a battle there.
#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/battle/units/GameUnit.h"
#include "game/core/GameManager.h"
#include "game/dungeons/DungeonRankingControl.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/stone/StoneTables.h"
#include "game/dungeons/stone/battle/DaeSoongSoongNpcBossUnit.h"
#include "game/dungeons/stone/battle/MainBattle_DaeSoongSoong.h"
#include "game/tables/REWARD_TYPE.h"

namespace {

template <class List>
std::string Joined(const List& ids) {
  return fmt::format("{}", fmt::join(ids, ","));
}

std::vector<std::string> TellAll() {
  RouletteDungeon& day = *Account::Inst->rouletteDungeon;
  auto* land = day.Land();
  auto* row = day.Today();
  auto& ranking = *Account::Inst->dungeonRanking;
  std::vector<std::string> lines{
      fmt::format("land {}, {} tickets{}", land ? land->Area : -1,
                  Account::Inst->GetTicketCount(REWARD_TYPE::DaeSoongSoong_Ticket),
                  StoneDay::isOpenSeason() ? "" : ", closed"),
      fmt::format("at home {}", Joined(day.BanList)), fmt::format("places {}", Joined(day.spawnList)),
      fmt::format("roll {:03}{}, gauge {} of {}, next for {}", day.StoneRouletteResult,
                  day.StoneRouletteResult && day.isJackpot() ? " (three of a kind)" : "", day.doubleCount,
                  StoneDay::DoubleFrom, row ? row->PriceAfter(day.PriceBuyCount()) : 0),
      fmt::format("week {}{}", ranking.IsRanked() ? ranking.myRankingData->TotalDamage : "0",
                  ranking.Waiting() > 0 ? ", waiting " + ranking.Waiting().ToOriginString(true) : "")};
  auto* battle = dynamic_cast<MainBattle_DaeSoongSoong*>(MainBattle::Inst.get());
  if (!battle) return lines;
  lines.push_back(fmt::format("{:.1f} s left, damage {}", battle->Clock().RemainTime(),
                              battle->TotalDamage().ToOriginString(true)));
  for (auto& [hero, damage] : battle->Damage().All()) {
    GameUnit* unit = battle->ctrlList.GetPC(hero);
    lines.push_back(fmt::format("{} at place {}: {}, {:.0f} % HP", hero, battle->PlaceOf(hero),
                                damage.ToOriginString(true), unit && !unit->isDieUnit ? unit->HpShare() * 100 : 0));
  }
  return lines;
}

const DriverCommand all[] = {
    {"stone [ROLL [GAUGE]]",
     [](Driver&, Words words) -> Answer {
       RouletteDungeon& day = *Account::Inst->rouletteDungeon;
       if (!words.empty()) day.StoneRouletteResult = int(words.number());
       if (!words.empty()) day.doubleCount = int(words.number());
       return TellAll();
     }},
    {"stone-fight",
     [](Driver& driver, Words) -> Answer {
       Account::Inst->rouletteDungeon->BeginDay();
       GameManager::Inst->LoadScene(SceneList::DaeSoongSoong, true);
       driver.frames(120);
       return TellAll();
     }},
};

}  // namespace
