/*
 * Does the arithmetic behind rectangles, colours and flat transforms, and turns setting text into
 * values. A transform is a 2x2 matrix with an offset: of builds one, the product nests an inner
 * one in an outer one, and back undoes one for a single point. The readSetting overloads check or
 * parse the text before they assign, so a refused text leaves the caller's value alone. Nothing
 * here keeps state between calls.
 */
#include "engine/frame/Geometry.h"

#include <algorithm>
#include <charconv>
#include <span>

namespace engine {

// The clamp to 0 turns a gap into an empty result: {0,0,2,2} cut with {5,0,1,1} gives {5,0,0,1}.
Rect Rect::cut(const Rect& o) const {
  float left = std::max(x, o.x), bottom = std::max(y, o.y);
  return {left, bottom, std::max(0.f, std::min(right(), o.right()) - left),
          std::max(0.f, std::min(top(), o.top()) - bottom)};
}

// With both empty the answer is o as it stands, position included.
Rect Rect::joined(const Rect& o) const {
  if (empty()) return o;
  if (o.empty()) return *this;
  float left = std::min(x, o.x), bottom = std::min(y, o.y);
  return {left, bottom, std::max(right(), o.right()) - left, std::max(top(), o.top()) - bottom};
}

Color Color::mix(Color p, Color q, float t) {
  return {p.r + (q.r - p.r) * t, p.g + (q.g - p.g) * t, p.b + (q.b - p.b) * t, p.a + (q.a - p.a) * t};
}

std::optional<Color> Color::parse(std::string_view text) {
  if (text.starts_with('#')) text.remove_prefix(1);
  // Up to four characters mean one digit a part, more mean two: "F80" and "FF8800" both give 3
  // parts. Five or seven characters leave a remainder and are refused; an empty text has 0 parts.
  size_t digits = text.size() <= 4 ? 1 : 2, parts = text.size() / digits;
  if (text.size() % digits || parts < 3 || parts > 4) return {};
  float value[4] = {0, 0, 0, 1};
  for (size_t i = 0; i < parts; i++) {
    unsigned number = 0;
    const char *from = text.data() + i * digits, *to = from + digits;
    // from_chars stops at the first character that is no hex digit, so stopping early means the
    // text does not fit.
    if (std::from_chars(from, to, number, 16).ptr != to) return {};
    // Dividing a single digit by 15 equals doubling it: 8/15 is the same as 0x88/255.
    value[i] = float(number) / (digits == 1 ? 15.f : 255.f);
  }
  return Color{value[0], value[1], value[2], value[3]};
}

Transform Transform::of(Vec3 p, float degrees, Vec3 s) {
  if (degrees == 0) return {s.x, 0, 0, s.y, p.x, p.y, p.z};
  float angle = degrees * 3.14159265f / 180, cosine = std::cos(angle), sine = std::sin(angle);
  // At 90 degrees with scale (2, 1) this is about {0, -1, 2, 0}: the point (1, 0) is first
  // stretched to (2, 0), then turned to (0, 2).
  return {cosine * s.x, -sine * s.y, sine * s.x, cosine * s.y, p.x, p.y, p.z};
}

// The result takes a point through i first and through this one afterwards, so i's offset is
// turned and scaled here too. The order of the operands matters.
Transform Transform::operator*(const Transform& i) const {
  return {a * i.a + b * i.c,
          a * i.b + b * i.d,
          c * i.a + d * i.c,
          c * i.b + d * i.d,
          a * i.x + b * i.y + x,
          c * i.x + d * i.y + y,
          z + i.z};
}

// Takes the offset off, then applies the inverse matrix. With a = 2, d = 4, x = 10 and the rest 0,
// the point (14, 8) becomes (4, 8) and then (2, 2).
Vec2 Transform::back(Vec2 p) const {
  float det = a * d - b * c;
  if (det == 0) return {};
  float px = p.x - x, py = p.y - y;
  return {(d * px - b * py) / det, (a * py - c * px) / det};
}

namespace {

/// Reads up to values.size() numbers between spaces or commas; answers how many, or -1 for anything else.
int readNumbers(std::string_view text, std::span<float> values) {
  int count = 0;
  const char *at = text.data(), *end = at + text.size();
  for (;;) {
    while (at < end && (*at == ' ' || *at == ',')) at++;
    if (at == end) return count;
    // Something is left although the array is full: "1 2 3" is no Vec2.
    if (count == int(values.size())) return -1;
    auto [next, error] = std::from_chars(at, end, values[count]);
    // from_chars also reads "inf" and "nan", which must not get into positions.
    if (error != std::errc() || !std::isfinite(values[count])) return -1;
    count++;
    at = next;
  }
}

template <class T>
bool readWhole(std::string_view text, T& value) {
  T read{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
  // The whole text must be used up: "12px" is refused, and so is " 12", since from_chars skips no
  // blanks.
  if (error != std::errc() || end != text.data() + text.size()) return false;
  value = read;
  return true;
}

}  // namespace

bool readSetting(std::string_view text, bool& value) {
  if (text != "true" && text != "false") return false;
  value = text == "true";
  return true;
}
bool readSetting(std::string_view text, int& value) { return readWhole(text, value); }
bool readSetting(std::string_view text, float& value) { return readWhole(text, value); }
bool readSetting(std::string_view text, double& value) { return readWhole(text, value); }
bool readSetting(std::string_view text, std::string& value) {
  value = text;
  return true;
}
bool readSetting(std::string_view text, Vec2& value) {
  float n[2];
  if (readNumbers(text, n) != 2) return false;
  value = {n[0], n[1]};
  return true;
}
bool readSetting(std::string_view text, Vec3& value) {
  // Zeroed because the third number may be missing: "12 30" leaves z at 0.
  float n[3] = {};
  if (readNumbers(text, n) < 2) return false;
  value = {n[0], n[1], n[2]};
  return true;
}
bool readSetting(std::string_view text, Rect& value) {
  float n[4];
  if (readNumbers(text, n) != 4) return false;
  value = {n[0], n[1], n[2], n[3]};
  return true;
}
bool readSetting(std::string_view text, Color& value) {
  auto color = Color::parse(text);
  if (color) value = *color;
  return color.has_value();
}

}  // namespace engine
