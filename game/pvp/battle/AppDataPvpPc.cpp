/*
 * Builds a hero's arena record from the bonuses handed in, the row of his place and the row of
 * level factors. Either row may be null: the correctors then keep 0 and the factors 1.
 */
#include "game/pvp/battle/AppDataPvpPc.h"

#include "game/characters/collections/Counts.h"
#include "game/characters/collections/heroes/Character.h"
#include "game/pvp/PvpTables.h"
#include "game/tables/AccountLv.h"

static AppDataPlacedPc::Place StatsPlace(const Excel::PvPCorrect* row) {
  return row ? AppDataPlacedPc::Place{row->MeleeType == 1, row->DistanceCorrect} : AppDataPlacedPc::Place{};
}

AppDataPvpPc::AppDataPvpPc(Character& unit, StatusDetail charStatus, const Excel::PvPCorrect* place,
                           const Excel::AccountLv* level)
    : AppDataPlacedPc(unit, StatsPlace(place)), bonuses(std::move(charStatus)) {
  if (place) {
    moveSpeedCorrector = place->MoveSpeedCorrect;
    moveStartTime = place->MoveStartTime;
  }
  if (level) {
    AddAdjust_Atk = level->PvP_ATK_adjust;
    AddAdjust_HP = level->PvP_HP_adjust;
    AddAdjust_DEF = level->PvP_DEF_adjust;
  }
}

// Uses the bonuses held here: an OriginGrade of 3 with a GRADE_UP of 2 gives 5.
int AppDataPvpPc::Grade() const { return GetCharacter().OriginGrade + ToCount(bonuses[STATS::GRADE_UP]); }
