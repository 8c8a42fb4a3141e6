#pragma once
#include <memory>

#include "game/account/FireBaseStorageControl.h"

/// What the player has switched on or off. The switches belong to his account. This device keeps a copy of them, which
/// counts while nobody is signed in: the logo plays music, or does not. Frame rate and vertical sync are the device's
/// alone.
class GameOption : public FireBaseStorageControl {
 public:
  static constexpr const char* Key = "option";

  GameOption() = default;
  explicit GameOption(std::string key);  ///< of a new account: as this device was set before
  GameOption(std::string key, const engine::Map& userData);

  // 1 is on, everything else off.
  int _b = 1;       ///< music
  int _e = 1;       ///< sounds
  int _p = 1;       ///< notifications
  int _effect = 1;  ///< marks and numbers of blows
  int SleepTimeOutOnOff = 1;

  /// The options that count now.
  static GameOption& Option();
  static bool Bgm();
  static bool EffectSound();
  static bool Push() { return Option()._p == 1; }
  static bool ShowEffect() { return Option()._effect == 1; }
  static bool SleepTimeOut() { return Option().SleepTimeOutOnOff == 1; }  ///< the standby screen comes by itself

  // Of this device. A new value counts at once.
  static int FrameRate();
  static void FrameRate(int perSecond);
  static int VSync();
  static void VSync(int count);

  void SetBackMusic(int value) { _b = value, UpdateFlagSet(); }
  void SetEffectMusic(int value) { _e = value, UpdateFlagSet(); }
  void SetPush(int value) { _p = value, UpdateFlagSet(); }
  void SetShowEffect(int value) { _effect = value, UpdateFlagSet(); }
  void SetSleepTimeOut(int value) { SleepTimeOutOnOff = value, UpdateFlagSet(); }
  /// Makes the device's copy follow.
  void SaveGameOptionData();

 protected:
  void Fields(StoredFields& stored) override;

 private:
  static GameOption& BeforeLogin();
  static std::unique_ptr<GameOption> DumyOption;  // the device's copy, once it was read
};
