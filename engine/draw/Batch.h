#pragma once
// A canvas that gathers the triangles of a frame in pixels of the screen and hands them over at its end, in as few
// pieces as possible. Cutting and outlines are done to the triangles themselves, so neither ends a piece.
#include <functional>
#include <span>
#include <vector>

#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Textures.h"

namespace engine {

class Batch : public Canvas {
 public:
  /// As the graphics card reads it.
  struct Point {
    float x, y;          ///< pixels from the lower left corner
    std::uint16_t u, v;  ///< 0 to 65535 across the page
    std::uint8_t page, grey, none[2] = {};
    std::uint8_t color[4];  ///< multiplied with the texture
    std::uint8_t fill[4];   ///< covers the result by its alpha
  };
  /// Corners that take their pixels from one texture.
  struct Piece {
    std::uint32_t texture;
    size_t first, count;
  };
  using Submit =
      std::function<void(std::span<const Point>, std::span<const std::uint32_t> corners, std::span<const Piece>)>;

  Batch(Textures& textures, Submit submit) : textures_(textures), submit_(std::move(submit)) {}

  void startFrame(Vec2 screen);
  /// What follows belongs to a drawable seen through this lens.
  void start(const Lens& lens);
  void finish();
  /// Hands over what has been gathered.
  void flush();

  void triangles(const Picture* what, const Transform& place, std::span<const Vertex> vertices,
                 std::span<const std::uint16_t> corners) override;
  void text(const TextLayout& what, const Transform& place, Color color) override;
  void clip(const Transform& place, Rect area) override;
  void unclip() override;
  void effect(const PixelEffect& effect) override;

 private:
  void endPiece();
  bool coversAll(const Image& image, std::span<const Point> points) const;
  void refreshCut();
  void use(const Image& image);
  Point point(Vec2 at, const Image& image, Vec2 part, const std::uint8_t (&color)[4]) const;
  void add(std::span<const Point> points, std::span<const std::uint16_t> corners);
  void cutTriangle(const Point& a, const Point& b, const Point& c);
  void addOutline();
  float density(const Picture& picture, const Transform& toPixels, std::span<const Vertex> vertices,
                std::span<const std::uint16_t> corners) const;

  Textures& textures_;
  Submit submit_;
  Lens lens_;
  Transform view_;
  Rect screen_, cut_;
  bool cuts_ = false;        // whether cut_ is less than the screen
  std::vector<Rect> clips_;  // each within the one before it
  PixelEffect effect_;
  std::uint8_t fill_[4] = {};
  bool grey_ = false;

  std::uint32_t texture_ = 0;
  std::vector<Piece> pieces_;
  std::vector<Point> points_, fresh_, outlined_;
  std::vector<std::uint32_t> corners_, outlinedCorners_;
  size_t outlineFrom_ = 0, outlineCorners_ = 0;  // what the present effect has drawn
  float outlineScale_ = 0;                       // pixels of the screen for one of the picture
};

}  // namespace engine
