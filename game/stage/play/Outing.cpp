#include "game/stage/play/Outing.h"

std::vector<Outing::Go>& Outing::All() {
  static std::vector<Go> all;
  return all;
}

bool Outing::Register(Go go) {
  All().push_back(go);
  return true;
}
