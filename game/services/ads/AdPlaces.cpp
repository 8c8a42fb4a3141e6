/*
 * Translates ad places between enum, name and number, and indexes the sheet's rows by place and by
 * ad unit. GenerateTableParse fills both indexes from the rows, and the TryGetValue overloads read
 * them.
 */
#include "game/services/ads/AdPlaces.h"

#include "game/core/text/MemberNames.h"

TABLE(AdManager)

namespace Excel {
namespace {

// A stored account finds its places by these strings, so a changed one would orphan the views
// saved under it.
constexpr NamedMember<ADType> members[] = {
    {ADType::None, "None"},
    {ADType::DungeonRevive, "DungeonRevive"},
    {ADType::DungeonRoulette, "DungeonRoulette"},
    {ADType::AdvertAttendentReward, "AdvertAttendentReward"},
    {ADType::OFFLineReward, "OFFLineReward"},
    {ADType::SupplyBoxReward, "SupplyBoxReward"},
    {ADType::ScenarioRandomBuff, "ScenarioRandomBuff"},
    {ADType::EventRoulette, "EventRoulette"},
    {ADType::TranscendenceRefresh, "TranscendenceRefresh"},
    {ADType::AdvertiseCoinReward, "AdvertiseCoinReward"},
    {ADType::ShopBuyItem, "ShopBuyItem"},
    {ADType::Max, "Max"},
};

}  // namespace

std::string NameOf(ADType type) { return MemberName<ADType>(members, type); }
std::optional<ADType> ADTypeOf(std::string_view nameOrNumber) { return FindMember<ADType>(members, nameOrNumber); }

/// The first row counts, of a key as of a place.
void AdManagerDic::GenerateTableParse() {
  for (const AdManager& row : Values()) {
    // emplace keeps what is there: if rows of type 0 and type 3 share the unit "a", the unit
    // stands for type 0, while both places get their entry in Data.
    RewardVideoKeyType.emplace(row.ADVideoKey(), ADType(row.Type));
    // Points into the table's own rows, so it is good only as long as they are.
    Data.emplace(std::pair(ADType(row.Type), row.typeID), &row);
  }
}

const AdManager* AdManagerDic::TryGetValue(ADType type, int typeId) const {
  auto found = Data.find({type, typeId});
  return found == Data.end() ? nullptr : found->second;
}

std::optional<ADType> AdManagerDic::TryGetValue(std::string_view videoKey) const {
  auto found = RewardVideoKeyType.find(std::string(videoKey));
  return found == RewardVideoKeyType.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace Excel
