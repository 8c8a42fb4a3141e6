// Sums up all that an account owns. It may be another player's, and two results may stand side by side: nothing here
// asks the live account.
#include <algorithm>
#include <charconv>
#include <set>

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/characters/collections/bonuses/AccessoryControl.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/tables/AccountLv.h"
#include "game/tables/heroes/Abilities.h"
#include "game/tables/heroes/Accessories.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/Relics.h"
#include "game/tables/heroes/WeaponGrowth.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/AttackTypes.h"
#include "game/tables/stages/StageBuffs.h"

using App::Enum::STAT_TARGET;
using App::Enum::STATS;
using Excel::SheetList;

namespace {

// Against finds a value by counting on from the first of its kind, so STATS has to hold this many
// in a row from AtkToKill and from DefByKill on.
constexpr int Factions = 6;

/// Values by whom they are for.
using ByTarget = std::map<STAT_TARGET, StatusDetail>;

float At(const std::vector<float>& list, std::size_t index) { return index < list.size() ? list[index] : 0; }

// Works in two stages: the first steps gather what weapons, collections and passives give, sorted
// by STAT_TARGET, and the later ones hand it out to sum.account and to a bag for each hero. What
// is written into these bags passes through Add or Put, which note the source last set by From if
// a record is wanted. Run moves the result out, so an object serves for one run.
class Aggregation {
 public:
  Aggregation(Account& ac, std::vector<Status_Calculator::Part>* record) : account(ac), parts(record) {}

  Status_Calculator::Bonuses Run() {
    // Another player's account may lack a part. The order counts: abilities multiply what stands there by then, and
    // what comes after them is added in full.
    Weapons();
    ArmsCollection();
    Passives();
    OfAccount();
    OfCharacters();
    Memorials();
    PartyPassives();
    EncounterBuff();
    Abilities();
    ArmsTranscendence();
    Factionwise();
    return std::move(sum);
  }

 private:
  /// One value of a weapon that its bearer gets.
  struct CStat {
    int weapon;
    STATS Type;
    BigIntegerExtend Value;
  };
  /// Of the weapons of one type.
  struct WeaponStatus {
    std::vector<CStat> equip;
    ByTarget collection;
  };

  // --- writing: whoever watches hears of each change and where it comes from ---
  void Put(int owner, StatusDetail& bag, STATS stat, BigIntegerExtend value) {
    // The entry is made before Set, as it keeps the old value beside the new one. The owner is the
    // hero's number, or 0 for the account.
    if (parts) parts->push_back({source, sourceId, owner, stat, bag[stat], value});
    bag.Set(stat, std::move(value));
  }
  void Add(int owner, StatusDetail& bag, STATS stat, const BigIntegerExtend& value) {
    if (parts)
      Put(owner, bag, stat, bag[stat] + value);
    else
      bag.Add(stat, value);
  }
  void ToAccount(STATS stat, const BigIntegerExtend& value) { Add(0, sum.account, stat, value); }
  // Reaches just those who have a bag by then: Passives makes one for every hero of the account,
  // Memorials one for the touch attack.
  void ToEach(STATS stat, const BigIntegerExtend& value) {
    for (auto& [id, bag] : sum.characters) Add(id, bag, stat, value);
  }
  void ToAccount(const StatusDetail& values) {
    for (auto& [stat, value] : values) ToAccount(stat, value);
  }
  // Holds until the next call, so it comes before the writes that it names. The pointer is kept,
  // not the text: pass a literal.
  void From(const char* kind, int id = 0) { source = kind, sourceId = id; }

