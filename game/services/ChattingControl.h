#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the chat is built: it is not stored.
class ChattingControl : public FireBaseStorageControl {
 public:
  static void SetOnConnectMsg() {}
  void DisConnectUser() {}
  static void ReconnectChannel() {}
  void SetUserNickName(const std::string&) {}
  void SetUserPartyIcon(int) {}
};
REGISTER_PART(ChattingControl);
