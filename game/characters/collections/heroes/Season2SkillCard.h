#pragma once
#include "game/account/FireBaseStorageControl.h"
#include "game/core/OrderedMap.h"

/// The cards of one skill of the run mode.
class SkillCard {
 public:
  BigIntegerExtend totalCount, useCount;
  int assetValue = 0;  ///< the skill

  BigIntegerExtend remainCount() const { return totalCount - useCount; }
  bool CheckCost(const BigIntegerExtend& cost) const { return cost <= remainCount(); }
  void AddCost(const BigIntegerExtend& cost);     ///< below 0 it takes cards away
  void Calculator(const BigIntegerExtend& cost);  ///< counts them as used

 private:
  friend class StoredFields;
  void Fields(StoredFields& stored);
};

/// Cards with which the run mode's skills are learned, by the skill.
class Season2SkillCard : public FireBaseStorageControl {
 public:
  explicit Season2SkillCard(std::string key) : FireBaseStorageControl(std::move(key)) {}
  Season2SkillCard(std::string key, const engine::Map& userData);
  engine::Map GetAllData() override;

  SkillCard& GetCard(int skill);  ///< made when there is none
  BigIntegerExtend GetHaveCount(int skill) const;
  void AddCount(int skill, const BigIntegerExtend& count);

 private:
  OrderedMap<int, SkillCard> Data;
};
