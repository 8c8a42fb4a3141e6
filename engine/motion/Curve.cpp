/*
 * Reads curves, ranges and single keys from the text of settings, and bends time by a curve.
 * readKeys in the header calls nextKey until the list is used up; nextKey cuts off one key and
 * asks readSetting whether its last word is a curve. Later, Keys::at calls bent between two keys.
 */
#include "engine/motion/Curve.h"

#include <charconv>
#include <iterator>

namespace engine {
namespace {

// In the order of the enum: the index found here is cast to a Curve.
constexpr const char* names[] = {"linear", "smooth", "in", "out", "back", "bounce", "step"};

std::string_view trimmed(std::string_view text) {
  size_t first = text.find_first_not_of(" \n\t");
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(" \n\t") - first + 1);
}

// Four parabolas. As n is d squared, they meet at 1 without a jump: the first gives 7.5625 /
// 7.5625 at 1 / d.
float bounced(float t) {
  constexpr float n = 7.5625f, d = 2.75f;
  if (t < 1 / d) return n * t * t;
  if (t < 2 / d) {
    t -= 1.5f / d;
    return n * t * t + 0.75f;
  }
  if (t < 2.5f / d) {
    t -= 2.25f / d;
    return n * t * t + 0.9375f;
  }
  return t -= 2.625f / d, n * t * t + 0.984375f;
}

}  // namespace

bool readSetting(std::string_view text, Curve& curve) {
  for (size_t i = 0; i < std::size(names); i++)
    if (text == names[i]) {
      curve = Curve(i);
      return true;
    }
  return false;
}

float bent(Curve curve, float t) {
  switch (curve) {
    case Curve::linear:
      return t;
    case Curve::smooth:
      return t * t * (3 - 2 * t);
    case Curve::in:
      return t * t;
    case Curve::out:
      return t * (2 - t);
    case Curve::back:
      return 1 + (t - 1) * (t - 1) * (2.70158f * (t - 1) + 1.70158f);
    case Curve::bounce:
      return bounced(t);
    case Curve::step:
      return t < 1 ? 0.f : 1.f;
  }
  return t;
}

bool readSetting(std::string_view text, Range& range) {
  Vec2 both;
  float one;
  if (readSetting(text, one))
    range = one;
  else if (readSetting(text, both) && both.x <= both.y)
    range = {both.x, both.y};
  else
    return false;
  return true;
}

bool detail::nextKey(std::string_view& list, float& time, std::string_view& value, Curve& curve) {
  size_t comma = list.find(',');
  std::string_view key = trimmed(list.substr(0, comma));
  list = comma == list.npos ? std::string_view() : list.substr(comma + 1);
  auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), time);
  if (error != std::errc() || !(time >= 0)) return false;
  value = trimmed(key.substr(size_t(end - key.data())));
  size_t space = value.rfind(' ');
  // In "0.4 1 back" the last word is cut off as the curve; in "0 0 60" it is none, stays in the
  // value and leaves `curve` as the caller set it.
  if (space != value.npos && readSetting(value.substr(space + 1), curve)) value = trimmed(value.substr(0, space));
  return true;
}

}  // namespace engine
