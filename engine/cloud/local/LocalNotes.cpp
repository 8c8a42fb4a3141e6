/*
 * Holds reminders in a list ordered by time and, once in every time step, logs those that are due.
 * The list sits in a shared state that the step holds weakly, so the step finds nothing to do once
 * the LocalNotes is gone.
 */
#include "engine/cloud/local/LocalNotes.h"

#include "engine/device/Device.h"
#include "engine/frame/Log.h"
#include "engine/frame/World.h"

namespace engine::cloud::local {

LocalNotes::LocalNotes(World& world) : state_(std::make_shared<State>()) {
  world.during(Step::time, [&world, weak = std::weak_ptr(state_)] {
    auto state = weak.lock();
    while (state && !state->pending.empty() && state->pending.front().at * 1000 <= world.device().clockMilliseconds()) {
      Note note = std::move(state->pending.front());
      state->pending.erase(state->pending.begin());
      log::info("reminder: {}: {}", note.title, note.text);
    }
  });
}

void LocalNotes::channel(Channel channel) {
  std::erase_if(state_->channels, [&](const Channel& one) { return one.id == channel.id; });
  state_->channels.push_back(std::move(channel));
}

void LocalNotes::schedule(Note note) {
  auto& pending = state_->pending;
  // The upper bound puts a note behind those of the same time, so equal ones come out as they were
  // scheduled.
  auto after = std::upper_bound(pending.begin(), pending.end(), note.at,
                                [](std::int64_t at, const Note& one) { return at < one.at; });
  pending.insert(after, std::move(note));
}

void LocalNotes::cancelAll() { state_->pending.clear(); }

}  // namespace engine::cloud::local
