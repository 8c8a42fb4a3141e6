#pragma once
#include "game/account/FireBaseStorageControl.h"
#include "game/core/OrderedMap.h"
#include "game/tables/REWARD_TYPE.h"

class AccountSkill;
struct RewardItem;
namespace Excel {
struct PartyPassive;
struct PartyPassiveLvUp;
struct Relic;
struct RelicData;
}  // namespace Excel

/// A memorial: a relic that the player has unlocked.
class MemorialItem {
 public:
  int level = -1;  ///< -1: unlocked, but nobody has looked; it counts from 1 on
  const Excel::Relic* Relic;

  MemorialItem(int itsLevel, const Excel::Relic& row) : level(itsLevel), Relic(&row) {}
  void StartLevel() { level = 1; }
  REWARD_TYPE UpgradeType() const;            ///< what pays its levels
  BigIntegerExtend GetPassiveUpCost() const;  ///< of the next level; -1 at the highest
  /// One level, paid. Answers false, and changes nothing, at the highest level or when the purse does not cover it.
  bool UpdatePartyPassive();

  /// An effect of a relic at a level, and what the next level adds to it, or multiplies it with.
  static float ValueAt(const Excel::RelicData& row, int level, float* step = nullptr);
};

/// A passive of the whole party.
class PartyPassiveItem {
 public:
  static constexpr REWARD_TYPE UpdateCost = REWARD_TYPE::ACCOUNT_LEVEL_POINT;

  int level = -1;  ///< -1: open, but nobody has looked; 0: open; it counts from 1 on
  const Excel::PartyPassive* partyPassive;

  PartyPassiveItem(int itsLevel, const Excel::PartyPassive& row, AccountSkill& parent)
      : level(itsLevel), partyPassive(&row), Parent(parent) {}
  void StartLevel() { level = 0; }
  const Excel::PartyPassiveLvUp* GetPassiveUpCost() const;  ///< of the next level; none when there is none
  /// One level, paid in shards and points. Answers false, and changes nothing, when either is missing.
  bool UpdatePartyPassive();

 private:
  AccountSkill& Parent;
};

/// What lifts the whole account: memorials and party passives.
class AccountSkill : public FireBaseStorageControl {
 public:
  explicit AccountSkill(std::string baseKey) : FireBaseStorageControl(std::move(baseKey)) {}
  AccountSkill(std::string baseKey, const engine::Map& userData, bool isConverteJson);

  // for (auto& [id, memorial] : account->accountSkill->Memorials()) memorial.level
  auto& Memorials() { return memorialList; }
  auto& PartyPassives() { return PartyPassiveList; }
  // None when it is not unlocked.
  MemorialItem* TryGetValueMemorial(int index) { return memorialList.TryGetValue(index); }
  PartyPassiveItem* TryGetValuePartyPassive(int index) { return PartyPassiveList.TryGetValue(index); }

  const Excel::Relic* GetCurrentOpen_MemorialIndex() const;  ///< the next to unlock; none when all are
  void OpenNewSkillMemorial(const Excel::Relic& relic);
  void OpenMemorialEffect(int index);  ///< the player has looked
  void UpdateMemorial(int index);      ///< one level up

  void OpenNewSkillPartyPassive();  ///< those that the grade of the touch-controlled hero has reached
  void OpenPartyPassiveEffect(int index);
  void UpdatePartyPassive(int index);

  // Shards of a party passive, also of one that is still closed.
  const BigIntegerExtend* TryGetValue(int key) const { return PartyPassiveCost.TryGetValue(key); }
  bool Calculator(int key, const BigIntegerExtend& value);  ///< takes them, when there are as many
  void UpdatePartyPassiveShard(const RewardItem& rewardItem);

 protected:
  void Fields(StoredFields& stored) override;

 private:
  OrderedMap<int, MemorialItem> memorialList;
  OrderedMap<int, PartyPassiveItem> PartyPassiveList;
  OrderedMap<int, BigIntegerExtend> PartyPassiveCost;
};
