#include "game/tables/sheets/ServerTable.h"

#include <mutex>

std::shared_ptr<const void> KeptServerTable(const engine::cloud::local::ServerMoment& moment, const char* sheet,
                                            std::shared_ptr<const void> (*read)(std::string packed,
                                                                                const char* sheet)) {
  // The files of a build do not change while it runs, whichever of the process's games asks.
  static std::mutex lock;
  static std::map<std::filesystem::path, std::shared_ptr<const void>> all;
  std::lock_guard hold(lock);
  auto& kept = all[moment.storage / sheet];
  if (!kept) kept = read(moment.sheet(sheet), sheet);
  return kept;
}
