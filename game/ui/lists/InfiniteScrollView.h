#pragma once
// A long list whose items differ in height, such as the messages of the chat: as many objects as show, and a few more.
// An object that leaves at one end comes back at the other with the next item, and is measured anew.
//
//   <node id="messages" class="InfiniteScrollView">
//     <scroll id="scrollView" rect="0 0 600 480"/> <use id="OriginItem" path="UI/UIContent/Item_Chat" active="false"/>
//   </node>
//
//   messages->OnGetItemCount = [this] { return int(all.size()); };
//   messages->OnUpdateItem = [this](int index, Node& object) { object.get<QX_Chat_Item>()->Show(all[index]); };
//   messages->Init();
#include <functional>
#include <list>

#include "engine/motion/Tween.h"
#include "engine/widgets/controls/ProgressBar.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/Prelude.h"

enum class TABLE_POSITION_SORT_TYPE {
  DYNAMIC = 0,  ///< each column for itself
  FLAT = 1,     ///< the items of a row begin at one height
};
enum class ShowCondition { Always, OnlyIfNeeded, WhenDragging };
bool readSetting(std::string_view text, TABLE_POSITION_SORT_TYPE& type);
bool readSetting(std::string_view text, ShowCondition& condition);

class InfiniteScrollView : public Component {
 public:
  std::function<void(int index, Node& object)> OnUpdateItem;
  std::function<int()> OnGetItemCount;
  std::function<void()> onDragStarted, onStoppedMoving, onDragFinished;

  void Init();                        ///< once, with the first two set
  void RefreshToFirstItem();          ///< shows everything anew, from the first item on
  void Refresh();                     ///< the same, but stays where it is
  void ResetItemWithOutReposition();  ///< an item came in before those that show: they stay where they are
  void SetFocus(int index);           ///< the item stands at the lower edge, the ones before it above
  bool IsVisibleItemFromIndex(int index) const;
  int GetVisibleItemCount() const;
  float GetContentsSize(int targetColumn) const;
  void UpdateScrollBars();
  void ShowScrollbars(bool isShow);

  void destroyed() override { itemList.clear(); }

 private:
  struct InfiniteItem {
    int index;
    Ref<Node> gameObject;
  };
  int Count() const { return OnGetItemCount ? OnGetItemCount() : 0; }
  void Bind(InfiniteItem& item, int index);
  static Rect Bounds(const InfiniteItem& item);  // in the space of the list; hidden ones too
  static void Put(const InfiniteItem& item, float x, float top);
  InfiniteItem* Neighbour(const InfiniteItem& item, bool fromEnd);
  void CalculateResetPosition(float top);
  void ResetScrollView();
  void UpdateScrollViewItems();
  bool TopToBottom();
  bool BottomToTop();
  float ColumnPlace(int column) const;

  SETTING(TABLE_POSITION_SORT_TYPE, tableSortType, TABLE_POSITION_SORT_TYPE::DYNAMIC);
  SETTING(int, prepareSize, 2);  ///< rows beyond those that show
  SETTING(Vec2, padding, {});    ///< between the items
  SETTING(ShowCondition, showCondition, ShowCondition::OnlyIfNeeded);
  LINK(ScrollView, scrollView);
  LINK(Node, OriginItem);
  LINK_OPTIONAL(ProgressBar, scrollbar);

  Ref<TweenAlpha> tweenAlpha;        // fades the scroll bar out
  std::list<InfiniteItem> itemList;  // from the top down
  int columnCount = 0, rowCount = 0, maxItemCountInView = 0, maxItemCount = 0;
  Vec2 cell;
  float bufferStart = 0;  // how far above and below the middle the objects reach
};
