/*
 * Picks one text from the ad state of a place: the pause after the last view comes first, then the
 * number left, then the time until one comes back. With Max 3 and one used it gives "2 / 3", with
 * that time in brackets if ads recharge; with all three used, the time alone.
 */
#include "game/dungeons/AdBand.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/time/TimeControl.h"
#include "game/services/ads/ADVertisingStateNode.h"

std::string AdBand(Excel::ADType place, bool& countsDown) {
  AdState& state = Account::Inst->AdState->GetAdStateNode(place);
  countsDown = false;
  if (state.Max < 1 || !state.AdManager) return "";
  int used = state.curcnt();
  // A moment that has passed shows as 0, not as a negative time.
  auto until = [&](std::int64_t moment) {
    countsDown = true;
    return TimeControl::ConvertSecToTimeTypeString(double(std::max<std::int64_t>(moment - TimeControl::Secs(), 0)), 1);
  };
  std::string left = fmt::format("{} / {}", state.Max - used, state.Max);
  std::int64_t pause = state.recent_dt.Secs() + state.AdManager->ViewInterval;
  if (used > 0 && used < state.Max && TimeControl::Secs() < pause) return until(pause);
  if (used == 0 || state.AdManager->ChargeTime <= 0) return left;
  std::string back = until(state.LastChargeTime.Secs() + state.AdManager->ChargeTime);
  return used < state.Max ? fmt::format("{} ({})", left, back) : back;
}
