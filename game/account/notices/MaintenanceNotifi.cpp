/*
 * Keeps the last maintenance record that came and answers from it whether play is closed, whether
 * the closing is still ahead, and what to tell the player. A record or its withdrawal arrives as
 * JSON, replaces the shared state and is announced by an event. While the game is paused, the same
 * question is answered by another rule.
 */
#include "game/account/notices/MaintenanceNotifi.h"

#include "game/account/notices/OperatorsWords.h"
#include "game/core/Game.h"
#include "game/core/Prelude.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"

namespace {

FORGET([] {
  MaintenanceNotifi::resultData.reset();
  MaintenanceNotifi::isInitMaintenance = MaintenanceNotifi::isPaused = false;
});

}  // namespace

void MaintenanceNotifi::ServerNotifiCreate(std::string_view RawJsonValue) {
  if (RawJsonValue.empty() || RawJsonValue == "null") {
    // The old record stays, so MaintenancString still answers from it.
    isInitMaintenance = false;
  } else {
    auto read = NJson::Decode<MaintenanceNotifi>(RawJsonValue);
    if (!read) return log::error("the maintenance is no record: {}", RawJsonValue);
    // Must be set before the flag, since isMainTenanceTime reads the record without a check once
    // the flag is true.
    resultData = std::make_shared<MaintenanceNotifi>(std::move(*read));
    isInitMaintenance = true;
  }
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_NOTIFI_Maintenance);
}

bool MaintenanceNotifi::isMainTenance() const {
  std::int64_t now = TimeControl::Secs();
  // Paused at 100, a maintenance from 105 to 110 counts at 120; one from 95 to 110 does not.
  if (isPaused) return StartTime >= PauseTime && now >= EndTime;
  return StartTime <= now && now <= EndTime;
}

bool MaintenanceNotifi::isViewMainTenanceNotifi() const {
  std::int64_t now = TimeControl::Secs();
  // In the very second of the start both this and isMainTenance hold.
  return now <= StartTime && now <= EndTime;
}

std::string MaintenanceNotifi::RemainString() const {
  double left = double(StartTime) - TimeControl::toSecs();
  return FormatText(OperatorsWords(Message), OwnTime(StartTime), TimeControl::ConvertSecToTimeTypeString(left, 0));
}

std::string MaintenanceNotifi::MaintenancString() {
  return resultData ? FormatText(OperatorsWords(resultData->EndMessage), OwnTime(resultData->EndTime)) : std::string();
}

void MaintenanceNotifi::SetPauseTime() {
  if (isPaused) return;
  PauseTime = TimeControl::Secs();
  isPaused = true;
}
