/*
 * Finds the open season in the sheets, fetches the player's record and logs from the server, and
 * works out which boss he stands before. RaidSheetControl starts this and Load fills the fields,
 * which stay empty until both answers are there. After a battle RaidSetMyLogEndConnect has
 * NoteBattle change record and log and queue them as a report, whose answer reaches TakePlace with
 * the place and the prize. Questions to the server go through Ask, which lets waiting reports go
 * first.
 */
#include "game/raid/season/RaidInfoControl.h"

#include <algorithm>

#include "engine/cloud/Documents.h"
#include "engine/frame/Log.h"
#include "engine/frame/World.h"
#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/SaveNow.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/hud/result/FightPrizes.h"
#include "game/raid/season/QX_RaidResultPanel.h"
#include "game/raid/season/RaidProgress.h"
#include "game/raid/season/RaidTables.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/sheets/SheetList.h"

using Excel::BossRaidGroup;
using Excel::BossRaidMain;
using Excel::SheetList;

namespace {

constexpr std::int64_t pauseAfterFailure = 10;  // seconds of the game clock
constexpr double longestReport = 15;            // real seconds: nobody waits longer for his place

// UpdateRaidBossGroupSheet takes the last of the season's bosses without checking that there is
// one, so a season without bosses must not open.
bool HasBosses(const BossRaidMain& season) {
  auto bosses = SheetList::Inst->dic_BossRaidGroup->Values();
  return std::ranges::find(bosses, season.GroupID, &BossRaidGroup::GroupID) != bosses.end();
}

Task<std::optional<std::string>> Post(std::string command, std::string body) {
  return GameManager::Inst->serverConnect->Ask(&RedisServerConnect::ServerRaidConnectData, std::move(command),
                                               std::move(body));
}

// The answer is a list of texts, each of them a log encoded once more. One unreadable log voids
// the whole answer, while an empty list is a good answer: no battle yet.
std::optional<std::vector<RaidBattleLog>> LogsOf(const std::string& answer) {
  auto texts = NJson::Decode<std::vector<std::string>>(answer);
  if (!texts) return std::nullopt;
  std::vector<RaidBattleLog> logs;
  for (const std::string& text : *texts) {
    auto log = NJson::Decode<RaidBattleLog>(text);
    if (!log) return std::nullopt;
    logs.push_back(std::move(*log));
  }
  return logs;
}

}  // namespace

// --- the season ------------------------------------------------------------------------------------------------------

void RaidInfoControl::ReleaseListen() {
  // A Load that still waits compares this number after each answer and gives up when it has
  // changed.
  look++;
  isEnableRaidTime = false;
  CurrentSheet = nullptr;
  NextOpenRaidDay = followingOpenDay = 0;
  // This makes IsReady false. BossGroupSheet keeps its old pointer, so it may be read only while
  // IsReady is true.
  CurrentRaidGroup.clear();
  CurrentPlayRaid = nullptr;
  CurrentBattleLog = nullptr;
}

bool RaidInfoControl::HasPlayer() const {
  // An object left over from a former account is not the live account's Raid, and so neither asks
  // nor reports.
  return Account::isSetInst() && Account::Inst->Raid.get() == this && FirebaseManager::Inst &&
         FirebaseManager::Inst->user && !FirebaseManager::Inst->BRUNCH.empty();
}

void RaidInfoControl::RaidSheetControl() {
  std::int64_t now = TimeControl::Secs();
  // The second half matters when the clock is set back: with a retryMoment of 1010 a look at 1003
  // waits, but one at 500 goes on, as 1010 lies beyond 510.
  if (now < retryMoment && retryMoment <= now + pauseAfterFailure) return;
  ReleaseListen();
  if (!SheetList::Inst) return;
  auto seasons = SheetList::Inst->dic_BossRaidMain->Values();
  for (auto season = seasons.begin(); season != seasons.end(); ++season) {
    const BossRaidMain& row = *season;
    if (row.CloseDay < now) continue;
    if (now < row.OpenDay) {
      // Only rows that come before the open season are seen here, since the loop ends at that one;
      // the row behind it goes into followingOpenDay.
      if (NextOpenRaidDay == 0 || row.OpenDay < NextOpenRaidDay) NextOpenRaidDay = row.OpenDay;
      continue;
    }
    if (!HasBosses(row)) continue;
    isEnableRaidTime = true;
    CurrentSheet = &row;
    if (auto next = std::next(season); next != seasons.end()) followingOpenDay = (*next).OpenDay;
    break;
  }
  if (!HasPlayer()) return;
  if (isEnableRaidTime) Load(Account::Inst).forget();
}

