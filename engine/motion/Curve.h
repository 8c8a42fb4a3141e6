#pragma once
// How a value gets from one key to the next, and values given by such keys: "0 0, 0.4 1 back, 1.2 0" is 0 at first,
// arrives at 1 after 0.4 seconds, a little too far before that, and is 0 again after 1.2.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/frame/Geometry.h"

namespace engine {

enum class Curve : std::uint8_t {
  linear,
  smooth,  ///< gathers speed and loses it again
  in,      ///< gathers speed
  out,     ///< loses speed
  back,    ///< arrives a little too far and comes back
  bounce,  ///< arrives like a dropped ball
  step,    ///< stays, then jumps
};
bool readSetting(std::string_view text, Curve& curve);
/// The part of the way after the part `t` of the time, both from 0 to 1.
float bent(Curve curve, float t);

/// From one number to another, for settings that are drawn anew each time. "3" is 3 to 3.
struct Range {
  float from = 0, to = 0;
  Range(float value = 0) : from(value), to(value) {}
  Range(float from_, float to_) : from(from_), to(to_) {}
  bool operator==(const Range&) const = default;
};
bool readSetting(std::string_view text, Range& range);

inline float mixed(float a, float b, float t) { return a + (b - a) * t; }
inline Vec2 mixed(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
inline Vec3 mixed(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }
inline Color mixed(Color a, Color b, float t) { return Color::mix(a, b, t); }
template <class T>
const T& mixed(const T& a, const T&, float) {  // what cannot be between two values stays until the next key
  return a;
}

/// A value over time. Before its first key it has that key's value, after its last the last one's.
template <class T>
struct Keys {
  struct Key {
    float time;
    T value;
    Curve curve;  ///< how it arrives
  };
  std::vector<Key> keys;

  bool empty() const { return keys.empty(); }
  float length() const { return keys.empty() ? 0 : keys.back().time; }
  T at(float time) const {
    size_t next = 0;
    while (next < keys.size() && keys[next].time <= time) next++;
    if (next == 0) return keys.empty() ? T() : keys.front().value;
    const Key& last = keys[next - 1];
    if (next == keys.size()) return last.value;
    const Key& coming = keys[next];
    return mixed(last.value, coming.value, bent(coming.curve, (time - last.time) / (coming.time - last.time)));
  }
};

namespace detail {
/// Cuts "TIME VALUE [CURVE]" off the front of the list; false at its end or when it is none.
bool nextKey(std::string_view& list, float& time, std::string_view& value, Curve& curve);
}  // namespace detail

template <class T>
bool readKeys(std::string_view text, Keys<T>& keys, Curve usual) {
  Keys<T> read;
  while (text.find_first_not_of(' ') != text.npos) {
    typename Keys<T>::Key key{0, T(), usual};
    std::string_view value;
    if (!detail::nextKey(text, key.time, value, key.curve) || !readSetting(value, key.value)) return false;
    if (!read.keys.empty() && key.time < read.keys.back().time) return false;
    read.keys.push_back(std::move(key));
  }
  if (read.empty()) return false;
  keys = std::move(read);
  return true;
}
template <class T>
bool readSetting(std::string_view text, Keys<T>& keys) {
  return readKeys(text, keys, Curve::linear);
}

}  // namespace engine
