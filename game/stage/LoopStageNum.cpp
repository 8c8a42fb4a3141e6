#include "game/stage/LoopStageNum.h"

#include "game/shop/tables/GoldProduct.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"

BigIntegerExtend LoopStageNum::GetThisStageDropGold() const {
  auto& tables = *Excel::SheetList::Inst;
  auto* wave = tables.dic_StageData->TryGetValue(MaxClearStage);
  auto* gold = wave ? tables.dic_GoldProduct->TryGetValue(wave->STAGE_ID()) : nullptr;
  return gold ? *gold : 0.f;
}
