/*
 * Holds what the player has made of one hero: how it is read and written, how it changes, and what
 * follows from it with the tables. SetData and GetAllData share Fields, which runs in both
 * directions. Most changes pass through Change or Changed, which mark the owning account for
 * saving, and new levels and grades are also told to the quests. Without a roster there is no
 * account, so marking and telling do nothing. Bonuses to the grade come from Tag and count from
 * the moment it is set.
 */
#include "game/characters/collections/heroes/Character.h"

#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/characters/collections/Counts.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataTouchAttack.h"
#include "game/core/UnitID.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/NJson.h"
#include "game/quests/AchievementManager.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;

namespace {

// Lowers the letters A to Z and leaves other bytes alone, so the result does not depend on the
// locale.
std::string Lower(std::string text) {
  for (char& letter : text)
    if (letter >= 'A' && letter <= 'Z') letter = char(letter + 32);
  return text;
}

}  // namespace

Character::Character(StringMapCharacter* parent, int id, int wornCostume)
    : ID(id), costume(wornCostume), Parent(parent) {}

// --- how he is stored ------------------------------------------------------------------------------------------------

void Character::SetData(std::string_view objkey, const engine::Map& stored) {
  // The id stands in the roster's key and not among the fields. It is read first, so a bad key
  // raises before any other field is touched.
  if (!NJson::FromValue(engine::Value(objkey), ID)) throw StoredFields::Error(std::string(objkey) + " is no hero's id");
  StoredFields::Read(stored, *this);
  double rest = 0;
  // Fields writes CoolTimeDate but does not read it, so it is taken up here. What is no number
  // leaves loopRest as it was.
  if (auto* text = stored.find("CoolTimeDate"); text && NJson::FromValue(*text, rest)) loopRest = rest;
}

/// In the order of the document. Some numbers are stored as texts, others as numbers.
void Character::Fields(StoredFields& stored) {
  bool reads = stored.IsReading();
  stored.AsText("grade", OriginGrade);
  stored.AsText("level", Level);
  stored("costume", costume);
  stored("weapon", weapon);
  if (!reads) {
    auto textOrNull = [&](const char* key, const std::optional<std::string>& text) {
      engine::Value value = text ? engine::Value(*text) : engine::Value();
      stored(key, value);
    };
    // Without a rest a null is written, so the key is in the document either way.
    textOrNull("CoolTimeDate", loopRest ? std::optional(fmt::format("{:.15g}", *loopRest)) : std::nullopt);
    // The run mode's are for other readers of the document: here they begin anew.
    textOrNull("S2CoolTime", S2CoolTime);
    stored("S2Hit", S2HitValue);
    stored("S2BeHit", S2BeHitValue);
  }
  stored("pos", pos);
  stored("pos_s2", pos_s2_bat);
  stored("pos_s2_abi", pos_s2_abi);
  stored("activeSkill", activeSkillID);
  stored.AsText("active", active);
  stored.AsText("passive", passive);
  stored("relics", relics);
  if (reads) {
    stored("isAutoLevelUp", isAutoLevelUp);
  } else {
    // Written as a word, but read above straight into the bool.
    std::string word = isAutoLevelUp ? "True" : "False";
    stored("isAutoLevelUp", word);
  }
  stored("ability", abilityPassive);
  stored.AsText("costAbil", costumeAbility);
  stored.AsText("s2EquipSk", s2EquipSkill);

  if (!reads) return;
  // What nobody has looked at is opened anew, by the next grade or by the hero's page.
  OrderedMap<std::string, int> seen;
  // NotShown is -3, so such entries fall out here. CharacterGradeAddSkill can put them back, as it
  // adds what is absent.
  for (auto& [id, level] : passive)
    if (level >= 0) seen[id] = level;
  passive = std::move(seen);
}

// --- what he is ------------------------------------------------------------------------------------------------------

Account* Character::Owner() const { return Parent ? &Parent->Owner : nullptr; }

/// Not always the live account: while one is loaded anew, the old one still is.
void Character::Changed() {
  if (Account* account = Owner()) account->UpdateCall = true;
}

// A value that is already there changes nothing and does not mark the account. With isSaved false
// the field changes in memory and the mark is left to others.
template <class T>
void Character::Change(T& field, T value, bool isSaved) {
  if (field == value) return;
  field = std::move(value);
  if (isSaved) Changed();
}

const Excel::Character* Character::PlayerSheet() const { return SheetList::Inst->dic_Character->TryGetValue(ID); }