  // --- the steps ---
  void Weapons() {
    for (auto& [id, weapon] : *account.weaponInven) {
      if (weapon.Level < 1 || !weapon.ArmsData) continue;
      auto* own = sheets.dic_ArmsPassive->TryGetValue(id);
      if (!own) continue;
      for (const Excel::ArmsPassive* row : own->rows) {
        if (weapon.Level < row->OpenLevel || (row->EquipPossess == 1 && !weapon.Equipped())) continue;
        if (STAT_TARGET(row->Target) != STAT_TARGET::UNIT) continue;  // nobody else gets anything from a weapon
        weapons[weapon.ArmsData->Type].equip.push_back(
            {id, STATS(row->Type),
             Status_Calculator::GetWeaponValue(weapon.Level, weapon.ArmsData->RealGrade, weapon.transcendenceLv,
                                               *row)});
      }
    }
  }

  // Each weapon gives its hero its level times the experience stated for it: level 10 at 5 each
  // makes 50. The result is written to the account's characters themselves, so they are blanked
  // first and then built up again; Level is not even called for a hero without experience.
  void ArmsCollection() {
    std::map<int, std::uint64_t> experience;
    for (auto& [id, weapon] : *account.weaponInven) {
      const int* each = weapon.Level >= 1 ? sheets.dic_ArmsCollectionExp->TryGetValue(id) : nullptr;
      if (int hero = each ? sheets.dic_Character->GetUnitType(weapon.Type) : 0)
        experience[hero] += std::uint64_t(weapon.Level) * std::uint64_t(*each);
    }
    for (auto& [id, character] : *account.characters) {
      character->SetBlankCollection();
      if (auto earned = experience.find(id); earned != experience.end()) Level(*character, earned->second);
      if (character->ArmsCollectionLevel > 0) Collected(*character);
    }
  }

  // Spends the experience level by level and keeps the rest. With 200 and steps of 100 and 150 the
  // hero reaches the first level and stands at 100 of 150. The maximum is set before the
  // comparison, so that it is that of the level not yet reached. The table has to run from the
  // lowest level up.
  void Level(Character& character, std::uint64_t experience) {
    for (auto& [level, needed] : *sheets.dic_ArmsCollectionLv) {
      character.SetArmsCollectioMaxExp(needed);
      if (experience < needed) break;
      experience -= needed;
      character.SetArmsCollectionLevel(level);
    }
    character.SetArmsCollectioExp(experience);
  }

  void Collected(Character& character) {
    const Excel::Character* hero = sheets.dic_Character->TryGetValue(character.ID);
    for (const Excel::ArmsCollection& row : sheets.dic_ArmsCollection->Values()) {
      // Levels beyond the one that opens the row raise its value: opened at 3, a level of 5 gives
      // Base_Value + 2 * Upgrade_Value. At the opening level itself it is the base alone.
      int beyond = character.ArmsCollectionLevel - row.OpenLevel;
      if (!hero || row.armIdx != character.ID || beyond < 0) continue;
      BigIntegerExtend value = row.Base_Value + row.Upgrade_Value * float(beyond);
      auto target = STAT_TARGET(row.Target);
      auto type = STATS(row.Type);
      weapons[hero->UnitType].collection[target].Add(type, value);
      // Rows with the same target and type share one line of text, to which each further row adds
      // its value.
      auto& lines = character.CollectionStatus[target];
      if (SkillText* line = lines.TryGetValue(type))
        line->AddValue(value, row.OpenLevel);
      else
        lines[type] = SkillText(value, target, type, row.OpenLevel);
    }
  }

  void Passives() {
    for (auto& [id, character] : *account.characters) {
      // Makes an empty bag even for a hero who has learned nothing. ToEach, the costumes and the
      // count of heroes rely on it.
      sum.characters[id];
      ByTarget& learned = passives[id];
      for (auto& [key, level] : character->passive) {
        int passive = 0;
        // The key has to be a number from end to end: an empty one, 12a or one too large for an
        // int is skipped.
        auto [end, fault] = std::from_chars(key.data(), key.data() + key.size(), passive);
        auto* row =
            fault == std::errc() && end == key.data() + key.size() ? sheets.dic_Passive->TryGetValue(passive) : nullptr;
        // The first parameter is the value at level 1, the second the growth per level: 0.1 and
        // 0.02 make 0.16 at level 4.
        if (row && level >= 1)
          learned[STAT_TARGET(row->Target)].Add(STATS(row->Type),
                                                At(row->Parameter, 0) + At(row->Parameter, 1) * float(level - 1));
      }
    }
  }

