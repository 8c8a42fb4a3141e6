#pragma once
// Every player downloads the sheet, so it holds no code that is worth anything: it is shipped empty.
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// A code and its rewards: lists side by side.
struct Coupon {
  COLUMNS((int, idx), (std::string, Coupon_Code), (std::vector<int>, Reward_Type), (std::vector<int>, Reward_Value),
          (std::vector<int>, Reward_Count))
};
class CouponDic : public CustomDic<int, Coupon> {
 public:
  using CustomDic::TryGetValue;
  const Coupon* TryGetValue(std::string_view code) const;  ///< in any case of letters
};

}  // namespace Excel
