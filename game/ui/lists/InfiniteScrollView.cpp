/*
 * Shows a list of any length with a fixed number of nodes, which move from one end to the other as
 * the view scrolls. Init measures the template, makes the copies and listens to the view; each
 * move then recycles what has gone too far and updates the scroll bar. Bind gives a node its index
 * and content and has to come before Bounds or Put, since the content may change the height.
 * itemList runs from the top down, and recycling relies on that order, so a node that changes ends
 * is spliced as well. y grows upward.
 */
#include "game/ui/lists/InfiniteScrollView.h"

#include <cmath>

#include "engine/templates/Templates.h"
#include "engine/widgets/Setting.h"

REGISTER_COMPONENT(InfiniteScrollView);

bool readSetting(std::string_view text, TABLE_POSITION_SORT_TYPE& type) {
  return readWord(text, type,
                  {{"dynamic", TABLE_POSITION_SORT_TYPE::DYNAMIC}, {"flat", TABLE_POSITION_SORT_TYPE::FLAT}});
}
bool readSetting(std::string_view text, ShowCondition& condition) {
  return readWord(text, condition,
                  {{"always", ShowCondition::Always},
                   {"needed", ShowCondition::OnlyIfNeeded},
                   {"dragging", ShowCondition::WhenDragging}});
}

void InfiniteScrollView::Init() {
  scrollView->onMove.add(this, [this](Panel&) {
    UpdateScrollViewItems();
    UpdateScrollBars();
  });
  applyAnchors(*OriginItem);  // it never shows, so nobody else has laid it out
  Rect original = boundsOf(*OriginItem, true), view = scrollView->baseClip();
  // At least 1 each way, since the counts below divide by it.
  cell = {std::max(original.w + padding.x, 1.f), std::max(original.h + padding.y, 1.f)};
  columnCount = std::max(int(std::nearbyint(view.w / cell.x)), 1);
  rowCount = int(std::nearbyint(view.h / cell.y));
  // Taken before the spare rows are added. With a view 600 high and cells of 100, 6 items are in
  // view, 8 objects are made, and bufferStart is 400.
  maxItemCountInView = rowCount * columnCount;
  rowCount += prepareSize;
  maxItemCount = columnCount * rowCount;
  bufferStart = cell.y * float(rowCount) / 2;
  itemList.clear();
  for (int i = 0; i < maxItemCount; i++) {
    Node* made = world().part<Templates>().copy(*OriginItem, &scrollView->node());
    itemList.push_back({i, made});
  }
  RefreshToFirstItem();

  if (!scrollbar) return;
  tweenAlpha = scrollbar->node().get<TweenAlpha>();
  if (!tweenAlpha) tweenAlpha = scrollbar->node().add<TweenAlpha>();
  // Forward therefore fades the bar out, and playing in reverse brings it back.
  tweenAlpha->from = 1, tweenAlpha->to = 0, tweenAlpha->duration = 1;
  ShowScrollbars(false);
  scrollView->onDragStarted.add(this, [this] {
    ShowScrollbars(true);
    if (onDragStarted) onDragStarted();
  });
  scrollView->onStoppedMoving.add(this, [this] {
    ShowScrollbars(false);
    if (onStoppedMoving) onStoppedMoving();
  });
  scrollView->onDragFinished.add(this, [this] {
    if (onDragFinished) onDragFinished();
  });
}

// --- items and their places ------------------------------------------------------------------------------------------

void InfiniteScrollView::Bind(InfiniteItem& item, int index) {
  // An index outside the list is kept although the node is hidden, because recycling works out the
  // next index from it. The anchors come last, after the content that may have changed the size.
  item.index = index;
  item.gameObject->rename(std::to_string(index));
  bool exists = index >= 0 && index < Count();
  if (exists && OnUpdateItem) OnUpdateItem(index, *item.gameObject);
  item.gameObject->setActive(exists);
  if (exists) applyAnchors(*item.gameObject);
}

Rect InfiniteScrollView::Bounds(const InfiniteItem& item) {
  return boundsOf(*item.gameObject, *item.gameObject->parent(), true);
}

void InfiniteScrollView::Put(const InfiniteItem& item, float x, float top) {
  Vec3 at = item.gameObject->position();
  // Shifts the node by what its upper edge is off, so it does not matter where its pivot lies. At
  // y -50 with its top at -5, a wanted top of -100 gives -145.
  item.gameObject->setPosition({x, at.y + top - Bounds(item).top(), at.z});
}

