/*
 * Shows the floating coin and pays out its gold. A stage event shows the coin once the stored
 * lastCoinTime has passed, and a tap asks ADManager for an ad. After a full view AfterAd splits
 * the gold into small coins, enters them in `owed` and lets each Fly to Pay. The list, not the
 * flight, is what guarantees the gold: whatever was cut off in the air is paid by CreditAll when
 * the next gauge is made, and a coin leaves the list once Settle learns that its account is
 * stored.
 */
#include "game/services/ads/AdCoinGauge_Info.h"

#include "game/account/Account.h"
#include "game/core/CoroutineHelper.h"
#include "game/core/Game.h"
#include "game/core/Resource.h"
#include "game/core/SaveNow.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameObjectSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/services/ads/ADManager.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/coins/DropGoldSendIcon.h"
#include "game/stage/coins/DropGoldUnit.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(AdCoinGauge_Info);

namespace {

constexpr int smallCoins = 20;
constexpr float worth = 10;     // times the gold of the stage
constexpr double flight = 0.5;  // seconds

/// A small coin is owed until the account that it was paid to is stored: the view is used up, whatever happens.
struct SmallCoin {
  // Whoever watched the ad; another player who signs in meanwhile is not paid.
  std::string player;
  BigIntegerExtend value;
  // Null until the first payment. If a restart brings another Account before this one was stored,
  // the coin is due again.
  std::shared_ptr<Account> account;  // that it was paid to
};
int showTime = 0;  // coins shown since the program started, or since the day began
std::vector<std::shared_ptr<SmallCoin>> owed;
FORGET([] { showTime = 0, owed.clear(); });

AccountLevel& Profile() { return *Account::Inst->accountLV; }
bool IsLimitReached() { return float(Profile().todayAdCoinCount) >= Constants().CoinAd_Watch_Count; }

Task<> Settle(std::shared_ptr<SmallCoin> coin) {
  // Without a true answer the coin stays owed, and the next account of this player gets it.
  if (co_await coin->account->WhenStored()) std::erase(owed, coin);
}

/// With the last one, all of them are saved.
void Pay(const std::shared_ptr<SmallCoin>& coin) {
  // Makes paying repeatable: a flight that lands after CreditAll has paid its coin finds it no
  // longer due.
  auto isDue = [](auto& one) { return one->player == Account::Inst->UID() && one->account != Account::Inst; };
  if (!Account::isSetInst() || !isDue(coin)) return;
  // Set before the search below, which would otherwise still find this coin due and never save.
  coin->account = Account::Inst;
  DropGoldUnit::CalculatorAssets(REWARD_TYPE::GOLD, coin->value);
  Settle(coin).forget();
  if (std::ranges::none_of(owed, isDue)) SaveNow();
}

Routine Fly(std::shared_ptr<SmallCoin> coin, double wait, Vec3 from) {
  co_await seconds(wait);
  Resource::LoadAudioClip(SoundEnum::UI_GOLD_FLY, false);
  DropGoldSendIcon::PlayForward("Effects/Common/eff_DropGoldAdd", from, GameObjectType::GOLDICON_GET_POSITION);
  co_await seconds(flight);
  Pay(coin);
}

}  // namespace

void AdCoinGauge_Info::CreditAll() {
  // Goes through a copy, because Settle erases from `owed` and could do so during the loop.
  for (auto& coin : std::vector(owed)) Pay(coin);
}

// --- when one comes --------------------------------------------------------------------------------------------------

/// The battle may have changed while small coins were in the air, or the game has started anew.
void AdCoinGauge_Info::created() {
  Hide();
  if (!Account::isSetInst()) return;
  CreditAll();
  CheckNextCoinDay();
}

void AdCoinGauge_Info::CheckNextCoinDay() {
  std::int64_t now = TimeControl::Secs();
  // Despite its name, lastCoinTime holds the moment after which the next coin may show. With waits
  // of 60 and 300 at second 1000, the first coin is set to 1060 and a later one to 1300.
  float wait = showTime < 1 ? Constants().CoinAd_Appear_Time_1 : Constants().CoinAd_Appear_Time_2;
  float longest = std::max(Constants().CoinAd_Appear_Time_1, Constants().CoinAd_Appear_Time_2);
  // With the same waits a stored 1200 is kept, but 5000 lies beyond 1300 and is replaced;
  // otherwise no coin would come until the clock got there.
  bool isAhead = Profile().lastCoinTime > now + std::int64_t(longest);  // the clock was wrong then
  // Once the limit is reached the time stays as it is, since HandleGameEvent tells a new day by
  // its date.
  if ((Profile().lastCoinTime >= now && !isAhead) || IsLimitReached()) return;
  Profile().SetLastCoinTime(now + std::int64_t(wait));
}

