/*
 * Makes the rows of sheets from recipes. MakeRows first reads the whole text, computing shared
 * names at once and collecting the recipes, and then make works through the steps of each recipe,
 * calling itself for every value of a range. Until then a recipe only holds views into the text,
 * which must stay alive; the finished cells are strings of their own. Errors leave as RecipeError
 * with the line they belong to.
 */
#include "tools/sheetpack/Recipes.h"

#include <functional>

#include <fmt/format.h>

#include "tools/sheetpack/Formula.h"

namespace sheetpack {
namespace {

std::string_view trimmed(std::string_view text) {
  // For a text of blanks the first search finds nothing and all is removed; then npos + 1 wraps to
  // 0 and the result is empty. Tabs stay, since they part cells.
  text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
  return text.substr(0, text.find_last_not_of(' ') + 1);
}

std::vector<std::string_view> split(std::string_view text, char at) {
  std::vector<std::string_view> pieces;
  // "a;;b" gives three pieces, the middle one empty, and an empty text gives one empty piece.
  for (std::size_t end; (end = text.find(at)) != text.npos; text.remove_prefix(end + 1))
    pieces.push_back(text.substr(0, end));
  pieces.push_back(text);
  return pieces;
}

struct Recipe {
  int line;
  std::string sheet;
  std::vector<std::string_view> steps;  // "w = 1..520", "gold = 40 * 1.06^w", "when w != 3"
  std::vector<std::pair<int, std::string_view>> rows;
};

/// Works through the steps from the `step`th on; behind the last one the rows are made.
void make(const Recipe& recipe, std::size_t step, Names& names, std::vector<MadeRow>& out) {
  if (step == recipe.steps.size()) {
    for (auto& [line, row] : recipe.rows) {
      MadeRow& made = out.emplace_back(line, std::vector<std::string>());
      try {
        // A mistake in a cell gets the line of its row instead of the line of the recipe.
        for (auto cell : split(row, '\t')) made.cells.push_back(FillIn(cell, names));
      } catch (const std::runtime_error& error) {
        throw RecipeError(line, error.what());
      }
    }
    return;
  }
  std::string_view text = recipe.steps[step];
  if (text.starts_with("when ")) {
    // A condition sees only names set by the steps before it; 0 drops this turn with all later
    // steps.
    if (ComputeNumber(text.substr(5), names) != 0) make(recipe, step + 1, names, out);
    return;
  }
  // The first = ends the name, so the formula may hold comparisons of its own.
  std::size_t equals = text.find('=');
  if (equals == text.npos) throw RecipeError(recipe.line, fmt::format("\"{}\" is no step: write name = formula", text));
  std::string name(trimmed(text.substr(0, equals)));
  std::string_view value = text.substr(equals + 1);
  std::size_t dots = value.find("..");
  if (dots == value.npos) {
    names[name] = Compute(value, names);
    make(recipe, step + 1, names, out);
    return;
  }
  double first = ComputeNumber(value.substr(0, dots), names), last = ComputeNumber(value.substr(dots + 2), names);
  // Both ends count, and no turn is made if the first lies above the last. The ends are computed
  // anew for each outer turn, so "b = a..2" starts at the current a.
  for (double i = first; i <= last; i++) {
    names[name] = i;
    make(recipe, step + 1, names, out);
  }
}

}  // namespace

std::map<std::string, std::vector<MadeRow>> MakeRows(std::string_view recipes) {
  std::map<std::string, std::vector<MadeRow>> made;
  Names shared;
  std::vector<Recipe> all;
  int line = 0;
  bool open = false;  // the lines that follow are rows
  for (std::string_view text : split(recipes, '\n')) {
    line++;
    // Remarks are skipped before anything else, so one between two rows does not end the recipe.
    if (text.starts_with('#')) continue;
    if (trimmed(text).empty()) {
      open = false;
    } else if (open) {
      all.back().rows.emplace_back(line, text);
    } else if (std::size_t colon = text.find(':'); colon != text.npos) {
      Recipe& recipe = all.emplace_back(line, std::string(trimmed(text.substr(0, colon))));
      for (auto step : split(text.substr(colon + 1), ';')) recipe.steps.push_back(trimmed(step));
      open = true;
    } else {
      std::size_t equals = text.find('=');
      if (equals == text.npos) throw RecipeError(line, "is neither \"Sheet: steps\" nor \"name = formula\"");
      try {
        // Computed right away, so a shared formula can use only the names above it.
        shared[std::string(trimmed(text.substr(0, equals)))] = Compute(text.substr(equals + 1), shared);
      } catch (const std::runtime_error& error) {
        throw RecipeError(line, error.what());
      }
    }
  }
  for (const Recipe& recipe : all) {
    // A copy for each recipe keeps its names from reaching the next one. Recipes for the same
    // sheet add to the same list.
    Names names = shared;
    try {
      make(recipe, 0, names, made[recipe.sheet]);
    } catch (const RecipeError&) {
      // RecipeError is a runtime_error too and must be caught first, or the line of a row would
      // give way to that of its recipe.
      throw;
    } catch (const std::runtime_error& error) {
      throw RecipeError(recipe.line, error.what());
    }
  }
  return made;
}

}  // namespace sheetpack
