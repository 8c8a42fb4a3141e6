/*
 * Keeps the player's arena team, his row and his fights in step with the ranking server. A fight
 * is first booked here by the server's rule, then put into the account's reports; the answer comes
 * back through TakeAnswer, which replaces the foretold numbers and pays the prize. Row, fights and
 * the flags for what has been asked belong to one season, and CheckSeason drops them together when
 * its key changes. The team outlives the season, and the row shares its list.
 */
#include "game/pvp/PvPInfo.h"

#include <algorithm>

#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/SaveNow.h"
#include "game/guild/GuildControl.h"
#include "game/hud/result/FightPrizes.h"
#include "game/pvp/PvpConnect.h"
#include "game/pvp/PvpSeason.h"
#include "game/pvp/PvpTables.h"
#include "game/pvp/TeamSnapshot.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

static constexpr int nobody = -1;

// --- the team --------------------------------------------------------------------------------------------------------

bool PvPInfo::HasFighter() const {
  // An id that the player does not own counts as nobody, and an empty list has no fighter.
  return std::ranges::any_of(*team, [&](int id) { return account.characters->ContainsKey(id); });
}

void PvPInfo::RepairTeam() {
  if (!HasFighter()) TakeRoadsParty();
}

// Copies into the existing list, because the player's row may point to the same one.
void PvPInfo::TakeRoadsParty() {
  *team = account.characters->S1_SpawnPosition;
  isFromRoad = account.UpdateCall = true;
}

/// It used to begin with the first heroes who had come. Who still has them, in their order, has never chosen.
void PvPInfo::ReplaceOldDefault() {
  if (isFromRoad) return;
  // Works out what the old default would be: the first heroes of CharType 1 in the collection's
  // order, filled up with -1. With three heroes and five places that is {1001, 1002, 1003, -1,
  // -1}.
  std::vector<int> first;
  for (auto& [id, hero] : *account.characters)
    if (auto* row = hero->PlayerSheet(); row && row->CharType == 1 && first.size() < team->size()) first.push_back(id);
  first.resize(team->size(), nobody);
  if (*team == first) TakeRoadsParty();
  // Set even if the team was another one, and stored with it: the comparison happens once, and
  // whoever later picks just these heroes keeps them.
  isFromRoad = account.UpdateCall = true;
}

void PvPInfo::Welcome(int hero) {
  auto free = std::ranges::find(*team, nobody);
  // A full team has no place marked -1, and a list that is still empty has none either.
  if (free == team->end()) return;  // also while the player has not seen the arena
  *free = hero;
  SetPvpTeam();
}

void PvPInfo::SetPvpTeam() {
  account.UpdateCall = true;
  SetPvPInfoDataAsync(true);
}

// --- the player's own row --------------------------------------------------------------------------------------------

/// What the server keeps is what others fight against, so it counts more than what this device remembers.
void PvPInfo::SetMyPvpRankinfo(std::shared_ptr<PvPRanking> ranking) {
  // This compares pointers, not ids: a row that already shares the list has nothing to copy. The
  // server's team must be taken over before it is repaired, and the row gets the shared list last,
  // so that later changes show in both.
  if (ranking->team != team) *team = *ranking->team;
  RepairTeam();
  ReplaceOldDefault();
  ranking->team = team;
  MyPvPRankingInfo = std::move(ranking);
}

