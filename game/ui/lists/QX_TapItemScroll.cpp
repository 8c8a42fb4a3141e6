#include "game/ui/lists/QX_TapItemScroll.h"

#include <cmath>

#include "game/core/Resource.h"

std::vector<GameEventType> TapItemScroll::EventList() {
  if (SubEvent.empty()) SubEvent = ChildEventList({GameEventType::GAMEINFO_TAP, GameEventType::GAMEINFO_TAP_GROUP});
  return SubEvent;
}

void TapItemScroll::HandleGameEvent(GameEvent& ge) {
  if (ge == GameEventType::GAMEINFO_TAP) {
    TabItemList tab{ge.ReadInt()};
    if (!Contains(thisGroup, tab)) return;
    ClearChild();
    bool chosen = IsCurrentTap(tab);
    List().node().setActive(chosen);
    // Without a list in it the scroll view would only keep touches from the one of another tab.
    auto& inside = ItemScrollView->node().children();
    ItemScrollView->node().setActive(
        std::any_of(inside.begin(), inside.end(), [](auto& one) { return one->activeSelf(); }));
    if (chosen) SetScrollSetting(true);
  } else if (ge == GameEventType::GAMEINFO_TAP_GROUP) {
    Tabs group(size_t(std::max(ge.ReadInt(), 0)));
    for (TabItemList& tab : group) tab = TabItemList(ge.ReadInt());
    if (ContainThisGroup(group)) thisGroup = std::move(group);
  } else {
    ChildHandleGameEvent(ge);
  }
}

Component* TapItemScroll::MakeCopyItem(const std::string& path, Node& parent) {
  Node* made = Resource::LoadResource(path, ResourceState::PoolObject, &parent);
  Component* row = made ? RowOn(*made) : nullptr;
  if (!row) {
    log::error("{} is no row of {}", path, node().name());
    Resource::Release(made, true);
    return nullptr;
  }
  if (auto* events = dynamic_cast<EventUpdate*>(row)) events->UpdateAllInfo();
  if (BasePanel* panel = basePanel()) panel->setChildAddParticleDepthControl(*made);
  copyItem.emplace_back(row);
  return row;
}

void TapItemScroll::ClearChild() {
  List().ClearChild();  // soon they are the rows of somebody else
  for (auto& row : std::exchange(copyItem, {})) {
    if (!row) continue;
    if (auto* events = dynamic_cast<EventUpdate*>(row.get())) events->UnregisterGameEvent();
    Resource::Release(&row->node());
  }
}

/// How many rows there are to be. Lines are always full, and one more stands ready where they have several cells.
int TapItemScroll::Wanted() {
  if (totalItemCount == 0) {
    float lines = movement == Movement::vertical ? std::ceil(ItemScrollView->height() / CharacterCellHeight)
                                                 : std::ceil(ItemScrollView->width() / CharacterCellWidth);
    totalItemCount = CharacterMaxPerLine * (int(lines) + 4);
  }
  int wanted = std::min(MaxItemCount(), totalItemCount);
  return CharacterMaxPerLine >= 2 ? wanted + CharacterMaxPerLine - wanted % CharacterMaxPerLine : wanted;
}

void TapItemScroll::SetScrollView() {
  if (ItemScrollView->anchored()) {
    Anchors& sides = ItemScrollView->anchors();
    if (int bottom = BottomAcnhor(); sides.bottom.on && bottom != asInFile) sides.bottom.offset = float(bottom);
    if (sides.top.on && TopAnchorAbsolute != asInFile) sides.top.offset = float(TopAnchorAbsolute);
    ItemScrollView->applyAnchors();
  }
  TapItemScroll::ClearChild();  // not a list's own, which may drop what it has just prepared
  RWUIWrap& list = List();
  list.node().setPosition(ContentBasePos);
  for (int missing = Wanted(); missing > 0; missing--) {
    Component* row = MakeCopyItem(OriginItem(), list.node());
    if (!row) return;
    list.AddChild(*row);
  }
  list.SetCellInfo(CharacterCellWidth, CharacterCellHeight, CharacterMaxPerLine);
  list.SetMinMaxIndex(MaxItemCount());
  list.ResetClipping();
  list.SortBasedOnScrollMovement();
  list.ShowStart();
  ResetScrollPosition();
  // The rows take their final sizes with the next layout only.
  start(ResetPosition());
}

Routine TapItemScroll::ResetPosition() {
  co_await nextFrame();
  if (!List().IsAtStart()) List().SortBasedOnScrollMovement();  // it was scrolled at once: the rows go back first
  List().ShowStart();
  ResetScrollPosition();
}
