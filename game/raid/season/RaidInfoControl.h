#pragma once
// The personal raid as the account knows it: which season is open, before which boss the player stands, and what he has
// done so far. Nothing of it is stored with the account; the ranking server keeps it.
//
//   RaidInfoControl& raid = *Account::Inst->Raid;
//   if (raid.IsReady()) ...                        // the present boss, his log and the player's record are there
//   raid.CurrentBattleLog->BattleAttakMonster()    // what earlier attempts have done; a battle adds to it
//   GameManager::Inst->start(raid.RaidSetMyLogEndConnect(damage, [](std::int64_t place, std::int64_t total) { ... }));
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/frame/Routine.h"
#include "engine/frame/Task.h"
#include "game/account/FireBaseStorageControl.h"
#include "game/account/cloud/Reports.h"
#include "game/hud/ranking/RankedPlace.h"
#include "game/raid/season/RaidRecords.h"

class Account;
namespace Excel {
struct BossRaidGroup;
struct BossRaidMain;
}  // namespace Excel

class RaidInfoControl : public FireBaseStorageControl {
 public:
  explicit RaidInfoControl(std::string baseKey) : FireBaseStorageControl(std::move(baseKey)) {}
  RaidInfoControl(std::string baseKey, const engine::Map& /*userData*/) : RaidInfoControl(std::move(baseKey)) {}
  engine::Map GetAllData() override { return {}; }

  // --- the season --- as of the last look; it stays open here until somebody looks again
  bool isEnableRaidTime = false;                      ///< one is open
  const Excel::BossRaidMain* CurrentSheet = nullptr;  ///< none while none is open
  std::int64_t NextOpenRaidDay = 0;                   ///< on the game clock; 0: none is known
  /// Looks for the season and, when one is open, asks the server what the player has done in it. After a failure
  /// nothing is known, and looks within the next seconds change nothing. Cheap while there is no season.
  void RaidSheetControl();
  void ReleaseListen();  ///< forgets all of it; answers that are still to come go nowhere
  /// When the seasons around this one open and close, on the game clock. Raid tickets are full again then.
  std::vector<std::int64_t> SeasonMoments() const;

  // --- the player's way through it --- all there, or nothing
  bool IsReady() const { return !CurrentRaidGroup.empty(); }
  std::vector<const Excel::BossRaidGroup*> CurrentRaidGroup;  ///< the bosses that he has come to, by their rows
  const Excel::BossRaidGroup* BossGroupSheet = nullptr;       ///< the one that he stands before, or the last one
  std::shared_ptr<CurrentUserRaidData> CurrentPlayRaid;       ///< his record
  std::shared_ptr<RaidBattleLog> CurrentBattleLog;            ///< of the present boss
  /// Nobody is left: the present boss is the last one, and dead.
  bool IsChainCleared() const;

  // --- the end of a battle --- run it on the application, which outlives the battle
  using EndAction = std::function<void(std::int64_t place, std::int64_t total)>;
  /// Takes a ticket, and writes down what all attempts have done to the present boss; then waits for the player's
  /// place, which earns a prize. `endAction` runs once, with (0, 0) when nobody could tell by then:
  /// the prize comes with the answer, however late, and also when the game is killed right now.
  engine::Routine RaidSetMyLogEndConnect(BigIntegerExtend bossDamage, EndAction endAction);

  /// Asks the server a question about the raid; none when it failed. A battle that it has not heard of goes first.
  engine::Task<std::optional<std::string>> Ask(std::string command, std::string body);

  const Excel::BossRaidMain* PreviousSeason() const;  ///< before the open one; none before the first
  /// The best hundred of that season. An error is raised.
  engine::Task<std::vector<CurrentUserRaidData>> GetLastRaidRanking();
  static CurrentUserRaidData ParseToData(const engine::Map& data);
  static std::string TotalTeamDamage(Account& account);  ///< the attack of all heroes together
  /// Writes who the player is now, and how strong.
  static void TakeIdentity(Account& account, CurrentUserRaidData& record);

 private:
  bool HasPlayer() const;  // the account is live, and somebody is signed in
  engine::Task<> Load(std::shared_ptr<Account> account);
  void Fail();
  void UpdateRaidBossGroupSheet();
  void SetTotalDamage(BigIntegerExtend ofBoss);
  int NoteBattle(BigIntegerExtend bossDamage, Account& account);
  static void TakePlace(const std::string& answer, const engine::Map& note);

  std::int64_t followingOpenDay = 0;  // of the season behind the open one in the sheet; 0: it is the last
  int look = 0;                       // changes with each ReleaseListen
  std::int64_t retryMoment = 0;       // before it nobody asks again
  RankedPlace lastPlace;              // after the last battle
  static const Reports::Kind battles;
};
REGISTER_PART(RaidInfoControl);

RaidInfoControl& MyRaid();  ///< of the player who is signed in
