/*
 * Loads rewarded ads ahead, with one slot for each key, and answers requests to show one.
 * InitAdmobManager prepares the network and starts a chain in which a finished load begins the
 * next. A request goes through Ask, which refuses it, grants it without an ad or starts
 * CallShowRewardAd; the answer goes through CompleteRewardInvoke to the callback. The chain and
 * the requests share the states of the slots.
 */
#include "game/services/ads/ADManager.h"

#include <memory>

#include "engine/cloud/Ads.h"
#include "engine/cloud/Cloud.h"
#include "game/account/Account.h"
#include "game/core/CoroutineHelper.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/Ignored.h"
#include "game/core/SaveNow.h"
#include "game/quests/AchievementManager.h"
#include "game/services/ads/ADVertisingStateNode.h"
#include "game/services/ads/QX_AdPage.h"
#include "game/shop/monthly/MonthlyManager.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/SmallConnectPanel.h"

using Excel::LanguageEnum;

namespace {

constexpr int longestRow = 4;      // failed loads, before it is given up until somebody asks
constexpr double longestLoad = 5;  // real seconds, twice
std::unique_ptr<ADManager> instance;
FORGET([] { instance = nullptr; });

cloud::Ads& Network() { return Game::World().part<cloud::Cloud>().backend().ads(); }

}  // namespace

ADManager& ADManager::Instance() {
  if (!instance) instance = std::make_unique<ADManager>();
  return *instance;
}

void ADManager::InitAdmobManager() {
  ADManager& manager = Instance();
  // The flag is set and its old value tested in one step, so later calls do nothing.
  if (std::exchange(manager.isInit, true)) return;
  Game::World().part<cloud::AdPage>().show = QX_AdPage::Show;
  manager.Init().forget();
}

Task<> ADManager::Init() {
  co_await Network().prepare();
  initRewardedAd();
  NextLoadAd();
}

// --- the next ad of each unit ----------------------------------------------------------------------------------------

void ADManager::initRewardedAd() {
  // Runs again before each request. Known keys keep their slots and states, but the count of
  // failures starts anew.
  count = 0;
  for (auto& row : Excel::SheetList::Inst->dic_AdManager->Values()) {
    if (row.ADVideoKey().empty() || SlotOf(row.ADVideoKey())) continue;
    rewardedAdDic.push_back({row.ADVideoKey()});
    log::info("AD was added : {}", row.ADVideoKey());
  }
}

ADManager::ADClass* ADManager::SlotOf(const std::string& key) {
  auto found = std::ranges::find(rewardedAdDic, key, &ADClass::key);
  return found == rewardedAdDic.end() ? nullptr : &*found;
}

/// One at a time.
void ADManager::NextLoadAd() {
  // Takes a slot that was never loaded or whose ad has been used up. A failed one is passed over
  // and waits until a request loads it.
  for (ADClass& slot : rewardedAdDic)
    if (slot.state == ADClass::made || slot.state == ADClass::shown) return Load(slot).forget();
}

Task<> ADManager::Load(ADClass& slot) {
  slot.state = ADClass::loading;
  try {
    co_await Network().load(slot.key);
    slot.state = ADClass::loaded;
    count = 0;
  } catch (const std::exception& error) {
    slot.state = ADClass::failed;
    log::warning("HandleRewardedAdFailedToLoad event received with message: {}", error.what());
    // Four failures in a row still go on to the next slot; the fifth ends the chain. The count
    // returns to 0 so that the next chain has all its tries.
    if (++count > longestRow) {
      count = 0;
      co_return;
    }
  }
  NextLoadAd();
}

// --- a request -------------------------------------------------------------------------------------------------------

void ADManager::ShowRewardAd(Excel::ADType type, Callback CopmleteReward, bool ForceSave) {
  // The player's id is noted now, because another account may be in place when the ad ends.
  Instance().Ask({type, 0, std::move(CopmleteReward), ForceSave, Account::Inst->UID()});
}
void ADManager::ShowRewardAd(Excel::ADType type, int typeID, Callback CopmleteReward) {
  Instance().Ask({type, typeID, std::move(CopmleteReward), true, Account::Inst->UID()});
}

