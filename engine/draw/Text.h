#pragma once
// Measured and broken text. Measuring needs no window.
#include <cstdint>
#include <memory>
#include <optional>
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
  float size = 24;            ///< of the letters in units of the design; a line is 1.3 times as high
  Align align = Align::left;  ///< of the lines to each other, within the width of the longest
  float spacing = 0;          ///< between letters
  float lineSpacing = 0;      ///< between lines, beyond the font's own
  Color outline = Color::clear();
  float outlineWidth = 0;
  Color shadow = Color::clear();
  Vec2 shadowOffset{1, -1};
  std::optional<Color> lower = {};  ///< at the foot of the letters, when they change their colour from top to bottom
  bool bold = true;
  bool inlineColors = true;  ///< "[FF0000]red[-]"
  bool operator==(const TextStyle&) const = default;

  static constexpr float lineHeight = 1.3f;  ///< of a line, in sizes of the letters
  static constexpr float ascent = 1.0f;      ///< from a line's top to the baseline: accents and tone marks fit
};

/// A text that is ready to be drawn: its lines and its size. y grows upwards, the first line's top is at 0.
struct TextLayout {
  /// Letters of one line, one font and one colour.
  struct Run {
    std::string text;
    Vec2 at;  ///< left end of the baseline
    float width = 0;
    int font = 0;  ///< which of the fonts has its letters
    Color color = Color::white();
    bool colored = false;  ///< by an inline colour, in place of the label's own
    int line = 0;
    int first = 0, count = 0;  ///< its letters
  };
  struct Letter {
    std::uint32_t id;  ///< of Fonts
    float x;           ///< from the left end of the layout
  };
  TextStyle style;
  std::vector<Run> runs;
  std::vector<Letter> letters;
  Vec2 size;
  int lines = 0;
  bool cut = false;                       ///< there was more than the allowed lines hold
  bool split = false;                     ///< a word was longer than a line, and broke inside
  mutable std::shared_ptr<void> texture;  ///< the renderer's; absent without one
};

/// The pixels of one letter: coverage from 0 to 255, the upper row first.
struct LetterImage {
  int width = 0, height = 0;
  Vec2 corner;  ///< its lower left corner, from the left end of the baseline
  std::vector<std::uint8_t> coverage;
};

/// `world.part<Fonts>()`: finds for each run of letters a font that has them, in all twelve languages.
class Fonts {
 public:
  explicit Fonts(World& world);
  ~Fonts();
  /// Breaks lines at `width` (0: only at line feeds); at most `lines` lines (0: any number), the last one cut.
  /// Thai is written without spaces: its texts carry a ZERO WIDTH SPACE (U+200B) wherever a line may break.
  TextLayout layout(std::string_view text, const TextStyle& style, float width = 0, int lines = 0);
  /// Whether something in it stands as an empty box, since no font has it.
  bool lacksLetters(const TextLayout& layout) const;
  /// Chinese, Japanese and Korean share characters that look different: the language decides.
  void setLanguage(Language language);

  /// A letter of a layout, drawn `pixels` high and swollen by `outline` pixels on every side.
  LetterImage draw(std::uint32_t letter, int pixels, int outline);

 private:
  struct Store;
  std::unique_ptr<Store> store_;
};

}  // namespace engine
