#pragma once
// What the player has bought, and what follows from it: prices that rise, limits that return, offers that take turns.
// Nothing of it runs by itself: whoever asks for a price or a product has what is due done first.
#include <map>
#include <optional>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/OrderedMap.h"
#include "game/core/time/StoredMoments.h"
#include "game/tables/RewardItem.h"

namespace Excel {
enum class ShopType : int;
struct ShopInfo;
}  // namespace Excel
enum class TabItemList : int;

/// The purchases of one product.
struct ShopBox {
  int count = 0;  ///< since the limit returned the last time
  std::uint64_t TotalBuyCount = 0;
  PastMoment date;       ///< of the last one
  PastMoment promoDate;  ///< of the last one with a promotion; 0: never

  void UpCount(bool isPromo);
  void ResetCount() { count = 0; }
  DateTime lastBuyDay() const;  ///< on the game's calendar
  void Fields(StoredFields& stored);
};

/// Which of the offers that take turns is on sale.
struct SeriesData {
  int id = 0;
  int sequence = 0;
  PastMoment sec;  ///< since when
  void Fields(StoredFields& stored);
};

class ShopBoxMap : public FireBaseStorageControl {
 public:
  explicit ShopBoxMap(std::string key) : FireBaseStorageControl(std::move(key)) {}
  ShopBoxMap(std::string key, const engine::Map& userData);

  int Count() const { return int(Data.size()); }
  const ShopBox* TryGetValue(int productID) const { return Data.TryGetValue(productID); }

  static bool IsPromo(const Excel::ShopInfo& product);
  /// When the limit returns after a purchase, on the game's calendar; none for a product without a schedule.
  static std::optional<DateTime> NextDay(const Excel::ShopInfo& product, DateTime lastBuy);
  /// The same in seconds, after the last purchase.
  static std::optional<std::int64_t> ResetTime(const Excel::ShopInfo& product, const ShopBox& box);

  /// Its limit is used up. Whether that is over by now, CheckResetTime decides.
  bool IsSoldOut(const Excel::ShopInfo& product) const;
  /// Until when the product rests after the last purchase; none when it does not.
  std::optional<std::int64_t> RestsUntil(const Excel::ShopInfo& product) const;

  /// Neither sold out nor resting. What is due is done first, or a dot would not come back with the new day.
  bool IsToHave(const Excel::ShopInfo& product);
  /// How many gifts of a tab can be taken now: what the dots on it, and on the way to the shop, tell.
  int GiftsToTake(TabItemList tab);

  BigIntegerExtend GetBuyPrice(const Excel::ShopInfo& product);
  /// In gold, for a price in BLACKTICKET_GOLD_PRICE: it follows the gold that the player had when the shop opened.
  BigIntegerExtend GetBlackTicketPrice(const Excel::ShopInfo& product) const;
  void CheckResetTime(const Excel::ShopInfo& product);

  void CheckSeriesRefresh();
  std::int64_t GetLastSeriesRefreshTime(int seriesID) const;  ///< 0 when there is no such series
  bool IsOnTurn(const Excel::ShopInfo& product);              ///< true for what belongs to no series
  static std::int64_t RotationTime();                         ///< in seconds; 0: the offers never change

  /// What became of a purchase.
  struct Purchase {
    std::string refusal;  ///< empty when the player has the goods; else he has read it, and nothing has changed
    REWARD_TYPE currency{};
    BigIntegerExtend price;  ///< what was charged
    std::vector<RewardItem> rewards;
  };
  /// Charges the price, gives the goods, shows them and counts the purchase: all of it or nothing. What is paid with an
  /// ad is given without a question: the ad was watched.
  Purchase BuyItemRewardGet(Excel::ShopType shop, int productID);
  /// Where products would ask to be remembered by a notice of the device.
  static void RegisterProductNotification() {}

  engine::Map GetAllData() override;

 private:
  void ResetWhenDue(const Excel::ShopInfo& product);

  OrderedMap<int, ShopBox> Data;                   // by product
  OrderedMap<int, SeriesData> seriesSequenceData;  // by series
};
