#include "tools/sheetpack/Formula.h"

#include <charconv>
#include <cmath>
#include <stdexcept>
#include <vector>

#include <fmt/format.h>

namespace sheetpack {
namespace {

[[noreturn]] void fail(std::string problem) { throw std::runtime_error(std::move(problem)); }

double number(const Result& value) {
  if (auto text = std::get_if<std::string>(&value)) fail("\"" + *text + "\" stands where a number is needed");
  return std::get<double>(value);
}

std::string written(double value) {
  if (!std::isfinite(value)) fail("the result is no finite number");
  return value == std::floor(value) ? fmt::format("{:.0f}", value) : fmt::format("{:.9g}", value);
}

class Reader {
 public:
  Reader(std::string_view text, const Names& names) : text_(text), names_(names) {}

  Result whole() {
    Result value = comparison();
    if (more()) fail("\"" + std::string(text_.substr(at_)) + "\" is not understood");
    return value;
  }

 private:
  bool more() {
    while (at_ < text_.size() && text_[at_] == ' ') at_++;
    return at_ < text_.size();
  }
  bool take(std::string_view sign) {
    if (!more() || !text_.substr(at_).starts_with(sign)) return false;
    at_ += sign.size();
    return true;
  }
  std::string_view word(auto&& belongs) {
    std::size_t from = at_;
    while (at_ < text_.size() && belongs(text_[at_])) at_++;
    return text_.substr(from, at_ - from);
  }

  Result comparison() {
    Result left = sum();
    for (std::string_view sign : {"<=", ">=", "==", "!=", "<", ">"}) {
      if (!take(sign)) continue;
      Result right = sum();
      if (sign == "==") return double(left == right);
      if (sign == "!=") return double(left != right);
      double a = number(left), b = number(right);
      return double(sign == "<=" ? a <= b : sign == ">=" ? a >= b : sign == "<" ? a < b : a > b);
    }
    return left;
  }
  Result sum() {
    Result value = product();
    for (;;) {
      if (take("+"))
        value = number(value) + number(product());
      else if (take("-"))
        value = number(value) - number(product());
      else
        return value;
    }
  }
  Result product() {
    Result value = power();
    for (;;) {
      if (take("*"))
        value = number(value) * number(power());
      else if (take("/"))
        value = number(value) / number(power());
      else
        return value;
    }
  }
  Result power() {
    if (take("-")) return -number(power());
    Result base = single();
    return take("^") ? std::pow(number(base), number(power())) : base;
  }
  Result single() {
    if (take("(")) {
      Result value = comparison();
      if (!take(")")) fail("a ) is missing");
      return value;
    }
    if (take("'")) {
      std::string text(word([](char c) { return c != '\''; }));
      if (!take("'")) fail("a ' is missing");
      return text;
    }
    if (!more()) fail("something is missing at the end");
    if (std::isdigit(static_cast<unsigned char>(text_[at_])) || text_[at_] == '.') {
      double value = 0;
      auto [end, fault] = std::from_chars(text_.data() + at_, text_.data() + text_.size(), value);
      if (fault != std::errc()) fail("a number is not understood");
      at_ = std::size_t(end - text_.data());
      return value;
    }
    auto name = word([](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; });
    if (name.empty()) fail("\"" + std::string(text_.substr(at_)) + "\" is not understood");
    if (take("(")) return function(name);
    auto found = names_.find(name);
    if (found == names_.end()) fail("there is no " + std::string(name));
    return found->second;
  }
  Result function(std::string_view name) {
    std::vector<Result> values;
    do values.push_back(comparison());
    while (take(","));
    if (!take(")")) fail("a ) is missing");
    auto at = [&](std::size_t i) { return number(values[i]); };
    auto is = [&](std::string_view wanted, std::size_t count) { return name == wanted && values.size() == count; };
    if (is("round", 1)) return std::round(at(0));
    if (is("floor", 1)) return std::floor(at(0));
    if (is("mod", 2)) return at(0) - at(1) * std::floor(at(0) / at(1));
    if (is("min", 2)) return std::min(at(0), at(1));
    if (is("max", 2)) return std::max(at(0), at(1));
    if (is("if", 3)) return at(0) != 0 ? values[1] : values[2];
    if (name == "pick") {  // the first value counts the others from 1
      double place = at(0);
      if (place < 1 || place >= double(values.size())) fail(fmt::format("pick has no value {}", place));
      return values[std::size_t(place)];
    }
    fail(fmt::format("there is no function {} of {} values", name, values.size()));
  }

  std::string_view text_;
  const Names& names_;
  std::size_t at_ = 0;
};

}  // namespace

Result Compute(std::string_view formula, const Names& names) { return Reader(formula, names).whole(); }
double ComputeNumber(std::string_view formula, const Names& names) { return number(Compute(formula, names)); }

std::string FillIn(std::string_view cell, const Names& names) {
  std::string filled;
  for (std::size_t open; (open = cell.find("$(")) != cell.npos;) {
    filled += cell.substr(0, open);
    cell.remove_prefix(open + 2);
    std::size_t close = 0;
    for (int depth = 1; close < cell.size(); close++)
      if ((depth += (cell[close] == '(') - (cell[close] == ')')) == 0) break;
    if (close == cell.size()) fail("a ) is missing");
    std::string_view formula = cell.substr(0, close);
    std::size_t colon = formula.find(':'), width = 0;
    if (colon != formula.npos) width = std::size_t(ComputeNumber(formula.substr(colon + 1), names));
    Result value = Compute(formula.substr(0, colon), names);
    std::string text = value.index() ? std::get<std::string>(value) : written(std::get<double>(value));
    if (text.size() < width) text.insert(0, width - text.size(), '0');
    filled += text;
    cell.remove_prefix(close + 1);
  }
  return filled += cell;
}

}  // namespace sheetpack
