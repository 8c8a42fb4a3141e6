/*
 * Keeps each currency as three totals, earned, bought and spent, from which the balance is worked
 * out. Adding, spending and resetting change the totals and then go through SendAssetUpdate, which
 * renews the balance, marks the account for saving and sends the event. The wallet makes a
 * currency when it is first asked for.
 */
#include "game/shop/PriceAssetList.h"

#include "engine/frame/Log.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"

REGISTER_PART(PriceAssetList);

namespace {

const BigIntegerExtend ViewDiplayValue = 99999;  // the longest amount that is shown in full

/// For support: when and how many points came in.
void LogVipPoints(const BigIntegerExtend& amount) {
  auto user = FirebaseManager::Inst ? FirebaseManager::Inst->User() : std::nullopt;
  if (!user) return;
  std::int64_t now = TimeControl::Secs();
  // Sent without waiting for the result. The random end of the name keeps two entries of the same
  // second apart.
  FirebaseManager::Inst->Cloud()
      .documents()
      .set(fmt::format("{}/VIP_LOG/{}_GetPoint_{}", *user, now, AccountLevel::RandomString(5)),
           {{"time", now}, {"count", amount.ToOriginString(true)}})
      .forget();
}

}  // namespace

// --- one currency ----------------------------------------------------------------------------------------------------

void PriceAsset::Fields(StoredFields& stored) {
  stored("freeValue", freeValue);
  stored("priceValue", priceValue);
  stored("useValue", useValue);
  // The balance is not stored, so loading has to derive it: 5 earned, 7 bought and 2 spent give
  // 10.
  balance = freeValue + priceValue - useValue;
}

void PriceAsset::Calculator(const BigIntegerExtend& cost) {
  if (cost.isSigned() < 0) log::error("{} was paid with {}: a gift", NameOf(assetType), cost.ToOriginString(true));
  // A negative cost goes through after the report: -1 raises the balance by 1.
  useValue += cost;
  SendAssetUpdate();
}

void PriceAsset::AddCost(BigIntegerExtend amount, bool isFreePrice) {
  if (assetType == REWARD_TYPE::FirstApple && Account::Inst) {
    // With a bonus of 0.25, 100 apples become 125. A bonus of 0 or less changes nothing.
    BigIntegerExtend bonus = Account::Inst->AccountState[App::Enum::STATS::AC_FIRST_APPLE_GET_UP];
    if (bonus.isSigned() > 0) amount *= 1 + bonus;
  }
  (isFreePrice ? freeValue : priceValue) += amount;
  SendAssetUpdate();
  // KARMA_ACCUM gets the same amount, but spending karma does not lower it, since Calculator
  // leaves it alone.
  if (assetType == REWARD_TYPE::KARMA && Account::Inst)
    Account::Inst->assets->Assets(REWARD_TYPE::KARMA_ACCUM).AddCost(amount, true);
  if (assetType == REWARD_TYPE::VIP_POINT) LogVipPoints(amount);
}

void PriceAsset::ResetRemainingAmount(bool isFreePrice) {
  // Income is made equal to what was spent: 100 bought and 30 spent become 30 earned, 0 bought and
  // 30 spent.
  freeValue = isFreePrice ? useValue : 0;
  priceValue = isFreePrice ? 0 : useValue;
  SendAssetUpdate();
}

void PriceAsset::SendAssetUpdate() {
  // Comes before the events, so that a listener who reads Value gets the new balance.
  balance = freeValue + priceValue - useValue;
  FireBaseStorageControl::UpdateFlagSet();
  if (assetType == REWARD_TYPE::KARMA)
    GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_UPDATEASSET_SOUL);
  else if (assetType == REWARD_TYPE::GOLD)
    GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_UPDATEASSET_GOLD);
  else
    GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_UPDATEASSET, int(assetType));
}

// --- the wallet ------------------------------------------------------------------------------------------------------

PriceAssetList::PriceAssetList(std::string baseKey, const engine::Map& userData) : PriceAssetList(std::move(baseKey)) {
  engine::Map known;
  for (auto& [key, amounts] : userData)
    if (auto type = RewardTypeOf(key)) {
      // The entry must exist before Load, because Fields visits only the currencies that are
      // already in `data`.
      data.try_emplace(*type, *type);
      // Stored keys may also be numbers, such as "4" for diamonds. Fields looks for names, so the
      // amounts are filed under the name.
      known.set(NameOf(*type), amounts);
    }
  Load(known);
}

void PriceAssetList::Fields(StoredFields& stored) {
  for (auto& [type, asset] : data) stored(NameOf(type), asset);
}

PriceAsset& PriceAssetList::Assets(REWARD_TYPE type) {
  auto [place, isNew] = data.try_emplace(type, type);
  // Even asking for a currency adds it to what is stored.
  if (isNew) UpdateFlagSet();
  return place->second;
}

std::string PriceAssetList::AssetsToDisplay(REWARD_TYPE type, bool isToDisplay) {
  const BigIntegerExtend& balance = Assets(type).Value();
  return isToDisplay || balance > ViewDiplayValue ? balance.ToOrigin().ToDisplay()
                                                  : FormatText("{0:N0}", balance.ToLong());
}

// An account must be loaded before this is called.
PriceAsset& Purse(REWARD_TYPE currency) { return Account::Inst->assets->Assets(currency); }
