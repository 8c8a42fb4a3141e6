/*
 * Keeps a record for each product bought and a turn for each series, and works out prices, limits
 * and the offer on sale from them. No timer drives it: GetBuyPrice and IsToHave run ResetWhenDue
 * first, while turns move on in CheckSeriesRefresh. Both compare stored seconds with TimeControl,
 * change the records in place and raise the flag with UpdateFlagSet. IsSoldOut and RestsUntil read
 * a record as it stands, so a due reset has to come before them.
 */
#include "game/shop/purchases/ShopBoxMap.h"

#include <charconv>

#include "game/account/Account.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/purchases/ForPlayer.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(ShopBoxMap);

using Excel::ShopInfo;

namespace {

constexpr const char* seriesKey = "seriesSequenceData";
constexpr std::int64_t firstTurn = 1609426800;  // 2021-01-01 00:00 on the game's calendar: the same turns for everybody

std::int64_t ToSecs(DateTime day) { return day - TimeControl::BaseTime; }

}  // namespace

// --- what is stored --------------------------------------------------------------------------------------------------

void ShopBox::Fields(StoredFields& stored) {
  stored("count", count), stored("date", date), stored("TotalBuyCount", TotalBuyCount);
  // A record without a promotion is written without this key, but reading asks for it in any case.
  if (promoDate || stored.IsReading()) stored("_pd", promoDate);
}

void SeriesData::Fields(StoredFields& stored) { stored("id", id), stored("sequence", sequence), stored("sec", sec); }

ShopBoxMap::ShopBoxMap(std::string key, const engine::Map& userData) : ShopBoxMap(std::move(key)) {
  auto read = [](const std::string& name, const engine::Value& stored, auto& record) {
    if (!stored.isMap()) throw StoredFields::Error(name + " is no record");
    StoredFields::Read(stored.map(), record);
  };
  auto numberOf = [](const std::string& name) -> std::optional<int> {
    int number = 0;
    auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
    // The whole name has to be a number that fits an int: 12 is a product, while 12a or x is
    // passed over.
    return error == std::errc() && end == name.data() + name.size() ? std::optional(number) : std::nullopt;
  };
  for (auto& [name, stored] : userData) {
    if (name == seriesKey) {
      if (!stored.isMap()) throw StoredFields::Error(name + " is no map");
      for (auto& [series, turn] : stored.map())
        if (auto id = numberOf(series)) read(series, turn, seriesSequenceData[*id]);
    } else if (auto id = numberOf(name)) {
      ShopBox& box = Data[*id];
      read(name, stored, box);
      // A purchase record that lacks one of these is refused; only the promotion date may be
      // absent.
      for (const char* needed : {"count", "date", "TotalBuyCount"})
        if (!stored.map().find(needed)) throw StoredFields::Error(fmt::format("{}/{} is missing", name, needed));
    }
  }
}

engine::Map ShopBoxMap::GetAllData() {
  engine::Map all, turns;
  for (auto& [id, series] : seriesSequenceData) turns.set(std::to_string(id), StoredFields::Write(series));
  all.set(seriesKey, std::move(turns));
  for (auto& [id, box] : Data) all.set(std::to_string(id), StoredFields::Write(box));
  return all;
}

void ShopBox::UpCount(bool isPromo) {
  count++, TotalBuyCount++;
  date = TimeControl::Secs();
  if (isPromo) promoDate = date;
}

DateTime ShopBox::lastBuyDay() const { return TimeControl::BaseTime.AddSeconds(date); }

// --- limits and prices -----------------------------------------------------------------------------------------------

bool ShopBoxMap::IsPromo(const ShopInfo& product) { return product.Label_appear_Type == 1; }

