/*
 * Records the mixer's output as a 16 bit stereo WAV file and notes when each clip began. The
 * `listen` command hands a new tape to Sounds, and later asks for its lines before giving it up.
 * take() moves the frame count on; that count is the clock for begins() as well as the length that
 * the destructor writes over the first, empty header.
 */
#include "engine/sound/Tape.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/driver/Driver.h"
#include "engine/frame/World.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/Sound.h"

namespace engine {
namespace {

const DriverCommand listen(
    "listen [FILE]\nwrites what is heard from now on into a WAV file; without one it ends, and tells what began how "
    "often",
    [](Driver& driver, Words words) -> Answer {
      auto& sounds = driver.world().part<Sounds>();
      if (!words.empty()) {
        sounds.record(std::make_unique<Tape>(words.next()));
        return "listens";
      }
      if (!sounds.tape()) throw DriverError("nobody listens");
      auto lines = sounds.tape()->begun();
      sounds.record(nullptr);
      return lines;
    });

}  // namespace

Tape::Tape(const std::string& file) : file_(file, std::ios::binary | std::ios::out | std::ios::trunc) {
  if (!file_) throw DriverError(fmt::format("{} cannot be written", file));
  header();
}

Tape::~Tape() {
  file_.seekp(0);
  header();  // now that the length is known
}

void Tape::header() {
  // Takes the first bytes of the value in memory, which are its low ones on a little-endian
  // machine, as WAV wants them.
  auto number = [&](std::uint32_t value, int bytes) { file_.write(reinterpret_cast<const char*>(&value), bytes); };
  const std::uint32_t size = frames_ * 4;
  // The header has 44 bytes, and the size behind RIFF leaves out the first 8: hence 36 plus the
  // samples.
  file_ << "RIFF", number(36 + size, 4), file_ << "WAVEfmt ", number(16, 4), number(1, 2), number(2, 2);
  number(Mixer::rate, 4), number(Mixer::rate * 4, 4), number(4, 2), number(16, 2), file_ << "data", number(size, 4);
}

void Tape::take(Mixer& mixer, size_t frames) {
  std::vector<float> heard(frames * 2);
  mixer.mix(heard);
  std::vector<std::int16_t> samples(heard.size());
  // Clamped first, since a louder mix would not fit into 16 bits: 1.5 becomes 32767.
  std::ranges::transform(heard, samples.begin(),
                         [](float x) { return std::int16_t(std::lround(std::clamp(x, -1.f, 1.f) * 32767)); });
  file_.write(reinterpret_cast<const char*>(samples.data()), std::streamsize(samples.size() * 2));
  frames_ += std::uint32_t(frames);
}

void Tape::begins(const std::string& clip, float volume) {
  auto& one = begun_[clip];
  one.at.push_back(double(frames_) / Mixer::rate);
  one.volume = std::max(one.volume, volume);
}

std::vector<std::string> Tape::begun() const {
  std::vector<std::string> lines;
  for (auto& [clip, one] : begun_) {
    size_t most = 0;
    double shortest = 1e9;
    // A window of less than one second slides over the starts: with 0, 0.5 and 1.0 the last one
    // pushes out the first, so the most is 2 and the closest 500 ms.
    for (size_t i = 0, first = 0; i < one.at.size(); i++) {
      while (one.at[i] - one.at[first] >= 1) first++;
      most = std::max(most, i - first + 1);
      if (i > 0) shortest = std::min(shortest, one.at[i] - one.at[i - 1]);
    }
    lines.push_back(fmt::format("{} times {} most in a second {}{} volume {:.2f}", clip, one.at.size(), most,
                                one.at.size() > 1 ? fmt::format(" closest {:.0f} ms", shortest * 1000) : "",
                                one.volume));
  }
  return lines;
}

}  // namespace engine
