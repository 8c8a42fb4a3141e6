#pragma once
// What travels between the game and the ranking server for the arena. The server keeps the names of the members.
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/hud/ranking/RankedPlace.h"
#include "game/hud/ranking/StageRanking.h"

class Account;
namespace engine::cloud {
struct Document;
}

/// A player in a season.
struct PvPBaseRanking : RankingSummary {
  std::int64_t pvpPoint = 0;
  std::uint64_t win = 0, lose = 0, tie = 0;
  std::int64_t CreateTime = 0;
  std::string TeamAttack = "0";  ///< a whole number of any length
  std::string GetAllData;        ///< his heroes, and what makes them strong: TeamSnapshot.h
};

/// A row as the server tells it, and as it stands among the results of a week.
struct PvPGetServerData : PvPBaseRanking {
  std::string rank;  ///< from 1
  std::string team;  ///< the ids, as JSON
  JSON_MEMBERS(rank, team, level, nick, iconNum, account, tribeName, tribeFlag, pvpPoint, win, lose, tie, CreateTime,
               TeamAttack, GetAllData)
};

/// The same for the game.
struct PvPRanking : PvPBaseRanking {
  using Team = std::shared_ptr<std::vector<int>>;    ///< as the party strip takes it
  Team team = std::make_shared<std::vector<int>>();  ///< by place; -1: nobody

  /// His account, built when it is first asked for, and gone with this. None when it cannot be built, or when nobody
  /// can work out how strong he is: that is not tried again. The player's own row answers the live account.
  const std::shared_ptr<Account>& GetAcount();
  /// Another source than the snapshot has told it. Answers whether it can fight.
  bool SetAccount(std::shared_ptr<Account> account);
  const std::string& getTeamAttack();  ///< short, for screens
  void ResetLocalRankingData() { TeamAttackToString.reset(); }
  std::uint64_t BattleLogCount() const { return win + lose + tie; }

 private:
  bool UpdateAccountInfo = false;
  std::shared_ptr<Account> PvPAccount;
  std::optional<std::string> TeamAttackToString;
};

struct PvPRankingList : std::vector<std::shared_ptr<PvPRanking>> {
  static inline std::int64_t MaxPvPRankingCount = 0;  ///< how many are ranked this week, as last heard; 0: unknown

  /// Who has no name is left out.
  static PvPRankingList Create(const std::vector<PvPGetServerData>& rows);
  /// Of the results of a week, by their place.
  static PvPRankingList Create(const std::vector<engine::cloud::Document>& results);
  static std::shared_ptr<PvPRanking> Create(const engine::Map& result);

  std::shared_ptr<PvPRanking> Of(std::string_view account) const;  ///< none when he is not on it
};

/// A fight of the player's own; the summary is his opponent's.
struct PvpBattleLog : RankingSummary {
  static constexpr int MoveBasePoint = 3, BattleTiePoint = -1;

  std::uint64_t BattleRanking_Mine = 0, BattleRanking_ThisUse = 0;  ///< their places when it began
  int BattleResult = -1;                                            ///< 1 won, 0 a tie, -1 lost
  std::int64_t CurrentTime = 0;                                     ///< when it began
  std::vector<int> team;
  std::map<int, int> CharacterGrade, CharacterCostume;  ///< of all his heroes
  std::string TeamAttack = "0";                         ///< as it was shown
  std::int64_t pvpPoint = 0;                            ///< what the player had then,
  std::int64_t MovePoint = 0;                           ///< and what the fight has moved
  JSON_MEMBERS(ranking, level, nick, iconNum, account, tribeName, tribeFlag, BattleRanking_Mine, BattleRanking_ThisUse,
               BattleResult, CurrentTime, team, CharacterGrade, CharacterCostume, TeamAttack, pvpPoint, MovePoint)

  /// What a fight moves between these places: the farther ahead the opponent, the more. Below 0 for a defeat or a tie.
  static std::int64_t Points(int result, std::uint64_t mine, std::uint64_t opponent);
};

/// The server's answer to a fight.
struct AddBattleLogResult {
  std::uint64_t win = 0, lose = 0, tie = 0;
  std::int64_t pvpPoint = 0, MovePoint = 0;
  PlaceFromZero MyRk = 0;
  std::int64_t Total = 0;
  JSON_MEMBERS(win, lose, tie, pvpPoint, MovePoint, MyRk, Total)
};
