#include "game/characters/details/Lack.h"

#include "game/core/text/FormatText.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

std::string TextOfLack(REWARD_TYPE currency, bool shopHasMore) {
  if (currency == REWARD_TYPE::KARMA) shopHasMore = false;  // only monsters leave it
  auto* row = Excel::SheetList::Inst->dic_rewards->TryGetValue(int(currency));
  return row ? FormatText(LocalizationUI::GetUiText(shopHasMore ? "UI_LACKS" : "UI_LACKS_ONLY"), row->name.ToString())
             : "";
}
