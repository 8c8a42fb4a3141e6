#pragma once
#include <cstdint>
#include <string>

#include "engine/frame/Task.h"
#include "game/account/FireBaseStorageControl.h"

/// The player's reminders: messages that the makers push to all players of a branch, and those that this device shows
/// by itself some time after the last save. The part stores nothing of its own.
class NotifiCation : public FireBaseStorageControl {
 public:
  NotifiCation() = default;
  explicit NotifiCation(std::string baseKey) : FireBaseStorageControl(std::move(baseKey)) {}
  NotifiCation(std::string baseKey, const engine::Map&) : NotifiCation(std::move(baseKey)) {}
  engine::Map GetAllData() override { return {}; }

  /// Plans this device's reminders anew from now on, or none when the player wants none.
  void RegisterAllNoti();
  void CancelAllNotification();
  void SetNotification(std::string title, std::string desc, std::int64_t scheduleTime);  ///< in so many seconds

  /// When the account goes live: joins the messages of the branch, or leaves them, as the player wants it.
  static engine::Task<> SetFCMControl();
  static engine::Task<> ReleaseToken();
  /// The player has changed the option. Plan the reminders anew before.
  void NotifiCationDataSetting(bool OnOff);
  void ReleaseFCMControl() {}
};
REGISTER_PART(NotifiCation);
