#include <algorithm>

#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/dungeons/stone/StoneTables.h"
#include "game/hud/modes/ModeCard.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

using Text = Excel::LanguageEnum;

static std::string AreaName(int area) {
  switch (area) {
    case 1:
      return LocalizationUI::GetUiText(Text::AreaName_03);
    case 2:
      return LocalizationUI::GetUiText(Text::AcceTapName_03);
    case 3:
      return LocalizationUI::GetUiText(Text::AreaName_02);
    case 4:
      return LocalizationUI::GetUiText(Text::AcceTapName_01);
    case 5:
    case -1:
      return LocalizationUI::GetUiText(Text::AcceTapName_04);
    default:
      return "";
  }
}

static void Prepare(ModeCard& card) {
  auto rows = Excel::SheetList::Inst->dic_StoneDungeonData->Values();
  auto today = std::ranges::find(rows, TimeControl::UTCNOW().DayOfWeek(), &Excel::StoneDungeonData::Day);
  if (today != rows.end())
    card.progress = FormatText(LocalizationUI::GetUiText(Text::BookCount_01), AreaName((*today).Area));
}

/// Closed in the first hour of a Monday, while its week is settled.
static void Update(ModeCard& card) {
  DateTime now = TimeControl::UTCNOW();
  constexpr int Monday = 1, Hour = 3600;
  card.isOpen = now.DayOfWeek() != Monday || now.Hour() > 0;
  if (!card.isOpen) card.wait = Hour - (now - now.Date());
}

MODE_CARD(DaeSoongSoong, {.place = 40,
                          .screen = UI_PANEL::QX_DaeSoongSoongDungeonPanel,
                          .behind = UI_PANEL::QX_RouletteDungeonEnterPanel,
                          .title = Text::TabItemList_086,
                          .picture = "Atlas/Story/Stone",
                          .pictureX = 20,
                          .icon = "Atlas/Reward/Reward_Ticket_Stone",
                          .emblem = "Union_Dadazizoz",
                          .story = QX_Cartoon::CartoonList::StoneDungeonCartton,
                          .opensBehind = 7920,
                          .ticket = REWARD_TYPE::DaeSoongSoong_Ticket,
                          .Prepare = Prepare,
                          .Update = Update});
