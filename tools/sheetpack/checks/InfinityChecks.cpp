// The way through the infinity dungeon: nobody may be stopped by anything but a fight.
#include <algorithm>
#include <map>

#include "game/core/UnitID.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityTables.h"
#include "game/infinity/InfinityWay.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"
#include "tools/sheetpack/Rewards.h"

using Excel::InfDungeonBase;
using Excel::InfDungeonBuff;
using Excel::InfDungeonTile;
using Excel::SheetList;
namespace Kind = App::Enum::InfDGTileType;

namespace {

/// How often a way can come to each tile of each floor: the most of whatever `counts` says.
int MostOnAWay(const SheetList& sheets, const std::function<bool(const InfDungeonTile&)>& counts) {
  const Excel::InfDungeonBaseDic& floors = *sheets.dic_InfDungeonBase;
  // Holds, for each tile of the floor last done, the best count of any way that ends there. It
  // begins with a single 0 for floor 0, whose own tile is not counted, as the loop starts at 1.
  std::vector<int> here{0};  // by tile
  for (int stage = 1; auto* floor = floors.Floor(stage); stage++) {
    // -1000 marks a tile to which no way leads. Any real count is 0 or more and wins over it, and
    // the few that are added on later floors do not lift it up to 0.
    std::vector<int> next(std::size_t(floor->RoundCount), -1000);
    for (int to = 1; to <= floor->RoundCount; to++) {
      auto* tile = sheets.dic_InfDungeonTile->TryGetValue(floor->TileAt(to));
      // Takes the best of all tiles that lead here and adds 1 if this one counts. From tiles with
      // 2 and 0 that both lead to a counting tile, it gets 3. A tile without a row adds nothing.
      for (int from = 1; from <= int(here.size()); from++)
        if (InfinityWay::Leads(int(here.size()), from, floor->RoundCount, to))
          next[std::size_t(to) - 1] =
              std::max(next[std::size_t(to) - 1], here[std::size_t(from) - 1] + (tile && counts(*tile)));
    }
    here = std::move(next);
  }
  // A way may end on any tile of the last floor, so the best of them is the answer.
  return *std::ranges::max_element(here);
}

// Apart from the picture, only the columns that belong to the tile's kind are looked at; whatever
// stands in the others is ignored.
void CheckTile(const SheetList& sheets, const sheetpack::Refuse& refuse, const InfDungeonTile& tile) {
  auto no = [&](const char* column, const char* problem) { refuse("InfDungeonTile", tile.idx, column, problem); };
  if (!sheetpack::HasPicture(tile.TileIconAtlas, tile.TileIconName)) no("TileIconName", "there is no such picture");
  // True if the group has at least one row with a weight above 0. The column with the weight is
  // handed in as a pointer to a member, so that treasures and buffs can share the test though they
  // name it differently.
  auto isIn = [](auto& table, int group, auto weight) {
    return std::ranges::any_of(table.Values(), [&](auto& row) { return row.GroupID == group && row.*weight > 0; });
  };
  switch (tile.TileType) {
    case Kind::Start:
    case Kind::Clear:
      break;
    case Kind::Battle:
      if (auto* design = sheets.dic_LevelDesign->TryGetValue(tile.Tile_Battle); !design || design->ID.empty())
        no("Tile_Battle", "nobody waits there: LevelDesign has no such row");
      // 0 means that the boss has no such skill; the next test treats its column the same way.
      if (tile.BossActiveIndex && !sheets.dic_Active->ContainsKey(tile.BossActiveIndex))
        no("BossActiveIndex", "there is no such skill");
      if (tile.Monster_Buff_Reflect && !sheets.dic_Active->ContainsKey(tile.Monster_Buff_Reflect))
        no("Monster_Buff_Reflect", "there is no such skill");
      if (!sheets.dic_Ani->ContainsKey(tile.Ani_Idx)) no("Ani_Idx", "nobody looks like that");
      if (!sheetpack::HasFile(tile.CharacterBackgroundImage + ".svg"))
        no("CharacterBackgroundImage", "there is no such picture");
      if (!sheets.dic_ArmsBox->ContainsBox(tile.Tile_Battle_Reward)) no("Tile_Battle_Reward", "there is no such box");
      // Types and parameters belong together by position, so the lists must be equally long, even
      // where a type is 0 and stands for no debuff.
      if (tile.Debuff_Type.size() != tile.DebuffParameter.size()) no("DebuffParameter", "each debuff needs one");
      for (int type : tile.Debuff_Type)
        if (type != 0 && !sheets.dic_InfDungeonDebuff->ContainsKey(type)) no("Debuff_Type", "there is no such debuff");
      break;
    case Kind::Box:
      if (!isIn(*sheets.dic_InfDungeonTreasure, tile.Tile_Box, &Excel::InfDungeonTreasure::Ratio))
        no("Tile_Box", "nothing can ever be drawn from this group");
      break;
    case Kind::Buff:
      if (!isIn(*sheets.dic_InfDungeonBuff, tile.Tile_Buff, &InfDungeonBuff::BuffRatio))
        no("Tile_Buff", "nothing can ever be drawn from this group");
      break;
    // Heal has one column more than Revive and then falls through, because both need an amount
    // above 0.
    case Kind::Heal:
      if (tile.Tile_Heal_Type < 1 || tile.Tile_Heal_Type > 3) no("Tile_Heal_Type", "1 somebody, 2 the team, 3 all");
      [[fallthrough]];
    case Kind::Revive:
      if (tile.Tile_Heal <= 0) no("Tile_Heal", "it heals nobody");
      break;
    default:
      no("TileType", "there is no such kind");
  }
}

}  // namespace

