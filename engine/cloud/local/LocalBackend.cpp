/*
 * Answers the cloud's services out of one shared Store, which lies on this disk or is joined to a
 * group. The public constructor chooses the store and the player's names, then Services builds one
 * object for each service over them. For documents and live values a request becomes a lambda over
 * Records: reads go to the store through look, changes through call. Work on files goes through
 * run. Where the store is not joined, construction also marks the live connection and plays the
 * operators, without waiting for either.
 */
#include "engine/cloud/local/LocalBackend.h"

#include <fstream>

#include "engine/cloud/Ads.h"
#include "engine/cloud/Errors.h"
#include "engine/cloud/Files.h"
#include "engine/cloud/HttpClient.h"
#include "engine/cloud/Push.h"
#include "engine/cloud/Stats.h"
#include "engine/cloud/local/LocalAuth.h"
#include "engine/cloud/local/LocalChat.h"
#include "engine/cloud/local/LocalNotes.h"
#include "engine/cloud/local/Operators.h"
#include "engine/cloud/local/Server.h"
#include "engine/cloud/local/Store.h"
#include "engine/cloud/shared/Membership.h"
#include "engine/cloud/shared/SharedDatabase.h"
#include "engine/device/Device.h"
#include "engine/device/HeldFolder.h"
#include "engine/frame/World.h"
#include "engine/value/Json.h"

namespace engine::cloud::local {
namespace {

// Shares ownership of the store, but holds the world by reference alone, so the world has to
// outlive it.
class LocalDocuments : public Documents {
 public:
  LocalDocuments(World& world, std::shared_ptr<Store> store) : world_(world), store_(std::move(store)) {}

  Task<std::optional<Map>> get(std::string path) override {
    return store_->look(world_, [path](Records& records) { return records.get(path); });
  }
  Task<std::vector<Document>> find(std::string collection, Query query) override {
    return store_->look(
        world_, [collection, query = std::move(query)](Records& records) { return records.find(collection, query); });
  }
  Task<> set(std::string path, Map fields) override { return write(&Records::set, std::move(path), std::move(fields)); }
  Task<> merge(std::string path, Map fields) override {
    return write(&Records::merge, std::move(path), std::move(fields));
  }
  Task<> update(std::string path, Map fields) override {
    return write(&Records::update, std::move(path), std::move(fields));
  }
  Task<> remove(std::string path) override {
    return store_->call(world_, [path](Records& records) { records.remove(path); });
  }
  // The caller's work gets the records themselves, and what it returns becomes the result of the
  // task. Here the path goes to call as an argument of its own, because the lambda does not use
  // it.
  Task<Value> transact(std::string path, Work work) override {
    return store_->call(world_, [work = std::move(work)](Records& records) { return work(records); }, std::move(path));
  }
  Subscription watch(std::string path, std::function<void(std::vector<Document>)> listener) override {
    return store_->watchDocuments(world_.queue(), std::move(path), std::move(listener));
  }

 private:
  // The one way for set, merge and update, which differ only in the method of Records that `how`
  // points to. The lambda owns path and fields, since the caller's strings may be gone by the time
  // it runs.
  Task<> write(void (Records::*how)(std::string_view, const Map&), std::string path, Map fields) {
    return store_->call(world_, [how, path = std::move(path), fields = std::move(fields)](Records& records) {
      (records.*how)(path, fields);
    });
  }
  World& world_;
  std::shared_ptr<Store> store_;
};

class LocalLive : public Live {
 public:
  LocalLive(World& world, std::shared_ptr<Store> store) : world_(world), store_(std::move(store)) {
    // Only a store that is not joined gets its connection marked from here. The constructor cannot
    // wait, so the task is let go.
    if (!store_->isJoined())
      store_->call(world.queue(), [](Records& records) { records.changeLive(connected, "true"); }).forget();
  }

