/*
 * Keeps the player's turbo: whether it is on, when it ends and how far its boosts were improved.
 * Both constructors finish with SetTurboModeInfo, which finds the turbo's row and the boosts it
 * raises, or stops with an error. The Status is not stored: Current works it out from isTurbo,
 * UnLimited and the two deadlines. Once the object is made, its own changes of isTurbo go through
 * ChangeTurboMode, so that the wait, the flag for saving and the event go together.
 */
#include "game/stage/TurboMode.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/ShopBuff.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_PART(TurboMode);

// --- how it is made --------------------------------------------------------------------------------------------------

TurboMode::TurboMode(std::string key) : FireBaseStorageControl(std::move(key)) { SetTurboModeInfo(); }

TurboMode::TurboMode(std::string key, const engine::Map& userData) : FireBaseStorageControl(std::move(key)) {
  Load(userData);
  // A turbo that ran out since the last save is off from the start, with no event and no new wait.
  if (IsOver()) isTurbo = false;
  SetTurboModeInfo();
}

void TurboMode::Fields(StoredFields& stored) {
  stored("_T", isTurbo);
  turboSetTime.Fields(stored, "_L");
  TTL.Fields(stored, "TTL");
  stored("UnLimited", UnLimited);
  stored("BfLv", BuffLevel);
}

void TurboMode::SetTurboModeInfo() {
  rows = Excel::SheetList::Inst->dic_ShopBuff;
  if (rows->Count() == 0) return;  // a game without any boost, as small tests have it
  for (auto& row : rows->Values())
    if (row.BuffType == ShopBuff::TURBOMODE) {
      TurboBuffInfo = &row;
      break;
    }
  if (!TurboBuffInfo) BreakAccountLongin("세팅 가능한 터보 모드가 존재하지 않습니다");
  for (int id : TurboBuffInfo->TurboModeBuffID) {
    auto* row = rows->TryGetValue(id);
    // An id without a row is passed over. Two boosts of one kind are an error, since TryGetValue
    // finds a single row by kind.
    if (row && !TurbobuffGroup.emplace(row->BuffType, row).second)
      BreakAccountLongin(
          fmt::format("터보 버프에 중복 등록 시도 발생 : {0}", ShopBuff::NameOf(ShopBuff::Status(row->BuffType))));
  }
  if (TurbobuffGroup.empty()) BreakAccountLongin("터보 버프 그룹에 등록된 버프가 존재하지 않습니다");
}

void TurboMode::BreakAccountLongin(const std::string& errorLog) {
  QX_NoticePanel::ViewPopupPanel(errorLog);
  throw std::runtime_error(errorLog);
}

// --- what it is worth ------------------------------------------------------------------------------------------------

bool TurboMode::IsOver() const { return !UnLimited && TTL.Left() < 0; }

TurboMode::Status TurboMode::Current() const {
  using enum Status;
  // The last second still counts: IsOver needs less than 0 left, so at exactly 0 the turbo is not
  // over yet.
  if (IsOver()) return NotBuy;
  bool waits = turboSetTime.Left() > 0;
  if (UnLimited)
    return isTurbo ? waits ? TurboMode_OnUnLimited_CoolTime : TurboMode_OnUnLimited
           : waits ? TurboMode_OffUnLimited_CoolItme
                   : TurboMode_OffUnLimited;
  return isTurbo ? waits ? TurboMode_OnCooltime : TurboMode_On : waits ? TurboMode_OffCoolTime : TurboMode_Off;
}

std::optional<float> TurboMode::TryGetValue(int status, bool isToolTip, bool NextBuffParameter) const {
  if (!isTurbo && !isToolTip) return {};
  auto raised = TurbobuffGroup.find(status);
  if (raised == TurbobuffGroup.end()) return {};
  const Excel::ShopBuff& row = *raised->second;
  int level = 1;
  // Writes nothing for a boost that was never improved, so level stays 1 and the bare
  // BuffParameter results. At level 4, 1.5 with 0.1 added per level gives 1.5 + 0.1 * 3 = 1.8.
  TryGetValue(row.BuffID, level);
  if (NextBuffParameter) level++;
  return row.BuffParameter + row.BuffParameter_Add * float(level - 1);
}

bool TurboMode::TryGetValue(int idx, int& level) const {
  auto improved = BuffLevel.find(idx);
  if (improved == BuffLevel.end()) return false;
  level = improved->second;
  return true;
}

bool TurboMode::ContainsKey(int status) const { return isTurbo && TurbobuffGroup.contains(status); }

// --- changes ---------------------------------------------------------------------------------------------------------

/// A running battle looks at its speed in every frame.
void TurboMode::ChangeTurboMode(bool onOff) {
  isTurbo = onOff;
  // The wait begins anew with each call, also when a grant or the end of the time caused it.
  turboSetTime = std::int64_t(TimeControl::CurTime + (TurboBuffInfo ? TurboBuffInfo->OnOffSwitchCooltime : 0));
  UpdateFlagSet();
  // Sent last, so that a listener who asks Current or TryGetValue gets the new answers.
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_TURBOMODE_ONOFF, onOff);
}

void TurboMode::SetNewTurboModeData(const BigIntegerExtend& dataTime) {
  constexpr std::int64_t most = std::numeric_limits<int>::max();  // of seconds at a time: more is a lifetime
  // From here on the turbo has no end: UnLimited makes IsOver false whatever TTL says.
  if (dataTime < 1)
    UnLimited = true;
  else
    TTL.Extend(dataTime > most ? most : dataTime.ToLong());
  ChangeTurboMode(true);
}

/// The highest level counts one more than there are improvements: the first is the boost as it was bought.
void TurboMode::UpgradeBuffLevel(const Excel::ShopBuff& buffSheet, const BigIntegerExtend& rewardCount) {
  int highest = buffSheet.BuffParameter_MaxLevel + 1;
  // Starts at 1, the level as bought, so a first single improvement leads to level 2.
  int& level = BuffLevel.try_emplace(buffSheet.BuffID, 1).first->second;
  // The comparison comes before ToInt: a count above the highest level never reaches the
  // conversion, and the sum stays small.
  level = rewardCount > highest ? highest : std::min(level + rewardCount.ToInt(), highest);
  UpdateFlagSet();
}

void TurboMode::UpdateTime() {
  // The switch clears isTurbo, so later frames do not send the event again.
  if (isTurbo && IsOver()) ChangeTurboMode(false);
}
