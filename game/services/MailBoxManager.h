#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/frame/Task.h"
#include "game/tables/RewardItem.h"

/// The player's letters. Stand-in until the mailbox is built: letters are written, and wait there. It is never stored
/// with the account.
class MailBoxManager {
 public:
  struct Mail {
    std::string MailName;     ///< its document: a letter replaces another one of its name
    std::int64_t date = 0;    ///< seconds since 1970
    std::string title, body;  ///< keys of texts, or texts
    std::vector<RewardItem> items;
    bool state = false;  ///< the player has taken what was in it
  };

  /// Into the player's own box.
  engine::Task<> SendMail(const Mail& mail);
  int NewCount() const { return 0; }  ///< letters that wait
  void ReleaseListen() {}
};
