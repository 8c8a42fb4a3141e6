/*
 * Builds the text that shows the player's id behind a translated label, and copies the id alone to
 * the clipboard.
 */
#include "game/services/account/UserId.h"

#include "engine/device/Device.h"
#include "game/account/Account.h"
#include "game/core/Game.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_ToolTip.h"

// Empty without an account; Shown then returns just the label and a space.
static std::string Own() { return Account::Inst ? Account::Inst->UID() : std::string(); }

std::string UserId::Shown() { return LocalizationUI::GetUiText(Excel::LanguageEnum::UI_ETC_024) + " " + Own(); }

void UserId::Copy(engine::Node& button) {
  Game::World().device().setClipboard(Own());
  QX_ToolTip::SetUpdateToolTIpData(LocalizationUI::GetUiText(Excel::LanguageEnum::UI_ETC_207), button.worldPosition(),
                                   true);
}
