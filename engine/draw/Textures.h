#pragma once
// Pictures and letters as pixels on the graphics card. Small ones share the pages of one texture, so that a whole
// interface is drawn in a few calls; large ones have a texture of their own.
//
// Pictures are painted beside the frame. Until one is ready, what is there of it in another size stands in for it; the
// first time there is nothing, and `lacks` says so: the screen then keeps the picture that it shows.
#include <cstdint>
#include <filesystem>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/draw/Painters.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Text.h"

namespace engine {

/// Where an image lies. It stays valid until `stamp` differs from that of its page.
struct Image {
  std::uint32_t texture = 0;  ///< 0: the shared pages
  std::uint32_t stamp = 0;
  std::uint16_t page = 0;
  std::uint16_t left = 0, right = 0, lower = 0, upper = 0;  ///< 0 to 65535 across the page
  bool opaque = false;
};

class Textures {
 public:
  /// `flush` is called before pixels are replaced that the present frame may have used.
  Textures(std::filesystem::path content, Fonts& fonts, std::function<void()> flush);
  ~Textures();

  /// What a frame does about pictures that are not painted yet.
  enum class Unpainted {
    standIn,  ///< it asks for them and takes what there is
    ask,      ///< it only asks for them; nothing is stretched for a new size of the screen
    await     ///< it waits for them, so that each run has the same ones at the same places
  };
  /// Forgets what a frame of long ago needed. `base`: how many pixels a unit of the design takes on this screen. While
  /// that changes, pictures are stretched.
  void startFrame(float base, double seconds, Unpainted how = Unpainted::standIn);

  /// The picture, sharp at `scale` pixels for each unit of its own size; none while there is nothing of it yet.
  const Image* picture(const Picture& picture, float scale);
  /// Whether this frame has gone without a picture.
  bool lacks() const { return lacking_ > 0; }
  /// Until all that was asked for is painted, but not longer. True when it is.
  bool wait(std::chrono::milliseconds longest) { return painters_.waitForAll(longest); }
  /// A letter, and where its pixels lie around the baseline. One without pixels has none.
  struct Letter {
    Image image;
    Vec2 corner, size;  ///< in pixels
  };
  /// Stays where it is; `ready` says whether its pixels still stand, else ask for it again.
  const Letter& letter(std::uint32_t id, int pixels, int outline);
  bool ready(const Letter& letter) { return letter.size.x == 0 || alive(letter.image); }
  const Image& white();

  void bind(std::uint32_t texture) const;
  /// Never the same for two of them, for what is kept with pictures and texts.
  std::uint64_t owner() const { return owner_; }
  /// Pictures are drawn anew from their files.
  void reload() { version_++; }

  struct Use {
    int pages = 0, used = 0, images = 0, own = 0;
  };
  Use use() const;

 private:
  struct Shelf {
    int y, height, x;
  };
  struct Page {
    std::vector<Shelf> shelves;
    int top = 0;
    std::uint32_t stamp = 1;
    std::uint64_t lastUse = 0;
    bool former = false;  ///< from another size of the screen: goes when nothing of it stands in any more
  };
  struct Own {
    unsigned name = 0;
    size_t bytes = 0;
    std::uint32_t stamp = 1;
    std::uint64_t lastUse = 0;
    bool former = false;
  };
  struct Levels;

  static void empty(Page& page);
  void remove(Own& own);
  void removeFormer();
  bool alive(const Image& image);
  Image add(const Pixels& rimmed);
  Image addOwn(const Pixels& pixels);
  bool place(int width, int height, size_t& page, int& x, int& y);
  void addPages(size_t count);

  Painters painters_;
  Fonts& fonts_;
  std::function<void()> flush_;
  unsigned pagesName_ = 0;
  std::vector<Page> pages_;
  std::vector<Own> own_;
  std::unordered_map<std::uint64_t, std::unique_ptr<Letter>> letters_;
  Image white_;
  std::uint64_t owner_ = 0;
  std::uint64_t frame_ = 0;
  std::uint32_t version_ = 1;
  float base_ = 0, shownBase_ = 0;  // for which pictures are painted; of the present screen
  double changedAt_ = 0;
  Unpainted how_ = Unpainted::standIn;
  bool former_ = false;
  int lacking_ = 0, standingIn_ = 0;  // in this frame
  size_t uploaded_ = 0;
  int images_ = 0;
};

}  // namespace engine
