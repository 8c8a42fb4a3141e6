#pragma once
// The week's ranking of the infinity dungeon, as the game knows it. The server keeps it; the account holds one of these
// and stores nothing of it.
//
//   Account::Inst->InfinityDG->ranking->SendRankingData(30);    // a fight was won: with the save that books it
//   ranking.GetIn20RankingData([panel = Ref(this)] { if (panel) panel->RefreshUIMenuAll(); });
//
// Questions may overlap; the last answer counts. Each action runs once, also when nobody has answered: whoever passes a
// panel passes a handle.
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/frame/Task.h"
#include "game/account/cloud/Reports.h"
#include "game/core/text/NJson.h"
#include "game/hud/ranking/RankedPlayer.h"

class Account;

class InfinityRanking : public std::enable_shared_from_this<InfinityRanking> {
 public:
  /// One of a player's heroes, as he was at his last report.
  struct CharacterInfo {
    int idx = 0;
    int costume = 0;
    bool isAlive = true;
    int skillIdx = 0;
    int grade = 0;
    JSON_MEMBERS(idx, costume, isAlive, skillIdx, grade)
  };

  /// A player in the ranking.
  struct CurrentInfinityData : RankedPlayer {
    int TotalScore = 0;
    int rank = -1;  ///< from 1
    int totalRankingCount = 0;
    std::string characterStr;  ///< Characters
    JSON_MEMBERS(account, nick, iconNum, currentLv, tribeUid, tribeName, flagBg, flagIcon, flagColor, TotalScore, rank,
                 totalRankingCount, TeamAttak, characterStr)

    std::vector<CharacterInfo> Characters() const;
  };

  /// What the last request was about.
  struct InfinityBattleLog {
    std::int64_t CurrentTime = 0;
    std::string UserFirebaseID, UserNickName;
    float CurrentPoint = 0;  ///< what it adds to the score
    int CurrentStep = 0;     ///< cleared floors
    int CurrentIdx = -1;     ///< the tile that he took on the last one
    int UserMaxScenario = 0;
    int UserMaxCharacterLv = 0;
    JSON_MEMBERS(CurrentTime, UserFirebaseID, UserNickName, CurrentPoint, CurrentStep, CurrentIdx, UserMaxScenario,
                 UserMaxCharacterLv)
  };

  // The player's own. Each is -1 until the server has told it in the present week.
  int score() const { return IsKnown() ? cur.TotalScore : -1; }
  int myRank() const { return IsKnown() ? cur.rank : -1; }
  int totalRankingCount() const { return IsKnown() ? cur.totalRankingCount : -1; }
  CurrentInfinityData cur;

  int LastEarnScore = 0;                             ///< of the last fight, in whole points
  bool endSendRanking() const;                       ///< the server knows it, and what stands above counts it
  std::vector<CurrentInfinityData> In20RankingData;  ///< the best, as of the last question

  using Act = std::function<void()>;
  void GetMyRankingData(Act callback = {});
  void GetIn20RankingData(Act callback = {});
  /// Below 0 for a fight that was lost. The earlier in the week, the more: up to a point.
  void SendRankingData(int earnScore);

 private:
  bool IsKnown() const;
  engine::Task<> AskForMine(std::shared_ptr<Account> account);
  engine::Task<> AskForBest(std::shared_ptr<Account> account, Act callback);
  engine::Map Request(Account& account, float points);
  static void TakeAnswer(const std::string& answer, const engine::Map& note);
  static const Reports::Kind fights;
  void TakeIdentity(Account& account);
  void Take(const engine::Value& rank, const engine::Value& total, const engine::Value& score);

  std::int64_t week = 0;  // of what the server has told
  int lastReport = 0;     // of the last fight
};
