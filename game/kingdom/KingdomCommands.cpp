// For scripts: how far the player is in the capsule kingdom, and how a fight there goes.
#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/kingdom/KingdomLadder.h"
#include "game/kingdom/KingdomManager.h"
#include "game/kingdom/battle/ElevatorUnits.h"
#include "game/kingdom/battle/MainBattle_Elevator.h"

namespace {

using GAME_MODE = CKStatus::GAME_MODE;

// The places are listed as they are stored, so an empty one reads -1. "Of nobody" appears when the
// list has no places at all, not when each of them is empty.
std::string Tell(const char* name, const Kingdom& ladder, GAME_MODE mode) {
  std::string party;
  for (int id : *ladder.joins) party += fmt::format(" {}", id);
  return fmt::format("{}: {} of {} floors cleared, floor {} selected, party{}", name, ladder.lastClearLv,
                     KingdomLadder(mode).Count(), ladder.curLv, party.empty() ? " of nobody" : party);
}

void Tell(const MainBattle_Elevator& lift, std::vector<std::string>& lines) {
  lines.push_back(fmt::format("floor {}, {:.2f} s left, {} monsters stand", lift.GetWaveInfo(),
                              lift.Clock().RemainTime(), lift.Standing(UNIT_GENERIC::NPC_UNIT)));
  // Ordinary monsters fail the cast and are passed over. A boss without a clock is told without
  // the time to his skill.
  for (GameUnit& monster : lift.ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
    if (auto* boss = dynamic_cast<ElevatorSkillBossUnit*>(&monster))
      lines.push_back(fmt::format("boss {}: {}/{} HP, {}{}", boss->Data().Idx(), boss->NowHP.ToDisplay(),
                                  boss->MaxHP().ToDisplay(), boss->aniName,
                                  boss->HasClock() ? fmt::format(", his skill in {:.2f} s", boss->TimeToSkill()) : ""));
  for (auto& [id, damage] : lift.Damage().All()) lines.push_back(fmt::format("{} did {}", id, damage.ToDisplay()));
}

const DriverCommand kingdomCommands[] = {
    {"kingdom [[cellar] FLOOR]",
     [](Driver& driver, Words words) -> Answer {
       if (!Account::isSetInst()) driver.run("enter closing");
       KingdomManager& kingdom = *Account::Inst->kingdom;
       if (!words.empty()) {
         std::string first = words.next();
         GAME_MODE ladder = first == "cellar" ? GAME_MODE::Basement : GAME_MODE::NowKingdom;
         // A missing or unreadable number becomes 0, and as floors begin at 1 the check below
         // refuses it before the record is touched.
         int floor = std::atoi((first == "cellar" ? words.next() : first).c_str());
         if (!KingdomLadder(ladder).Stage(floor)) throw DriverError("there is no such floor");
         // Done before the record is written. Were it left to the next screen that asks for it,
         // that first call would wipe the floor set here.
         kingdom.InitMonthFirstDay();
         Kingdom& record = kingdom.Of(ladder);
         record.curLv = floor;
         // Raised but never lowered: with 5 cleared, floor 9 makes it 8, so that 9 is the next
         // first victory, while floor 3 leaves the 5 and is merely selected.
         record.lastClearLv = std::max(record.lastClearLv, floor - 1);
         KingdomManager::UpdateFlagSet();
       }
       std::vector<std::string> lines{Tell("kingdom", kingdom.kingdom, GAME_MODE::NowKingdom),
                                      Tell("cellar", kingdom.basement, GAME_MODE::Basement)};
       // The cast gives null when there is no battle or one of another kind; the answer then ends
       // with the two ladders.
       if (auto* lift = dynamic_cast<MainBattle_Elevator*>(MainBattle::Inst.get())) Tell(*lift, lines);
       return lines;
     }},
};

}  // namespace
