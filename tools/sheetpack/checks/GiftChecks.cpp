// Tracks that pay nothing, days without a gift, and points that would turn into diamonds.
#include <algorithm>

#include "game/shop/mileage/MileageManager.h"
#include "game/shop/monthly/MonthlyManager.h"
#include "game/shop/monthly/MonthlyProducts.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/shop/tables/Mileage.h"
#include "game/shop/tables/PointShops.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/stages/StageRewards.h"
#include "tools/sheetpack/Rewards.h"

// Makes sure that what tracks, monthly products, mails and point shops promise can be handed out.
// Rewards are spread over parallel lists, so the checks compare the lengths first and then give
// type and value of each entry to CheckReward. As refuse returns to its caller, each loop has to
// keep its own index within the lists. Costumes sold for points are also compared with those that
// the stages give away.
CHECK(tracksPayEachLevel) {
  for (auto& [id, row] : *sheets.dic_Mileage) {
    if (!row.Banner_image.empty() && !sheetpack::HasPicture("Atlas/Common", row.Banner_image))
      refuse("Mileage", id, "Banner_image", "there is no such picture");
    // Stands after the test of the banner: the two box tracks need no lists of rewards, but a
    // banner they name must exist.
    if (id == MileageManager::BoxLevel || id == MileageManager::SkillBoxLevel) continue;  // better boxes are the reward
    std::size_t levels = row.Ach_Level.size();
    if (row.Reward_Type.size() != levels || row.Reward_Value.size() != levels || row.Reward_Count.size() != levels) {
      refuse("Mileage", id, "Reward_Type", "each level of Ach_Level needs its reward");
      // The loop below reads the lists with one index. Five levels with four values would make it
      // read past the end.
      continue;
    }
    for (std::size_t i = 0; i < levels; i++)
      sheetpack::CheckReward(sheets, refuse, "Mileage", id, {"Reward_Type", row.Reward_Type[i]},
                             {"Reward_Value", row.Reward_Value[i]});
  }
}

CHECK(monthlyProductsPay) {
  for (auto& [id, row] : *sheets.dic_MonthlyProduct) {
    // This id is taken by the pass against ads, so a product may not use it. The other rules still
    // run for such a row.
    if (id == MonthlyManager::adSkip) refuse("MonthlyProduct", id, "ArmsBoxID", "is the pass against ads");
    // Title i goes with reward i: thirty daily rewards need thirty titles.
    if (row.Mail_title.size() != row.Monthly_Dailyreward.size())
      refuse("MonthlyProduct", id, "Mail_title", "each day of Monthly_Dailyreward needs its title");
    sheetpack::CheckReward(sheets, refuse, "MonthlyProduct", id, {"Reward_type", row.Reward_type},
                           {"Reward_value", row.Reward_value});
  }
  // BoxID is looked up in MonthlyProduct only if EventType says so. Other boxes are left alone.
  for (auto& [id, row] : *sheets.dic_ArmsBox)
    if (REWARD_TYPE(row.EventType) == REWARD_TYPE::MONTHLY_PRODUCT &&
        !sheets.dic_MonthlyProduct->ContainsKey(row.BoxID))
      refuse("ArmsBox", id, "EventType", fmt::format("MonthlyProduct has no row {}", row.BoxID));
  for (auto& [id, row] : *sheets.dic_EventMail) {
    if (row.RewardType.size() != row.RewardCount.size() || row.RewardType.size() != row.RewardValue.size())
      refuse("EventMail", id, "RewardType", "the three lists of rewards belong together");
    // Goes on even if the lengths differ, and so ends with the shorter of the two lists it reads:
    // three types and two values give two checks. RewardCount is not read here and need not limit
    // the loop.
    for (std::size_t i = 0; i < std::min(row.RewardType.size(), row.RewardValue.size()); i++)
      sheetpack::CheckReward(sheets, refuse, "EventMail", id, {"RewardType", row.RewardType[i]},
                             {"RewardValue", row.RewardValue[i]});
  }
}

/// A costume that the player has already is refunded in diamonds: nobody saves points for evenings for that.
CHECK(costumesAreSoldForPointsOnce) {
  // Class_Type is compared with a costume only in steps whose EventType is COSTUME, so an equal
  // number in another step does not matter.
  auto isOnTheRoad = [&](int costume) {
    return std::ranges::any_of(sheets.dic_StageReward3->Values(), [&](auto& step) {
      return REWARD_TYPE(step.EventType) == REWARD_TYPE::COSTUME && step.Class_Type == costume;
    });
  };
  // Takes any table whose rows have Reward_Type, Reward_Value, Sale_Type and ConditionLimit. A
  // further point shop needs only a call below.
  auto check = [&](const char* sheet, const auto& table) {
    for (auto& [id, row] : table) {
      if (REWARD_TYPE(row.Reward_Type) != REWARD_TYPE::COSTUME) continue;
      // Both parts are needed: a limit of 2 for each account would still let a player buy the
      // costume a second time.
      if (SaleType(row.Sale_Type) != SaleType::Limite_Account || row.ConditionLimit != 1)
        refuse(sheet, id, "ConditionLimit", "a costume is sold once: Sale_Type 1, ConditionLimit 1");
      if (isOnTheRoad(row.Reward_Value))
        refuse(sheet, id, "Reward_Value", "the road gives this costume to everybody: sell another one");
    }
  };
  check("Vipshop", *sheets.dic_Vipshop);
  check("CKshop", *sheets.dic_CKshop);
  check("TribeShop", *sheets.dic_TribeShop);
  check("RaidShop", *sheets.dic_RaidShop);
  check("InfShop", *sheets.dic_InfShop);
}
