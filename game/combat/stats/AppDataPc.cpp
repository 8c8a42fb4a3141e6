/*
 * Turns a character and his sheet row into a record for combat. The constructor takes the types
 * and the order of skills from the row, and picks an active skill if the character has none. From
 * then on level, grade, weapon and active skill are read from the character at each call, and base
 * values from the row. The account's bonuses come in through GetStats: the Calc_ methods for HP,
 * attack and defence multiply them onto what Status_Unit works out, while those for speed hold its
 * result within the row's limits.
 */
#include "game/combat/stats/AppDataPc.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

AppDataPc::AppDataPc(Character& unit) : Status_Unit(unit.ID, false), character(&unit) {
  AtkType = PlayerSheet->AttackType;
  // The defence type is the attack type moved up by 10, so 2 gives 12.
  DefType = PlayerSheet->AttackType + 10;
  AreaType = PlayerSheet->Areagroup;
  // Any CharType other than these two leaves the value that the base class has set.
  if (PlayerSheet->CharType == int(UNIT_TYPE::Barricade)) charType = UNIT_TYPE::Barricade;
  if (PlayerSheet->CharType == int(UNIT_TYPE::Car)) charType = UNIT_TYPE::Car;
  // The barricade gets an empty order and leaves before a skill is looked up or chosen.
  if (unit.ID == Excel::CharacterDic::BarricadeIndex) {
    SkillSeq = SeqList();
    return;
  }
  std::map<int, const Excel::Active*> skills;
  for (int id : PlayerSheet->skill) CreateCActiveList(id, skills);
  SkillSeq = SeqList(skills, *PlayerSheet);
  // Here -1 stands for no choice yet. A choice already made stays, also when a further record is
  // made for the same character.
  if (character->activeSkillID != -1) return;
  for (int id : PlayerSheet->skill) {  // the first skill that the player can fire
    // Compares the ID inside each entry, not the key of the map.
    auto skill = std::ranges::find(skills, id, [](auto& one) { return one.second->ID; });
    // The order in the row decides. Ids without an entry and entries whose IsSkill is not 1 are
    // passed over, and if none remains, activeSkillID stays at -1.
    if (skill == skills.end() || skill->second->IsSkill != 1) continue;
    character->SetActiveSkillID(id, false);
    break;
  }
}

// Drops the whole order that the constructor built, and goes by the row's MeleeSkillSeq instead.
void AppDataPc::ChangeSkillSeq() { SkillSeq = SeqList(PlayerSheet->MeleeSkillSeq); }
void AppDataPc::ReplaceDef(BigIntegerExtend value) { CustomDef = std::move(value); }

// --- who he is -------------------------------------------------------------------------------------------------------

int AppDataPc::Level() const { return character->Level; }
int AppDataPc::Grade() const { return character->Grade(); }
int AppDataPc::ActiveSkillIdx() const { return character->activeSkillID; }
int AppDataPc::Weapon() const { return character->weapon; }

int AppDataPc::GetSkillLevel(int skillIdx) const {
  // Learned levels are kept under the id as text, so 205 is looked up as "205". A skill that is
  // not there counts as level 1.
  const int* learned = character->active.TryGetValue(std::to_string(skillIdx));
  return learned ? *learned : 1;
}

bool AppDataPc::canAtkAirground() const {
  // The limit needs both a mode with this rule and a loaded account.
  if (!BattleRules::Now().frontCannotHitFlyers || !Account::isSetInst()) return true;
  auto& places = Account::Inst->characters->S1_SpawnPosition;
  auto place = std::ranges::find(places, Idx());
  // Places count from 0: those in 0 and 1 cannot hit flyers, those from 2 on can. A hero without a
  // place cannot either.
  return place != places.end() && place - places.begin() > 1;
}

const StatusDetail& AppDataPc::GetStats() const {
  // Static, so that the reference handed out stays valid after the call.
  static const StatusDetail none;
  // Refers to the account's own bag, so the next calculation sees changed bonuses without a new
  // record.
  return Account::isSetInst() ? Account::Inst->charStatus[Idx()] : none;
}

// --- what his row says -----------------------------------------------------------------------------------------------

std::string AppDataPc::CharDeadTalk() const { return PlayerSheet->Char_DeadTalk; }
std::string AppDataPc::CharReviveTalk() const { return PlayerSheet->Char_ReviveTalk; }
float AppDataPc::WeaponScale() const { return PlayerSheet->weapon_Scale; }
float AppDataPc::HPrecover() const { return PlayerSheet->HP_recover; }
float AppDataPc::Max_MOVSPD() const { return PlayerSheet->Max_MOVSPD; }
float AppDataPc::Max_ATTSPEED() const { return PlayerSheet->Max_ATTSPEED; }
float AppDataPc::Max_ATTSPEED_S2() const { return PlayerSheet->Max_ATTSPEED_S2; }

