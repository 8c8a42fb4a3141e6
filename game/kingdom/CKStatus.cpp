/*
 * Turns one row of a kingdom sheet into the record that the lobby fills and the fight and its
 * result read. SetKingdom leaves joins, isFought and hasFirstPrize as they were, so whoever starts
 * a fight has to set those apart from it.
 */
#include "game/kingdom/CKStatus.h"

#include "game/core/Game.h"
#include "game/core/text/FormatText.h"
#include "game/kingdom/KingdomTables.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageBuffs.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

CKStatus CKStatus::Now;
FORGET([] { CKStatus::Now = {}; });

void CKStatus::SetKingdom(const Excel::KingdomStage& row, GAME_MODE of) {
  mode = of;
  BossID = row.Boss_ID, BossSpawnPos = row.BossSpawnPos;
  MonsterLevelInc = row.MonsterLevel_Inc;
  Stage = row.Stage;
  HIT = row.HIT, CRIT = row.CRIT, CPOW = row.CPOW, DOD = row.DOD;
  LevelDesign = row.LevelDesign;
  Name = row.Name, FlavorTextTitle = row.FlavorTextTitle, FlavorTextDesc = row.FlavorTextDesc;
  StepLabel = FormatText(LocalizationUI::GetUiText(Excel::LanguageEnum::UI_Kindom_34), Stage);
  activeIndex = row.BossActiveIndex;
  bossActiveStartTime = row.BossActiveStartTime;
  // Cleared first because Now is used again for the next floor, which would otherwise keep the
  // last boss's shot. When several rows name the stage, the last one counts.
  buffProjectile = 0;
  if (mode == GAME_MODE::Kingdom) return;
  using Bosses = Excel::StageBossBuffDataDic;
  if (auto* rows = Excel::SheetList::Inst->dic_StageBossBuffData->TryGetTypeLists(Bosses::StageType::CK_Basement))
    for (auto* power : *rows)
      if (power->StageID == Stage) buffProjectile = power->StageBossBuffID;
}
