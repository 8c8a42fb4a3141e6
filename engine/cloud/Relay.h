/*
 * Packs calls to a back end into closures and gives them to the passage with a name and a path, so
 * that the passage decides when, and whether, each one runs. Relay owns one forwarder for each
 * service but Http, and all of them share one passage. A forwarder looks up the real service only
 * when its closure runs. Some calls go straight to the inner back end and are not seen by the
 * passage: plain questions, the chat's set-up and ending calls, and everything of Http.
 * Patience.cpp builds on this to give up calls that stay without an answer.
 */
#pragma once
// A back end that hands every call on to another one, through one place. That place is the passage P, which both hold:
//
//   Backend& inner() const;
//   template <class T, class Go> Task<T> pass(const char* call, std::string path, Go go);        // `go()` is the call
//   template <class Go> void tell(const char* call, std::string path, Go go);                    // one without an
//   answer template <class Go> Subscription watch(const char* call, std::string path, Go go);
//
// A call is named by its service and its operation. For a call without a path the path is what it names: the topic, the
// event, the address.
#include "engine/cloud/Ads.h"
#include "engine/cloud/Auth.h"
#include "engine/cloud/Chat.h"
#include "engine/cloud/Cloud.h"
#include "engine/cloud/Documents.h"
#include "engine/cloud/Files.h"
#include "engine/cloud/Http.h"
#include "engine/cloud/Live.h"
#include "engine/cloud/Notes.h"
#include "engine/cloud/Push.h"
#include "engine/cloud/ServerTime.h"
#include "engine/cloud/Stats.h"

