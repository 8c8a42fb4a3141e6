// Ads that cannot be shown, gifts that nobody gets, and wheels that cannot turn.
#include "game/quests/wheel/EventRoulette.h"
#include "game/services/ads/AdPlaces.h"
#include "game/services/playtime/ConnectedEvent.h"
#include "tools/sheetpack/Rewards.h"

// Checks what the game gives away outside of battles: ads, rewards for time played and event
// wheels. Each check reads its own sheets and reports through refuse, so their order does not
// matter. Whether a reward exists is left to sheetpack::CheckReward, while the rules for order,
// time and weights stand here.
CHECK(everyPlaceForAdsHasARow) {
  using enum Excel::ADType;
  // These places are looked up with the id 0. Ads for a product use the id of the product instead,
  // and CheckProduct looks for those.
  for (auto type : {DungeonRevive, DungeonRoulette, AdvertAttendentReward, OFFLineReward, SupplyBoxReward,
                    ScenarioRandomBuff, EventRoulette, TranscendenceRefresh, AdvertiseCoinReward})
    if (!sheets.dic_AdManager->TryGetValue(type, 0))
      refuse("AdManager", "", "Type", fmt::format("there is no row for {}", NameOf(type)));
  for (auto& row : sheets.dic_AdManager->Values())
    if (row.ADVideoKey().empty()) refuse("AdManager", row.ID, "ADVideoKey_AOS", "the ad has no unit");
}

CHECK(timePlayedIsPaid) {
  int before = 0;
  for (auto& row : sheets.dic_ConnectedEvent->Values()) {
    // The exchange stores this Idx and returns the one before it, so each row is compared with its
    // neighbour only: of 1, 5, 3, 4 just the 3 is refused. As before starts at 0, the first Idx
    // must be 1 or more.
    if (row.Idx <= std::exchange(before, row.Idx)) refuse("ConnectedEvent", row.Idx, "Idx", "the steps go upwards");
    if (row.ConnectedTime < 1) refuse("ConnectedEvent", row.Idx, "ConnectedTime", "a step takes a second at least");
    sheetpack::CheckReward(sheets, refuse, "ConnectedEvent", row.Idx, {"RewardType", row.RewardType},
                           {"RewardParameter", row.RewardParameter});
  }
}

CHECK(wheelsTurn) {
  constexpr std::size_t places = 8;  // on the wheel of UI/QX_EventBonusRoulette
  for (auto& row : sheets.dic_EventRoulette_Main->Values())
    for (int id : row.RouletteGroupID) {
      auto prizes = sheets.dic_EventRoulette_Group->Group(id);
      std::uint64_t total = 0;
      for (auto* prize : prizes) total += prize->EventRouletteRatio;
      // Both must hold: eight prizes that all weigh 0 are refused just like seven with good
      // weights.
      if (total < 1 || prizes.size() != places)
        refuse("EventRoulette_Main", row.idx, "RouletteGroupID",
               fmt::format("group {} has {} prizes with a weight of {} together; the wheel has {} places", id,
                           prizes.size(), total, places));
    }
  // Goes through all prizes, even those in groups that no wheel names.
  for (auto& row : sheets.dic_EventRoulette_Group->Values())
    sheetpack::CheckReward(sheets, refuse, "EventRoulette_Group", row.idx, {"EventRouletteType", row.EventRouletteType},
                           {"EventRouletteValue", row.EventRouletteValue});
}