  void OfAccount() {
    From("account level");
    Put(0, sum.account, STATS::MAX_CHAR_LV, sheets.dic_AccountLv->CharLvMax(account));
    for (auto& [type, weapon] : weapons) {
      From("collection", sheets.dic_Character->GetUnitType(type));
      // What a collection gives to the group counts for the account here and for each hero in
      // OfCharacters; what it gives to its own hero is left to OfCharacters alone.
      ToAccount(weapon.collection[STAT_TARGET::Account]);
      ToAccount(weapon.collection[STAT_TARGET::GROUP]);
    }
    for (auto& [id, learned] : passives) {
      From("passives", id);
      for (auto& [target, values] : learned)
        if (target != STAT_TARGET::UNIT) ToAccount(values);
    }
    Costumes();
    if (account.shops) ShopBuffs();
  }

  void Costumes() {
    std::set<int> seen;
    for (auto& [id, owned] : *account.costumeMap) {
      auto* row = sheets.dic_Costume->TryGetValue(id);
      auto* abilities = row ? sheets.dic_Costume_Ability->TryGetValue(row->Costume_GID) : nullptr;
      // Costumes that share a Costume_GID count once: of two, the first one met gives its
      // abilities, and a UNIT value goes to the hero of that one.
      if (!abilities || !seen.insert(row->Costume_GID).second) continue;
      From("costume", id);
      for (const Excel::Costume_Ability* ability : *abilities) {
        auto type = STATS(ability->Type);
        BigIntegerExtend value = ability->Parameter;
        auto target = STAT_TARGET(ability->Target);
        if (target != STAT_TARGET::UNIT) ToAccount(type, value);
        if (target == STAT_TARGET::Account || target == STAT_TARGET::GROUP) ToEach(type, value);
        if (auto wearer = sum.characters.find(row->Character);
            target == STAT_TARGET::UNIT && wearer != sum.characters.end())
          Add(wearer->first, wearer->second, type, value);
      }
    }
  }

  void ShopBuffs() {
    From("number of heroes");
    // Counts the bags, so it has to come before Memorials, which makes one for the touch attack.
    // The barricade may have a bag, too, but is no hero here.
    std::size_t heroes = sum.characters.size() - sum.characters.count(Excel::CharacterDic::BarricadeIndex);
    if (heroes > 0)
      ToAccount(STATS::BasedGoldPumpByCharacterCount, sheets.dic_CONST->BasedGoldPumpByCharacterCount * float(heroes));
    for (auto [kind, stat] : {std::pair(ShopBuff::GOLD_GET_FIVE_TIMES_INCREASE, STATS::AC_STAGE_GOLD_GET_UP),
                              std::pair(ShopBuff::SOUL_GET_FIVE_TIMES_INCREASE, STATS::AC_STAGE_KARMA_GET_UP)}) {
      const Excel::ShopBuff* row = account.shops->buffGroup.UpdateShopBuffControl(kind);
      if (!row || account.shops->GetBuffOnOff(kind) != 0) continue;
      From("boost", row->BuffID);
      ToAccount(stat, row->BuffParameter);
    }
  }

  void OfCharacters() {
    for (auto& [id, character] : *account.characters) {
      const Excel::Character* hero = sheets.dic_Character->TryGetValue(id);
      if (!hero) continue;
      StatusDetail& bag = sum.characters[id];
      if (auto found = weapons.find(hero->UnitType); found != weapons.end()) {
        WeaponStatus& own = found->second;
        From("collection", id);
        for (auto& [stat, value] : own.collection[STAT_TARGET::UNIT]) Add(id, bag, stat, value);
        for (auto& [stat, value] : own.collection[STAT_TARGET::GROUP]) ToEach(stat, value);
        for (const CStat& passive : own.equip) {
          From("weapon", passive.weapon);
          Add(id, bag, passive.Type, passive.Value);
        }
      }
      From("passives", id);
      for (auto& [stat, value] : passives[id][STAT_TARGET::UNIT]) Add(id, bag, stat, value);
    }
  }