std::vector<std::int64_t> RaidInfoControl::SeasonMoments() const {
  if (!CurrentSheet) return {NextOpenRaidDay};
  return {NextOpenRaidDay, CurrentSheet->OpenDay, CurrentSheet->CloseDay, followingOpenDay};
}

/// All that was known may be wrong: with an empty record in its place the next battle would overwrite the season's.
void RaidInfoControl::Fail() {
  ReleaseListen();
  retryMoment = TimeControl::Secs() + pauseAfterFailure;
}

Task<> RaidInfoControl::Load(std::shared_ptr<Account> account) {  // holds the account, and so this part
  int mine = look;
  // To be asked after every co_await: meanwhile somebody may have looked again, or another account
  // may have come.
  auto isOver = [&] { return mine != look || Account::Inst != account; };
  CurrentUserRaidData own;
  TakeIdentity(*account, own);
  auto answer = co_await Ask("RaidGetMy", NJson::Encode(own));
  if (isOver()) co_return;
  auto record = answer ? NJson::Decode<CurrentUserRaidData>(*answer) : std::nullopt;
  if (!record || record->account != own.account) co_return Fail();

  answer = co_await Ask("RaidGetMyLog", toJson(engine::Map{{"account", own.account}}));
  if (isOver()) co_return;
  auto logs = answer ? LogsOf(*answer) : std::nullopt;
  if (!logs) co_return Fail();

  // From here on nothing waits, so others see either no data or all of it.
  CurrentPlayRaid = std::make_shared<CurrentUserRaidData>(std::move(*record));
  auto newest = std::ranges::max_element(*logs, {}, &RaidBattleLog::BattleTime);
  if (newest != logs->end()) CurrentBattleLog = std::make_shared<RaidBattleLog>(std::move(*newest));
  // Afterwards CurrentBattleLog is never null: a missing log, or one of another boss or season, is
  // replaced by a fresh one.
  UpdateRaidBossGroupSheet();
  CurrentBattleLog->TakeMaxHp(BossGroupSheet->MaxHp);
  // In a cleared chain the last boss is already counted through the clear list; his damage on top
  // would count him twice.
  SetTotalDamage(IsChainCleared() ? BigIntegerExtend() : CurrentBattleLog->BossDamage());
}

// Uses FirebaseManager::Inst unchecked, so HasPlayer has to hold before the call.
void RaidInfoControl::TakeIdentity(Account& account, CurrentUserRaidData& record) {
  record.account = FirebaseManager::Inst->UserUid();
  record.nick = account.accountLV->Nick;
  record.iconNum = account.accountLV->PartyIcon;
  record.CurrentLV = account.accountLV->CurrentLV;
  record.TeamAttak = TotalTeamDamage(account);
  engine::Map guild;
  account.Guild->SetRankingValyeAsync(guild);
  record.tribeName = guild["tribeName"].text();
  record.tribeFlag = int(guild["tribeFlag"].integer());
}

std::string RaidInfoControl::TotalTeamDamage(Account& account) {
  BigIntegerExtend sum;
  for (auto& [id, hero] : *account.characters)
    if (hero->Tag && hero->Tag->charType == UNIT_TYPE::Normal) sum += hero->Tag->Final_ATK();
  return sum.ToOriginString(true);
}

// --- the chain of bosses ---------------------------------------------------------------------------------------------

