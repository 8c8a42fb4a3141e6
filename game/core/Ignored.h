#pragma once
#include "game/core/Prelude.h"

/// Lets a task run on by itself, whatever becomes of it. For work whose failure is told elsewhere, and for answers that
/// may come when whoever has asked is gone: unheard, an error of theirs would go to the log.
///
///   auto show = ads.show(key);
///   Ignored(show).forget();
template <class T>
Task<> Ignored(Task<T> task) {
  try {
    co_await task;
  } catch (const std::exception&) {
  }
}
