/*
 * Moves a flyer a little each frame, by a cosine aside and a sine upwards, each times a random
 * width and the pace of the unit. Where it strays too far, the sign is forced to point back. Begin
 * must come first if units are to start at different points.
 */
#include "game/battle/march/Hovering.h"

#include <cmath>
#include <numbers>

#include "game/battle/MainBattle.h"
#include "game/battle/units/GameUnit.h"
#include "game/core/MyExtensions.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

namespace {

float random(Hovering::Span of) { return float(MyExtensions::Next(BaseUnit::RandonSeed(), of.least, of.most)); }
constexpr Hovering::Span tempo{0.2f, 2};
constexpr float edge = 0.7f;  // of half the view: from there it turns back
constexpr float hurry = 3;    // and comes back faster

}  // namespace

void Hovering::Begin() {
  // The angle is this times pi, so 0 to 2 covers one whole round.
  rForX = random({0, 2});
  rForY = random({0, 2});
}

void Hovering::Step(GameUnit& unit, float height, float pace, const Width& width) {
  float half = unit.manager->cameraWidth, step = unit.StepSeconds();
  float x = unit.TargetPosition.x - unit.manager->cameraPosition.x, y = unit.TargetPosition.y;
  // With half at 10 it turns back beyond 7, and beyond 9 it is not moved here at all.
  if (std::abs(x) > half - 1) return;
  rForX += step * xAdder;
  rForY += step * yAdder;
  constexpr float pi = std::numbers::pi_v<float>;
  float a = std::cos(rForX * pi) * random(width.aside), b = std::sin(rForY * pi) * random(width.upwards);
  if (x > half * edge) a = -hurry * std::abs(a);
  if (x < -half * edge) a = hurry * std::abs(a);
  float around = Excel::SheetList::Inst->dic_CONST->YPosChaseRandomValue;
  if (y < height - around) b = hurry * std::abs(b);
  if (y > height + around) b = -hurry * std::abs(b);
  // This comes after the push from the edge, so a unit on its way gets no sideways push either.
  if (unit.State() == UNIT_STATE::MOVE) a = 0;
  unit.SetPosition(unit.MainTF().position() + Vec3{a, b, b} * (pace * step));
  if (unit.State() == UNIT_STATE::ATTACK_ING) {
    xAdder = random(tempo);
    yAdder = random(tempo);
  }
}