/// Finds the first boss who still lives, and sees to it that the log is his.
void RaidInfoControl::UpdateRaidBossGroupSheet() {
  auto& cleared = CurrentPlayRaid->ClearList();
  CurrentRaidGroup.clear();
  for (const BossRaidGroup& boss : SheetList::Inst->dic_BossRaidGroup->Values()) {
    if (boss.GroupID != CurrentSheet->GroupID) continue;
    CurrentRaidGroup.push_back(&boss);
    // The list ends with the first living boss. Of bosses 1, 2, 3 with 1 dead it holds 1 and 2;
    // with all dead it holds all three, and the last stays the present one.
    if (!cleared.contains(boss.idx)) break;
  }
  // Taken before the sort, because the order of the sheet, not idx, decides who comes next.
  BossGroupSheet = CurrentRaidGroup.back();
  std::ranges::sort(CurrentRaidGroup, {}, &BossRaidGroup::idx);

  if (CurrentBattleLog && CurrentBattleLog->LastCallMainRaid == CurrentSheet->idx &&
      CurrentBattleLog->LastCallBossGroup == BossGroupSheet->idx)
    return;
  CurrentBattleLog = std::make_shared<RaidBattleLog>();
  CurrentBattleLog->LastCallMainRaid = CurrentSheet->idx;
  CurrentBattleLog->LastCallBossGroup = BossGroupSheet->idx;
}

/// Of the whole season: `ofBoss` is what the present one has taken.
void RaidInfoControl::SetTotalDamage(BigIntegerExtend ofBoss) {
  // Dead bosses count with their full MaxHp: two of 100 and 200, and 50 done to the present one,
  // make 350.
  for (auto& [boss, when] : CurrentPlayRaid->ClearList())
    if (auto* row = SheetList::Inst->dic_BossRaidGroup->TryGetValue(boss)) ofBoss += row->MaxHp;
  CurrentPlayRaid->TotalDamage = ofBoss.ToOriginString(true);
}

bool RaidInfoControl::IsChainCleared() const {
  return IsReady() && CurrentPlayRaid->ClearList().contains(BossGroupSheet->idx);
}

// --- the end of a battle ---------------------------------------------------------------------------------------------

const Reports::Kind RaidInfoControl::battles("Raid", &RedisServerConnect::ServerRaidConnectData, "RaidSetMyLog",
                                             TakePlace);

Routine RaidInfoControl::RaidSetMyLogEndConnect(BigIntegerExtend bossDamage, EndAction endAction) {
  std::shared_ptr<Account> account = Account::Inst;  // and with it this part, which the last line still reads
  // Otherwise a battle without an answer would hand the former battle's place to endAction.
  lastPlace = {};
  if (IsReady() && HasPlayer()) {
    int report = NoteBattle(std::move(bossDamage), *account);
    double end = Game::World().time().real + longestReport;
    // Giving up here ends only the waiting; the report stays queued, and TakePlace still runs when
    // its answer comes.
    co_await until([&] { return !account->reports->IsWaiting(report) || Game::World().time().real >= end; });
  }
  if (endAction) endAction(lastPlace.own, lastPlace.total);
}

/// All of it in one frame, and so in one save: it is there as a whole, or not at all. Answers the number of its report.
int RaidInfoControl::NoteBattle(BigIntegerExtend bossDamage, Account& account) {
  CurrentUserRaidData& record = *CurrentPlayRaid;
  RaidBattleLog& log = *CurrentBattleLog;
  auto& cleared = record.ClearList();
  std::int64_t now = TimeControl::Secs();
  log.BattleTime = now;
  log.BossBattleAttack = bossDamage.ToOriginString(true);

  // The damage is that of all attempts together, not of this one: 250 of 1000 leaves 0.75.
  float rest = ((BossGroupSheet->MaxHp - bossDamage) / BossGroupSheet->MaxHp).ToFloat();
  log.isKillBossThisBattle = rest <= 0;  // less than a ten-thousandth counts as nothing
  if (log.isKillBossThisBattle) {
    log.remainBossHp = "0";
    // Entered before the key is made, so that the number of dead bosses in it includes this one.
    cleared.emplace(BossGroupSheet->idx, now);
    record.TotalRemainData = RaidProgress::Key(cleared.size(), now);
  } else if (rest >= 1) {
    log.remainBossHp = "1";
    // An attempt without any damage keeps an earlier key with its time; only a record that has
    // none yet gets one.
    if (record.TotalRemainData == "0") record.TotalRemainData = RaidProgress::Key(cleared.size(), now);
  } else {
    log.remainBossHp = fmt::format("{:.7g}", rest);
    record.TotalRemainData = RaidProgress::Key(cleared.size(), rest, now);
  }
  record.LastRemainData = log.remainBossHp;
  TakeIdentity(account, record);  // he may have a new name, or another guild
  // A boss killed just now is in the clear list and counts from there, so his damage is passed as
  // zero.
  SetTotalDamage(rest > 0 && rest < 1 ? bossDamage : BigIntegerExtend());
  log.UpdateDataRefresh();
  record.UpdateDataRefresh();

  // "BattlePartyListData" holds the whole record: the server has always called it so.
  int report = account.reports->Add(
      "Raid",
      {{"account", record.account}, {"battleLog", NJson::Encode(log)}, {"BattlePartyListData", NJson::Encode(record)}});
  account.TryUseTicket(REWARD_TYPE::Raid_Ticket);
  // Must follow the encoding of the report: after a kill it puts a new log for the next boss in
  // place, and the reference log is then no longer valid.
  UpdateRaidBossGroupSheet();
  SaveNowAndRank();
  return report;
}

