/*
 * Lists what an interface shows on screen as plain records, finds entries by a word, and tells
 * what would take a press in their place. allShown walks the node trees from the layout's roots
 * and keeps what is left after cutting to the camera and the panel's region. findShown filters and
 * sorts that list, describe prints one, and whatCovers asks the pointer what lies at an entry's
 * centre. The records hold bare node pointers, so they serve only as long as those nodes live.
 */
#include "engine/widgets/pointer/Inspect.h"

#include "engine/draw/Camera.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/InputField.h"
#include "engine/widgets/controls/ProgressBar.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/controls/Toggle.h"
#include "engine/widgets/pointer/Pointer.h"

namespace engine {
namespace {

std::string typeOf(const Component& component) {
  // The null pointers passed in only carry the type to test for.
  auto is = [&]<class T>(T*) { return dynamic_cast<const T*>(&component) != nullptr; };
  if (is((InputField*)nullptr)) return "input";
  // Derived types have to come before their bases: a scroll bar is also a slider, a progress bar
  // and a sprite, and the first match wins.
  if (is((ScrollBar*)nullptr)) return "scrollbar";
  if (is((Slider*)nullptr)) return "slider";
  if (is((ProgressBar*)nullptr)) return "progress";
  if (is((Toggle*)nullptr)) return "toggle";
  if (is((Button*)nullptr)) return "button";
  if (is((Sprite*)nullptr)) return "sprite";
  if (is((Label*)nullptr)) return "label";
  if (is((Blocker*)nullptr)) return "blocker";
  if (is((ScrollView*)nullptr)) return "scroll";
  return is((Panel*)nullptr) ? "panel" : "widget";
}

std::string pathOf(const Node& node) {
  return node.parent() ? pathOf(*node.parent()) + "/" + node.name() : node.name();
}

std::string textOf(const Node& node) {
  if (auto field = node.get<InputField>()) return field->value();
  if (auto label = node.get<Label>()) return label->text();
  // A button has no text of its own, so the labels below it are joined with spaces. Other nodes
  // give an empty text.
  if (!node.get<Button>()) return {};
  std::string all;
  for (auto& label : node.findAll<Label>(false))
    if (!label->text().empty()) all += (all.empty() ? "" : " ") + label->text();
  return all;
}

bool doesSomething(const Node& node) {
  bool listens = false;
  for (auto& component : node.components())
    if (auto target = component ? dynamic_cast<PointerTarget*>(component.held()) : nullptr) {
      // One disabled target silences the whole node, even if another one on it would listen.
      if (target->disabledNow()) return false;
      listens = true;
    }
  return listens;
}

bool shows(const Widget& widget) {
  if (!widget.solid() && !dynamic_cast<const Blocker*>(&widget)) return false;
  // Stands before the test for alpha, so a transparent widget that takes presses is still listed.
  // The last condition keeps disabled ones, for which doesSomething says no.
  if (widget.touch() || doesSomething(widget.node()) || widget.node().get<PointerTarget>()) return true;
  if (widget.shownAlpha() < 0.01f) return false;
  if (auto label = dynamic_cast<const Label*>(&widget)) return !label->text().empty();
  if (auto sprite = dynamic_cast<const Sprite*>(&widget)) return sprite->pictureSize() != Vec2{};
  return false;
}

std::vector<std::string> copied(const std::vector<std::string_view>& words) { return {words.begin(), words.end()}; }

}  // namespace

std::vector<Shown> allShown(World& world) {
  std::vector<Shown> all;
  auto& layout = world.part<Layout>();
  auto lens = world.part<Cameras>().lens(View::interface);
  auto add = [&](Node& node, const Component& component, Rect area, const Panel& panel, int level) {
    // Brought into the space of the camera first, then cut to what it sees and to the panel's
    // shown region. A widget scrolled halfway out keeps only its visible half.
    Rect seen = (node.transform() * area).cut(lens.visible());
    if (auto region = panel.shownRegion()) seen = seen.cut(*region);
    if (seen.empty()) return false;
    Vec2 corner = lens.toPixel({seen.x, seen.y});
    float scale = lens.pixelsPerUnit();
    all.push_back({&node,
                   typeOf(component),
                   node.name(),
                   pathOf(node),
                   textOf(node),
                   copied(idsOf(node)),
                   copied(clicksOf(node)),
                   {corner.x, corner.y, seen.w * scale, seen.h * scale},
                   level,
                   doesSomething(node)});
    return true;
  };
  auto look = [&](auto& self, Node& node, int level) -> void {
    if (node.gone() || !node.active()) return;
    // Walks a copy, so the loop does not depend on the node's own list staying unchanged.
    for (auto& component : std::vector(node.components())) {
      if (auto widget = dynamic_cast<Widget*>(component.get())) {
        if (Panel* panel = widget->panel();
            panel && shows(*widget) && add(node, *widget, widget->area(), *panel, level))
          level++;
      } else if (auto panel = dynamic_cast<Panel*>(component.get()); panel && InterfaceRoot::above(node)) {
        if (add(node, *panel, panel->clip(), *panel, level)) level++;
      }
    }
    // The level rises only for what was listed, so children of an unlisted node stand as deep as
    // that node would have. It is passed by value and does not leak to siblings.
    for (auto& child : std::vector(node.children())) self(self, *child, level);
  };
  for (auto root : layout.roots) look(look, root->node(), 0);
  return all;
}

std::string describe(const std::vector<Shown>& shown) {
  std::string text;
  for (auto& one : shown) {
    // Pads an empty string to twice the level: an entry at level 2 starts after four spaces.
    text += fmt::format("{:{}}{} {}", "", one.level * 2, one.type, one.name);
    if (!one.text.empty()) text += fmt::format(" \"{}\"", one.text);
    if (!one.clicks.empty()) text += fmt::format(" -> {}", fmt::join(one.clicks, " "));
    if (!one.takesPress && (one.type == "button" || one.type == "toggle" || one.type == "input")) text += " (disabled)";
    text += fmt::format(" [{:.0f} {:.0f} {:.0f} {:.0f}]\n", one.rect.x, one.rect.y, one.rect.w, one.rect.h);
  }
  return text;
}

std::vector<Shown> findShown(World& world, std::string_view what) {
  auto all = allShown(world);
  auto has = [what](const std::vector<std::string>& words) {
    return std::find(words.begin(), words.end(), what) != words.end();
  };
  // Tried in this order, and the first way that finds something decides. If an entry is named as
  // asked, others that merely show that text are left out.
  std::function<bool(const Shown&)> ways[] = {
      [&](auto& one) { return one.name == what; },
      [&](auto& one) { return has(one.ids); },
      [&](auto& one) { return has(one.clicks); },
      [&](auto& one) { return one.path == what || one.path.ends_with("/" + std::string(what)); },
      [&](auto& one) { return one.text == what; },
  };
  std::vector<Shown> found;
  for (auto& way : ways) {
    std::copy_if(all.begin(), all.end(), std::back_inserter(found), way);
    if (!found.empty()) break;
  }
  // How far from the top each one is drawn.
  std::unordered_map<const Node*, int> rank;
  int next = 0;
  for (Panel* panel : world.part<Layout>().topMostFirst()) {
    auto& widgets = panel->widgets();
    // Walked from the back, so the last widget of a panel gets the lowest number and counts as
    // nearest to the top.
    for (auto widget = widgets.rbegin(); widget != widgets.rend(); ++widget)
      if (*widget) rank[&(*widget)->node()] = next++;
    // emplace does not overwrite, so a node that already has a rank from a widget keeps it.
    rank.emplace(&panel->node(), next++);
  }
  std::stable_sort(found.begin(), found.end(), [&](auto& p, auto& q) {
    // Entries that take a press come first, and among equals the one nearer the top.
    return p.takesPress != q.takesPress ? p.takesPress : rank[p.node] < rank[q.node];
  });
  return found;
}

std::string whatCovers(const Shown& shown) {
  const Node& node = *shown.node;
  // Only the centre of the visible rectangle is tried. An empty answer means that nothing is in
  // the way.
  Node* hit = node.world().part<Pointer>().at(shown.rect.centre()).node.get();
  if (!hit) return "nothing that takes a press";
  // A hit on something below the node still counts as the node. A node without a target of its
  // own, such as a label on a button, is reached through the node above it that takes the press.
  if (hit->below(node) || (!node.get<PointerTarget>() && node.below(*hit))) return {};
  Component* kind = hit->get<Widget>();
  if (!kind) kind = hit->get<Panel>();
  return fmt::format("{} {} ({})", typeOf(*kind), hit->name(), pathOf(*hit));
}

}  // namespace engine
