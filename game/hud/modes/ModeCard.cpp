/*
 * Keeps the cards of all modes sorted by place and tells whether the player has come far enough
 * for each.
 */
#include "game/hud/modes/ModeCard.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

std::vector<ModeCard>& cards() {
  // Cards register while static objects are being initialised, in no fixed order across .cpp
  // files; a static inside the function exists by the first call.
  static std::vector<ModeCard> all;
  return all;
}

}  // namespace

// With opensBehind 220 the mode is locked at wave 220 and opens at 221.
bool ModeCard::IsLocked() const { return opensBehind >= Account::Inst->loopStageNum->MaxClearStage; }

std::string ModeCard::Lock() const {
  auto* wave = Excel::SheetList::Inst->dic_StageData->TryGetValue(opensBehind);
  if (!IsLocked() || !wave) return {};
  return FormatText(LocalizationUI::GetUiText(Excel::LanguageEnum::TribeText_019), wave->STAGE_ID());
}

std::string ModeCard::LockOf(UI_PANEL screen) {
  auto card = std::ranges::find(cards(), screen, &ModeCard::screen);
  return card == cards().end() ? "" : card->Lock();
}

const std::vector<ModeCard>& ModeCard::All() { return cards(); }

bool ModeCard::Register(ModeCard card) {
  // Cards of equal place keep the order in which they registered.
  auto next = std::ranges::upper_bound(cards(), card.place, {}, &ModeCard::place);
  cards().insert(next, std::move(card));
  return true;
}
