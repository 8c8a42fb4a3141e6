#pragma once
// Channels in which players talk.
#include <functional>
#include <string>
#include <vector>

#include "engine/cloud/Errors.h"
#include "engine/frame/Task.h"

namespace engine::cloud {

struct ChatMember {
  std::string id, nickname, profile;
};

struct ChatMessage {
  std::string id, channel;
  std::string createdAt;  ///< "2026-01-31T12:00:00.000Z"
  ChatMember sender;      ///< as it was when it wrote this
  std::string text;
};

struct ChatChannel {
  std::string id, name;
};

struct ChatError : Unavailable {
  static constexpr int refused = 407;  ///< asking again does not help
  int code;
  ChatError(int c, const std::string& message) : Unavailable(message), code(c) {}
};

class Chat {
 public:
  /// All come on the main thread, and never inside a call.
  struct Callbacks {
    std::function<void(std::string data)> connected;  ///< the socket is up: channels can be subscribed
    std::function<void(std::string reason)> disconnected;
    std::function<void(std::string payload, std::string error)> failed;
    std::function<void(ChatMessage)> received;
  };

  virtual ~Chat() = default;

  virtual bool initialised() const = 0;
  virtual void initialise(std::string project) = 0;
  virtual void listen(Callbacks callbacks) = 0;  ///< in place of those before

  /// Logs a member in and opens the socket, which tells by itself when it is up.
  virtual Task<ChatMember> connect(std::string memberId) = 0;
  virtual void disconnect() = 0;

  virtual Task<std::vector<ChatChannel>> channels(int offset, int limit) = 0;
  virtual Task<std::vector<ChatMessage>> messages(std::string channelId, int offset, int limit) = 0;  ///< newest first

  // These do nothing while the socket is down. A second subscription changes nothing.
  virtual void subscribe(std::string channelId) = 0;
  virtual void unsubscribe(std::string channelId) = 0;
  virtual void send(std::string channelId, std::string text) = 0;  ///< comes back like everybody's messages

  // Each answers the member as it is then.
  virtual Task<ChatMember> setNickname(std::string memberId, std::string nickname) = 0;
  virtual Task<ChatMember> setProfile(std::string memberId, std::string profile) = 0;
};

}  // namespace engine::cloud
