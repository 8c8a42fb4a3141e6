/*
 * Describes the dungeon's card among the modes: its fixed texts, pictures, ticket and screen, and
 * a step that fills in the progress.
 */
#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/hud/modes/ModeCard.h"
#include "game/tables/texts/LocalizationUI.h"

using Text = Excel::LanguageEnum;

MODE_CARD(Dungeon, {.place = 10,
                    .screen = UI_PANEL::QX_RouletteDungeonEnterPanel,
                    .title = Text::MainUIBottomButtonText_004,
                    .picture = "Atlas/Story/Card_Dungeon",
                    .icon = "Atlas/Reward/Reward_Ticket_Dungeon",
                    .emblem = "Union_Dadazizoz",
                    .story = QX_Cartoon::CartoonList::DungeonCartton,
                    .opensBehind = 220,
                    .ticket = REWARD_TYPE::DUNGEON_TICKET,
                    .Prepare = [](ModeCard& card) {
                      // The progress depends on the account, so it is worked out here and not
                      // among the fixed fields. It shows the chosen level: with 21 open and 5
                      // chosen, it is 5.
                      card.progress = FormatText(LocalizationUI::GetUiText(Text::UI_Dungeon_062),
                                                 Account::Inst->rouletteDungeon->NowLevel);
                    }});