CHECK(infinityWay) {
  const Excel::InfDungeonBaseDic& floors = *sheets.dic_InfDungeonBase;
  const InfDungeonBase* before = nullptr;
  for (const InfDungeonBase& floor : floors.Values()) {
    auto no = [&](const char* column, const char* problem) { refuse("InfDungeonBase", floor.idx, column, problem); };
    // The first row must have the Stage 0 and each later one the number above plus 1: after 0, 1
    // and 3 the 3 is refused, but a 4 behind it passes again.
    if (floor.Stage != (before ? before->Stage + 1 : 0)) no("Stage", "floors count from 0, without a gap");
    // Leaves the whole check, not just this floor, since the steps below ask for tiles by this
    // count. The tests of tiles, treasures and tiers further down are then not run until the count
    // is right.
    if (floor.RoundCount < 1 || floor.RoundCount > 3 || floor.RoundIndex.size() < std::size_t(floor.RoundCount))
      return no("RoundCount", "a floor has one to three tiles, and all of them are listed");
    for (int tile = 1; tile <= floor.RoundCount; tile++) {
      if (!sheets.dic_InfDungeonTile->ContainsKey(floor.TileAt(tile))) no("RoundIndex", "there is no such tile");
      // Tiles of the first floor count as reached from the start. On any other, one tile of the
      // floor above that leads here is enough.
      bool isReached = !before;
      for (int from = 1; before && from <= before->RoundCount; from++)
        isReached |= InfinityWay::Leads(before->RoundCount, from, floor.RoundCount, tile);
      if (!isReached) no("RoundIndex", "one of its tiles can never be reached");
    }
    for (const RewardItem& item : floor.Rewards())
      sheetpack::CheckReward(sheets, refuse, "InfDungeonBase", floor.idx, {"RewardType", item.type},
                             {"RewardValue", item.value});
    before = &floor;
  }
  // On an empty sheet the first condition already decides, so no floor is asked for its tile. At
  // the end, only the first tile of the last floor is compared.
  if (!before || floors.Floor(0)->TileAt(1) != InfinityDGControl::StartTileIndex ||
      before->TileAt(1) != InfinityDGControl::EndTileIndex)
    refuse("InfDungeonBase", "", "RoundIndex", "the way begins on tile 1000 and ends on 99999");
  for (const InfDungeonTile& tile : sheets.dic_InfDungeonTile->Values()) CheckTile(sheets, refuse, tile);
  // A card with RewardType 0 brings nothing and has no reward to check.
  for (auto& card : sheets.dic_InfDungeonTreasure->Values())
    if (card.RewardType != 0)
      sheetpack::CheckReward(sheets, refuse, "InfDungeonTreasure", card.idx, {"RewardType", card.RewardType},
                             {"RewardValue", card.RewardValue});
  sheetpack::CheckTiers(sheets, refuse, "InfDungeonRakingReward", *sheets.dic_InfDungeonRakingReward);
}

