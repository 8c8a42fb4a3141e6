#pragma once
// For tests: a new account on a clock that only the test moves, and what the purse tells others.
#include "game/account/TestAccount.h"
#include "game/core/Prelude.h"
#include "game/core/TestGame.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/TicketBaseMap.h"

struct TestPurse : TestGame, TestSheets {
  static constexpr std::int64_t noon = 1767236400;  // 2026-01-01 12:00 on the game's calendar
  static constexpr int minute = 60, hour = 3600, day = 86400;

  TestPurse() {
    clock(noon);
    account.emplace();
    told.clear();
    for (auto kind : {GameEventType::ASSETPANEL_UPDATEASSET, GameEventType::ASSETPANEL_UPDATEASSET_GOLD,
                      GameEventType::ASSETPANEL_UPDATEASSET_SOUL})
      GameEventSubject::RegisterHandler(
          kind, +[](GameEvent& ge) {
            told.push_back(ge == GameEventType::ASSETPANEL_UPDATEASSET        ? NameOf(REWARD_TYPE(ge.ReadInt()))
                           : ge == GameEventType::ASSETPANEL_UPDATEASSET_GOLD ? "gold"
                                                                              : "karma");
          });
  }
  void clock(std::int64_t seconds) { TimeControl::CurTime = double(seconds); }
  void pass(std::int64_t seconds) { TimeControl::CurTime += double(seconds); }
  Account& live() { return *Account::Inst; }
  PriceAsset& assets(REWARD_TYPE type) { return live().assets->Assets(type); }
  /// Whether the live account was marked as changed since the last time.
  bool changed() { return std::exchange(live().UpdateCall, false); }

  std::optional<TestAccount> account;
  static inline std::vector<std::string> told;  // whose balance has changed
};