void PvPInfo::SetPvPInfoDataAsync(bool SendPvPMyRankInfo) {
  if (!MyPvPRankingInfo || !FirebaseManager::Inst || !FirebaseManager::Inst->user) return;
  PvPRanking& mine = *MyPvPRankingInfo;
  mine.ResetLocalRankingData();
  mine.level = account.accountLV->CurrentLV;
  mine.nick = account.accountLV->Nick;
  mine.iconNum = account.accountLV->PartyIcon;
  mine.account = FirebaseManager::Inst->UserUid();
  mine.TeamAttack = TeamSnapshot::TeamAttack(account, *team).ToOriginString(true);
  mine.GetAllData = TeamSnapshot::Of(account);
  // The guild writes its name and flag into this map, and they are read back at once.
  engine::Map guild;
  account.Guild->SetRankingValyeAsync(guild);
  mine.tribeName = guild["tribeName"].text();
  mine.tribeFlag = int(guild["tribeFlag"].integer());
  if (!SendPvPMyRankInfo) return;
  // Neither points nor place are sent: those come from the server. The team goes as JSON text.
  PvpConnect::Tell("PvP", {{"level", mine.level},
                           {"nick", mine.nick},
                           {"iconNum", mine.iconNum},
                           {"account", mine.account},
                           {"tribeName", mine.tribeName},
                           {"tribeFlag", mine.tribeFlag},
                           {"TeamAttack", mine.TeamAttack},
                           {"GetAllData", mine.GetAllData},
                           {"team", NJson::Encode(*team)},
                           {"day", PvpSeason::Now().Key()}});
}

bool PvPInfo::FindLastFindMyRanking(std::int64_t place) {
  // The flag is false after a reset or a counted fight, so the first question says no and the
  // caller's lists count as outdated.
  if (!std::exchange(isSetMyRanking, true)) return false;
  if (place < 1 || !MyPvPRankingInfo) return false;
  // With points, any place from 1 on will do. Without, it must be the one in the row: at place 8,
  // 8 is right and 9 is not.
  return MyPvPRankingInfo->pvpPoint > 0 || MyPvPRankingInfo->ranking == std::uint64_t(place);
}

void PvPInfo::CheckSeason() {
  std::int64_t now = PvpSeason::Now().Key();
  // The season starts at 0, so the first call always clears and takes the present key.
  if (season == now) return;
  BattleLogReset();
  season = now;
}

void PvPInfo::BattleLogReset() {
  MyPvPRankingInfo = nullptr;
  battleLogs.clear();
  isSetMyRanking = FirstCallBattleLogSet = false;
}

// --- his fights ------------------------------------------------------------------------------------------------------

engine::Task<> PvPInfo::GetMyBattleLogDataAsync() {
  // Set before the wait, so a second call while the first is under way does not ask again.
  if (std::exchange(FirstCallBattleLogSet, true)) co_return;
  auto held = account.shared_from_this();  // and with it this part
  battleLogs.clear();
  // The season may change during the wait. The answer then belongs to the old one and is dropped;
  // the reset has already allowed a new question.
  std::int64_t asked = season;
  auto answer = co_await PvpConnect::Ask("PvPLogGet", PvpConnect::Head(season));
  if (asked != season) co_return;
  auto texts = answer ? NJson::Decode<std::vector<std::string>>(*answer) : std::nullopt;
  if (!texts) {  // both are asked for anew
    FirstCallBattleLogSet = isSetMyRanking = false;
    co_return;
  }
  for (const std::string& text : *texts) {
    auto log = NJson::Decode<PvpBattleLog>(text);
    if (!log) continue;
    // A fight may have been booked during the wait. Its time identifies it, and the log already in
    // the list stays, since others may hold it.
    bool isKnown = std::ranges::any_of(battleLogs, [&](auto& one) { return one->CurrentTime == log->CurrentTime; });
    if (!isKnown) battleLogs.push_back(std::make_shared<PvpBattleLog>(std::move(*log)));
  }
  std::ranges::stable_sort(battleLogs, std::greater(), [](auto& one) { return one->CurrentTime; });
}

// AsyncPvPData adds its reports under this same name.
const Reports::Kind PvPInfo::fights("Arena", &RedisServerConnect::ServerConnectData, "PvPLog", TakeAnswer);

bool PvPInfo::IsCounting() const { return account.reports->IsWaiting(lastReport); }

