#include "engine/sound/Mixer.h"

#include <algorithm>
#include <cmath>

#include "engine/sound/Sound.h"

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

template <int channels>
void add(Voice& voice, std::span<float> stereo) {
  const Clip& clip = *voice.clip;
  const double step = double(voice.pitch) * clip.rate / Mixer::rate;
  const size_t count = clip.frames();
  const float target = voice.stopping ? 0 : voice.volume, swing = 1 / (Mixer::rate * voice.fade);
  for (size_t i = 0; i < stereo.size(); i += 2) {
    voice.gain += std::clamp(target - voice.gain, -swing, swing);
    auto here = size_t(voice.at);
    size_t next = here + 1 < count ? here + 1 : voice.loop ? 0 : here;
    auto part = float(voice.at - double(here));
    auto sample = [&](int channel) {
      float a = clip.samples[here * channels + size_t(channel)], b = clip.samples[next * channels + size_t(channel)];
      return (a + (b - a) * part) * voice.gain / 32768;
    };
    float left = sample(0);
    stereo[i] += left;
    stereo[i + 1] += channels == 2 ? sample(channels - 1) : left;
    if (!advance(voice, step) || (voice.stopping && voice.gain <= 0)) {
      voice.ended = true;
      return;
    }
  }
}

/// Leaves quiet sound alone and bends what is too loud, where cutting it off would crackle.
float bent(float x) {
  constexpr float knee = 0.8f;
  float size = std::abs(x);
  return size <= knee ? x : std::copysign(knee + (1 - knee) * std::tanh((size - knee) / (1 - knee)), x);
}

}  // namespace

void Mixer::add(std::shared_ptr<Voice> voice) {
  std::lock_guard hold(lock_);
  voices_.push_back(std::move(voice));
}

void Mixer::mix(std::span<float> stereo) {
  std::fill(stereo.begin(), stereo.end(), 0.f);
  std::lock_guard hold(lock_);
  for (auto& voice : voices_) {
    if (voice->gain < 0) voice->gain = voice->volume;
    if (voice->clip->channels == 2)
      engine::add<2>(*voice, stereo);
    else
      engine::add<1>(*voice, stereo);
  }
  drop();
  for (float& sample : stereo) sample = bent(sample);
}

void Mixer::skip(size_t frames) {
  std::lock_guard hold(lock_);
  if (voices_.empty()) return;
  for (auto& voice : voices_) {
    voice->gain = voice->volume;
    voice->ended = voice->stopping || !advance(*voice, double(frames) * voice->pitch * voice->clip->rate / rate);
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
