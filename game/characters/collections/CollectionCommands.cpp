// For scripts: the heroes and weapons of the player.
#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Weapons.h"

namespace {

// Throws before Inst is dereferenced, so both commands can use the reference without a check of
// their own.
Account& TheAccount() {
  if (!Account::isSetInst()) throw DriverError("no account is loaded");
  return *Account::Inst;
}

// For an ID that comes from a script: one that the player does not own ends the command with an
// error, so callers need no test for null.
Character& HeroOf(Account& account, int id) {
  Character* hero = account.characters->TryGetValue(id);
  if (!hero) throw DriverError(fmt::format("the player does not own {}", id));
  return *hero;
}

/// Asks for the cooldown, as the buttons of the skills do in each frame.
std::string Describe(Character& hero) {
  // 0 is a place like any other; only numbers below it are printed as "-".
  auto place = [](int number) { return number < 0 ? std::string("-") : std::to_string(number); };
  // May be null for a hero whom the sheets do not know. He is still described, with "without a
  // row" for his name.
  auto* row = hero.PlayerSheet();
  std::string line = fmt::format("{} {}: level {}, grade {}, costume {}, weapon {}, places {} {} {}", hero.ID,
                                 row ? std::string(row->Name) : "without a row", hero.Level, hero.Grade(), hero.costume,
                                 hero.weapon, place(hero.pos), place(hero.pos_s2_bat), place(hero.pos_s2_abi));
  if (hero.isSkillCoolTime()) line += fmt::format(", skill in {:.1f} s", hero.CoolTimeLeft());
  if (!hero.isALiveUnit(GameManager::Mode, TimeControl::CurTime))
    line += fmt::format(", revived in {:.1f} s", hero.dieCoolTimeSpan);
  return line;
}

/// What he can, and what that makes of him.
std::vector<std::string> DescribeAll(Character& hero) {
  // The name is taken by value and grows into the whole line: skill 3 at level 2 gives "skills
  // 3:2". An empty map leaves the bare name.
  auto list = [](std::string name, auto& all) {
    for (auto& [id, value] : all) name += fmt::format(" {}:{}", id, value);
    return name;
  };
  std::vector<std::string> lines{Describe(hero), list("skills", hero.active), list("passives", hero.passive)};
  // These ids have no value beside them, so they are joined here, and the result is passed to list
  // as a name. Both kinds end up on one line, such as "abilities 5 7, of costumes 2:1".
  std::string abilities = "abilities";
  for (int id : hero.abilityPassive) abilities += " " + std::to_string(id);
  lines.push_back(list(abilities + ", of costumes", hero.costumeAbility));
  if (!hero.s2EquipSkill.empty()) lines.push_back(list("taken along", hero.s2EquipSkill));
  // A hero may have no stat record yet; the line is then left out.
  if (hero.Tag)
    lines.push_back(fmt::format("attack {}, defence {}, HP {}", hero.Tag->Final_ATK().ToDisplay(),
                                hero.Tag->Final_Def().ToDisplay(), hero.Tag->Final_MaxHp().ToDisplay()));
  return lines;
}

const DriverCommand collectionCommands[] = {
    {"hero [ID]",
     [](Driver&, Words words) -> Answer {
       Account& account = TheAccount();
       // With an ID the answer is the full description of one hero, without one a single line for
       // each hero owned.
       if (!words.empty()) return DescribeAll(HeroOf(account, int(words.number())));
       std::vector<std::string> lines;
       for (auto& [id, hero] : *account.characters) lines.push_back(Describe(*hero));
       return lines;
     }},
    {"weapons [HERO]",
     [](Driver&, Words words) -> Answer {
       Account& account = TheAccount();
       // Null means no filter. An ID that is not owned throws in HeroOf, so it can't be mistaken
       // for a question about all weapons.
       const Character* hero = words.empty() ? nullptr : &HeroOf(account, int(words.number()));
       std::vector<std::string> lines;
       for (auto& [id, weapon] : *account.weaponInven) {
         // Keeps the weapons of the hero's unit type. A hero without a row matches none, and that
         // test has to come first, as the type is read from the row.
         if (hero && (!hero->PlayerSheet() || weapon.Type != hero->PlayerSheet()->UnitType)) continue;
         lines.push_back(fmt::format("{} {}: {} copies, level {}, transcendence {}{}", id,
                                     weapon.ArmsData ? std::string(weapon.ArmsData->Name) : "without a row",
                                     weapon.Count, weapon.Level, weapon.transcendenceLv,
                                     weapon.Equipped() ? ", equipped" : ""));
       }
       return lines;
     }},
};

}  // namespace
