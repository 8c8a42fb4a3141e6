/*
 * Adjusts the main stage's barricade and touch hero: an account stat lessens damage, the fall
 * shows a tutorial, and taps can be limited to the barricade.
 */
#include "game/stage/LoopParty.h"

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/stage/tutorial/DefeatAdvice.h"
#include "game/stage/tutorial/QX_TutorialObject.h"

BigIntegerExtend LoopBarricadeUnit::Lessened(const BigIntegerExtend& damage) const {
  if (!Account::Inst) return damage;
  float share = Account::Inst->AccountState[App::Enum::STATS::AC_BARRICADE_DMG_DECREASE].ToFloat();
  // A share of 0.25 turns 100 damage into 75.
  return share > 0 ? damage * (1 - share) : damage;
}

void LoopBarricadeUnit::HasFallen() { QX_TutorialObject::ShowTutorialObject(DefeatAdvice::WhenTheBarricadeFalls()); }

float LoopTouchAttack::TapLimit() const {
  float edge = TouchAttack::TapLimit();
  return manager->isCustomCameraScale ? std::min(edge, manager->BarricadePosition) : edge;
}
