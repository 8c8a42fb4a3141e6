#pragma once
#include "game/tables/CustomDic.h"

namespace Excel {

/// A wave of the main stages, by its running number from 1. The run mode counts the same rows in its own way.
struct StageData {
  COLUMNS((int, Stage), (int, A), (int, B))

  // The stage of the wave, and the wave within it; both from 1.
  int STAGE_ID() const { return Stage <= 50 ? 1 + (Stage - 1) / 5 : Stage <= 120 ? 11 + (Stage - 51) / 7 : 21 + (Stage - 121) / 10; }
  int WAVE_ID() const { return Stage <= 50 ? (Stage - 1) % 5 + 1 : Stage <= 120 ? (Stage - 51) % 7 + 1 : (Stage - 121) % 10 + 1; }
  int RUN_STAGE_ID() const { return (Stage - 1) / 10 + 1; }
  int RUN_WAVE_ID() const { return (Stage - 1) % 10 + 1; }
};

class StageDataDic : public CustomDic<int, StageData> {
 public:
  // How many waves a stage has, and which is its first.
  static int WaveCount(int stageid) { return stageid < 11 ? 5 : stageid < 21 ? 7 : 10; }
  static int WaveCountRun(int) { return 10; }
  static int BackStageId(int stageid) { return stageid < 11 ? 5 * stageid - 4 : stageid < 21 ? 7 * stageid - 26 : 10 * stageid - 89; }
  static int BackStageIdRun(int stageid) { return 10 * stageid - 9; }
};

}  // namespace Excel
