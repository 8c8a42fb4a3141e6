#include "engine/sound/Sound.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/driver/Driver.h"
#include "engine/frame/Log.h"
#include "engine/frame/World.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/Tape.h"
#include "engine/sound/Unpacker.h"
#include "engine/templates/Templates.h"

namespace engine {
namespace {

/// WAV files.
ClipPtr read(const std::string& path, const std::string& file) {
  SDL_AudioSpec form{};
  Uint8* bytes = nullptr;
  Uint32 size = 0;
  if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1, &form, &bytes, &size)) {
    log::warning("{}: {}", path, SDL_GetError());
    return nullptr;
  }
  std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> owner(bytes, SDL_FreeWAV);
  if (form.format != AUDIO_S16LSB || form.channels < 1 || form.channels > 2 || form.freq <= 0 ||
      size < 2u * form.channels) {
    log::warning("{}: only 16-bit sound with one or two channels can be played", path);
    return nullptr;
  }
  auto clip = std::make_shared<Clip>();
  clip->path = path;
  clip->rate = form.freq;
  clip->channels = form.channels;
  auto* samples = reinterpret_cast<const std::int16_t*>(bytes);
  clip->samples.assign(samples, samples + size / 2 / form.channels * form.channels);
  return clip;
}

const DriverCommand sounds("sounds\nwhat is playing", [](Driver& driver, Words) -> Answer {
  std::vector<std::string> lines;
  for (auto& one : driver.world().part<Sounds>().mixer().playing())
    lines.push_back(
        fmt::format("{} volume {:.2f} pitch {:.2f}{}", one.clip, one.volume, one.pitch, one.loop ? " loop" : ""));
  return lines;
});

}  // namespace

Sounds::Sounds(World& world) : world_(world), mixer_(std::make_unique<Mixer>()) {
  if (world.device().startSound(Mixer::rate, [mixer = mixer_.get()](std::span<float> stereo) { mixer->mix(stereo); }))
    return;
  world.during(Step::frameEnd, [this, part = 0.0]() mutable {
    part += world_.time().delta * double(Mixer::rate);
    auto whole = size_t(part);
    part -= double(whole);
    tape_ ? tape_->take(*mixer_, whole) : mixer_->skip(whole);
  });
}

Sounds::~Sounds() { world_.device().stopSound(); }

void Sounds::record(std::unique_ptr<Tape> tape) { tape_ = std::move(tape); }

ClipPtr Sounds::clip(std::string_view path) {
  auto [place, fresh] = clips_.try_emplace(std::string(path));
  if (!fresh) return place->second;
  auto& files = world_.part<ResourceFiles>();
  if (auto file = files.read(place->first + ".wav"))
    place->second = read(place->first, *file);
  else if (auto packed = files.read(place->first + ".ogg"))
    place->second = Unpacker::clip(place->first, std::move(*packed));
  return place->second;
}

// --- sources ---------------------------------------------------------------------------------------------------------

REGISTER_ELEMENT(SoundSource, "sound");

SoundSource::SoundSource() {
  detail::setting(*this, path_, "clip", std::string());
  detail::setting(*this, loop_, "loop", false);
  detail::setting(*this, volume_, "volume", 1.f);
  detail::setting(*this, pitch_, "pitch", 1.f);
  detail::setting(*this, playing_, "playing", false);
}

void SoundSource::setClip(ClipPtr clip) {
  if (clip == clip_) return;
  stop();
  clip_ = std::move(clip);
}

void SoundSource::play(double from, double wait) {
  stop();
  if (!clip_ || !active()) return;
  voice_ = std::make_shared<Voice>();
  voice_->clip = clip_;
  voice_->volume = volume_;
  voice_->pitch = pitch_;
  voice_->loop = loop_;
  voice_->fade = fade_;
  voice_->pan = pan_;
  voice_->wait = size_t(wait * Mixer::rate);
  if (from > 0) {
    voice_->at = std::fmod(from * clip_->rate, double(clip_->frames()));
    voice_->gain = 0;  // in the middle of a piece, which fades in
  }
  auto& all = world().part<Sounds>();
  all.begun_++;
  if (all.tape_) all.tape_->begins(clip_->path, volume_);
  all.mixer().add(voice_);
}

void SoundSource::stop() {
  if (!voice_) return;
  world().part<Sounds>().mixer().with([&] { voice_->stopping = true; });
  voice_ = nullptr;
}

bool SoundSource::playing() const {
  return voice_ && world().part<Sounds>().mixer().with([&] { return !voice_->ended; });
}

double SoundSource::position() const {
  if (!voice_) return 0;
  return world().part<Sounds>().mixer().with([&] { return voice_->ended ? 0 : voice_->at / clip_->rate; });
}

void SoundSource::apply() {
  if (!voice_) return;
  world().part<Sounds>().mixer().with([&] {
    voice_->volume = volume_;
    voice_->pitch = pitch_;
    voice_->loop = loop_;
  });
}

void SoundSource::setVolume(float volume) {
  volume_ = std::isfinite(volume) ? std::max(volume, 0.f) : 0;
  apply();
}

void SoundSource::setPitch(float pitch) {
  pitch_ = std::isfinite(pitch) ? std::clamp(pitch, 0.f, 100.f) : 1;
  apply();
}

void SoundSource::setLoop(bool loop) {
  loop_ = loop;
  apply();
}

void SoundSource::enabled() {
  if (!clip_ && !path_.empty()) clip_ = world().part<Sounds>().clip(path_);
  if (playing_) play();
}

void SoundSource::disabled() { stop(); }

}  // namespace engine