/// Until the server has told, his own row and the fight's go by its rule: a result without connection is no other one.
static void Foretell(PvpBattleLog& log, PvPRanking* mine) {
  // The second booking takes back the first. At place 50 against 10, 100 points become 89 when the
  // fight begins as lost (-11); a win makes them 89 + 23 + 11 = 123, as if only the 23 had been
  // added.
  std::int64_t moved = PvpBattleLog::Points(log.BattleResult, log.BattleRanking_Mine, log.BattleRanking_ThisUse);
  if (mine) log.pvpPoint = mine->pvpPoint = std::max<std::int64_t>(mine->pvpPoint + moved - log.MovePoint, 0);
  log.MovePoint = moved;
}

/// A fight may outlast its season: it counts for the one in which it began, and no other row changes. Of one that was
/// lost the server knows since its beginning.
void PvPInfo::AsyncPvPData(std::shared_ptr<PvpBattleLog> battleLog, bool firstCall) {
  // Taken from the time of the fight, not from the season member, which may have moved on since.
  std::int64_t fought = PvpSeason::At(battleLog->CurrentTime).Key();
  Foretell(*battleLog, fought == season ? MyPvPRankingInfo.get() : nullptr);
  if (firstCall) {
    last = {};
    battleLogs.insert(battleLogs.begin(), battleLog);
    account.TryUseTicket(REWARD_TYPE::PVP_TICKET);
  }
  // The note comes back with the answer: the time finds the log, the season decides whether the
  // row changes, and isOver whether a prize is due.
  engine::Map note{{"season", fought}, {"time", battleLog->CurrentTime}, {"isOver", !firstCall}};
  // The beginning and any end but a defeat are reported. A defeat at the end only marks the
  // waiting report as over, so that its answer pays; if there is no such report any more, the
  // answer kept in `last` pays now.
  if (firstCall || battleLog->BattleResult != -1) {
    engine::Map body{{"renew", !firstCall}};
    for (auto& [name, value] : PvpConnect::Head(fought)) body.set(name, value);
    body.set("battleLog", NJson::Encode(*battleLog));
    lastReport = account.reports->Add("Arena", body, std::move(note));
  } else if (!account.reports->SetNote(lastReport, std::move(note))) {
    PayForPlace(last);
  }
  SaveNow();
}

void PvPInfo::TakeAnswer(const std::string& answer, const engine::Map& note) {
  auto result = NJson::Decode<AddBattleLogResult>(answer);
  if (!result || result->Total < 1) return;  // whoever fights is on the list
  // Kept even while the fight goes on, because a defeat may be paid from it later.
  Account::Inst->pvp->last = *result;
  Account::Inst->pvp->TakeFight(*result, note);
  if (note["isOver"].boolean()) PayForPlace(*result);
}

void PvPInfo::TakeFight(const AddBattleLogResult& result, const engine::Map& note) {
  for (auto& log : battleLogs)
    if (log->CurrentTime == note["time"].integer()) log->pvpPoint = result.pvpPoint, log->MovePoint = result.MovePoint;
  // Must come before the comparison: it may move the season on and drop the row.
  CheckSeason();
  if (note["season"].integer() != season || !MyPvPRankingInfo) return;
  // The place may have changed, so lists that were kept must be fetched again.
  isSetMyRanking = false;
  PvPRanking& mine = *MyPvPRankingInfo;
  mine.ranking = std::uint64_t(result.MyRk.place);
  mine.win = result.win, mine.lose = result.lose, mine.tie = result.tie;
  mine.pvpPoint = result.pvpPoint;
  PvPRankingList::MaxPvPRankingCount = result.Total;
}

/// A defeat earns as much: the place counts.
void PvPInfo::PayForPlace(const AddBattleLogResult& result) {
  auto tiers = Excel::SheetList::Inst->RewardTiers<PvPRewardStatus>(*Excel::SheetList::Inst->dic_PvPReward_Fight);
  auto* tier = PvPRewardStatus::Of(*tiers, result.MyRk, result.Total);
  // No tier, no prize.
  if (!tier) return;
  Account::Inst->prizes->Give(tier->RewardType);
  SaveNow();
}
