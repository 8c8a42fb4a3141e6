/*
 * Shows the ranking of the running raid season: the list, the player's own row and the place above
 * his. SetScrollSetting draws from memory while IsFresh allows it; otherwise EnableUI waits for
 * the raid, asks for the player's place and then for the list, and puts this device's record over
 * the listed one. Season, progress and time are remembered with the list, and a change of the
 * first two, or age, calls for a new load.
 */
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
  // A list loaded at 1000 is still used at 1059 and asked for again at 1060.
  constexpr std::int64_t lasts = 59;  // seconds
  const RaidInfoControl& raid = *Account::Inst->Raid;
  // An empty list does not count as fresh, so a request that brought nothing is repeated at the
  // next choice of the tab.
  return RaidRankingList && !RaidRankingList->empty() && raid.IsReady() && season == raid.CurrentSheet &&
         progress == raid.CurrentPlayRaid->TotalRemainData && TimeControl::Secs() - LastRankingUpdate <= lasts;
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
  // Optional, so that it can end before the notice opens; on the other ways out it ends with the
  // routine.
  std::optional<Spinner> spinner(std::in_place);
  std::shared_ptr<Account> account = Account::Inst;  // holds the raid
  RaidInfoControl& raid = *account->Raid;
  // The wait ends also when the raid's time is over, or it could last forever; in that case
  // nothing is drawn.
  co_await until([&raid] { return raid.IsReady() || !raid.isEnableRaidTime; });
  if (!raid.IsReady()) co_return;
  // Dropped before anything is asked, so a failure below cannot show the list of another season.
  // One of the same season stays and is drawn.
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
  // The raid may have ended during the request, and the player's record is needed below.
  if (!raid.IsReady()) co_return;
  auto list = answer ? NJson::Decode<std::vector<CurrentUserRaidData>>(*answer) : std::nullopt;
  // A missing or broken answer leaves an empty list and not null, because ShowMine reads its size.
  RaidRankingList = std::make_shared<std::vector<CurrentUserRaidData>>();
  if (list) *RaidRankingList = std::move(*list);
  // What this device knows of the player is newer.
  RaidInfoControl::TakeIdentity(*account, *raid.CurrentPlayRaid);
  raid.CurrentPlayRaid->RefreshSetData();
  // The record is replaced where it stands and nothing is sorted again: his place remains the one
  // that the server gave, even if his newer numbers would move him.
  if (CurrentUserRaidData* listed = Find(RaidRankingList, raid.CurrentPlayRaid->account))
    *listed = *raid.CurrentPlayRaid;
  LastRankingUpdate = TimeControl::Secs();
  progress = raid.CurrentPlayRaid->TotalRemainData;
  ShowMine();
  ShowList();
}

void RaidRanking::ShowMine() {
  RaidInfoControl& raid = *Account::Inst->Raid;
  if (!raid.IsReady()) return;
  CurrentUserRaidData& record = *raid.CurrentPlayRaid;
  std::int64_t place = PlaceIn(RaidRankingList, record.account);
  // Who is not in the list has the place that the server told him on its own.
  if (place < 1) place = mine.own;
  MyRankItem->SetRankingItem(record, place, "", true, false, mine.total);
  // Places count from 1, so the player above place 5 is at index 3. With 100 listed, place 101
  // still finds its neighbour at index 99; from 102 on the name that came with the own place is
  // used.
  bool isBehind = place > 1 && std::size_t(place - 1) <= RaidRankingList->size();
  NextPlace->Show(place, mine.total, isBehind ? (*RaidRankingList)[std::size_t(place - 2)].nick : mine.above);
}

Task<std::optional<RaidRanking::Place>> RaidRanking::GetRaidCurrentInfo(std::shared_ptr<Account> account) {
  RaidInfoControl& raid = *account->Raid;
  auto answer = co_await raid.Ask("RaidGetMyRanking", toJson(engine::Map{{"account", FirebaseManager::Inst->UserUid()},
                                                                         {"MainRaid", raid.CurrentSheet->idx},
                                                                         {"bossid", raid.BossGroupSheet->idx}}));
  auto told = answer ? NJson::Decode<engine::Map>(*answer) : std::nullopt;
  // The answer counts only if it can be decoded, holds ErrorCode and yields a place. Anything else
  // becomes nullopt, for which EnableUI shows the notice.
  auto place = told && told->contains("ErrorCode") ? RankedPlace::Of(*told) : std::nullopt;
  if (!place) co_return std::nullopt;
  co_return Place{*place, (*told)["Above"].text()};
}
