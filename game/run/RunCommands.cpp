// For scripts: the touch hero's skills of the run mode, and what his party does for him.
#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/events/GameEventSubject.h"
#include "game/run/MainBattle_Run.h"
#include "game/run/RunTouchAttackUnit.h"
#include "game/run/SimpleRunner.h"
#include "game/tables/heroes/Actives.h"

namespace {

const char* NameOf(RunSkills::Status status) {
  switch (status) {
    case RunSkills::Status::none:
      return "nothing";
    case RunSkills::Status::idle:
      return "ready";
    case RunSkills::Status::SkillCoolTime:
      return "rests";
    case RunSkills::Status::Condition:
      return "waits";
    case RunSkills::Status::Die:
      return "he is dead";
  }
  return "?";
}

// Places count from 0 in the code and from 1 in the answer. Rest and counter are added only when
// they are above 0.
std::string LineOf(int place, const RunSkills::Place& seen) {
  if (!seen.skill) return fmt::format("{}: nothing", place + 1);
  std::string line = fmt::format("{}: {} {} (number {}), {}", place + 1, seen.skill->ID, std::string(seen.skill->Name),
                                 seen.skill->SkillNumber, NameOf(seen.status));
  if (seen.rest > 0) line += fmt::format(" {:.1f} of {:.1f} s", seen.rest, seen.whole);
  if (seen.needed > 0) line += fmt::format(", {}/{}", seen.count, seen.needed);
  return line;
}

// The passive does not own its hero, so he is locked for as long as the line is written. If he is
// gone or there is no sheet row, the answer is that nothing was learned.
std::string LineOf(int owner, const RunPcUnit::Passive4th& passive) {
  auto hero = passive.parentCharacter.lock();
  if (!hero || !passive.sheet) return fmt::format("{}: has learned nothing for him", owner);
  std::string line = fmt::format("{}: number {} of level {}, blows {}/{}, hits {}/{}", owner,
                                 passive.sheet->SkillNumber, passive.sheet->SkillLevel, hero->S2HitValue,
                                 passive.hitCount, hero->S2BeHitValue, passive.beHitCount);
  if (hero->IsS2Cooldown()) line += fmt::format(", rests {:.1f} s", hero->_S2CoolTime);
  return line;
}

// The first command changes skills if it is given words, and reports in either case, so a script
// sees the state after its change. The second sets what the simple runner may use.
const engine::DriverCommand runCommands[] = {
    {"skills [party LEVEL|LEVEL [ID...]]",
     [](engine::Driver&, engine::Words words) -> engine::Answer {
       // There is no touch hero without an account, and everything below needs him.
       Character* hero = TouchSkill::TouchHero();
       if (!hero) throw engine::DriverError("no account is loaded");
       const std::string first = words.empty() ? "" : words.next();
       if (first == "party") {
         int level = int(words.number());
         // Goes through the skills of all characters, but sets the level only for the passives of
         // these two kinds; the keys are the IDs as text.
         for (auto& [id, one] : *Account::Inst->characters)
           for (auto& [key, learned] : one->active)
             if (int skill = std::stoi(key);
                 Excel::ActiveDic::IsActiveInPassive4(skill) || Excel::ActiveDic::IsActiveInPassive5(skill))
               learned = level;
         // The levels were written directly, so whoever listens for upgrades has to be told.
         GameEventSubject::SendGameEvent(GameEventType::UPGRADE_ACTIVE);
       } else if (!first.empty()) {
         int level = std::atoi(first.c_str()), place = 0;
         // The slots are emptied first and then filled in the order of the IDs, each skill with
         // the same level. A level without an ID therefore leaves him with no skills.
         hero->s2EquipSkill.clear();
         while (!words.empty()) {
           int id = int(words.number());
           // Asked before the level is written, because the brackets would add an entry for an
           // unknown ID.
           if (!hero->active.contains(std::to_string(id)))
             throw engine::DriverError(fmt::format("there is no skill {} for him", id));
           hero->active[std::to_string(id)] = level;
           hero->SetEquipSeason2Skill(place++, id);
         }
       }
       // Null on the main stage as well as without a battle. Then there are no places to look at,
       // and only the number of filled slots is told.
       auto* battle = MainBattle::isOnInst() ? dynamic_cast<MainBattle_Run*>(MainBattle::Inst.get()) : nullptr;
       if (!battle) return fmt::format("{} skills are with him when he runs", hero->s2EquipSkill.size());
       std::vector<std::string> lines;
       for (int place = 0; place < RunSkills::places; place++)
         lines.push_back(LineOf(place, battle->skills.Look(place)));
       // One more line for each entry of the party's passives, after those of the places.
       if (auto* runner = dynamic_cast<RunTouchAttackUnit*>(TouchAttack::Ins.get()))
         for (auto& [owner, passive] : runner->passiveDic) lines.push_back(LineOf(owner, *passive));
       return lines;
     }},
    {"runner nothing|skills|all",
     [](engine::Driver&, engine::Words words) -> engine::Answer {
       std::string uses = words.next();
       // With "nothing" both switches are off, with "all" both are on, and with "skills" he uses
       // skills but does not borrow. They are static, so they belong to no single battle.
       SimpleRunner::usesSkills = uses != "nothing";
       SimpleRunner::borrows = uses == "all";
       return "so be it";
     }},
};

}  // namespace
