/*
 * Describes the card that leads from the menu to the kingdom, and fills in its progress text
 * through Prepare, which reads the player's live record.
 */
#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/hud/modes/ModeCard.h"
#include "game/kingdom/KingdomManager.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/lists/TabItemList.h"

using Text = Excel::LanguageEnum;

static void Prepare(ModeCard& card) {
  auto& kingdom = Account::Inst->kingdom;
  // Has to come before curLv is read: the first call puts the ladder back to floor 1, and the card
  // would still show the old floor.
  kingdom->InitMonthFirstDay();
  card.progress = FormatText(LocalizationUI::GetUiText(Text::UI_Kindom_34), kingdom->kingdom.curLv);
}

MODE_CARD(Elevator, {.place = 20,
                     .screen = UI_PANEL::QX_CKPanel,
                     .opensWith = {TabItemList::CK_Stage},
                     .title = Text::MainUIBottomButtonText_005,
                     .picture = "Atlas/Story/Card_Kingdom",
                     .icon = "Atlas/Reward/Reward_Ticket_Kingdom",
                     .emblem = "Union_NineSnake",
                     .story = QX_Cartoon::CartoonList::CKCartton,
                     .opensBehind = 520,
                     .ticket = REWARD_TYPE::CK_Ticket,
                     .Prepare = Prepare});
