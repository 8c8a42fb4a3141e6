/*
 * Lets a handful of rows stand for a list of thousands. A row's position is the record of its
 * item: GetRealindex reads the number back from it, so moving a row and calling UpdateItem belong
 * together. ResetChildPositions lays the rows out from the first item; WrapContent, run on moves
 * of the scroll view, carries rows from one end to the other. The focus methods move the panel
 * instead, mostly by way of FocusOn, and rely on the line limits from SetMinMaxIndex.
 */
#include "game/ui/lists/RWUIWrapContentWraper.h"

#include <cmath>

#include "engine/templates/Templates.h"

REGISTER_COMPONENT(RWUIWrapContent);
REGISTER_COMPONENT(RWUIWrapSimpleContent);

static int rounded(float value) { return int(std::nearbyint(value)); }

// --- what it scrolls in ----------------------------------------------------------------------------------------------

Panel* RWUIWrap::GetPanel() {
  // The search begins at the parent, so a panel on the list's own node is passed over. Until one
  // is found, later calls look again.
  if (!mPanel && node().parent()) mPanel = node().parent()->findUp<Panel>();
  return mPanel.get();
}

ScrollView* RWUIWrap::GetUIScrollView() {
  if (!mScroll && node().parent()) mScroll = node().parent()->findUp<ScrollView>();
  return mScroll.get();
}

bool RWUIWrap::CacheScrollView() {
  ScrollView* scroll = GetUIScrollView();
  // With free movement there is no single direction to wrap in; mHorizontal then keeps its old
  // value.
  if (!scroll || scroll->movement == Movement::free) return false;
  mHorizontal = scroll->movement == Movement::horizontal;
  return true;
}

bool RWUIWrap::FromBelow() { return GetUIScrollView() && mScroll->contentPivot.y == 0; }

void RWUIWrap::created() {
  if (GetPanel()) mSaveStartPanelOffset = mPanel->clipOffset();
}

void RWUIWrap::firstUpdate() {
  if (mChildren.empty()) SortBasedOnScrollMovement();
  if (AutoStartReset) WrapContent();
  if (GetUIScrollView()) {
    // Taken off first, so that this list never listens twice.
    mScroll->onMove.remove(this);
    mScroll->onMove.add(this, [this](Panel&) { WrapContent(); });
  }
  // Falls only after WrapContent has run, which fills even the rows that did not move while it is
  // set.
  mFirstTime = false;
}

// --- the rows --------------------------------------------------------------------------------------------------------

void RWUIWrap::SetMinMaxIndex(int dataCount) {
  if (!CacheScrollView()) return;
  int last = dataCount < 1 ? -1 : LineOf(dataCount - 1);  // without items there is no line that a row may take
  // Lists that go down use negative lines: 10000 items, one in a line, give mMinIndex -9999.
  // Sideways or from below it is mMaxIndex 9999.
  if (mHorizontal || FromBelow())
    mMaxIndex = last;
  else
    mMinIndex = -last;
}

void RWUIWrap::ResetChildPositions(int startX) {
  startX = std::max(startX, 0);
  bool placed = CacheScrollView();
  int column = 0, line = 0;
  for (int i = 0; i < int(mChildren.size()); i++) {
    Node& row = mChildren[size_t(i)]->node();
    Vec3 at = row.position();
    if (placed && mHorizontal)
      at = {cellWidth * float(startX + line), -cellHeight * float(column), at.z};
    else if (placed)
      at = {cellWidth * float(column + startX), cellHeight * float(FromBelow() ? line : -line), at.z};
    row.setPosition(at);
    UpdateItem(*mChildren[size_t(i)], i);
    if (++column >= maxPerLine && maxPerLine >= 1) {
      column = 0;
      line++;
    }
  }
}

void RWUIWrap::Sort(const std::function<bool(const Node&, const Node&)>& before) {
  // Stable, because cells of one line compare equal and have to keep their order.
  std::stable_sort(mChildren.begin(), mChildren.end(), [&](auto& a, auto& b) { return before(a->node(), b->node()); });
}

