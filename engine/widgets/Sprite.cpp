/*
 * Turns a picture into coloured triangles: one rectangle, up to nine pieces when the picture has a
 * border, or a fan for a ring that is not full. Setters that alter the shape or colours end in
 * changed(), which marks the triangles stale, and draw() builds them again only then or when the
 * alpha differs. The picture that was looked up is kept in found_, so whatever changes a name or
 * the atlas must set it back to null.
 */
#include "engine/widgets/Sprite.h"

#include <numbers>

#include "engine/frame/World.h"
#include "engine/widgets/Setting.h"

namespace engine {

REGISTER_ELEMENT(Sprite, "sprite");

bool readSetting(std::string_view text, Fill& fill) {
  return readWord(text, fill,
                  {{"none", Fill::none},
                   {"right", Fill::right},
                   {"left", Fill::left},
                   {"up", Fill::up},
                   {"down", Fill::down},
                   {"ring", Fill::ring}});
}
bool readSetting(std::string_view text, Flip& flip) {
  return readWord(
      text, flip,
      {{"none", Flip::none}, {"horizontal", Flip::horizontal}, {"vertical", Flip::vertical}, {"both", Flip::both}});
}

Sprite::Sprite() {
  // The cast picks one of two overloads; a setting needs the one that takes a single value.
  setting<static_cast<void (Sprite::*)(std::string)>(&Sprite::setPicture)>(*this, "picture");
  setting<&Sprite::setAtlas>(*this, "atlas");
  setting<&Sprite::setFlip>(*this, "flip");
  setting<&Sprite::setFill>(*this, "fill");
  setting<&Sprite::setAmount>(*this, "amount");
  setting<static_cast<void (Sprite::*)(Gradient)>(&Sprite::setGradient)>(*this, "gradient");
  setting<&Sprite::setKeepShape>(*this, "keepShape");
  setting<&Sprite::setGrey>(*this, "grey");
}

void Sprite::setPicture(std::string name) { setPicture(atlas_, std::move(name)); }

// Setting the name keeps the atlas and the other way round, so a file may state them in either
// order.
void Sprite::setPicture(std::string atlas, std::string name) {
  if (atlas == atlas_ && name == name_) return;
  atlas_ = std::move(atlas), name_ = std::move(name);
  found_ = nullptr;
  changed();
}

void Sprite::setState(Color tint, std::string_view picture) {
  // An empty picture name brings back the normal one, through found().
  if (tint == tint_ && picture == stateName_) return;
  tint_ = tint, stateName_ = picture;
  found_ = nullptr;
  changed();
}

const Picture* Sprite::find(std::string_view name) const {
  // The game blanks a sprite with a space.
  if (name.find_first_not_of(' ') == name.npos) return nullptr;
  auto& pictures = node().world().part<Pictures>();
  // A name with a slash is a whole path and leaves atlas_ out of it.
  return name.find('/') == name.npos ? &pictures.get(atlas_, name) : &pictures.get(name);
}

const Picture* Sprite::found() const {
  if (!found_) found_ = find(stateName_.empty() ? name_ : stateName_);
  return found_;
}

Vec2 Sprite::pictureSize() const {
  // Goes by the normal picture, so snap() gives the same size in every state, while naturalSize()
  // follows the state's picture.
  auto picture = find(name_);
  return picture ? picture->size : Vec2{};
}

Vec2 Sprite::naturalSize() const {
  auto picture = found();
  return picture ? picture->size : Vec2{100, 100};
}

void Sprite::check(std::vector<std::string>& problems) { check(name_, problems); }

void Sprite::check(std::string_view name, std::vector<std::string>& problems) const {
  // A blank name gives null here and is no problem; a picture that could not be had comes back
  // marked as missing.
  if (auto picture = find(name); picture && picture->missing)
    problems.push_back("there is no picture " + picture->path);
}

void Sprite::draw(Canvas& canvas, float alpha) {
  const Picture* picture = found();
  if (!picture) return;
  // The alpha is part of the vertex colours, so a new one needs a new build.
  if (stale_ || alpha != builtAlpha_) build(*picture, alpha);
  if (grey_) canvas.effect({.grey = true});
  if (!corners_.empty()) canvas.triangles(picture, node().transform(), vertices_, corners_);
  if (grey_) canvas.effect({});
}

namespace {

struct Part {
  Rect at, picture;
};

/// Cuts the part to the area, its piece of the picture with it.
void cut(Part& part, const Rect& area) {
  Rect seen = part.at.cut(area);
  if (seen.empty()) {
    part.at = {};
    return;
  }
  // What is seen is not empty here, so there is a width and a height to divide by. A part 100 wide
  // that holds 0.5 of the picture, cut to its left 40, keeps 0.2 of it.
  float across = part.picture.w / part.at.w, up = part.picture.h / part.at.h;
  part.picture = {part.picture.x + (seen.x - part.at.x) * across, part.picture.y + (seen.y - part.at.y) * up,
                  seen.w * across, seen.h * up};
  part.at = seen;
}

/// The corners of what a ring gauge leaves of a square from 0 0 to 1 1, clockwise from the top; the centre comes first.
std::vector<Vec2> ringOf(float amount) {
  std::vector<Vec2> points{{0.5f, 0.5f}, {0.5f, 1}};
  constexpr float turn = 2 * std::numbers::pi_v<float>;
  for (auto [share, corner] : {std::pair{0.125f, Vec2{1, 1}}, {0.375f, {1, 0}}, {0.625f, {0, 0}}, {0.875f, {0, 1}}})
    if (amount > share) points.push_back(corner);
  // Stretches the direction until its longer side is 0.5, which puts the point on the edge of the
  // square. An amount of 0.25 points right and ends at 1 0.5, after the corner 1 1 that was passed
  // at 0.125.
  float x = std::sin(amount * turn), y = std::cos(amount * turn), reach = 0.5f / std::max(std::abs(x), std::abs(y));
  points.push_back({0.5f + x * reach, 0.5f + y * reach});
  return points;
}

}  // namespace

void Sprite::build(const Picture& picture, float alpha) {
  stale_ = false;
  builtAlpha_ = alpha;
  vertices_.clear();
  corners_.clear();
  Rect whole = area();
  if (keepShape_ && picture.size.x > 0 && picture.size.y > 0) {
    // The smaller ratio fits both ways: a picture of 200 by 100 in a square of 100 becomes 100 by
    // 50, centred.
    float scale = std::min(whole.w / picture.size.x, whole.h / picture.size.y);
    whole = Rect::around(whole.centre(), picture.size * scale);
  }
  if (whole.empty()) return;
  // `alpha` comes from the panel with the widget's own already in it, so it replaces that of the
  // colour instead of multiplying it a second time.
  Color base = (color() * tint_).withAlpha(alpha * tint_.a);
  bool flipX = flip_ == Flip::horizontal || flip_ == Flip::both, flipY = flip_ == Flip::vertical || flip_ == Flip::both;
  auto add = [&](Vec2 at, Vec2 in) {
    // Only the place is mirrored, not the point in the picture. A fill is mirrored with it and
    // grows from the other side.
    if (flipX) at.x = 2 * whole.centre().x - at.x;
    if (flipY) at.y = 2 * whole.centre().y - at.y;
    // Taken after the flip, so the gradient's top colour stays on top.
    float height = (at.y - whole.y) / whole.h;
    vertices_.push_back({at, in, base * Color::mix(gradient_.bottom, gradient_.top, height)});
    return std::uint16_t(vertices_.size() - 1);
  };

  if (fill_ == Fill::ring && amount_ < 1) {
    if (amount_ <= 0) return;
    auto points = ringOf(amount_);
    for (Vec2 point : points) add({whole.x + point.x * whole.w, whole.y + point.y * whole.h}, point);
    // A fan around the centre: the four points of an amount of 0.25 give the triangles 0 1 2 and 0
    // 2 3.
    for (std::uint16_t i = 1; i + 1 < points.size(); i++) corners_.insert(corners_.end(), {0, i, std::uint16_t(i + 1)});
    return;
  }

  std::vector<Part> parts;
  Rect border = picture.border;  // left, bottom, right, top
  if (border == Rect{} || whole.w <= 0 || whole.h <= 0) {
    parts.push_back({whole, {0, 0, 1, 1}});
  } else {
    // A rectangle smaller than its corners makes them smaller.
    float scale =
        std::min({1.f, whole.w / std::max(border.x + border.w, 1.f), whole.h / std::max(border.y + border.h, 1.f)});
    // Borders of 20 left and right in a width of 30 are scaled by 0.75: the corners take 15 each,
    // and the middle column, left without width, is skipped below.
    float x[] = {whole.x, whole.x + border.x * scale, whole.right() - border.w * scale, whole.right()};
    float y[] = {whole.y, whole.y + border.y * scale, whole.top() - border.h * scale, whole.top()};
    // Not scaled, so a smaller corner still shows its whole piece of the picture.
    float u[] = {0, border.x / picture.size.x, 1 - border.w / picture.size.x, 1};
    float v[] = {0, border.y / picture.size.y, 1 - border.h / picture.size.y, 1};
    for (int row = 0; row < 3; row++)
      for (int column = 0; column < 3; column++)
        parts.push_back({{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]},
                         {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]}});
  }
  Rect seen = whole;
  if (fill_ == Fill::right || fill_ == Fill::left) seen.w *= amount_;
  if (fill_ == Fill::up || fill_ == Fill::down) seen.h *= amount_;
  // These two start at the far edge: 0.3 of a width of 100 shows the right-hand 30.
  if (fill_ == Fill::left) seen.x = whole.right() - seen.w;
  if (fill_ == Fill::down) seen.y = whole.top() - seen.h;
  for (auto& part : parts) {
    if (part.at.empty()) continue;
    // Cutting the finished parts, instead of laying them out in a smaller rectangle, keeps the
    // corners from shrinking with the amount.
    if (seen != whole) cut(part, seen);
    if (part.at.empty()) continue;
    Rect a = part.at, p = part.picture;
    auto first = add({a.x, a.y}, {p.x, p.y});
    add({a.right(), a.y}, {p.right(), p.y});
    add({a.right(), a.top()}, {p.right(), p.top()});
    add({a.x, a.top()}, {p.x, p.top()});
    for (int corner : {0, 1, 2, 0, 2, 3}) corners_.push_back(std::uint16_t(first + corner));
  }
}

}  // namespace engine
