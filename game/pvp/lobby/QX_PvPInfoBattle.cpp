/*
 * Offers the player some opponents from the places around his own and starts the fight against the
 * one he picks. GetPvPBattleRank learns his place, then reuses the kept list or fetches a new one,
 * and the panel hands it to SetRankingList, where RefreshList draws the rows to show. update
 * counts down until the button may fetch again, while CallUpdate joins the open season and the
 * complete team into the permission that PvpEnter needs. Enter makes sure the opponent's account
 * is there before it loads the arena.
 */
#include "game/pvp/lobby/QX_PvPInfoBattle.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/core/PrePabsConstPath.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/time/TimeControl.h"
#include "game/pvp/OpponentAccount.h"
#include "game/pvp/PvPInfo.h"
#include "game/pvp/PvpConnect.h"
#include "game/pvp/PvpSeason.h"
#include "game/pvp/battle/MainBattle_Pvp.h"
#include "game/pvp/lobby/QX_PvPInfoPanel.h"
#include "game/shop/assetbar/QX_PriceAssetUpdate.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_PvPInfoBattle);

using Excel::LanguageEnum;

void QX_PvPInfoBattle::created() {
  confirmBtn->SetEventDelegate([this] { basePanel().UpdateList(); });
}

void QX_PvPInfoBattle::destroyed() {
  team.Close();
  QX_PvPInfoBase::destroyed();
}

void QX_PvPInfoBattle::SetInterface(TabItemList tab) {
  QX_PvPInfoBase::SetInterface(tab);
  team.Close();
  bool isOpen = tab == isTap();
  EnableObject->setActive(isOpen);
  confirmBtn->node().setActive(isOpen);
  SetTouchClose(false);
  if (!isOpen) return;
  team.Open();
  confirmBtn->SetTopLabel("");
  confirmBtn->SetText(LanguageEnum::UI_PVP_004);
}

void QX_PvPInfoBattle::SetTouchClose(bool on) {
  basePanel().isTouchCloseEnable = on;
  TouchClose->setActive(on);
}

// --- the player's team -----------------------------------------------------------------------------------------------

std::string QX_PvPInfoBattle::Lacks() const {
  if (Account::Inst->accountLV->Nick.empty()) return LocalizationUI::GetUiText(LanguageEnum::UI_ETC_363);
  return Mine().HasFighter() ? "" : LocalizationUI::GetUiText(LanguageEnum::UI_ETC_333);
}

std::string QX_PvPInfoBattle::WhyNot() const {
  return isSeasonOpen ? Lacks() : LocalizationUI::GetUiText(LanguageEnum::UI_PVP_011);
}

// The team decides only isTeamEnable and the tip. SetEnable repeats the state the button already
// has, since whether it can be pressed follows the cooldown in update.
bool QX_PvPInfoBattle::setConfirmBtn() {
  std::string lacks = Lacks();
  isTeamEnable = lacks.empty();
  confirmBtn->setToolTipDesc(std::move(lacks));
  confirmBtn->SetEnable(confirmBtn->IsEnable());
  return isTeamEnable;
}

/// The team's screen has changed the list in place, or he has just chosen his name: his own row tells of both.
void QX_PvPInfoBattle::OnTeamSet(GameEvent&) {
  if (setConfirmBtn()) Mine().SetPvpTeam();
  basePanel().ShowRowsAnew();
  CallSelectDetailInfo(std::string(LastSelectUserId), 0);
}

// --- the list --------------------------------------------------------------------------------------------------------

/// At the very end every place counts: the best may look as often as they like.
bool QX_PvPInfoBattle::IsIn30Min() const {
  constexpr std::int64_t lastSeconds = 1799;
  constexpr std::uint64_t best = 35;
  // Key() is the second at which the season ends: with 1799 seconds left this can hold, with 1800
  // it cannot. Ranking 34 is still among the best, 35 is not.
  return PvpSeason::Now().Key() - TimeControl::Secs() <= lastSeconds && isInitPvPMyInfo && Mine().MyPvPRankingInfo &&
         Mine().MyPvPRankingInfo->ranking < best;
}

/// Whom the server does not know yet stands where it would put him, with as many points.
void QX_PvPInfoBattle::Join(PvPRankingList& list, std::shared_ptr<PvPRanking> fresh) {
  // The list must be sorted by ranking. With rankings 1, 2, 3, 4 and a fresh 3, he takes the
  // points of the old 3 and is put before it, and the old 3 and 4 become 4 and 5. Behind everybody
  // he keeps the points he came with.
  auto at = std::ranges::find_if(list, [&](auto& row) { return row->ranking >= fresh->ranking; });
  if (at != list.end()) fresh->pvpPoint = (*at)->pvpPoint;
  for (auto behind = at; behind != list.end(); ++behind) (*behind)->ranking++;
  list.insert(at, std::move(fresh));
}

