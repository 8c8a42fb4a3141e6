/*
 * Registers the stone dungeon's card among the game modes. Prepare writes the land of the day on
 * it, and Update keeps the waiting time and the open state in step with StoneDay.
 */
#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/stone/StoneTables.h"
#include "game/hud/modes/ModeCard.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

using Text = Excel::LanguageEnum;

/// On a weekend nobody knows the land before the first visit.
static void Prepare(ModeCard& card) {
  auto* today = Excel::SheetList::Inst->dic_StoneDungeonData->OfDay(TimeControl::UTCNOW().DayOfWeek());
  if (!today) return;
  int area = today->Area;
  // A negative area marks a day whose land is drawn per account. TodayKey gives the drawn one, or
  // -1 before the draw, which LandName turns into the hidden name.
  if (area < 0 && Account::isSetInst()) area = Account::Inst->rouletteDungeon->TodayKey();
  card.progress = FormatText(LocalizationUI::GetUiText(Text::BookCount_01), StoneDay::LandName(area));
}

static void Update(ModeCard& card) {
  card.wait = StoneDay::OpensIn();
  card.isOpen = card.wait == 0;
}

// The 7920 here appears again as a constant in Visit of StoneCommands.cpp; change both together,
// or scripts will judge the opening differently from the card.
MODE_CARD(DaeSoongSoong, {.place = 40,
                          .screen = UI_PANEL::QX_DaeSoongSoongDungeonPanel,
                          .behind = UI_PANEL::QX_RouletteDungeonEnterPanel,
                          .title = Text::TabItemList_086,
                          .picture = "Atlas/Story/Card_Stone",
                          .icon = "Atlas/Reward/Reward_Ticket_Stone",
                          .emblem = "Union_Dadazizoz",
                          .story = QX_Cartoon::CartoonList::StoneDungeonCartton,
                          .opensBehind = 7920,
                          .ticket = REWARD_TYPE::DaeSoongSoong_Ticket,
                          .Prepare = Prepare,
                          .Update = Update,
                          .WhyClosed = [] { return LocalizationUI::GetUiText(Text::InfDungeon_UTC_016); }});
