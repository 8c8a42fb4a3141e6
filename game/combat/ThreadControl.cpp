/*
 * Runs the battle work in a fixed order, targets and shots before stats, and drops both queues
 * together.
 */
#include "game/combat/ThreadControl.h"

#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/stats/Status_Calculator.h"

void ThreadControl::ThreadingThread() {
  FindUnitTarget::ThreadingThread();
  Status_Calculator::ThreadingThread();
}

void ThreadControl::ClearPool() {
  FindUnitTarget::ClearList();
  Status_Calculator::ClearList();
}
