#pragma once
// All that the local cloud keeps, in one file of the player's folder: each call is one transaction on one thread, so a
// killed process leaves the old content or the new one. Two back ends on one store are two devices.
#include <filesystem>
#include <memory>
#include <string>

#include "engine/cloud/Documents.h"
#include "engine/cloud/Live.h"
#include "engine/cloud/Subscription.h"
#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"
#include "engine/cloud/local/Worker.h"
#include "engine/frame/Task.h"
#include "engine/frame/World.h"

namespace engine::cloud::shared {
class SharedDatabase;
}

namespace engine::cloud::local {

class Store : public std::enable_shared_from_this<Store> {
 public:
  static constexpr const char* available = "available";

  /// An empty folder keeps everything in memory. `known`: a player has been here before, so that a file without any
  /// content is a damaged one and no new beginning.
  static std::shared_ptr<Store> open(std::filesystem::path folder, bool known = false);
  /// The store on the server of a group, in the place of one on this disk. `open` runs on the store's thread.
  static std::shared_ptr<Store> join(std::function<std::unique_ptr<shared::SharedDatabase>()> open);
  /// Tests of the local cloud set this, to try all of it on a server: it opens what stands there for a folder.
  static inline std::function<std::unique_ptr<shared::SharedDatabase>(const std::filesystem::path&)> onServer;
  ~Store();  ///< finishes what was begun

  /// `available`, or the name of what is wrong. A damaged file is left as it is, and every call fails.
  Task<std::string> status(const MainQueue& queue);

  /// Whether another process has written: who watches something is told what became different by that. On a server also
  /// whether it can be reached again.
  void lookForOthers();

  /// Whether a player of a group asks here, whose server does its own work, and refuses what is not his to do.
  bool isJoined() const { return isJoined_; }
  /// False while the server of the group is lost.
  bool connected() const;
  /// A request to the server's own program.
  Task<std::string> ask(const MainQueue& queue, int port, std::string path, std::string body);
  /// The clock of the server, in milliseconds since 1970.
  Task<std::int64_t> clock(const MainQueue& queue);

  /// False from a write that failed for want of room until one succeeds.
  bool writable() const;

  /// Runs `work()` in its turn, on the store's thread. What it uses goes there with it.
  template <class F, class T = std::invoke_result_t<F>>
  Task<T> run(const MainQueue& queue, F work) {
    TaskSource<T> source(queue, true);
    Task<T> task = source.task();
    worker_->add([source, work = std::move(work)]() mutable noexcept { source.finishWith(work); });
    return task;
  }

  /// Runs `work(Records&)` as one transaction: all of it counts, or none when it throws. What the server has to do by
  /// itself until now comes first.
  template <class F, class T = std::invoke_result_t<F, Records&>>
  Task<T> call(World& world, F work, std::string about = {}) {
    return call(world.queue(), std::move(work), momentOf(world), std::move(about));
  }
  /// The same for work that reads one thing: on a server it is there in half the time.
  template <class F, class T = std::invoke_result_t<F, Records&>>
  Task<T> look(World& world, F work) {
    return look(world.queue(), std::move(work), momentOf(world));
  }
  template <class F, class T = std::invoke_result_t<F, Records&>>
  Task<T> look(const MainQueue& queue, F work, std::optional<ServerMoment> now = {}) {
    return run(queue, [shared = shared_, told = deliveries(), now = std::move(now), work = std::move(work)] {
      if (now) catchUp(*shared, *told, *now);
      Records records = reading(*shared);
      return work(records);
    });
  }
  /// The same for the stand-in's own affairs, before which the server does nothing.
  template <class F, class T = std::invoke_result_t<F, Records&>>
  Task<T> call(const MainQueue& queue, F work, std::optional<ServerMoment> now = {}, std::string about = {}) {
    return run(queue, [shared = shared_, told = deliveries(), now = std::move(now), work = std::move(work),
                       about = std::move(about)]() mutable {
      if (now) catchUp(*shared, *told, *now);
      if constexpr (std::is_void_v<T>) {
        transaction(*shared, *told, [&](Records& records) { work(records); }, about);
        if (now) payDebts(*shared, *told, *now);
      } else {
        std::optional<T> answer;
        transaction(*shared, *told, [&](Records& records) { answer.emplace(work(records)); }, about);
        if (now) payDebts(*shared, *told, *now);
        return std::move(*answer);
      }
    });
  }

  Subscription watchDocuments(const MainQueue& queue, std::string path,
                              std::function<void(std::vector<Document>)> listener);
  Subscription watchLive(const MainQueue& queue, std::string path, std::function<void(LiveChange)> listener);

 private:
  /// What a listener is told; one of the two.
  struct Content {
    std::vector<Document> documents;
    LiveChange live;
  };
  using Listener = std::function<void(Content)>;
  struct Shared;
  struct Listeners;
  struct Deliveries;  // the work that every listener's queue may have to wait for
  explicit Store(bool isJoined);
  void begin(std::function<void(Shared&)> open);
  std::shared_ptr<Deliveries> deliveries();
  std::optional<ServerMoment> momentOf(World& world) const;
  static Records reading(Shared& shared);
  static void catchUp(Shared& shared, Deliveries& told, const ServerMoment& now);
  static void payDebts(Shared& shared, Deliveries& told, const ServerMoment& now) noexcept;
  static void transaction(Shared& shared, Deliveries& told, const std::function<void(Records&)>& work,
                          std::string_view about = {});
  Subscription watch(const MainQueue& queue, std::string path, bool live, Listener listener);

  bool isJoined_;
  std::unique_ptr<Worker> worker_;
  std::shared_ptr<Shared> shared_;        // of the worker's thread
  std::shared_ptr<Listeners> listeners_;  // of the main thread
};

}  // namespace engine::cloud::local
