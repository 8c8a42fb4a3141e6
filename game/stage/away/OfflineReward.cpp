// How long the player was away, and what that is worth.
#include <fmt/format.h>

#include <cmath>

#include "engine/device/Device.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/Boxes.h"
#include "game/tables/RewardItem.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/stages/StageIncome.h"
#include "game/ui/UICtrl.h"
#include "game/ui/menu/btnOpenPopup.h"

using Excel::SheetList;

namespace {

/// The kinds of boxes that bosses drop there, in the order in which they are drawn. All are equally likely. An absence
/// always brings the same ones, so that nobody starts the game again for better ones.
void AddBoxes(std::vector<RewardItem>& rewards, int stage, float count, std::int64_t awaySince) {
  auto* found = count > 0 ? SheetList::Inst->dic_BossRandomBox->TryGetValue(SceneList::Scenario_Loop, stage) : nullptr;
  if (!found) return;
  auto& boxes = SheetList::Inst->dic_BossRandomBoxGroup->GetList(found->BoxGroupID);
  if (boxes.empty()) return;
  engine::Random random{std::uint64_t(awaySince)};
  for (int i = 0; i < int(std::ceil(count)); i++) {
    int id = boxes[std::size_t(random.range(0, int(boxes.size())))]->BoxID;
    auto same = std::ranges::find(rewards, id, &RewardItem::value);
    if (same == rewards.end())
      rewards.emplace_back(int(REWARD_TYPE::ARMS_BOX), id, 1);
    else
      same->count += 1;
  }
}

std::vector<RewardItem> WorthOf(std::int64_t gap, std::int64_t awaySince, const Excel::StageData& wave) {
  const Excel::CONSTDic& constants = *SheetList::Inst->dic_CONST;
  std::vector<RewardItem> rewards;
  AddBoxes(rewards, wave.STAGE_ID(), float(gap) / constants.Offline_BoxCountBaseTime, awaySince);
  BigIntegerExtend waves(float(gap) / constants.OFFLINE_REWARD_BASETIME);
  if (auto* more = Account::Inst->AccountState.TryGetValue(App::Enum::STATS::AC_OFFLINE_REWARD_UP); more && *more > 0)
    waves = BigIntegerExtend(more->ToFloat() + 1) * waves;
  BigIntegerExtend gold = SheetList::Inst->dic_StageData_Gold->GetDropGold(wave.Stage);
  BigIntegerExtend karma = gold * BigIntegerExtend(SheetList::Inst->dic_StageData_Soul->GetRatio(wave.Stage));
  if (gold > 0) rewards.emplace_back(int(REWARD_TYPE::GOLD), 0, gold * waves);
  if (karma > 0) rewards.emplace_back(int(REWARD_TYPE::KARMA), 0, karma * waves);
  std::erase_if(rewards, [](auto& item) { return item.count <= 0; });
  return rewards;
}

/// The clock has leapt though nobody was away. The makers want to know of it; it pays nothing.
void ReportLeap(std::int64_t gap) {
  auto document = FirebaseManager::Inst ? FirebaseManager::Inst->User() : std::nullopt;
  if (!document) return;
  engine::Device& device = Game::World().device();
  std::string clientTime = FormatDate(OwnTime(device.clockMilliseconds() / 1000), "yyyy:MM:dd.HH:mm:ss");
  std::int64_t now = TimeControl::Secs();
  engine::Map fields{{"ServerTime", now},
                     {"ClientTime", clientTime},
                     {"LastGapWorkTime", gap},
                     {"version", device.version()},
                     {"Device", fmt::format("{}({})", device.model(), device.kind())},
                     {"OS", "AOS"}};
  FirebaseManager::Inst->Cloud()
      .documents()
      .set(fmt::format("{}/OfflineReward/{}_{}", *document, now, clientTime), std::move(fields))
      .forget();
}

}  // namespace

/// While a reward is pending the absence goes on growing; it never shrinks. Who was never there cannot have been away.
void LoopStageNum::UpdateLastCallNetworkTime() {
  if (LastCallNetworkTime == 0) return SetReward(true);
  std::int64_t now = TimeControl::Secs();
  LastGapWorkTime = std::max(LastGapWorkTime, now - LastCallNetworkTime);
  if (isRewardGet) LastCallNetworkTime = now;
}

void LoopStageNum::SetReward(bool val) {
  isRewardGet = val;
  if (!val) return;
  LastGapWorkTime = 0;
  LastCallNetworkTime = TimeControl::Secs();
}

/// What is too short to pay, or comes too early, is settled for good: else the time that is played from here on would
/// be added to it.
void LoopStageNum::UpdateOfflineReward() {
  UpdateLastCallNetworkTime();
  const Excel::Tutorial* step = nullptr;
  if (btnOpenPopupTutorial::FindTutorialNotifi(nameOf(UI_PANEL::QX_EventPanel), step, true) ==
      btnOpenPopupTutorial::Locked)
    return SetReward(true);
  const Excel::CONSTDic& constants = *SheetList::Inst->dic_CONST;
  auto* wave = SheetList::Inst->dic_StageData->TryGetValue(MaxClearStage);
  if (float(LastGapWorkTime) < constants.OFFLINE_REWARD_DELAY || !wave) return SetReward(true);
  LastGapWorkTime = std::min(LastGapWorkTime, std::int64_t(constants.OFFLINE_REWARD_LIMIT));
  if (isRewardGet) {
    ReportLeap(LastGapWorkTime);
    LastGapWorkTime = 0;
    return;
  }
  if (isAdWatched) return;
  std::vector<RewardItem> rewards = WorthOf(LastGapWorkTime, LastCallNetworkTime, *wave);
  if (rewards.empty()) return SetReward(true);
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_OfflineReward, {LastGapWorkTime, std::move(rewards)});
}