void RWUIWrap::SortBasedOnScrollMovement() {
  if (!CacheScrollView()) return;
  Sort([this](const Node& a, const Node& b) {
    return mHorizontal ? a.position().x < b.position().x : a.position().y > b.position().y;
  });
  // Sorting is followed by a new layout, so the rows return to the start of the list wherever they
  // were.
  ResetChildPositions();
}

void RWUIWrap::SortAlphabetically() {
  if (!CacheScrollView()) return;
  Sort([](const Node& a, const Node& b) { return a.name() < b.name(); });
  ResetChildPositions();
}

void RWUIWrap::UpdateChildren() {
  for (int i = 0; i < int(mChildren.size()); i++) UpdateItem(*mChildren[size_t(i)], i);
}

// In a vertical list with 4 cells of 150 by 100 in a line, a row at (300, -200) is 2 * 4 + 2 =
// item 10.
int RWUIWrap::GetRealindex(const Component& row) const {
  Vec3 at = row.node().position();
  int perLine = std::max(maxPerLine, 1);
  int across = rounded(at.x / cellWidth), along = rounded(at.y / cellHeight);
  // Uses the scroll view found earlier, as a const method cannot look for it; without one the rows
  // count as horizontal.
  bool vertical = mScroll && mScroll->movement == Movement::vertical;
  return vertical ? std::abs(along * perLine) + std::abs(across) : std::abs(across * perLine) + std::abs(along);
}

int RWUIWrap::GetIndex(const Node& object) const {
  float place = mHorizontal ? object.position().x / cellWidth : object.position().y / cellHeight;
  // Ignores the column and gives the first item of the line: at 4 in a line, y -200 with cells 100
  // high is 8.
  return std::abs(rounded(place) * std::max(maxPerLine, 1));
}

void RWUIWrap::WrapContent() {
  if (!GetPanel()) return;
  CacheScrollView();
  float size = mHorizontal ? cellWidth : cellHeight;
  auto corners = mPanel->corners();
  // Opposite corners, taken into the list's own space, where the rows have their positions.
  Vec2 centre = (node().transform().back(corners[0]) + node().transform().back(corners[2])) * 0.5f;
  float middle = mHorizontal ? centre.x : centre.y;
  // Half of what the rows cover: a row that is farther away belongs to the other end.
  float extents = maxPerLine < 1 ? std::numeric_limits<float>::infinity()
                                 : size * float(mChildren.size()) * 0.5f / float(maxPerLine);
  bool allWithinRange = true;
  for (int i = 0; i < int(mChildren.size()); i++) {
    Component& row = *mChildren[size_t(i)];
    Vec3 at = row.node().position();
    float& place = mHorizontal ? at.x : at.y;
    bool moved = false;
    // After a far jump one step is not enough.
    while (std::abs(place - middle) > extents) {
      // A step is the whole length of the rows, so they keep their spacing. With 8 rows of 100
      // extents is 400: if the middle is at -700, the row at 0 goes to -800 and becomes item 8.
      float next = place + (place < middle ? 2 : -2) * extents;
      int line = rounded(next / size);
      // A row that would pass the first or last line stays at the last place it could take.
      if (line < mMinIndex || line > mMaxIndex) {
        allWithinRange = false;
        break;
      }
      place = next;
      moved = true;
    }
    if (moved) row.node().setPosition(at);
    if (moved || mFirstTime) UpdateItem(row, i);
  }
  // At the first and the last line the content springs back; in between nothing holds it.
  if (GetUIScrollView()) mScroll->restrictWithinPanel = !allWithinRange;
}

// --- scrolling -------------------------------------------------------------------------------------------------------

/// Where the panel stands when the list shows its start. Both of its places change when it scrolls, their sum does not.
Vec3 RWUIWrap::Start() {
  Vec3 at = mPanel->node().position();
  Vec2 scrolled = mPanel->clipOffset() - mSaveStartPanelOffset;
  return {at.x + scrolled.x, at.y + scrolled.y, at.z};
}

void RWUIWrap::ShowStart() {
  if (!GetPanel() || !GetUIScrollView()) return;
  mScroll->resetPosition();
  // The offset after the reset is the new zero from which Start measures.
  mSaveStartPanelOffset = mPanel->clipOffset();
}