engine::Task<> QX_PvPInfoBattle::GetPvPBattleRank() {
  int load = BeginLoad();
  auto place = co_await GetMyPvPRanking();
  if (!GoesOn(load)) co_return;
  if (!place) co_return FailSetPvPRank_SetBlankData(0);
  bool isSame = Mine().FindLastFindMyRanking(*place);
  // The kept list serves again only if his place is the same, the cooldown still runs, there is
  // more than the lone row of a failed load, and the last half hour gives him no free look.
  if (isSame && btnCooldown > 0 && pvpBattleInst && pvpBattleInst->size() > 1 && !IsIn30Min()) {
    SendCompleteCallback(pvpBattleInst);
    co_return TellMyTeamOnce();
  }

  // Set before the request, so a failed fetch costs the wait as well.
  btnCooldown = Constants().PvPRankingRefreshTime;
  constexpr std::int64_t best = 100;
  auto below = std::int64_t(Constants().PVP_BattleList_List_MinCount),
       above = std::int64_t(Constants().PVP_BattleList_List_MaxCount);
  engine::Map body = Question();
  // MinCount is the reach below him and MaxCount the reach above. With 10 below and 5 above, place
  // 91 gives 101 and takes the whole top list; place 92 gives 102 and asks for a range with start
  // 86 and count 15.
  bool isWhole = *place + below <= best + 1;
  if (!isWhole) {
    body.set("start", std::max<std::int64_t>(*place - 1 - above, 0));
    body.set("count", below + above);
  }
  auto answer = co_await PvpConnect::Ask(isWhole ? "PvPRkGet" : "PvPRkRangeGet", std::move(body));
  if (!GoesOn(load)) co_return;
  List list = Rows(answer);
  if (!list) co_return FailSetPvPRank_SetBlankData(*place);
  if (auto mine = list->Of(MyId())) {
    Mine().SetMyPvpRankinfo(mine);
  } else {
    // This makes his row first, because Join needs it in MyPvPRankingInfo with the place already
    // set.
    SetMyPvPRankingNewData(*place);
    Join(*list, Mine().MyPvPRankingInfo);
  }
  isInitPvPMyInfo = true;
  co_await Mine().GetMyBattleLogDataAsync();
  if (!GoesOn(load)) co_return;
  Mine().SetPvPInfoDataAsync(true);
  // A range around his place is no top list, so it stays out of pvpInst and is kept for this tab
  // alone.
  if (isWhole) pvpInst = list;
  pvpBattleInst = list;
  SendCompleteCallback(std::move(list));
}

// The panel calls this before it builds the scroll, so BattleRankingList must be filled by the
// time it returns.
void QX_PvPInfoBattle::SetRankingList(List list) {
  partyList->CreateJoinParty(Mine().team, BattleType::PVP, true);
  setConfirmBtn();
  OriginRankingList = std::move(list);
  RefreshList();
}

// Places missing above are made up from below. For index 2 of 10 with 5 above and 3 below, 0 and 1
// come first, then 3 to 8 until there are 8. For -1 the first loop adds nothing and the second
// starts at 0. His own index is left out.
std::vector<std::size_t> QX_PvPInfoBattle::Candidates(int mine, std::size_t count, int above, int below) {
  std::vector<std::size_t> all;
  for (int i = std::max(mine - above, 0); i < mine; i++) all.push_back(std::size_t(i));
  for (auto i = std::size_t(mine + 1); i < count && int(all.size()) < above + below; i++) all.push_back(i);
  return all;
}

