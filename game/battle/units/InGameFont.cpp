/*
 * Shows numbers that float above whoever was hit. CreateFloatingValue loads a font or takes over a
 * showing one, and DisplayValue builds it from one sprite per letter, picks a seat and plays the
 * clip. When the clip reaches its Exit mark, ReleaseFont takes the number off the list and gives
 * its letters and node back. The list, in order of creation, and the index of the next one to take
 * over are shared by all numbers.
 */
#include "game/battle/units/InGameFont.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/templates/Templates.h"
#include "game/battle/view/BattleInterface.h"
#include "game/core/Game.h"
#include "game/core/Resource.h"

REGISTER_COMPONENT(InGameFont);

namespace {

constexpr std::size_t most = 10;
constexpr Vec3 aboveHead{0, 3, 0};
/// Numbers stand side by side: who is hit now and then has his above his head, a boss among ten heroes a cloud of them
/// in which none covers another. In widths and heights of the number, the nearest ones first.
constexpr Vec2 seats[] = {{0, 0},     {-0.5f, 1}, {0.5f, 1}, {-1, 0}, {1, 0},  {0, 2},
                          {-1.5f, 1}, {1.5f, 1},  {-1, 2},   {1, 2},  {-2, 0}, {2, 0}};
constexpr float letterWidth = 26, gap = 14, line = 42;
/// Above its seat, as Floating.animator.xml has it: an ordinary one rises slowly, a critical one is larger and hangs.
constexpr float lands = 18, rises = 46, hangs = 60, larger = 1.2f;
std::vector<Ref<InGameFont>> floatingList;
std::size_t FloatingIndexCount = 0;
FORGET([] {
  floatingList.clear();
  FloatingIndexCount = 0;
});

}  // namespace

void InGameFont::CreateFloatingValue(const std::string& value, const std::string& color, Vec3 pos, bool bCritical,
                                     float fontScale) {
  // Numbers destroyed elsewhere leave empty references, which would otherwise count towards the
  // limit.
  std::erase_if(floatingList, [](auto& one) { return !one; });
  InGameFont* font = nullptr;
  if (floatingList.size() < most) {
    Node* made = Resource::LoadResource("Effects/Common/eff_floating_value", ResourceState::PoolObject,
                                        &BattleInterface::Parent());
    font = made ? made->get<InGameFont>() : nullptr;
    if (!font) return;
    floatingList.emplace_back(font);
  } else {
    // Once the list is full the index goes through places 0 to 9 and starts again at 0.
    if (FloatingIndexCount >= floatingList.size()) FloatingIndexCount = 0;
    font = floatingList[FloatingIndexCount++].get();
  }
  font->DisplayValue(value, color, pos, bCritical, fontScale);
}

void InGameFont::created() {
  for (auto& mark : animator->marks())
    if (mark.name == "Exit") mark.entered = [this](const std::string&) { ReleaseFont(); };
}

void InGameFont::DisplayValue(const std::string& value, const std::string& color, Vec3 pos, bool bCritical,
                              float fontScale) {
  // A number that is taken over still holds its former letters.
  ClearFontResource();
  BattleInterface::Place(node(), pos + aboveHead);
  node().setScale({fontScale, fontScale, 1});
  isCritical = bCritical;
  // Three letters make 26 * 3 + 14 = 92 by 42, so half is 46 by 21; a critical one has 55.2 by
  // 25.2.
  half = Vec2{letterWidth * float(value.size()) + gap, line} * ((bCritical ? larger : 1) / 2);
  // freeSeat measures with the place, scale, isCritical and half set above, so it must come after
  // them.
  row->node().setPosition(freeSeat());
  Color tint = Color::parse(color).value_or(Color::white());
  for (char letter : value) {
    Node* made = Resource::LoadResource("Effects/Common/eff_floating_Resource", ResourceState::PoolObject,
                                        &tableResource->node());
    auto* glyph = made ? made->get<Sprite>() : nullptr;
    // A letter without a sprite is left out and the others still show.
    if (!glyph) continue;
    letter = letter >= 'A' && letter <= 'Z' ? char(letter - 'A' + 'a') : letter;
    glyph->setPicture("Atlas/Damage", letter == '.' ? "Dot" : letter == '!' ? "Bang" : std::string(1, letter));
    glyph->setColor(tint);
    glyph->snap();
    SpriteList.emplace_back(glyph);
  }
  tableResource->reposition();
  animator->play(bCritical ? "ani.damagefont_critical" : "ani.damagefont_nor", true);
}

Vec3 InGameFont::lettersAt(Vec3 seat, float height) const {
  // A number that has just begun counts as already at its landing or hanging height: an ordinary
  // one at 5 is taken to be at 18, one at 25 stays at 25.
  return node().position() + (seat + Vec3{0, std::max(height, isCritical ? hangs : lands), 0}) * node().scale().x;
}

/// How much of it another one covers while both show. Ordinary ones rise past those that hang.
float InGameFont::coveredBy(const InGameFont& other, Vec3 seat) const {
  float size = node().scale().x, its = other.node().scale().x;
  Vec3 way =
      other.lettersAt(other.row->node().position(), other.tableResource->node().position().y) - lettersAt(seat, 0);
  // If only one of the two hangs, the other's rise turns the distance into a range. At scale 1, an
  // ordinary number with a hanging one 30 above it has the range -16 to 30.
  float lowest = way.y - (!isCritical && other.isCritical ? rises * size : 0);
  float highest = way.y + (isCritical && !other.isCritical ? rises * its : 0);
  float wide = half.x * size + other.half.x * its - std::abs(way.x);
  // The maximum is how far that range stays from zero, and 0 if it spans it. Two ordinary numbers
  // 30 apart, each 21 in half height, overlap by 42 - 30 = 12.
  float high = half.y * size + other.half.y * its - std::max({lowest, -highest, 0.f});
  return wide > 0 && high > 0 ? wide * high : 0;
}

Vec3 InGameFont::freeSeat() const {
  Vec3 best;
  float least = std::numeric_limits<float>::max();
  for (Vec2 place : seats) {
    // Seats count in whole sizes: {-0.5, 1} with a half of 46 by 21 lies at -46, 42.
    Vec3 seat{place.x * half.x * 2, place.y * half.y * 2, 0};
    float covered = 0;
    for (auto& one : floatingList)
      if (one && one.get() != this) covered += coveredBy(*one, seat);
    // On a tie the earlier seat stays, which is the nearer one.
    if (covered >= least) continue;
    best = seat;
    least = covered;
    if (covered == 0) break;
  }
  return best;
}

void InGameFont::ClearFontResource() {
  for (auto& glyph : SpriteList)
    if (glyph) Resource::Release(&glyph->node());
  SpriteList.clear();
}

void InGameFont::ReleaseFont() {
  auto place = std::find(floatingList.begin(), floatingList.end(), this);
  // Not listed means already released, so a second call does nothing.
  if (place == floatingList.end()) return;
  // With the index at 3, removing place 1 moves the next in turn from 3 to 2, and the index
  // follows.
  if (FloatingIndexCount > std::size_t(place - floatingList.begin()))
    FloatingIndexCount--;  // the others keep their turn
  floatingList.erase(place);
  ClearFontResource();
  if (!Resource::Release(&node())) node().destroy();
}

void InGameFont::AllReleaseFont() {
  // Goes through a copy, because ReleaseFont erases from the list itself.
  for (auto& font : std::vector(floatingList))
    if (font) font->ReleaseFont();
  floatingList.clear();
}
