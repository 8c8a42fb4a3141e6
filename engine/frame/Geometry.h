#pragma once
// Points, rectangles, colours and the flat transform that everything visible shares. y grows upwards.
#include <cmath>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

struct Vec2 {
  float x = 0, y = 0;
  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, float k) { return {a.x * k, a.y * k}; }
  bool operator==(const Vec2&) const = default;
  float length() const { return std::hypot(x, y); }
};

/// z only sorts: what has the farther (greater) z is drawn first.
struct Vec3 {
  float x = 0, y = 0, z = 0;
  friend Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vec3 operator*(Vec3 a, float k) { return {a.x * k, a.y * k, a.z * k}; }
  bool operator==(const Vec3&) const = default;
  Vec2 flat() const { return {x, y}; }
  float length() const { return std::sqrt(x * x + y * y + z * z); }
};

/// Left, bottom, width, height.
struct Rect {
  float x = 0, y = 0, w = 0, h = 0;
  bool operator==(const Rect&) const = default;
  float right() const { return x + w; }
  float top() const { return y + h; }
  Vec2 centre() const { return {x + w / 2, y + h / 2}; }
  bool contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x <= x + w && p.y <= y + h; }
  bool empty() const { return w <= 0 || h <= 0; }
  static Rect around(Vec2 centre, Vec2 size) { return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y}; }
  Rect cut(const Rect& other) const;     ///< the common part; empty when there is none
  Rect joined(const Rect& other) const;  ///< the smallest rectangle around both; an empty one does not count
};

/// Red, green, blue, alpha from 0 to 1, not premultiplied.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  bool operator==(const Color&) const = default;
  friend Color operator*(Color p, Color q) { return {p.r * q.r, p.g * q.g, p.b * q.b, p.a * q.a}; }
  Color withAlpha(float alpha) const { return {r, g, b, alpha}; }
  static constexpr Color white() { return {1, 1, 1, 1}; }
  static constexpr Color black() { return {0, 0, 0, 1}; }
  static constexpr Color clear() { return {1, 1, 1, 0}; }
  static Color mix(Color p, Color q, float t);
  /// "#RGB", "#RGBA", "#RRGGBB" or "#RRGGBBAA", with or without the sign; none for anything else.
  static std::optional<Color> parse(std::string_view text);
};

/// x' = a x + b y + x0, y' = c x + d y + y0; z is carried along beside it.
struct Transform {
  float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0, z = 0;
  static Transform of(Vec3 position, float degrees, Vec3 scale);
  Transform operator*(const Transform& inner) const;
  Vec2 operator*(Vec2 p) const { return {a * p.x + b * p.y + x, c * p.x + d * p.y + y}; }
  Vec3 position() const { return {x, y, z}; }
  /// The point that lands on p. A flattened transform (scale 0) has none: its own origin is answered.
  Vec2 back(Vec2 p) const;
  Vec2 scale() const { return {std::hypot(a, c), std::hypot(b, d)}; }
  bool operator==(const Transform&) const = default;
};

/// Values that template files state as text. Each answers false and leaves the value when the text does not fit.
/// A class adds its own kinds (an enumeration, say) as a readSetting beside the type.
bool readSetting(std::string_view text, bool& value);
bool readSetting(std::string_view text, int& value);
bool readSetting(std::string_view text, float& value);
bool readSetting(std::string_view text, double& value);
bool readSetting(std::string_view text, std::string& value);
bool readSetting(std::string_view text, Vec2& value);   ///< "12 30"
bool readSetting(std::string_view text, Vec3& value);   ///< "12 30" or "12 30 5"
bool readSetting(std::string_view text, Rect& value);   ///< "x y w h"
bool readSetting(std::string_view text, Color& value);  ///< "#RRGGBB[AA]"

}  // namespace engine
