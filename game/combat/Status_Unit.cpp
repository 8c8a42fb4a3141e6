#include "game/combat/Status_Unit.h"

#include <charconv>
#include <cmath>
#include <map>
#include <unordered_map>

#include "game/core/Game.h"

namespace {

constexpr int Block = 20000;  // one kept power serves all that is further away

std::map<float, std::unordered_map<int, BigIntegerExtend>> preCalculate;
const Game::Forget forget(Status_Unit::ClearPow);

/// A double is exact enough but ends at some 300 digits. Beyond, its parts are multiplied as big numbers.
BigIntegerExtend Power(double base, int step) {
  double power = std::pow(base, step);
  if (std::isfinite(power) || step < 2) return power;
  return Power(base, step / 2) * Power(base, step - step / 2);
}

/// The number that was written in the sheet: as a double, the float 1.05 is a little less and would be cut to 1.0499.
double Written(float value) {
  char text[32];
  double written = value;
  std::from_chars(text, std::to_chars(text, std::end(text), value).ptr, written);
  return written;
}

}  // namespace

BigIntegerExtend Status_Unit::GetPow(float val, int step) {
  auto& powers = preCalculate[val];
  if (auto found = powers.find(step); found != powers.end()) return found->second;
  auto before = powers.find(step - 1);
  return powers[step] = before == powers.end() ? Power(Written(val), step) : before->second * val;
}

BigIntegerExtend Status_Unit::calculateByLevel(const BigIntegerExtend& std, float val, int step) {
  if (step < Block) return std * GetPow(val, step);
  BigIntegerExtend result = std;
  for (int i = 0; i < step / Block; i++) result *= GetPow(val, Block);
  return result * GetPow(val, step % Block);
}

void Status_Unit::ClearPow() { preCalculate.clear(); }
