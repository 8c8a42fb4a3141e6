/*
 * Keeps the player's switches in the account's data and, as a short JSON text, in the device's
 * preferences. Option() gives the account's switches once an account is set and the device's copy
 * before that. Building an account's options rewrites the copy, so the next start before a login
 * follows the last account. Frame rate and vertical sync have preference keys of their own and are
 * applied to the device at once.
 */
#include "game/services/options/GameOption.h"

#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/frame/World.h"
#include "game/account/Account.h"
#include "game/core/Game.h"
#include "game/core/SleepTimeoutPanel.h"
#include "game/core/text/NJson.h"

REGISTER_PART(GameOption);

std::unique_ptr<GameOption> GameOption::DumyOption;

namespace {

constexpr const char *copyKey = "GameOption", *frameRateKey = "TargetFrameRate", *verticalSyncKey = "VSync";

/// The device's copy. It has no switch for the standby screen, which never comes before the login.
struct Copy {
  int _b = 1, _e = 1, _p = 1, _effect = 1;
  JSON_MEMBERS(_b, _e, _p, _effect)
};

engine::Preferences& Stored() { return Game::World().part<engine::Preferences>(); }

void Take(GameOption& option, const Copy& from) {
  option._b = from._b, option._e = from._e, option._p = from._p, option._effect = from._effect;
}

}  // namespace

GameOption::GameOption(std::string key) : FireBaseStorageControl(std::move(key)) {
  // Must be copied before the save below, which destroys the object that this reference points to.
  const GameOption& before = BeforeLogin();
  Take(*this, {before._b, before._e, before._p, before._effect});
  SaveGameOptionData();
}

GameOption::GameOption(std::string key, const engine::Map& userData) : FireBaseStorageControl(std::move(key)) {
  Load(userData);
  SaveGameOptionData();
}

void GameOption::Fields(StoredFields& stored) {
  // The names are the keys in the player's stored data. Under a changed name the value saved
  // before would not be found.
  stored("_b", _b);
  stored("_e", _e);
  stored("_p", _p);
  stored("_effect", _effect);
  stored("SleepTimeOutOnOff", SleepTimeOutOnOff);
}

GameOption& GameOption::Option() { return Account::isSetInst() ? *Account::Inst->option : BeforeLogin(); }

GameOption& GameOption::BeforeLogin() {
  FORGET([] { DumyOption.reset(); });
  if (!DumyOption) {
    DumyOption = std::make_unique<GameOption>();
    // A text that is missing or cannot be decoded gives a default Copy, with all four switches at
    // 1.
    Take(*DumyOption, NJson::Decode<Copy>(Stored().text(copyKey)).value_or(Copy()));
  }
  return *DumyOption;
}

void GameOption::SaveGameOptionData() {
  // Dropped so that the next BeforeLogin() reads the new text and does not go on with the old
  // values.
  DumyOption.reset();
  Stored().set(copyKey, NJson::Encode(Copy{_b, _e, _p, _effect}));
}

// While the standby screen is on, music and sounds are silent whatever the switches say.
bool GameOption::Bgm() { return !SleepTimeoutPanel::isSleepTimeOutOnOff && Option()._b == 1; }
bool GameOption::EffectSound() { return !SleepTimeoutPanel::isSleepTimeOutOnOff && Option()._e == 1; }

int GameOption::FrameRate() { return Stored().integer(frameRateKey, 60); }
void GameOption::FrameRate(int perSecond) {
  Game::World().device().setFrameRate(perSecond);
  Stored().set(frameRateKey, perSecond);
}

int GameOption::VSync() { return Stored().integer(verticalSyncKey, 1); }
void GameOption::VSync(int count) {
  // Any count but 0 turns the sync on, while the number itself is what gets stored.
  Game::World().device().setVerticalSync(count != 0);
  Stored().set(verticalSyncKey, count);
}
