/*
 * Turns what the server keeps about players into rows, and a row's snapshot into an opponent who
 * can fight. Lists are made from server rows or from documents, with a stand-by place and team
 * where these cannot be read. The account of a row is built when it is first asked for, and is
 * either complete with the combat record of each hero or not there at all. The points for a fight
 * are worked out here, too.
 */
#include "game/pvp/PvpRecords.h"

#include <algorithm>
#include <ranges>

#include "engine/cloud/Documents.h"
#include "engine/frame/Log.h"
#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/pvp/OpponentAccount.h"
#include "game/pvp/TeamSnapshot.h"
#include "game/pvp/battle/AppDataPvpPc.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

// --- a player --------------------------------------------------------------------------------------------------------

const std::shared_ptr<Account>& PvPRanking::GetAcount() {
  // Never kept: the live account holds its own row, and neither would ever go.
  if (FirebaseManager::Inst && FirebaseManager::Inst->user && account == FirebaseManager::Inst->UserUid())
    return Account::Inst;
  // A failure is remembered as well: later calls return the empty pointer without working anything
  // out again.
  if (std::exchange(UpdateAccountInfo, true)) return PvPAccount;
  if (GetAllData.empty()) return PvPAccount;  // of a week in which nobody fought, only the places are known
  try {
    // Broken JSON and a snapshot without characters raise errors here. They end in the log, and
    // the row stays without an account.
    SetAccount(OpponentAccount::AccountSetForJsonPvp(engine::fromJson(GetAllData).map()));
  } catch (const std::exception& error) {
    engine::log::info("the heroes of {} cannot be read: {}", nick, error.what());
  }
  return PvPAccount;
}

/// Each hero gets the record that he shows. It is worked out once, now: in the arena it would be too late to find out
/// that it cannot be.
bool PvPRanking::SetAccount(std::shared_ptr<Account> opponent) {
  UpdateAccountInfo = true;
  PvPAccount = nullptr;
  try {
    // Must come before the calculation, whose time grows with the level. One impossible hero is
    // enough to refuse the account, even if he is not in the team.
    for (auto& [id, hero] : *opponent->characters)
      if (hero->Level < 1 || std::max(hero->Level, hero->OriginGrade) > TeamSnapshot::Impossible)
        throw std::runtime_error(fmt::format("hero {} has level {}, grade {}", id, hero->Level, hero->OriginGrade));
    // Places whose id the opponent does not own, such as -1, are passed over. Somebody must
    // remain, and each who remains must be a fighter.
    auto fighters = *team | std::views::filter([&](int id) { return opponent->characters->ContainsKey(id); });
    if (std::ranges::empty(fighters) || !std::ranges::all_of(fighters, [](int id) {
          return TeamSnapshot::IsFighter(id, *Excel::SheetList::Inst->dic_Character);
        }))
      throw std::runtime_error("others than heroes stand in his team, or nobody");
    // Worked out for the whole account at once; each hero then takes his own share by id.
    auto bags = Status_Calculator::ClacStatus(*opponent).characters;
    for (auto& [id, hero] : *opponent->characters) {
      if (!hero->PlayerSheet()) continue;
      auto record = std::make_shared<AppDataPvpPc>(*hero, bags[id]);
      record->CalcFinalStatus(0, 0);
      hero->SetTag(std::move(record));
    }
    // Handed over last, so an error on the way leaves the row without an account.
    PvPAccount = std::move(opponent);
  } catch (const std::exception& error) {
    engine::log::info("nobody knows how strong {} is: {}", nick, error.what());
  }
  return bool(PvPAccount);
}

const std::string& PvPRanking::getTeamAttack() {
  // Converted at the first call and kept. A text that is no number shows as "0".
  if (!TeamAttackToString) {
    try {
      TeamAttackToString = BigIntegerExtend(TeamAttack).ToDisplay();
    } catch (const std::invalid_argument&) {
      TeamAttackToString = "0";
    }
  }
  return *TeamAttackToString;
}

// --- lists -----------------------------------------------------------------------------------------------------------

static std::shared_ptr<PvPRanking> RowOf(const PvPGetServerData& from, std::uint64_t otherwise) {
  auto row = std::make_shared<PvPRanking>();
  static_cast<PvPBaseRanking&>(*row) = from;
  // A place that cannot be read becomes `otherwise`, and a team that is unreadable or empty
  // becomes {1001}.
  if (!NJson::FromValue(engine::Value(from.rank), row->ranking)) row->ranking = otherwise;
  auto ids = NJson::Decode<std::vector<int>>(from.team);
  constexpr int somebody = 1001;
  *row->team = ids && !ids->empty() ? std::move(*ids) : std::vector{somebody};
  return row;
}

PvPRankingList PvPRankingList::Create(const std::vector<PvPGetServerData>& rows) {
  PvPRankingList list;
  // Rows without a nick are left out but still count for the stand-by place, which is the number
  // of all rows. The order stays as it came.
  for (const PvPGetServerData& row : rows)
    if (!row.nick.empty() && row.nick != " ") list.push_back(RowOf(row, rows.size()));
  return list;
}

std::shared_ptr<PvPRanking> PvPRankingList::Create(const engine::Map& result) {
  PvPGetServerData row;
  // An unreadable place becomes 0 here, which the list of documents below replaces.
  return !result.empty() && NJson::FromValue(result, row) ? RowOf(row, 0) : nullptr;
}

PvPRankingList PvPRankingList::Create(const std::vector<engine::cloud::Document>& results) {
  PvPRankingList list;
  for (auto& result : results) {
    auto row = Create(result.fields);
    if (!row) continue;
    // Whoever has no place goes to the end: with 20 documents he gets 20. The sort is stable, so
    // equal places keep the order of the documents.
    if (row->ranking == 0) row->ranking = results.size();
    list.push_back(std::move(row));
  }
  std::ranges::stable_sort(list, {}, [](auto& row) { return row->ranking; });
  return list;
}

std::shared_ptr<PvPRanking> PvPRankingList::Of(std::string_view account) const {
  auto found = std::ranges::find(*this, account, [](auto& row) -> std::string_view { return row->account; });
  return found == end() ? nullptr : *found;
}

// --- fights ----------------------------------------------------------------------------------------------------------

std::int64_t PvpBattleLog::Points(int result, std::uint64_t mine, std::uint64_t opponent) {
  if (result == 0) return BattleTiePoint;
  // A smaller number is a better place. The distance is taken only when the opponent stands
  // better, as the unsigned difference would otherwise wrap around. With a base of 3, 40 against
  // 20 wins 3 + 20 / 2 = 13.
  std::int64_t won = MoveBasePoint + (mine > opponent ? std::int64_t(mine - opponent) / 2 : 0);
  if (result > 0) return won;
  // Losing to somebody placed worse costs the whole base; otherwise half of what a win would have
  // brought, so 13 becomes -6.
  return mine < opponent ? -MoveBasePoint : -(won / 2);
}
