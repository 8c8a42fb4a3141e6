#pragma once

/// Stand-in until the chat is built.
class ChattingControl {
 public:
  static void SetOnConnectMsg() {}
};