float InfiniteScrollView::ColumnPlace(int column) const {
  // The columns lie evenly around 0: three of width 100 stand at -100, 0 and 100.
  return cell.x * (float(column) - float(columnCount - 1) / 2);
}

void InfiniteScrollView::CalculateResetPosition(float top) {
  std::vector<float> next(size_t(columnCount), top);  // the upper edge of the next item of each column
  int column = 0;
  for (auto& item : itemList) {
    Put(item, ColumnPlace(column), next[size_t(column)]);
    next[size_t(column)] -= Bounds(item).h + padding.y;
    if (++column < columnCount) continue;
    column = 0;
    // The smallest y is the lowest edge. If two columns end at -100 and -140, both go on at -140;
    // with DYNAMIC each goes on from its own.
    if (tableSortType == TABLE_POSITION_SORT_TYPE::FLAT)
      std::fill(next.begin(), next.end(), *std::min_element(next.begin(), next.end()));
  }
}

void InfiniteScrollView::RefreshToFirstItem() {
  if (!OnGetItemCount) return;
  int index = 0;
  for (auto& item : itemList) Bind(item, index++);
  CalculateResetPosition(scrollView->baseClip().top());
  ResetScrollView();
  UpdateScrollBars();
}

void InfiniteScrollView::Refresh() {
  if (!OnGetItemCount || itemList.empty()) return;
  // Read before binding, which may change the height of the first item and with it the edge to
  // keep.
  float top = Bounds(itemList.front()).top();
  for (auto& item : itemList) Bind(item, item.index);
  CalculateResetPosition(top);
  scrollView->invalidateBounds();
  UpdateScrollBars();
}

void InfiniteScrollView::ResetItemWithOutReposition() {
  if (!OnGetItemCount || itemList.empty()) return;
  int index = itemList.front().index;
  // Each object takes the index after its own: if the first showed 4, it now shows 5, which is the
  // same item after one was inserted before it. Nothing is placed anew.
  for (auto& item : itemList) Bind(item, ++index);
}

float InfiniteScrollView::GetContentsSize(int targetColumn) const {
  if (!OnGetItemCount || maxItemCountInView < 1) return 0;
  float size = 0;
  for (auto& item : itemList)
    if (item.index % columnCount == targetColumn) size += Bounds(item).h;
  // An estimate from the objects at hand, without padding. The division is of whole numbers: 20
  // items at 6 in view count 3 times, and fewer than 6 give 0.
  return size * float(Count() / maxItemCountInView);
}

void InfiniteScrollView::ResetScrollView() {
  scrollView->resetPosition();
  float length = scrollView->height();
  if (length > GetContentsSize(0) && length > 0) scrollView->setDragAmount(0, padding.y / length, false);
}

void InfiniteScrollView::SetFocus(int index) {
  // Works for a single column only. An index past the end does nothing, and a negative one counts
  // as 0.
  if (!OnGetItemCount || columnCount > 1 || index >= Count()) return;
  int shown = std::max(index, 0);
  scrollView->stop();
  Rect view = scrollView->clip();
  float top = view.y;
  // Goes from the last object upward, so the order of the list holds. For index 3 and eight
  // objects they get 3, 2, 1, 0 and then -1 to -4, which Bind hides. An item 90 high with a
  // padding of 10 has its top 100 above the edge of the view, so its foot is 10 above it.
  for (auto item = itemList.rbegin(); item != itemList.rend(); ++item) {
    Bind(*item, shown--);
    top += Bounds(*item).h + padding.y;
    Put(*item, view.centre().x, top);
  }
  scrollView->invalidateBounds();
}

// --- recycling -------------------------------------------------------------------------------------------------------

void InfiniteScrollView::UpdateScrollViewItems() {
  if (scrollView->movement != Movement::vertical || itemList.empty()) return;
  // One move can pass several items, so each end is worked until nothing more changes. The ends of
  // the list stop both loops.
  while (TopToBottom()) {
  }
  while (BottomToTop()) {
  }
}

