#pragma once
// Stand-in until the battle is built: there is none.

enum class STAGE_STATE : int {
  IDLE = 0,
  BATTLE = 2,
  END = 3,
  FAIL = 4,
  DELAY_WAVE_END = 5,
  DELAY_BATTLE_END = 6,
  DELAY_BATTLE_FAIL = 7,
};

class MainBattle {
 public:
  static inline MainBattle* Inst = nullptr;
  static bool isOnInst() { return Inst; }
  static void isClearInst() {}
  void SetBattleStatus(STAGE_STATE) {}
  void StopTimeScale() {}  ///< pauses the battle
};
