/*
 * Fills the members of a table from name and value pairs in any order, and fails when a member's
 * name is missing or a name repeats.
 */
#include "game/tables/sheets/CustomExcel.h"

#include <unordered_map>

#include <fmt/format.h>

void CustomExcel::FillNamed(Excel::SheetText text, std::span<const Excel::Column> members, void* table) {
  std::unordered_map<std::string, const Excel::Column*> open;  // null once the name has come
  for (auto& member : members) open.emplace(member.name, &member);
  std::string name;
  for (std::size_t i = text.CellCount() / 2; i > 0; i--, text.NextRow()) {
    text.ReadCell("key", name);
    // An unknown name is entered as null, so it too fails when it comes a second time.
    auto [found, unknown] = open.emplace(name, nullptr);
    if (!unknown && !found->second) text.Fail("key", fmt::format("{} stands here a second time", name));
    if (found->second) {
      text.ReadCell("value", found->second->kind, static_cast<char*>(table) + found->second->offset);
      found->second = nullptr;
    } else {
      // The value must still be passed over, or the next name would be read from the wrong cell.
      text.SkipCell();
    }
  }
  for (auto& member : members)
    if (open[member.name]) text.Fail({}, fmt::format("{} is missing", member.name));
  GenerateTableParse();
}
