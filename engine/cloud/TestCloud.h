#pragma once
// For tests: waits for an answer by running frames.
#include <unistd.h>

#include <filesystem>

#include "engine/cloud/Cloud.h"
#include "engine/frame/Task.h"
#include "engine/frame/TestWorld.h"

namespace engine::cloud {

/// Runs frames until the task has its answer, and returns or raises it.
template <class T>
T answer(TestWorld& test, Task<T> task) {
  for (int i = 0; i < 1000 && !task.done(); i++) test.frames();
  if (!task.done()) throw std::logic_error("no answer in a thousand frames");
  return task.take();
}

/// An empty folder that goes with the test.
struct TestFolder {
  std::filesystem::path path;
  TestFolder() {
    static int count = 0;
    path = std::filesystem::temp_directory_path() / fmt::format("torvale-cloud-{}-{}", getpid(), ++count);
    std::filesystem::remove_all(path);
    std::filesystem::create_directories(path);
  }
  ~TestFolder() { std::filesystem::remove_all(path); }
};

}  // namespace engine::cloud
