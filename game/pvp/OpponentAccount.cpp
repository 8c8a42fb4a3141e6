/*
 * Builds an account out of stored parts for somebody other than the player. Both entrances go
 * through Build and differ in the flag that SetPart gets for a part that is there.
 */
#include "game/pvp/OpponentAccount.h"

#include <stdexcept>

#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/pvp/TeamSnapshot.h"

static std::shared_ptr<Account> Build(const engine::Map& parts, bool isConverteJson) {
  if (!parts.contains("characters")) throw std::runtime_error("an account without heroes");
  auto account = std::make_shared<Account>();
  for (const char* key : TeamSnapshot::Parts) {
    const engine::Value* part = parts.find(key);
    // Only the characters are indispensable; any other missing part is set as an empty map.
    if (!part) {  // he owns nothing of it
      account->SetPart(key, {}, true);
      continue;
    }
    // A part may come as JSON text or as a ready map.
    const std::string* text = part->ifText();
    const engine::Value opened = text ? engine::fromJson(*text) : *part;
    if (!opened.isMap()) throw std::runtime_error(std::string(key) + " is no part of an account");
    account->SetPart(key, opened.map(), isConverteJson);
  }
  return account;
}

std::shared_ptr<Account> OpponentAccount::AccountSetForJsonPvp(const engine::Map& snapshot) {
  return Build(snapshot, true);
}
std::shared_ptr<Account> OpponentAccount::AccountSetForPvp(const engine::Map& userData) {
  return Build(userData, false);
}
