#include "engine/draw/Textures.h"

#include <GLES3/gl3.h>
#include <SDL_image.h>

#include "engine/frame/Log.h"

namespace engine {
namespace {

constexpr int pageSize = 2048;                   // every phone with this interface can
constexpr size_t firstPages = 2, mostPages = 8;  // 16 MB each
constexpr int largestShared = 1024;              // a longer side gets a texture of its own
constexpr int largest = 4096;
constexpr size_t mostOwnBytes = 128u << 20;
constexpr float steps = 2;  // sizes at which a picture is drawn, for each doubling

std::uint16_t part(int pixel, int size) { return std::uint16_t(std::int64_t(pixel) * 65535 / size); }

/// Magenta squares: nobody overlooks them.
Pixels standIn(int width, int height) {
  Pixels made{width, height, std::vector<std::uint8_t>(size_t(width) * height * 4, 255)};
  int square = std::max(std::min(width, height) / 4, 1);
  for (int y = 0; y < height; y++)
    for (int x = 0; x < width; x++) {
      auto* pixel = &made.bytes[(size_t(y) * width + x) * 4];
      bool dark = (x / square + y / square) % 2;
      pixel[0] = pixel[2] = dark ? 40 : 255;
      pixel[1] = dark ? 40 : 0;
    }
  return made;
}

unsigned makeTexture(int width, int height, int pages) {
  unsigned name = 0;
  glGenTextures(1, &name);
  glBindTexture(GL_TEXTURE_2D_ARRAY, name);
  glTexStorage3D(GL_TEXTURE_2D_ARRAY, 1, GL_RGBA8, width, height, pages);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  return name;
}

}  // namespace

/// What the renderer keeps with a picture: its image for each size at which it was needed.
struct Textures::Levels {
  static constexpr int lowest = -8, count = 15;
  std::uint64_t owner;
  std::uint32_t version;
  float base;
  Image images[count];
};

Textures::Textures(std::filesystem::path content, Fonts& fonts, std::function<void()> flush)
    : content_(std::move(content)), fonts_(fonts), flush_(std::move(flush)) {
  static std::uint64_t made = 0;
  owner_ = ++made;
  own_.resize(1);  // 0 stands for the pages
  addPages(firstPages);
}

Textures::~Textures() {
  glDeleteTextures(1, &pagesName_);
  for (auto& own : own_)
    if (own.name) glDeleteTextures(1, &own.name);
}

void Textures::empty(Page& page) {
  page.shelves.clear();
  page.top = 0;
  page.stamp++;
}

void Textures::startFrame(float base) {
  frame_++;
  if (std::exchange(base_, base) != base)
    for (auto& page : pages_) empty(page);  // every picture is drawn anew for another size of the screen
  size_t bytes = 0;
  for (auto& own : own_) bytes += own.bytes;
  while (bytes > mostOwnBytes) {
    Own* oldest = nullptr;
    for (auto& own : own_)
      if (own.name && own.lastUse + 1 < frame_ && (!oldest || own.lastUse < oldest->lastUse)) oldest = &own;
    if (!oldest) break;  // all of it is on the screen
    bytes -= std::exchange(oldest->bytes, 0);
    glDeleteTextures(1, &oldest->name);
    oldest->name = 0;
    oldest->stamp++;
  }
}

void Textures::bind(std::uint32_t texture) const {
  glBindTexture(GL_TEXTURE_2D_ARRAY, texture == 0 ? pagesName_ : own_[texture].name);
}

bool Textures::alive(const Image& image) {
  if (image.stamp == 0) return false;
  if (image.texture == 0) {
    Page& page = pages_[image.page];
    if (page.stamp != image.stamp) return false;
    page.lastUse = frame_;
  } else {
    Own& own = own_[image.texture];
    if (own.stamp != image.stamp) return false;
    own.lastUse = frame_;
  }
  return true;
}

void Textures::addPages(size_t count) {
  size_t old = pages_.size();
  unsigned name = makeTexture(pageSize, pageSize, int(old + count));
  if (old > 0) {
    unsigned buffer = 0;
    GLint before = 0;
    glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &before);
    glGenFramebuffers(1, &buffer);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, buffer);
    for (int page = 0; page < int(old); page++) {
      glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, pagesName_, 0, page);
      glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, 0, 0, page, 0, 0, pageSize, pageSize);
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, unsigned(before));
    glDeleteFramebuffers(1, &buffer);
    glDeleteTextures(1, &pagesName_);
  }
  pagesName_ = name;
  pages_.resize(old + count);
}

