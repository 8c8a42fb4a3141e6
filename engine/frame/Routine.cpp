/*
 * Runs coroutines piece by piece, once started, from the frame loop. A wait writes its kind, its
 * frame and its deadline into the shared Running, and due() reads them to decide whether resume()
 * steps the routine again; waits for the frame's end are left to resumeFrameEnd().
 * Running::current is the innermost coroutine, so a nested routine is resumed directly and hands
 * control back through leave(). Ended entries stay in all_ until resume() clears them out.
 */
#include "engine/frame/Routine.h"

#include <cmath>

#include "engine/frame/Component.h"
#include "engine/frame/World.h"

namespace engine {

using Running = Routine::Running;
using Wait = Routine::promise_type::Wait;

// Without an outer routine the no-op handle returns control to step(). Otherwise current must
// change first, or the next step would resume the nested coroutine that has just finished.
std::coroutine_handle<> Routine::promise_type::leave() noexcept {
  if (!outer) return std::noop_coroutine();
  running->current = outer;
  return outer;
}

namespace {
// Leaves `until` in whole nanoseconds on the clock that due() compares for this kind: half a
// second adds 500000000.
void wait(Running& running, Running::Wait kind, double length = 0) {
  const Time& time = running.world->time();
  running.wait = kind;
  running.since = time.frame;
  std::int64_t from = kind == Running::Wait::realTime ? time.realNanoseconds : time.nowNanoseconds;
  running.until = from + std::llround(length * 1e9);
}
}  // namespace

Wait Routine::promise_type::await_transform(NextFrame) { return wait(*running, Running::Wait::frame), Wait(); }
Wait Routine::promise_type::await_transform(EndOfFrame) { return wait(*running, Running::Wait::frameEnd), Wait(); }
Wait Routine::promise_type::await_transform(Seconds s) {
  return wait(*running, s.real ? Running::Wait::realTime : Running::Wait::time, s.length), Wait();
}
Wait Routine::promise_type::await_transform(Until until) { return waitUntil(std::move(until.condition)), Wait(); }

void Routine::promise_type::waitUntil(std::function<bool()> condition) {
  wait(*running, Running::Wait::condition);
  running->condition = std::move(condition);
}

RoutineHandle::operator bool() const {
  auto running = running_.lock();
  return running && !running->ended;
}

void RoutineHandle::stop() const {
  if (auto running = running_.lock()) Routines::stop(*running);
}

RoutineHandle Routines::start(Component& owner, Routine routine, bool late) {
  if (owner.gone() || !(owner.flags_ & Component::isCreated) || !owner.node().active()) return {};
  owner.flags_ |= Component::hasRoutines;
  auto running = std::make_shared<Running>();
  running->world = &world_;
  running->owner = owner;
  running->late = late;
  running->current = routine.handle_;
  // Must be set before the first step, since the first co_await already writes through it.
  routine.handle_.promise().running = running.get();
  running->outermost = std::make_unique<Routine>(std::move(routine));
  all_.push_back(running);
  step(running);
  return RoutineHandle(running);
}

void Routines::step(const std::shared_ptr<Running>& running) {
  running->stepping = true;
  running->current.resume();
  running->stepping = false;
  auto outermost = running->outermost->handle_;
  if (outermost.done()) {
    running->ended = true;
    if (auto& promise = outermost.promise(); promise.error) log::exception("routine", promise.error, promise.thrownAt);
  }
  // A routine that was stopped while it ran is released only here, because its frame must not be
  // destroyed before it has suspended.
  if (running->ended) release(*running);
}

void Routines::stop(Running& running) {
  if (running.ended) return;
  running.ended = true;
  if (!running.stepping) release(running);
}

// Destroying the outermost frame also destroys the nested ones, as each is held by the frame that
// awaits it.
void Routines::release(Running& running) {
  running.outermost.reset();
  running.condition = nullptr;
  running.owner.reset();
}

void Routines::stopAll(Component& owner) {
  if (!(owner.flags_ & Component::hasRoutines)) return;
  owner.flags_ &= ~Component::hasRoutines;
  // Goes by index, since destructors that run in stop() may start routines and make all_
  // reallocate. held() matches the owner even when it is already gone.
  for (size_t i = 0; i < all_.size(); i++)
    if (all_[i]->owner.held() == &owner) {
      auto running = all_[i];
      stop(*running);
    }
}

void Routines::stopAll() {
  for (size_t i = 0; i < all_.size(); i++) {
    auto running = all_[i];
    stop(*running);
  }
}

bool Routines::due(Running& running) const {
  const Time& time = world_.time();
  if (running.since == time.frame) return false;
  switch (running.wait) {
    case Running::Wait::frame:
      return true;
    case Running::Wait::time:
      return time.nowNanoseconds >= running.until;
    case Running::Wait::realTime:
      return time.realNanoseconds >= running.until;
    case Running::Wait::frameEnd:
      return false;
    case Running::Wait::condition: {
      bool met = false;
      auto condition = std::exchange(running.condition, {});  // it may stop the routine that holds it
      if (!guarded("until", [&] { met = condition(); })) stop(running);
      // Put back only while still waiting; after a stop this would undo the clearing in release().
      if (!met && !running.ended) running.condition = std::move(condition);
      return met && !running.ended;
    }
  }
  return false;
}

void Routines::resume() {
  size_t count = all_.size();  // what is started meanwhile has had its first part
  for (bool late : {false, true})
    for (size_t i = 0; i < count; i++)
      if (all_[i]->late == late && !all_[i]->ended)
        if (auto running = all_[i]; due(*running)) step(running);
  // Erasing waits until both passes are over, so that the indices stay valid while routines run.
  std::erase_if(all_, [](auto& running) { return running->ended; });
}

// Doesn't look at `since`, which is why this wait can end in the frame in which it began.
void Routines::resumeFrameEnd() {
  for (size_t i = 0, count = all_.size(); i < count; i++)
    if (!all_[i]->ended && all_[i]->wait == Running::Wait::frameEnd) {
      auto running = all_[i];
      step(running);
    }
}

size_t Routines::count() const {
  return size_t(std::count_if(all_.begin(), all_.end(), [](auto& running) { return !running->ended; }));
}

}  // namespace engine
