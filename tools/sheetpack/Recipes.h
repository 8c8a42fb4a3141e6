#pragma once
// Rows of the long regular sheets, made by rule. content/recipes.txt says how to write them.
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace sheetpack {

struct RecipeError : std::runtime_error {
  RecipeError(int inLine, const std::string& problem) : std::runtime_error(problem), line(inLine) {}
  int line;
};

struct MadeRow {
  int line;  ///< of the recipe
  std::vector<std::string> cells;
};

/// The rows that each sheet gets, in their order.
std::map<std::string, std::vector<MadeRow>> MakeRows(std::string_view recipes);

}  // namespace sheetpack