/// Finds room on a shelf that is not much too high, else opens a new one.
bool Textures::place(int width, int height, size_t& page, int& x, int& y) {
  for (page = 0; page < pages_.size(); page++) {
    Page& one = pages_[page];
    Shelf* best = nullptr;
    for (auto& shelf : one.shelves)
      if (shelf.height >= height && shelf.height <= height + height / 3 + 4 && shelf.x + width <= pageSize &&
          (!best || shelf.height < best->height))
        best = &shelf;
    int rounded = std::min((height + 3) / 4 * 4, pageSize - one.top);
    if (!best && rounded >= height) {
      one.shelves.push_back({one.top, rounded, 0});
      one.top += rounded;
      best = &one.shelves.back();
    }
    if (!best) continue;
    x = best->x;
    y = best->y;
    best->x += width;
    return true;
  }
  return false;
}

Image Textures::add(const Pixels& pixels, bool edges) {
  int width = pixels.width + 2, height = pixels.height + 2;  // a rim, so that neighbours do not shine through
  size_t page;
  int x, y;
  if (!place(width, height, page, x, y)) {
    flush_();
    if (pages_.size() < mostPages) {
      addPages(pages_.size());
    } else {
      empty(*std::min_element(pages_.begin(), pages_.end(), [](auto& a, auto& b) { return a.lastUse < b.lastUse; }));
    }
    place(width, height, page, x, y);
  }

  std::vector<std::uint8_t> rimmed(size_t(width) * height * 4);
  for (int row = 0; row < height; row++) {
    int from = std::clamp(row - 1, 0, pixels.height - 1);
    if (!edges && from != row - 1) continue;
    auto* to = &rimmed[size_t(row) * width * 4];
    auto* source = &pixels.bytes[size_t(from) * pixels.width * 4];
    std::memcpy(to + 4, source, size_t(pixels.width) * 4);
    if (!edges) continue;
    std::memcpy(to, source, 4);
    std::memcpy(to + size_t(width - 1) * 4, source + size_t(pixels.width - 1) * 4, 4);
  }
  glBindTexture(GL_TEXTURE_2D_ARRAY, pagesName_);
  glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, x, y, int(page), width, height, 1, GL_RGBA, GL_UNSIGNED_BYTE, rimmed.data());
  images_++;
  pages_[page].lastUse = frame_;
  return {0,
          pages_[page].stamp,
          std::uint16_t(page),
          part(x + 1, pageSize),
          part(x + 1 + pixels.width, pageSize),
          part(y + 1 + pixels.height, pageSize),
          part(y + 1, pageSize)};
}

Image Textures::addOwn(const Pixels& pixels) {
  size_t free = 1;
  while (free < own_.size() && own_[free].name) free++;
  if (free == own_.size()) own_.emplace_back();
  Own& own = own_[free];
  own.name = makeTexture(pixels.width, pixels.height, 1);
  own.bytes = pixels.bytes.size();
  own.lastUse = frame_;
  glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, 0, 0, 0, pixels.width, pixels.height, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                  pixels.bytes.data());
  return {std::uint32_t(free), own.stamp, 0, 0, 65535, 65535, 0};
}

