#pragma once
// A long list of a few rows: when it scrolls, a row that leaves on one side comes back on the other with the item of
// its new place. Which item a row shows follows from where it stands, and from nothing else.
//
//   list->onInitializeItem = [this](QX_RankRow& row, int, int item) { row.Show(ranking[item]); };
//   for (...) list->AddChild(*row);               // as many as show, and four more
//   list->SetMinMaxIndex(ranking.size());
//   list->SortBasedOnScrollMovement();
//   list->ShowStart();
//
// Screens with tabs use QX_TapItemScroll, which does all of this.
#include <functional>
#include <string_view>
#include <vector>

#include "engine/widgets/controls/ScrollView.h"
#include "game/core/Prelude.h"
#include "game/core/events/GameEventHandler.h"

/// A row that listens to game events.
class RWUIContents : public GameEventHandler {
 public:
  void SetActive(bool on) { node().setActive(on); }
};
/// A row that does not.
class RWUISimpleContents : public Component {
 public:
  void SetActive(bool on) { node().setActive(on); }
};

/// What does not depend on the kind of rows. It stands on the parent of the rows, inside a scroll view.
class RWUIWrap : public Component {
 public:
  SETTING(bool, AutoStartReset, true);
  SETTING(float, cellWidth, 200);
  SETTING(float, cellHeight, 200);
  SETTING(int, maxPerLine, 0);   ///< cells across the direction in which it scrolls; below 1 there is one endless line
  SETTING(float, mRiviPos, 10);  ///< left free before a line that is brought into view
  SETTING(int, mMinIndex, 0);    ///< the lines that rows may take
  SETTING(int, mMaxIndex, 0);
  SETTING(float, mSpaceIdex, 0);  ///< columns, for SetFocusToCenter
  SETTING(float, mGridMaxIndex, 0);
  LINK_OPTIONAL(Panel, mPanel);  ///< left out: the next ones above
  LINK_OPTIONAL(ScrollView, mScroll);

  void SetCellInfo(float width, float height, int perLine) {
    cellWidth = width, cellHeight = height, maxPerLine = perLine;
  }
  void AddChild(Component& row) { mChildren.emplace_back(row); }
  void ClearChild() { mChildren.clear(); }
  const std::vector<Ref<Component>>& Rows() const { return mChildren; }
  void SetMinMaxIndex(int dataCount);

  // Placing the rows, and filling them.
  void ResetChildPositions(int startX = 0);
  void SortBasedOnScrollMovement();
  void SortAlphabetically();
  void UpdateChildren();  ///< where they stand
  void WrapContent();     ///< moves those that have left
  int GetRealindex(const Component& row) const;
  int GetIndex(const Node& object) const;

  // Scrolling.
  /// At once, by the rows that stand there now. From here on the focus counts from there.
  void ShowStart();
  bool IsAtStart() { return !GetPanel() || mPanel->clipOffset() == mSaveStartPanelOffset; }
  void SetFocus(int index);  ///< gliding
  void SetFocus(int index, float strength);
  void SetFocusToCenter(int index);
  void SetFocusToDirect(int index);  ///< at once
  void SetFocusJump(int index);
  void ResetClipping();
  void ResetClipping(int index, bool isChecker);
  void SetSpace(const Node& object);  ///< brings its line into view
  void HoldDrag(bool on);

  void created() override;
  void firstUpdate() override;
  void destroyed() override { mChildren.clear(); }

 protected:
  virtual void UpdateItem(Component& row, int wrapIndex) = 0;

 private:
  Panel* GetPanel();
  ScrollView* GetUIScrollView();
  bool CacheScrollView();
  bool FromBelow();
  int LineOf(int index) const { return maxPerLine < 1 ? 0 : index / maxPerLine; }
  Vec3 Start();
  Vec3 FocusOn(int line);
  void Glide(Vec3 target, float strength = 13, float kept = 8);
  void Sort(const std::function<bool(const Node&, const Node&)>& before);

  std::vector<Ref<Component>> mChildren;
  Vec2 mSaveStartPanelOffset;  // the clip offset at which the start of the list shows
  bool mHorizontal = false, mFirstTime = true;
};

template <class Row>
class RWUIWrapContentWraper : public RWUIWrap {
 public:
  /// Called whenever a row comes to a place: the row, its place among the rows, and the item of that place.
  std::function<void(Row& row, int wrapIndex, int realIndex)> onInitializeItem;

 protected:
  void UpdateItem(Component& row, int wrapIndex) override {
    if (onInitializeItem) onInitializeItem(static_cast<Row&>(row), wrapIndex, GetRealindex(row));
  }
};

class RWUIWrapContent : public RWUIWrapContentWraper<RWUIContents> {};
class RWUIWrapSimpleContent : public RWUIWrapContentWraper<RWUISimpleContents> {};
