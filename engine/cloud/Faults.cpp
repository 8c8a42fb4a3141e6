/*
 * Stands in front of another back end and makes its calls fail, wait or vanish as rules demand. A
 * call is noted in the shared State, which finds the rule for it; then it goes on to the real
 * service, is answered here, or joins a waiting list that the world's time step works off. Live,
 * Http and Chat have wrappers of their own, because they deliver through callbacks and the first
 * and last must also act out a cut connection; the other services come from Relay.
 */
#include "engine/cloud/Faults.h"

#include "engine/cloud/Errors.h"
#include "engine/cloud/HttpClient.h"
#include "engine/cloud/Relay.h"
#include "engine/frame/World.h"

namespace engine::cloud {
namespace {

// Matches with any number of stars by trying the rest of the pattern at each remaining position.
// "documents.*" against "documents.get" leaves an empty rest, which fits only once "get" is used
// up. A star may stand for nothing, so the empty text is tried too before giving up.
bool fits(std::string_view pattern, std::string_view text) {
  size_t star = pattern.find('*');
  if (star == pattern.npos) return pattern == text;
  if (!text.starts_with(pattern.substr(0, star))) return false;
  text.remove_prefix(star);
  pattern.remove_prefix(star + 1);
  for (;; text.remove_prefix(1)) {
    if (fits(pattern, text)) return true;
    if (text.empty()) return false;
  }
}

// Hands the outcome of one task to the source of another, errors included, so that whoever awaits
// the second sees no difference. Both are taken by value because they must live in the coroutine
// until the answer comes.
template <class T>
Task<> forward(Task<T> from, TaskSource<T> to) {
  try {
    if constexpr (std::is_void_v<T>) {
      co_await from;
      to.finish();
    } else {
      to.finish(co_await std::move(from));
    }
  } catch (...) {
    to.fail(std::current_exception());
  }
}

}  // namespace

// What the wrappers share. The world's time step, the subscriptions to the connection and the
// callbacks given to the inner chat refer to it weakly and do nothing once it is gone.
struct Faults::State {
  struct Counted {
    Rule rule;
    int calls = 0;
  };
  struct Waiting {
    double due;  // held: for ever
    std::function<void()> start;
  };

  World& world;
  std::shared_ptr<Backend> behind;
  std::vector<Counted> rules;
  std::vector<Call> calls;
  std::vector<Waiting> waiting;
  std::vector<std::shared_ptr<void>> dropped;  // ends of tasks: letting go of one would answer it
  // Shared, so that a listener can end its own subscription while it is being called.
  std::map<int, std::shared_ptr<std::function<void(LiveChange)>>> connection;
  int lastListener = 0;
  bool connected = true;
  Chat::Callbacks chat;
  bool chatOpen = false;  // its socket, as far as the chat itself knows
  std::set<std::string> chatChannels;

  // Returns the first rule that fits, yet walks through all of them, so that each fitting rule
  // counts the call even if another wins. With nth 3 a rule lets two calls pass, takes the third
  // and ignores the fourth; 0 takes every one. The pointer leads into `rules` and is good only
  // until they change.
  const Rule* note(std::string call, std::string path) {
    const Rule* found = nullptr;
    for (auto& [rule, count] : rules)
      if (fits(rule.call, call) && fits(rule.path, path) && (++count == rule.nth || !rule.nth) && !found) found = &rule;
    calls.push_back({std::move(call), std::move(path)});
    return found;
  }
  void later(const Rule& rule, std::function<void()> start) {
    // Time never reaches infinity, so a held call starts only through release(), which passes
    // infinity itself.
    double due = rule.fault == Fault::hold ? std::numeric_limits<double>::infinity() : world.time().real + rule.seconds;
    waiting.push_back({due, std::move(start)});
  }
  void startDue(double now) {
    // Calls that are due keep the order in which they were made, whatever their due times. They
    // leave the list before any is started, since a start may add to `waiting` and would
    // invalidate the iterators.
    auto first = std::stable_partition(waiting.begin(), waiting.end(), [&](auto& one) { return one.due > now; });
    std::vector<Waiting> due(std::make_move_iterator(first), std::make_move_iterator(waiting.end()));
    waiting.erase(first, waiting.end());
    for (auto& one : due) one.start();
  }

