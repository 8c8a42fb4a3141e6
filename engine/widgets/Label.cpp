/*
 * Lays out text for a rectangle and draws it. Setters only mark the layout as stale; layout()
 * builds it when size, drawing or somebody else next asks, so several changes in a row cost one
 * build. How build() breaks and scales the letters depends on fit(), which follows from the wanted
 * size unless it was set. Labels with a key get their text from Texts, whose setLookup() goes
 * through the labels below the world's roots and renews them.
 */
#include "engine/widgets/Label.h"

#include "engine/frame/World.h"
#include "engine/widgets/Setting.h"

namespace engine {

REGISTER_ELEMENT(Label, "label");

bool readSetting(std::string_view text, Fit& fit) {
  return readWord(text, fit, {{"shrink", Fit::shrink}, {"grow", Fit::grow}, {"wrap", Fit::wrap}, {"cut", Fit::cut}});
}

Label::Label() {
  setting<&Label::setText>(*this, "text");
  setting<&Label::setKey>(*this, "key");
  setting<&Label::setLetterSize>(*this, "size");
  setting<&Label::setFit>(*this, "fit");
  setting<&Label::setAlign>(*this, "align");
  setting<&Label::setLines>(*this, "lines");
  setting<&Label::setInset>(*this, "inset");
  setting<&Label::setSpacing>(*this, "spacing");
  setting<&Label::setLineSpacing>(*this, "lineSpacing");
  setting<&Label::setOutline>(*this, "outline");
  setting<&Label::setOutlineWidth>(*this, "outlineWidth");
  setting<&Label::setShadow>(*this, "shadow");
  setting<static_cast<void (Label::*)(Gradient)>(&Label::setGradient)>(*this, "gradient");
  setting<&Label::setBold>(*this, "bold");
  setting<&Label::setInlineColors>(*this, "colors");
}

void Label::setText(std::string text) {
  // Comes before the comparison: even the same text, once set by hand, ends the tie to the key.
  key_.clear();
  if (text == text_) return;
  text_ = std::move(text);
  stale_ = true;
}

void Label::setKey(std::string key) {
  // setText() clears key_, so the key can only be stored after it.
  setText(world().part<Texts>().find(key));
  key_ = std::move(key);
}

void Label::check(std::vector<std::string>& problems) {
  auto& texts = world().part<Texts>();
  // A lookup that gives back the key itself counts as having no text; without a lookup every key
  // would look missing, hence any().
  if (!key_.empty() && texts.any() && texts.find(key_) == key_) problems.push_back("there is no text " + key_);
}

void Label::setFit(Fit fit) {
  fit_ = fit;
  stale_ = true;
}

void Label::setAlign(Place align) {
  align_ = align;
  stale_ = true;
}

void Label::setLines(int most) {
  lines_ = std::max(most, 0);
  stale_ = true;
}

void Label::setInset(float inset) {
  inset_ = inset;
  stale_ = true;
}

void Label::setOutline(Color color) {
  restyle(&TextStyle::outline, color);
  // A colour alone is enough to get an outline, while a width above 0 that was set before stays.
  if (style_.outlineWidth <= 0) setOutlineWidth(2);
}

void Label::changed() {
  // A new colour needs no new lines.
  if (wanted() == builtFor_) return;
  builtFor_ = wanted();
  stale_ = true;
}

Vec2 Label::size() const {
  switch (fit()) {
    case Fit::grow:
      return naturalSize();
    case Fit::wrap:
      return {Widget::size().x, naturalSize().y};
    default:
      return Widget::size();
  }
}

// At least one line high, so that an empty label does not collapse to no height.
Vec2 Label::naturalSize() const {
  Vec2 size = layout().size;
  return {size.x, std::max(size.y, style_.size * TextStyle::lineHeight)};
}

const TextLayout& Label::layout() const {
  // The flag falls before the build, so a question for the layout during it gets the old lines
  // instead of starting another build.
  if (std::exchange(stale_, false)) build();
  return layout_;
}

void Label::build() const {
  auto& fonts = node().world().part<Fonts>();
  TextStyle style = style_;
  float side = align().x;
  // The outer quarters of the range count as left and right, what lies between as centre.
  style.align = side < 0.25f ? Align::left : side > 0.75f ? Align::right : Align::centre;
  Vec2 room = wanted();
  float line = style.size * TextStyle::lineHeight;
  switch (fit()) {
    case Fit::grow: {
      layout_ = fonts.layout(text_, style, 0, lines_);
      auto around = inset_ >= 0 && node().parent() ? node().parent()->get<Widget>() : nullptr;
      // In a parent 300 wide, an inset of 50 leaves 200: a text of 400 then gets scale 0.5 and is
      // laid out again. Without an inset or a widget as parent, the limit is the text's own width
      // and nothing shrinks.
      float most = around ? std::max(around->width() - 2 * inset_, 1.f) : layout_.size.x;
      if (layout_.size.x <= most) break;
      float scale = most / layout_.size.x;
      style.size *= scale, style.spacing *= scale;
      layout_ = fonts.layout(text_, style, 0, lines_);
      break;
    }
    case Fit::wrap:
      layout_ = fonts.layout(text_, style, std::max(room.x, 1.f), lines_);
      break;
    case Fit::cut: {
      int most = lines_;
      if (room.y > 0) {
        // One line spacing is added because the last line has none below it, and 0.3 of the letter
        // size may stand over the edge. With lines of 25, letters of 20, no spacing and room for
        // 70, (70 + 6) / 25 holds 3 lines.
        int held = int((room.y + 0.3f * style.size + style.lineSpacing) / (line + style.lineSpacing));
        // At least one line stays, however low the rectangle; lines_ of 0 sets no limit of its
        // own.
        most = most > 0 ? std::min(most, std::max(held, 1)) : std::max(held, 1);
      }
      layout_ = fonts.layout(text_, style, std::max(room.x, 1.f), most);
      break;
    }
    case Fit::shrink: {
      // The air above and below the letters may stand over the edge.
      float height = room.y > 0 ? room.y + 0.3f * style.size : std::numeric_limits<float>::max();
      float width = std::max(room.x, 1.f);
      bool maySplit = false;
      auto fits = [&] {
        // The width has a tolerance of a thousandth for rounding. A layout that had to split a
        // word does not fit until maySplit allows it.
        return layout_.size.x <= width * 1.001f && layout_.size.y <= height && !layout_.cut &&
               (maySplit || !layout_.split);
      };
      auto of = [&](float scale, bool breaks) {
        style.size = style_.size * scale, style.spacing = style_.spacing * scale;
        layout_ = fonts.layout(text_, style, breaks ? width : 0, breaks ? lines_ : 0);
      };
      of(1, false);
      if (fits()) break;
      // Several lines when they have room at this size, or at the size that one line would need.
      float one = std::min(width / std::max(layout_.size.x, 1.f), height / std::max(layout_.size.y, 1.f));
      // Asks for two lines' height at the scale of a single line, but at no less than half size.
      // For a width of 100, a height of 80 and a text of 400 x 25, one is 0.25, and 80 >= 2 * 25 *
      // 0.5 lets it break.
      bool breaks = lines_ != 1 && height >= 2 * line * std::max(one, 0.5f);
      if (!breaks) {
        of(one, false);
        break;
      }
      auto largest = [&] {
        of(1, true);
        if (fits()) return 1.f;
        // Halves the range six times, which leaves a step of at most about 0.014. The lower end
        // comes back even if no size that was tried fits.
        float low = std::max(one, 0.1f), high = 1;
        for (int i = 0; i < 6; i++) {
          float middle = (low + high) / 2;
          of(middle, true);
          (fits() ? low : high) = middle;
        }
        return low;
      };
      float scale = largest();
      constexpr float readable = 0.45f;
      if (scale < readable) {  // a word without an end, as players write them: it breaks before nobody can read it
        maySplit = true;
        scale = std::max(scale, largest());
      }
      // The search leaves the layout of its last try behind, which may be one that did not fit, so
      // the chosen scale is laid out once more.
      of(scale, true);
      break;
    }
  }
}

float Label::widthOf(std::string_view text) const {
  TextStyle style = style_;
  style.align = Align::left;
  return node().world().part<Fonts>().layout(text, style).size.x;
}

void Label::draw(Canvas& canvas, float alpha) {
  const TextLayout& lines = layout();
  if (lines.runs.empty()) return;
  Rect a = area();
  Place place = align();
  // The text hangs down from this point, its upper left corner. With an area 100 high, a text 40
  // high and place.y 0.5, it begins 30 below the top.
  Transform at{.x = a.x + place.x * (a.w - lines.size.x), .y = a.top() - (1 - place.y) * (a.h - lines.size.y)};
  // Set in the finished layout at each drawing, so a new gradient or colour needs no build.
  if (gradient_ != Gradient{})
    layout_.style.lower = (color() * gradient_.bottom).withAlpha(gradient_.bottom.a);
  else
    layout_.style.lower.reset();
  canvas.text(lines, node().transform() * at, (color() * gradient_.top).withAlpha(alpha));
}

void Texts::setLookup(std::function<std::string(const std::string& key)> lookup) {
  lookup_ = std::move(lookup);
  for (auto& root : world_.roots())
    for (auto& label : root->findAll<Label>()) {
      // Marked here because setText() does nothing when the new language has the same text, though
      // its letters may differ.
      label->stale_ = true;
      if (!label->key_.empty()) label->setKey(label->key_);
    }
}

}  // namespace engine
