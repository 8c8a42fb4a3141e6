#pragma once
// What the player has bought once and is paid every day, by letter; also for the days on which he stayed away. And the
// letters of events, which everybody gets once.
//
// A letter goes out with the save that counts its day: a game that is killed at any moment pays each day once.
#include <cstdint>
#include <set>
#include <string>
#include <vector>

#include "engine/frame/Task.h"
#include "game/account/FireBaseStorageControl.h"
#include "game/core/OrderedMap.h"
#include "game/core/time/StoredMoments.h"
#include "game/services/mail/MailBoxManager.h"

/// One that runs.
struct MonthlyProduct {
  int armsBoxIdx = 0;
  std::int64_t startDateSec = 0;
  int receivedCount = 0;       ///< days that were paid
  PastMoment lastReceiveDate;  ///< when the last one was

  std::string Key() const;
  int DaysDue() const;  ///< midnights of the game's calendar since then
  void Fields(StoredFields& stored);
};

class MonthlyManager : public FireBaseStorageControl {
 public:
  explicit MonthlyManager(std::string key) : FireBaseStorageControl(std::move(key)) {}
  MonthlyManager(std::string key, const engine::Map& userData);

  static constexpr int adSkip = 301;  ///< the one that pays nothing: while it runs, the player needs no ads
  static bool IsMonthlyProduct(int armsBoxId);

  /// Starts the product of a box. Its first day is paid at once.
  void AddToFirebase(int armsBoxId);
  /// Sends what is due. Answers whether anything has changed; never fails, since every save waits for it.
  engine::Task<bool> Check();
  engine::Task<bool> Initialize() { return Check(); }  ///< once, after the login
  bool CanSkipAd() const { return isSkippingAds; }

  int Count() const { return int(products.size()); }
  engine::Map GetAllData() override;

 private:
  using Mails = std::vector<MailBoxManager::Mail>;
  bool CheckIsSkipAD(MonthlyProduct& product);
  void PayDays(MonthlyProduct& product, Mails& mails);
  void InviteToEvents(Mails& mails);

  std::vector<std::string> EventProductMail;  // events whose letter he has
  OrderedMap<std::string, MonthlyProduct> products;
  std::set<std::string> deletedProducts;  // they have paid their last day, and are gone when this is written next
  std::set<int> unknown;                  // products without a row: the log tells of each once
  bool isSkippingAds = false;
};
REGISTER_PART(MonthlyManager);
