#pragma once
// News that the operators show to everybody who plays: a line on the battle screens and one in the chat.
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "game/core/text/NJson.h"

class ServerNotifi {
 public:
  struct Text {
    float MoveSpd = 8;                                  ///< of the ticker: a greater value is slower
    std::string NoticeLocalize;                         ///< the key of a text that the game has,
    std::map<std::string, std::string> CustomLocalize;  ///< else the text itself, by the name of its language
    JSON_MEMBERS(MoveSpd, NoticeLocalize, CustomLocalize)

    std::string Shown() const;  ///< in the player's language; empty when there is none
  };

  // In seconds since 1970, both ends included.
  std::int64_t NoticeStartTime = 0;
  std::int64_t NoticeEndTime = 0;
  std::int64_t NoticeRemainTime = 10;  ///< how many seconds the strip keeps it
  Text InGame, Chatting;
  JSON_MEMBERS(NoticeStartTime, NoticeEndTime, NoticeRemainTime, InGame, Chatting)

  /// The last one that came; none at first.
  static inline std::shared_ptr<const ServerNotifi> resultData;
  /// Takes a new record and tells the strip. An empty one changes nothing.
  static void ServerNotifiCreate(std::string_view RawJsonValue);

  // Empty outside of its time.
  std::string NoticeStringInGame() const { return IsNow() ? InGame.Shown() : std::string(); }
  std::string NoticeStringChatting() const { return IsNow() ? Chatting.Shown() : std::string(); }

 private:
  bool IsNow() const;
};
