/*
 * Registers the infinity dungeon's card for the choice of modes. Prepare fills in the texts and
 * the progress, Update decides from the remaining seconds whether the card is open.
 */
#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/hud/modes/ModeCard.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityTables.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

using Text = Excel::LanguageEnum;

static void Prepare(ModeCard& card) {
  card.purse = LocalizationUI::GetUiText(Text::AcceTapName_03);
  std::size_t floors = Account::Inst->InfinityDG->StepRecords.size();
  // All is cleared when the records are one fewer than the table's rows: 100 records with 101
  // rows. With 3 records the text names 3, and with none it stays empty.
  bool isThrough = Excel::SheetList::Inst->dic_InfDungeonBase->Count() == floors + 1;
  card.progress = isThrough    ? LocalizationUI::GetUiText(Text::UI_ETC_450)
                  : floors > 0 ? FormatText(LocalizationUI::GetUiText(Text::UI_Kindom_34), floors)
                               : "";  // there is no floor 0
}

/// Closed while its week is settled.
static void Update(ModeCard& card) {
  card.wait = Account::Inst->InfinityDG->GetSeasonCalculateRemainSec();
  // The wait is in seconds: at 1 the card is still closed, at 0 it opens.
  card.isOpen = card.wait < 1;
}

// The picture, the screen it leads to and the text for a closed card are all given here.
MODE_CARD(Infinity, {.place = 50,
                     .screen = UI_PANEL::QX_InfinityDGLobbyPanel,
                     .opensWith = {true},  // it has no story: on the first visit it explains itself
                     .title = Text::TabItemList_088,
                     .picture = "Atlas/Story/Card_Infinity",
                     .icon = "Atlas/Reward/Reward_Coin_Infinity",
                     .emblem = "Union_Reaper",
                     .opensBehind = 9920,
                     .Prepare = Prepare,
                     .Update = Update,
                     .WhyClosed = [] { return LocalizationUI::GetUiText(Text::InfDungeon_UTC_016); }});