/// Each shop sells a card once. All that a way can bring of one kind must leave the monsters something.
CHECK(infinityBlessings) {
  std::map<int, int> shops;  // on a way, by the group that they sell
  std::map<int, float> most;
  // Several cards may belong to one group, so the walk through all floors is done once for each
  // group and its result kept.
  for (const InfDungeonBuff& card : sheets.dic_InfDungeonBuff->Values()) {
    if (!shops.contains(card.GroupID))
      shops[card.GroupID] = MostOnAWay(sheets, [&](const InfDungeonTile& tile) {
        return tile.TileType == Kind::Buff && tile.Tile_Buff == card.GroupID;
      });
    // The sum is kept by BuffType over all groups. A card of 0.1 whose shop a way can meet three
    // times adds 0.3; two such cards make 0.6, and a third is refused. The best ways for two
    // groups may differ, so the sum can be more than a single way brings.
    float& sum = most[card.BuffType] += card.Parameter(0) * float(shops[card.GroupID]);
    bool isShare = card.BuffType == InfDungeonBuff::MonsterPace || card.BuffType == InfDungeonBuff::MonsterHp ||
                   card.BuffType == InfDungeonBuff::MonsterAttack;
    // The extra 0.001 leaves room for the rounding of float sums, so that a total meant to be 0.6
    // passes. Once over the limit, each further card of that kind that is not negative is refused
    // too.
    if ((isShare && sum > 0.601f) || (card.BuffType == InfDungeonBuff::MonsterLevel && sum > 20))
      refuse("InfDungeonBuff", card.idx, "BuffParameter",
             "all that a way can bring of this kind may add up to 0.6, or 20 levels");
    if (!sheetpack::HasPicture(card.BuffIconAtlas, card.BuffIconName))
      refuse("InfDungeonBuff", card.idx, "BuffIconName", "there is no such picture");
  }
}

/// Nobody there has a barricade to stand at, and the team of five must stand in the view.
CHECK(infinityPlaces) {
  constexpr int places = 10;  // the group of the heroes' points there
  std::set<int> points;
  for (auto& row : sheets.dic_Spwan->Values()) {
    if (row.Group != places) continue;
    // Kept even if posX is refused next, so a misplaced point is not also reported as missing
    // below.
    points.insert(row.Pos);
    if (row.posX < 8 || row.posX > 11) refuse("Spwan", row.Idx, "posX", "from 8 to 11 lies the left edge of the view");
  }
  // Places count from 1 up to and including the size of the team, and each needs its own row.
  for (int place = 1; place <= int(InfinityDGControl::MaxTeamSetUnit); place++) {
    auto* row = sheets.dic_InfDungeonData->TryGetValue(place);
    if (!row)
      refuse("InfDungeonData", "", "idx", fmt::format("place {} of the team is missing", place));
    else if (!points.contains(row->SpawnPos))
      refuse("InfDungeonData", place, "SpawnPos", "Spwan has no such point in the group 10");
  }
}

CHECK(infinitySeasons) {
  const Excel::InfDungeonSeason* before = nullptr;
  for (auto& season : sheets.dic_InfDungeonSeason->Values()) {
    // Both ends belong to the season. If one closes at 1000, the next must open at 1001: 1000
    // would overlap and 1002 would leave a gap. A season may open and close in the same second.
    if (season.CloseDay < season.OpenDay || (before && season.OpenDay != before->CloseDay + 1))
      refuse("InfDungeonSeason", season.idx, "OpenDay", "each begins in the second after the one above");
    // The sheet has the bare name of the face; the picture looked for is the one with "_s" at its
    // end.
    for (const std::string& face : season.SeasonDebuff_Face)
      if (!sheetpack::HasPicture("Atlas/Portrait01/Face01", face + "_s"))
        refuse("InfDungeonSeason", season.idx, "SeasonDebuff_Face", "there is no such picture");
    before = &season;
  }
}