namespace engine::cloud {

// The pattern of all forwarders: a method names the call, copies its arguments into a closure and
// returns what the passage returns. The closure also holds `this`, so a passage that keeps it for
// later must not run it once the Relay is gone.
template <class P>
struct RelayedAuth : Auth {
  std::shared_ptr<P> at;
  explicit RelayedAuth(std::shared_ptr<P> p) : at(std::move(p)) {}
  Auth& inner() const { return at->inner().auth(); }
  Task<std::string> prepare() override {
    // The result type is spelled out because it cannot be deduced from the closure. The word
    // template is needed because the type of at depends on P.
    return at->template pass<std::string>("auth.prepare", "", [this] { return inner().prepare(); });
  }
  // Answered on the spot from the inner back end, since a question without a Task has no way to
  // wait or to fail.
  std::optional<User> user() const override { return inner().user(); }
  Task<User> signIn(Credential credential) override {
    // Only the provider serves as the path; the rest of the credential is not shown to the
    // passage.
    return at->template pass<User>("auth.signIn", credential.provider,
                                   [=, this] { return inner().signIn(credential); });
  }
  Task<User> link(Credential credential) override {
    return at->template pass<User>("auth.link", credential.provider, [=, this] { return inner().link(credential); });
  }
  void signOut() override {
    at->tell("auth.signOut", "", [this] { inner().signOut(); });
  }
  // Goes around the passage, so the listener hears of changes even while the passage keeps other
  // calls back.
  Subscription onChange(std::function<void()> listener) override { return inner().onChange(std::move(listener)); }
  Task<Credential> login(std::string name, std::string digest) override {
    // login("a") has the path "a", login("a", "b") has "a b". Patience.cpp compares the name
    // "auth.login" letter for letter to let a login take its time, so the two must change
    // together.
    return at->template pass<Credential>("auth.login", digest.empty() ? name : name + " " + digest,
                                         [=, this] { return inner().login(name, digest); });
  }
};

// Here the path is that of the document or collection, which lets a passage pick out calls by
// where they read or write.
template <class P>
struct RelayedDocuments : Documents {
  std::shared_ptr<P> at;
  explicit RelayedDocuments(std::shared_ptr<P> p) : at(std::move(p)) {}
  Documents& inner() const { return at->inner().documents(); }
  Task<std::optional<Map>> get(std::string path) override {
    // The closure keeps its own copy of the path and hands on a further copy each time, so it can
    // run long after the caller has returned, and more than once.
    return at->template pass<std::optional<Map>>("documents.get", path, [=, this] { return inner().get(path); });
  }
  Task<std::vector<Document>> find(std::string collection, Query query) override {
    // The query is not part of the path: two different searches of one collection look alike to
    // the passage.
    return at->template pass<std::vector<Document>>("documents.find", collection,
                                                    [=, this] { return inner().find(collection, query); });
  }
  Task<> set(std::string path, Map fields) override {
    // Task<> is a task without a value, so the type given to pass is void.
    return at->template pass<void>("documents.set", path, [=, this] { return inner().set(path, fields); });
  }
  Task<> merge(std::string path, Map fields) override {
    return at->template pass<void>("documents.merge", path, [=, this] { return inner().merge(path, fields); });
  }
  Task<> update(std::string path, Map fields) override {
    return at->template pass<void>("documents.update", path, [=, this] { return inner().update(path, fields); });
  }
  Task<> remove(std::string path) override {
    return at->template pass<void>("documents.remove", path, [=, this] { return inner().remove(path); });
  }
  Task<Value> transact(std::string path, Work work) override {
    // The passage sees one call for the whole transaction, not the reads and writes that the work
    // does within it.
    return at->template pass<Value>("documents.transact", path, [=, this] { return inner().transact(path, work); });
  }
  Subscription watch(std::string path, std::function<void(std::vector<Document>)> listener) override {
    // The passage stands only at the start of a watch. The listener goes to the inner service as
    // it is, so later changes do not come through here.
    return at->watch("documents.watch", path, [=, this] { return inner().watch(path, listener); });
  }
};

// Shares the operation names get, set, merge and watch with the documents; only the part before
// the dot tells them apart. A rule for "*.set" therefore meets both services.
template <class P>
struct RelayedLive : Live {
  std::shared_ptr<P> at;
  explicit RelayedLive(std::shared_ptr<P> p) : at(std::move(p)) {}
  Live& inner() const { return at->inner().live(); }
  Task<std::optional<std::string>> get(std::string path) override {
    return at->template pass<std::optional<std::string>>("live.get", path, [=, this] { return inner().get(path); });
  }
  Task<> set(std::string path, Value value) override {
    return at->template pass<void>("live.set", path, [=, this] { return inner().set(path, value); });
  }
  Task<> merge(std::string path, Map members) override {
    return at->template pass<void>("live.merge", path, [=, this] { return inner().merge(path, members); });
  }
  Subscription watch(std::string path, std::function<void(LiveChange)> listener) override {
    // The service's own values come this way too: a watch of Live::connected has the path
    // ".info/connected".
    return at->watch("live.watch", path, [=, this] { return inner().watch(path, listener); });
  }
};

template <class P>
struct RelayedFiles : Files {
  std::shared_ptr<P> at;
  explicit RelayedFiles(std::shared_ptr<P> p) : at(std::move(p)) {}
  Files& inner() const { return at->inner().files(); }
  Task<std::string> address(std::string name, std::string storage) override {
    // The storage is left out of the path, so one name in two roots looks the same to the passage.
    return at->template pass<std::string>("files.address", name, [=, this] { return inner().address(name, storage); });
  }
  Task<std::string> read(std::string address, std::optional<std::chrono::milliseconds> timeout) override {
    // The time limit is handed on to the inner service; a limit that the passage sets runs beside
    // it.
    return at->template pass<std::string>("files.read", address, [=, this] { return inner().read(address, timeout); });
  }
};

// Joining and leaving have the topic as their path. The other three calls concern the whole device
// and have an empty one.
template <class P>
struct RelayedPush : Push {
  std::shared_ptr<P> at;
  explicit RelayedPush(std::shared_ptr<P> p) : at(std::move(p)) {}
  Push& inner() const { return at->inner().push(); }
  Task<bool> permission() override {
    return at->template pass<bool>("push.permission", "", [this] { return inner().permission(); });
  }
  Task<std::string> token() override {
    return at->template pass<std::string>("push.token", "", [this] { return inner().token(); });
  }
  Task<> deleteToken() override {
    return at->template pass<void>("push.deleteToken", "", [this] { return inner().deleteToken(); });
  }
  Task<> join(std::string topic) override {
    return at->template pass<void>("push.join", topic, [=, this] { return inner().join(topic); });
  }
  Task<> leave(std::string topic) override {
    return at->template pass<void>("push.leave", topic, [=, this] { return inner().leave(topic); });
  }
};

template <class P>
struct RelayedStats : Stats {
  std::shared_ptr<P> at;
  explicit RelayedStats(std::shared_ptr<P> p) : at(std::move(p)) {}
  void log(std::string event, std::optional<Parameter> parameter) override {
    // There is no answer to wait for, so this goes through tell. The passage learns the event but
    // not its parameter.
    at->tell("stats.log", event, [=, this] { at->inner().stats().log(event, parameter); });
  }
};

// All three calls go through tell. A passage that puts off some of them changes their order: a
// schedule held back past a cancelAll is set after it and stays.
template <class P>
struct RelayedNotes : Notes {
  std::shared_ptr<P> at;
  explicit RelayedNotes(std::shared_ptr<P> p) : at(std::move(p)) {}
  Notes& inner() const { return at->inner().notes(); }
  void channel(Channel channel) override {
    at->tell("notes.channel", channel.id, [=, this] { inner().channel(channel); });
  }
  void schedule(Note note) override {
    // The path is the id of the note's channel, the same one that notes.channel has, so one
    // pattern covers a channel and its notes.
    at->tell("notes.schedule", note.channel, [=, this] { inner().schedule(note); });
  }
  void cancelAll() override {
    at->tell("notes.cancelAll", "", [this] { inner().cancelAll(); });
  }
};

// Loading and showing have the ad unit as their path, preparing has none.
template <class P>
struct RelayedAds : Ads {
  std::shared_ptr<P> at;
  explicit RelayedAds(std::shared_ptr<P> p) : at(std::move(p)) {}
  Task<> prepare() override {
    return at->template pass<void>("ads.prepare", "", [this] { return at->inner().ads().prepare(); });
  }
  Task<> load(std::string unit) override {
    return at->template pass<void>("ads.load", unit, [=, this] { return at->inner().ads().load(unit); });
  }
  Task<std::optional<Earned>> show(std::string unit) override {
    // Patience.cpp knows this name as well and sets no limit for it, because the task lasts as
    // long as the ad stands open.
    return at->template pass<std::optional<Earned>>("ads.show", unit,
                                                    [=, this] { return at->inner().ads().show(unit); });
  }
};

// Calls with a Task, and also subscribe and send, go through the passage. The others act at once,
// so an unsubscribe or a disconnect can overtake a subscribe that the passage holds back.
template <class P>
struct RelayedChat : Chat {
  std::shared_ptr<P> at;
  explicit RelayedChat(std::shared_ptr<P> p) : at(std::move(p)) {}
  Chat& inner() const { return at->inner().chat(); }
  bool initialised() const override { return inner().initialised(); }
  void initialise(std::string project) override { inner().initialise(std::move(project)); }
  // The callbacks are given straight to the inner chat, so what it reports does not come through
  // the passage.
  void listen(Callbacks callbacks) override { inner().listen(std::move(callbacks)); }
  Task<ChatMember> connect(std::string memberId) override {
    return at->template pass<ChatMember>("chat.connect", memberId, [=, this] { return inner().connect(memberId); });
  }
  void disconnect() override { inner().disconnect(); }
  Task<std::vector<ChatChannel>> channels(int offset, int limit) override {
    // Offset and limit stay hidden from the passage; with an empty path, every page looks the same
    // to it.
    return at->template pass<std::vector<ChatChannel>>("chat.channels", "",
                                                       [=, this] { return inner().channels(offset, limit); });
  }
  Task<std::vector<ChatMessage>> messages(std::string channelId, int offset, int limit) override {
    return at->template pass<std::vector<ChatMessage>>(
        "chat.messages", channelId, [=, this] { return inner().messages(channelId, offset, limit); });
  }
  void subscribe(std::string channelId) override {
    at->tell("chat.subscribe", channelId, [=, this] { inner().subscribe(channelId); });
  }
  void unsubscribe(std::string channelId) override { inner().unsubscribe(std::move(channelId)); }
  void send(std::string channelId, std::string text) override {
    // Returns nothing, so a caller cannot tell from here whether the passage let the text through.
    at->tell("chat.send", channelId, [=, this] { inner().send(channelId, text); });
  }
  Task<ChatMember> setNickname(std::string memberId, std::string nickname) override {
    return at->template pass<ChatMember>("chat.setNickname", memberId,
                                         [=, this] { return inner().setNickname(memberId, nickname); });
  }
  Task<ChatMember> setProfile(std::string memberId, std::string profile) override {
    return at->template pass<ChatMember>("chat.setProfile", memberId,
                                         [=, this] { return inner().setProfile(memberId, profile); });
  }
};

// The name of the call follows the back end's method serverTime, not the name of this class.
template <class P>
struct RelayedTime : ServerTime {
  std::shared_ptr<P> at;
  explicit RelayedTime(std::shared_ptr<P> p) : at(std::move(p)) {}
  Task<std::string> date() override {
    return at->template pass<std::string>("serverTime.date", "", [this] { return at->inner().serverTime().date(); });
  }
};

// A complete Backend made of the forwarders. What wraps a back end needs only a passage with the
// four members named at the top.
template <class P>
class Relay : public Backend {
 public:
  // Each forwarder gets its own share of the same passage, so state kept there, such as a list of
  // waiting calls, spans all services.
  explicit Relay(std::shared_ptr<P> p)
      : at(p),
        auth_(p),
        documents_(p),
        live_(p),
        files_(p),
        push_(p),
        stats_(p),
        notes_(p),
        time_(p),
        ads_(p),
        chat_(p) {}

