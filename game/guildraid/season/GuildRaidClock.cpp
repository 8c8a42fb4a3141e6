/*
 * Builds a title and the time left from the season sheet and the clock. The phase decides both the
 * text and the moment that is counted down to. Without a current season both strings are empty.
 */
#include "game/guildraid/season/GuildRaidClock.h"

#include <algorithm>

#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/guildraid/GuildBattle.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

using Text = Excel::LanguageEnum;

std::string GuildRaidClock::Countdown(std::int64_t seconds) {
  seconds = std::max<std::int64_t>(seconds, 0);
  // 90061 seconds give 25:01:01.
  return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

GuildRaidClock GuildRaidClock::Now() {
  const Excel::GuildBattleDic& seasons = *Excel::SheetList::Inst->dic_GuildBattle;
  const Excel::GuildBattle* season = seasons.GetCurrentRaidInfo();
  if (!season) return {};
  Text title = Text::TribeBattle_Time_00;
  std::int64_t end = 0;
  switch (seasons.GetCurrentSchedule()) {
    case GuildRaidPhase::SelectDay:
      title = Text::TribeBattle_Time_01, end = season->OpenDay;
      break;
    case GuildRaidPhase::OpenDay:
      title = Text::TribeBattle_Time_02, end = season->CloseDay;
      break;
    default:
      // The season itself is replaced here, not only the moment, so the title carries the number
      // of the season to come.
      season = seasons.GetNextSeasonRaidInfo(), end = season->SelectDay;
  }
  std::int64_t rest = end - TimeControl::Secs();
  // The moment has passed, so another title is used and the time stays empty instead of showing
  // 00:00:00.
  if (rest <= 0) title = Text::TribeBattle_Text_008;  // behind the last season
  return {FormatText(LocalizationUI::GetUiText(title), season->Order), rest <= 0 ? "" : Countdown(rest)};
}
