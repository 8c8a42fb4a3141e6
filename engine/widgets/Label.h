#pragma once
#include <functional>
#include <string>

#include "engine/draw/Text.h"
#include "engine/widgets/Widget.h"

namespace engine {

/// How a label deals with a text that is larger or smaller than its rectangle.
enum class Fit {
  shrink,  ///< breaks lines where the height allows it, then makes the letters smaller until all of it fits
  grow,    ///< the rectangle takes the text's own size; breaks only at line feeds
  wrap,    ///< breaks lines at the width, the height follows
  cut      ///< breaks lines at the width and leaves out what the height does not hold
};
bool readSetting(std::string_view text, Fit& fit);

class Label : public Widget {
 public:
  Label();

  // In files: text, or key for a text of the chosen language; size (of the letters), fit, align, lines, spacing,
  // lineSpacing, outline, outlineWidth, shadow, bold. Without a width it grows, with one it shrinks to fit.
  const std::string& text() const { return text_; }
  void setText(std::string text);
  float letterSize() const { return style_.size; }
  void setLetterSize(float size);
  Fit fit() const { return fit_; }
  void setFit(Fit fit);
  Place align() const;
  void setAlign(Place align);
  void setLines(int most);  ///< 0: any number
  float spacing() const { return style_.spacing; }
  void setSpacing(float between);
  void setOutline(Color color, float width = 2);  ///< Color::clear(): none
  void setShadow(Color color);
  const TextStyle& style() const { return style_; }

  /// The size of the letters as they stand, whatever the rectangle.
  Vec2 textSize() const;
  /// What another text would take in this label's style on one line.
  float widthOf(std::string_view text) const;

  void enabled() override;

 protected:
  void draw(Canvas& canvas, float alpha) override;
  Vec2 naturalSize() const override;
  void changed() override { stale_ = true; }

 private:
  friend class Texts;
  const TextLayout& layout() const;
  std::string text_, key_;
  TextStyle style_;
  std::optional<Place> align_;
  std::optional<Fit> wanted_;
  Fit fit_ = Fit::grow;
  int lines_ = 0;
  mutable bool stale_ = true;
  mutable TextLayout layout_;
};

/// Where labels with a key find their text: the game says how. `world.part<Texts>()`
class Texts {
 public:
  explicit Texts(World& world) : world_(world) {}
  /// Labels on the screen take their new texts at once, others when they appear.
  void setLookup(std::function<std::string(const std::string& key)> lookup);
  std::string find(const std::string& key) const { return lookup_ ? lookup_(key) : key; }

 private:
  World& world_;
  std::function<std::string(const std::string& key)> lookup_;
};

}  // namespace engine
