/*
 * Shows or hides the stage reward content on each event it hears, and while it is shown fills it
 * with the present area's name and picture and the rewards of the account's current stage.
 */
#include "game/run/screens/QX_StageRewardSeason2.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/core/MyExtensions.h"
#include "game/run/RunAreas.h"
#include "game/tables/stages/OpenDays.h"
#include "game/tables/stages/Road.h"
#include "game/ui/lists/TabItemList.h"

REGISTER_COMPONENT(QX_StageRewardSeason2);

void QX_StageRewardSeason2::HandleGameEvent(GameEvent& ge) {
  // The event's number is read just when the road is the run road, as && stops at the first false.
  bool isMine = BattleRules::Now().road == &Road::run && TabItemList(ge.ReadInt()) == TabItemList::Reward_StageClear;
  content->setActive(isMine);
  if (isMine) RefreshView();
}

void QX_StageRewardSeason2::RefreshView() {
  int area = RunAreas::Present();
  auto* row = RunAreas::Row(area);
  if (!row || !Account::Inst) return;
  RegionLable->setText(row->AreaName);
  MyExtensions::SetNewImg(*RegionTexture, "Atlas/Run", fmt::format("Area_{}", area));
  stageInfo->Show(area, Account::Inst->GetCurrentStage());
}
