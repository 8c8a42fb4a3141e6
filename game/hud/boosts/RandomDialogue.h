#pragma once
// When heroes say something that nobody has asked for.
#include "game/core/Game.h"
#include "game/core/MyExtensions.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

namespace RandomDialogue {

/// Both in seconds of the game clock.
inline std::int64_t Next() {
  auto& constants = *Excel::SheetList::Inst->dic_CONST;
  return TimeControl::Secs() +
         std::int64_t(MyExtensions::Next(Game::World().random().looks, constants.RandomDialogueMinTime,
                                         constants.RandomDialogueMaxTime));
}
inline std::int64_t End() {
  return TimeControl::Secs() + std::int64_t(Excel::SheetList::Inst->dic_CONST->Dialogue_Sustain);
}

}  // namespace RandomDialogue
