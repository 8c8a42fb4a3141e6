#include "game/stage/LoopParty.h"

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/tutorial/MenuNotifi.h"
#include "game/stage/tutorial/QX_TutorialObject.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/tables/sheets/SheetList.h"

BigIntegerExtend LoopBarricadeUnit::Lessened(const BigIntegerExtend& damage) const {
  if (!Account::Inst) return damage;
  float share = Account::Inst->AccountState[App::Enum::STATS::AC_BARRICADE_DMG_DECREASE].ToFloat();
  return share > 0 ? damage * (1 - share) : damage;
}

void LoopBarricadeUnit::HasFallen() {
  using Kind = Excel::TutorialDic::Status;
  if (!Account::isSetInst()) return;
  std::vector<const Excel::Tutorial*> lessons;
  for (const Excel::Tutorial& row : Excel::SheetList::Inst->dic_Tutorial->Values()) {
    bool done = false;
    Account::Inst->menuNotifi->TryGetValue(std::to_string(row.ID), done);
    bool fits = row.Type == std::uint32_t(Kind::PCLose_Touch) || row.Type == std::uint32_t(Kind::PCLose_Stay);
    if (!done && fits && row.stageId < Account::Inst->loopStageNum->MaxClearStage) lessons.push_back(&row);
  }
  if (!lessons.empty()) QX_TutorialObject::ShowTutorialObject(lessons);
}

float LoopTouchAttack::TapLimit() const {
  float edge = TouchAttack::TapLimit();
  return manager->isCustomCameraScale ? std::min(edge, manager->BarricadePosition) : edge;
}
