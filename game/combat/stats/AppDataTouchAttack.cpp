/*
 * Works out the attack, hit and pace of the touch hero, with what the account and the party add.
 * Attack is kept in parts: SetFinal_ATK stores his own, SetAdditionalATK that of the others, and
 * each of them renews the stored total that Final_ATK returns. Hit is put together in Calc_HIT
 * from the base value, an account bonus, the best weapons of the party and the collection. An
 * account must be loaded for these sums.
 */
#include "game/combat/stats/AppDataTouchAttack.h"

#include <algorithm>
#include <array>

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Weapons.h"

namespace {

/// A bonus of the loaded account. What is below 0 counts as nothing.
BigIntegerExtend FromAccount(App::Enum::STATS stat) {
  const BigIntegerExtend* value = Account::Inst->AccountState.TryGetValue(stat);
  return value && *value > 0 ? *value : BigIntegerExtend();
}

/// Whose weapons may lend: those who fight beside him.
std::vector<int> Lenders() {
  // During a main battle the battle names them, otherwise the places of the account do.
  return MainBattle::isOnInst() ? MainBattle::Inst->HitLenders() : Account::Inst->characters->S1_SpawnPosition;
}

/// The hit that a hero's weapon gives him; 0 without any.
BigIntegerExtend HitOfWeapon(int id) {
  Character* hero = Account::Inst->characters->TryGetValue(id);
  // Each link may be absent: the hero, his weapon, its data or a HIT stat on it. The result is
  // then 0, as it is for a weapon below level 1.
  WeaponItem* weapon = hero ? Account::Inst->weaponInven->TryGetValue(hero->weapon) : nullptr;
  if (!weapon || !weapon->ArmsData) return {};
  auto hit = std::ranges::find(weapon->List, App::Enum::STATS::HIT, &WeaponItem::WeaponStats::Type);
  if (hit == weapon->List.end()) return {};
  if (weapon->Level < 1) return {};
  return Status_Calculator::GetWeaponValue(weapon->Level, weapon->ArmsData->RealGrade, weapon->transcendenceLv,
                                           *hit->_ArmsPassive);
}

}  // namespace

void AppDataTouchAttack::ChangeToSeason2Seq() {
  std::vector<int> ids;
  // Places count from 1, and those outside the list are skipped: skills 11, 12, 13 with places 3,
  // 0, 1 give 13, 11.
  for (int place : PlayerSheet->SkillSeq_S2)
    if (place >= 1 && place <= int(PlayerSheet->skill.size()))
      ids.push_back(PlayerSheet->skill[std::size_t(place - 1)]);
  SkillSeq = SeqList(ids);
}

BigIntegerExtend AppDataTouchAttack::Combined() const {
  // What the others add is raised by the account's bonus, too: (100 + 10) * (1 + 0.5) = 165.
  return (originAtk + AdditionalATK) * (1 + FromAccount(STATS::AC_TOUCHATTACK_ADDBONUS_ADK));
}

void AppDataTouchAttack::SetFinal_ATK(BigIntegerExtend value) {
  // Stored first, because Combined reads it. A changed account bonus reaches Final_ATK when this
  // or SetAdditionalATK next runs.
  originAtk = std::move(value);
  combinedAtk = Combined();
}

void AppDataTouchAttack::SetAdditionalATK(BigIntegerExtend ATK) {
  AdditionalATK = std::move(ATK);
  combinedAtk = Combined();
}

// Goes by the account's bonus of this moment, not by the stored total.
std::string AppDataTouchAttack::CalcAdditionATK() const { return (Combined() - originAtk).ToDisplay(); }

float AppDataTouchAttack::Calc_MOVSPD() const {
  // This factor follows the cap in AppDataPc, so he can pass Max_MOVSPD: 5 at the cap becomes 6
  // with a bonus of 0.2.
  return AppDataPc::Calc_MOVSPD() * (1 + FromAccount(STATS::AC_TOUCHATTACK_MOVSPEED_UP).ToFloat());
}

float AppDataTouchAttack::Calc_HIT() const {
  return AppDataPc::Calc_HIT() + FromAccount(STATS::AC_TOUCHATTACK_HIT_UP).ToFloat() + GetSkillAddVal_BorrowMaxHit() +
         GetSkillAddVal_ActiveCollection();
}

float AppDataTouchAttack::GetSkillAddVal_ActiveCollection() const {
  return GetCharacter().GetActiveCollectionValue().ToFloat();
}

float AppDataTouchAttack::GetSkillAddVal_BorrowMaxHit() const {
  std::array<float, 3> parts = {Bonus(STATS::TouchAttack_BorrowMaxHIT), Bonus(STATS::TouchAttack_BorrowMax2HIT),
                                Bonus(STATS::TouchAttack_BorrowMax3HIT)};
  if (std::ranges::none_of(parts, [](float part) { return part > 0; })) return 0;
  // These zeros give every part an entry even if fewer than three heroes lend: a single hit of 0.2
  // becomes 0.2, 0, 0.
  std::vector<BigIntegerExtend> hits(parts.size());  // at least nothing for each part
  // The barricade and the touch hero himself lend nothing.
  for (int id : Lenders())
    if (id != Excel::CharacterDic::BarricadeIndex && id != Excel::CharacterDic::TouchAttackIdx)
      hits.push_back(HitOfWeapon(id));
  // Best first, so that the first part applies to the highest hit, the second to the next and the
  // third to the one after.
  std::ranges::sort(hits, std::greater());
  float sum = 0;
  for (std::size_t i = 0; i < parts.size(); i++) sum += parts[i] * hits[i].ToFloat();
  return sum;
}