  // The references given out point into this object and are good only while the Relay lives.
  Auth& auth() override { return auth_; }
  Documents& documents() override { return documents_; }
  Live& live() override { return live_; }
  Files& files() override { return files_; }
  Push& push() override { return push_; }
  Stats& stats() override { return stats_; }
  Notes& notes() override { return notes_; }
  // The inner client itself, without a forwarder: posts are not named, held or timed by the
  // passage. Their answers come on another thread, which the passage thus need not expect.
  Http& http() override { return at->inner().http(); }
  ServerTime& serverTime() override { return time_; }
  Ads& ads() override { return ads_; }
  Chat& chat() override { return chat_; }
  // Asked anew each time, so the answer follows the inner back end and nothing is remembered here.
  bool reachable() const override { return at->inner().reachable(); }
  bool writable() const override { return at->inner().writable(); }

 protected:
  // Protected, so that a class built on Relay can reach the passage too.
  std::shared_ptr<P> at;

 private:
  RelayedAuth<P> auth_;
  RelayedDocuments<P> documents_;
  RelayedLive<P> live_;
  RelayedFiles<P> files_;
  RelayedPush<P> push_;
  RelayedStats<P> stats_;
  RelayedNotes<P> notes_;
  RelayedTime<P> time_;
  RelayedAds<P> ads_;
  RelayedChat<P> chat_;
};

}  // namespace engine::cloud
