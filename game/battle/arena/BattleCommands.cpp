// For scripts: battles of anybody against anybody, and what happens in them.
#include <algorithm>

#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/battle/arena/ArenaBattle.h"
#include "game/battle/arena/BattleTrace.h"
#include "game/battle/waves/SpawnList.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/GameManager.h"
#include "game/tables/Buffs.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

namespace {

// What a script calls a mode, and the scene whose rules it means.
struct Mode {
  std::string_view name;
  SceneList scene;
};

/// Those that have battles.
std::vector<Mode> modes() {
  // The include lists the modes by way of MODE. Their order there is the order of the columns that
  // `rules` prints.
  std::vector<Mode> all{
#define MODE(name, number, word) {word, SceneList::name},
#include "game/core/Modes.inc"
  };
  // A mode with an empty word has no battles, and no script can name it.
  std::erase_if(all, [](auto& mode) { return mode.name.empty(); });
  return all;
}

Mode modeOf(const std::string& name) {
  // The name must match exactly, capitals included. The returned copy outlives the temporary list,
  // as its name is a view of text that the list does not own.
  for (auto& mode : modes())
    if (name == mode.name) return mode;
  std::string known;
  for (auto& mode : modes()) known += std::string(" ").append(mode.name);
  throw DriverError(name + " is none of" + known);
}

struct StateName {
  const char* name;
  STAGE_STATE state;
};
// Serves both ways: nameOf turns a state into its name, and until-state looks up the name that a
// script gives. A state that is not here is shown as "?" and cannot be waited for.
constexpr StateName states[] = {
    {"IDLE", STAGE_STATE::IDLE},
    {"BATTLE", STAGE_STATE::BATTLE},
    {"END", STAGE_STATE::END},
    {"FAIL", STAGE_STATE::FAIL},
    {"DELAY_WAVE_END", STAGE_STATE::DELAY_WAVE_END},
    {"DELAY_BATTLE_END", STAGE_STATE::DELAY_BATTLE_END},
    {"DELAY_BATTLE_FAIL", STAGE_STATE::DELAY_BATTLE_FAIL},
};
const char* nameOf(STAGE_STATE state) {
  for (auto& known : states)
    if (known.state == state) return known.name;
  return "?";
}

// Commands ask for the battle through this, so that without one they fail with a message instead
// of using a null pointer. The loops that run frames call it again each time, since a battle can
// go while they wait.
MainBattle& battle() {
  if (!MainBattle::isOnInst()) throw DriverError("there is no battle");
  return *MainBattle::Inst;
}

int numberOf(const std::string& text) {
  // Digits only: an empty word, a sign or a space is refused here, before std::stoi, which would
  // skip leading spaces and stop quietly at the first letter.
  if (text.empty() || !std::all_of(text.begin(), text.end(), [](char c) { return c >= '0' && c <= '9'; }))
    throw DriverError(text + " is no id");
  return std::stoi(text);
}

// Ids below this are heroes for the `arena` command: 1001 joins the party, 10101 the allies.
constexpr int firstMonster = 10000;

/// "10101*3,10102"
std::vector<int> fightersOf(std::string_view text) {
  std::vector<int> ids;
  while (!text.empty()) {
    std::string_view one = text.substr(0, text.find(','));
    // Takes the comma along, except after the last piece, where none is left. For "10101*3,10102"
    // the first round removes 8 characters and the second the remaining 5.
    text.remove_prefix(std::min(text.size(), one.size() + 1));
    std::size_t times = one.find('*');
    int id = numberOf(std::string(one.substr(0, times)));
    // Without a star the piece counts once. "10101*3" puts 10101 into the list three times, and
    // "*0" adds nothing. An empty piece, as in "1,,2", fails in numberOf.
    int count = times == one.npos ? 1 : numberOf(std::string(one.substr(times + 1)));
    ids.insert(ids.end(), std::size_t(count), id);
  }
  return ids;
}

/// The unit of an id, or the first whose place in the list `battle` shows is "#3".
GameUnit& unitOf(const std::string& name) {
  int at = 0;
  bool byPlace = name.starts_with('#');
  int wanted = numberOf(byPlace ? name.substr(1) : name);
  for (BaseUnit& unit : battle().ctrlList) {
    // Shots are counted before they are skipped, because `battle` numbers them too. If "#3" is a
    // shot, nothing matches and the command fails. Such a number holds only until the list
    // changes.
    at++;
    if (unit.GENERIC() == UNIT_GENERIC::PROJECTILE) continue;
    auto& fighter = static_cast<GameUnit&>(unit);
    if (byPlace ? at == wanted : fighter.Data().Idx() == wanted) return fighter;
  }
  throw DriverError(name + " does not stand on the field");
}

std::string lineOf(int number, const BaseUnit& unit) {
  Vec3 at = unit.MainTF().position();
  // Must come before the cast below, since a projectile is no GameUnit and has neither HP nor a
  // state to show.
  if (unit.GENERIC() == UNIT_GENERIC::PROJECTILE)
    return fmt::format("#{} shot {} at {:.2f} {:.2f}", number, unit.MainTF().name(), at.x, at.y);
  auto& fighter = static_cast<const GameUnit&>(unit);
  return fmt::format("#{} {} {} {}/{} HP at {:.2f} {:.2f}, state {}, {}", number,
                     unit.GENERIC() == UNIT_GENERIC::PC_UNIT ? "ally" : "enemy", fighter.Data().Idx(),
                     fighter.NowHP.ToDisplay(), fighter.MaxHP().ToDisplay(), at.x, at.y, int(fighter.State()),
                     fighter.aniName);
}

const char* yes(bool on) { return on ? "yes" : "-"; }

// One row of the table that `rules` prints. `say` is a plain function pointer, so its lambdas
// cannot capture anything.
struct Rule {
  const char* name;
  std::string (*say)(const BattleRules&);
};
const Rule rules[] = {
    {"lost without",
     [](auto& r) -> std::string {
       // Every other anchor is shown as "any hero".
       switch (r.lostWithout) {
         case ::Anchor::barricade:
           return "barricade";
         case ::Anchor::car:
           return "car";
         case ::Anchor::never:
           return "never";
         default:
           return "any hero";
       }
     }},
    {"heroes begin it", [](auto& r) -> std::string { return yes(r.heroesBeginIt); }},
    {"heroes walk in before", [](auto& r) -> std::string { return yes(r.walksInBefore); }},
    {"scrolls", [](auto& r) -> std::string { return yes(r.scrolls); }},
    {"only the barricade", [](auto& r) -> std::string { return yes(r.barricadeIsTheAim); }},
    {"shots pass heroes", [](auto& r) -> std::string { return yes(r.shotsPassHeroes); }},
    {"not the touch hero", [](auto& r) -> std::string { return yes(r.touchHeroIsNoTarget); }},
    {"beyond the barricade", [](auto& r) -> std::string { return yes(r.beyondBarricade); }},
    {"finds who arrives", [](auto& r) -> std::string { return yes(r.findsArriving); }},
    {"distance",
     [](auto& r) -> std::string {
       return r.distance == Distance::full ? "full" : r.distance == Distance::sideways ? "x" : "x to find";
     }},
    {"flyers hidden from",
     [](auto& r) -> std::string {
       return r.flyers == FlyersHiddenFrom::nobody ? "-" : r.flyers == FlyersHiddenFrom::melee ? "melee" : "who cannot";
     }},
    {"front, no flyers", [](auto& r) -> std::string { return yes(r.frontCannotHitFlyers); }},
    {"skills, ground first", [](auto& r) -> std::string { return yes(r.skillsTakeGroundFirst); }},
    {"recount",
     [](auto& r) -> std::string {
       return r.recount == Recount::none ? "-" : r.recount == Recount::run ? "run" : "stage";
     }},
    {"weaker monsters", [](auto& r) -> std::string { return yes(r.monsterAtkMinus); }},
    {"weak blows", [](auto& r) -> std::string { return yes(r.weakNormalAttacks); }},
    {"peace at the edge", [](auto& r) -> std::string { return yes(r.edgeOfViewIsPeace); }},
    {"heroes move", [](auto& r) -> std::string { return yes(r.heroesMove); }},
    {"skills while walking", [](auto& r) -> std::string { return yes(r.skillsWhileWalking); }},
    {"skills darken", [](auto& r) -> std::string { return yes(r.skillsDarkenField); }},
    {"encounter buffs", [](auto& r) -> std::string { return yes(r.encounterBuffs); }},
    {"turbo speed", [](auto& r) -> std::string { return yes(r.turboSpeed); }},
    {"turbo waves", [](auto& r) -> std::string { return yes(r.turboWaves); }},
    {"boosts, up to",
     [](auto& r) -> std::string {
       // Indexed by the value of the enum, 0 for "speed" up to 4 for "income", so the texts must
       // keep its order and a new value needs a text here.
       constexpr const char* names[] = {"speed", "skills", "waves", "party", "income"};
       return names[int(r.boosts)];
     }},
    {"uses of skills",
     [](auto& r) -> std::string {
       auto tables = Excel::SheetList::Inst;
       if (!tables) return "?";  // they stand in a sheet
       // A limit is a pointer to a member of the constants, and a null one means that there is no
       // limit. With 3 for the first and none for the second the cell reads "3 -".
       auto of = [&](auto limit) { return limit ? std::to_string(int((*tables->dic_CONST).*limit)) : "-"; };
       return of(r.skillUses.first) + " " + of(r.skillUses.second);
     }},
    {"cooldowns kept",
     [](auto& r) -> std::string {
       // In the order of the enum as well, with one text for each of the values 0 to 2.
       constexpr const char* names[] = {"in battle", "with hero", "in dungeon"};
       return names[int(r.cooldowns)];
     }},
    {"account cuts them", [](auto& r) -> std::string { return yes(r.accountCutsCooldowns); }},
    {"road", [](auto& r) -> std::string { return !r.road           ? "-"
                                                 : r.IsMainStage() ? "main"
                                                                   : "run"; }},
    {"party lends stats", [](auto& r) -> std::string { return yes(r.partyLends); }},
    {"buttons of its own", [](auto& r) -> std::string { return yes(r.ownButtons); }},
    {"second motions", [](auto& r) -> std::string { return yes(r.secondMotions); }},
    {"touch hero fights", [](auto& r) -> std::string { return yes(r.touchHeroFights); }},
    {"touch hero stays", [](auto& r) -> std::string { return yes(r.touchHeroStays); }},
};

// Each entry has its usage in the first line of the text, its help after that, and what carries it
// out. Words are taken from left to right, so the order of the calls to next() is the order of the
// arguments. A DriverError says why a command failed.
const DriverCommand battleCommands[] = {
    {"rules\nthe rules of all modes, side by side",
     [](Driver&, Words) -> Answer {
       // The first line is the heading. Its 23 blanks are as wide as the names of the rules below,
       // and each mode takes 11 more. Longer texts are not cut and would push the rest of their
       // line to the right.
       std::vector<std::string> lines{fmt::format("{:23}", "")};
       for (auto& mode : modes()) lines[0] += fmt::format("{:11}", mode.name);
       for (auto& rule : rules) {
         std::string& line = lines.emplace_back(fmt::format("{:23}", rule.name));
         for (auto& mode : modes()) line += fmt::format("{:11}", rule.say(BattleRules::Of(mode.scene)));
       }
       // Takes off the blanks that fill up the last column. For a line of nothing but blanks the
       // search gives npos, and npos + 1 is 0, so all of it goes.
       for (std::string& line : lines) line.erase(line.find_last_not_of(' ') + 1);
       return lines;
     }},
    {"arena RULES ALLIES against ENEMIES [LEVEL]\nanybody against anybody (arena PvP 10101*3 against 10103,10102), or "
     "against waves (arena loop 1001,1002 against wave 3,4,5)",
     [](Driver& driver, Words words) -> Answer {
       Mode mode = modeOf(words.next());
       ArenaBattle::Plan plan;
       // Heroes and monsters may be mixed: "1001,10101*2" gives a party of 1001 and two allies
       // 10101.
       for (int id : fightersOf(words.next())) (id < firstMonster ? plan.party : plan.allies).push_back(id);
       // The mode decides whether these two come along, but PlaceParty, which adds them, runs only
       // for a plan with a party.
       plan.touchHero = BattleRules::Of(mode.scene).touchHeroFights;
       plan.barricade = BattleRules::Of(mode.scene).HasBarricade();
       if (words.next() != "against") throw DriverError("against whom?");
       std::string enemies = words.next();
       // After "wave" the numbers are rows of waves rather than monsters. They are read in the
       // same way, so "3*2" brings row 3 twice.
       if (enemies == "wave")
         plan.waves = fightersOf(words.next());
       else
         plan.enemies = fightersOf(enemies);
       if (!words.empty()) plan.level = int(words.number());
       // Begin works on the player's account, so where there is none yet, another command has to
       // bring the player in first.
       if (!Account::isSetInst()) driver.run("enter closing");
       int places = Excel::SheetList::Inst->dic_CONST->nChar_Slot_Travel;
       // Tested before Begin, which changes the heroes and places of the account. A party that is
       // too large leaves both as they were.
       if (int(plan.party.size()) > places) throw DriverError(fmt::format("a party has {} heroes at most", places));
       ArenaBattle::Begin(mode.scene, std::move(plan));
       // Begin only asks for the scene. These frames let it come, so that the next command finds
       // the arena.
       driver.frames(2);
       return "they face each other";
     }},
    {"battle\nwho stands where, and a number that is the same for two battles that went the same way",
     [](Driver&, Words) -> Answer {
       MainBattle& now = battle();
       // Reads, for example, "BATTLE, speed 1.00 (held), 2 waves to come". A battle without a list
       // of waves shows 0.
       std::vector<std::string> lines{fmt::format("{}, speed {:.2f}{}, {} waves to come", nameOf(now.State),
                                                  now.TimeScale(), now.OnPauseTime() ? " (held)" : "",
                                                  now.spawnLists ? now.spawnLists->Count() : 0)};
       int number = 0;
       // Counts from 1 over the whole list, just as unitOf does, so that these numbers can be
       // given to `hurt` and `buff`.
       for (BaseUnit& unit : now.ctrlList) lines.push_back(lineOf(++number, unit));
       auto* arena = dynamic_cast<ArenaBattle*>(&now);
       // An arena also counts its fallen. The 16 digits with leading zeros let two hashes be
       // compared as text.
       lines.push_back(fmt::format("hash {:016x}", arena ? arena->Hash() : ArenaBattle::HashOf(now)));
       return lines;
     }},
    {"trace on|off\nwhat happens, frame by frame: searches, clips, keys, shots, HP, events",
     [](Driver&, Words words) -> Answer {
       if (!words.onOrOff()) return BattleTrace::Stop();
       BattleTrace::Start();
       return "listening";
     }},
    {"hurt UNIT DAMAGE [BY]\na blow; UNIT is an id, or #3 as `battle` counts",
     [](Driver&, Words words) -> Answer {
       GameUnit& unit = unitOf(words.next());
       BigIntegerExtend damage(words.next());
       // Without a third word the unit strikes itself, as the call needs some sender.
       GameUnit& sender = words.empty() ? unit : unitOf(words.next());
       // The damage goes straight to the unit, neither critical nor from a skill. On an
       // ArenaFighter it adds to the arena's hits like any other blow.
       unit.DisplayOnDamaged(damage, false, false, sender, {}, false);
       return fmt::format("{}/{} HP", unit.NowHP.ToDisplay(), unit.MaxHP().ToDisplay());
     }},
    {"buff UNIT BUFF [LEVEL]\nlays a buff on a unit",
     [](Driver&, Words words) -> Answer {
       GameUnit& unit = unitOf(words.next());
       int id = numberOf(words.next()), level = words.empty() ? 1 : int(words.number());
       const Excel::Buff* row = Excel::SheetList::Inst->dic_Buff->TryGetValue(std::uint64_t(id));
       if (!row) throw DriverError(fmt::format("there is no buff {}", id));
       Vec3 at = unit.TargetPosition;
       // The unit's own target position stands for both places, and the unit itself is handed over
       // too, so no second unit is needed.
       return unit.isBuffTarget(*row, level, true, at, at, &unit, nullptr) ? "it has it" : "refused";
     }},
    {"speed F|usual\nhow fast the battle goes",
     [](Driver&, Words words) -> Answer {
       std::string speed = words.next();
       if (speed == "usual")
         battle().SetTimeScale();
       else
         battle().SetTimeScale(std::stof(speed));
       // Asks the battle for its speed instead of repeating the word that was given.
       return fmt::format("speed {:.2f}", battle().TimeScale());
     }},
    {"pause on|off\nwhether the battle is held",
     [](Driver&, Words words) -> Answer {
       if (words.onOrOff())
         battle().StopTimeScale(battle().node());
       else
         battle().ResetTimeScale(battle().node());
       return battle().OnPauseTime() ? "held" : "it goes on";
     }},
    {"looks on|off\nwhether somebody sees the battle",
     [](Driver&, Words words) -> Answer {
       BattleQueues::SetSeen(words.onOrOff());
       return BattleQueues::IsSeen() ? "somebody looks" : "nobody looks";
     }},
    {"until-state STATE SECONDS\nlets the battle run until it is in this state (END, FAIL); fails when that takes "
     "longer",
     [](Driver& driver, Words words) -> Answer {
       std::string name = words.next();
       double most = words.number();
       // The name is looked up before a frame runs, so a misspelt state fails at once instead of
       // after the whole wait.
       auto wanted = std::find_if(std::begin(states), std::end(states), [&](auto& one) { return name == one.name; });
       if (wanted == std::end(states)) throw DriverError(name + " is no state");
       int frames = 0;
       // The state is tested before each frame: a battle that is already there answers with 0.00
       // seconds.
       for (; battle().State != wanted->state; frames++) {
         // A second is 60 frames. With a limit of 2 the command gives up after 120, and success
         // after 90 reads as 1.50 seconds.
         if (frames >= most * 60)
           throw DriverError(fmt::format("it is {} after {} seconds", nameOf(battle().State), most));
         driver.frames(1);
       }
       return fmt::format("{} after {:.2f} seconds", name, frames / 60.);
     }},
    {"until-last-blow SECONDS\nlets the battle run until the last of its monsters falls; fails when that takes longer",
     [](Driver& driver, Words words) -> Answer {
       double most = words.number();
       int frames = 0;
       for (bool hasBegun = false;; frames++) {
         int standing = battle().Standing(UNIT_GENERIC::NPC_UNIT);
         // Stays true once a monster has stood. Without it the command would end at once in a
         // battle whose first wave is still to come.
         hasBegun |= standing > 0;
         // An empty field is not enough, since nobody may stand between two waves. The list of
         // waves, if there is one, must be used up too.
         if (hasBegun && standing == 0 && (!battle().spawnLists || battle().spawnLists->Empty())) break;
         // Comes after the test for the end, so a last blow in the very last frame allowed still
         // counts.
         if (frames >= most * 60) throw DriverError(fmt::format("{} stand after {} seconds", standing, most));
         driver.frames(1);
       }
       return fmt::format("the last blow after {:.2f} seconds", frames / 60.);
     }},
};

}  // namespace
