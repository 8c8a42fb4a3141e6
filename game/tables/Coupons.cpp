/*
 * Finds a coupon by its code; of several matching rows the first one found counts.
 */
#include "game/tables/Coupons.h"

#include <algorithm>
#include <cctype>

TABLE(Coupon)

auto Excel::CouponDic::TryGetValue(std::string_view code) const -> const Coupon* {
  // The parameters are unsigned because std::tolower is undefined for negative values other than
  // EOF.
  auto same = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
  for (auto& row : Values())
    if (std::ranges::equal(row.Coupon_Code, code, same)) return &row;
  return nullptr;
}
