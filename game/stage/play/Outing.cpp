#include "game/stage/play/Outing.h"

#include <algorithm>
#include <cctype>

std::vector<Outing>& Outing::All() {
  static std::vector<Outing> all;
  return all;
}

const Outing* Outing::To(std::string_view mode) {
  auto found = std::ranges::find(All(), mode, &Outing::mode);
  return found == All().end() ? nullptr : &*found;
}

bool Outing::Register(std::string_view mode, Go go) {
  std::string name(mode);
  std::ranges::transform(name, name.begin(), [](unsigned char c) { return char(std::tolower(c)); });
  All().push_back({std::move(name), go});
  return true;
}
