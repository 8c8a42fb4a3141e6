/*
 * Fills a tab bar and keeps its tabs in step through events. SetNewTapList gives each tab its kind
 * and a group shared with the bar, then lets it draw itself from its table row. A click sends
 * GAMEINFO_TAP one frame later; every tab of the group then marks itself chosen or not, and the
 * bar changes its title. Dots and numbers come from rules that Badge and CountBadge objects
 * register by tab, which are asked again whenever a tab refreshes.
 */
#include "game/ui/lists/QX_Game_TabList.h"

#include <algorithm>
#include <set>

#include "engine/templates/Templates.h"
#include "game/core/Game.h"
#include "game/core/Resource.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/menu/btnOpenPopup.h"

REGISTER_COMPONENT(QX_Game_TabItem);
REGISTER_COMPONENT(QX_Game_TabList);

namespace {

// Either half may be empty: Badge sets the first and CountBadge the second, so a tab can have
// both. A second one of the same kind for a tab replaces the first.
struct BadgeRule {
  std::function<bool()> shows;
  std::function<int()> count;
};
std::map<TabItemList, BadgeRule>& badges() {
  static std::map<TabItemList, BadgeRule> all;  // filled while other statics are made
  return all;
}

const Excel::UIResource* rowOf(TabItemList tab) {
  auto tables = Excel::SheetList::Inst;
  return tables && tables->dic_UIResource ? tables->dic_UIResource->TryGetValue(int(tab)) : nullptr;
}

std::set<TabItemList> missing;  // each tab without a row is logged once
FORGET([] { missing.clear(); });

bool contains(const QX_Game_TabItem::Tabs& group, TabItemList tab) {
  return std::find(group.begin(), group.end(), tab) != group.end();
}

}  // namespace

QX_Game_TabItem::Badge::Badge(TabItemList tab, std::function<bool()> shows) { badges()[tab].shows = std::move(shows); }
QX_Game_TabItem::CountBadge::CountBadge(TabItemList tab, std::function<int()> count) {
  badges()[tab].count = std::move(count);
}

// --- a tab -----------------------------------------------------------------------------------------------------------

void QX_Game_TabItem::created() {
  ControlBtn->onClick.set(this, [this] { OnClick(); });
}

std::vector<GameEventType> QX_Game_TabItem::EventList() {
  return {GameEventType::GAMEINFO_TAP, GameEventType::REFRESH_SHOP_ITEM, GameEventType::REFRESH_TABITEM_NOTI};
}

void QX_Game_TabItem::HandleGameEvent(GameEvent& ge) {
  // The other two events only concern the dot and the number.
  if (ge != GameEventType::GAMEINFO_TAP) return UpdateNotification();
  TabItemList tab{ge.ReadInt()};
  // A tap from another bar is not in the group and leaves this tab as it is. Within the group,
  // exactly the tab that was named turns on.
  if (thisTabGroup && contains(*thisTabGroup, tab)) SetBtnIsEnable(tab == tapItem);
}

void QX_Game_TabItem::SetNewTapInfo(TabItemList tab, bool firstOfOne) {
  tapItem = tab;
  isTapOn = firstOfOne;
  UpdateNotification();
}

// True means chosen, so the button is enabled by the opposite.
void QX_Game_TabItem::SetBtnIsEnable(bool OnOff) {
  isTapOn = OnOff;
  ControlBtn->setEnabled(!OnOff);
  TapOnSprite->node().setActive(OnOff);
  TapOffSprite->node().setActive(!OnOff);
}

void QX_Game_TabItem::UpdateNotification() {
  // Looked up with find, since the index operator would add an empty rule for every tab without
  // one.
  auto rule = badges().find(tapItem);
  bool known = rule != badges().end();
  int count = known && rule->second.count ? rule->second.count() : 0;
  tabCountNofi->setText(std::to_string(count));
  tabCountNofi->node().setActive(count > 0);
  notice->setActive(known && rule->second.shows && rule->second.shows());
}

void QX_Game_TabItem::ChildUpdateAllInfo() {
  // Tabs are used again, and OnClick ignores presses while call is set, so one left from before
  // must not remain.
  call = {};
  SetBtnIsEnable(isTapOn);
  const Excel::UIResource* row = rowOf(tapItem);
  if (!row) {
    // The second part of insert's result is true only the first time, which keeps the log to one
    // line a tab.
    if (missing.insert(tapItem).second)
      log::warning("the tab {} ({}) has no row in UIResource, so it has no name", int(tapItem), nameOf(tapItem));
    TapName->setText(" ");
    ControlBtn->setPicture({});
    TapOnSprite->setPicture({});
    return;
  }
  // A label colour of "0" means no label, just as an empty one does.
  bool hasLabel = !row->LabelColor.empty() && row->LabelColor != "0";
  for (Label* label : {TabOnDesc.get(), TabOffDesc.get()}) {
    label->node().setActive(hasLabel);
    if (hasLabel) label->setText(row->LabelText);
  }
  if (auto color = Color::parse(row->LabelColor); hasLabel && color) {
    TabOffBg->setColor(*color);
    TabOnBg->setColor(*color);
  }
  // Three digits with leading zeros make the order of names that of numbers: 007 comes before 012,
  // while 7 would come after 12.
  node().rename(fmt::format("1_TabItem{:03}", row->SortOrder));  // the bar sorts them by their names
  TapOnSprite->setPicture(row->TabIcon);
  TapOffSprite->setPicture(row->TabIcon);
  TapName->setText(row->TabName);
  ControlBtn->setPicture(row->BtnBg);
}

