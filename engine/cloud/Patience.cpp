#include "engine/cloud/Patience.h"

#include "engine/cloud/Errors.h"
#include "engine/cloud/Relay.h"
#include "engine/frame/World.h"

namespace engine::cloud {
namespace {

struct Waiting {
  std::shared_ptr<Backend> behind;
  double clock = 0;                          // stands while no frames run: an answer cannot come then either
  std::vector<std::function<bool()>> calls;  // each answers whether it is over, and gives up when it is due

  Backend& inner() const { return *behind; }

  template <class T, class Go>
  Task<T> pass(const char* call, std::string path, Go go) {
    Task<T> task = go();
    if (std::string_view(call) != "auth.login" && std::string_view(call) != "ads.show")
      calls.push_back([this, task, call, path = std::move(path), due = clock + longestAnswer] {
        if (!task.done() && clock >= due)
          task.giveUp(std::make_exception_ptr(Unavailable(fmt::format("no answer to {} of {}", call, path))));
        return task.done();
      });
    return task;
  }
  template <class Go>
  void tell(const char*, std::string, Go go) {
    go();
  }
  template <class Go>
  Subscription watch(const char*, std::string, Go go) {
    return go();
  }

  void frame(double length) {
    clock += length;
    if (calls.empty()) return;
    // Whoever is told may call again.
    auto asked = std::exchange(calls, {});
    std::erase_if(asked, [](auto& over) { return over(); });
    calls.insert(calls.begin(), std::make_move_iterator(asked.begin()), std::make_move_iterator(asked.end()));
  }
};

}  // namespace

std::shared_ptr<Backend> patient(World& world, std::shared_ptr<Backend> inner) {
  auto waiting = std::make_shared<Waiting>();
  waiting->behind = std::move(inner);
  // After this frame's answers: what has come in time counts.
  world.during(Step::input, [&world, weak = std::weak_ptr(waiting)] {
    if (auto alive = weak.lock()) alive->frame(world.time().delta);
  });
  return std::make_shared<Relay<Waiting>>(waiting);
}

}  // namespace engine::cloud