void ADManager::Ask(Request request) {
  AdState* state;
  // This comes before the skipping below, so a player who can skip ads is still refused when no
  // view is allowed.
  if (!Account::Inst->AdState->isViewAdState(request.type, request.typeID, state)) {
    CompleteRewardInvoke(request, false);
    QX_NoticePanel::ViewPopupPanel(LanguageEnum::UI_ETC_301_01);
  } else if (Account::Inst->monthly->CanSkipAd() && state->AdManager->isSkipNow == 1) {
    CompleteRewardInvoke(request, true);
  } else if (!watching.expired() || !CoroutineHelper::Inst) {
    // One request at a time: while another is running, the callback hears false at once.
    CompleteRewardInvoke(request, false);
  } else {
    CoroutineHelper::Inst->start(CallShowRewardAd(std::move(request), state->AdManager->ADVideoKey()));
  }
}

Routine ADManager::CallShowRewardAd(Request request, std::string key) {
  // Ask sees through the weak pointer whether this is still alive. If the routine is taken away
  // midway, the pointer goes with it and new requests aren't blocked.
  auto watch = std::make_shared<char>();
  watching = watch;
  SmallConnectPanel::ShowSmallConnectingPanel();
  initRewardedAd();
  ADClass* slot = SlotOf(key);
  // Waits up to 5 seconds, twice. A load that fails early is started again in the second round;
  // one still running is only waited for, so that it isn't started twice.
  for (int attempt = 0; slot && slot->state != ADClass::loaded && attempt < 2; attempt++) {
    if (slot->state != ADClass::loading) Load(*slot).forget();
    double end = Game::World().time().real + longestLoad;
    co_await until([=] { return slot->state != ADClass::loading || Game::World().time().real >= end; });
  }

  bool isEarned = false;
  if (!slot) {
    QX_NoticePanel::ViewPopupPanel(LanguageEnum::UI_ETC_301_03);
  } else if (slot->state != ADClass::loaded) {
    QX_NoticePanel::ViewPopupPanel(LanguageEnum::UI_ETC_301_04);
  } else {
    GameManager::Inst->StopBGM();
    // Marked before NextLoadAd, which can then fetch the replacement while this ad is on the
    // screen.
    slot->state = ADClass::shown;
    auto show = Network().show(key);
    Ignored(show).forget();  // a restart takes away whoever waits here, and the page with its answer
    NextLoadAd();
    co_await until([&] { return show.done(); });
    try {
      // An empty answer means that no reward was earned. An error counts the same, and the music
      // comes back either way.
      isEarned = show.take().has_value();
    } catch (const std::exception& error) {
      log::warning("HandleRewardedAdFailedToShow event received with message: {}", error.what());
    }
    GameManager::Inst->StartBGM();
  }
  watch.reset();  // the reward may be another ad's offer
  CompleteRewardInvoke(request, isEarned);
  SmallConnectPanel::EndSmallConnectingPanel();
  NextLoadAd();
}

/// The account may have been loaded anew meanwhile; only that of the player who has watched is changed.
void ADManager::CompleteRewardInvoke(const Request& request, bool result) {
  // For another player the result turns to false, but the callback is still called, so whoever
  // asked isn't left waiting.
  if (!Account::Inst || Account::Inst->UID() != request.player) result = false;
  if (result) {
    Account::Inst->achievement->UpdateQuestData(AchievementManager::Show_Ad, 1, -1, true);
    // Only a granted request counts as a view, including one whose ad was skipped.
    Account::Inst->AdState->GetAdStateNode(request.type, request.typeID).UpViewCnt();
    if (request.ForceSave) SaveNow();
  }
  if (request.CopmleteReward) request.CopmleteReward(result);
}
