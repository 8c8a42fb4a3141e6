/*
 * Runs the arena's lobby: it switches between the tabs, shows the time left in the season and
 * fills the scroll with the open tab's rows. A tap event sets LastSelectTap and leads to
 * UpdateList, which lets the open tab load; the tab reports back through BeginLoad and Show. The
 * counter loads ties these together, since each BeginLoad and each closing raises it and an answer
 * with an older number is dropped. A change of season starts a new load from update.
 */
#include "game/pvp/lobby/QX_PvPInfoPanel.h"

#include <algorithm>
#include <cmath>

#include "game/account/Account.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/pvp/PvpSeason.h"
#include "game/quests/guide/GuideMove.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/SmallConnectPanel.h"
#include "game/ui/screens/QX_Cartoon.h"

REGISTER_COMPONENT(QX_PvPInfoPanel);

using enum TabItemList;

std::array<QX_PvPInfoBase*, 4> QX_PvPInfoPanel::Tabs() const {
  return {InfoRanking.get(), InfoBattle.get(), InfoLog.get(), InfoPrevRanking.get()};
}

QX_PvPInfoBase* QX_PvPInfoPanel::OpenTab() const {
  for (QX_PvPInfoBase* tab : Tabs())
    if (tab->isTap() == LastSelectTap) return tab;
  return nullptr;
}

// --- opening and closing ---------------------------------------------------------------------------------------------

void QX_PvPInfoPanel::InitChild(const PanelData&) {
  isTouchCloseEnable = false;
  // 0 matches no running season, so UpdateEndTime loads the list if the tap event below has not
  // done so.
  shownSeason = 0;
  priceAssetList->AddReward({REWARD_TYPE::PVP_TICKET});
  TapList->SetNewTapList({PVP_BATTLE, PVP_RANKING, PVP_RECORD, PVP_LASTRANKING});
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(LastSelectTap));
  if (!Account::isSetInst()) return;
  QX_Cartoon::ViewCartoon(QX_Cartoon::CartoonList::PvPCartton);
  TellGuide(GuideMove::PvPPanel);
}

void QX_PvPInfoPanel::ChildClearObj() {
  // Raising the number makes loads still under way and WaitForServer give up.
  loads++;
  if (std::exchange(isLoading, false)) SmallConnectPanel::EndSmallConnectingPanel();
  for (QX_PvPInfoBase* tab : Tabs())
    if (tab) tab->SetInterface(NONE);  // none is left when the game ends
  ClearOldList();
  for (auto& row : std::exchange(copyItem, {}))
    if (row) Resource::Release(&row->node());
}

/// Other panels have tabs, too, and everybody hears of all of them.
void QX_PvPInfoPanel::ChildHandleGameEvent(GameEvent& ge) {
  auto tab = TabItemList(ge.ReadInt());
  if (std::ranges::none_of(Tabs(), [&](auto* one) { return one->isTap() == tab; })) return;
  LastSelectTap = tab;
  for (QX_PvPInfoBase* one : Tabs()) one->SetInterface(tab);
  UpdateList();
}

// --- the week --------------------------------------------------------------------------------------------------------

void QX_PvPInfoPanel::update() {
  if (IsOpen() && Account::isSetInst()) UpdateEndTime();
}

void QX_PvPInfoPanel::UpdateEndTime() {
  PvpSeason season = PvpSeason::Now();
  std::int64_t left = season.Key() - TimeControl::Secs();
  // The text is rebuilt only when the number of seconds has changed, not every frame.
  if (std::exchange(shownLeft, left) != left)
    labelTime->setText(TimeControl::ConvertSecToTimeTypeString(double(left), 10));
  openWeek->setActive(left > 0), closingWeek->setActive(left <= 0);
  if (QX_PvPInfoBase* tab = OpenTab()) tab->CallUpdate(left > 0);
  // UpdateList writes shownSeason at once, so this fires once for a new season. A load under way
  // is allowed to finish first.
  if (shownSeason != season.Key() && !isLoading) UpdateList();
}

// --- the list --------------------------------------------------------------------------------------------------------

void QX_PvPInfoPanel::SetHeaders(const std::array<std::string, 5>& keys, int bottom) {
  Label* labels[] = {ScrollLabel_01.get(), ScrollLabel_02.get(), ScrollLabel_03.get(), ScrollLabel_04.get(),
                     ScrollLabel_05.get()};
  for (std::size_t i = 0; i < keys.size(); i++)
    labels[i]->setText(keys[i].empty() ? "" : LocalizationUI::GetUiText(keys[i]));
  ScrollObject->anchors().bottom.offset = float(bottom);
  ScrollObject->applyAnchors();
}

