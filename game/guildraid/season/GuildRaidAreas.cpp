/*
 * Turns an area's number into its name from the sheet or into a picture's name from a fixed table,
 * with an empty string when there is none.
 */
#include "game/guildraid/season/GuildRaidAreas.h"

#include "game/guildraid/GuildRaidTables.h"
#include "game/tables/sheets/SheetList.h"

namespace {

/// The pictures are numbered in an order of their own.
std::string Numbered(const char* name, int area) {
  // The place in the table is the area minus one: area 2 takes "04", so its picture is
  // Guild_Stage04.
  constexpr const char* numbers[] = {"01", "04", "02", "03"};
  return area < 1 || area > 4 ? "" : std::string(name) + numbers[area - 1];
}

}  // namespace

std::string GuildRaidAreas::Name(int area) {
  auto* row = Excel::SheetList::Inst->dic_GuildBattleAreaData->TryGetValue(area);
  return row ? std::string(row->AreaName) : "";
}

std::string GuildRaidAreas::Picture(int area) { return Numbered("Guild_Stage", area); }
std::string GuildRaidAreas::Painting(int area) { return Numbered("Texture/GuildRaid/Bg_GuildStage_", area); }
