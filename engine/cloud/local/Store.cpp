/*
 * Keeps a store's database on a worker thread and brings its contents to listeners on their own
 * queues. Opening is the first job, and later jobs rely on running after it in the order they were
 * added. What the jobs work on is in Shared, while the listeners stay on the callers' side in
 * Listeners; a Deliveries, made there for a job, links the two by id. A transaction yields the
 * changed paths, these pick the watchers, and each picked one is read anew and posted to its
 * listener. Writes of others are found by lookForOthers, which tells only what differs from the
 * last time.
 */
#include "engine/cloud/local/Store.h"

#include <atomic>
#include <chrono>
#include <thread>

#include "engine/cloud/Errors.h"
#include "engine/cloud/local/Database.h"
#include "engine/cloud/local/ServerWork.h"
#include "engine/cloud/shared/SharedDatabase.h"
#include "engine/frame/Log.h"
#include "engine/value/Json.h"

namespace engine::cloud::local {
namespace {

// The worker's half of a subscription; the listener with the same id is the other half.
struct Watcher {
  int id;
  std::string path;
  bool live;
  std::size_t told = 0;  // a digest of the content that was told last

  bool isConnection() const { return live && path == Live::connected; }
  // These two are answered from the state of the server connection when there is one, so they are
  // not registered with the server.
  bool isOfService() const { return isConnection() || (live && path == Live::forgotten); }
  // The colon keeps a live path apart from a document of the same path among the changed names.
  std::string name() const { return (live ? ":" : "") + path; }  // for a server
};

// A live watcher hears of its exact path only: ":a/b" concerns the live watcher of "a/b", but not
// that of "a".
bool concerns(std::string_view changed, const Watcher& watcher) {
  if (watcher.live) return changed.starts_with(':') && changed.substr(1) == watcher.path;
  return local::concerns(changed, watcher.path);
}

// Collections and documents alternate along a path: "OLD" has no slash and is a collection,
// "OLD/a" has one and is a document, "OLD/a/LOG" has two and is a collection again.
bool isCollection(std::string_view path) { return std::count(path.begin(), path.end(), '/') % 2 == 0; }

std::unique_ptr<Database> openFile(const std::filesystem::path& folder, bool known) {
  if (folder.empty()) return openMemory();
  std::filesystem::create_directories(folder);
  std::filesystem::path file = folder / "cloud.db";
  std::error_code none;
  auto size = std::filesystem::file_size(file, none);
  // On an error file_size returns the largest number, which would pass for a file with contents.
  if (none) size = 0;
  if (size > 1) {
    // Looked at before openSqlite, which would already write to the file.
    if (std::string damage = damageOf(file); !damage.empty()) throw Unavailable(damage);
  } else if (known) {
    throw Unavailable("the store is empty, but it has held a player");
  }
  return openSqlite(file);
}

}  // namespace

// Each job holds it by shared_ptr, so it lasts as long as any of them. Only the two atomic flags
// are read from outside the worker. If opening failed, `problem` says why.
struct Store::Shared {
  std::unique_ptr<Database> database;
  std::string problem;
  std::vector<Watcher> watchers;
  std::int64_t version = 0;
  ServerWorks works;
  std::atomic<bool> writable = true, connected = true;
  shared::SharedDatabase* server = nullptr;  // the database, where it is one

  void use(std::unique_ptr<shared::SharedDatabase> one) {
    // Taken before the move, which leaves `one` empty. `database` remains the owner.
    server = one.get();
    database = std::move(one);
  }
  shared::SharedDatabase& onServer() {
    if (!server) throw Unavailable(problem);
    return *server;
  }
};

// Touched only on the callers' side. Ids count up from 1 and are not used twice, so a late
// delivery cannot reach a newer listener.
struct Store::Listeners {
  struct Entry {
    MainQueue queue;
    std::shared_ptr<Listener> call;
  };
  std::map<int, Entry> all;
  int last = 0;
};

// The listeners as they were when a job was added, so the worker need not look into Listeners
// itself.
struct Store::Deliveries {
  struct To {
    int id;
    MainQueue queue;
    MainQueue::Work work;
  };
  std::vector<To> to;
  std::weak_ptr<Listeners> listeners;

