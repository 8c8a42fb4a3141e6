#pragma once
#include "game/account/FireBaseStorageControl.h"
#include "game/core/OrderedMap.h"

/// How far the player is on one track.
struct Mileage {
  explicit Mileage(int key = 0) : mileageIdx(key) {}

  int mileageIdx;
  int level = 0;  ///< those that were passed: the player reads one more
  BigIntegerExtend consumedPoint, earnedPoint;

  BigIntegerExtend GetDisLevelPoint() const { return earnedPoint - consumedPoint; }  ///< towards the next level
  void Fields(StoredFields& stored);
};

/// The tracks that purchases fill. Two of them rise by themselves, and better boxes come with their levels; the others
/// wait until the player takes the reward of the level. Every change is told as RefreshMileageTap.
class MileageManager : public FireBaseStorageControl {
 public:
  enum Track : int { BoxLevel = 200, SkillBoxLevel = 201 };

  explicit MileageManager(std::string key);
  MileageManager(std::string key, const engine::Map& userData);

  Mileage& GetMileage(int keyIdx);  ///< made when missing
  /// The level of a box track that products ask for.
  int ShownLevel(Track track) { return GetMileage(track).level + 1; }

  /// A box track rises by one level at most, however many points there are.
  void AddPoint(int keyIdx, const BigIntegerExtend& points);
  /// One level more, if there are points for it.
  bool TryLevelUp(int keyIdx);

  engine::Map GetAllData() override;

 private:
  OrderedMap<int, Mileage> data;
};
