#pragma once
#include "engine/cloud/Chat.h"

namespace engine {
class World;
}

namespace engine::cloud::local {

class Records;
class Store;

/// A channel is one live value, so that whoever has the store open hears what is written: the other games on this
/// machine, too. The operators name the channels, and what stands first in each; a channel keeps its newest hundred.
class LocalChat : public Chat {
 public:
  static constexpr std::size_t kept = 100;

  LocalChat(World& world, std::shared_ptr<Store> store);
  bool initialised() const override;
  void initialise(std::string project) override;
  void listen(Callbacks callbacks) override;
  Task<ChatMember> connect(std::string memberId) override;
  void disconnect() override;
  Task<std::vector<ChatChannel>> channels(int offset, int limit) override;
  Task<std::vector<ChatMessage>> messages(std::string channelId, int offset, int limit) override;
  void subscribe(std::string channelId) override;
  void unsubscribe(std::string channelId) override;
  void send(std::string channelId, std::string text) override;
  Task<ChatMember> setNickname(std::string memberId, std::string nickname) override;
  Task<ChatMember> setProfile(std::string memberId, std::string profile) override;

  /// On the server of a group: puts who speaks into his line, as the cloud knows him, and raises an Error when it does
  /// not, or when he may not speak. The game knows where that stands. `channel`: its name.
  static inline void (*introduce)(Records& records, const std::string& channel, ChatMessage& line) = nullptr;
  /// For the server of a group: begins those that nobody has looked into yet.
  static void openChannels(Records& records, std::int64_t now);

  /// What another member would do: writes in a channel, by its name.
  Task<> write(std::string channelName, ChatMember sender, std::string text);

 private:
  struct State;
  std::shared_ptr<State> state_;
};

}  // namespace engine::cloud::local
