/*
 * Shows the ranking of the season before the present one and keeps it in a store shared by the
 * whole file, so that a second look needs no request. Held is the gate: it gives out the stored
 * list only while season and branch are those under which it was asked for. SetScrollSetting draws
 * at once from it or starts Load, which fills the store and draws by the same InitScroll. A tapped
 * row comes back as an event with the account, which is then selected.
 */
#include "game/raid/season/ranking/LastRaidRanking.h"

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/core/text/FormatText.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_COMPONENT(LastRaidRanking);

using enum GameEventType;

namespace {

/// The list outlives every panel. It belongs to the season during which it was asked for.
struct {
  RaidRankingTab::Ranking RaidRankingList;
  std::string branch;
  // The season that was running at the request, not the one that the list is about.
  int currentSeason = 0;
} held;
FORGET([] { held = {}; });

const Excel::BossRaidMain* Present() { return Account::isSetInst() ? Account::Inst->Raid->CurrentSheet : nullptr; }

}  // namespace

std::vector<GameEventType> LastRaidRanking::ChildEventList(std::vector<GameEventType> list) {
  list.push_back(Last_Raid_RANKING_SELECT_DETAIL_INFO);
  return list;
}

void LastRaidRanking::ChildHandleGameEvent(GameEvent& ge) {
  LastSelectUserId = ge.ReadString();
  SelectUserInfo(LastSelectUserId);
}

RaidRankingTab::Ranking LastRaidRanking::Held() const {
  auto* season = Present();
  // A list asked for during season 7 is given out while 7 runs; once the present sheet says 8 the
  // result is null, and the next opening loads anew.
  bool isOfNow = season && held.currentSeason == season->RaidOrder && held.branch == FirebaseManager::Branch();
  return isOfNow ? held.RaidRankingList : nullptr;
}

const Excel::BossRaidMain* LastRaidRanking::SeasonOf() const {
  return Present() ? Account::Inst->Raid->PreviousSeason() : nullptr;
}

void LastRaidRanking::SetScrollSetting(bool) {
  if (!Present()) return;
  ShowTab();
  if (Held())
    InitScroll();
  else
    loading = start(Load());
}

Routine LastRaidRanking::Load() {
  std::shared_ptr<Account> account = Account::Inst;  // holds the raid
  // Season and branch are read before the wait. If the season changes meanwhile, the list carries
  // the old number and Held refuses it, instead of taking it for the new one.
  int season = Present()->RaidOrder;
  std::string branch(FirebaseManager::Branch());
  bool hasFailed = false;
  {
    // The inner block ends the spinner before the list is drawn and a notice can open.
    Spinner spinner;
    try {
      auto list = co_await account->Raid->GetLastRaidRanking();
      // Written only on success, so after a failure the next opening asks again.
      held = {std::make_shared<std::vector<CurrentUserRaidData>>(std::move(list)), branch, season};
    } catch (const std::exception& error) {
      engine::log::error("the last raid season was not loaded: {}", error.what());
      hasFailed = true;
    }
  }
  InitScroll();
  if (hasFailed) QX_NoticePanel::ViewPopupPanel(std::string("RaidErrorText_004"));
}

void LastRaidRanking::InitScroll() {
  auto list = Held();
  const std::string& me = FirebaseManager::Inst->UserUid();
  // A listed player gets his place. If others are listed but not he, the row tells how long the
  // list is. Without a list, or with an empty one, the row is left as it was.
  if (CurrentUserRaidData* mine = Find(list, me))
    MyRankItem->SetRankingItem(*mine, PlaceIn(list, me), "", true, true, std::int64_t(list->size()));
  else if (list && !list->empty())
    MyRankItem->SetBlankItemSetObject(FormatText(LocalizationUI::GetUiText("RaidRanking_NotAmong"), list->size()));
  ShowList();
}
