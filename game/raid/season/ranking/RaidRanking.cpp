#include "game/raid/season/ranking/RaidRanking.h"

#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/time/TimeControl.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_COMPONENT(RaidRanking);

using enum GameEventType;

std::vector<GameEventType> RaidRanking::ChildEventList(std::vector<GameEventType> list) {
  list.push_back(Raid_RANKING_SELECT_DETAIL_INFO);
  return list;
}

void RaidRanking::ChildHandleGameEvent(GameEvent& ge) {
  LastSelectUserId = ge.ReadString();
  SelectUserInfo(LastSelectUserId);
}

bool RaidRanking::IsFresh() const {
  constexpr std::int64_t lasts = 59;  // seconds
  return RaidRankingList && !RaidRankingList->empty() && season == Account::Inst->Raid->CurrentSheet &&
         TimeControl::Secs() - LastRankingUpdate <= lasts;
}

void RaidRanking::SetScrollSetting(bool) {
  if (!Account::isSetInst()) return;
  ShowTab();
  if (IsFresh()) {
    ShowMine();
    ShowList();
  } else {
    loading = start(EnableUI());
  }
}

/// Where it ends early, the next choice of the tab begins anew.
Routine RaidRanking::EnableUI() {
  std::optional<Spinner> spinner(std::in_place);
  std::shared_ptr<Account> account = Account::Inst;  // holds the raid
  RaidInfoControl& raid = *account->Raid;
  co_await until([&raid] { return raid.IsReady() || !raid.isEnableRaidTime; });
  if (!raid.IsReady()) co_return;
  if (season != raid.CurrentSheet) RaidRankingList = nullptr;
  season = raid.CurrentSheet;
  auto own = co_await GetRaidCurrentInfo(account);
  if (!own) {
    spinner.reset();
    ShowList();
    QX_NoticePanel::ViewPopupPanel(std::string("RaidErrorText_004"));
    co_return;
  }
  mine = *own;
  auto answer = co_await raid.Ask("RaidGetRanking", "");
  if (!raid.IsReady()) co_return;
  auto list = answer ? NJson::Decode<std::vector<CurrentUserRaidData>>(*answer) : std::nullopt;
  RaidRankingList = std::make_shared<std::vector<CurrentUserRaidData>>();
  if (list) *RaidRankingList = std::move(*list);
  // What this device knows of the player is newer.
  RaidInfoControl::TakeIdentity(*account, *raid.CurrentPlayRaid);
  raid.CurrentPlayRaid->RefreshSetData();
  if (int listed = PlaceIn(RaidRankingList, raid.CurrentPlayRaid->account); listed >= 0)
    (*RaidRankingList)[std::size_t(listed)] = *raid.CurrentPlayRaid;
  LastRankingUpdate = TimeControl::Secs();
  ShowMine();
  ShowList();
}

void RaidRanking::ShowMine() {
  RaidInfoControl& raid = *Account::Inst->Raid;
  if (!raid.IsReady()) return;
  CurrentUserRaidData& record = *raid.CurrentPlayRaid;
  std::int64_t place = PlaceIn(RaidRankingList, record.account);
  if (place < 0) place = mine.own >= 1 && mine.own < mine.total ? mine.own : -1;
  MyRankItem->SetRankingItem(record, place, "", true, false, place < 0 ? 0 : mine.total);
  bool isListed = place > 0 && std::size_t(place) <= RaidRankingList->size();
  NextPlace->Show(place + 1, mine.total, isListed ? (*RaidRankingList)[std::size_t(place - 1)].nick : mine.above);
}

Task<std::optional<RaidRanking::Place>> RaidRanking::GetRaidCurrentInfo(std::shared_ptr<Account> account) {
  RaidInfoControl& raid = *account->Raid;
  auto answer = co_await raid.Ask("RaidGetMyRanking", toJson(engine::Map{{"account", FirebaseManager::Inst->UserUid()},
                                                                         {"MainRaid", raid.CurrentSheet->idx},
                                                                         {"bossid", raid.BossGroupSheet->idx}}));
  auto told = answer ? NJson::Decode<engine::Map>(*answer) : std::nullopt;
  Place place;
  if (told && told->contains("ErrorCode") && told->contains("MyRk") && told->contains("Total") &&
      NJson::FromValue((*told)["MyRk"], place.own) && NJson::FromValue((*told)["Total"], place.total)) {
    place.above = (*told)["Above"].text();
    co_return place;
  }
  co_return std::nullopt;
}
