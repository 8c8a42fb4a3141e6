#pragma once
// The tables of the local server's commands. Those of SheetList::Inst belong to the main thread; a command has its own:
//
//   auto seasons = ServerTable<Excel::BossRaidMainDic>(request, "BossRaidMain");
//
// Each is read once. What SheetList derives from several tables is not in them.
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/cloud/local/Server.h"
#include "game/core/text/Base64Zip.h"
#include "game/tables/sheets/TableReader.h"

/// The one that was read before, or what `read` makes of the packed sheet. From any thread.
std::shared_ptr<const void> KeptServerTable(const engine::cloud::local::ServerMoment& moment, const char* sheet,
                                            std::shared_ptr<const void> (*read)(std::string packed, const char* sheet));

template <class Table>
std::shared_ptr<const Table> ServerTable(const engine::cloud::local::ServerMoment& moment, const char* sheet) {
  return std::static_pointer_cast<const Table>(
      KeptServerTable(moment, sheet, [](std::string packed, const char* name) -> std::shared_ptr<const void> {
        return Excel::TableReader::Read<Table>(Base64Zip::UnZip(packed), name);
      }));
}