  void Memorials() {
    int touchHero = Excel::CharacterDic::TouchAttackIdx;
    sum.characters[touchHero];
    for (auto& [id, memorial] : account.accountSkill->Memorials()) {
      if (memorial.level < 1) continue;
      From("memorial", id);
      for (const Excel::RelicData* row : memorial.Relic->relicDatas) {
        BigIntegerExtend value = MemorialItem::ValueAt(*row, memorial.level);
        auto type = STATS(row->Type);
        // A memorial's value goes to the account whatever its target. Two types go further as
        // well: the critical hits of the touch attack become CRIT in its own bag, and AtkTypeBonus
        // reaches every bag.
        if (type == STATS::AC_TOUCHATTACK_CRITICAL_UP && STAT_TARGET(row->Target) == STAT_TARGET::TOUCHATTACK)
          Add(touchHero, sum.characters[touchHero], STATS::CRIT, value);
        if (type == STATS::AtkTypeBonus) ToEach(type, value);
        ToAccount(type, value);
      }
    }
  }

  void PartyPassives() {
    for (auto& [id, passive] : account.accountSkill->PartyPassives()) {
      if (passive.level < 1) continue;
      From("party passive", id);
      for (const Excel::PartyPassiveData* row : passive.partyPassive->PassiveData) {
        if (STAT_TARGET(row->Target) != STAT_TARGET::GROUP) continue;
        BigIntegerExtend value = row->GetParameter(passive.level - 1);
        ToEach(STATS(row->Type), value);
        ToAccount(STATS(row->Type), value);
      }
    }
  }

  /// What the battle has met on its way.
  void EncounterBuff() {
    if (!MainBattle::isOnInst() || !BattleRules::Now().encounterBuffs || !MainBattle::Inst->BuffGroupList) return;
    for (const Excel::BuffEncounterGroup* row : *MainBattle::Inst->BuffGroupList) {
      From("encounter", row->GroupId);
      auto type = STATS(row->BuffType);
      BigIntegerExtend value = row->BuffValue;
      for (auto& [id, bag] : sum.characters) {
        // A factor multiplies what is above 1 and otherwise adds its surplus: with 1.5 a value of
        // 2 becomes 3, while 0 becomes 0.5 instead of staying 0.
        if (row->contains != 1)
          Add(id, bag, type, value);
        else if (BigIntegerExtend now = bag[type]; now > 1)
          Put(id, bag, type, now * value);
        else
          Add(id, bag, type, value - 1);
      }
      ToAccount(type, value);  // a factor is added here, too
    }
  }

  void Abilities() {
    // The heroes take their turns one after another, and a GROUP ability acts on every bag at
    // once, so a factor also multiplies what the abilities of earlier heroes have added.
    for (auto& [id, character] : *account.characters) {
      for (int ability : character->abilityPassive)
        if (auto* row = sheets.dic_AbilityPassiveList->TryGetValue(ability)) Ability(id, *row, "ability");
      for (auto& [slot, ability] : character->costumeAbility)
        if (auto* row = sheets.dic_AbilityPassiveList_Costume->TryGetValue(ability))
          Ability(id, *row, "costume ability");
    }
  }

  void Ability(int hero, const Excel::AbilityPassiveList& row, const char* kind) {
    From(kind, row.Idx);
    auto type = STATS(row.AbilityType);
    BigIntegerExtend value = row.AbilityApplied_Value;
    auto apply = [&](int owner, StatusDetail& bag) {
      // A factor needs something to work on: 1.5 turns 0.4 into 0.6 but leaves 0 at 0. Where
      // contains is neither 0 nor 1, the bag stays as it is.
      if (row.contains == 0) Add(owner, bag, type, value);
      if (row.contains == 1) Put(owner, bag, type, bag[type] * value);
    };
    switch (STAT_TARGET(row.AbilityTarget)) {
      case STAT_TARGET::UNIT:
        return apply(hero, sum.characters[hero]);
      case STAT_TARGET::GROUP:
        for (auto& [id, bag] : sum.characters) apply(id, bag);
        return;
      case STAT_TARGET::Account:
        return apply(0, sum.account);
      default:
        return;
    }
  }

