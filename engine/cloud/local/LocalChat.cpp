/*
 * Runs a chat on the store, where each channel is a JSON list under one live path. On its own disk
 * a game appends to that list itself; in a group it asks the server, whose Say command fills in
 * the sender and then uses the same add. Listeners get the whole list with each change, and State
 * compares its numbers with the newest one heard, to pass on only what is new. A member has to
 * connect before subscribing or sending, and disconnecting drops the watches and what was heard.
 */
#include "engine/cloud/local/LocalChat.h"

#include <ctime>

#include "engine/cloud/Subscription.h"
#include "engine/cloud/local/Server.h"
#include "engine/cloud/local/Store.h"
#include "engine/device/Device.h"
#include "engine/frame/World.h"
#include "engine/value/Json.h"

namespace engine::cloud::local {
namespace {

// What the operators keep here: the names of the channels, and the message that each begins with.
constexpr const char *channelNames = "CHAT/CHANNELS", *greeting = "CHAT/GREETING";

// A channel named "en" has the id "channel-en" and lives at CHAT/channel-en. The prefix also keeps
// it apart from the operators' two entries beside it.
const std::string channelPrefix = "channel-";
std::string pathOf(const std::string& channel) { return "CHAT/" + channel; }
std::string keptName(const std::string& member) { return "chat member " + member; }

// Always in UTC: 1500 milliseconds give 1970-01-01T00:00:01.500Z.
std::string isoText(std::int64_t milliseconds) {
  std::time_t seconds = std::time_t(milliseconds / 1000);
  std::tm parts{};
  gmtime_r(&seconds, &parts);
  return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}.{:03}Z", parts.tm_year + 1900, parts.tm_mon + 1,
                     parts.tm_mday, parts.tm_hour, parts.tm_min, parts.tm_sec, milliseconds % 1000);
}

// Numbers rise within one channel only, which is why messageOf puts the channel in front:
// "channel-en/7".
std::int64_t numberOf(const Value& stored) { return stored.map()["id"].integer(); }

// The stored form of a line. Its keys have to match those that messageOf and numberOf read.
Value entry(std::int64_t number, std::string at, const ChatMember& sender, std::string text) {
  return Map{{"id", number},
             {"at", std::move(at)},
             {"sender", sender.id},
             {"name", sender.nickname},
             {"profile", sender.profile},
             {"text", std::move(text)}};
}

ChatMessage messageOf(const std::string& channel, const Value& stored) {
  const Map& fields = stored.map();
  return {fmt::format("{}/{}", channel, numberOf(stored)),
          channel,
          fields["at"].text(),
          {fields["sender"].text(), fields["name"].text(), fields["profile"].text()},
          fields["text"].text()};
}

/// Oldest first. A channel that nobody has looked into before begins now; that of a group has begun on its server.
List contentOf(Records& records, const std::string& channel, const std::string& now) {
  // May write the greeting further down, so on this disk it has to run in a call and not in a
  // look.
  if (auto json = records.live(pathOf(channel))) return fromJson(*json).list();
  if (!records.player().empty()) return {};
  List content;
  if (auto first = records.live(greeting)) {
    Value said = fromJson(*first);
    const Map& fields = said.map();
    const Value* texts = fields.find("texts");  // of channels that speak another language
    // With texts {"de":"Hallo"} and text "Hello", channel-de begins with Hallo and channel-en with
    // Hello. The id has to carry the prefix, as it is cut off by length.
    const Value* own = texts ? texts->map().find(std::string_view(channel).substr(channelPrefix.size())) : nullptr;
    content.push_back(entry(1, now, {fields["sender"].text(), fields["name"].text(), fields["profile"].text()},
                            (own ? *own : fields["text"]).text()));
    // Stored at once, so that the greeting keeps its time and number 1. Without a greeting nothing
    // is written and the channel still has no value.
    records.setLive(pathOf(channel), toJson(content));
  }
  return content;
}

/// Everybody gets the whole channel anew with each line, so an endless one would hold up all games again and again.
void cut(std::string& text) {
  constexpr std::size_t longest = 4000;  // bytes
  if (text.size() <= longest) return;
  // This is the first byte to be dropped. If it continues a UTF-8 sign, the end moves back to
  // where that sign starts: a sign of three bytes at 3999 goes altogether, and 3999 bytes remain.
  std::size_t end = longest;
  while (end > 0 && (text[end] & 0xC0) == 0x80) end--;  // inside of a sign
  text.resize(end);
}

void add(Records& records, const std::string& channel, ChatMember sender, std::string text, const std::string& now) {
  for (std::string* one : {&text, &sender.nickname, &sender.profile}) cut(*one);
  List content = contentOf(records, channel, now);
  // Counts on from the last line and not from the size, so numbers are not used again after old
  // lines are dropped. With 1 to 100 stored, the next is 101, and 2 to 101 remain.
  content.push_back(entry(content.empty() ? 1 : numberOf(content.back()) + 1, now, sender, std::move(text)));
  if (content.size() > LocalChat::kept) content.erase(content.begin(), content.end() - LocalChat::kept);
  records.setLive(pathOf(channel), toJson(content));
}

