#pragma once
// Measured and broken text. Measuring needs no window.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/Device.h"
#include "engine/frame/Geometry.h"

namespace engine {

class World;

enum class Align { left, centre, right };
bool readSetting(std::string_view text, Align& align);  ///< "left", "centre", "right"

struct TextStyle {
  float size = 24;  ///< line height of the letters in units of the design
  Align align = Align::left;
  float spacing = 0;              ///< between letters
  float lineSpacing = 0;          ///< between lines, beyond the font's own
  Color outline = Color::clear();
  float outlineWidth = 0;
  Color shadow = Color::clear();
  Vec2 shadowOffset{1, -1};
  bool bold = true;
  bool inlineColors = true;  ///< "[FF0000]red[-]"
  bool operator==(const TextStyle&) const = default;
};

/// A text that is ready to be drawn: its lines and its size. y grows upwards, the first line's top is at 0.
struct TextLayout {
  struct Run {
    std::string text;
    Vec2 at;          ///< left end of the baseline
    float width = 0;
    int font = 0;     ///< which of the fonts has its letters
    Color color = Color::white();
    bool colored = false;  ///< by an inline colour, in place of the label's own
  };
  TextStyle style;
  std::vector<Run> runs;
  Vec2 size;
  int lines = 0;
  mutable std::shared_ptr<void> texture;  ///< the renderer's; absent without one
};

/// `world.part<Fonts>()`: finds for each run of letters a font that has them, in all twelve languages.
class Fonts {
 public:
  explicit Fonts(World& world);
  ~Fonts();
  /// Breaks lines at `width` (0: only at line feeds); at most `lines` lines (0: any number), the last one cut.
  TextLayout layout(std::string_view text, const TextStyle& style, float width = 0, int lines = 0);
  /// Chinese, Japanese and Korean share characters that look different: the language decides.
  void setLanguage(Language language);

 private:
  struct Store;
  std::unique_ptr<Store> store_;
};

}  // namespace engine
