#include "tools/sheetpack/Checks.h"

#include <vector>

namespace sheetpack {
namespace {
std::vector<Check>& all() {
  static std::vector<Check> checks;
  return checks;
}
}  // namespace

bool AddCheck(Check check) {
  all().push_back(check);
  return true;
}

bool HasFile(const std::string& name) { return std::filesystem::is_regular_file(content / name); }

bool HasPicture(std::string_view atlas, std::string_view name) {
  return std::filesystem::is_regular_file(content / atlas / fmt::format("{}.svg", name));
}

void RunChecks(const Excel::SheetList& sheets, const Refuse& refuse) {
  for (Check check : all()) check(sheets, refuse);
}

}  // namespace sheetpack
