#pragma once
// The arena as the account knows it: the team, which is stored, and what the ranking server has told of this season.
//
//   PvPInfo& pvp = *Account::Inst->pvp;
//   pvp.MyPvPRankingInfo      // the player's own row; none until the lobby has asked, and again when a season is over
//   pvp.battleLogs            // his fights, newest first
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/frame/Task.h"
#include "game/account/FireBaseStorageControl.h"
#include "game/account/cloud/Reports.h"
#include "game/pvp/PvpRecords.h"

class PvPInfo : public FireBaseStorageControl {
 public:
  explicit PvPInfo(std::string key, Account& inst) : FireBaseStorageControl(std::move(key)), account(inst) {}
  PvPInfo(std::string key, const engine::Map& userData, bool isConverteJson, Account& inst)
      : PvPInfo(std::move(key), inst) {
    Load(userData, isConverteJson);
  }

  // --- the team --- ids by place; -1: nobody. Screens change the list in place, and call SetPvpTeam
  PvPRanking::Team team = std::make_shared<std::vector<int>>();
  void SetPvpTeam();        ///< it has changed: saves it, and tells the server
  bool HasFighter() const;  ///< somebody in it is the player's
  void RepairTeam();        ///< without any, the road's party takes the places
  void Welcome(int hero);   ///< he has joined the player, and takes a free place

  // --- the player's own row ---
  std::shared_ptr<PvPRanking> MyPvPRankingInfo;
  /// A row of the server becomes his own, and its team his team.
  void SetMyPvpRankinfo(std::shared_ptr<PvPRanking> ranking);
  /// Brings his row up to date, and with `SendPvPMyRankInfo` tells the server. Nothing without a row.
  void SetPvPInfoDataAsync(bool SendPvPMyRankInfo);
  /// Whether lists that were kept are still right, by his place. Not at the first question after a change.
  bool FindLastFindMyRanking(std::int64_t place);

  // --- his fights ---
  std::vector<std::shared_ptr<PvpBattleLog>> battleLogs;  ///< of this season, newest first
  /// Fetches them once a season.
  engine::Task<> GetMyBattleLogDataAsync();
  /// Books a fight: when it begins, as lost and for a ticket; and once more when it has ended. The place that he has
  /// then earns a prize, which comes with the server's answer.
  void AsyncPvPData(std::shared_ptr<PvpBattleLog> battleLog, bool firstCall);
  bool IsCounting() const;  ///< that is still to come

  /// Forgets all that belongs to another season than the present one.
  void CheckSeason();
  void BattleLogReset();

 protected:
  void Fields(StoredFields& stored) override { stored("team", *team), stored("fromRoad", isFromRoad); }

 private:
  void TakeRoadsParty();
  void ReplaceOldDefault();

  Account& account;
  bool isFromRoad = false;  // the team has begun with the road's party: since then only the player changes it
  static void TakeAnswer(const std::string& answer, const engine::Map& note);
  void TakeFight(const AddBattleLogResult& result, const engine::Map& note);
  static void PayForPlace(const AddBattleLogResult& result);
  static const Reports::Kind fights;

  std::int64_t season = 0;  // whose rows and fights these are
  int lastReport = 0;       // of the last fight
  AddBattleLogResult last;  // what the server has said to it
  bool isSetMyRanking = false, FirstCallBattleLogSet = false;
};
REGISTER_PART(PvPInfo);
