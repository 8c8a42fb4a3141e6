// Which texts on the screen a player cannot read well, in the language that is shown. Whoever draws screens or
// translates asks this instead of looking at each of them.
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/pointer/Inspect.h"
#include "engine/widgets/pointer/Pointer.h"

namespace engine {
namespace {

constexpr float smallest = 15;  // letters in units of the design; on a phone they are hardly two millimetres high
constexpr float slack = 3;      // pixels that nobody sees

/// In one line, as the files of texts have it.
std::string inOneLine(std::string text) {
  for (size_t at = 0; (at = text.find('\n', at)) != text.npos;) text.replace(at, 1, "↵");
  return text;
}

/// The picture or the list that a text stands on: it may not hang over its sides.
const Widget* ground(const Label& label) {
  auto own = label.corners();
  Vec2 middle = (own[0] + own[2]) * 0.5f;
  for (Node* at = label.node().parent(); at; at = at->parent()) {
    if (at->get<ScrollView>()) return nullptr;  // it is cut there, and can be moved
    auto sprite = at->get<Sprite>();
    if (!sprite || sprite->shownAlpha() <= 0.01f) continue;
    auto corners = sprite->corners();
    if (middle.x >= corners[0].x && middle.x <= corners[2].x) return sprite;  // else it stands beside it
  }
  return nullptr;
}

/// How far the letters reach beyond the left or right side of their ground, in units of the design.
float overhang(const Label& label) {
  const Widget* under = ground(label);
  if (!under) return 0;
  float scale = label.node().transform().scale().x / std::max(under->node().transform().scale().x, 1e-6f);
  return label.textSize().x * scale - under->size().x;
}

/// Where the letters stand, in the world of the interface.
Rect lettersOf(const Label& label) {
  Rect room = label.area();
  Vec2 letters = label.textSize();
  Place align = label.align();
  return label.node().transform() *
         Rect{room.x + align.x * (room.w - letters.x), room.y + align.y * (room.h - letters.y), letters.x, letters.y};
}

/// How wide what a list cuts off at its sides is, where nobody can move it to and fro.
float beyondList(const Label& label) {
  for (const Node* at = label.node().parent(); at; at = at->parent())
    if (auto list = at->get<ScrollView>()) {
      if (list->movement != Movement::vertical) return 0;
      Rect letters = lettersOf(label), view = list->node().transform() * list->clip();
      float unit = list->node().transform().scale().x;
      return std::max(view.x - letters.x, letters.right() - view.right()) / std::max(unit, 1e-6f);
    }
  return 0;
}

/// How much of a text goes on below a list that has no bar. A row that is cut through tells of more by the picture that
/// it stands on; the lines of a text end anywhere.
float belowList(const Label& label) {
  if (label.layout().lines < 2) return 0;
  auto list = label.node().findUp<ScrollView>();
  if (!list || list->movement == Movement::horizontal || !list->bar.empty()) return 0;
  Rect letters = lettersOf(label), view = list->node().transform() * list->clip();
  float unit = list->node().transform().scale().x, below = (view.y - letters.y) / std::max(unit, 1e-6f);
  if (below <= slack) return 0;
  for (auto& sprite : list->node().findAll<Sprite>(false)) {
    Rect picture = sprite->node().transform() * sprite->area();
    if (sprite->shownAlpha() > 0.01f && picture.y < view.y && !picture.cut(letters).empty()) return 0;
  }
  return below;
}

/// Whether a text stands on a picture that hides the other one.
bool hides(const Node& text, const Node& other) {
  for (const Node* at = text.parent(); at && !other.below(*at); at = at->parent())
    if (auto sprite = at->get<Sprite>(); sprite && sprite->shownAlpha() > 0.3f) return true;
  return false;
}

/// Texts of one list that are written across each other. What lies deeper is covered by a picture.
std::vector<std::string> collisions(World& world) {
  struct Written {
    const Shown* shown;
    const Node* list;
    int depth;
    Rect letters;
  };
  auto all = allShown(world);
  std::vector<Written> texts;
  for (auto& one : all)
    if (auto label = one.node->get<Label>(); label && label->shownAlpha() > 0.3f)
      for (const Node* at = one.node->parent(); at; at = at->parent())
        if (at->get<ScrollView>()) {
          texts.push_back({&one, at, label->depth(), lettersOf(*label)});
          break;
        }
  std::vector<std::string> lines;
  for (size_t i = 0; i < texts.size(); i++)
    for (size_t j = i + 1; j < texts.size() && texts[j].list == texts[i].list; j++) {
      if (texts[i].depth != texts[j].depth || hides(*texts[j].shown->node, *texts[i].shown->node)) continue;
      Rect both = texts[i].letters.cut(texts[j].letters);
      float unit = texts[i].list->transform().scale().x;
      float line = std::min(texts[i].letters.h, texts[j].letters.h);
      if (both.empty() || both.w <= slack * unit || both.h < 0.4f * line) continue;
      lines.push_back(fmt::format("{} \"{}\" is written across \"{}\"", texts[i].shown->path,
                                  inOneLine(texts[i].shown->text), inOneLine(texts[j].shown->text)));
    }
  return lines;
}

std::string faultOf(const Label& label, float least) {
  const TextLayout& shown = label.layout();
  std::vector<std::string> faults;
  if (shown.cut) faults.push_back("is cut off");
  if (shown.split) faults.push_back("breaks inside a word");
  float letters = shown.style.size;
  if (letters < least && letters < label.letterSize() - 0.5f)
    faults.push_back(fmt::format("shrinks from {:.0f} to {:.0f}", label.letterSize(), letters));
  if (label.world().part<Fonts>().lacksLetters(shown)) faults.push_back("has letters that no font has");
  if (float beyond = overhang(label); beyond > slack) faults.push_back(fmt::format("is {:.0f} too wide", beyond));
  if (float beyond = beyondList(label); beyond > slack)
    faults.push_back(fmt::format("loses {:.0f} at its list", beyond));
  if (float below = belowList(label); below > slack)
    faults.push_back(fmt::format("goes on for {:.0f} below its list, which has no bar", below));
  return fmt::format("{}", fmt::join(faults, ", "));
}

const DriverCommand legible("legible [SMALLEST]\nwhich texts on the screen cannot be read well",
                            [](Driver& driver, Words words) -> Answer {
                              float least = words.empty() ? smallest : float(words.number());
                              std::vector<std::string> lines = collisions(driver.world());
                              for (auto& one : allShown(driver.world()))
                                if (auto label = one.node->get<Label>())
                                  if (std::string fault = faultOf(*label, least); !fault.empty())
                                    lines.push_back(
                                        fmt::format("{} \"{}\" {}", one.path, inOneLine(label->text()), fault));
                              return lines;
                            });

/// Who presses a grey button and hears nothing takes the game for broken.
const DriverCommand unexplained(
    "unexplained\nwhich grey buttons do not say why when they are pressed; chosen tabs are among them",
    [](Driver& driver, Words) -> Answer {
      std::vector<std::string> lines;
      for (auto& one : allShown(driver.world()))
        if (one.type == "button" && !one.takesPress &&
            driver.world().part<Pointer>().at(one.rect.centre()).node.get() == one.node)
          lines.push_back(fmt::format("{} \"{}\"", one.path, one.text));
      return lines;
    });

}  // namespace
}  // namespace engine
