#pragma once
// One owned hero: what the player has made of him, and how long his skill and his revival still take.
//
// Heroes are shared. Battle units and screens keep a std::shared_ptr (shared_from_this); after a reload the heroes of
// the old account live on in theirs. What a hero owns himself, such as his stat record, points back at him without
// owning him.
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/value/Value.h"
#include "game/account/StoredFields.h"
#include "game/characters/collections/heroes/Cooldown.h"
#include "game/characters/collections/heroes/SkillText.h"
#include "game/core/OrderedMap.h"
#include "game/tables/heroes/WeaponGrowth.h"

class Account;
class AppDataPc;
class InfinityDGControl;
class StringMapCharacter;
enum class SceneList : int;
namespace Excel {
struct Active;
struct Character;
struct Passive;
}  // namespace Excel

namespace App::Enum {
/// Where a hero comes from.
enum class UNIT_TRIBE : int { DadaZiZoZ = 0, YukDuChon = 1, JeoSeung = 2, SaSin = 3, KuSaHoe = 4 };
}  // namespace App::Enum

class Character : public std::enable_shared_from_this<Character> {
 public:
  using STATS = App::Enum::STATS;
  using STAT_TARGET = App::Enum::STAT_TARGET;

  /// A new one. Without a roster only in tests.
  explicit Character(StringMapCharacter* parent, int id = 0, int wornCostume = 0);
  Character(const Character&) = delete;

  /// Takes over what was stored under the roster's key. What does not fit raises StoredFields::Error.
  void SetData(std::string_view objkey, const engine::Map& stored);
  engine::Map GetAllData() { return StoredFields::Write(*this); }

  // --- what he is --- read it; the operations below change it and see to it that it is saved
  int ID = 0;
  int Level = 1;                        ///< in steps that are bought; screens show QX_TeamLevelUp_Upgrade::UnitLevel
  int OriginGrade = 1;                  ///< without bonuses
  int costume = 0;                      ///< 0: none
  int weapon = 0;                       ///< 0: none
  int activeSkillID = -1;               ///< the skill on his button; -1: none is chosen
  int pos = -1;                         ///< in StringMapCharacter::S1_SpawnPosition; -1 without a place, here and below
  int pos_s2_bat = -1;                  ///< in S2_SpawnPosition
  int pos_s2_abi = -1;                  ///< in the run mode's party of abilities, 0 to 4
  bool isAutoLevelUp = false;           ///< gold raises him by itself
  OrderedMap<std::string, int> active;  ///< levels by the skill's id; 0: owned, but not learned
  OrderedMap<std::string, int> passive;  ///< levels by the passive's id; 0: open, NotShown: open, but nobody has looked
  std::vector<int> relics;               ///< relic weapons that he carries. After a change call UpdateRelicWeaponEquip
  std::vector<int> abilityPassive;       ///< rolled abilities, by slot
  OrderedMap<int, int> costumeAbility;   ///< those of his costumes, by the slot's key
  OrderedMap<int, int> s2EquipSkill;     ///< skills by their slot in the run mode
  static constexpr int NotShown = -3;

  int Grade() const;                            ///< with bonuses
  const Excel::Character* PlayerSheet() const;  ///< his row; none when the sheet has none any more
  /// The skin of his costume, when it is one of his, else his own.
  std::string CostumeName() const;
  App::Enum::UNIT_TRIBE GetTribe() const;

  /// His stat record. It is the one that he has in battle, so its buffs outlive a wave. None only without a row.
  std::shared_ptr<AppDataPc> Tag;
  void SetTag(const Excel::Character& desc);  ///< one made for this row
  void SetTag(std::shared_ptr<AppDataPc> val) { Tag = std::move(val); }

  // --- what the player changes --- nothing is paid and no limit checked here
  void UpdateChracterlevel(int UpdateLevel);
  void UpdateChracterGrade();
  void CharacterGradeAddSkill();  ///< opens what his grade allows
  /// One level more for the skill or, without one, for the passive. He must have it.
  void UpdateChracterSkill(const Excel::Active* acSheet, const Excel::Passive* psSheet);
  int GetActiveSkillLevel(int activeIdx) const;  ///< 0 when he has none
  void OpenUpPassiveSkill(const Excel::Passive& psSheet);
  // `NetUpdate`: it is saved.
  void SetActiveSkillID(int skillID, bool NetUpdate);
  void SetWeaponId(int weaponID, bool NetUpdate);
  void SetPos_S1(int place);
  void SetPos_S2(int place);
  void SetPos_S2_Ability(int place);
  void ChangeCostume(int costumeIdx);  ///< below 0: none
  void UpdateRelicWeaponEquip();
  void SetAutoLevelUp(bool set);
  void UpdateAbilityPassive(std::vector<int> abilityList, bool isUpdateFlag);
  void UpdateCostumeAbility(int key, int dataIdx, bool isUpdateFlag);
  /// The skill leaves the slot where it was.
  void SetEquipSeason2Skill(int slotIdx, int activeIdx);
  int GetEquipSeason2SkillID(int slotIdx) const;  ///< 0 when the slot is empty

