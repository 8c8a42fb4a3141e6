#pragma once
// For tests and benchmarks: the tables that players get, from the packed sheets beside the programs.
#include <filesystem>
#include <memory>

#include "engine/device/Files.h"
#include "engine/value/Value.h"
#include "game/tables/sheets/SheetList.h"

/// They replace the registry until it ends.
struct ShippedSheets {
  std::shared_ptr<Excel::SheetList> tables;

  ShippedSheets() {
    engine::Map pack;
    for (auto& file : std::filesystem::directory_iterator(engine::programFolder() / "data/storage/LIVE"))
      if (auto name = file.path().filename().string(); name != "SheetVersion")
        pack.set(name, *engine::readFile(file.path()));
    tables = std::make_shared<Excel::SheetList>(pack);
    Excel::SheetList::Publish(tables);
  }
  ShippedSheets(const ShippedSheets&) = delete;
  ~ShippedSheets() { Excel::SheetList::Publish(nullptr); }
};