// Without a stat record the bought grade stands alone; with one, grade 3 and a GRADE_UP of 1 make
// 4.
int Character::Grade() const { return OriginGrade + (Tag ? ToCount(Tag->GameStats()[STATS::GRADE_UP]) : 0); }

std::string Character::CostumeName() const {
  auto* worn = SheetList::Inst->dic_Costume->TryGetValue(costume);
  // A costume of another hero, or one without a row, falls back to the skin in his own row, which
  // must exist then.
  return worn && worn->Character == ID ? worn->Skin_Name : PlayerSheet()->Skin;
}

App::Enum::UNIT_TRIBE Character::GetTribe() const {
  using enum App::Enum::UNIT_TRIBE;
  // The tribe is read off the names of two pictures, so renaming one can move a hero to another
  // tribe. The order of the tests matters when a name holds several of the words, and a name with
  // none of them means YukDuChon. The hero must have a row here.
  std::string back = Lower(PlayerSheet()->CharacterBackgroundImage), emblem = Lower(PlayerSheet()->Union_img);
  auto shows = [](const std::string& picture, const char* name) { return picture.find(name) != picture.npos; };
  if (shows(emblem, "dadazizoz") || shows(back, "dadazizoz")) return DadaZiZoZ;
  if (shows(back, "ninesnake")) return KuSaHoe;
  if (shows(back, "reaper")) return SaSin;
  return shows(back, "ghost") ? JeoSeung : YukDuChon;
}

// Makes a fresh record. Buffs on the old one are not carried over, though whoever shares the old
// one keeps it alive.
void Character::SetTag(const Excel::Character& desc) {
  if (desc.CharType == 2)
    Tag = std::make_shared<AppDataTouchAttack>(*this);
  else
    Tag = std::make_shared<AppDataPc>(*this);
}

// --- what the player changes -----------------------------------------------------------------------------------------

void Character::UpdateChracterlevel(int UpdateLevel) {
  Level += UpdateLevel;
  // The first quest state counts the levels gained, the second gets the level reached: from 10 by
  // 5 they are told 5 and 15.
  Tell(AchievementManager::CharacterLevelup, UpdateLevel);
  Tell(AchievementManager::CharacterLevelUpNew, Level);
  Changed();
}

void Character::UpdateChracterGrade() {
  // The grade rises before the skills are opened, since CharacterGradeAddSkill compares against
  // it. Going from 3 to 4 opens a passive with OpenGrade 4 at once.
  OriginGrade++;
  CharacterGradeAddSkill();
  Tell(AchievementManager::CharacterGradeUp, 1);
  Tell(AchievementManager::CharacterGradeUpNew, OriginGrade);
  Changed();
}

/// For the quests.
void Character::Tell(int state, int count) const {
  if (Account* account = Owner())
    account->achievement->UpdateQuestData(AchievementManager::State(state), count, ID, true);
}

void Character::CharacterGradeAddSkill() {
  auto& lists = SheetList::Inst->dic_Passive->PassiveList;
  auto own = lists.find(ID);
  // A hero without a list of passives leaves here, before the three actions below.
  if (own == lists.end()) return;
  Character* touchHero = Parent ? Parent->TryGetValue(Excel::CharacterDic::TouchAttackIdx) : nullptr;
  for (const Excel::Passive* row : own->second) {
    constexpr int ofTouchHero = 3;  // opened by his grade, whatever the grade of the hero who learns it
    // When the roster has no touch hero, his passives count as open.
    bool isOpen =
        row->Target == ofTouchHero ? !touchHero || touchHero->Grade() >= row->OpenGrade : Grade() >= row->OpenGrade;
    // try_emplace leaves a passive that he has at its level, so this may run again after any
    // grade.
    if (isOpen) passive.try_emplace(std::to_string(row->ID), NotShown);
  }
  // Three actions that work by themselves.
  for (int first : {103000, 104000, 105000}) {
    // His distance from RuzoRazirIvi is added to each base: a hero two ids further gets 103002,
    // 104002 and 105002. The table is asked about the id in the 103000 row for all three. A new
    // action starts at 0, owned but not learned.
    int id = first + ID - App::Enum::UnitID::RuzoRazirIvi;
    if (Excel::ActiveDic::IsActiveinPassive(id - first + 103000)) active.try_emplace(std::to_string(id), 0);
  }
}

void Character::UpdateChracterSkill(const Excel::Active* acSheet, const Excel::Passive* psSheet) {
  if (!acSheet && !psSheet) return;
  std::string id = std::to_string(acSheet ? acSheet->ID : psSheet->ID);
  // With both rows given the skill wins and the passive is left alone. A missing entry raises
  // before anything has changed.
  int* level = (acSheet ? active : passive).TryGetValue(id);
  if (!level) throw std::out_of_range(fmt::format("{} does not have the skill {}", ID, id));
  ++*level;
  Changed();
}

