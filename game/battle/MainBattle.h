#pragma once
// Stand-in until the battle is built: one without units (EmptyBattle.cpp).

#include <cstddef>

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
  static void isClearInst() { Inst = nullptr; }
  STAGE_STATE State = STAGE_STATE::IDLE;
  void SetBattleStatus(STAGE_STATE state) { State = state; }
  void StopTimeScale() { OnPauseTime = true; }    ///< pauses the battle
  void ResetTimeScale() { OnPauseTime = false; }  ///< it goes on
  bool OnPauseTime = false;

  std::size_t UnitCount() const { return units; }  ///< everything that lives on the battlefield
  void RemoveAll() { units = 0; }
  void RemoveAllNonTouchUnit() { units = units ? 1 : 0; }  ///< the touch hero stays
  std::size_t units = 0;
};
