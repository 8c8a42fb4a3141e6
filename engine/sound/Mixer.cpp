#include "engine/sound/Mixer.h"

#include <algorithm>
#include <cmath>

#include "engine/sound/Sound.h"
#include "engine/sound/Unpacker.h"

namespace engine {
namespace {

/// Moves a voice on by some frames of the output. False when its clip has ended.
bool advance(Voice& voice, double steps) {
  voice.at += steps;
  auto length = double(voice.clip->frames());
  if (voice.at < length) return true;
  if (!voice.loop) return false;
  voice.at = std::fmod(voice.at, length);
  return true;
}

/// How many of the next frames pass before a voice begins. One that is stopped before that has ended.
size_t waited(Voice& voice, size_t frames) {
  const size_t passed = std::min(voice.wait, frames);
  voice.wait -= passed;
  voice.ended = voice.stopping && passed > 0;
  return passed;
}

/// Leaves quiet sound alone and bends what is too loud, where cutting it off would crackle.
float bent(float x) {
  constexpr float knee = 0.8f;
  float size = std::abs(x);
  return size <= knee ? x : std::copysign(knee + (1 - knee) * std::tanh((size - knee) / (1 - knee)), x);
}

}  // namespace

/// So many frames of a voice's clip from one on, in a row. What follows its end is its beginning, or silence.
const std::int16_t* Mixer::samples(Voice& voice, size_t from, size_t count) {
  const Clip& clip = *voice.clip;
  if (!clip.packed.empty()) {
    if (!voice.unpacker) voice.unpacker = std::make_shared<Unpacker>(voice.clip);
    return voice.unpacker->frames(from, count, voice.loop);
  }
  const auto channels = size_t(clip.channels);
  if (from + count <= clip.frames()) return &clip.samples[from * channels];
  wrapped_.assign(count * channels, 0);
  for (size_t i = 0; i < wrapped_.size(); i++) {
    size_t at = from * channels + i;
    if (at < clip.samples.size() || voice.loop) wrapped_[i] = clip.samples[at % clip.samples.size()];
  }
  return wrapped_.data();
}

template <int channels>
void Mixer::add(Voice& voice, std::span<float> stereo) {
  const double step = double(voice.pitch) * voice.clip->rate / rate, begun = std::floor(voice.at);
  const auto length = double(voice.clip->frames());
  const size_t count = size_t(step * double(stereo.size() / 2)) + 3;
  const std::int16_t* clip = samples(voice, size_t(begun), count);
  const float target = voice.stopping ? 0 : voice.volume, swing = 1 / (rate * voice.fade);
  const float toLeft = std::min(1.f, 1 - voice.pan) / 32768, toRight = std::min(1.f, 1 + voice.pan) / 32768;
  double at = voice.at - begun;
  for (size_t i = 0; i < stereo.size(); i += 2, at += step) {
    if ((!voice.loop && begun + at >= length) || (voice.stopping && voice.gain <= 0)) {
      voice.ended = true;
      return;
    }
    voice.gain += std::clamp(target - voice.gain, -swing, swing);
    const auto here = size_t(at) * channels;
    const auto part = float(at - std::floor(at));
    auto sample = [&](size_t channel) {
      float a = clip[here + channel], b = clip[here + channels + channel];
      return (a + (b - a) * part) * voice.gain;
    };
    const float left = sample(0);
    stereo[i] += left * toLeft;
    stereo[i + 1] += (channels == 2 ? sample(1) : left) * toRight;
  }
  voice.at = begun + at;
  if (voice.at >= length) voice.loop ? voice.at = std::fmod(voice.at, length) : voice.ended = true;
}

void Mixer::add(std::shared_ptr<Voice> voice) {
  std::lock_guard hold(lock_);
  voices_.push_back(std::move(voice));
}

void Mixer::mix(std::span<float> stereo) {
  std::fill(stereo.begin(), stereo.end(), 0.f);
  std::lock_guard hold(lock_);
  for (auto& voice : voices_) {
    const std::span<float> rest = stereo.subspan(2 * waited(*voice, stereo.size() / 2));
    if (voice->ended || rest.empty()) continue;
    if (voice->gain < 0) voice->gain = voice->volume;
    if (voice->clip->channels == 2)
      add<2>(*voice, rest);
    else
      add<1>(*voice, rest);
  }
  drop();
  for (float& sample : stereo) sample = bent(sample);
}

void Mixer::skip(size_t frames) {
  std::lock_guard hold(lock_);
  if (voices_.empty()) return;
  for (auto& voice : voices_) {
    const auto passed = double(frames - waited(*voice, frames));
    voice->gain = voice->volume;
    voice->ended = voice->stopping || !advance(*voice, passed * voice->pitch * voice->clip->rate / rate);
  }
  drop();
}

void Mixer::drop() {
  std::erase_if(voices_, [](auto& voice) { return voice->ended; });
}

std::vector<Mixer::Playing> Mixer::playing() {
  std::lock_guard hold(lock_);
  std::vector<Playing> all;
  for (auto& voice : voices_)
    if (!voice->stopping) all.push_back({voice->clip->path, voice->volume, voice->pitch, voice->loop});
  return all;
}

}  // namespace engine