  Backend& inner() const { return *behind; }
  // For calls that answer. With a rule the caller gets a task of its own; after fail, cancel or
  // drop the real service is never asked, so a write does not happen either.
  template <class T, class Go>
  Task<T> pass(const char* call, std::string path, Go go) {
    const Rule* rule = note(call, path);
    if (!rule) return go();
    TaskSource<T> source(world.queue());
    Task<T> task = source.task();
    std::string failed;
    switch (rule->fault) {
      case Fault::fail:
        failed = rule->message.value_or(fmt::format("{} of {} was made to fail", call, path));
        if (rule->code)
          source.fail(ChatError(rule->code, failed));
        else
          source.fail(Unavailable(failed));
        break;
      case Fault::cancel:
        source.fail(Cancelled(std::string(call) + " was cancelled"));
        break;
      case Fault::drop:
        dropped.push_back(std::make_shared<TaskSource<T>>(std::move(source)));
        break;
      default:
        // The real call is made only when it is due, and its answer is then passed to the task
        // that the caller has held since the beginning.
        later(*rule, [go = std::move(go), source] { forward(go(), source).forget(); });
    }
    return task;
  }
  // For calls without an answer: fail, cancel and drop all just leave the call out, as there is
  // nobody to tell.
  template <class Go>
  void tell(const char* call, std::string path, Go go) {
    const Rule* rule = note(call, std::move(path));
    if (!rule) return go();
    if (rule->fault == Fault::delay || rule->fault == Fault::hold) later(*rule, std::move(go));
  }
  Subscription watch(const char* call, std::string path, std::function<Subscription()> go,
                     std::function<void()> failed = {}) {
    const Rule* rule = note(call, std::move(path));
    if (!rule) return go();
    if (rule->fault == Fault::fail && failed) world.queue().post(failed);
    // Holds an empty subscription from the start as a sign that the caller still wants one. Ending
    // the returned subscription resets it, and a delayed start that finds it reset attaches
    // nothing.
    auto attached = std::make_shared<std::optional<Subscription>>(std::in_place);
    if (rule->fault == Fault::delay || rule->fault == Fault::hold)
      later(*rule, [attached, go = std::move(go)] {
        if (*attached) *attached = go();
      });
    return Subscription([attached] { attached->reset(); });
  }
};

namespace {

using State = std::shared_ptr<Faults::State>;

/// Answers by itself whether there is a connection.
struct FaultyLive : RelayedLive<Faults::State> {
  using RelayedLive::RelayedLive;
  const State& state = at;
  Task<std::optional<std::string>> get(std::string path) override {
    if (path != connected) return RelayedLive::get(path);
    using Text = std::optional<std::string>;
    // The answer comes from the flag and the inner cloud is not asked, but rules for "live.get"
    // still apply to it.
    return state->pass<Text>("live.get", path, [=, this] {
      TaskSource<Text> source(state->world.queue());
      Task<Text> task = source.task();
      source.finish(state->connected ? "true" : "false");
      return task;
    });
  }
  Subscription watch(std::string path, std::function<void(LiveChange)> listener) override {
    auto go = [=, this] {
      if (path != connected) return inner().watch(path, listener);
      int id = ++state->lastListener;
      state->connection[id] = std::make_shared<std::function<void(LiveChange)>>(listener);
      // Gives the new listener the present state first, through the queue and so not inside this
      // call.
      tell(state, id);
      return Subscription([weak = std::weak_ptr(state), id] {
        if (auto alive = weak.lock()) alive->connection.erase(id);
      });
    };
    return state->watch("live.watch", path, go,
                        [listener] { listener({"", LiveChange::networkError, "the watch was made to fail"}); });
  }
  static void tell(const State& state, int id) {
    // The text is fixed when posted, so a cut and a mend in quick succession deliver both "false"
    // and "true". The listener is looked up only on delivery, as it may have unsubscribed
    // meanwhile.
    state->world.queue().post([state, id, json = std::string(state->connected ? "true" : "false")] {
      auto found = state->connection.find(id);
      if (found == state->connection.end()) return;
      auto call = found->second;
      (*call)({json, 0, ""});
    });
  }
};

/// Its socket is down while the connection is cut, and comes up again by itself.
struct FaultyChat : RelayedChat<Faults::State> {
  using RelayedChat::RelayedChat;
  using Weak = std::weak_ptr<Faults::State>;

  void listen(Callbacks callbacks) override {
    at->chat = std::move(callbacks);
    inner().listen({[weak = Weak(at)](std::string data) {
                      if (auto state = weak.lock()) {
                        // Noted even while the connection is cut, when the game hears nothing;
                        // `changed` uses it to report the socket once the connection is mended.
                        state->chatOpen = true;
                        connected(*state, std::move(data));
                      }
                    },
                    [weak = Weak(at)](std::string reason) {
                      auto state = weak.lock();
                      // The flag is cleared in any case, but the game is told only if the socket
                      // was open and the connection is not cut: a cut has its own message.
                      if (!state || !std::exchange(state->chatOpen, false) || !state->connected) return;
                      if (auto call = state->chat.disconnected) call(std::move(reason));
                    },
                    at->chat.failed,
                    [weak = Weak(at)](ChatMessage message) {
                      auto state = weak.lock();
                      if (!state || !state->connected) return;
                      if (auto call = state->chat.received) call(std::move(message));
                    }});
  }
  void subscribe(std::string channelId) override {
    if (!at->connected) return;
    at->chatChannels.insert(channelId);
    RelayedChat::subscribe(std::move(channelId));
  }
  void send(std::string channelId, std::string text) override {
    if (at->connected) RelayedChat::send(std::move(channelId), std::move(text));
  }

