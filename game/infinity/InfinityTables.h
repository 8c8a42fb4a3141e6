#pragma once
// The sheets of the infinity dungeon. A week's way leads from floor to floor; each floor has one to three tiles.
#include <cstdint>
#include <string>
#include <vector>

#include "game/tables/RewardItem.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace App::Enum {
enum class UNIT_TRIBE : int;
}

namespace Excel {

/// A floor, and what clearing it brings: nothing when the first kind is 0.
struct InfDungeonBase {
  COLUMNS((int, idx), (int, Stage), (int, RoundCount), (std::vector<int>, RoundIndex), (std::vector<int>, RewardType),
          (std::vector<int>, RewardValue), (std::vector<int>, RewardCount))

  /// Nobody can go round its one tile, which is a fight.
  bool IsBoss() const;
  bool HasReward() const { return !RewardType.empty() && RewardType[0] != 0; }
  std::vector<RewardItem> Rewards() const;
  int TileAt(int number) const {  ///< by its number from 1; -1 when there is none
    return number >= 1 && number <= int(RoundIndex.size()) ? RoundIndex[std::size_t(number) - 1] : -1;
  }
};
class InfDungeonBaseDic : public CustomDic<int, InfDungeonBase> {
 public:
  const InfDungeonBase* Floor(int stage) const;               ///< the first row of that floor; none when there is none
  const InfDungeonBase* NextReward(int clearedFloors) const;  ///< the next floor that brings something
};

/// A blessing for the rest of the week. What it does follows from its BuffType, and how much from BuffParameter times
/// the number that the player has.
struct InfDungeonBuff {
  COLUMNS((int, idx), (int, GroupID), (std::string, BuffIconAtlas), (std::string, BuffIconName),
          (LocalizeString, BuffName), (LocalizeString, BuffDesc), (int, BuffPrice), (int, BuffType),
          (std::vector<float>, BuffParameter), (int, BuffRatio))

  enum Type : int {
    HealAtStart = 1,      ///< the most wounded hero: a share of his HP
    ShotOnHeroes = 2,     ///< the buff of a projectile, as the third parameter names it
    LifeSteal = 3,        ///< a chance, and a share of HP
    Cooltime = 4,         ///< which skill, and seconds
    Barrier = 5,          ///< fewer blows for a shield
    MonsterPace = 6,      ///< a share
    MonsterHp = 7,        ///< a share
    MoreShots = 8,        ///< a chance; the third parameter is the projectile
    MonsterAttack = 9,    ///< a share
    MonsterLevel = 10,    ///< levels
    ResetCooltimes = 11,  ///< once
  };
  float Parameter(std::size_t at) const { return at < BuffParameter.size() ? BuffParameter[at] : 0; }
};
class InfDungeonBuffDic : public CustomDic<int, InfDungeonBuff> {};

/// A place in the team, from 1.
struct InfDungeonData {
  COLUMNS((int, idx), (int, SpawnPos), (int, MeleeType), (float, RangeBonus))
};
class InfDungeonDataDic : public CustomDic<int, InfDungeonData> {};

/// What a tile may lay on the heroes, by its code in Debuff_Type.
struct InfDungeonDebuff {
  COLUMNS((int, Debuff_idx), (std::string, DebuffIconAtlas), (std::string, DebuffIconName),
          (LocalizeString, DebuffName), (LocalizeString, DebuffDesc), (LocalizeString, DebuffStatName))

  enum Type : int {
    Attack = 1,
    Pace = 2,
    Hit = 3,
    Thunder = 4,
    Dodge = 5,
    // Of one faction each.
    SecondCooltime = 11,
    FirstCooltime = 12,
    HitOfGhosts = 13,
    PaceOfReapers = 14,
    SilenceOfSnakes = 15,
  };
  /// The rest are seconds.
  static bool IsShare(int type) {
    return (type >= Attack && type <= Dodge) || type == HitOfGhosts || type == PaceOfReapers;
  }
};
class InfDungeonDebuffDic : public CustomDic<int, InfDungeonDebuff> {};

/// What a place in the week's ranking earns: FixedLevel is the place, or 0 for a share of all.
struct InfDungeonRakingReward {
  COLUMNS((int, Index), (std::string, InfRewardMailTitle), (std::string, InfRewardMailBody), (int, FixedLevel),
          (int, RankingPercent), (std::vector<int>, RewardType), (std::vector<int>, RewardValue),
          (std::vector<int>, RewardCount))
};
class InfDungeonRakingRewardDic : public CustomDic<int, InfDungeonRakingReward> {};

/// A week, both ends included, and whom it weakens: a faction (UNIT_TRIBE + 1), in one of its stats.
struct InfDungeonSeason {
  COLUMNS((int, idx), (int, OpenDay), (int, CloseDay), (int, BackgroundID), (int, SeasonDebuff_Target),
          (int, SeasonDebuff_Type), (float, SeasonDebuff_Value), (LocalizeString, SeasonDebuff_Text),
          (std::vector<std::string>, SeasonDebuff_Face))
  bool Weakens(App::Enum::UNIT_TRIBE tribe) const { return SeasonDebuff_Target - 1 == int(tribe); }
};
class InfDungeonSeasonDic : public CustomDic<int, InfDungeonSeason> {};

/// Its TileType is an App::Enum::InfDGTileType.
struct InfDungeonTile {
  COLUMNS((int, idx), (int, TileType), (std::string, TileIconAtlas), (std::string, TileIconName),
          // A fight: who waits, how he looks on the screen before it, and how strong he is.
          (int, Tile_Battle), (std::string, Monster_Name), (int, Ani_Idx), (std::string, Monster_Flag),
          (std::string, CharacterBackgroundImage), (std::string, BuffEncounterImgPath),
          (LocalizeString, BuffEncounterMainText), (int, Tile_Battle_HP), (int, Tile_Battle_ATK),
          (int, Tile_Battle_DEF), (float, Add_attack), (int, BossActiveIndex), (float, BossActiveStartTime),
          (float, ATTSPEED), (float, DOD), (float, HIT), (float, CRI), (float, CRIPOW), (float, CRIDOD),
          (float, CRIDEF), (int, Tile_Battle_Point), (int, Tile_Battle_Star), (int, Tile_Battle_Reward),
          (int, Monster_Buff), (int, Monster_Buff_Barrier), (int, Monster_Buff_Reflect),
          (float, Monster_Buff_Reflect_Ratio), (std::vector<int>, Debuff_Type), (std::vector<float>, DebuffParameter),
          // Groups of cards, and what a healer or a shrine does.
          (int, Tile_Box), (int, Tile_Buff), (int, Tile_Heal_Type), (float, Tile_Heal))

  /// Of one debuff; none when the tile has it not.
  float DebuffSum(int type) const;
};
class InfDungeonTileDic : public CustomDic<int, InfDungeonTile> {};

/// A card of a treasure chest; kind 0 is an empty one.
struct InfDungeonTreasure {
  COLUMNS((int, idx), (int, GroupID), (int, RewardType), (int, RewardValue), (int, RewardCount), (int, Ratio))
};
class InfDungeonTreasureDic : public CustomDic<int, InfDungeonTreasure> {};

}  // namespace Excel