void QX_PvPInfoBattle::RefreshList() {
  const PvPRankingList& all = *OriginRankingList;
  auto found = std::ranges::find(all, MyId(), [](auto& row) -> auto& { return row->account; });
  auto candidates =
      Candidates(found == all.end() ? -1 : int(found - all.begin()), all.size(),
                 int(Constants().PVP_BattleList_List_MaxCount), int(Constants().PVP_BattleList_List_MinCount));
  BattleRankingList.clear();
  for (int i = 0; i < int(Constants().PVP_BattleList_MaxCount) && !candidates.empty(); i++) {
    auto drawn = candidates.begin() + world().random().looks.range(0, int(candidates.size()));
    BattleRankingList.push_back(all[*drawn]);
    // Whoever was drawn leaves the candidates, so no index is offered twice.
    candidates.erase(drawn);
  }
  if (Mine().MyPvPRankingInfo) BattleRankingList.push_back(Mine().MyPvPRankingInfo);
  // The draw mixes the order, and his own row was added last; sorting puts everybody back by
  // place.
  std::ranges::stable_sort(BattleRankingList, {}, [](auto& row) { return row->ranking; });
  if (BattleRankingList.empty()) return confirmBtn->SetEnable(false);
  KeepSelection(BattleRankingList);
}

void QX_PvPInfoBattle::OnInitializeItem(QX_PvPRankingItem& row, int, int realIndex) {
  row.SetPvPBattleInfo(*this, BattleRankingList[std::size_t(realIndex)], Mine().MyPvPRankingInfo.get(),
                       LastSelectUserId);
}

QX_PvPInfoBase::Chosen QX_PvPInfoBattle::FindRankingSelect(const std::string& account, std::int64_t) {
  return {BattleRankingList.Of(account), nullptr};
}

void QX_PvPInfoBattle::update() {
  // The cooldown stands still while this tab is hidden, as it is counted down only below.
  if (!EnableObject->activeSelf() || !Account::isSetInst()) return;
  bool waits = btnCooldown > 0 && !IsIn30Min();
  if (btnCooldown > 0) btnCooldown -= TimeControl::CurrentDeltaTime;
  // Nothing to do once the button is ready and already enabled. While it waits, the label is
  // written each frame in whole seconds, so 4.7 shows as 4.
  if (waits == !confirmBtn->IsEnable() && !waits) return;
  confirmBtn->SetTopLabel(waits ? std::to_string(std::max(int(btnCooldown), 0)) : "");
  if (confirmBtn->IsEnable() == waits) confirmBtn->SetEnable(!waits);
}

// --- into the arena --------------------------------------------------------------------------------------------------

void QX_PvPInfoBattle::PvpEnter(std::shared_ptr<PvPRanking> opponent, Vec3 button) {
  // isTouchCloseEnable is set a few lines below and stays set while Enter waits for the cloud, so
  // a second press does nothing.
  if (basePanel().isTouchCloseEnable || !isConfirmBtnEnable) return;
  // The ticket is only counted here, not spent.
  if (Account::Inst->GetTicketCount(REWARD_TYPE::PVP_TICKET) < 1)
    return QX_PriceAssetUpdate::ViewTicketBuyPanel(REWARD_TYPE::PVP_TICKET);
  SetTouchClose(true);
  Resource::LoadAudioClip(SoundEnum::PVP_ENTER, false);
  if (Node* twinkle = Resource::LoadResource(PrePabsConstPath::CONFirmBtn_Effect_PvpTicket, ResourceState::PoolObject,
                                             &UICtrl::Inst->node()))
    twinkle->setWorldPosition(button);
  Enter(std::move(opponent)).forget();
}

/// Whether the opponent can fight must be known here: in the arena the ticket would be gone.
engine::Task<> QX_PvPInfoBattle::Enter(std::shared_ptr<PvPRanking> opponent) {
  // Remembered to notice after the wait that another account has been loaded; then, or with the
  // panel closed, no fight may start.
  auto account = Account::Inst;
  if (!opponent->GetAcount()) {
    std::shared_ptr<Account> stored;
    try {
      auto found =
          co_await FirebaseManager::Inst->Cloud().documents().get(FirebaseManager::GetDocument_User(opponent->account));
      if (found) stored = OpponentAccount::AccountSetForPvp(*found);
    } catch (const std::exception& error) {
      // An error leaves stored empty and so ends like a missing document: the screen is released
      // and a notice shown.
      engine::log::info("the heroes of {} are not to be had: {}", opponent->nick, error.what());
    }
    if (gone() || Account::Inst != account || !basePanel().IsOpen()) co_return;
    if (!stored || !opponent->SetAccount(std::move(stored))) {
      SetTouchClose(false);
      QX_NoticePanel::ViewPopupPanel(LanguageEnum::PvpEmptyQueue);
      co_return;
    }
  }
  // The opponent is passed on through a static member, so it has to be set before the scene is
  // loaded.
  MainBattle_Pvp::CurrentRanking = std::move(opponent);
  GameManager::Inst->LoadScene(SceneList::PvP, true);
}
