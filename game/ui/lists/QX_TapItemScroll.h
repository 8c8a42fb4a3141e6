#pragma once
// A long list behind a tab. One class for each tab says what it shows:
//
//   class QX_MailList : public QX_TapItemScroll<RWUIWrapContent, QX_Mail_Item> {
//     TabItemList SelectTap() override { return TabItemList::Reward_PostOffice; }
//     bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
//     int MaxItemCount() override { return int(mails.size()); }
//     std::string OriginItem() override { return "UI/UIContent/Item_Mail"; }
//     void SetScrollSetting(bool) override { mails = ...; SetScrollView(); }
//     void SetItem(QX_Mail_Item& row, int realIndex) override { row.Show(mails[realIndex]); }
//   };
//
// The tab bar's events show, hide and refill it. In the panel's file it is one line:
//
//   <use path="UI/Parts/TabList" class="QX_MailList" rect="0 -20 860 420" CharacterCellHeight="110"/>
#include <string>
#include <vector>

#include "engine/widgets/controls/ScrollView.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/RWUIWrapContentWraper.h"
#include "game/ui/lists/TabItemList.h"

/// What does not depend on the kind of rows.
class TapItemScroll : public GameEventHandler {
 public:
  using Tabs = std::vector<TabItemList>;

  // What a list says about itself.
  virtual TabItemList SelectTap() = 0;  ///< its tab
  virtual int MaxItemCount() = 0;
  virtual std::string OriginItem() = 0;                  ///< the template of a row
  virtual bool ContainThisGroup(const Tabs& group) = 0;  ///< whether a bar of these tabs is its own
  virtual void SetScrollSetting(bool isChangeTap) = 0;  ///< its tab was chosen: prepares the items, calls SetScrollView
  // What it may change.
  virtual int BottomAcnhor() { return bottomAnchorAbsolute; }
  virtual bool IsCurrentTap(TabItemList tab) { return tab == SelectTap(); }
  virtual void ResetScrollPosition() {}  ///< it has just gone to its start
  virtual void ChildHandleGameEvent(GameEvent&) {}
  virtual std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) { return list; }

  /// Gives all rows back, and whatever else MakeCopyItem made.
  virtual void ClearChild();
  /// Does the same, and shows the items of now from the first one on.
  virtual void SetScrollView();

  static bool Contains(const Tabs& group, TabItemList tab) {
    return std::find(group.begin(), group.end(), tab) != group.end();
  }

  void HandleGameEvent(GameEvent& ge) final;
  std::vector<GameEventType> EventList() final;
  void ChildUnregisterGameEvent() override { ClearChild(); }
  void OnDestroyed() override { copyItem.clear(); }

 protected:
  static constexpr int asInFile = -100'000;
  SETTING(Movement, movement, Movement::vertical);
  SETTING(Vec3, ContentBasePos, {});
  SETTING(int, TopAnchorAbsolute, asInFile);     ///< how far the list keeps from the upper side it is tied to
  SETTING(int, bottomAnchorAbsolute, asInFile);  ///< and from the lower one
  SETTING(float, CharacterCellWidth, 200);
  SETTING(float, CharacterCellHeight, 114);
  SETTING(int, CharacterMaxPerLine, 1);
  LINK(ScrollView, ItemScrollView);

  virtual RWUIWrap& List() = 0;
  virtual Component* RowOn(Node& made) = 0;
  /// A row, or any other object that comes and goes with the list.
  Component* MakeCopyItem(const std::string& path, Node& parent);
  BasePanel* basePanel() { return node().findUp<BasePanel>(); }

  std::vector<Ref<Component>> copyItem;
  Tabs thisGroup;

 private:
  Routine ResetPosition();
  int Wanted();

  std::vector<GameEventType> SubEvent;
  int totalItemCount = 0;  // as many rows as show, and some more; known from the first time on
};

template <class Wrap, class Row>
class QX_TapItemScroll : public TapItemScroll {
 public:
  virtual void SetItem(Row& row, int realIndex) = 0;

 protected:
  LINK(Wrap, WrapList);

  Row* CreateCopyItem(const std::string& path, Node& parent) { return dynamic_cast<Row*>(MakeCopyItem(path, parent)); }
  void OnInitializeItem(Component& row, int realIndex) {
    bool shows = realIndex < MaxItemCount();
    row.node().setActive(shows);
    if (shows) SetItem(dynamic_cast<Row&>(row), realIndex);
  }
  RWUIWrap& List() override {
    WrapList->onInitializeItem = [this](auto& row, int, int realIndex) { OnInitializeItem(row, realIndex); };
    return *WrapList;
  }
  Component* RowOn(Node& made) override { return made.get<Row>(); }
  /// The rows that show, as things are now. The list stays where it is.
  void ShowRowsAnew() {
    for (auto& row : List().Rows())
      if (row) OnInitializeItem(*row, List().GetRealindex(*row));
  }
};