// May run long after the battle, so it works on the account that is live now and not on anything
// from the battle. An unreadable answer becomes an empty value, gives no place and is only logged.
void RaidInfoControl::TakePlace(const std::string& answer, const engine::Map&) {
  auto place = RankedPlace::Of(NJson::Decode<engine::Value>(answer).value_or(engine::Value()));
  if (!place) return engine::log::error("the raid's server did not tell the player's place: {}", answer);
  Account::Inst->Raid->lastPlace = *place;
  // No tier means no prize. A prize is saved at once, so that it is not lost if the game ends
  // here.
  if (auto* tier = QX_RaidResultPanel::SendRewardList(place->own, place->total)) {
    Account::Inst->prizes->Give(tier->RewardType);
    SaveNow();
  }
}

// --- the server ------------------------------------------------------------------------------------------------------

Task<std::optional<std::string>> RaidInfoControl::Ask(std::string command, std::string body) {
  if (!HasPlayer()) co_return std::nullopt;
  std::shared_ptr<Account> account = Account::Inst;
  // Asked before the waiting reports are sent, the server would answer with a record that lacks
  // the last battle. The player may sign out during the wait, hence the second HasPlayer.
  if (!co_await account->reports->AreTold("Raid") || !HasPlayer()) co_return std::nullopt;
  co_return co_await Post(std::move(command), std::move(body));
}

const BossRaidMain* RaidInfoControl::PreviousSeason() const {
  const BossRaidMain* previous = nullptr;
  // Goes by RaidOrder and not by the place in the sheet; without an open season there is no
  // previous one either.
  for (const BossRaidMain& season : SheetList::Inst->dic_BossRaidMain->Values())
    if (CurrentSheet && season.RaidOrder == CurrentSheet->RaidOrder - 1) previous = &season;
  return previous;
}

Task<std::vector<CurrentUserRaidData>> RaidInfoControl::GetLastRaidRanking() {
  const BossRaidMain* previous = PreviousSeason();
  std::vector<CurrentUserRaidData> ranking;
  if (!previous) co_return ranking;
  constexpr int best = 100;
  engine::cloud::Query query;
  query.where = {{"rank", engine::cloud::Compare::lessOrEqual, best}};
  query.order = "rank", query.limit = best;
  // The season's OpenDay names its results on the server, so a changed OpenDay in the sheet would
  // look in another place.
  auto found = co_await FirebaseManager::Inst->Cloud().documents().find(
      fmt::format("{}_RAID/{}/BattleResult", FirebaseManager::Branch(), previous->OpenDay), std::move(query));
  for (auto& place : found) ranking.push_back(ParseToData(place.fields));
  co_return ranking;
}

/// A field may be a number or its text, and what is missing stays as in a new record.
CurrentUserRaidData RaidInfoControl::ParseToData(const engine::Map& data) {
  CurrentUserRaidData record;
  NJson::FromValue(data, record);
  return record;
}

// Needs a live account; nothing is checked here.
RaidInfoControl& MyRaid() { return *Account::Inst->Raid; }