  Task<std::optional<std::string>> get(std::string path) override {
    return store_->look(world_, [path](Records& records) { return records.live(path); });
  }
  Task<> set(std::string path, Value value) override {
    return store_->call(world_,
                        [path, value = std::move(value)](Records& records) { records.setLive(path, toJson(value)); });
  }
  Task<> merge(std::string path, Map members) override {
    return store_->call(world_, [path, members = std::move(members)](Records& records) {
      // What has no value of its own may be a member of the one above.
      std::string_view whole = path, child;
      // Looks one level up only when the path itself has no value. With {"c":{"x":1}} stored at
      // a/b, merging {"y":2} into a/b/c makes whole a/b and child c. Where neither has a value,
      // whole stays the path and a new object begins there.
      if (!records.live(path) && records.live(parentOf(path))) {
        whole = parentOf(path);
        child = std::string_view(path).substr(whole.size() + 1);
      }
      // Copies the part to be changed out of the whole. In the example, inner is {"x":1} and
      // becomes {"x":1,"y":2}; members that the caller does not name are left as they are.
      Value value = fromJson(records.live(whole).value_or("{}")), inner = child.empty() ? value : value[child];
      for (auto& [name, member] : members) inner.toMap().set(name, member);
      if (child.empty())
        value = std::move(inner);
      else
        value.toMap().set(child, std::move(inner));
      // Writes back at the level where the value was found: a/b gets {"c":{"x":1,"y":2}}. Writing
      // to a/b/c instead would store the same member in two places.
      records.setLive(whole, toJson(value));
    });
  }
  Subscription watch(std::string path, std::function<void(LiveChange)> listener) override {
    return store_->watchLive(world_.queue(), std::move(path), std::move(listener));
  }

 private:
  World& world_;
  std::shared_ptr<Store> store_;
};

/// Hands out what the build packed, and nothing beside it.
class LocalFiles : public Files {
 public:
  LocalFiles(World& world, std::shared_ptr<Store> store) : world_(world), store_(std::move(store)) {}

  Task<std::string> address(std::string name, std::string) override {
    // The folder is worked out here, before the work is handed over, so the lambda does not need
    // the world. A missing file is refused now, and not first when its address is read.
    return store_->run(world_.queue(), [folder = folder(), name] {
      if (!std::filesystem::is_regular_file(inside(folder, name))) throw StorageError("there is no file " + name);
      return scheme + name;
    });
  }
  Task<std::string> read(std::string address, std::optional<std::chrono::milliseconds>) override {
    return store_->run(world_.queue(), [folder = folder(), address] {
      // An address comes from outside and need not stem from the method above, so both the scheme
      // and the name behind it are checked again before a file is opened.
      if (!address.starts_with(scheme)) throw StorageError("no address of a file here: " + address);
      std::ifstream file(inside(folder, address.substr(scheme.size())), std::ios::binary);
      std::string text(std::istreambuf_iterator<char>(file), {});
      // Reading through the buffer's iterators leaves the stream's flags alone, so reaching the
      // end is no failure. What is noticed here is a file that did not open.
      if (!file) throw StorageError("cannot read " + address);
      return text;
    });
  }

 private:
  // Turns a name into a path below the folder, or throws. Both address and read go through it, so
  // they agree on which names exist.
  static std::filesystem::path inside(const std::filesystem::path& folder, const std::string& name) {
    // Runs up to and including the size, so that an empty last part is seen as well: "a/" gives
    // "a" and then "", which is refused, and so is an empty name. "a/b" gives "a" and "b", then
    // from is 4 and the loop ends.
    for (size_t from = 0; from <= name.size();) {
      size_t slash = std::min(name.find('/', from), name.size());
      std::string_view part = std::string_view(name).substr(from, slash - from);
      // A leading dot rules out ".." as well as hidden files; backslash and colon could separate
      // folders or name a drive on some systems. The length 3 is given because the zero byte would
      // otherwise end the set of characters.
      if (part.empty() || part.front() == '.' || part.find_first_of(std::string_view("\\:\0", 3)) != part.npos)
        throw StorageError("no name of a file: " + name);
      from = slash + 1;
    }
    return folder / name;
  }
  // Only the name follows the scheme, not the folder: read cuts off the scheme and puts the
  // current folder in front again.
  inline static const std::string scheme = "local://files/";
  std::filesystem::path folder() const { return world_.device().dataFolder() / "storage"; }

