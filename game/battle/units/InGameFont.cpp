#include "game/battle/units/InGameFont.h"

#include <algorithm>
#include <cmath>

#include "engine/templates/Templates.h"
#include "game/battle/view/BattleInterface.h"
#include "game/core/Game.h"
#include "game/core/Resource.h"

REGISTER_COMPONENT(InGameFont);

namespace {

constexpr std::size_t most = 10;
constexpr Vec3 aboveHead{0, 3, 0};
/// Numbers stand side by side: who is hit now and then has his above his head, a boss among ten heroes a cloud of them
/// in which none covers another. In points of the screen, at the size of the number.
constexpr Vec3 seats[] = {{0, 0, 0},      {-112, -6, 0}, {112, -12, 0}, {-56, -46, 0}, {58, -42, 0},
                          {-166, -44, 0}, {168, -48, 0}, {-224, -4, 0}, {222, -8, 0},  {0, 40, 0}};
constexpr float letter = 29, line = 42;
std::vector<Ref<InGameFont>> floatingList;
std::size_t FloatingIndexCount = 0;
FORGET([] {
  floatingList.clear();
  FloatingIndexCount = 0;
});

}  // namespace

void InGameFont::CreateFloatingValue(const std::string& value, const std::string& color, Vec3 pos, bool bCritical,
                                     float fontScale) {
  std::erase_if(floatingList, [](auto& one) { return !one; });
  InGameFont* font = nullptr;
  if (floatingList.size() < most) {
    Node* made = Resource::LoadResource("Effects/Common/eff_floating_value", ResourceState::PoolObject,
                                        &BattleInterface::Parent());
    font = made ? made->get<InGameFont>() : nullptr;
    if (!font) return;
    floatingList.emplace_back(font);
  } else {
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
  ClearFontResource();
  BattleInterface::Place(node(), pos + aboveHead);
  node().setScale({fontScale, fontScale, 1});
  // They rise to there at once, as Floating.animator.xml has it; a critical one is larger.
  constexpr float usual = 34, critical = 60;
  half = Vec2{letter * float(value.size()), line} * (fontScale * (bCritical ? 1.2f : 1) / 2);
  row->node().setPosition(freeSeat({0, bCritical ? critical : usual, 0}));
  Color tint = Color::parse(color).value_or(Color::white());
  for (char letter : value) {
    Node* made = Resource::LoadResource("Effects/Common/eff_floating_Resource", ResourceState::PoolObject,
                                        &tableResource->node());
    auto* glyph = made ? made->get<Sprite>() : nullptr;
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

Vec3 InGameFont::middle(Vec3 inside) const { return node().position() + inside * node().scale().x; }

Vec3 InGameFont::freeSeat(Vec3 risen) const {
  for (Vec3 seat : seats) {
    Vec3 at = middle(seat + risen);
    if (std::none_of(floatingList.begin(), floatingList.end(), [&](auto& one) {
          if (!one || one.get() == this) return false;
          Vec3 other = one->middle(one->row->node().position() + one->tableResource->node().position());
          return std::abs(other.x - at.x) < one->half.x + half.x && std::abs(other.y - at.y) < one->half.y + half.y;
        }))
      return seat;
  }
  return seats[0];
}

void InGameFont::ClearFontResource() {
  for (auto& glyph : SpriteList)
    if (glyph) Resource::Release(&glyph->node());
  SpriteList.clear();
}

void InGameFont::ReleaseFont() {
  auto place = std::find(floatingList.begin(), floatingList.end(), this);
  if (place == floatingList.end()) return;
  if (FloatingIndexCount > std::size_t(place - floatingList.begin()))
    FloatingIndexCount--;  // the others keep their turn
  floatingList.erase(place);
  ClearFontResource();
  if (!Resource::Release(&node())) node().destroy();
}

void InGameFont::AllReleaseFont() {
  for (auto& font : std::vector(floatingList))
    if (font) font->ReleaseFont();
  floatingList.clear();
}
