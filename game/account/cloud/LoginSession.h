#pragma once
// What this device takes into a transaction, so that it never writes an account with which somebody has gone on
// elsewhere. To look first and write afterwards is not enough: the other device signs in between the two.
#include <string>

#include "engine/cloud/Documents.h"
#include "game/account/cloud/FirebaseManager.h"

struct LoginSession {
  std::string account;  // the document
  std::string guard;    // the document that names who signed in last
  std::string key;

  static LoginSession Present() {
    const FirebaseManager& manager = *FirebaseManager::Inst;
    return {manager.Origin(), manager.LastConnectTimeDoc(), manager.UserLoginRandomKey};
  }

  /// The last save that arrived. Whoever signs in writes it, too: of a sign-in and a save at the same moment one comes
  /// first, and the other one knows.
  std::string LastSave() const { return account + "/Save/LastSave"; }

  /// What the other device has written when it signed in after this one.
  std::optional<Map> Successor(cloud::Transaction& documents) const {
    auto latest = documents.get(guard);
    const Value* last = latest ? latest->find(FirebaseManager::sUserLoginRandomKey) : nullptr;
    return last && last->text() != key ? latest : std::nullopt;
  }
};
