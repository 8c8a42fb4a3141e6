#pragma once
#include <vector>

#include "game/account/StoredFields.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/heroes/Stats.h"
#include "game/tables/heroes/WeaponGrowth.h"

class WeaponInven;
namespace Excel {
struct Arms;
}

/// A weapon that the player owns: how many copies, and how far it has come. At 0 copies it stays his.
class WeaponItem {
 public:
  /// A bonus that the weapon gives at its level.
  struct WeaponStats {
    App::Enum::STATS Type;
    App::Enum::STAT_TARGET Target;
    const Excel::ArmsPassive* _ArmsPassive;

    explicit WeaponStats(const Excel::ArmsPassive& data);
    BigIntegerExtend GetValue(int itemLevel, int realGrade, int transcendencdLv) const;  ///< 0 below level 1
  };
  enum class levelUpSate { Complete = 0, NotEnoughWeapon = 1, NotEnoughStone = 2, isMaxLevel = 3 };
  static constexpr REWARD_TYPE UseBtnAsse = REWARD_TYPE::STONE;  ///< what levels cost, beside copies

  WeaponItem(WeaponInven& parent, int idx, int level, int count, bool isEquip);
  WeaponItem(WeaponInven& parent, int idx, const engine::Map& NetWorkData);
  WeaponItem(const WeaponItem&) = delete;
  engine::Map GetAllData() { return StoredFields::Write(*this); }

  int Idx;
  int Count = 0, Level = 0;  ///< after a change of the level call Init
  int transcendenceLv = 0;
  int Type = 0;                           ///< whose it is: Excel::Character::UnitType
  const Excel::Arms* ArmsData = nullptr;  ///< none when the sheet has no such weapon any more
  std::vector<WeaponStats> List;
  std::vector<Excel::ArmsPassiveDic::LockInfo> LockState;  ///< what further levels open, ascending
  void Init();

  bool Equipped() const { return _e == 1; }
  void SetEquip(bool flag);
  bool IsAdded() const { return _g; }  ///< the player has seen that he got it
  void SetAdded() { _g = 1; }
  /// Below 0 it takes copies away; check first whether there are as many.
  void AddCount(int value, bool netUpdate);

  // What the step up from a level takes, by the row of the weapon's grade.
  int UpgradeWeaponNeedCost(const Excel::ArmsLvUp& LevelUpDesc) const;
  static int UpgradeWeaponNeedCost(const Excel::ArmsLvUp& LevelUpDesc, int level);
  static int UpgradeWeaponNeedStoneCost(const Excel::ArmsLvUp& LevelUpDesc, int level);
  /// The highest level that it can be raised to, as it is or at a level of transcendence.
  int LevelCap(const Excel::ArmsLvUp& LevelUpDesc) const { return LevelCap(LevelUpDesc, transcendenceLv); }
  static int LevelCap(const Excel::ArmsLvUp& LevelUpDesc, int transcendence);
  /// One level, paid. `minusStonCost` multiplies the price in stones. Without a row, or with 0, the level is free and
  /// has no limit: so rise holy weapons, and no others.
  levelUpSate SetUpLevel(const Excel::ArmsLvUp* LevelUpDesc, const BigIntegerExtend& minusStonCost);
  /// One level of transcendence, paid. Answers whether the day allows it and the purse covers it.
  bool TryTranscendenceLvUp();

 private:
  friend class StoredFields;
  friend class WeaponInven;
  void Fields(StoredFields& stored);

  WeaponInven& Parent;
  int _e = 0, _g = 0;
};