/// The nearest item of the same column, from one end.
InfiniteScrollView::InfiniteItem* InfiniteScrollView::Neighbour(const InfiniteItem& item, bool fromEnd) {
  auto same = [&](const InfiniteItem& other) {
    // Recycling shifts an index by maxItemCount, a multiple of columnCount, so an item stays in
    // its column.
    return &other != &item && other.index % columnCount == item.index % columnCount;
  };
  if (fromEnd) {
    auto found = std::find_if(itemList.rbegin(), itemList.rend(), same);
    return found == itemList.rend() ? nullptr : &*found;
  }
  auto found = std::find_if(itemList.begin(), itemList.end(), same);
  return found == itemList.end() ? nullptr : &*found;
}

bool InfiniteScrollView::TopToBottom() {
  InfiniteItem& item = itemList.front();
  if (item.index + maxItemCount >= Count()) return false;
  // Acts once the lower edge is more than bufferStart above the middle: with 400 and eight
  // objects, item 0 at 410 becomes item 8.
  if (Bounds(item).y - scrollView->clip().centre().y <= bufferStart) return false;
  Bind(item, item.index + maxItemCount);
  if (InfiniteItem* above = Neighbour(item, true))
    Put(item, above->gameObject->position().x, Bounds(*above).y - padding.y);
  // Splicing moves the entry without copying it, so the reference stays valid. It comes after the
  // neighbour is looked up from the other end.
  itemList.splice(itemList.end(), itemList, itemList.begin());
  scrollView->invalidateBounds();
  return true;
}

bool InfiniteScrollView::BottomToTop() {
  InfiniteItem& item = itemList.back();
  int index = item.index - maxItemCount;
  // The index can also lie past the end, when the list has become shorter since the objects were
  // bound.
  if (index < 0 || index >= Count()) return false;
  if (Bounds(item).top() - scrollView->clip().centre().y >= -bufferStart) return false;
  Bind(item, index);
  // Needs the new height, so Bind comes first. Above a neighbour whose top is at -100, an item 60
  // high with a padding of 10 gets its top at -30 and its foot at -90.
  if (InfiniteItem* below = Neighbour(item, false))
    Put(item, below->gameObject->position().x, Bounds(*below).top() + padding.y + Bounds(item).h);
  itemList.splice(itemList.begin(), itemList, std::prev(itemList.end()));
  scrollView->invalidateBounds();
  return true;
}

// --- what shows ------------------------------------------------------------------------------------------------------

static bool shows(const ScrollView& view, const Node& object) {
  auto* widget = object.active() ? object.find<Widget>(false) : nullptr;
  return widget && view.shows(*widget);
}

bool InfiniteScrollView::IsVisibleItemFromIndex(int index) const {
  // Objects may still carry an index that the list no longer has, hence the check against the
  // count.
  return index < Count() &&
         std::any_of(
             itemList.begin(), itemList.end(),
             [&](auto& item) { return item.index == index && shows(*scrollView, *item.gameObject); });
}

int InfiniteScrollView::GetVisibleItemCount() const {
  return int(std::count_if(itemList.begin(), itemList.end(),
                           [&](auto& item) { return shows(*scrollView, *item.gameObject); }));
}

void InfiniteScrollView::UpdateScrollBars() {
  if (!OnGetItemCount || !scrollbar) return;
  int count = Count(), last = 0;
  for (auto& item : itemList)
    if (shows(*scrollView, *item.gameObject)) last = std::max(last, item.index);
  auto share = [](int part, int whole) { return whole > 0 ? std::clamp(float(part) / float(whole), 0.f, 1.f) : 0.f; };
  // The last item shown sets the value, but the first viewful counts as the start: of 50 items
  // with 6 in view, 5 gives 0, 6 gives 6/49 and 49 gives 1. A single item makes the whole 0, for
  // which share returns 0.
  scrollbar->setValueSilently(share(last < maxItemCountInView ? 0 : last, count - 1));
  if (auto* bar = dynamic_cast<ScrollBar*>(scrollbar.get())) bar->setBarSize(share(GetVisibleItemCount(), count));
}

void InfiniteScrollView::ShowScrollbars(bool isShow) {
  if (!scrollbar || !tweenAlpha) return;
  // Only Always is treated apart; the other two conditions both fade the bar in and out.
  if (showCondition == ShowCondition::Always) {
    tweenAlpha->stop();
    scrollbar->setAlpha(1);
  } else if (isShow) {
    tweenAlpha->playReverse();
  } else {
    tweenAlpha->playForward();
  }
}