  World& world_;
  std::shared_ptr<Store> store_;
};

/// Keeps a record of what the device asked for; nobody pushes anything.
class LocalPush : public Push {
 public:
  LocalPush(World& world, std::shared_ptr<Store> store, std::string device)
      : queue_(world.queue()), store_(std::move(store)), device_(std::move(device)) {}

  Task<bool> permission() override {
    return store_->run(queue_, [] { return true; });
  }
  Task<std::string> token() override {
    // The token is made from the device's name, so asking again gives the same one: device "phone"
    // gets "local phone". It goes into the same record as the topics, which therefore has to be
    // read first and kept whole.
    return store_->call(queue_, [device = device_](Records& records) {
      Value push = records.kept("push of " + device).value_or(Map());
      std::string token = push.toMap().set("token", "local " + device).text();
      records.keep("push of " + device, push);
      return token;
    });
  }
  Task<> deleteToken() override {
    // Takes out the token alone; topics that were joined stay in the record.
    return change([](Map& push) { push.remove("token"); });
  }
  Task<> join(std::string topic) override {
    return change([topic](Map& push) { push.entry("topics").toMap().set(topic, true); });
  }
  Task<> leave(std::string topic) override {
    return change([topic](Map& push) { push.entry("topics").toMap().remove(topic); });
  }

 private:
  // Reads the device's record, lets `work` alter it and keeps it again, all inside one call. A
  // device without a record starts from an empty map.
  template <class F>
  Task<> change(F work) {
    return store_->call(queue_, [name = "push of " + device_, work](Records& records) {
      Value push = records.kept(name).value_or(Map());
      work(push.toMap());
      records.keep(name, push);
    });
  }
  MainQueue queue_;
  std::shared_ptr<Store> store_;
  std::string device_;
};

class LocalStats : public Stats {
 public:
  LocalStats(World& world, std::shared_ptr<Store> store) : world_(world), store_(std::move(store)) {}
  void log(std::string event, std::optional<Parameter> parameter) override {
    Map parameters;
    // The value may be of several types, and visit puts it into the map as the type it has. An
    // event without a parameter is logged with an empty map.
    if (parameter) std::visit([&](auto& value) { parameters.set(parameter->name, value); }, parameter->value);
    // Time and text are fixed at the moment of the event, not when the store gets round to it.
    // Nobody waits for the result.
    store_
        ->call(world_.queue(), [at = world_.device().clockMilliseconds(), event, text = toJson(std::move(parameters))](
                                   Records& records) { records.log(at, event, text); })
        .forget();
  }

 private:
  World& world_;
  std::shared_ptr<Store> store_;
};

/// Shows the page that the game has handed over, see AdPage. There is always an ad.
class LocalAds : public Ads {
 public:
  LocalAds(World& world, std::shared_ptr<Store> store) : world_(world), store_(std::move(store)) {}
  Task<> prepare() override {
    // There is nothing to prepare, but the caller still needs a task that comes to an end.
    return store_->run(world_.queue(), [] {});
  }
  Task<> load(std::string) override {
    return store_->run(world_.queue(), [] {});
  }
  Task<std::optional<Earned>> show(std::string) override {
    // Copied into the coroutine, so that it is still there while the page is awaited, even if the
    // game hands over another one meanwhile.
    auto page = world_.part<AdPage>().show;
    if (!page) throw Unavailable("nobody has a page that shows ads");
    // A page that answers false earned nothing, which is an empty result and not an error; only
    // having no page at all throws.
    if (!co_await page()) co_return std::nullopt;
    co_return Earned{};
  }

