/*
 * Keeps the player's standing in the weekly ranking of the infinity dungeon and exchanges it with
 * the server. A finished fight goes out through the account's reports, and its answer comes back
 * to TakeAnswer; questions for the own standing or the best list are asked directly. All of these
 * end in Take, which stores the numbers and marks the week they belong to. Questions about the own
 * standing wait until earlier reports have been told, so that the answer includes them.
 */
#include "game/infinity/ranking/InfinityRanking.h"

#include <algorithm>
#include <cmath>

#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/core/time/GameWeek.h"
#include "game/core/time/TimeControl.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/heroes/Characters.h"

using engine::Map;
using engine::Value;
using Excel::CharacterDic;

namespace {

Task<Value> Post(std::string command, std::string body) {
  return GameManager::Inst->serverConnect->AskForJson(&RedisServerConnect::ServerInfinityRankingConnectData,
                                                      std::move(command), std::move(body));
}

// The server may send a number or text. "1234.7" gives 1234, which drops the fraction that
// SendRankingData adds. The limits keep the result within an int, and what is not finite counts as
// 0.
int WholePart(const Value& score) {
  double points = score.isText() ? GameManager::GetParse_Float(score) : score.number();
  return std::isfinite(points) ? int(std::clamp(std::floor(points), -2e9, 2e9)) : 0;
}

}  // namespace

// Text that cannot be read gives an empty list.
std::vector<InfinityRanking::CharacterInfo> InfinityRanking::CurrentInfinityData::Characters() const {
  return NJson::Decode<std::vector<CharacterInfo>>(characterStr).value_or(std::vector<CharacterInfo>());
}

// Turns false by itself when a new week starts, until Take is called again.
bool InfinityRanking::IsKnown() const { return week == GameWeek::StartOf(TimeControl::Secs()); }

// --- what is sent ----------------------------------------------------------------------------------------------------

void InfinityRanking::TakeIdentity(Account& account) {
  cur.TakeIdentity(account);
  std::vector<CharacterInfo> heroes;
  // Two entries among the characters are not heroes to be shown and are left out.
  for (auto& [id, hero] : *account.characters)
    if (id != CharacterDic::TouchAttackIdx && id != CharacterDic::BarricadeIndex)
      heroes.push_back({id, hero->costume, account.InfinityDG->IsAlive(id), hero->activeSkillID, hero->Grade()});
  // Stored as text inside cur, which Request encodes once more; Characters() undoes the inner
  // layer.
  cur.characterStr = NJson::Encode(heroes);
}

// Brings cur up to date first, since it is sent along whole. A standing below 0 counts as 0: with
// 120 and 30.25 new points, earnScore is 150.25. With 0 points it merely repeats the standing.
Map InfinityRanking::Request(Account& account, float points) {
  TakeIdentity(account);
  InfinityBattleLog log;
  log.CurrentTime = TimeControl::Secs();
  log.UserFirebaseID = cur.account, log.UserNickName = cur.nick;
  log.CurrentPoint = points;
  log.CurrentStep = account.InfinityDG->StageRecordCount();
  log.CurrentIdx = account.InfinityDG->CurrentIndex();
  log.UserMaxScenario = account.loopStageNum->MaxClearStage;
  log.UserMaxCharacterLv = RankedPlayer::BestLevel(account);
  return {{"account", cur.account},
          {"earnScore", float(std::max(score(), 0)) + points},
          {"battleLog", NJson::Encode(log)},
          {"currentDungeonData", NJson::Encode(cur)}};
}

// --- what comes back -------------------------------------------------------------------------------------------------

void InfinityRanking::Take(const Value& rank, const Value& total, const Value& score) {
  // Rank and count keep their old values when the answer has none; the score is replaced in any
  // case.
  if (!rank.isNull()) cur.rank = GameManager::GetParse_Int(rank);
  if (!total.isNull()) cur.totalRankingCount = GameManager::GetParse_Int(total);
  cur.TotalScore = WholePart(score);
  week = GameWeek::StartOf(TimeControl::Secs());
}

Task<> InfinityRanking::AskForMine(std::shared_ptr<Account> account) {
  co_await account->reports->AreTold("Infinity");
  // Another account may have signed in during the wait, and this question would then be asked for
  // the wrong one.
  if (Account::Inst != account) co_return;
  Value answer = co_await Post("InfinityGetMy", engine::toJson(Request(*account, 0)));
  // An answer of another form changes nothing, so the last known standing and its week remain.
  if (answer.isMap()) Take(answer["rank"], answer["totalRankCount"], answer["TotalScore"]);
}