Pixels Textures::read(const Picture& picture, int width, int height) const {
  if (picture.missing) return standIn(width, height);
  auto file = (content_ / (picture.path + ".svg")).string();
  SDL_RWops* stream = SDL_RWFromFile(file.c_str(), "rb");
  std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> drawn(
      stream ? IMG_LoadSizedSVG_RW(stream, width, height) : nullptr, SDL_FreeSurface);
  if (stream) SDL_RWclose(stream);
  if (drawn && drawn->format->format != SDL_PIXELFORMAT_RGBA32)
    drawn.reset(SDL_ConvertSurfaceFormat(drawn.get(), SDL_PIXELFORMAT_RGBA32, 0));
  if (!drawn) {
    log::error("the picture {} cannot be drawn: {}", picture.path, SDL_GetError());
    return standIn(width, height);
  }
  Pixels made{drawn->w, drawn->h, std::vector<std::uint8_t>(size_t(drawn->w) * drawn->h * 4)};
  for (int y = 0; y < drawn->h; y++) {
    auto* from = static_cast<const std::uint8_t*>(drawn->pixels) + size_t(y) * drawn->pitch;
    auto* to = &made.bytes[size_t(y) * drawn->w * 4];
    for (int x = 0; x < drawn->w; x++, from += 4, to += 4) {
      for (int c = 0; c < 3; c++) to[c] = std::uint8_t((from[c] * from[3] + 127) / 255);
      to[3] = from[3];
    }
  }
  return made;
}

const Image& Textures::picture(const Picture& picture, float scale) {
  auto* levels = static_cast<Levels*>(picture.texture.get());
  if (!levels || levels->owner != owner_ || levels->version != version_ || levels->base != base_) {
    auto fresh = std::make_shared<Levels>(Levels{owner_, version_, base_, {}});
    levels = fresh.get();
    picture.texture = std::move(fresh);
  }
  // The natural size is drawn exactly; above it the next step that is at most slightly too small.
  int step = int(std::ceil(std::log2(std::max(scale / base_, 1e-3f)) * steps - 0.4f));
  int level = std::clamp(step - Levels::lowest, 0, Levels::count - 1);
  Image& image = levels->images[level];
  if (alive(image)) return image;

  float factor = base_ * std::exp2(float(level + Levels::lowest) / steps);
  factor = std::min(factor, largest / std::max(picture.size.x, picture.size.y));
  auto pixels = [&](float length) { return std::max(int(std::lround(length * factor)), 1); };
  Pixels drawn = read(picture, pixels(picture.size.x), pixels(picture.size.y));
  return image = std::max(drawn.width, drawn.height) > largestShared ? addOwn(drawn) : add(drawn, true);
}

const Textures::Letter& Textures::letter(std::uint32_t id, int pixels, int outline) {
  auto& place = letters_[std::uint64_t(id) << 32 | std::uint64_t(pixels) << 12 | unsigned(outline)];
  if (place && ready(*place)) return *place;
  LetterImage drawn = fonts_.draw(id, pixels, outline);
  if (!place) place = std::make_unique<Letter>();
  place->corner = drawn.corner;
  place->size = {float(drawn.width), float(drawn.height)};
  if (drawn.width > 0) {
    Pixels white{drawn.width, drawn.height, {}};
    white.bytes.reserve(drawn.coverage.size() * 4);
    for (std::uint8_t value : drawn.coverage) white.bytes.insert(white.bytes.end(), 4, value);
    place->image = add(white, false);
  }
  return *place;
}

const Image& Textures::white() {
  if (!alive(white_)) {
    white_ = add({4, 4, std::vector<std::uint8_t>(64, 255)}, true);
  }
  return white_;
}

Textures::Use Textures::use() const {
  Use use{int(pages_.size()), 0, images_, 0};
  for (auto& page : pages_) use.used += page.top > 0;
  for (auto& own : own_) use.own += own.name != 0;
  return use;
}

}  // namespace engine