 private:
  World& world_;
  std::shared_ptr<Store> store_;
};

/// Answers from the clock of this machine, or of the group's server, in the form in which a web server would.
class LocalTime : public ServerTime {
 public:
  LocalTime(World& world, std::shared_ptr<Store> store) : world_(world), store_(std::move(store)) {}
  Task<std::string> date() override {
    // All players of a group go by the server's clock, which takes a wait. This machine's clock is
    // known at once, so that task is finished before it is returned.
    if (store_->isJoined()) return ofServer(store_->clock(world_.queue()));
    TaskSource<std::string> source(world_.queue(), true);
    source.finish(textOf(world_.device().clockMilliseconds()));
    return source.task();
  }

 private:
  static Task<std::string> ofServer(Task<std::int64_t> milliseconds) { co_return textOf(co_await milliseconds); }
  static std::string textOf(std::int64_t milliseconds) {
    // The form has whole seconds, so the rest is dropped: 1999 becomes 1.
    std::time_t now = std::time_t(milliseconds / 1000);
    std::tm parts{};
    gmtime_r(&now, &parts);
    static constexpr const char* days[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
    static constexpr const char* months[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                             "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
    // Day and month come from the tables above, so they stay English whatever the locale is. 0
    // milliseconds gives "Thu, 01 Jan 1970 00:00:00 GMT".
    return fmt::format("{}, {:02} {} {} {:02}:{:02}:{:02} GMT", days[parts.tm_wday], parts.tm_mday,
                       months[parts.tm_mon], parts.tm_year + 1900, parts.tm_hour, parts.tm_min, parts.tm_sec);
  }

  World& world_;
  std::shared_ptr<Store> store_;
};

/// Another game on this machine may write into the same store. By the clock of the wall: the frames of a driven game
/// can be over before that one has done anything.
void listenToOthers(World& world, const std::shared_ptr<Store>& store) {
  using Clock = std::chrono::steady_clock;
  // The world keeps this step, so it holds the store weakly and does not prolong its life. Once
  // the store is gone the step does nothing.
  world.during(Step::input, [weak = std::weak_ptr(store), last = Clock::now()]() mutable {
    if (Clock::now() - last < std::chrono::milliseconds(200)) return;
    last = Clock::now();
    if (auto alive = weak.lock()) alive->lookForOthers();
  });
}

/// The names of the first player's device and guest never change.
Settings ofPlayer(World& world, Settings settings) {
  auto& folder = world.device().playerFolder();
  // A player with a folder of his own takes its name for both device and guest, over whatever the
  // caller has set: a folder p2 gives device p2 and player p2. A player whose folder is the shared
  // one keeps the settings as given.
  if (folder != HeldFolder::shared(folder)) settings.device = settings.player = folder.filename().string();
  return settings;
}

/// On this disk, or where `./play INVITATION` has led. The choice is looked up now, and holds as long as the game runs.
std::shared_ptr<Store> storeOf(World& world) {
  auto& player = world.device().playerFolder();
  auto group = HeldFolder::shared(player);
  try {
    // No membership is no error: it leads past the block to the store on this disk. Only a
    // membership that cannot be read ends in the handler.
    if (auto membership = shared::Membership::of(group, player))
      return Store::join([membership] { return shared::join(*membership); });
  } catch (const std::exception& error) {
    // Nobody shall play on his own disk while he believes to be with his friends.
    return Store::join(
        [why = std::string(error.what())]() -> std::unique_ptr<shared::SharedDatabase> { throw Unavailable(why); });
  }
  // The store lies in the folder shared by this machine's players, and is told whether anybody has
  // signed in on this device before.
  return Store::open(group, LocalAuth::isKnown(world));
}

constexpr double lookAgainSeconds = 2;

/// Writes next to nothing, to see whether it can be written again.
Task<> lookForRoom(MainQueue queue, std::shared_ptr<Store> store) {
  // Overwrites one and the same record, so repeated tries do not pile up. Still having no room is
  // the expected outcome and is swallowed; other errors stay in the task.
  try {
    co_await store->call(queue, [](Records& records) { records.keep("room", true); });
  } catch (const Unwritable&) {
  }
}

}  // namespace

// The order of the fields is the order of construction: store comes before the services that take
// it, and web before http and time, which use it. Destruction runs backwards, so those users go
// first.
struct LocalBackend::Services {
  World& world;
  // Starts at 0, so the first time that room is missing a look follows at once.
  double nextLook = 0;  // for room, in real time
  std::shared_ptr<Store> store;
  HttpClient web;
  LocalAuth auth;
  LocalDocuments documents;
  LocalLive live;
  LocalFiles files;
  LocalPush push;
  LocalStats stats;
  LocalNotes notes;
  LocalHttp http;
  LocalAds ads;
  LocalChat chat;
  std::unique_ptr<ServerTime> time;

