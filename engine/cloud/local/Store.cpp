#include "engine/cloud/local/Store.h"

#include <atomic>
#include <chrono>
#include <thread>

#include "engine/cloud/Errors.h"
#include "engine/cloud/local/Database.h"
#include "engine/cloud/local/ServerWork.h"
#include "engine/frame/Log.h"
#include "engine/value/Json.h"

namespace engine::cloud::local {
namespace {

struct Watcher {
  int id;
  std::string path;
  bool live;
  std::size_t told = 0;  // a digest of the content that was told last
};

bool concerns(std::string_view changed, const Watcher& watcher) {
  if (watcher.live) return changed.starts_with(':') && changed.substr(1) == watcher.path;
  return local::concerns(changed, watcher.path);
}

bool isCollection(std::string_view path) { return std::count(path.begin(), path.end(), '/') % 2 == 0; }

std::unique_ptr<Database> openFile(const std::filesystem::path& folder, bool known) {
  if (folder.empty()) return openMemory();
  std::filesystem::create_directories(folder);
  std::filesystem::path file = folder / "cloud.db";
  std::error_code none;
  auto size = std::filesystem::file_size(file, none);
  if (none) size = 0;
  if (size > 1) {
    if (std::string damage = damageOf(file); !damage.empty()) throw Unavailable(damage);
  } else if (known) {
    throw Unavailable("the store is empty, but it has held a player");
  }
  return openSqlite(file);
}

}  // namespace

struct Store::Shared {
  std::unique_ptr<Database> database;
  std::string problem;
  std::vector<Watcher> watchers;
  std::int64_t version = 0;
  ServerWorks works;
  std::atomic<bool> writable = true;
};

struct Store::Listeners {
  struct Entry {
    MainQueue queue;
    std::shared_ptr<Listener> call;
  };
  std::map<int, Entry> all;
  int last = 0;
};

struct Store::Deliveries {
  struct To {
    int id;
    MainQueue queue;
    MainQueue::Work work;
  };
  std::vector<To> to;
  std::weak_ptr<Listeners> listeners;

  void tell(Shared& shared, Watcher& watcher, bool onlyNews = false) {
    auto found = std::find_if(to.begin(), to.end(), [&](const To& one) { return one.id == watcher.id; });
    if (found == to.end()) return;  // stopped before the call
    auto content = std::make_shared<Content>();
    try {
      Records records(*shared.database);
      if (watcher.live) {
        content->live.json = records.live(watcher.path).value_or("");
      } else if (isCollection(watcher.path)) {
        content->documents = records.find(watcher.path);
      } else if (auto fields = records.get(watcher.path)) {
        std::string_view path = watcher.path;
        content->documents.push_back({std::string(path.substr(path.rfind('/') + 1)), std::move(*fields)});
      }
    } catch (const std::exception& error) {
      log::error("{} is watched but cannot be read: {}", watcher.path, error.what());
      if (!watcher.live) return;
      content->live = {"", LiveChange::networkError, error.what()};
    }
    std::string text = content->live.json;
    for (auto& document : content->documents) text += document.id + toJson(document.fields);
    std::size_t digest = std::hash<std::string>()(text);
    if (std::exchange(watcher.told, digest) == digest && onlyNews) return;
    found->queue.post(
        [weak = listeners, id = watcher.id, content] {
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

std::shared_ptr<Store> Store::open(std::filesystem::path folder, bool known) {
  return std::shared_ptr<Store>(new Store(std::move(folder), known));
}

Store::Store(std::filesystem::path folder, bool known)
    : worker_(std::make_unique<Worker>()),
      shared_(std::make_shared<Shared>()),
      listeners_(std::make_shared<Listeners>()) {
  worker_->add([shared = shared_, folder = std::move(folder), known]() noexcept {
    try {
      shared->database = openFile(folder, known);
      shared->version = shared->database->version();
    } catch (const std::exception& error) {
      shared->problem = error.what();
      log::error("no store in {}: {}", folder.string(), error.what());
    }
  });
}

Store::~Store() {
  worker_->add([shared = shared_]() noexcept { shared->database = nullptr; });
}

Task<std::string> Store::status(const MainQueue& queue) {
  return run(queue, [shared = shared_] { return shared->database ? std::string(available) : shared->problem; });
}

void Store::lookForOthers() {
  worker_->add([shared = shared_, told = deliveries()]() noexcept {
    if (!shared->database) return;
    guarded("looking for what others wrote", [&] {
      std::int64_t version = shared->database->version();
      if (std::exchange(shared->version, version) == version) return;
      for (auto& watcher : shared->watchers) told->tell(*shared, watcher, true);
    });
  });
}

bool Store::writable() const { return shared_->writable; }

std::shared_ptr<Store::Deliveries> Store::deliveries() {
  auto told = std::make_shared<Deliveries>();
  told->listeners = listeners_;
  told->to.reserve(listeners_->all.size());
  for (auto& [id, entry] : listeners_->all) told->to.push_back({id, entry.queue, entry.queue.begin()});
  return told;
}

void Store::catchUp(Shared& shared, Deliveries& told, const ServerMoment& now) {
  if (!shared.database) return;
  shared.works.catchUp(*shared.database, now,
                       [&](const std::function<void(Records&)>& work) { transaction(shared, told, work); });
}

void Store::transaction(Shared& shared, Deliveries& told, const std::function<void(Records&)>& work) {
  if (!shared.database) throw Unavailable(shared.problem);
  Records::Paths changed;
  try {
    changed = Records::transaction(*shared.database, work);
  } catch (const Unwritable&) {
    shared.writable = false;
    throw;
  }
  if (!changed.empty()) shared.writable = true;
  shared.works.changed(changed);
  for (auto& watcher : shared.watchers)
    if (std::any_of(changed.begin(), changed.end(), [&](auto& one) { return concerns(one, watcher); }))
      told.tell(shared, watcher);
}

Subscription Store::watch(const MainQueue& queue, std::string path, bool live, Listener listener) {
  int id = ++listeners_->last;
  listeners_->all.emplace(id, Listeners::Entry{queue, std::make_shared<Listener>(std::move(listener))});
  worker_->add([shared = shared_, told = deliveries(), watcher = Watcher{id, std::move(path), live}]() noexcept {
    if (!shared->database) return;
    shared->watchers.push_back(watcher);
    told->tell(*shared, shared->watchers.back());
  });
  return Subscription([weak = weak_from_this(), id] {
    auto store = weak.lock();
    if (!store) return;
    store->listeners_->all.erase(id);
    store->worker_->add([shared = store->shared_, id]() noexcept {
      std::erase_if(shared->watchers, [id](const Watcher& one) { return one.id == id; });
    });
  });
}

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