void QX_Game_TabItem::OnClick() {
  // A second press before the event has gone out is dropped.
  if (call) return;
  const Excel::Tutorial* step = nullptr;
  // A locked tab sends no event; it shows the text of the step that locks it instead.
  if (btnOpenPopupTutorial::FindTutorialNotifi(nameOf(tapItem), step, true) == btnOpenPopupTutorial::Locked) {
    QX_ToolTip::SetUpdateToolTIpData(step->Text, TapOffSprite->node().worldPosition(), true);
    return;
  }
  call = start(CallOnClick());
}

Routine QX_Game_TabItem::CallOnClick() {
  co_await nextFrame();
  // Cleared before the event, so the tab takes presses again by the time the listeners run.
  call = {};
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(tapItem));
}

// --- the bar ---------------------------------------------------------------------------------------------------------

void QX_Game_TabList::SetNewTapList(const Tabs& tabList) {
  // Collected before the loop below, which adds children to the same grid. The tabs found are
  // reused in their order, and new ones are loaded only for the rest.
  std::vector<Ref<QX_Game_TabItem>> there;
  for (auto& child : grid->node().children())
    if (auto* item = child->active() ? child->get<QX_Game_TabItem>() : nullptr) there.emplace_back(item);
  CreateList.clear();
  for (size_t i = 0; i < tabList.size(); i++) {
    if (!isContainsTap(tabList[i])) thisGroup->push_back(tabList[i]);
    QX_Game_TabItem* item = i < there.size() ? there[i].get() : nullptr;
    if (!item) {
      Node* made = Resource::LoadResource(OriginItem(), ResourceState::PoolObject, &grid->node());
      item = made ? made->get<QX_Game_TabItem>() : nullptr;
    }
    // A tab whose object cannot be had is left out, and the others still appear.
    if (!item) continue;
    item->SetNewTapInfo(tabList[i], false);
    item->SetTabGroup(thisGroup);
    // Draws from the tab and the state set above, so it comes after them.
    item->UpdateAllInfo();
    CreateList.emplace(tabList[i], item);
  }
  SendTapGroup();
  grid->arrange();
  // The width is right only after arrange. Tabs 1535 wide in a room of 1228 shrink to 0.8;
  // narrower ones keep their size, and an empty grid does not divide by 0.
  float fits = std::min(1.f, room / std::max(grid->width(), 1.f));
  grid->node().setScale({fits, fits, 1});
  grid->reposition();
}

void QX_Game_TabList::SendTapGroup() {
  std::vector<int> tabs;
  for (TabItemList tab : *thisGroup) tabs.push_back(int(tab));
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP_GROUP, int(tabs.size()), tabs);
}

void QX_Game_TabList::SetTabBtnIsEnable(TabItemList tabType, bool isOnOff) {
  auto found = CreateList.find(tabType);
  if (found != CreateList.end() && found->second) found->second->SetBtnIsEnable(isOnOff);
}

bool QX_Game_TabList::isContainsTap(TabItemList tap) const { return contains(*thisGroup, tap); }

void QX_Game_TabList::SetTabNameData(TabItemList tap) {
  const Excel::UIResource* row = rowOf(tap);
  // Without a row the texts become a blank and the picture empty, so nothing of the tab before
  // remains.
  if (SelectTapName) SelectTapName->setText(row ? row->ContentName.ToString() : " ");
  if (IconSprite) IconSprite->setPicture(row ? row->ContentIcon : std::string());
  if (AddText) AddText->setText(row ? row->ResetDescText.ToString() : " ");
}

void QX_Game_TabList::HandleGameEvent(GameEvent& ge) {
  TabItemList tab{ge.ReadInt()};
  if (isContainsTap(tab)) SetTabNameData(tab);
}

void QX_Game_TabList::ChildUnregisterGameEvent() {
  // The map is emptied first, so whatever runs during the release finds no tabs in it and cannot
  // disturb this loop.
  for (auto& [tab, item] : std::exchange(CreateList, {}))
    if (item) {
      // Before the tab goes back to the pool, where it should no longer hear events.
      item->UnregisterGameEvent();
      Resource::Release(&item->node());
    }
}