std::optional<DateTime> ShopBoxMap::NextDay(const ShopInfo& product, DateTime lastBuy) {
  DateTime day = lastBuy.Date();
  switch (SaleType(product.Sale_Type)) {
    case SaleType::Limite_Day:
      return day.AddDays(1);
    case SaleType::Limite_Month:
      // December has to carry into the next year: a purchase on 2026-12-05 returns on 2027-01-01.
      return lastBuy.Month() == 12 ? DateTime::Of(lastBuy.Year() + 1, 1, 1)
                                   : DateTime::Of(lastBuy.Year(), lastBuy.Month() + 1, 1);
    case SaleType::Limite_Weekly:  // the next Monday
      // Sunday is 0 here, so it waits 1 day, Monday 8 - 1 = 7 and Saturday 8 - 6 = 2.
      return day.AddDays(lastBuy.DayOfWeek() == 0 ? 1 : 8 - lastBuy.DayOfWeek());
    case SaleType::Thirty_Days:
      // The day of the purchase is the first of the thirty: 31 January 2026 leads to 1 March.
      return day.AddDays(29);
    case SaleType::Limit_N_Time: {
      std::int64_t period = product.Reset_CoolTime, since = ToSecs(lastBuy) - product.Sale_Start;
      // Without a positive period there is no schedule, and the division below would have nothing
      // to divide by.
      if (period <= 0) return {};
      // Rounds up to the next boundary after Sale_Start. With a start of 1000 and a period of
      // 86400, a purchase at 1001 gives (1 + 86399) / 86400 = 1 period, so 87400; one at 1000 or
      // earlier gives 1000 itself.
      std::int64_t periods = since <= 0 ? 0 : (since + period - 1) / period;
      return TimeControl::BaseTime.AddSeconds(product.Sale_Start + periods * period);
    }
    default:
      return {};
  }
}

std::optional<std::int64_t> ShopBoxMap::ResetTime(const ShopInfo& product, const ShopBox& box) {
  auto next = NextDay(product, box.lastBuyDay());
  return next ? std::optional(ToSecs(*next)) : std::nullopt;
}

bool ShopBoxMap::IsSoldOut(const ShopInfo& product) const {
  const ShopBox* box = TryGetValue(product.ProductID);
  // A limit below 1 means none. Each purchase uses up ConditionCount of it: 3 purchases of 2 make
  // 6 and exhaust a limit of 5.
  return box && product.ConditionLimit >= 1 &&
         std::int64_t(box->count) * product.ConditionCount >= product.ConditionLimit;
}

std::optional<std::int64_t> ShopBoxMap::RestsUntil(const ShopInfo& product) const {
  const ShopBox* box = TryGetValue(product.ProductID);
  if (!box || product.ReSaleCoolTime == 0) return {};
  std::int64_t end = box->date + product.ReSaleCoolTime;
  return double(end) > TimeControl::CurTime ? std::optional(end) : std::nullopt;
}

bool ShopBoxMap::IsToHave(const ShopInfo& product) {
  ResetWhenDue(product);
  // A reset clears the count but leaves the date, so a product whose limit has returned can still
  // be resting.
  return !IsSoldOut(product) && !RestsUntil(product);
}

int ShopBoxMap::GiftsToTake(TabItemList tab) {
  constexpr ShopLeftTap gifts{17};
  auto& products = *Excel::SheetList::Inst->dic_ShopProduct->ShopInfo;
  bool isArena = tab == TabItemList::Shop_Pvp;  // where other things stand beside them
  int count = 0;
  for (int id : products.GetProductList(tab, isArena ? ShopLeftTap::Fixed_Charge : gifts)) {
    const ShopInfo& product = *products.TryGetValue(Excel::ShopType::normalShop, id);
    // Among the arena's products only those without a price count as gifts.
    if (isArena && product.Product_Price2_Value != 0) continue;
    count += IsForPlayer(product) && IsToHave(product);
  }
  return count;
}

void ShopBoxMap::ResetWhenDue(const ShopInfo& product) {
  ShopBox* box = Data.TryGetValue(product.ProductID);
  // ResetCount leaves the date alone, so without this test a record once due would be due again at
  // each call and raise the flag every time.
  if (!box || box->count < 1) return;
  auto due = ResetTime(product, *box);
  if (!due || TimeControl::CurTime < double(*due)) return;
  box->ResetCount();
  UpdateFlagSet();
}

void ShopBoxMap::CheckResetTime(const ShopInfo& product) {
  ResetWhenDue(product);
  CheckSeriesRefresh();
}

