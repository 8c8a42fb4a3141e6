#pragma once
// The sheets of the kingdom's three ladders: floors, what they pay, and who comes in waves. The ladders differ in a
// column or two, so all of them are read into the same rows. KingdomLadder.h finds the sheets of a ladder.
#include <map>
#include <vector>

#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

/// The columns of a row whose sheet lacks some.
std::vector<Column> Without(std::span<const Column> columns, std::initializer_list<std::string_view> names);

#define SHEET_LACKS(Base, ...)                                             \
  template <class Row>                                                     \
  static std::span<const Column> ColumnsOf() {                             \
    static const auto left = Without(Base::ColumnsOf<Row>(), __VA_ARGS__); \
    return left;                                                           \
  }

/// A floor.
struct KingdomStage {
  COLUMNS((int, Stage), (int, Req_Lv), (int, Visible), (int, Boss_ID), (LocalizeString, Name), (int, BossSpawnPos),
          (int, LevelDesign), (std::string, MonsterImageAtlas), (std::string, MonsterImageName), (int, DifficultyCount),
          (LocalizeString, FlavorTextTitle), (LocalizeString, FlavorTextDesc), (std::vector<int>, BanChar),
          (int, Reward), (int, MonsterLevel_Inc), (int, BossActiveIndex), (float, BossActiveStartTime), (float, CRIT),
          (float, CPOW), (float, HIT), (float, DOD))
};
struct NineSnake_Now : KingdomStage {};
struct NineSnake_Other : KingdomStage {};
struct CapsuleKingdom : KingdomStage {
  SHEET_LACKS(KingdomStage, {"BossActiveIndex", "BossActiveStartTime"})
};
struct CapsuleKingdomWeekly : CapsuleKingdom {};
class NineSnake_NowDic : public CustomDic<int, NineSnake_Now> {};
class NineSnake_OtherDic : public CustomDic<int, NineSnake_Other> {};
class CapsuleKingdomDic : public CustomDic<int, CapsuleKingdom> {};
class CapsuleKingdomWeeklyDic : public CustomDic<int, CapsuleKingdomWeekly> {};

/// One thing that a floor pays: with every victory, or with the first.
struct KingdomReward {
  COLUMNS((int, Index), (int, RewardID), (int, RewardType), (int, EventType), (int, Class_Type),
          (BigIntegerExtend, RewardCount), (std::vector<int>, Reward_Rate))
};
struct CapsuleKingdomReward : KingdomReward {};
struct CapsuleKingdomRewardWeekly : KingdomReward {};
struct NineSnake_Now_Reward : KingdomReward {
  SHEET_LACKS(KingdomReward, {"Reward_Rate"})
};
struct NineSnake_Other_Reward : NineSnake_Now_Reward {};
struct NineSnake_Now_FirstReward : KingdomReward {
  SHEET_LACKS(KingdomReward, {"RewardType", "Reward_Rate"})
};
struct NineSnake_Other_FirstReward : NineSnake_Now_FirstReward {};
struct CapsuleKingdomFirstReward : NineSnake_Now_FirstReward {};

using KingdomRewards = std::vector<const KingdomReward*>;

/// What is paid again and again, by its RewardID.
template <class Row>
class KingdomRewardDic : public CustomDic<int, Row> {
 public:
  /// In the order of the sheet; none when there is no such id.
  const KingdomRewards* Group(int RewardID) const {
    auto found = keyValuePairs.find(RewardID);
    return found == keyValuePairs.end() ? nullptr : &found->second;
  }

 protected:
  void GenerateTableParse() override {
    for (const Row& row : this->Rows()) keyValuePairs[row.RewardID].push_back(&row);
  }

 private:
  std::map<int, KingdomRewards> keyValuePairs;
};
class NineSnake_Now_RewardDic : public KingdomRewardDic<NineSnake_Now_Reward> {};
class NineSnake_Other_RewardDic : public KingdomRewardDic<NineSnake_Other_Reward> {};
class CapsuleKingdomRewardDic : public KingdomRewardDic<CapsuleKingdomReward> {};
class CapsuleKingdomRewardWeeklyDic : public KingdomRewardDic<CapsuleKingdomRewardWeekly> {};
class NineSnake_Now_FirstRewardDic : public CustomDic<int, NineSnake_Now_FirstReward> {};
class NineSnake_Other_FirstRewardDic : public CustomDic<int, NineSnake_Other_FirstReward> {};
class CapsuleKingdomFirstRewardDic : public CustomDic<int, CapsuleKingdomFirstReward> {};

#undef SHEET_LACKS

/// Who comes beside a boss: level designs, and how many seconds after the one before. Floors name it as LevelDesign.
struct BuildingStageData {
  COLUMNS((int, Stage), (std::vector<int>, LevelID), (std::vector<float>, LevelSpawnTime), (int, LevelPlus))
};
class BuildingStageDataDic : public CustomDic<int, BuildingStageData> {};

}  // namespace Excel
