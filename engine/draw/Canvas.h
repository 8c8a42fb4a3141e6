#pragma once
// What a drawable may do in the draw step, and the order in which drawables come. No graphics library here: behind the
// canvas stands either the window, a picture file, or nothing at all.
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/frame/Component.h"
#include "engine/frame/Geometry.h"

namespace engine {

struct Picture;     // engine/draw/Pictures.h
struct TextLayout;  // engine/draw/Text.h

/// Back to front. Panels, units and particles share them: the interface is no overlay that is drawn last.
enum class Layer {
  BottomEffect,
  BottomUnit,
  Unit,
  TopUnit,
  TopEffect,
  SkillUnit,
  UIBottom,
  UIBottom_Particle,
  UI,
  UI_Particle,
  UiTop,
  UiTop_Particle
};
bool readSetting(std::string_view text, Layer& layer);  ///< by its name
const char* nameOf(Layer layer);

/// What the pixels of a drawable go through. Plain values, which tests can read.
struct PixelEffect {
  Color outline = Color::clear();  ///< a line around the shape, of alpha 0: none
  float outlineWidth = 2;          ///< in pixels of the picture
  Color fill = Color::clear();     ///< covers the shape's own colours by its alpha
  bool grey = false;               ///< the grey view of the battle
  std::optional<Rect> clip = {};   ///< nothing outside, in the space of the world
  bool operator==(const PixelEffect&) const = default;
};

struct Vertex {
  Vec2 at;       ///< in the space of the transform
  Vec2 picture;  ///< 0 to 1, from the picture's lower left corner
  Color color;
};

class Canvas {
 public:
  virtual ~Canvas() = default;
  /// Fills `area` (in the space of `place`) with the picture, or with a part of it (0 to 1).
  void picture(const Picture& what, const Transform& place, Rect area, Color color = Color::white(),
               Rect part = {0, 0, 1, 1});
  /// Any triangles; without a picture they are plain colour.
  virtual void triangles(const Picture* what, const Transform& place, std::span<const Vertex> vertices,
                         std::span<const std::uint16_t> corners) = 0;
  virtual void text(const TextLayout& what, const Transform& place, Color color) = 0;
  /// Cuts everything until the matching unclip to the area, and to the clip around it. An area that is turned cuts as
  /// the upright rectangle around it.
  virtual void clip(const Transform& place, Rect area) = 0;
  virtual void unclip() = 0;
  virtual void effect(const PixelEffect& effect) = 0;  ///< for what follows within this drawable
};

/// A component that puts something on the screen. Sorted by layer, then order, then the farther z first, then age.
/// Which camera shows it is decided by the root that it stands below (engine/draw/Camera.h).
class Drawable : public Component {
 public:
  Drawable();
  SETTING(Layer, layer, Layer::UI);
  SETTING(int, order, 0);
  virtual void draw(Canvas& canvas) = 0;
  std::uint64_t age() const { return age_; }  ///< greater for what was made later

  // Classes that derive override these two in place of enabled and disabled.
  virtual void shown() {}
  virtual void hidden() {}
  void enabled() final;
  void disabled() final;

 private:
  friend class Drawables;
  std::uint64_t age_;
  size_t place_ = 0;  // among the active ones
};

}  // namespace engine