int Character::GetActiveSkillLevel(int activeIdx) const {
  const int* level = active.TryGetValue(std::to_string(activeIdx));
  return level ? *level : 0;
}

// Assigns 0 whatever stood there, so it suits a passive at NotShown; one with levels would lose
// them. The account is not marked here.
void Character::OpenUpPassiveSkill(const Excel::Passive& psSheet) { passive[std::to_string(psSheet.ID)] = 0; }

void Character::SetActiveSkillID(int skillID, bool NetUpdate) { Change(activeSkillID, skillID, NetUpdate); }
void Character::SetWeaponId(int weaponID, bool NetUpdate) { Change(weapon, weaponID, NetUpdate); }
void Character::SetPos_S1(int place) { Change(pos, place, true); }
void Character::SetPos_S2(int place) { Change(pos_s2_bat, place, true); }
void Character::SetPos_S2_Ability(int place) { Change(pos_s2_abi, place, true); }
void Character::ChangeCostume(int costumeIdx) { Change(costume, std::max(costumeIdx, 0), true); }
void Character::SetAutoLevelUp(bool set) { Change(isAutoLevelUp, set, true); }
void Character::UpdateRelicWeaponEquip() { Changed(); }

void Character::UpdateAbilityPassive(std::vector<int> abilityList, bool isUpdateFlag) {
  abilityPassive = std::move(abilityList);
  if (isUpdateFlag) Changed();
}

void Character::UpdateCostumeAbility(int key, int dataIdx, bool isUpdateFlag) {
  costumeAbility[key] = dataIdx;
  if (isUpdateFlag) Changed();
}

// Rebuilds the slots without the skill, then puts it in, so no skill sits in two slots. With 7 in
// slot 1 and 8 in slot 2, putting 7 into slot 2 leaves slot 1 empty and drops 8.
void Character::SetEquipSeason2Skill(int slotIdx, int activeIdx) {
  OrderedMap<int, int> others;
  for (auto& [slot, skill] : s2EquipSkill)
    if (skill != activeIdx) others[slot] = skill;
  others[slotIdx] = activeIdx;
  s2EquipSkill = std::move(others);
  Changed();
}

int Character::GetEquipSeason2SkillID(int slotIdx) const {
  const int* skill = s2EquipSkill.TryGetValue(slotIdx);
  return skill ? *skill : 0;
}

// --- his collections -------------------------------------------------------------------------------------------------

void Character::SetBlankCollection() {
  ArmsCollectionLevel = 0;
  ArmsCollectioExp = ArmsCollectioMaxExp = 0;
  CollectionStatus.clear();
  CollectionStatusUI.clear();
  CollectionLockStatus.clear();
}

int Character::GetActiveCollectionExp() const {
  int exp = 0;
  for (auto& [key, level] : active) {
    int id = 0;
    if (!NJson::FromValue(engine::Value(key), id)) continue;
    auto* row = SheetList::Inst->dic_Active->TryGetValue(id);
    auto* each = SheetList::Inst->dic_ActiveCollectionExp->TryGetValue(id);
    // Counts skills with IsSkill 1 and a worth in the table, by level: levels 3 and 2 worth 10 and
    // 5 each give 40. A skill at level 0 adds nothing.
    if (row && row->IsSkill == 1 && each) exp += level * *each;
  }
  return exp;
}

/// Beyond the table its last level holds.
int Character::GetActiveCollectionLv() const {
  // A negative sum counts as 0, since the cast to unsigned would make it huge.
  std::uint64_t exp = std::uint64_t(std::max(GetActiveCollectionExp(), 0)), needed = 0;
  int reached = 0;
  for (auto& [level, need] : *SheetList::Inst->dic_ActiveCollectionLv) {
    reached = level;
    // Each need is the step out of its level, summed in the order of the table. With needs 10, 20
    // and 30, exp 9 is level 1, exp 10 is level 2 and exp 30 is level 3. An empty table gives 0.
    if ((needed += need) > exp) break;
  }
  return reached;
}

BigIntegerExtend Character::GetActiveCollectionValue() const {
  constexpr int ofSkills = 2;
  int level = GetActiveCollectionLv();
  if (level <= 0) return {};
  for (auto& row : SheetList::Inst->dic_ArmsCollection->Values())
    if (row.armIdx == ID && row.CollectionType == ofSkills)
      return row.Base_Value + row.Upgrade_Value * float(level - 1);
  return {};
}
