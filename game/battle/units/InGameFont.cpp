#include "game/battle/units/InGameFont.h"

#include <algorithm>

#include "engine/templates/Templates.h"
#include "game/battle/view/BattleInterface.h"
#include "game/core/Game.h"
#include "game/core/Resource.h"

REGISTER_COMPONENT(InGameFont);

namespace {

constexpr std::size_t most = 10;
constexpr Vec3 aboveHead{0, 3, 0};
/// Numbers at one place stand side by side: who is hit now and then has his in the middle, a boss among ten heroes a
/// cloud of them in which none covers another.
constexpr Vec3 seats[] = {{0, 0, 0},      {-112, -6, 0}, {112, -12, 0}, {-56, -46, 0}, {58, -42, 0},
                          {-166, -44, 0}, {168, -48, 0}, {-224, -4, 0}, {222, -8, 0},  {0, 40, 0}};
static_assert(std::size(seats) == most);
constexpr float together = 2;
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
  from = pos;
  seat = freeSeat();
  row->node().setPosition(seats[seat]);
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

std::size_t InGameFont::freeSeat() const {
  for (std::size_t free = 0; free < std::size(seats); free++)
    if (std::none_of(floatingList.begin(), floatingList.end(), [&](auto& one) {
          return one && one.get() != this && one->seat == free && (one->from - from).length() < together;
        }))
      return free;
  return 0;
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
