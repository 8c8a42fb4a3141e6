#pragma once
// The small language of the recipes: numbers, names, + - * / ^, comparisons, and a handful of functions.
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace sheetpack {

using Result = std::variant<double, std::string>;
using Names = std::map<std::string, Result, std::less<>>;

/// Throws std::runtime_error with what is wrong.
Result Compute(std::string_view formula, const Names& names);
double ComputeNumber(std::string_view formula, const Names& names);

/// Replaces each $(formula) in a cell by its result; $(formula:5) fills it up to five places with zeros.
std::string FillIn(std::string_view cell, const Names& names);

}  // namespace sheetpack
