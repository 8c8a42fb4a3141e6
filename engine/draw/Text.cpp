#include "engine/draw/Text.h"

#include <cctype>

#include "engine/draw/Breaks.h"
#include "engine/draw/Direction.h"
#include "engine/draw/Letters.h"
#include "engine/frame/World.h"

namespace engine {
namespace {

struct Item {
  std::uint32_t letter;
  char32_t before, first, last;  // the character in front, and those that the letter starts and ends with
  std::uint32_t begin, end;      // in the text
  int color;                     // -1: the label's own
  float advance;
  bool mayStartLine;  // a line may end in front of it
  bool feed;          // a line feed
};

/// "[RRGGBB]" opens a colour and "[-]" goes back to the one before. Everything else in brackets is text.
size_t colorMark(std::string_view text, std::optional<Color>& color) {
  if (text.starts_with("[-]")) {
    color.reset();
    return 3;
  }
  for (size_t digits : {6, 8}) {
    if (text.size() < digits + 2 || text[digits + 1] != ']') continue;
    auto hex = text.substr(1, digits);
    if (!std::all_of(hex.begin(), hex.end(), [](unsigned char c) { return std::isxdigit(c); })) return 0;
    color = Color::parse(hex);
    return digits + 2;
  }
  return 0;
}

/// What only says how its neighbours are drawn or in which direction they go: no font has a picture of it.
bool isHint(char32_t c) {
  return (c >= 0x200B && c <= 0x200F) || (c >= 0x202A && c <= 0x202E) || (c >= 0x2061 && c <= 0x2069) || c == 0x61C ||
         (c >= 0xFE00 && c <= 0xFE0F) || (c >= 0xE0000 && c <= 0xE0FFF);
}
/// Two of them are a country's flag.
bool isFlagLetter(char32_t c) { return c >= 0x1F1E6 && c <= 0x1F1FF; }
bool isLetter(char32_t c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= 0xC0 && c < 0x2000) || c >= 0x3040;
}

}  // namespace

bool readSetting(std::string_view text, Align& align) {
  if (text == "left")
    align = Align::left;
  else if (text == "centre")
    align = Align::centre;
  else if (text == "right")
    align = Align::right;
  else
    return false;
  return true;
}

struct Fonts::Store {
  Letters letters;
  // Kept between calls for their memory.
  std::vector<Item> items;
  std::vector<Color> colors;
  std::vector<int> open;
  std::vector<LineLetter> line;
  std::vector<Item> ordered;
  bool japanese = false;
  int leftward = 0, rightward = 0;  // how many letters of the text go there

  explicit Store(const std::filesystem::path& content) : letters(content) {}

  void split(std::string_view text, const TextStyle& style) {
    items.clear();
    colors.clear();
    open.clear();
    leftward = rightward = 0;
    std::string_view rest = text;
    char32_t before = 0, left = 0;
    while (!rest.empty()) {
      if (rest[0] == '[' && style.inlineColors) {
        std::optional<Color> color;
        if (size_t length = colorMark(rest, color)) {
          if (color) {
            open.push_back(int(colors.size()));
            colors.push_back(*color);
          } else if (!open.empty()) {
            open.pop_back();
          }
          rest.remove_prefix(length);
          continue;
        }
      }
      auto begin = std::uint32_t(text.size() - rest.size());
      char32_t first = takeCharacter(rest);
      bool feed = first == '\n', seen = feed || (first >= ' ' && first != 0x7F && first != zeroWidthSpace &&
                                                 first != 0x2060 && first != 0xAD && first != 0xFEFF);
      seen = seen && !isHint(first);
      if (!seen) {
        if (first == zeroWidthSpace || first == 0x2060) {
          before = left;
          left = first;
        }
        continue;
      }
      char32_t last = first;
      const bool isWord = shapedByNeighbours(first), isFlag = isFlagLetter(first);
      constexpr int longestWord = 16, largestPicture = 8;  // in characters; a longer word may break
      int count = 1;
      for (std::string_view next = rest; !feed && !next.empty(); count++) {
        char32_t mark = takeCharacter(next);
        if (mark == 0x200D && !next.empty() && count < largestPicture)
          takeCharacter(next);  // joins two into one picture
        else if (!joinsLetterBefore(mark) && !(isWord && count < longestWord && shapedByNeighbours(mark)) &&
                 !(isFlag && count == 1 && isFlagLetter(mark)))
          break;
        rest = next;
        last = mark;
      }
      if (goesLeft(first))
        leftward += count;
      else if (isWord || isLetter(first))
        rightward += count;
      auto end = std::uint32_t(text.size() - rest.size());
      Item item{
          0,   left, first, last, begin, end, open.empty() ? -1 : open.back(), 0, left && mayBreak(before, left, first),
          feed};
      if (!feed) {
        item.letter = letters.find(text.substr(begin, end - begin), style.bold);
        item.advance = letters.advance(item.letter) * style.size + style.spacing;
        if (!items.empty() && !items.back().feed && style.spacing == 0)
          items.back().advance += letters.kerning(items.back().letter, item.letter) * style.size;
      }
      items.push_back(item);
      before = left;
      left = last;
    }
  }

  /// Chinese and Japanese leave no character alone on the last line of a paragraph: the one before it comes along.
  /// Takes where the line from `start` on would end, and returns where it ends.
  size_t withoutLoneLetter(size_t start, size_t breakAt) const {
    if (!ideographic(items[breakAt].first)) return breakAt;
    for (size_t i = breakAt + 1; i < items.size() && !items[i].feed; i++)
      if (items[i].mayStartLine) return breakAt;
    // A long word or number stays where it is.
    for (size_t i = breakAt - 1; i > start + 1 && i + 3 >= breakAt; i--)
      if (items[i].mayStartLine && !breaksWord(items[i - 1].last, items[i].first, japanese)) return i;
    return breakAt;
  }

