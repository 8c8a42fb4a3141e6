#pragma once
#include <memory>
#include <mutex>
#include <span>
#include <string>
#include <vector>

namespace engine {

struct Clip;
class Unpacker;

/// One clip while it plays. The mixer's lock guards all of it.
struct Voice {
  std::shared_ptr<const Clip> clip;
  float volume = 1, pitch = 1;
  float pan = 0;  ///< from -1, all at the left, to 1
  bool loop = false;
  float fade = 0.005f;    ///< seconds from full volume to silence, or back: a sudden change would click
  bool stopping = false;  ///< fades, and ends
  bool ended = false;
  double at = 0;                       ///< in frames of the clip
  size_t wait = 0;                     ///< frames of the output before it begins
  float gain = -1;                     ///< follows the volume; below 0: not begun
  std::shared_ptr<Unpacker> unpacker;  ///< of a clip that stays packed
};

/// Adds up all voices into stereo sound. Asked by the sound device on a thread of its own, or once a frame without one.
class Mixer {
 public:
  static constexpr int rate = 44100;

  void add(std::shared_ptr<Voice> voice);
  /// Changes a voice, or reads from it, safely beside the device's thread.
  template <class F>
  auto with(F&& call) {
    std::lock_guard hold(lock_);
    return call();
  }

  /// The next samples, left and right in turn.
  void mix(std::span<float> stereo);
  /// The same passage of time with nobody listening.
  void skip(size_t frames);

  struct Playing {
    std::string clip;
    float volume, pitch;
    bool loop;
  };
  std::vector<Playing> playing();

 private:
  const std::int16_t* samples(Voice& voice, size_t from, size_t count);
  template <int channels>
  void add(Voice& voice, std::span<float> stereo);
  void drop();
  std::mutex lock_;
  std::vector<std::shared_ptr<Voice>> voices_;
  std::vector<std::int16_t> wrapped_;  ///< a passage over the end of a clip
};

}  // namespace engine
