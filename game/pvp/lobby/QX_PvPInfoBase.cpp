/*
 * Holds what the tabs of the arena's lobby share: the kept lists, the requests for place and rows,
 * and the choice of a row. A load starts with BeginLoad, which first drops lists kept for another
 * season or player and then draws a number from the panel. After waiting for the server a tab asks
 * GoesOn whether that number is still the newest. Finished rows go through SendCompleteCallback to
 * the panel, which passes them to the tab's SetRankingList.
 */
#include "game/pvp/lobby/QX_PvPInfoBase.h"

#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/pvp/PvPInfo.h"
#include "game/pvp/PvpConnect.h"
#include "game/pvp/PvpSeason.h"
#include "game/pvp/TeamSnapshot.h"
#include "game/pvp/lobby/QX_PvPInfoPanel.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

using enum GameEventType;

namespace {

std::int64_t season = 0;  // whose lists are kept,
std::string player;       // and who has asked for them

void ForgetLists() {
  QX_PvPInfoBase::pvpInst = QX_PvPInfoBase::pvpBattleInst = QX_PvPInfoBase::pvpPrevInst = nullptr;
  QX_PvPInfoBase::myLastPvPRankingInfo = nullptr;
  QX_PvPInfoBase::isInitPvPMyInfo = false;
  PvPRankingList::MaxPvPRankingCount = 0;
  season = 0;
  player.clear();
}
FORGET(ForgetLists);

}  // namespace

PvPInfo& QX_PvPInfoBase::Mine() { return *Account::Inst->pvp; }
const std::string& QX_PvPInfoBase::MyId() { return FirebaseManager::Inst->UserUid(); }

void QX_PvPInfoBase::CheckSeason() {
  Mine().CheckSeason();
  std::int64_t now = PvpSeason::Now().Key();
  // Both must match: the battle list is fetched around one player's place, so another account may
  // not inherit it within the same season.
  if (season == now && player == MyId()) return;
  ForgetLists();
  season = now;
  player = MyId();
}

QX_PvPInfoPanel& QX_PvPInfoBase::basePanel() const { return *node().findUp<QX_PvPInfoPanel>(); }

void QX_PvPInfoBase::SetInterface(TabItemList tab) {
  // Closed whatever was chosen, so a tab that is left stops following the selection.
  hears.Close();
  if (tab != isTap()) return;
  hears.Open();
  basePanel().SetHeaders(
      {LocalizationUI_01, LocalizationUI_02, LocalizationUI_03, LocalizationUI_04, LocalizationUI_05},
      ScrollBottomPosition);
}

void QX_PvPInfoBase::OnSelect(GameEvent& ge) {
  LastSelectUserId = ge.ReadString();
  LastSelectTime = ge.ReadLong();
}

void QX_PvPInfoBase::CallSelectDetailInfo(const std::string& userId, std::int64_t time) {
  GameEventSubject::SendGameEvent(PVP_RANKING_SELECT_DETAIL_INFO, userId, time);
}

void QX_PvPInfoBase::KeepSelection(const PvPRankingList& list) {
  if (list.empty()) return;
  if (!list.Of(LastSelectUserId)) LastSelectUserId = list.front()->account;
  // OnSelect hears this event and overwrites LastSelectUserId, so a copy is sent instead of the
  // member itself.
  CallSelectDetailInfo(std::string(LastSelectUserId), 0);
}

// --- loading ---------------------------------------------------------------------------------------------------------

int QX_PvPInfoBase::BeginLoad() {
  CheckSeason();
  return basePanel().BeginLoad();
}

// gone() comes first, because basePanel() searches upwards from the node.
bool QX_PvPInfoBase::GoesOn(int load) const { return !gone() && basePanel().GoesOn(load); }

engine::Map QX_PvPInfoBase::Question() {
  engine::Map body = PvpConnect::Head(PvpSeason::Now().Key());
  body.set("TeamAttack", TeamSnapshot::TeamAttack(*Account::Inst, *Mine().team).ToOriginString(true));
  return body;
}

engine::Task<std::optional<std::int64_t>> QX_PvPInfoBase::GetMyPvPRanking() {
  Mine().RepairTeam();
  auto answer = co_await PvpConnect::Ask("PvPMyRkGet", Question());
  auto place = RankedPlace::Of(NJson::Decode<engine::Value>(answer.value_or("")).value_or(engine::Value()));
  if (!place) co_return std::nullopt;
  PvPRankingList::MaxPvPRankingCount = place->total;
  co_return place->own;
}

// No answer and an unreadable one both give nullptr; an answer with no rows gives an empty list,
// which callers must not take for a failure.
std::shared_ptr<PvPRankingList> QX_PvPInfoBase::Rows(const std::optional<std::string>& answer) {
  auto rows = answer ? NJson::Decode<std::vector<PvPGetServerData>>(*answer) : std::nullopt;
  return rows ? std::make_shared<PvPRankingList>(PvPRankingList::Create(*rows)) : nullptr;
}

// The place becomes unsigned, so it must not be negative; 0 is passed when the server told none.
void QX_PvPInfoBase::SetMyPvPRankingNewData(std::int64_t place) {
  auto fresh = std::make_shared<PvPRanking>();
  fresh->CreateTime = TimeControl::Secs();
  fresh->pvpPoint = std::int64_t(Excel::SheetList::Inst->dic_CONST->PvP_Point_Init);
  fresh->team = Mine().team;
  Mine().SetMyPvpRankinfo(fresh);
  Mine().SetPvPInfoDataAsync(false);
  fresh->ranking = std::uint64_t(place);
}

void QX_PvPInfoBase::FailSetPvPRank_SetBlankData(std::int64_t place) {
  if (!Mine().MyPvPRankingInfo) SetMyPvPRankingNewData(place);  // else what was known of him still holds
  pvpInst = std::make_shared<PvPRankingList>();
  pvpInst->push_back(Mine().MyPvPRankingInfo);
  // A single row does not count as a kept list: GetPvPBattleRank reuses pvpBattleInst only when it
  // holds more than one, so the next load asks the server again.
  pvpBattleInst = pvpInst;
  SendCompleteCallback(pvpInst);
  basePanel().UpdateWhenAnswered();
}

void QX_PvPInfoBase::SendCompleteCallback(List list) { basePanel().Show(*this, std::move(list)); }

void QX_PvPInfoBase::TellMyTeamOnce() {
  if (!std::exchange(isInitPvPMyInfo, true)) Mine().SetPvPInfoDataAsync(true);
}