void AdCoinGauge_Info::HandleGameEvent(GameEvent&) {
  if (!Account::isSetInst()) return;
  if (IsLimitReached() &&
      TimeControl::BaseTime.AddSeconds(Profile().lastCoinTime).Date() != TimeControl::UTCNOW().Date()) {
    Profile().SetTodayAdCoinCount(0);
    showTime = 0;
    CheckNextCoinDay();
  }
  // Show goes first: CheckNextCoinDay moves a time that has passed into the future, and the coin
  // would never appear.
  if (Profile().lastCoinTime < TimeControl::Secs() && !IsLimitReached()) Show();
  CheckNextCoinDay();
}

// --- the coin --------------------------------------------------------------------------------------------------------

void AdCoinGauge_Info::Show() {
  // A further event must not set the time of a visible coin back to zero.
  if (CoinObj->activeSelf()) return;
  Hide();
  ShowGold();
  confirmBtn->setEnabled(true);
  CoinObj->setActive(true);
  showTime++;
}

void AdCoinGauge_Info::Hide() {
  t = 0;
  blackGuage->setAmount(0);
  coinTwinkleEffectObj->setActive(false);
  coinTwinkleEffectObj2->setActive(false);
  orangeBackground->setAlpha(0);
  CoinObj->setActive(false);
}

void AdCoinGauge_Info::ShowGold() {
  maxClearStage = Account::Inst->loopStageNum->MaxClearStage;
  gold = Account::Inst->loopStageNum->GetThisStageDropGold() * worth;
  goldLb->setText("+" + gold.ToDisplay());
}

void AdCoinGauge_Info::update() {
  if (!CoinObj->activeSelf() || !Account::isSetInst()) return;
  float stays = Constants().CoinAd_HoldingTime;
  t += TimeControl::CurrentDeltaTime;
  if (t >= stays) return Hide();
  (int(t) % 2 == 0 ? coinTwinkleEffectObj : coinTwinkleEffectObj2)->setActive(true);
  blackGuage->setAmount(t / stays);
  // Fades in over half a second and out over the last one. With a stay of 10, t = 0.25 gives 0.5,
  // t = 5 gives 1 and t = 9.6 gives 0.4.
  orangeBackground->setAlpha(std::min({1.f, stays - t, 2 * t}));
  if (Account::Inst->loopStageNum->MaxClearStage != maxClearStage) ShowGold();
}

void AdCoinGauge_Info::OnClickAd() {
  confirmBtn->setEnabled(false);
  // Leaves the coin half a second, after which update hides it; the disabled button keeps a second
  // tap from asking again.
  t = Constants().CoinAd_HoldingTime - 0.5f;
  // Holds values and no `this`, as the gauge may be gone when the ad ends. An offer of 1000 makes
  // 20 coins of 50.
  auto give = [getGold = gold * (1.f / smallCoins), from = startPos->worldPosition(),
               to = endPos->worldPosition()](bool isWatch) { AfterAd(isWatch, getGold, from, to); };
  ADManager::ShowRewardAd(Excel::ADType::AdvertiseCoinReward, give, true);
}

void AdCoinGauge_Info::AfterAd(bool isWatch, const BigIntegerExtend& getGold, Vec3 from, Vec3 to) {
  if (!isWatch) return;
  // Counted before the next time is set, so that the view that reaches the limit leaves
  // lastCoinTime alone.
  Profile().SetTodayAdCoinCount(Profile().todayAdCoinCount + 1);
  CheckNextCoinDay();
  Random& random = Game::World().random().looks;
  for (int i = 0; i < smallCoins; i++) {
    // Owed before it flies, so a flight that is cut off loses nothing. Fly takes its own copy of
    // the pointer, since the next emplace_back may move the list's elements.
    auto& coin = owed.emplace_back(std::make_shared<SmallCoin>(Account::Inst->UID(), getGold));
    CoroutineHelper::Inst->start(
        Fly(coin, random.range(0.1f, 0.3f), {random.range(from.x, to.x), random.range(from.y, to.y), 0}));
  }
}
