#pragma once
#include <functional>
#include <string_view>

namespace engine {

struct Element;

/// Readers of data files call it with the place and what is wrong there, and go on.
using Problem = std::function<void(const Element& where, std::string_view what)>;

}  // namespace engine
