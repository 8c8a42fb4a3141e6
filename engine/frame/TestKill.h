#pragma once
// For tests of what survives when a process is killed:
//
//   int answered = killedAmid(answered, random.range(1, 4), random.range(0, 3000), [&](int report) { play(report); });
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <functional>
#include <stdexcept>
#include <string>

namespace engine {

/// Lets something play in a process of its own and kills it, some microseconds after it has reported so many times. It
/// writes each report to the file that it is handed, and never returns. Answers the last one; without any `last`.
template <class Report>
Report killedAmid(Report last, int reports, int microseconds, const std::function<void(int report)>& play) {
  int ends[2];
  std::string folder = std::filesystem::temp_directory_path() / "torvale-killed-XXXXXX";
  if (pipe(ends) != 0 || !mkdtemp(folder.data())) throw std::runtime_error("there is no pipe, or no folder");
  pid_t child = fork();
  if (child == 0) {
    setenv("TMPDIR", folder.c_str(), 1);  // for what it cannot clear away any more
    play(ends[1]);
    _exit(1);
  }
  close(ends[1]);
  auto hears = [&] { return read(ends[0], &last, sizeof last) == ssize_t(sizeof last); };
  while (reports > 0 && hears()) reports--;
  usleep(useconds_t(microseconds));
  kill(child, SIGKILL);
  waitpid(child, nullptr, 0);
  while (hears()) {
  }
  close(ends[0]);
  std::filesystem::remove_all(folder);
  if (reports > 0) throw std::runtime_error("it ended before anybody killed it");
  return last;
}

}  // namespace engine