void QX_PvPInfoPanel::UpdateList() {
  ClearOldList();
  if (!Account::isSetInst()) return;
  PvpSeason season = PvpSeason::Now();
  shownSeason = season.Key();
  CurrentWeekTime->setText(FormatText(LocalizationUI::GetUiText("PvPWeekCount"), season.Week()));
  if (QX_PvPInfoBase* tab = OpenTab()) tab->TryGetPvPList();
}

void QX_PvPInfoPanel::UpdateWhenAnswered() { start(WaitForServer()); }

/// It is asked without a word, and no longer when the list is loaded for another reason.
Routine QX_PvPInfoPanel::WaitForServer() {
  constexpr double pause = 5;
  // Asking for the place does not raise loads, so the loop does not end itself; a new load or the
  // closing of the panel does. The number is compared after the pause and again after the answer,
  // as either wait may outlast it.
  for (int load = loads; load == loads;) {
    co_await realSeconds(pause);
    QX_PvPInfoBase* tab = load == loads && Account::isSetInst() ? OpenTab() : nullptr;
    if (tab && co_await tab->GetMyPvPRanking() && load == loads) co_return UpdateList();
  }
}

void QX_PvPInfoPanel::ClearOldList() {
  SelectItem->RankingInfoClear();
  rankingScroll->ClearChild();
  // Rows are hidden and kept in copyItem for CreateScroll to use again; they are released only
  // when the panel closes.
  for (auto& row : copyItem)
    if (row) row->SetActive(false);
}

int QX_PvPInfoPanel::BeginLoad() {
  isLoading = true;
  SmallConnectPanel::ShowSmallConnectingPanel();
  return ++loads;
}

void QX_PvPInfoPanel::Show(QX_PvPInfoBase& tab, QX_PvPInfoBase::List list) {
  // The order matters: the tab's SetRankingList may already send the selection, so SelectItem is
  // given the tab before it, and CreateScroll reads MaxItemCount, so it comes after.
  SelectItem->SetRankingList(tab);
  tab.SetRankingList(std::move(list));
  CreateScroll();
  if (std::exchange(isLoading, false)) SmallConnectPanel::EndSmallConnectingPanel();
}

/// An empty list shows rows without anybody, and cannot be dragged.
void QX_PvPInfoPanel::CreateScroll() {
  QX_PvPInfoBase* tab = OpenTab();
  // Twice as many rows as fit are enough to scroll through a list of any length. A height of 500
  // with cells of 120 fits 5, so at most 10 rows are made; an empty list shows 5 blank ones.
  int most = 2 * int(std::ceil(ScrollObject->height() / rankingScroll->cellHeight)),
      count = tab ? tab->MaxItemCount() : 0;
  bool isEmpty = count < 1;
  if (isEmpty) count = most / 2;
  rankingScroll->ClearChild();
  rankingScroll->onInitializeItem = [this, isEmpty](QX_PvPRankingItem& row, int wrapIndex, int realIndex) {
    if (isEmpty) return row.SetBlankItemSetObject(LastSelectTap, wrapIndex);
    // Rows are filled again as they wrap round, so the open tab and its count are looked up anew
    // each time instead of being captured.
    QX_PvPInfoBase* open = OpenTab();
    bool shows = open && realIndex < open->MaxItemCount();
    row.SetActive(shows);
    if (shows) open->OnInitializeItem(row, wrapIndex, realIndex);
  };
  for (int i = 0; i < std::min(count, most); i++) {
    if (i == int(copyItem.size())) {
      Node* made =
          Resource::LoadResource("UI/UIContent/Item_PvPRow", ResourceState::PoolObject, &rankingScroll->node());
      auto* row = made ? made->get<QX_PvPRankingItem>() : nullptr;
      // Without a usable row the scroll makes do with those it already has.
      if (!row) break;
      copyItem.emplace_back(row);
    }
    copyItem[std::size_t(i)]->SetActive(true);
    rankingScroll->AddChild(*copyItem[std::size_t(i)]);
  }
  // Takes the length of the whole list, not the number of rows made, so that a few rows can stand
  // for every index.
  rankingScroll->SetMinMaxIndex(count);
  rankingScroll->ResetClipping();
  rankingScroll->SortBasedOnScrollMovement();
  rankingScroll->ShowStart();
  rankingScroll->HoldDrag(isEmpty);
}