/// The last lines have no others behind them: there the list stands at its end.
Vec3 RWUIWrap::FocusOn(int line) {
  Vec3 start = Start(), scale = node().scale();
  bool vertical = mScroll->movement == Movement::vertical;
  float length = vertical ? cellHeight : cellWidth, seen = vertical ? mPanel->height() : mPanel->width();
  float way = length * float(line) + (vertical ? mRiviPos : -mRiviPos);
  // Stops where the last line touches the far edge: 10000 lines of 100 in a view of 400 go no
  // farther than 999600. A list shorter than the view gives 0 and stays at its start.
  if (mMaxIndex > mMinIndex) way = std::min(way, std::max(length * float(mMaxIndex - mMinIndex + 1) - seen, 0.f));
  if (vertical) return {start.x, (start.y + (FromBelow() ? -way : way)) * scale.y, start.z};
  return {(start.x - way) * scale.x, start.y, start.z};
}

void RWUIWrap::Glide(Vec3 target, float strength, float kept) {
  PanelSpring::begin(*mPanel, target, strength).strength = kept;
}

void RWUIWrap::SetFocus(int index) {
  if (GetPanel() && GetUIScrollView()) Glide(FocusOn(LineOf(index)));
}

void RWUIWrap::SetFocus(int index, float strength) {
  if (GetPanel() && GetUIScrollView()) Glide(FocusOn(LineOf(index)), strength, strength);
}

void RWUIWrap::SetFocusToCenter(int index) {
  if (!GetPanel() || !GetUIScrollView()) return;
  int line = LineOf(index);
  Vec3 start = Start(), scale = node().scale();
  if (mScroll->movement == Movement::vertical)
    return Glide({start.x, (start.y + mRiviPos + cellHeight * (mSpaceIdex * float(line))) * scale.y, start.z});
  float column = mSpaceIdex >= float(index)     ? mSpaceIdex
                 : float(index) < mGridMaxIndex ? float(index)
                                                : mGridMaxIndex - 1;
  float shift = cellWidth * float(line) - mRiviPos - (cellWidth * column - cellWidth / 2);
  Glide({(start.x - shift) * scale.x, start.y, start.z});
}

void RWUIWrap::SetFocusToDirect(int index) {
  if (!GetPanel() || !GetUIScrollView()) return;
  // A glide still under way would pull the panel off its new place.
  PanelSpring::stop(*mPanel);
  Vec3 target = FocusOn(LineOf(index)), at = mPanel->node().position();
  mPanel->node().setPosition(target);
  // The clip offset goes the opposite way by the same amount, which keeps the sum that Start
  // relies on.
  mPanel->setClipOffset(mPanel->clipOffset() - (target - at).flat());
  mPanel->tellMoves();
}

void RWUIWrap::SetFocusJump(int index) {
  if (!GetPanel() || !CacheScrollView()) return;
  Vec3 start = Start();
  float x = mHorizontal ? FocusOn(LineOf(index)).x : start.x;
  for (int i = 0; i < int(mChildren.size()); i++)
    mChildren[size_t(i)]->node().setPosition({cellWidth * float(i) - x, 0, 0});
  Sort([this](const Node& a, const Node& b) {
    return mHorizontal ? a.position().x < b.position().x : a.position().y > b.position().y;
  });
  WrapContent();
  mPanel->setClipOffset({-x, 0});
  mPanel->node().setPosition({x, 0, 0});
}

void RWUIWrap::ResetClipping() {
  if (GetPanel()) Glide(Start());
  // The rows go back to the first items at once, while the panel glides to meet them.
  ResetChildPositions();
}

void RWUIWrap::ResetClipping(int index, bool isChecker) {
  // With isChecker the panel goes to the line of index, otherwise to the start; the rows are laid
  // out from item 0 either way.
  if (GetPanel() && GetUIScrollView()) Glide(isChecker ? FocusOn(LineOf(index)) : Start());
  ResetChildPositions();
}

void RWUIWrap::SetSpace(const Node& object) {
  // Takes the first item of the object's line: y -300 with cells 100 high and 2 in a line is item
  // 6.
  SetFocus(std::abs(rounded(object.position().y / cellHeight) * std::max(maxPerLine, 1)));
}

void RWUIWrap::HoldDrag(bool on) {
  // True switches the scroll view on and false switches it off.
  if (GetUIScrollView()) mScroll->setEnabled(on);
}
