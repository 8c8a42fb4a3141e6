/*
 * Decodes Ogg Vorbis from memory piece by piece, as playback asks for it. clip() opens the file
 * once to learn its rate, channels and length; an Unpacker then opens the same bytes again and
 * keeps decoded samples in a buffer that starts at frame first_. Consecutive requests move that
 * buffer on, and only a jump beyond it seeks.
 */
#include "engine/sound/Unpacker.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstring>

#include "engine/frame/Log.h"
#include "engine/sound/Sound.h"

namespace engine {

/// The library's reader over the bytes in memory.
struct Unpacker::File {
  // Only a reference: the clip that owns the bytes must outlive this reader.
  const std::string& bytes;
  size_t at = 0;
  OggVorbis_File reader{};
  bool open = false;

  explicit File(const std::string& from) : bytes(from) {
    ov_callbacks calls{
        [](void* to, size_t size, size_t count, void* me) {
          auto& file = *static_cast<File*>(me);
          size_t fit = std::min(size * count, file.bytes.size() - file.at);
          std::memcpy(to, file.bytes.data() + file.at, fit);
          file.at += fit;
          return size ? fit / size : 0;
        },
        [](void* me, ogg_int64_t offset, int whence) {
          auto& file = *static_cast<File*>(me);
          auto size = ogg_int64_t(file.bytes.size());
          // With 100 bytes, -10 from the end gives 90. The end itself is allowed, since the
          // library goes there to learn the size.
          ogg_int64_t to = offset + (whence == SEEK_CUR ? ogg_int64_t(file.at) : whence == SEEK_END ? size : 0);
          if (to < 0 || to > size) return -1;
          file.at = size_t(to);
          return 0;
        },
        nullptr, [](void* me) { return long(static_cast<File*>(me)->at); }};
    open = ov_open_callbacks(this, &reader, nullptr, 0, calls) == 0;
  }
  ~File() {
    if (open) ov_clear(&reader);
  }
};

Unpacker::Unpacker(std::shared_ptr<const Clip> clip) : clip_(std::move(clip)) {
  file_ = std::make_unique<File>(clip_->packed);
}

Unpacker::~Unpacker() = default;

const std::int16_t* Unpacker::frames(size_t from, size_t count, bool loop) {
  const auto channels = size_t(clip_->channels);
  // The way forward from first_, around the clip's end: at length 1000, from 900 to 100 it is 200
  // frames. clip() lets no length of 0 through, which would break the remainder.
  const size_t length = clip_->frames(), passed = (from + length - first_) % length;
  if (passed * channels <= ahead_.size()) {
    ahead_.erase(ahead_.begin(), ahead_.begin() + std::ptrdiff_t(passed * channels));
  } else {
    ahead_.clear();
    if (file_->open) ov_pcm_seek(&file_->reader, ogg_int64_t(from));
  }
  first_ = from;
  // Decoding may bring more than was asked for; the rest waits for the next call. Two fruitless
  // reads in a row end in silence, so the loop cannot hang.
  for (bool again = false; ahead_.size() < count * channels;) {
    std::int16_t samples[4096];
    int part = 0;
    long read =
        file_->open ? ov_read(&file_->reader, reinterpret_cast<char*>(samples), sizeof samples, 0, 2, 1, &part) : 0;
    if (read > 0) {
      ahead_.insert(ahead_.end(), samples, samples + size_t(read) / 2);
      again = false;
    } else if (!again && file_->open && (read < 0 || (loop && ov_pcm_seek_lap(&file_->reader, 0) == 0))) {
      again = true;  // a damaged place lies behind us; or the end flows into the beginning
    } else {
      ahead_.resize(count * channels);
    }
  }
  return ahead_.data();
}

std::shared_ptr<Clip> Unpacker::clip(const std::string& path, std::string file) {
  auto clip = std::make_shared<Clip>();
  clip->path = path;
  clip->packed = std::move(file);
  File opened(clip->packed);
  const vorbis_info* form = opened.open ? ov_info(&opened.reader, -1) : nullptr;
  const ogg_int64_t length = form ? ov_pcm_total(&opened.reader, -1) : 0;
  // Without a form the length is 0, so the form is not touched then.
  if (length <= 0 || form->channels > 2) {
    log::warning("{}: no sound with one or two channels", path);
    return nullptr;
  }
  clip->rate = int(form->rate);
  clip->channels = form->channels;
  clip->length = size_t(length);
  return clip;
}

}  // namespace engine
