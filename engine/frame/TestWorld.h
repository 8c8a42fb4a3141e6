#pragma once
// A small world for tests: a driven device, a world on it, frames of 1/60 second, and the log kept at hand.
#include <string>
#include <vector>

#include "engine/device/DrivenDevice.h"
#include "engine/frame/Log.h"
#include "engine/frame/World.h"

namespace engine {

struct TestWorld {
  std::vector<log::Entry> logged;
  DrivenDevice device;
  World world{device};

  TestWorld() {
    log::setOutput([this](const log::Entry& entry) { logged.push_back(entry); });
  }
  ~TestWorld() { log::setOutput({}); }

  /// Each frame waits for the worker threads first, so that a test never sleeps.
  void frames(int count = 1) {
    for (int i = 0; i < count; i++) {
      world.queue().settle();
      device.passFrames();
      world.frame(false);
    }
  }
  Node& node(std::string name = "node", Node* parent = nullptr) { return world.make(std::move(name), parent); }
};

}  // namespace engine
