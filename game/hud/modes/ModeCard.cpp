#include "game/hud/modes/ModeCard.h"

#include <algorithm>

namespace {

std::vector<ModeCard>& cards() {
  static std::vector<ModeCard> all;
  return all;
}

}  // namespace

const std::vector<ModeCard>& ModeCard::All() { return cards(); }

bool ModeCard::Register(ModeCard card) {
  auto next = std::ranges::upper_bound(cards(), card.place, {}, &ModeCard::place);
  cards().insert(next, std::move(card));
  return true;
}
