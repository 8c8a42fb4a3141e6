#pragma once
// A fight in the arena: the player's team against the one that another player has left on the ranking server. He fires
// the skills of his heroes by hand; those of the opponent follow a pattern. It ends with the last hero of a side, or
// with the time; then who still stands counts, and after that their HP.
//
// Whoever sends the player here has chosen the opponent and seen that he can fight (PvPRanking::GetAcount):
//
//   MainBattle_Pvp::CurrentRanking = opponent;
//   GameManager::Inst->LoadScene(SceneList::PvP, true);
//
// From the first moment on the fight is booked: the ticket is gone, and the server counts it as lost until it hears how
// it ended.
#include <memory>
#include <optional>
#include <vector>

#include "engine/frame/Task.h"
#include "game/battle/WideBattle.h"
#include "game/pvp/PvpRecords.h"

class PvpPcUnit;
namespace Excel {
struct AccountLv;
struct PvPAI;
}  // namespace Excel

class MainBattle_Pvp : public WideBattle {
 public:
  static inline std::shared_ptr<PvPRanking> CurrentRanking;  ///< the opponent

  // For the screen.
  BigIntegerExtend PlayerMaxHP, EnemyMaxHP, PlayerCurrentHP, EnemyCurrentHP;  ///< of each side together
  float RemainTime() const { return float(remain); }
  bool IsOver() const { return isEnd; }
  int Outcome() const { return outcome; }  ///< once it is over
  void OnConfirmGiveUp();
  void LoadStageScene();  ///< home, where the lobby opens again

  void firstUpdate() override;
  void update() override;
  void GetBarricadePosition() override;
  AppUnitPc* CreatePC(int idx) override;
  void InitPC(bool isReadyUpdatePc) override;
  void ClearSpawnList() override {}
  /// The shots of the opponent fly to the left.
  bool IsShotMirrored(const GameUnit& sender, const Excel::Active& skill, const GameUnit* target) const override;

  /// Who has won: 1 the player, -1 the opponent, 0 nobody.
  int Result() const;

 protected:
  int BgmSoundId() const override;
  void BattleState_BATTLE() override;
  void BattleState_END() override { GameEnd(); }
  void BattleState_FAIL() override { GameEnd(); }
  bool CheckClear() override { return false; }
  bool isNextSpawnFind(bool, bool) override { return false; }
  void UpdateNPCUNIT_HP() override;

 private:
  struct Sum {
    int standing = 0;
    BigIntegerExtend hp;
  };
  Sum Side(UNIT_GENERIC side) const;  // without decoys
  bool IsOut(UNIT_GENERIC side) const;
  bool SetStartDumyData();
  void Load();
  void InitOpponent();
  void ClearAiValue();
  void PvPAISkilControl(double step);
  void Book();
  void GameEnd();
  Routine TellTheScreen();
  Routine ShowResult(int result);

  std::shared_ptr<PvPRanking> opponent;
  std::shared_ptr<Account> opponentAccount;
  std::shared_ptr<PvpBattleLog> NewBattleLog;
  const Excel::AccountLv* adjust = nullptr;
  const Excel::PvPAI* selectAiPartten = nullptr;
  std::vector<int> EnemyTeamPosition;  // by place: who stands there; -1: nobody
  int outcome = 0;
  double remain = 0, PvPAISkilCurrentTime = 0;
  std::size_t CurrentAiPartten = 0;
  bool isFirstDelayCoolTime = false, isLoaded = false, isBooked = false, isEnd = false;
};