BigIntegerExtend ShopBoxMap::GetBuyPrice(const ShopInfo& product) {
  const ShopBox* box = TryGetValue(product.ProductID);
  if (!box) return product.Product_Price2_Value;
  // Works on the same record in place, so box already shows the cleared count below.
  ResetWhenDue(product);
  // The rise starts after Price_Delay purchases. With a price of 20, a delay of 1 and a rise of
  // 10, counts 0 and 1 cost 20 and count 2 costs 30.
  std::int64_t dearer = std::max<std::int64_t>(0, std::int64_t(box->count) - product.Price_Delay);
  BigIntegerExtend price = product.Product_Price2_Value + dearer * product.Price_Inc;
  return product.Max_Price != 0 && price > product.Max_Price ? BigIntegerExtend(product.Max_Price) : price;
}

BigIntegerExtend ShopBoxMap::GetBlackTicketPrice(const ShopInfo& product) const {
  constexpr std::size_t leastDigits = 5;
  BigIntegerExtend gold = Account::Inst->assets->Assets(REWARD_TYPE::BLACKTICKET_GOLD_PRICE).Value();
  std::size_t digits = gold.isSigned() > 0 ? gold.ToOriginString(true).size() : 0;
  // A 1 with three zeros fewer than the gold has digits: 8 digits give 100000 for each unit of the
  // price. Five digits or fewer, and gold of 0 or less, give 100.
  return BigIntegerExtend("1" + std::string(std::max(digits, leastDigits) - 3, '0')) * product.Product_Price2_Value;
}

// --- offers that take turns ------------------------------------------------------------------------------------------

std::int64_t ShopBoxMap::RotationTime() {
  float seconds = Excel::SheetList::Inst->dic_CONST->box_rotation_time;
  return seconds >= 1 ? std::int64_t(seconds) : 0;
}

void ShopBoxMap::CheckSeriesRefresh() {
  auto& onSale = Excel::SheetList::Inst->dic_ShopProduct->ShopInfo->seriesLists;
  // With no series in the sheet the stored turns stay as they are.
  if (onSale.empty()) return;
  std::vector<int> gone;
  for (auto& [id, series] : seriesSequenceData)
    if (!onSale.contains(id)) gone.push_back(id);
  for (int id : gone) seriesSequenceData.erase(id);

  bool hasChanged = false;
  std::int64_t period = RotationTime();
  for (auto& [id, products] : onSale) {
    // A new series starts at firstTurn with its first product and catches up with the present in
    // the same pass.
    auto [place, isNew] = seriesSequenceData.try_emplace(id, SeriesData{id, products[0]->Series_Sequence, firstTurn});
    hasChanged |= isNew;
    SeriesData& series = place->second;
    std::int64_t elapsed = TimeControl::Secs() - series.sec, offers = std::int64_t(products.size());
    if (!period || elapsed < period) continue;
    // Sequences count from 1, so the sum is done from 0: with 3 offers, sequence 3 after one
    // period is (2 + 1) % 3 + 1 = 1.
    series.sequence = int((series.sequence - 1 + elapsed / period) % offers) + 1;
    // The begun period is kept, so turns stay on the same boundaries: seen 2.5 periods later, the
    // new turn began half a period ago.
    series.sec = TimeControl::Secs() - elapsed % period;
    hasChanged = true;
  }
  if (hasChanged) UpdateFlagSet();
}

std::int64_t ShopBoxMap::GetLastSeriesRefreshTime(int seriesID) const {
  auto* series = seriesSequenceData.TryGetValue(seriesID);
  return series ? series->sec.Secs() : 0;
}

bool ShopBoxMap::IsOnTurn(const ShopInfo& product) {
  if (!product.SeriesID) return true;
  // Only an unknown series is brought up to date here; a known one answers with its stored turn
  // until CheckSeriesRefresh is called.
  if (!seriesSequenceData.contains(product.SeriesID)) CheckSeriesRefresh();
  auto* series = seriesSequenceData.TryGetValue(product.SeriesID);
  return series && series->sequence == product.Series_Sequence;
}
