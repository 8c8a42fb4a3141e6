#pragma once
#include <cassert>
#include <thread>
#include <utility>
#include <vector>

/// What the battle work of the next frame shall answer. Main thread only.
template <class T>
class ThreadQue {
 public:
  void Enqueue(T item) {
    assert(owner == std::this_thread::get_id());
    waiting.push_back(std::move(item));
  }
  bool isNewItem() const { return !waiting.empty(); }

  /// Hands out what waits, in order. What is asked for meanwhile waits for the next time. False when an answer called
  /// ClearList: nobody was served after it.
  template <class F>
  bool Serve(F&& answer) {
    served.clear();
    std::swap(waiting, served);
    stopped = false;
    for (next = 0; next < served.size();) answer(T(std::move(served[next++])));
    return !stopped;
  }

  /// Drops what waits, also from inside an answer. `dropped` hears of each.
  template <class F>
  void ClearList(F&& dropped) {
    stopped = true;
    // Taken out first: what an item holds may end with it, and then asks to be forgotten.
    std::vector<T> now = std::exchange(served, {}), later = std::exchange(waiting, {});
    for (std::size_t i = std::exchange(next, 0); i < now.size(); i++) dropped(now[i]);
    for (T& item : later) dropped(item);
  }
  void ClearList() {
    ClearList([](T&) {});
  }

  /// Empties those of whom the test says that nobody waits for them any more. They are still handed out.
  template <class F>
  void Forget(F&& test) {
    for (std::size_t i = next; i < served.size(); i++)
      if (test(served[i])) served[i] = {};
    for (T& item : waiting)
      if (test(item)) item = {};
  }

 private:
  std::vector<T> waiting, served;  // both keep their room
  std::size_t next = 0;            // the first of `served` that still waits
  bool stopped = false;
  std::thread::id owner = std::this_thread::get_id();
};