  Services(World& w, std::shared_ptr<Store> s, const Settings& settings)
      : world(w),
        store(std::move(s)),
        auth(world, store, settings.device, settings.player),
        documents(world, store),
        live(world, store),
        files(world, store),
        push(world, store, settings.device),
        stats(world, store),
        notes(world),
        http(world, store, web),
        ads(world, store),
        chat(world, store) {
    if (settings.timeSource.empty())
      time = std::make_unique<LocalTime>(world, store);
    else
      time = std::make_unique<WebTime>(world.queue(), web, settings.timeSource);
    // In a group the operators' part is not played from here. On this disk it is read from the
    // folder "cloud" within the game's content.
    if (!store->isJoined())
      store
          ->call(world.queue(), [folder = world.device().contentFolder() /
                                          "cloud"](Records& records) { playOperators(records, folder); })
          .forget();
    listenToOthers(world, store);
  }
};

LocalBackend::LocalBackend(World& world, Settings settings)
    : LocalBackend(world, storeOf(world), ofPlayer(world, std::move(settings))) {}
LocalBackend::LocalBackend(World& world, std::shared_ptr<Store> store, Settings settings)
    : services_(std::make_unique<Services>(world, std::move(store), settings)) {}
// Stands here because Services is incomplete in the header, and unique_ptr needs the whole type to
// delete it.
LocalBackend::~LocalBackend() = default;

// Without a connection writable is not asked, so no look for room is started then.
bool LocalBackend::reachable() const { return services_->store->connected() && writable(); }

bool LocalBackend::writable() const {
  if (services_->store->writable()) return true;
  double now = services_->world.time().real;
  // However often somebody asks, a look starts at most every two seconds: one at 10.0 sets
  // nextLook to 12.0, and questions in between just get false. The time is moved on before the
  // look starts, so an unfinished one does not bring a second.
  if (now >= services_->nextLook) {
    services_->nextLook = now + lookAgainSeconds;
    lookForRoom(services_->world.queue(), services_->store).forget();
  }
  // Also the answer when a look has just begun; its outcome shows in what the store says to a
  // later question.
  return false;
}

Auth& LocalBackend::auth() { return services_->auth; }
Documents& LocalBackend::documents() { return services_->documents; }
Live& LocalBackend::live() { return services_->live; }
Files& LocalBackend::files() { return services_->files; }
Push& LocalBackend::push() { return services_->push; }
Stats& LocalBackend::stats() { return services_->stats; }
Notes& LocalBackend::notes() { return services_->notes; }
Http& LocalBackend::http() { return services_->http; }
ServerTime& LocalBackend::serverTime() { return *services_->time; }
Ads& LocalBackend::ads() { return services_->ads; }
Chat& LocalBackend::chat() { return services_->chat; }
const std::shared_ptr<Store>& LocalBackend::store() const { return services_->store; }

}  // namespace engine::cloud::local
