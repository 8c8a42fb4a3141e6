#include "engine/draw/Painters.h"

#include <SDL_image.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include <pugixml.hpp>

#include "engine/frame/Log.h"

namespace engine {
namespace {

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

constexpr int pixelsOfStrip = 130'000;

/// Makes a file's picture exactly so large, or one strip of it, and answers how many rows that has. By itself the
/// library keeps the proportions and ends the shorter side with a line of half covered pixels: side by side with the
/// next piece of a landscape it shows, and wherever a narrow picture is stretched it becomes a dark band. The first
/// strip has all rows, and the others none, when the file does not say how large the picture is.
int fit(std::string& svg, int width, int height, int strip, int strips) {
  size_t begin = svg.find("<svg"), end = begin == svg.npos ? begin : svg.find('>', begin);
  if (end != svg.npos && svg[end - 1] == '/') end--;
  pugi::xml_document head;
  if (end != svg.npos) head.load_string((svg.substr(begin, end - begin) + "/>").c_str());
  pugi::xml_node root = head.first_child();
  double wide = root.attribute("width").as_double(), high = root.attribute("height").as_double();
  double x = 0, y = 0, w = wide, h = high;
  std::sscanf(root.attribute("viewBox").value(), "%lf %lf %lf %lf", &x, &y, &w, &h);
  if (wide <= 0 || high <= 0) return strip == 0 ? height : 0;

  int from = height * strip / strips, rows = height * (strip + 1) / strips - from;
  svg.insert(end, fmt::format(R"( width="{}" height="{}" viewBox="{} {} {} {}" preserveAspectRatio="none")", width,
                              rows, x, y + h * from / height, w, h * rows / height));  // what is said last counts
  return rows;
}

Pixels read(const std::filesystem::path& content, const std::string& path, int width, int height, int strip,
            int strips) {
  size_t length = 0;
  void* data = SDL_LoadFile((content / (path + ".svg")).string().c_str(), &length);
  std::string svg(static_cast<const char*>(data), length);
  SDL_free(data);
  if ((height = fit(svg, width, height, strip, strips)) == 0) return {width, 0, {}};
  SDL_RWops* stream = SDL_RWFromConstMem(svg.data(), int(svg.size()));
  std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> drawn(stream ? IMG_LoadSizedSVG_RW(stream, width, 0) : nullptr,
                                                             SDL_FreeSurface);
  if (stream) SDL_RWclose(stream);
  if (drawn && drawn->format->format != SDL_PIXELFORMAT_RGBA32)
    drawn.reset(SDL_ConvertSurfaceFormat(drawn.get(), SDL_PIXELFORMAT_RGBA32, 0));
  if (!drawn) {
    log::error("the picture {} cannot be drawn: {}", path, SDL_GetError());
    return standIn(width, height);
  }
  // The library rounds up, sometimes from a whole number.
  int across = std::min(drawn->w, width), down = std::min(drawn->h, height);
  int first = strip == 0 ? 1 : 0, last = strip + 1 == strips ? down - 1 : down;
  Pixels made{across, down, std::vector<std::uint8_t>(size_t(across) * down * 4)};
  std::uint8_t thinnest = 255;
  for (int y = 0; y < down; y++) {
    auto* from = static_cast<const std::uint8_t*>(drawn->pixels) + size_t(y) * drawn->pitch;
    auto* to = &made.bytes[size_t(y) * across * 4];
    for (int x = 0; x < across; x++, from += 4, to += 4) {
      for (int c = 0; c < 3; c++) to[c] = std::uint8_t((from[c] * from[3] + 127) / 255);
      to[3] = from[3];
      if (y >= first && y < last && x > 0 && x + 1 < across) thinnest = std::min(thinnest, from[3]);
    }
  }
  made.opaque = thinnest == 255;
  return made;
}

Pixels joined(std::vector<Pixels> strips) {
  if (strips.size() == 1) return std::move(strips.front());
  Pixels made{strips.front().width, 0, {}, true};
  for (auto& strip : strips) made.height += strip.height;
  made.bytes.reserve(size_t(made.width) * made.height * 4);
  for (auto& strip : strips) {
    made.bytes.insert(made.bytes.end(), strip.bytes.begin(), strip.bytes.end());
    made.opaque &= strip.opaque || strip.height == 0;
  }
  return made;
}

}  // namespace

Pixels rimmed(const Pixels& pixels, bool edges) {
  int width = pixels.width + 2, height = pixels.height + 2;
  Pixels made{width, height, std::vector<std::uint8_t>(size_t(width) * height * 4), pixels.opaque};
  for (int row = 0; row < height; row++) {
    int from = std::clamp(row - 1, 0, pixels.height - 1);
    if (!edges && from != row - 1) continue;
    auto* to = &made.bytes[size_t(row) * width * 4];
    auto* source = &pixels.bytes[size_t(from) * pixels.width * 4];
    std::memcpy(to + 4, source, size_t(pixels.width) * 4);
    if (!edges) continue;
    std::memcpy(to, source, 4);
    std::memcpy(to + size_t(width - 1) * 4, source + size_t(pixels.width - 1) * 4, 4);
  }
  return made;
}

Painters::Painters(std::filesystem::path content) : content_(std::move(content)) {
#ifdef __GLIBC__
  // Else the heap of each thread keeps the room of the largest pictures that it has ever painted.
  mallopt(M_MMAP_THRESHOLD, 1 << 20);
#endif
  int others = int(std::thread::hardware_concurrency()) - 1;
  for (int i = 0; i < std::clamp(others, 1, 7); i++) threads_.emplace_back([this] { run(); });
}

Painters::~Painters() {
  {
    std::lock_guard hold(lock_);
    closed_ = true;
  }
  more_.notify_all();
  for (auto& thread : threads_) thread.join();
}

std::shared_ptr<Painters::Work> Painters::paint(std::string path, bool missing, int width, int height, bool rim) {
  auto work = std::make_shared<Work>();
  work->path_ = std::move(path);
  work->missing_ = missing;
  work->width_ = width;
  work->height_ = height;
  work->rim_ = rim;
  bool isLarge = !missing && width >= height && threads_.size() > 1;
  int strips = isLarge ? (width * height + pixelsOfStrip / 2) / pixelsOfStrip : 1;
  work->strips_.resize(std::clamp<size_t>(size_t(strips), 1, threads_.size()));
  work->unfinished_ = work->strips_.size();
  // To wake a thread costs the frame more than all the rest here: it wakes one, who wakes the next.
  bool first;
  {
    std::lock_guard hold(lock_);
    first = waiting_.empty();
    waiting_.push_back(work);
  }
  if (first) more_.notify_one();
  return work;
}

void Painters::wait(const Work& work) {
  std::unique_lock hold(lock_);
  finished_.wait(hold, [&] { return work.done(); });
}

bool Painters::waitForAll(std::chrono::milliseconds longest) {
  std::unique_lock hold(lock_);
  return finished_.wait_for(hold, longest, [&] { return waiting_.empty() && underWay_ == 0; });
}

void Painters::run() {
  std::unique_lock hold(lock_);
  while (true) {
    more_.wait(hold, [&] { return closed_ || !waiting_.empty(); });
    if (closed_) return;
    auto work = waiting_.front();
    bool isWanted = work->begun_ > 0 || work.use_count() > 2;  // by somebody else than this list
    size_t strip = work->begun_++;
    if (!isWanted || work->begun_ == work->strips_.size()) waiting_.pop_front();
    if (!waiting_.empty()) more_.notify_one();
    if (isWanted) {
      underWay_++;
      hold.unlock();
      paint(*work, strip);
      hold.lock();
      underWay_--;
    }
    finished_.notify_all();
  }
}

void Painters::paint(Work& work, size_t strip) const {
  work.strips_[strip] =
      work.missing_ ? standIn(work.width_, work.height_)
                    : read(content_, work.path_, work.width_, work.height_, int(strip), int(work.strips_.size()));
  if (--work.unfinished_ > 0) return;
  Pixels made = joined(std::exchange(work.strips_, {}));
  work.pixels_ = work.rim_ ? rimmed(made, true) : std::move(made);
  work.done_.store(true, std::memory_order_release);
}

}  // namespace engine