void InfinityRanking::GetMyRankingData(Act callback) {
  // Takes its owner as a parameter, because a coroutine keeps its parameters until it ends; this
  // object thus lives through the wait. The callback also runs for a player who is not signed in.
  auto run = [](std::shared_ptr<InfinityRanking> self, Act done) -> Task<> {
    if (RankedPlayer::IsSignedIn()) co_await self->AskForMine(Account::Inst);
    if (done) done();
  };
  run(shared_from_this(), std::move(callback)).forget();
}

/// It holds the account, and so this.
Task<> InfinityRanking::AskForBest([[maybe_unused]] std::shared_ptr<Account> account, Act callback) {
  std::string me = FirebaseManager::Inst->UserUid();  // who may have signed out when the answer comes
  Value answer = co_await Post("InfinityGetRanking", "");
  // Cleared only now, so the old list can be shown while the answer is on its way. A failed answer
  // leaves it empty.
  In20RankingData.clear();
  for (const Value& row : answer.list()) {
    if (!row.isMap()) continue;
    CurrentInfinityData& one = In20RankingData.emplace_back();
    NJson::FromValue(row, one);
    // The count comes under another name than the field's and the score may carry a fraction, so
    // both are set by hand after the general decoding.
    one.totalRankingCount = GameManager::GetParse_Int(row["totalRankCount"]);
    one.TotalScore = WholePart(row["TotalScore"]);
  }
  // Stable, so players of equal rank stay in the order in which the server sent them.
  std::ranges::stable_sort(In20RankingData, {}, &CurrentInfinityData::rank);
  auto mine = std::ranges::find(In20RankingData, me, &CurrentInfinityData::account);
  // Whoever is in the list already has his numbers here and needs no second question. For others
  // one is started but not awaited: the callback below may run before their own standing is in.
  if (mine != In20RankingData.end())
    Take(mine->rank, mine->totalRankingCount, mine->TotalScore);
  else
    GetMyRankingData();
  if (callback) callback();
}

void InfinityRanking::GetIn20RankingData(Act callback) {
  if (RankedPlayer::IsSignedIn()) return AskForBest(Account::Inst, std::move(callback)).forget();
  // Signed out, the list stays as it was, but the caller is still told that it is over.
  if (callback) callback();
}

// The name must be the one that Add and AreTold use, as it ties the waiting reports to this
// command and its handler.
const Reports::Kind InfinityRanking::fights("Infinity", &RedisServerConnect::ServerInfinityRankingConnectData,
                                            "SetMyLog", TakeAnswer);

bool InfinityRanking::endSendRanking() const { return !Account::Inst->reports->IsWaiting(lastReport); }

void InfinityRanking::SendRankingData(int earnScore) {
  // Set before the check, so the score of the last fight is known to those who are not signed in
  // as well.
  LastEarnScore = earnScore;
  if (!RankedPlayer::IsSignedIn()) return;
  Account& account = *Account::Inst;
  float points = float(earnScore);
  // The time span goes along as a fraction of a week: half a week turns 30 into 30.5. WholePart
  // cuts it off what comes back, so fractions do not pile up in the total. A negative score gets
  // none.
  if (earnScore >= 0) points += float(account.InfinityDG->GetInitializeTimeSpan()) / float(GameWeek::Length);
  // The time is kept with the report, which may be answered much later; TakeAnswer needs it to
  // tell the week.
  lastReport = account.reports->Add("Infinity", Request(account, points), {{"time", TimeControl::Secs()}});
}

/// What came late for its week says nothing about this one.
void InfinityRanking::TakeAnswer(const std::string& text, const Map& note) {
  auto answer = NJson::Decode<Map>(text).value_or(Map());
  // Unreadable text has become an empty map and ends here too: the three values are taken together
  // or not at all.
  if (answer["MyRk"].isNull() || answer["Total"].isNull() || answer["Score"].isNull()) return;
  // A fight reported just before the week turns and answered just after it is dropped here, or
  // last week's score would stand as this week's.
  if (GameWeek::StartOf(note["time"].integer()) == GameWeek::StartOf(TimeControl::Secs()))
    Account::Inst->InfinityDG->ranking->Take(answer["MyRk"], answer["Total"], answer["Score"]);
}
