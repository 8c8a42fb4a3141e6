#include "game/shop/monthly/MonthlyManager.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/Prelude.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/monthly/MonthlyProducts.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

TABLE(MonthlyProduct)
TABLE(EventMail)

using Excel::SheetList;

namespace {

constexpr const char* eventsKey = "EventProductMail";
constexpr int day = 86400, adSkipDays = 31;

DateTime DayOf(std::int64_t seconds) { return TimeControl::BaseTime.AddSeconds(seconds).Date(); }

/// Some moment of a product's day: always the same one, so that a letter which is written again replaces itself.
std::int64_t MomentOf(const MonthlyProduct& product) {
  std::int64_t midnight = DayOf(product.startDateSec).AddDays(product.receivedCount) - TimeControl::BaseTime;
  std::uint64_t mixed = std::uint64_t(midnight) * 31 + std::uint64_t(product.startDateSec) * 17 +
                        std::uint64_t(product.armsBoxIdx) * 7919;
  return midnight + std::int64_t(mixed * 2654435761u % (day - 1));
}

}  // namespace

// --- what is stored --------------------------------------------------------------------------------------------------

std::string MonthlyProduct::Key() const { return fmt::format("{}_{}", startDateSec, armsBoxIdx); }

int MonthlyProduct::DaysDue() const {
  return int(std::clamp<std::int64_t>((TimeControl::UTCNOW().Date() - lastReceiveDate.Date()) / day, 0, 10000));
}

void MonthlyProduct::Fields(StoredFields& stored) {
  stored("abi", armsBoxIdx), stored("sds", startDateSec), stored("rc", receivedCount), stored("lrd", lastReceiveDate);
}

MonthlyManager::MonthlyManager(std::string key, const engine::Map& userData) : MonthlyManager(std::move(key)) {
  for (auto& [name, stored] : userData) {
    if (name == eventsKey) {
      if (!stored.isList()) throw StoredFields::Error(name + " is no list");
      for (auto& one : stored.list())
        if (!NJson::FromValue(one, EventProductMail.emplace_back()))
          throw StoredFields::Error(name + " holds no texts");
      continue;
    }
    if (!stored.isMap()) throw StoredFields::Error(name + " is no product");
    for (const char* field : {"abi", "sds", "rc", "lrd"})
      if (!stored.map().find(field)) throw StoredFields::Error(fmt::format("{} has no {}", name, field));
    MonthlyProduct product;
    StoredFields::Read(stored.map(), product);
    product.receivedCount = std::max(product.receivedCount, 0);
    products[product.Key()] = product;
  }
}

engine::Map MonthlyManager::GetAllData() {
  for (const std::string& gone : std::exchange(deletedProducts, {})) products.erase(gone);
  engine::Map all;
  for (auto& [key, product] : products) all.set(product.Key(), StoredFields::Write(product));
  engine::List events(EventProductMail.begin(), EventProductMail.end());
  all.set(eventsKey, std::move(events));
  return all;
}

// --- what begins -----------------------------------------------------------------------------------------------------

bool MonthlyManager::IsMonthlyProduct(int armsBoxId) {
  return SheetList::Inst->dic_MonthlyProduct->ContainsKey(armsBoxId);
}

void MonthlyManager::AddToFirebase(int armsBoxId) {
  std::int64_t now = TimeControl::Secs();
  MonthlyProduct product{armsBoxId, now, 0, now - day};
  while (products.contains(product.Key())) product.startDateSec++;  // two of them out of one purchase
  products[product.Key()] = product;
  UpdateFlagSet();
  Check().forget();
}

// --- what is due -----------------------------------------------------------------------------------------------------

Task<bool> MonthlyManager::Check() {
  Mails mails;
  bool hasChanged = false, skipsAds = false;
  for (auto& [key, product] : products) {
    if (deletedProducts.contains(key)) continue;
    int paid = product.receivedCount;
    if (product.armsBoxIdx == adSkip)
      skipsAds |= CheckIsSkipAD(product);
    else
      PayDays(product, mails);
    hasChanged |= paid != product.receivedCount || deletedProducts.contains(key);
  }
  isSkippingAds = skipsAds;
  std::size_t letters = mails.size();
  InviteToEvents(mails);
  hasChanged |= letters != mails.size();
  if (hasChanged) UpdateFlagSet();
  if (!mails.empty()) Account::Inst->mailBox->MailItemSend(std::move(mails)).forget();
  return Task<bool>::ready(hasChanged);
}

/// Whether it still runs.
bool MonthlyManager::CheckIsSkipAD(MonthlyProduct& product) {
  for (int due = product.DaysDue(); due > 0; due--) {
    if (product.receivedCount >= adSkipDays) {
      deletedProducts.insert(product.Key());
      return false;
    }
    product.receivedCount++;
    product.lastReceiveDate = PastMoment::Now();
  }
  return true;
}

void MonthlyManager::PayDays(MonthlyProduct& product, Mails& mails) {
  auto* row = SheetList::Inst->dic_MonthlyProduct->TryGetValue(product.armsBoxIdx);
  if (!row) {  // it may come back with the next tables
    if (unknown.insert(product.armsBoxIdx).second)
      log::warning("There is no monthly product {}: {} is not paid", product.armsBoxIdx, product.Key());
    return;
  }
  auto& counts = row->Monthly_Dailyreward;
  for (int due = product.DaysDue(); due > 0 && product.receivedCount < int(counts.size()); due--) {
    auto today = std::size_t(product.receivedCount);
    MailBoxManager::Mail mail;
    mail.date = MomentOf(product);
    mail.MailName = fmt::format("{}_Monthly_{}", mail.date, product.Key());
    if (!row->Mail_title.empty()) mail.title = row->Mail_title[std::min(today, row->Mail_title.size() - 1)].Text;
    mail.body = row->Mail_Desc.Text;
    mail.items = {{row->Reward_type, row->Reward_value, counts[today]}};
    mails.push_back(std::move(mail));
    product.receivedCount++;
    product.lastReceiveDate = PastMoment::Now();
  }
  if (product.receivedCount >= int(counts.size())) deletedProducts.insert(product.Key());
}

void MonthlyManager::InviteToEvents(Mails& mails) {
  std::int64_t now = TimeControl::Secs();
  for (auto& [id, row] : *SheetList::Inst->dic_EventMail) {
    std::string key = std::to_string(id);
    if (now < row.Start_date || now > row.End_date || std::ranges::count(EventProductMail, key)) continue;
    EventProductMail.push_back(key);
    MailBoxManager::Mail mail;
    mail.MailName = fmt::format("{}_EventMail_{}", row.Start_date, key);
    mail.date = now;
    mail.title = LocalizationUI::GetUiText(row.MailTitle);
    mail.body = LocalizationUI::GetUiText(row.MailBody);
    std::size_t rewards = std::min({row.RewardType.size(), row.RewardValue.size(), row.RewardCount.size()});
    for (std::size_t i = 0; i < rewards; i++)
      if (row.RewardCount[i] >= 1) mail.items.emplace_back(row.RewardType[i], row.RewardValue[i], row.RewardCount[i]);
    mails.push_back(std::move(mail));
  }
}
