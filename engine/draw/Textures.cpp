/*
 * Keeps pictures and letters as images in array textures: small ones are packed on shelves of
 * shared pages, large pictures get a texture each. `startFrame` comes first and settles the size
 * to paint for and what may be dropped; after it `picture`, `letter` and `white` hand out images,
 * and make those that are absent. An image carries the stamp of its place, and clearing that place
 * raises the stamp, so `alive` recognises images whose pixels are gone. What one frame lacked or
 * had to stretch is counted, and the next `startFrame` decides by it whether to add a page or drop
 * the images of a former screen size.
 */
#include "engine/draw/Textures.h"

#include <GLES3/gl3.h>

namespace engine {
namespace {

constexpr int pageSize = 2048;  // every phone with this interface can
// 16 MB each. All screens fit on the first ones, an evening needs one more. To add it takes longer than a frame has.
constexpr size_t firstPages = 3, mostPages = 8;
constexpr int largestShared = 400;  // a longer side gets a texture of its own; a dozen of them would fill a page
constexpr int largest = 4096;
constexpr size_t mostOwnBytes = 128u << 20;
// Neighbouring sizes thus differ by the square root of 2, about 1.41.
constexpr float steps = 2;                  // sizes at which a picture is painted, for each doubling
constexpr double rest = 0.25;               // seconds until a window that was pulled has found its size
constexpr size_t mostUploaded = 6'000'000;  // bytes a frame; the rest waits for the next one

// Turns a pixel edge into a fraction of the texture, rounded down: 1024 of 2048 gives 32767, and
// 2048 gives 65535.
std::uint16_t part(int pixel, int size) { return std::uint16_t(std::int64_t(pixel) * 65535 / size); }

// Leaves the new texture bound, which `addPages` and `addOwn` rely on for their next copy or
// upload. The storage is immutable, so more pages always mean a new texture.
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
  // Steps -8 to 6, which are 1/16 to 8 times the base size.
  static constexpr int lowest = -8, count = 15;
  std::uint64_t owner;
  std::uint32_t version;
  float base;
  Image former = {};  ///< from before the screen changed its size
  Image images[count] = {};
  // Paintings under way, one for each size; null when none was asked for or its result has been
  // taken.
  std::shared_ptr<Painters::Work> works[count] = {};
};

Textures::Textures(std::filesystem::path content, Fonts& fonts, std::function<void()> flush)
    : painters_(std::move(content)), fonts_(fonts), flush_(std::move(flush)) {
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

// Raising the stamp is what invalidates all images on the page; the old pixels stay until others
// overwrite them.
void Textures::empty(Page& page) {
  page.shelves.clear();
  page.top = 0;
  page.stamp++;
  page.former = false;
}

// The entry stays in `own_`, because images refer to it by index, and its stamp goes on counting,
// so that a later texture in the same entry is not taken for this one.
void Textures::remove(Own& own) {
  glDeleteTextures(1, &own.name);
  own.name = 0;
  own.bytes = 0;
  own.stamp++;
  own.former = false;
}

void Textures::removeFormer() {
  former_ = false;
  for (auto& page : pages_)
    if (page.former) empty(page);
  for (auto& own : own_)
    if (own.name && own.former) remove(own);
}

void Textures::startFrame(float base, double seconds, Unpainted how) {
  frame_++;
  how_ = how;
  uploaded_ = 0;
  // Uses the counts of the frame before, so it must come before they are reset. Former images go
  // only after a frame that neither stretched nor lacked anything.
  if (former_ && std::exchange(standingIn_, 0) == 0 && lacking_ == 0) removeFormer();
  // Room is made while the screen stands still anyway, and not when something moves on it.
  if (lacking_ > 0 && pages_.size() < mostPages && pages_.back().top > pageSize * 3 / 4) addPages(1);
  lacking_ = standingIn_ = 0;
  if (std::exchange(shownBase_, base) != base) changedAt_ = seconds;
  if (base_ != base && (base_ == 0 || how != Unpainted::standIn || seconds >= changedAt_ + rest)) {
    base_ = base;
    former_ = true;
    for (auto& page : pages_) page.former = page.top > 0;
    for (auto& own : own_) own.former = true;
    if (how != Unpainted::standIn) removeFormer();
  }
  size_t bytes = 0;
  for (auto& own : own_) bytes += own.bytes;
  while (bytes > mostOwnBytes) {
    Own* oldest = nullptr;
    // `frame_` is already the new frame: in frame 10 a texture used in 9 stays, and one last used
    // in 8 may go.
    for (auto& own : own_)
      if (own.name && own.lastUse + 1 < frame_ && (!oldest || own.lastUse < oldest->lastUse)) oldest = &own;
    if (!oldest) break;  // all of it is on the screen
    bytes -= oldest->bytes;
    remove(*oldest);
  }
}

void Textures::bind(std::uint32_t texture) const {
  glBindTexture(GL_TEXTURE_2D_ARRAY, texture == 0 ? pagesName_ : own_[texture].name);
}

// Also marks the place as used in this frame, which keeps it from being chosen for removal. Stamps
// of places begin at 1, so an image that was never filled, with stamp 0, is dead.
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

// Copies the old pages layer by layer into a larger texture. Page numbers and stamps stay the
// same, so existing images remain valid, and `bind` finds the new name through texture 0.
void Textures::addPages(size_t count) {
  size_t old = pages_.size();
  unsigned name = makeTexture(pageSize, pageSize, int(old + count));
  if (old > 0) {
    unsigned buffer = 0;
    GLint before = 0;
    // Drawing may be going on into another framebuffer, so the binding for reading is put back
    // afterwards.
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
    // A former page is to be emptied as a whole, and a new image on it would be lost with the
    // rest.
    if (one.former) continue;
    Shelf* best = nullptr;
    // For a height of 30 a shelf may be 30 to 44 high; the lowest that fits wins, to waste little.
    for (auto& shelf : one.shelves)
      if (shelf.height >= height && shelf.height <= height + height / 3 + 4 && shelf.x + width <= pageSize &&
          (!best || shelf.height < best->height))
        best = &shelf;
    // Rounds up to a multiple of 4, so 30 opens a shelf of 32 that similar heights can share. At
    // the foot of a page it takes what is left, if that is enough.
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

Image Textures::add(const Pixels& rimmed) {
  int width = rimmed.width, height = rimmed.height;
  size_t page;
  int x, y;
  if (!place(width, height, page, x, y)) {
    if (pages_.size() < mostPages) {
      addPages(1);
    } else {
      // What was collected for drawing may still point at the page about to be emptied, so it must
      // be drawn before its pixels are replaced.
      flush_();
      empty(*std::min_element(pages_.begin(), pages_.end(), [](auto& a, auto& b) { return a.lastUse < b.lastUse; }));
    }
    place(width, height, page, x, y);
  }
  glBindTexture(GL_TEXTURE_2D_ARRAY, pagesName_);
  glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, x, y, int(page), width, height, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                  rimmed.bytes.data());
  images_++;
  pages_[page].lastUse = frame_;
  // The edges leave out the rim of one pixel, so linear filtering at the border reads the rim and
  // not a neighbour. The first row is the top one, hence `upper` is the smaller value.
  return {0,
          pages_[page].stamp,
          std::uint16_t(page),
          part(x + 1, pageSize),
          part(x + width - 1, pageSize),
          part(y + height - 1, pageSize),
          part(y + 1, pageSize)};
}

Image Textures::addOwn(const Pixels& pixels) {
  // Starts at 1, since index 0 means the shared pages, and reuses an entry whose texture was
  // removed.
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

const Image* Textures::picture(const Picture& picture, float scale) {
  auto* levels = static_cast<Levels*>(picture.texture.get());
  if (!levels || levels->owner != owner_ || levels->version != version_ || levels->base != base_) {
    auto fresh = std::make_shared<Levels>(Levels{owner_, version_, base_});
    if (levels && levels->owner == owner_) {
      fresh->former = levels->former;
      for (auto& image : levels->images)  // the largest comes last
        if (alive(image)) fresh->former = image;
    }
    levels = fresh.get();
    picture.texture = std::move(fresh);
  }
  // The natural size is painted exactly; above it the next step that is at most slightly too small.
  int step = int(std::ceil(std::log2(std::max(scale / base_, 1e-3f)) * steps - 0.4f));
  int level = std::clamp(step - Levels::lowest, 0, Levels::count - 1);
  Image& image = levels->images[level];
  if (alive(image)) return &image;

  // Searches outwards from the wanted size, the larger neighbour first, since shrinking loses less
  // than stretching.
  auto another = [&]() -> const Image* {
    for (int away = 1; away < Levels::count; away++)
      for (int other : {level + away, level - away})
        if (other >= 0 && other < Levels::count && alive(levels->images[other])) return &levels->images[other];
    return alive(levels->former) ? &levels->former : nullptr;
  };
  if (base_ != shownBase_)
    if (auto found = another()) return found;  // sharp sizes are worth their while once the window rests

  auto& work = levels->works[level];
  if (!work) {
    float factor = base_ * std::exp2(float(level + Levels::lowest) / steps);
    // Holds the longer side at 4096 pixels: 1000 units at a factor of 8 would need 8000, so the
    // factor drops to 4.096.
    factor = std::min(factor, largest / std::max(picture.size.x, picture.size.y));
    auto pixels = [&](float length) { return std::max(int(std::lround(length * factor)), 1); };
    int width = pixels(picture.size.x), height = pixels(picture.size.y);
    work = painters_.paint(picture.path, picture.missing, width, height, std::max(width, height) <= largestShared);
  }
  if (how_ == Unpainted::await) painters_.wait(*work);
  // The first upload of a frame passes whatever its size; otherwise a picture above the limit
  // would never get its turn.
  auto fits = [&] { return uploaded_ == 0 || uploaded_ + work->bytes() <= mostUploaded; };
  if (how_ == Unpainted::await || (how_ == Unpainted::standIn && work->done() && fits())) {
    // Must be read before `work` is given up in the next line. Painted with a rim means it belongs
    // on the shared pages.
    bool shared = work->rim();
    Pixels painted = std::exchange(work, nullptr)->take();
    uploaded_ += painted.bytes.size();
    image = shared ? add(painted) : addOwn(painted);
    image.opaque = painted.opaque;
    return &image;
  }
  auto found = another();
  (found && how_ == Unpainted::standIn ? standingIn_ : lacking_)++;
  return found;
}

const Textures::Letter& Textures::letter(std::uint32_t id, int pixels, int outline) {
  // The key holds the id in the upper 32 bits, then 20 bits for `pixels` and 12 for `outline`, so
  // an outline must stay below 4096.
  auto& place = letters_[std::uint64_t(id) << 32 | std::uint64_t(pixels) << 12 | unsigned(outline)];
  if (place && ready(*place)) return *place;
  LetterImage drawn = fonts_.draw(id, pixels, outline);
  // A letter whose page was emptied is drawn again into the same object, so references handed out
  // earlier stay valid even when the map grows.
  if (!place) place = std::make_unique<Letter>();
  place->corner = drawn.corner;
  place->size = {float(drawn.width), float(drawn.height)};
  if (drawn.width > 0) {
    Pixels white{drawn.width, drawn.height, std::vector<std::uint8_t>(drawn.coverage.size() * 4)};
    // All four channels get the coverage, which is white already multiplied by its alpha: 128
    // becomes 128, 128, 128, 128.
    for (size_t i = 0; i < drawn.coverage.size(); i++) std::memset(&white.bytes[i * 4], drawn.coverage[i], 4);
    place->image = add(rimmed(white, false));
  }
  return *place;
}

const Image& Textures::white() {
  if (!alive(white_)) {
    // 6 by 6 pixels of 4 bytes make 144; without the rim, 4 by 4 remain.
    white_ = add({6, 6, std::vector<std::uint8_t>(144, 255)});
    white_.opaque = true;
  }
  return white_;
}

Textures::Use Textures::use() const {
  // `images` counts every image ever put on the pages, including those that were emptied since.
  Use use{int(pages_.size()), 0, images_, 0};
  for (auto& page : pages_) use.used += page.top > 0;
  for (auto& own : own_) use.own += own.name != 0;
  return use;
}

}  // namespace engine
