#pragma once
#include <vector>

#include "engine/cloud/Notes.h"

namespace engine {
class World;
}

namespace engine::cloud::local {

/// Keeps the pending reminders and writes each into the log at its time, if the game still runs then.
class LocalNotes : public Notes {
 public:
  explicit LocalNotes(World& world);
  void channel(Channel channel) override;
  void schedule(Note note) override;
  void cancelAll() override;

  struct State {
    std::vector<Channel> channels;
    std::vector<Note> pending;  ///< by time
  };
  const State& state() const { return *state_; }

 private:
  std::shared_ptr<State> state_;
};

}  // namespace engine::cloud::local
