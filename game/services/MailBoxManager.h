#pragma once

/// Stand-in until the mailbox is built. It is never stored with the account.
class MailBoxManager {
 public:
  void ReleaseListen() {}
};