std::vector<ChatChannel> channelsOf(Records& records) {
  std::vector<ChatChannel> all;
  Value names = fromJson(records.live(channelNames).value_or("[]"));
  for (const Value& name : names.list()) all.push_back({channelPrefix + name.text(), name.text()});
  return all;
}

/// What a member of a group says, on its server. Whoever he says he is, he has signed in as somebody.
constexpr int chatPort = 0;
const ServerCommand say({chatPort}, "Say", [](Records& records, const ServerRequest& request) -> std::string {
  Value said = fromJson(request.body);
  auto channels = channelsOf(records);
  auto channel = std::ranges::find(channels, said["channel"].text(), &ChatChannel::id);
  // Checked before anything is written, so nobody can open a channel by naming one that the
  // operators do not list.
  if (channel == channels.end()) throw Error("there is no such channel");
  const std::string now = isoText(request.time * 1000);
  // The id comes from the request's sign-in and not from the body. Request time is in seconds, and
  // was turned into milliseconds above.
  ChatMessage line{{}, channel->id, now, {request.player, {}, {}}, said["text"].text()};
  // May replace the sender's name or throw. It stands before add, so a refused line leaves no
  // trace.
  if (LocalChat::introduce) LocalChat::introduce(records, channel->name, line);
  add(records, channel->id, line.sender, line.text, now);
  return "{}";
});

// Somebody who has kept nothing yet gets his id with an empty nickname and profile.
ChatMember memberOf(Records& records, const std::string& id) {
  Value kept = records.kept(keptName(id)).value_or(Map());
  return {id, kept.map()["nickname"].text(), kept.map()["profile"].text()};
}

}  // namespace

// Held by shared_ptr: the coroutines own a share while they wait, whereas posted work and watches
// hold it weakly.
struct LocalChat::State {
  World& world;
  std::shared_ptr<Store> store;
  bool initialised = false;
  Callbacks callbacks;
  std::string member;  // empty: the socket is down
  std::map<std::string, Subscription> subscribed;
  // A missing entry differs from 0: missing means that the first content counts as known, 0 that
  // everything is new.
  std::map<std::string, std::int64_t> heard;  // the newest message of a channel that the game knows

  std::string now() const { return isoText(world.device().clockMilliseconds()); }

  static Task<ChatMember> connect(std::shared_ptr<State> self, std::string id) {
    ChatMember member =
        co_await self->store->look(self->world.queue(), [id](Records& records) { return memberOf(records, id); });
    // Set only after the store has answered, so until then the chat counts as down and ignores
    // subscribe and send.
    self->member = id;
    // In a later frame, when whoever logged in knows that he is.
    self->world.queue().post([weak = std::weak_ptr(self)] {
      auto alive = weak.lock();
      if (!alive || alive->member.empty()) return;
      // Copied before the call, so that the game may set other callbacks from inside of it. A
      // disconnect in the meantime has emptied member, and then nothing is told.
      if (auto call = alive->callbacks.connected) call("local");
    });
    co_return member;
  }

  static Task<std::vector<ChatMessage>> messages(std::shared_ptr<State> self, std::string channel, int offset,
                                                 int limit) {
    auto read = [channel, now = self->now()](Records& records) { return contentOf(records, channel, now); };
    // On this disk the reading may have to begin the channel, which is a change; in a group it
    // only reads.
    List content = co_await (self->store->isJoined() ? self->store->look(self->world.queue(), read)
                                                     : self->store->call(self->world.queue(), read));
    // Its watch may learn of them only now: a message that was read here does not come again.
    auto& heard = self->heard[channel];
    // The entry is fetched after the wait, since a disconnect meanwhile may have cleared the map.
    // It never goes back, even if the watch has heard more by now.
    if (!content.empty()) heard = std::max(heard, numberOf(content.back()));
    std::vector<ChatMessage> found;
    for (auto one = content.rbegin(); one != content.rend() && int(found.size()) < limit; ++one)
      if (offset-- <= 0) found.push_back(messageOf(channel, *one));
    co_return found;
  }

  /// The server knows who it is.
  static Task<> say(std::shared_ptr<State> self, std::string channel, std::string text) {
    cut(text);
    co_await self->store->ask(self->world.queue(), chatPort, "CHAT/Say",
                              toJson(Map{{"channel", channel}, {"text", text}}));
  }

