/*
 * Reads the JSON files of a folder and stores each entry as a live value, writing just those whose
 * text differs.
 */
#include "engine/cloud/local/Operators.h"

#include <fstream>

#include "engine/cloud/local/Records.h"
#include "engine/value/Json.h"

namespace engine::cloud::local {

void playOperators(Records& records, const std::filesystem::path& folder) {
  std::error_code absent;
  // With the error code, a folder that does not exist counts as empty instead of throwing.
  for (auto& file : std::filesystem::directory_iterator(folder, absent)) {
    if (file.path().extension() != ".json") continue;
    std::ifstream in(file.path(), std::ios::binary);
    Value values = fromJson(std::string(std::istreambuf_iterator<char>(in), {}));
    for (auto& [path, value] : values.map()) records.changeLive(path, toJson(value));
  }
}

}  // namespace engine::cloud::local
