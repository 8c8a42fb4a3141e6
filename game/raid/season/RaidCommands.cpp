// For scripts: how things stand in the raid, and an attempt without its fight.
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"
#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/time/TimeControl.h"
#include "game/raid/season/QuickRaid.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/shop/TicketBaseMap.h"
#include "game/ui/UICtrl.h"

namespace {

RaidInfoControl& RaidOrError() {
  if (!Account::isSetInst()) throw engine::DriverError("no account is loaded");
  return *Account::Inst->Raid;
}

std::string Answer(engine::Driver& driver, std::string command, const engine::Map& body) {
  auto answer = RaidOrError().Ask(std::move(command), toJson(body));
  for (int i = 0; i < 1200 && !answer.done(); i++) driver.frames(1);
  return answer.done() ? answer.result().value_or("") : "";
}

const engine::DriverCommand season(
    "raid-season\nthe raid's season, and how the player stands in it",
    [](engine::Driver& driver, engine::Words) -> engine::Answer {
      RaidInfoControl& raid = RaidOrError();
      if (!raid.isEnableRaidTime) raid.RaidSheetControl();
      for (int i = 0; i < 600 && raid.isEnableRaidTime && !raid.IsReady(); i++) driver.frames(1);
      std::string tickets = Account::Inst->ticket->RaidTicket().TicketString();
      if (!raid.isEnableRaidTime)
        return fmt::format("no season; the next one in {} s; tickets {}",
                           raid.NextOpenRaidDay ? raid.NextOpenRaidDay - TimeControl::Secs() : 0, tickets);
      if (!raid.IsReady()) return fmt::format("season {}: the server has not answered", raid.CurrentSheet->RaidOrder);
      std::string answer = Answer(driver, "RaidGetMyRanking",
                                  {{"account", FirebaseManager::Inst->UserUid()},
                                   {"MainRaid", raid.CurrentSheet->idx},
                                   {"bossid", raid.BossGroupSheet->idx}});
      auto place =
          RankedPlace::Of(NJson::Decode<engine::Value>(answer).value_or(engine::Value())).value_or(RankedPlace());
      BigIntegerExtend whole = raid.BossGroupSheet->MaxHp,
                       rest = raid.IsChainCleared() ? BigIntegerExtend() : whole - raid.CurrentBattleLog->BossDamage();
      return fmt::format("season {}, boss {} of {}: {:.2f} % of {} left; tickets {}; place {} of {}",
                         raid.CurrentSheet->RaidOrder, raid.CurrentRaidGroup.size(),
                         std::string(raid.BossGroupSheet->BossName), (rest / whole).ToFloat() * 100, whole.ToDisplay(),
                         tickets, place.own, place.total);
    });

const engine::DriverCommand hit(
    "raid-hit SHARE\nan attempt that took this share of the boss's HP, without the fight, up to its result",
    [](engine::Driver& driver, engine::Words words) -> engine::Answer {
      auto panel = [] { return UICtrl::Inst->GetComponetPanel<QX_RaidResultPanel>(UI_PANEL::QX_RaidResultPanel); };
      if (auto* last = panel()) {
        last->EndPanel();
        driver.frames(180);
      }
      if (!RaidOrError().IsReady()) throw engine::DriverError("no raid is open");
      QuickRaid::Strike(float(words.number()));
      for (int i = 0; i < 1800 && !panel(); i++) driver.frames(1);
      if (!panel()) throw engine::DriverError("the result never came");
      driver.frames(2);
      return "the result shows";
    });

}  // namespace