  void ArmsTranscendence() {
    for (auto& [id, weapon] : *account.weaponInven) {
      if (weapon.Level < 1 || !weapon.ArmsData || weapon.transcendenceLv < 1) continue;
      From("transcendence", id);
      // Weapon type 3 belongs to hero 1003. His bag is made here if he has none, so the result may
      // hold a hero whom the account lacks. The bonus counts per level of transcendence: 2 at
      // level 3 makes 6.
      int hero = weapon.ArmsData->Type + 1000;
      int levels = sheets.dic_ArmsTranscendence->GetBonusLevel(weapon.ArmsData->RealGrade, weapon.transcendenceLv);
      Add(hero, sum.characters[hero], STATS::TRANSCENDENCE_LV_UP, levels * weapon.transcendenceLv);
    }
  }

  /// How the hero's faction fares against each other one, by its nature and by accessories.
  void Factionwise() {
    for (auto& [id, bag] : sum.characters) {
      const Excel::Character* hero = sheets.dic_Character->TryGetValue(id);
      if (!hero) continue;
      From("faction", hero->Areagroup);
      // Put replaces what stood there, so the ratio of the table is the start on which the
      // accessories below build.
      for (auto& row : sheets.dic_AttackTypeMatching_Area->Values())
        if (row.AttackType == hero->Areagroup && IsFaction(row.AttackedType))
          Put(id, bag, Against(STATS::AtkToKill, row.AttackedType), row.DamageRatio);
      for (auto& row : sheets.dic_AccessoryList->Values()) {
        if (row.AcceTapID != hero->Areagroup || !IsFaction(row.Stat_TargetGroup) ||
            !account.Accessory->GetLevel(row.ID))
          continue;
        BigIntegerExtend value = account.Accessory->GetBuffValue(row);
        // As a factor, 0 would wipe out the ratio.
        if (value == 0) continue;
        From("accessory", row.ID);
        bool attack = row.AccStatType == AccessoryControl::AccStatType_Atk;
        STATS stat = Against(attack ? STATS::AtkToKill : STATS::DefByKill, row.Stat_TargetGroup);
        // TryGetValue tells a missing value from one that is 0; a missing one starts at 1. On a
        // ratio of 1.5 a factor of 1.2 makes 1.8 and an addition of 0.2 makes 1.7; with nothing
        // held, both make 1.2.
        const BigIntegerExtend* held = bag.TryGetValue(stat);
        BigIntegerExtend now = held ? *held : 1;
        Put(id, bag, stat, row.contains ? now * value : now + value);
      }
    }
  }
  static bool IsFaction(int number) { return number >= 1 && number <= Factions; }
  // Factions count from 1: faction 1 is the first value itself, faction 3 stands two places on.
  static STATS Against(STATS first, int faction) { return STATS(int(first) - 1 + faction); }

  Account& account;
  const SheetList& sheets = *SheetList::Inst;
  std::map<int, WeaponStatus> weapons;  // by the type of weapon, which is that of its bearer
  std::map<int, ByTarget> passives;     // by hero
  Status_Calculator::Bonuses sum;

  std::vector<Status_Calculator::Part>* parts;
  const char* source = "";
  int sourceId = 0;
};

}  // namespace

// With a null list nothing is noted; otherwise the entries go behind those already in it, in the
// order of the writes. SheetList::Inst has to be set by then.
Status_Calculator::Bonuses Status_Calculator::ClacStatus(Account& ac, std::vector<Part>* parts) {
  return Aggregation(ac, parts).Run();
}
