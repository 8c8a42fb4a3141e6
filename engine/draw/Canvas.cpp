/*
 * Holds what canvases and drawables share. A picture is reduced to two triangles for whichever
 * canvas is at hand, and a drawable is registered with its world's Drawables while it is enabled.
 * Layers are read and printed by one table of names.
 */
#include "engine/draw/Canvas.h"

#include <iterator>

#include "engine/draw/Drawables.h"
#include "engine/frame/World.h"

namespace engine {
namespace {
// In the order of Layer, whose values serve as indexes here.
constexpr const char* names[] = {"BottomEffect", "BottomUnit",  "Unit",     "TopUnit",
                                 "TopEffect",    "SkillUnit",   "UIBottom", "UIBottom_Particle",
                                 "UI",           "UI_Particle", "UiTop",    "UiTop_Particle"};
}

const char* nameOf(Layer layer) { return names[int(layer)]; }

bool readSetting(std::string_view text, Layer& layer) {
  for (size_t i = 0; i < std::size(names); i++)
    if (text == names[i]) {
      layer = Layer(i);
      return true;
    }
  return false;
}

void Canvas::picture(const Picture& what, const Transform& place, Rect a, Color color, Rect p) {
  Vertex corners[] = {{{a.x, a.y}, {p.x, p.y}, color},
                      {{a.right(), a.y}, {p.right(), p.y}, color},
                      {{a.right(), a.top()}, {p.right(), p.top()}, color},
                      {{a.x, a.top()}, {p.x, p.top()}, color}};
  static constexpr std::uint16_t order[] = {0, 1, 2, 0, 2, 3};
  triangles(&what, place, corners, order);
}

Drawable::Drawable() {
  static std::uint64_t made = 0;
  age_ = made++;
}

void Drawable::enabled() {
  world().part<Drawables>().add(*this);
  shown();
}

void Drawable::disabled() {
  // Comes before the removal, the reverse of enabled, so that hidden() still finds the drawable
  // registered.
  hidden();
  world().part<Drawables>().remove(*this);
}

}  // namespace engine