float AppDataPc::Height() const { return PlayerSheet->Height; }
// Half of the row's width: 3 gives 1.5.
float AppDataPc::Width() const { return PlayerSheet->Width * 0.5f; }
int AppDataPc::TargetType() const { return PlayerSheet->Type1 + PlayerSheet->Type2; }
int AppDataPc::Type1() const { return PlayerSheet->Type1; }
int AppDataPc::Type2() const { return PlayerSheet->Type2; }
BigIntegerExtend AppDataPc::HP() const { return PlayerSheet->HPAmount; }
BigIntegerExtend AppDataPc::ATK() const { return PlayerSheet->ATKAmount; }
BigIntegerExtend AppDataPc::DEF() const { return PlayerSheet->DEFAmount; }
float AppDataPc::CRIT() const { return PlayerSheet->CRIT; }
float AppDataPc::CPOW() const { return PlayerSheet->CPOW; }
float AppDataPc::HIT() const { return PlayerSheet->HIT; }
float AppDataPc::DOD() const { return PlayerSheet->DOD; }
float AppDataPc::ATTSPEED() const { return PlayerSheet->ATTSPEED; }
float AppDataPc::MOVSPD() const { return PlayerSheet->MOVSPD; }
float AppDataPc::HP_inc() const { return PlayerSheet->HP_inc; }
float AppDataPc::ATT_inc() const { return PlayerSheet->ATT_inc; }
float AppDataPc::DEF_inc() const { return PlayerSheet->DEF_inc; }
// This and the next three have their Bonus added here already, unlike the plain row values above.
float AppDataPc::Breakrate() const { return PlayerSheet->break_rate + Bonus(STATS::Breakrate); }
float AppDataPc::Breakrateinc() const { return PlayerSheet->break_rate_inc + Bonus(STATS::Breakrateinc); }
float AppDataPc::Breaktime() const { return PlayerSheet->break_time + Bonus(STATS::Breaktime); }
float AppDataPc::Breaktimeinc() const { return PlayerSheet->break_time_inc + Bonus(STATS::Breaktimeinc); }

// --- final stats -----------------------------------------------------------------------------------------------------

BigIntegerExtend AppDataPc::Final_Def() const { return CustomDef ? *CustomDef : Status_Unit::Final_Def(); }

BigIntegerExtend AppDataPc::Calc_MaxHp(int level, int grade, bool ignoreAddStatus) const {
  const StatusDetail& bag = GetStats();
  // The two factors multiply each other: bonuses of 1 and 0.5 give 2 * 1.5 = 3 times the HP, not
  // 2.5 times.
  return Status_Unit::Calc_MaxHp(level, grade, ignoreAddStatus) * (1 + bag[STATS::FINAL_MUL_HP]) *
         (1 + bag[STATS::ABILITYPASSIVE_HP]);
}

BigIntegerExtend AppDataPc::Calc_ATK(int level, int grade, bool ignoreAddStatus) const {
  const StatusDetail& bag = GetStats();
  return Status_Unit::Calc_ATK(level, grade, ignoreAddStatus) * (1 + bag[STATS::FINAL_MUL_ATK]) *
         (1 + bag[STATS::ABILITYPASSIVE_ATK]);
}

BigIntegerExtend AppDataPc::Calc_DEF(int level, int grade, bool ignoreAddStatus) const {
  // Defence has this one factor, with no counterpart to the ABILITYPASSIVE of HP and attack.
  return Status_Unit::Calc_DEF(level, grade, ignoreAddStatus) * (1 + GetStats()[STATS::FINAL_MUL_DEF]);
}

float AppDataPc::Calc_ATTSPEED() const {
  // The cap comes after the bonuses that the base class applies, and the run mode has a cap of its
  // own.
  return std::min(Status_Unit::Calc_ATTSPEED(), GameManager::IsRun() ? Max_ATTSPEED_S2() : Max_ATTSPEED());
}

float AppDataPc::Calc_MOVSPD() const {
  // The order matters: the cap first, then the floor. With a row pace of 4 and a cap of 3 the
  // result is 4. AppDataPcDummy gives 0 for both, which is what holds it in place.
  return std::max(std::min(Status_Unit::Calc_MOVSPD(), Max_MOVSPD()), MOVSPD());  // the row's own pace is the least
}
