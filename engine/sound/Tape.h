#pragma once
#include <cstdint>
#include <fstream>
#include <map>
#include <span>
#include <string>
#include <vector>

namespace engine {

class Mixer;

/// Writes down what a driven run sounds like: a WAV file to listen to or to measure, and how often each clip began.
class Tape {
 public:
  /// A DriverError when the file cannot be written.
  explicit Tape(const std::string& file);
  ~Tape();

  void take(Mixer& mixer, size_t frames);
  void begins(const std::string& clip, float volume);
  /// A line for each clip: how often it began, the most within one second, the shortest time between two, how loud.
  std::vector<std::string> begun() const;

 private:
  void header();
  struct Begun {
    std::vector<double> at;
    float volume = 0;
  };
  std::fstream file_;
  std::uint32_t frames_ = 0;
  std::map<std::string, Begun> begun_;
};

}  // namespace engine