  /// A watch begins with what is there already, and tells the whole channel each time.
  void changed(const std::string& channel, const std::string& json) {
    if (json.empty()) {  // nobody has written yet: whatever comes is new
      heard.try_emplace(channel, 0);
      return;
    }
    Value content = fromJson(json);
    auto known = heard.find(channel);
    // The first content that a watch brings is taken as known, and none of it is reported.
    if (known == heard.end()) {
      heard[channel] = content.list().empty() ? 0 : numberOf(content.list().back());
      return;
    }
    std::vector<ChatMessage> fresh;
    for (const Value& one : content.list())
      if (numberOf(one) > known->second) {
        known->second = numberOf(one);
        fresh.push_back(messageOf(channel, one));
      }
    for (auto& message : fresh)
      if (auto call = callbacks.received) call(std::move(message));
  }

  // Changes one field of the member's record and leaves the other. `field` is held as a bare
  // pointer until the work runs, so it should be a literal.
  Task<ChatMember> change(std::string id, const char* field, std::string text) {
    return store->call(world.queue(), [=](Records& records) {
      Value kept = records.kept(keptName(id)).value_or(Map());
      kept.toMap().set(field, text);
      records.keep(keptName(id), kept);
      return memberOf(records, id);
    });
  }
};

// The values go by position, in the order in which State declares its fields.
LocalChat::LocalChat(World& world, std::shared_ptr<Store> store)
    : state_(new State{world, std::move(store), false, {}, {}, {}, {}}) {}

bool LocalChat::initialised() const { return state_->initialised; }
void LocalChat::initialise(std::string) { state_->initialised = true; }
void LocalChat::listen(Callbacks callbacks) { state_->callbacks = std::move(callbacks); }

Task<ChatMember> LocalChat::connect(std::string memberId) { return State::connect(state_, std::move(memberId)); }

void LocalChat::disconnect() {
  // Emptying member first also stops a "connected" that is still waiting in the queue. Only a chat
  // that was up reports that it has closed.
  bool wasUp = !std::exchange(state_->member, "").empty();
  state_->subscribed.clear();
  state_->heard.clear();
  if (!wasUp) return;
  state_->world.queue().post([weak = std::weak_ptr(state_)] {
    auto alive = weak.lock();
    if (!alive) return;
    if (auto call = alive->callbacks.disconnected) call("closed");
  });
}

Task<std::vector<ChatChannel>> LocalChat::channels(int offset, int limit) {
  return state_->store->look(state_->world.queue(), [=](Records& records) {
    auto all = channelsOf(records);
    // Both ends are clamped, so odd numbers give a shorter list and no error: with 3 channels,
    // offset 5 gives none, and offset 2 with limit 10 gives the last one.
    auto from = all.begin() + std::clamp(offset, 0, int(all.size()));
    return std::vector<ChatChannel>(from, from + std::clamp(limit, 0, int(all.end() - from)));
  });
}

Task<std::vector<ChatMessage>> LocalChat::messages(std::string channelId, int offset, int limit) {
  return State::messages(state_, std::move(channelId), offset, limit);
}

void LocalChat::subscribe(std::string channelId) {
  if (state_->member.empty() || state_->subscribed.contains(channelId)) return;
  // State owns the subscription and the subscription owns this listener, so a strong pointer here
  // would keep them all alive for good.
  auto listener = [weak = std::weak_ptr(state_), channelId](LiveChange change) {
    if (auto alive = weak.lock(); alive && !change.error) alive->changed(channelId, change.json);
  };
  state_->subscribed[channelId] = state_->store->watchLive(state_->world.queue(), pathOf(channelId), listener);
}

void LocalChat::unsubscribe(std::string channelId) { state_->subscribed.erase(channelId); }

void LocalChat::send(std::string channelId, std::string text) {
  if (state_->member.empty()) return;
  if (state_->store->isJoined()) return State::say(state_, std::move(channelId), std::move(text)).forget();
  // Sender and time are those of the moment of sending, even if the chat is disconnected before
  // the store gets to it.
  state_->store
      ->call(state_->world.queue(),
             [=, member = state_->member, now = state_->now()](Records& records) {
               // Nickname and profile are looked up now and stored with the line, so a later
               // change does not alter old lines.
               add(records, channelId, memberOf(records, member), text, now);
             })
      .forget();
}

Task<ChatMember> LocalChat::setNickname(std::string memberId, std::string nickname) {
  return state_->change(std::move(memberId), "nickname", std::move(nickname));
}
Task<ChatMember> LocalChat::setProfile(std::string memberId, std::string profile) {
  return state_->change(std::move(memberId), "profile", std::move(profile));
}

// Called for what contentOf writes on the way; the lists themselves are not needed. `now` is in
// seconds.
void LocalChat::openChannels(Records& records, std::int64_t now) {
  for (auto& channel : channelsOf(records)) contentOf(records, channel.id, isoText(now * 1000));
}

// Takes the bare name and adds the prefix itself, unlike send, which takes an id. The sender is
// stored as given, and no connection is needed.
Task<> LocalChat::write(std::string channelName, ChatMember sender, std::string text) {
  return state_->store->call(state_->world.queue(), [=, now = state_->now()](Records& records) {
    add(records, channelPrefix + channelName, sender, text, now);
  });
}

}  // namespace engine::cloud::local
