#pragma once
// Sound: clips from the content folder, and sources that play them on any node.
//
//   auto& source = node().add<SoundSource>();
//   source.setClip(world().part<Sounds>().clip("Sound/BGM/title"));
//   source.setLoop(true);
//   source.play();
//   source.setVolume(0.1f);  // while it plays
#include <algorithm>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/frame/Component.h"

namespace engine {

class Mixer;
class Tape;
struct Voice;

/// A sound in memory: its samples, or the packed file of a long one.
struct Clip {
  std::string path;
  int rate = 0;      ///< samples a second
  int channels = 1;  ///< 1 or 2, interleaved
  std::vector<std::int16_t> samples;
  std::string packed;
  size_t length = 0;  ///< of the packed one, in frames
  size_t frames() const { return packed.empty() ? samples.size() / size_t(channels) : length; }
  double seconds() const { return double(frames()) / rate; }
};
using ClipPtr = std::shared_ptr<const Clip>;

/// `world.part<Sounds>()`. Without a sound device, and in driven runs, everything plays on silently by frame time.
class Sounds {
 public:
  explicit Sounds(World& world);
  ~Sounds();
  /// "Sound/coin", without the file's ending: .wav, or .ogg for a long one. Read once. None when there is no such file
  /// or it cannot be played.
  ClipPtr clip(std::string_view path);
  Mixer& mixer() { return *mixer_; }
  /// How many sounds have begun so far.
  std::uint64_t begun() const { return begun_; }
  /// Takes along what is heard from now on, or no more; for driven runs.
  void record(std::unique_ptr<Tape> tape);
  Tape* tape() const { return tape_.get(); }

 private:
  friend class SoundSource;
  World& world_;
  std::uint64_t begun_ = 0;
  std::unique_ptr<Mixer> mixer_;
  std::unique_ptr<Tape> tape_;
  std::unordered_map<std::string, ClipPtr> clips_;
};

/// Plays one clip at a time, as long as its node is active. In files:
/// `<sound clip="Sound/wind" loop="true" volume="0.5" pitch="1" playing="true"/>`
class SoundSource : public Component {
 public:
  SoundSource();

  /// Another clip ends the one that plays; none is allowed and plays nothing.
  void setClip(ClipPtr clip);
  const ClipPtr& clip() const { return clip_; }
  /// From the beginning, or so many seconds behind it; also when it plays already. `wait`: seconds before it begins.
  void play(double from = 0, double wait = 0);
  void stop();
  /// False once a clip that does not loop has ended.
  bool playing() const;
  /// So many seconds of the clip lie behind it; 0 when it does not play.
  double position() const;

  // All three take effect at once, also while it plays.
  float volume() const { return volume_; }
  void setVolume(float volume);  ///< 0 silent, 1 as recorded
  float pitch() const { return pitch_; }
  void setPitch(float pitch);  ///< the playback rate: 0.5 takes twice as long and sounds an octave lower
  void setPan(float pan) { pan_ = std::clamp(pan, -1.f, 1.f); }  ///< -1 left, 1 right; for what is played from now on
  /// How long a change from full volume to silence takes, or back; for what is played from now on.
  void setFade(float seconds) { fade_ = std::max(seconds, 0.005f); }
  bool loop() const { return loop_; }
  void setLoop(bool loop);

  void enabled() override;
  void disabled() override;

 private:
  void apply();
  std::string path_;
  bool loop_ = false, playing_ = false;
  float volume_ = 1, pitch_ = 1;
  ClipPtr clip_;
  std::shared_ptr<Voice> voice_;
  float fade_ = 0.005f, pan_ = 0;
};

}  // namespace engine
