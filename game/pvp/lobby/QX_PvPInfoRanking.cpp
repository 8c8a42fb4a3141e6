/*
 * Fills two ranking tabs, this week's from the server and last week's from documents in the cloud.
 * Each load takes a number from BeginLoad and asks GoesOn after every wait, so one that is no
 * longer current ends without touching what is shown. Finished or kept lists go out through
 * SendCompleteCallback. SetRankingList brings a list to ShowAll, which stores it for the methods
 * that fill rows and look up a chosen player.
 */
#include "game/pvp/lobby/QX_PvPInfoRanking.h"

#include "engine/cloud/Documents.h"
#include "engine/frame/Log.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/time/TimeControl.h"
#include "game/pvp/PvPInfo.h"
#include "game/pvp/PvpConnect.h"
#include "game/pvp/PvpSeason.h"
#include "game/pvp/lobby/QX_PvPInfoBattle.h"
#include "game/pvp/lobby/QX_PvPInfoPanel.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_PvPInfoRanking);
REGISTER_COMPONENT(QX_PvPInfoPrevRanking);

// --- both ------------------------------------------------------------------------------------------------------------

void PvPRankingTab::SetInterface(TabItemList tab) {
  QX_PvPInfoBase::SetInterface(tab);
  EnableObject->setActive(tab == isTap());
}

void PvPRankingTab::OnInitializeItem(QX_PvPRankingItem& row, int, int realIndex) {
  row.SetPvPRankingInfo((*OriginRankingList)[std::size_t(realIndex)], LastSelectUserId);
}

QX_PvPInfoBase::Chosen PvPRankingTab::FindRankingSelect(const std::string& account, std::int64_t) {
  return {OriginRankingList ? OriginRankingList->Of(account) : nullptr, nullptr};
}

void PvPRankingTab::ShowAll(List list, const std::shared_ptr<PvPRanking>& mine) {
  if (mine) {
    MyRanking->SetPvPRankingInfo(mine, "");
    MyRanking->SetMyRankingColor();
    MyRanking->SetMyRankingPercent(*mine);
  } else {
    // Index 0 gives a blank row without words, since only index 4 carries the reason.
    MyRanking->SetBlankItemSetObject(isTap(), 0);
  }
  OriginRankingList = std::move(list);
  if (OriginRankingList) KeepSelection(*OriginRankingList);
}

void PvPRankingTab::OnClickViewPvPReward() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_PvPRewardPanel, {int(isTap())}); }

// --- this week -------------------------------------------------------------------------------------------------------

void QX_PvPInfoRanking::SetRankingList(List list) { ShowAll(std::move(list), Mine().MyPvPRankingInfo); }

void QX_PvPInfoRanking::update() {
  if (refreshCooldown > 0) refreshCooldown -= TimeControl::CurrentDeltaTime;
}

engine::Task<> QX_PvPInfoRanking::GetPvP100Rank() {
  int load = BeginLoad();
  auto place = co_await GetMyPvPRanking();
  if (!GoesOn(load)) co_return;
  if (!place) co_return FailSetPvPRank_SetBlankData(0);
  auto& constants = *Excel::SheetList::Inst->dic_CONST;
  bool isKept = pvpInst && pvpInst->size() > 1;
  // The kept list serves again only while the cooldown runs, FindLastFindMyRanking accepts the
  // place and more than one row is there; otherwise the load goes on below.
  if (Mine().FindLastFindMyRanking(*place) && refreshCooldown > 0 && isKept) {
    SendCompleteCallback(pvpInst);
    co_return TellMyTeamOnce();
  }

  // The opponents' tab may have fetched the same list a moment ago.
  refreshCooldown = constants.PvPRankingRefreshTime;
  // Holds while the place plus the minimum count stays within 101: with a count of 10, place 91
  // passes (101) and 92 does not (102).
  if (*place + std::int64_t(constants.PVP_BattleList_List_MinCount) <= MaxRanking + 1) {
    if (basePanel().Battle().btnCooldown > 0 && isKept) co_return SendCompleteCallback(pvpInst);
    basePanel().Battle().btnCooldown = 0;
  }
  auto answer = co_await PvpConnect::Ask("PvPRkGet", Question());
  if (!GoesOn(load)) co_return;
  List list = Rows(answer);
  if (!list) co_return FailSetPvPRank_SetBlankData(*place);
  // The row from the new list is preferred, one already held comes next, and a new one is made
  // only when neither exists. The place asked for at the start then overwrites its ranking.
  if (auto mine = list->Of(MyId()))
    Mine().SetMyPvpRankinfo(mine);
  else if (!Mine().MyPvPRankingInfo)
    SetMyPvPRankingNewData(*place);
  Mine().MyPvPRankingInfo->ranking = std::uint64_t(*place);
  co_await Mine().GetMyBattleLogDataAsync();
  if (!GoesOn(load)) co_return;
  Mine().SetPvPInfoDataAsync(true);
  // Kept only after the last wait, so a load dropped on the way leaves the earlier list in place.
  pvpInst = list;
  SendCompleteCallback(std::move(list));
}

// --- last week -------------------------------------------------------------------------------------------------------

engine::Task<> QX_PvPInfoPrevRanking::GetLastPvPRanking() {
  int load = BeginLoad();
  if (pvpPrevInst && pvpPrevInst->size() > 1) co_return SendCompleteCallback(pvpPrevInst);
  std::string results = fmt::format("{}_PVP/{}/BattleResult", FirebaseManager::Branch(), PvpSeason::Now().Previous());
  auto& documents = FirebaseManager::Inst->Cloud().documents();
  auto list = std::make_shared<PvPRankingList>();
  bool isRead = false;
  // Cleared only past the early return above, so a kept list is still shown with the player's own
  // row from its reading.
  myLastPvPRankingInfo = nullptr;
  try {
    engine::cloud::Query query;
    query.where = {{"rank", engine::cloud::Compare::lessOrEqual, MaxRanking},
                   {"rank", engine::cloud::Compare::greater, 0}};
    auto found = co_await documents.find(results, std::move(query));
    if (!GoesOn(load)) co_return;
    *list = PvPRankingList::Create(found);
    myLastPvPRankingInfo = list->Of(MyId());
    // Beyond place 100 the player is not among the rows found, so his own document is read by its
    // path.
    if (!myLastPvPRankingInfo) {
      auto own = co_await documents.get(results + "/" + MyId());
      if (!GoesOn(load)) co_return;
      if (own) myLastPvPRankingInfo = PvPRankingList::Create(*own);
    }
    // Reached only when no read threw. If the second read fails, the rows of the first are still
    // shown, but they are not kept and the next opening reads again.
    isRead = true;
  } catch (const std::exception& error) {
    engine::log::info("last week's arena cannot be read: {}", error.what());
  }
  if (!GoesOn(load)) co_return;
  if (isRead) pvpPrevInst = list;
  SendCompleteCallback(std::move(list));
  if (!isRead) QX_NoticePanel::ViewPopupPanel(Excel::LanguageEnum::UI_PVP_039);
}