  static void connected(Faults::State& state, std::string data) {
    if (!state.connected) return;
    if (auto call = state.chat.connected) call(std::move(data));
  }
  /// The connection was cut or mended.
  static void changed(const State& state) {
    if (!state->chatOpen) return;
    // The set is emptied as well, so after a mend the game has to subscribe to its channels again,
    // as after any lost socket.
    if (!state->connected)
      for (auto& channel : std::exchange(state->chatChannels, {})) state->inner().chat().unsubscribe(channel);
    state->world.queue().post([weak = Weak(state), up = state->connected] {
      auto alive = weak.lock();
      // Skips news that is out of date: when a cut is mended before the queue runs, "cut" is left
      // out and only "mended" arrives.
      if (!alive || !alive->chatOpen || alive->connected != up) return;
      if (up) return connected(*alive, "mended");
      if (auto call = alive->chat.disconnected) call("cut");
    });
  }
};

struct FaultyHttp : Http {
  State state;
  explicit FaultyHttp(State s) : state(std::move(s)) {}
  void post(std::string url, std::string body, Done done) override {
    const Faults::Rule* rule = state->note("http.post", url);
    if (!rule) return state->inner().http().post(std::move(url), std::move(body), std::move(done));
    // `done` is called on a thread other than the main one. The join keeps the captured reference
    // valid until that thread has finished.
    if (rule->fault == Fault::fail)
      state->world.queue().post(
          [done] { std::thread([&] { cloud::tell(done, false, "the request was made to fail"); }).join(); });
    else if (rule->fault != Fault::drop)
      state->later(*rule, [=, this] { state->inner().http().post(url, body, done); });
  }
};

}  // namespace

struct Faults::Services : Relay<State> {
  FaultyLive live_;
  FaultyHttp http_;
  FaultyChat chat_;
  explicit Services(const std::shared_ptr<State>& s) : Relay(s), live_(s), http_(s), chat_(s) {}
  Live& live() override { return live_; }
  Http& http() override { return http_; }
  Chat& chat() override { return chat_; }
};

// State is filled by position, so a field added in its middle needs its value at the same place
// here.
Faults::Faults(World& world, std::shared_ptr<Backend> inner)
    : state_(new State{world, std::move(inner), {}, {}, {}, {}, {}, 0, true, {}, false, {}}),
      services_(new Services(state_)) {
  world.during(Step::time, [weak = std::weak_ptr(state_)] {
    if (auto state = weak.lock()) state->startDue(state->world.time().real);
  });
}
Faults::~Faults() = default;

void Faults::add(Rule rule) { state_->rules.push_back({std::move(rule), 0}); }
// Takes away only the rules: calls already waiting still start in their time, and dropped ones
// stay unanswered.
void Faults::clear() { state_->rules.clear(); }
void Faults::release() { state_->startDue(std::numeric_limits<double>::infinity()); }

// Repeating the present state tells nobody. The listeners are only posted to, so none of them can
// change the map during the loop.
void Faults::setConnected(bool connected) {
  if (std::exchange(state_->connected, connected) == connected) return;
  for (auto& [id, listener] : state_->connection) FaultyLive::tell(state_, id);
  FaultyChat::changed(state_);
}

Backend& Faults::inner() const { return state_->inner(); }

std::vector<Faults::Call>& Faults::calls() { return state_->calls; }
int Faults::count(std::string_view call, std::string_view path) const {
  return int(std::count_if(state_->calls.begin(), state_->calls.end(),
                           [&](const Call& one) { return fits(call, one.call) && fits(path, one.path); }));
}

Auth& Faults::auth() { return services_->auth(); }
Documents& Faults::documents() { return services_->documents(); }
Live& Faults::live() { return services_->live(); }
Files& Faults::files() { return services_->files(); }
Push& Faults::push() { return services_->push(); }
Stats& Faults::stats() { return services_->stats(); }
Notes& Faults::notes() { return services_->notes(); }
Http& Faults::http() { return services_->http(); }
ServerTime& Faults::serverTime() { return services_->serverTime(); }
Ads& Faults::ads() { return services_->ads(); }
Chat& Faults::chat() { return services_->chat(); }
// Only the connection flag counts here besides the inner cloud; a rule that fails every call does
// not make it unreachable.
bool Faults::reachable() const { return state_->connected && services_->reachable(); }
bool Faults::writable() const { return services_->writable(); }

}  // namespace engine::cloud
