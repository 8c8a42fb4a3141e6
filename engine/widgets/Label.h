#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/draw/Text.h"
#include "engine/templates/Templates.h"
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

class Label : public Widget, public Checked {
 public:
  Label();

  // In files: text, or key for a text of the chosen language; size (of the letters), fit, align, lines, spacing,
  // lineSpacing, outline, outlineWidth, shadow, gradient, bold, colors="false". Without a width it grows, with one it
  // shrinks. inset="40" keeps a label that grows so far from both sides of what it stands in: then its letters shrink.
  const std::string& text() const { return text_; }
  void setText(std::string text);
  void setKey(std::string key);  ///< follows the language from now on, until setText
  float letterSize() const { return style_.size; }
  void setLetterSize(float size) { restyle(&TextStyle::size, size); }
  Fit fit() const { return fit_ ? *fit_ : wanted().x < 0 ? Fit::grow : wanted().y < 0 ? Fit::wrap : Fit::shrink; }
  void setFit(Fit fit);
  /// Of the text in the rectangle; the pivot unless somebody said otherwise.
  Place align() const { return align_.value_or(pivot()); }
  void setAlign(Place align);
  void setLines(int most);  ///< 0: any number
  void setInset(float inset);
  float spacing() const { return style_.spacing; }
  void setSpacing(float between) { restyle(&TextStyle::spacing, between); }
  void setLineSpacing(float between) { restyle(&TextStyle::lineSpacing, between); }
  void setOutline(Color color);  ///< Color::clear(): none
  void setOutlineWidth(float width) { restyle(&TextStyle::outlineWidth, width); }
  void setShadow(Color color) { restyle(&TextStyle::shadow, color); }
  /// Of the letters, from their head to their foot; multiplied with the colour.
  void setGradient(Gradient gradient) { gradient_ = gradient; }
  void setGradient(Color top, Color bottom) { gradient_ = {top, bottom}; }
  void setBold(bool bold) { restyle(&TextStyle::bold, bold); }
  void setInlineColors(bool on) { restyle(&TextStyle::inlineColors, on); }
  const TextStyle& style() const { return style_; }

  Vec2 size() const override;
  /// Of the letters as they stand, whatever the rectangle.
  Vec2 textSize() const { return layout().size; }
  /// What another text would take in this label's style on one line.
  float widthOf(std::string_view text) const;
  /// The lines as they are drawn.
  const TextLayout& layout() const;
  void check(std::vector<std::string>& problems) override;

 protected:
  void draw(Canvas& canvas, float alpha) override;
  Vec2 naturalSize() const override;
  void changed() override;

 private:
  friend class Texts;
  template <class T>
  void restyle(T TextStyle::* field, T value) {
    if (style_.*field == value) return;
    style_.*field = value;
    stale_ = true;
  }
  void build() const;

  std::string text_, key_;
  TextStyle style_;
  std::optional<Fit> fit_;
  std::optional<Place> align_;
  int lines_ = 0;
  float inset_ = -1;  // below 0: grows without end
  Gradient gradient_;
  mutable bool stale_ = true;
  mutable TextLayout layout_;
  Vec2 builtFor_{-1, -1};
};

/// Where labels with a key find their text: the game says how. `world.part<Texts>()`
class Texts {
 public:
  explicit Texts(World& world) : world_(world) {}
  /// To be called again after a change of the language: every label takes its new text and its new letters.
  void setLookup(std::function<std::string(const std::string& key)> lookup);
  /// The key itself when there is no such text.
  std::string find(const std::string& key) const { return lookup_ ? lookup_(key) : key; }
  bool any() const { return bool(lookup_); }

 private:
  World& world_;
  std::function<std::string(const std::string& key)> lookup_;
};

}  // namespace engine