  // --- his collections ---
  // Of weapons: worked out with the account's stats, and never stored.
  int ArmsCollectionLevel = 0;
  std::uint64_t ArmsCollectioExp = 0, ArmsCollectioMaxExp = 0;
  OrderedMap<STAT_TARGET, OrderedMap<STATS, SkillText>> CollectionStatus;
  std::vector<SkillText> CollectionStatusUI;  ///< the same in the order in which they show
  std::vector<Excel::ArmsPassiveDic::LockInfo> CollectionLockStatus;
  void SetArmsCollectionLevel(int level) { ArmsCollectionLevel = level; }
  void SetArmsCollectioExp(std::uint64_t exp) { ArmsCollectioExp = exp; }
  void SetArmsCollectioMaxExp(std::uint64_t exp) { ArmsCollectioMaxExp = exp; }
  void SetBlankCollection();
  // Of the run mode's skills.
  int GetActiveCollectionExp() const;
  int GetActiveCollectionLv() const;
  BigIntegerExtend GetActiveCollectionValue() const;

  // --- the cooldown of his skill --- seconds; which modes keep a rest, and where, stands in CharacterCooldown.cpp
  /// His skill has fired.
  void UpdateSkillCoolTime(SceneList curScene, float Cooltime);
  bool isSkillCoolTime() const { return CoolTimeLeft() > 0; }
  double CoolTimeLeft() const;
  float SkillUseCoolTime = 0;                 ///< the whole length, for a gauge; 0: nobody has told it yet
  void UpdateSkillCoolTIme(float Cooltime);   ///< tells it, unless his skill is cooling already
  bool DecreaseSkillCooltime(float percent);  ///< false when there is nothing to shorten
  void AddCollTimeApplicationPause(double applicationPauseDeltaTime);  ///< the battle stood still for so long
  void ResetSkillDate(SceneList curScene);
  /// Every frame of a battle: what was left in the last battle of this mode goes on with its first one.
  void RunCoolTime();
  /// At the end of a battle: keeps what is left.
  void UpdateChracterTime();
  /// Before a battle of a mode that keeps nothing; with `addCoolTime` every skill begins with that cooldown.
  void ResetDumyCoolTime(SceneList currentScene, float addCoolTime);

  // --- his revival ---
  void UpdateDieDate(SceneList curScene);  ///< he has died
  float ReviveCoolTime();                  ///< how long it takes
  void ResetDieDate(SceneList curScene);
  bool isALiveUnit(SceneList curScene);               ///< for whoever sets up a battle
  bool isALiveUnit(SceneList curScene, double Secs);  ///< for screens: counts down to `Secs`, TimeControl::CurTime
  double dieCoolTimeSpan = 0;                         ///< what was left at the last question

  // --- the run mode's skill --- its counters are written, but begin anew at each start
  void SetS2Cooldown(float cooldownTime);
  void TickS2Cooldown(float tick);
  bool IsS2Cooldown() const { return _S2CoolTime > 0; }
  float _S2CoolTime = 0;
  void HitSomebody(int count);
  void ResetHitCount();
  void BeHitTouchAtk(int count);
  void ResetBeHitCount();
  int S2HitValue = 0, S2BeHitValue = 0;

 private:
  friend class StoredFields;
  friend class StringMapCharacter;
  void Fields(StoredFields& stored);
  void Changed();  // his account is to be saved
  template <class T>
  void Change(T& field, T value, bool isSaved);
  void Tell(int state, int count) const;  // the quests
  Account* Owner() const;                 // none without a roster
  InfinityDGControl* Dungeon() const;     // none without one

  std::optional<double> CoolTimeRest(SceneList curScene) const;
  void KeepCoolTime(SceneList curScene, std::optional<double> rest);
  void BeginCoolTime(double seconds);
  std::string& DieData(SceneList curScene);
  float BoostCut() const;     // by the boost of the account
  float CoolTimeCut() const;  // by the stats of the account and of his own

  StringMapCharacter* Parent;  // none once the account is gone

  Cooldown cooldown;                          // of the battle that goes on
  SceneList coolsIn{};                        // the mode of that battle
  float cutByStats = 0;                       // whoever takes up what is left cuts it anew
  bool isUncut = false;                       // what waits is a mode's first cooldown, which no stats cut
  std::optional<double> loopRest, otherRest;  // what is left for the next battle: of the main stage; of other modes
  std::optional<std::string> S2CoolTime;      // the run mode's as text; none before the first
  std::string DieDate, CurrentDieDataValue;
  std::optional<double> DieCoolTimeFlag;
  float reviveCoolTime = -1;  // worked out once for each death
};
