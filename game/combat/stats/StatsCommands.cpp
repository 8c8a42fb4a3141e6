// For scripts: what a unit is worth, and where that comes from.
#include <algorithm>

#include "engine/driver/Driver.h"
#include "engine/frame/World.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataNPC.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"

namespace {

using App::Enum::STATS;
using Lines = std::vector<std::string>;

// Both commands pass through here before they touch Account::Inst, so a script gets an error as
// its answer when nothing is loaded.
Account& TheAccount() {
  if (!Account::isSetInst()) throw engine::DriverError("no account is loaded");
  return *Account::Inst;
}

/// Every digit of an amount: "609.8512", "12".
std::string Exact(const BigIntegerExtend& value) {
  // The sign is set aside so that whole part and fraction come from the bare size: -2.5 is split
  // into 2 and 5000, and the minus goes in front again.
  BigIntegerExtend size = value < 0 ? -value : value;
  int fraction = ((size - size.ToOrigin()) * 10000).ToInt();
  std::string text = (value < 0 ? "-" : "") + size.ToOriginString(true);
  // Whole numbers must leave here: with ".0000" behind them, the trimming below would stop at the
  // point and return "12.".
  if (!fraction) return text;
  // Padding keeps the zeros after the point: 0.05 gives 500, then ".0500", and ".05" once the end
  // is trimmed.
  text += fmt::format(".{:04}", fraction);
  return text.substr(0, text.find_last_not_of('0') + 1);
}

/// HP, attack or defence, step by step as it grows.
std::string Amount(const char* name, const Status_Unit& unit, STATS base, STATS percent, STATS flat,
                   const BigIntegerExtend& row, const BigIntegerExtend& grown, const BigIntegerExtend& final) {
  const StatusDetail& bag = unit.GameStats();
  // Percent and flat are both shares of the grown value, not of each other's result. Grown 100
  // with percent 0.2, flat 0.1 and ADDBONUS_ADH 0.05 gives 120, then 135.
  BigIntegerExtend withPercent = grown + grown * bag[percent];
  BigIntegerExtend withFlat = withPercent + grown * (bag[flat] + bag[STATS::ADDBONUS_ADH]);
  // The steps are worked out here again, while final comes from the record. A hero's FINAL_MUL and
  // ABILITYPASSIVE factors are in none of the steps, so his final value can differ from the last
  // one.
  return fmt::format("{} {}: row {}, grade {}, growth {}, percent {}, flat {}, buffs {}", name, Exact(final),
                     Exact(row + bag[base]), Exact((row + bag[base]) * Status_Unit::GetGradeParam(unit.Grade())),
                     Exact(grown), Exact(withPercent), Exact(withFlat), Exact(unit.Buffs.ApplyBuff(withFlat, percent)));
}

std::string Rate(const char* name, const Status_Unit& unit, STATS stat, float row, float final) {
  // Printed as the bag holds it, without applying it to the row's value.
  BigIntegerExtend bonus = unit.GameStats()[stat];
  return fmt::format("{} {}: row {}, bonus {}", name, Exact(final), Exact(row), Exact(bonus));
}

// Shows the Final_ values as they were last worked out, so a new record needs CalcFinalStatus
// first.
Lines Sheet(const Status_Unit& unit) {
  // The level goes through GetLevel, and the growth steps below use that same result.
  int level = unit.GetLevel(unit.Level()), grade = unit.Grade();
  // A record without a PlayerSheet is called a monster.
  return {
      fmt::format("{} {} of level {}, grade {}", unit.PlayerSheet ? "hero" : "monster", unit.Idx(), level, grade),
      Amount("HP", unit, STATS::BASE_HP, STATS::HP, STATS::ADDBONUS_HP, unit.HP(), unit.Calc_LvGradeMaxHp(level, grade),
             unit.Final_MaxHp()),
      Amount("ATK", unit, STATS::BASE_ATK, STATS::ATK, STATS::ADDBONUS_ADK, unit.ATK(),
             unit.Calc_LvGradeAtk(level, grade), unit.Final_ATK()),
      Amount("DEF", unit, STATS::BASE_DEF, STATS::DEF, STATS::ADDBONUS_DEF, unit.DEF(),
             unit.Calc_LvGradeDef(level, grade), unit.Final_Def()),
      Rate("CRIT", unit, STATS::CRIT, unit.CRIT(), unit.Final_Crit()),
      Rate("EVD_CRIT", unit, STATS::EVD_CRIT, 0, unit.Final_EVDCRIT()),
      Rate("CPOW", unit, STATS::CPOW, unit.CPOW(), unit.Final_CPOW()),
      Rate("CPOW_DEF", unit, STATS::CPOW_DEF, 0, unit.Final_CPOWDEF()),
      Rate("HIT", unit, STATS::HIT, unit.HIT(), unit.Final_HIT()),
      Rate("DOD", unit, STATS::DOD, unit.DOD(), unit.Final_DOD()),
      Rate("ATTSPEED", unit, STATS::ATTSPEED, unit.ATTSPEED(), unit.Final_ATTSPEED()),
      Rate("MOVSPD", unit, STATS::MOVSPD, unit.MOVSPD(), unit.Final_MOVSPD()),
  };
}

// An owner of 0 asks for the bonuses of the account itself, any other number for those of that
// hero.
Lines Bonuses(Account& account, int owner) {
  std::vector<Status_Calculator::Part> parts;
  auto sum = Status_Calculator::ClacStatus(account, &parts);
  // Tells an unknown hero from one without bonuses, for whom the answer is simply empty.
  if (owner && !sum.characters.contains(owner)) throw engine::DriverError("the account has no such hero");
  Lines lines;
  for (auto& [stat, value] : owner ? sum.characters[owner] : sum.account) {
    std::string line = fmt::format("{} {}:", App::Enum::NameOf(stat), Exact(value));
    // Each part shows the change that it made, not the sum so far: 0.2 before and 0.5 after prints
    // +0.3. A drop gets its minus from Exact, an id of 0 is left out, and the first part follows
    // the colon without a comma.
    for (auto& part : parts)
      if (part.owner == owner && part.stat == stat)
        line += fmt::format("{} {}{} {}{}", line.ends_with(':') ? "" : ",", part.source,
                            part.id ? fmt::format(" {}", part.id) : "", part.after < part.before ? "" : "+",
                            Exact(part.after - part.before));
    lines.push_back(std::move(line));
  }
  return lines;
}

const engine::DriverCommand statsCommands[] = {
    {"stats ID [LEVEL]",
     [](engine::Driver& driver, engine::Words words) -> engine::Answer {
       Account& account = TheAccount();
       int id = int(words.number());
       // Heroes come first, and for them a LEVEL is not read. A hero without a record is looked
       // for among the monsters.
       if (Character* hero = account.characters->TryGetValue(id); hero && hero->Tag) return Sheet(*hero->Tag);
       if (!Excel::SheetList::Inst->dic_Monster->ContainsKey(id))
         throw engine::DriverError("neither a hero of the account nor a monster");
       // Kept before the constructor runs and put back after it, so that numbers drawn in between
       // do not shift the sequence of the battle.
       auto battle = driver.world().random().battle;  // a fight must not notice who looks
       AppDataNPC monster(id, words.empty() ? 1 : float(words.number()));
       driver.world().random().battle = battle;
       // The record is new, and Sheet reads final values without working them out.
       monster.CalcFinalStatus(0, 0);
       return Sheet(monster);
     }},
    {"bonuses [ID]",
     [](engine::Driver&, engine::Words words) -> engine::Answer {
       // Without an ID the owner is 0, which stands for the account.
       return Bonuses(TheAccount(), words.empty() ? 0 : int(words.number()));
     }},
};

}  // namespace
