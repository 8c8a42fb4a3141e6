/*
 * Chooses what to tell a player whose saves or sign-in fail, mostly by one question: whether the
 * shared folder of this device belongs to an invited member of a group. It also keeps a note in
 * the preferences of whether he has played here.
 */
#include "game/account/notices/GroupCloud.h"

#include "engine/cloud/local/LocalAuth.h"
#include "engine/cloud/shared/Membership.h"
#include "engine/device/Device.h"
#include "engine/device/HeldFolder.h"
#include "engine/device/Preferences.h"
#include "game/core/Game.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

bool IsInGroup() {
  return engine::cloud::shared::Membership::isInvited(
      engine::HeldFolder::shared(Game::World().device().playerFolder()));
}

std::string NoRoomText() { return LocalizationUI::GetUiText(IsInGroup() ? "SAVE_FAILED_GROUP" : "SAVE_FAILED"); }

std::string NoEntryText(const std::string& reason) {
  // The reason is dropped here; only the other text carries it.
  if (IsInGroup()) return LocalizationUI::GetUiText("GROUP_CLOSED");
  return fmt::format("{}: {}", LocalizationUI::GetUiText(Excel::LanguageEnum::FIREBASE_03), reason);
}

// Whoever has signed in with an older game, which did not note it, has played.
bool HasPlayedHere() {
  // The note alone is not enough: a missing one reads as 1, but without a known sign-in the answer
  // is no.
  return engine::cloud::local::LocalAuth::isKnown(Game::World()) &&
         Game::World().part<engine::Preferences>().integer("HasPlayed", 1) != 0;
}
void NotePlayed(bool has) { Game::World().part<engine::Preferences>().set("HasPlayed", int(has)); }

std::string OtherSignInText(std::int64_t other, std::int64_t own) {
  constexpr std::int64_t sameTime = 60;  // seconds: two devices are not quite of one opinion
  // With `own` at 1000, 939 counts as set back and 940 does not. An `other` of 0 counts as
  // earlier, too.
  if (IsInGroup() && other < own - sameTime) return LocalizationUI::GetUiText("GROUP_SET_BACK");
  return LocalizationUI::GetUiText(Excel::LanguageEnum::FIREBASE_05);
}