  void listen(Shared& shared) noexcept;
  // Reads what the watcher looks at and posts it to the listener's queue. With onlyNews it keeps
  // quiet when the content is the same as last time; without it the listener is called in any
  // case.
  void tell(Shared& shared, Watcher& watcher, bool onlyNews = false) {
    auto found = std::find_if(to.begin(), to.end(), [&](const To& one) { return one.id == watcher.id; });
    if (found == to.end()) return;  // stopped before the call
    auto content = std::make_shared<Content>();
    try {
      Records records(*shared.database);
      if (shared.server && watcher.isConnection()) {
        content->live.json = shared.connected ? "true" : "false";
      } else if (shared.server && watcher.isOfService()) {
        if (auto id = shared.server->forgotten(); !id.empty()) content->live.json = toJson(id);
      } else if (watcher.live) {
        content->live.json = records.live(watcher.path).value_or("");
      } else if (isCollection(watcher.path)) {
        content->documents = records.find(watcher.path);
      } else if (auto fields = records.get(watcher.path)) {
        // The id is the last part of the path: "TEST_WORK/days" gives "days". A missing document
        // leaves the list empty.
        std::string_view path = watcher.path;
        content->documents.push_back({std::string(path.substr(path.rfind('/') + 1)), std::move(*fields)});
      }
    } catch (const shared::Disconnected&) {
      return;  // told when the server is there again
    } catch (const std::exception& error) {
      log::error("{} is watched but cannot be read: {}", watcher.path, error.what());
      // A listener for documents has no place for an error and keeps what it was told last; a live
      // one is sent the error.
      if (!watcher.live) return;
      content->live = {"", LiveChange::networkError, error.what()};
    }
    std::string text = content->live.json;
    // The ids are part of the digest, so a document that is replaced by an equal one under another
    // id counts as news.
    for (auto& document : content->documents) text += document.id + toJson(document.fields);
    std::size_t digest = std::hash<std::string>()(text);
    // The exchange stands first, so the digest is remembered even when onlyNews is false and the
    // content is told anyway.
    if (std::exchange(watcher.told, digest) == digest && onlyNews) return;
    found->queue.post(
        [weak = listeners, id = watcher.id, content] {
          // Runs on the listener's queue. Store and listener may be gone by now, so both are
          // looked up again.
          auto listening = weak.lock();
          if (!listening) return;
          auto entry = listening->all.find(id);
          if (entry == listening->all.end()) return;
          auto call = entry->second.call;  // it may stop itself
          (*call)(std::move(*content));
        },
        &found->work);
  }
};

/// What has come from the server since the last time.
void Store::Deliveries::listen(Shared& shared) noexcept {
  try {
    // An error here does not end the round: the loss of the connection itself has to be told
    // below.
    shared.server->attend();
  } catch (const shared::Disconnected&) {
  } catch (const std::exception& error) {
    log::error("the cloud lets nobody in: {}", error.what());
  }
  guarded("looking for what others wrote", [&] {
    bool connected = shared.server->connected();
    // Set before the loop, because tell reads it for those who watch the connection. While there
    // is none, nothing counts as changed and only the watchers of the service are looked at.
    shared.connected = connected;
    auto changed = connected ? shared.server->changed() : std::set<std::string>();
    for (auto& watcher : shared.watchers)
      if (watcher.isOfService() || changed.contains(watcher.name())) tell(shared, watcher, true);
  });
}

std::shared_ptr<Store> Store::open(std::filesystem::path folder, bool known) {
  auto store = std::shared_ptr<Store>(new Store(false));
  store->begin([folder = std::move(folder), known](Shared& shared) {
    if (onServer)
      shared.use(onServer(folder));
    else
      shared.database = openFile(folder, known);
    // Remembered so that the first lookForOthers reacts only to what is written from now on.
    shared.version = shared.database->version();
  });
  return store;
}

std::shared_ptr<Store> Store::join(std::function<std::unique_ptr<shared::SharedDatabase>()> open) {
  auto store = std::shared_ptr<Store>(new Store(true));
  store->begin([open = std::move(open)](Shared& shared) { shared.use(open()); });
  return store;
}

Store::Store(bool isJoined)
    : isJoined_(isJoined),
      worker_(std::make_unique<Worker>()),
      shared_(std::make_shared<Shared>()),
      listeners_(std::make_shared<Listeners>()) {}

// An error while opening does not reach the caller. It is logged and kept in `problem`, which
// status returns and later requests throw.
void Store::begin(std::function<void(Shared&)> open) {
  worker_->add([shared = shared_, open = std::move(open)]() noexcept {
    try {
      open(*shared);
    } catch (const std::exception& error) {
      shared->problem = error.what();
      log::error("there is no store: {}", error.what());
    }
  });
}

Store::~Store() {
  // The database is closed on the worker, after the jobs that were added before.
  worker_->add([shared = shared_]() noexcept { shared->database = nullptr; });
}

Task<std::string> Store::status(const MainQueue& queue) {
  return run(queue, [shared = shared_]() -> std::string {
    if (!shared->database) return shared->problem;
    try {
      if (shared->server) shared->server->arrive();
    } catch (const std::exception& error) {
      return error.what();
    }
    return available;
  });
}

// Meant to be called again and again: as long as nobody else has written to the file, it costs one
// question for the version.
void Store::lookForOthers() {
  worker_->add([shared = shared_, told = deliveries()]() noexcept {
    if (!shared->database) return;
    if (shared->server) return told->listen(*shared);
    guarded("looking for what others wrote", [&] {
      std::int64_t version = shared->database->version();
      if (std::exchange(shared->version, version) == version) return;
      // The version does not say what was written, so all watchers are read again and the digests
      // sort out the unchanged ones.
      for (auto& watcher : shared->watchers) told->tell(*shared, watcher, true);
    });
  });
}

bool Store::connected() const { return shared_->connected; }

Task<std::string> Store::ask(const MainQueue& queue, int port, std::string path, std::string body) {
  return run(queue, [shared = shared_, port, path = std::move(path), body = std::move(body)] {
    return shared->onServer().ask(port, path, body);
  });
}

Task<std::int64_t> Store::clock(const MainQueue& queue) {
  return run(queue, [shared = shared_] { return shared->onServer().clock(); });
}

std::optional<ServerMoment> Store::momentOf(World& world) const {
  return isJoined_ ? std::nullopt : std::optional(ServerMoment(world));
}

Records Store::reading(Shared& shared) {
  if (!shared.database) throw Unavailable(shared.problem);
  return Records(*shared.database);
}

bool Store::writable() const { return shared_->writable; }

// Belongs on the callers' side, as it goes through the listeners and begins work on each one's
// queue.
std::shared_ptr<Store::Deliveries> Store::deliveries() {
  auto told = std::make_shared<Deliveries>();
  told->listeners = listeners_;
  told->to.reserve(listeners_->all.size());
  for (auto& [id, entry] : listeners_->all) told->to.push_back({id, entry.queue, entry.queue.begin()});
  return told;
}

// Each piece of work goes through transaction, so what it writes reaches the watchers like any
// other change.
void Store::catchUp(Shared& shared, Deliveries& told, const ServerMoment& now) {
  if (!shared.database) return;
  shared.works.catchUp(*shared.database, now,
                       [&](const std::function<void(Records&)>& work) { transaction(shared, told, work); });
  payDebts(shared, told, now);
}

// Needs an open database, which catchUp checks before it comes here.
void Store::payDebts(Shared& shared, Deliveries& told, const ServerMoment& now) noexcept {
  shared.works.payDebts(*shared.database, now,
                        [&](const std::function<void(Records&)>& work) { transaction(shared, told, work); });
}

// Does the work as a whole or not at all. If it throws, the exception goes on to the caller and no
// watcher is told.
void Store::transaction(Shared& shared, Deliveries& told, const std::function<void(Records&)>& work,
                        std::string_view about) {
  if (!shared.database) throw Unavailable(shared.problem);
  Records::Paths changed;
  try {
    changed = Records::transaction(*shared.database, work, about);
  } catch (const Unwritable&) {
    shared.writable = false;
    throw;
  }
  // Only a transaction that changed something proves that the store can be written again; one that
  // merely read does not.
  if (!changed.empty()) shared.writable = true;
  // Tells the works which paths were written, since one of them may take its next moment from such
  // a document.
  shared.works.changed(changed);
  for (auto& watcher : shared.watchers)
    if (std::any_of(changed.begin(), changed.end(), [&](auto& one) { return concerns(one, watcher); }))
      told.tell(shared, watcher);
}

Subscription Store::watch(const MainQueue& queue, std::string path, bool live, Listener listener) {
  int id = ++listeners_->last;
  listeners_->all.emplace(id, Listeners::Entry{queue, std::make_shared<Listener>(std::move(listener))});
  // The listener is entered before deliveries() is called, so it is among those who can be told.
  worker_->add([shared = shared_, told = deliveries(), watcher = Watcher{id, std::move(path), live}]() noexcept {
    if (!shared->database) return;
    shared->watchers.push_back(watcher);
    // Registered before the first reading; the other way round, a write between the two would go
    // unnoticed.
    if (shared->server && !watcher.isOfService()) try {
        shared->server->watch(watcher.name());
      } catch (const shared::Disconnected&) {  // it will be made up for
      } catch (const std::exception& error) {
        log::error("{} cannot be watched: {}", watcher.path, error.what());
      }
    // The element in the list is passed, not the captured copy, so its digest is kept. Without
    // onlyNews the first content comes even if there is no document yet.
    told->tell(*shared, shared->watchers.back());
  });
  // Holds the store weakly, so a subscription neither keeps it alive nor fails after its end.
  return Subscription([weak = weak_from_this(), id] {
    auto store = weak.lock();
    if (!store) return;
    // Done at once on the callers' side, so deliveries already on their way find nobody.
    store->listeners_->all.erase(id);
    store->worker_->add([shared = store->shared_, id]() noexcept {
      auto ended = std::ranges::find(shared->watchers, id, &Watcher::id);
      // Without a database the watcher was never added.
      if (ended == shared->watchers.end()) return;
      std::string name = ended->name();
      shared->watchers.erase(ended);
      // Another watcher may look at the same path, so the server is released only when the last
      // one of that name is gone.
      if (shared->server && std::ranges::find(shared->watchers, name, &Watcher::name) == shared->watchers.end())
        shared->server->unwatch(name);
    });
  });
}

// For the path of a single document the list holds one entry, or none if it does not exist.
Subscription Store::watchDocuments(const MainQueue& queue, std::string path,
                                   std::function<void(std::vector<Document>)> listener) {
  return watch(queue, std::move(path), false,
               [listener = std::move(listener)](Content content) { listener(std::move(content.documents)); });
}

Subscription Store::watchLive(const MainQueue& queue, std::string path, std::function<void(LiveChange)> listener) {
  return watch(queue, std::move(path), true,
               [listener = std::move(listener)](Content content) { listener(std::move(content.live)); });
}

}  // namespace engine::cloud::local
