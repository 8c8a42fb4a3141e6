/*
 * Places the visible children of a node in lines, either in equal cells or in columns and rows as
 * large as their content. arrange() gathers and sorts the children, lets place() position them
 * from the upper left corner, shifts them by the pivot, and then tells a scroll view above and the
 * listeners. reposition() leaves that to the layout, and the flag wanted_ keeps a second request
 * from being queued. The size that place() answers becomes the natural size of the widget.
 */
#include "engine/widgets/controls/Arrangement.h"

#include "engine/templates/Templates.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Setting.h"
#include "engine/widgets/controls/ScrollView.h"

namespace engine {

REGISTER_ELEMENT(Grid, "grid");
REGISTER_ELEMENT(Table, "table");
// For a class that takes either of them, when its file has neither.
static detail::Register<Grid> either("Arrangement");

bool readSetting(std::string_view text, Order& order) {
  return readWord(text, order, {{"tree", Order::tree}, {"name", Order::name}, {"letters", Order::letters}});
}

Arrangement::Arrangement() { setPivot(Place::topLeft); }

namespace {

/// Numbers inside names count as numbers.
bool nameBefore(std::string_view p, std::string_view q) {
  auto digit = [](char c) { return c >= '0' && c <= '9'; };
  size_t i = 0, j = 0;
  while (i < p.size() && j < q.size()) {
    if (digit(p[i]) && digit(q[j])) {
      while (i + 1 < p.size() && p[i] == '0' && digit(p[i + 1])) i++;
      while (j + 1 < q.size() && q[j] == '0' && digit(q[j + 1])) j++;
      size_t m = i, n = j;
      while (m < p.size() && digit(p[m])) m++;
      while (n < q.size() && digit(q[n])) n++;
      // Without leading zeros the longer run of digits is the larger number, so nothing is
      // converted and nothing can overflow: "2" has one digit and stands before "10" with two.
      if (m - i != n - j) return m - i < n - j;
      if (int order = p.substr(i, m - i).compare(q.substr(j, n - j))) return order < 0;
      i = m, j = n;
    } else if (p[i] != q[j]) {
      // Compared unsigned, so that bytes above 127, as in UTF-8 letters, come after ASCII whether
      // char is signed or not.
      return std::uint8_t(p[i]) < std::uint8_t(q[j]);
    } else {
      i++, j++;
    }
  }
  // One name is used up, and the one with less left comes first. "a01" and "a1" count as equal,
  // and the stable sort leaves them in the order of the tree.
  return p.size() - i < q.size() - j;
}

}  // namespace

void Arrangement::arrange() {
  // This is the flag of a pending request; it hides the size of the same name in Widget, which
  // wanted() gives. It is cleared first, so that a reposition() during the work is queued and not
  // dropped.
  wanted_ = false;
  std::vector<Node*> shown;
  for (auto& child : node().children())
    if (!child->gone() && child->activeSelf()) shown.push_back(child.held());
  if (order == Order::name)
    std::stable_sort(shown.begin(), shown.end(), [](Node* p, Node* q) { return nameBefore(p->name(), q->name()); });
  if (order == Order::letters)
    std::stable_sort(shown.begin(), shown.end(), [](Node* p, Node* q) { return p->name() < q->name(); });
  block_ = place(shown);
  // Placed as if the block hung by its upper left corner: now by its pivot.
  Vec2 shift{-pivot().x * block_.x, (1 - pivot().y) * block_.y};
  // topLeft gives no shift. With a centred pivot a block of 300 by 200 moves each child by (-150,
  // 100).
  if (shift != Vec2{})
    for (Node* child : shown)
      child->setPosition({child->position().x + shift.x, child->position().y + shift.y, child->position().z});
  // What is only being built is arranged again as soon as it appears. Until then a list need not measure all its cards
  // for each table in each new one.
  if (auto scroll = node().findUp<ScrollView>()) active() ? scroll->contentArranged() : scroll->invalidateBounds();
  onArranged();
}

void Arrangement::reposition() {
  if (std::exchange(wanted_, true)) return;
  world().part<Layout>().ask(*this);
}

void Arrangement::enabled() {
  Widget::enabled();
  // A request left over from before would make reposition() return without asking the layout.
  wanted_ = false;
  reposition();
}

void Arrangement::destroyed() {
  onArranged.clear();
  Widget::destroyed();
}

int Arrangement::perLine(Vec2 cell) const {
  if (columns > 0) return columns;
  float room = vertical ? wanted().y : wanted().x, length = vertical ? cell.y : cell.x;
  // With no size of its own it takes that of a scroll view, but only one that scrolls across the
  // lines: rows are limited by the width of a view that scrolls vertically.
  if (room <= 0)
    if (auto scroll = node().findUp<ScrollView>();
        scroll && scroll->movement == (vertical ? Movement::horizontal : Movement::vertical))
      room = vertical ? scroll->height() : scroll->width();
  // A room of 320 holds 3 cells of 100. The 0.001 saves a cell that fits exactly from rounding
  // errors, and the minimum of 1 keeps Grid from dividing by 0. Where no room is known, everything
  // stands in one line.
  return room > 0 && length > 0 ? std::max(1, int(room / length + 0.001f)) : std::numeric_limits<int>::max();
}

void Arrangement::put(Node& child, Vec2 centre) const { child.setPosition({centre.x, centre.y, child.position().z}); }

Vec2 Grid::place(const std::vector<Node*>& children) {
  int line = perLine(cell), most = 0, lines = 0;
  for (int i = 0; i < int(children.size()); i++) {
    int along = i % line, across = i / line;
    most = std::max(most, along + 1), lines = across + 1;
    int column = vertical ? across : along, row = vertical ? along : across;
    // The node itself goes to the middle of the cell. With 3 in a line and cells of 100, child 4
    // gets column 1 and row 1, so it stands at (150, -150).
    put(*children[i], {(column + 0.5f) * cell.x, -(row + 0.5f) * cell.y});
  }
  return vertical ? Vec2{lines * cell.x, most * cell.y} : Vec2{most * cell.x, lines * cell.y};
}

Vec2 Table::place(const std::vector<Node*>& children) {
  // The sum at the end would otherwise answer minus one padding for an empty table.
  if (children.empty()) return {};
  int line = columns > 0 ? columns : int(children.size());
  std::vector<Rect> bounds;
  std::vector<float> widths, heights;
  auto cellOf = [&](int i) { return vertical ? std::pair(i / line, i % line) : std::pair(i % line, i / line); };
  for (int i = 0; i < int(children.size()); i++) {
    // As the parent sees the child: a scaled one takes less room.
    Rect area = boundsOf(*children[i], node());
    Vec3 at = children[i]->position();
    // Kept relative to the child's position, so that they still hold when it is moved below.
    bounds.push_back({area.x - at.x, area.y - at.y, area.w, area.h});
    auto [column, row] = cellOf(i);
    widths.resize(std::max(widths.size(), size_t(column) + 1));
    heights.resize(std::max(heights.size(), size_t(row) + 1));
    widths[column] = std::max(widths[column], area.w);
    heights[row] = std::max(heights[row], area.h);
  }
  // Widths of 50 and 80 with a gap of 10 put index 1 at 60 and index 2 at 140.
  auto start = [](const std::vector<float>& sizes, int index, float gap) {
    return std::accumulate(sizes.begin(), sizes.begin() + index, 0.f) + gap * float(index);
  };
  for (int i = 0; i < int(children.size()); i++) {
    auto [column, row] = cellOf(i);
    // Rows go downwards and y is the lower edge: a first row 40 high has its cell at y -40.
    Rect cell{start(widths, column, padding.x), -start(heights, row, padding.y) - heights[row], widths[column],
              heights[row]};
    Vec2 corner{cell.x + cellAlign.x * (cell.w - bounds[i].w), cell.y + cellAlign.y * (cell.h - bounds[i].h)};
    put(*children[i], corner - Vec2{bounds[i].x, bounds[i].y});
  }
  // start() counts a gap behind the last cell as well, which is taken off again: 140 - 10 = 130.
  return {start(widths, int(widths.size()), padding.x) - padding.x,
          start(heights, int(heights.size()), padding.y) - padding.y};
}

}  // namespace engine