  /// Puts the items of a line into the order in which they stand there.
  void arrange(size_t begin, size_t end, const TextStyle& style) {
    line.clear();
    for (size_t i = begin; i < end; i++) line.push_back({items[i].first, false, std::uint32_t(i)});
    putInOrder(line, leftward > 2 * rightward);  // a name in a sentence of the game does not turn it round
    ordered.clear();
    for (auto& one : line) {
      ordered.push_back(items[one.place]);
      static constexpr std::string_view brackets = "()[]{}<>";
      if (one.mirrored)
        ordered.back().letter = letters.find(brackets.substr(brackets.find(char(one.first)) ^ 1, 1), style.bold);
    }
    std::ranges::copy(ordered, items.begin() + std::ptrdiff_t(begin));
  }

  /// Adds the items from begin to end as one line.
  void addLine(TextLayout& to, std::string_view text, size_t begin, size_t end) {
    while (end > begin && items[end - 1].first == ' ') end--;
    if (leftward > 0) arrange(begin, end, to.style);
    float x = 0, y = -to.style.size * TextStyle::ascent -
                     to.lines * (to.style.size * TextStyle::lineHeight + to.style.lineSpacing);
    for (size_t i = begin; i < end; i++) {
      const Item& item = items[i];
      int font = letters.font(item.letter);
      bool joined = i > begin && to.runs.back().font == font && items[i - 1].color == item.color;
      if (!joined) {
        TextLayout::Run run;
        run.at = {x, y};
        run.font = font;
        run.colored = item.color >= 0;
        if (run.colored) run.color = colors[item.color];
        run.line = to.lines;
        run.first = int(to.letters.size());
        to.runs.push_back(std::move(run));
      }
      auto& run = to.runs.back();
      run.text.append(text.substr(item.begin, item.end - item.begin));
      run.count++;
      to.letters.push_back({item.letter, x});
      x += item.advance;
      run.width = x - run.at.x;
    }
    if (end > begin) {
      to.runs.back().width -= to.style.spacing;
      x -= to.style.spacing;
    }
    to.size.x = std::max(to.size.x, x);
    to.lines++;
  }
};

Fonts::Fonts(World& world) : store_(std::make_unique<Store>(world.device().contentFolder())) {}
Fonts::~Fonts() = default;
void Fonts::setLanguage(Language language) {
  store_->letters.setLanguage(language);
  store_->japanese = language == Language::japanese;
}
bool Fonts::lacksLetters(const TextLayout& layout) const {
  return std::ranges::any_of(layout.letters, [&](auto& one) { return store_->letters.isMissing(one.id); });
}
LetterImage Fonts::draw(std::uint32_t letter, int pixels, int outline) {
  return store_->letters.draw(letter, pixels, outline);
}

TextLayout Fonts::layout(std::string_view text, const TextStyle& style, float width, int lines) {
  TextLayout made;
  made.style = style;
  if (text.empty()) return made;
  store_->split(text, style);
  const auto& items = store_->items;

  size_t start = 0, breakAt = 0, wellAt = 0;  // of the line; where it may end, and where it ends well
  float x = 0, well = 0;                      // how long it is there
  bool last = lines == 1;
  for (size_t i = 0; i <= items.size(); i++) {
    bool end = i == items.size() || items[i].feed;
    if (!end) {
      if (i > start && items[i].mayStartLine) {
        breakAt = i;
        if (!breaksWord(items[i - 1].last, items[i].first, store_->japanese)) wellAt = i, well = x;
      }
      x += items[i].advance;
      // A letter's own spacing may hang over the edge, and so may spaces.
      if (width <= 0 || i == start || x - style.spacing <= width * 1.0001f || items[i].first == ' ') continue;
      if (wellAt > start + 1 && well > 0.45f * width) breakAt = wellAt;  // no letter stands alone
      if (breakAt <= start || last) {
        made.split = made.split || !last;
        breakAt = i;
        while (!last && breakAt > start + 1 && staysTogether(items[breakAt - 1].last, items[breakAt].first)) breakAt--;
      } else {
        breakAt = store_->withoutLoneLetter(start, breakAt);
      }
    }
    size_t until = end ? i : breakAt;
    store_->addLine(made, text, start, until);
    if (last || (end && i == items.size())) {
      made.cut = until < items.size();
      break;
    }
    last = lines > 0 && made.lines == lines - 1;
    start = end ? i + 1 : until;
    while (!end && start < items.size() && items[start].first == ' ') start++;
    breakAt = wellAt = start;
    x = 0;
    i = start - 1;
  }

  made.size.y = made.lines * style.size * TextStyle::lineHeight + std::max(made.lines - 1, 0) * style.lineSpacing;
  if (style.align != Align::left)
    for (size_t first = 0; first < made.runs.size();) {
      size_t next = first;
      while (next < made.runs.size() && made.runs[next].line == made.runs[first].line) next++;
      float free = made.size.x - (made.runs[next - 1].at.x + made.runs[next - 1].width);
      float shift = style.align == Align::right ? free : free / 2;
      for (; first < next; first++) {
        auto& run = made.runs[first];
        run.at.x += shift;
        for (int k = 0; k < run.count; k++) made.letters[run.first + k].x += shift;
      }
    }
  return made;
}

}  // namespace engine
