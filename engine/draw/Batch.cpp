/*
 * Gathers shapes and text as points in screen pixels, with corners that index them and pieces that
 * name a texture for a stretch of corners, until a flush hands the three lists on. A frame is
 * started first, then a lens, which sets the view and clears cuts and effects. Shapes and letters
 * choose their texture before they are added, since a change of texture closes the piece. Outlines
 * are made afterwards, from the points gathered since the last mark, so whatever changes the
 * effect or the texture has to finish the outline first.
 */
#include "engine/draw/Batch.h"

namespace engine {
namespace {

// Rounds to the nearest step: 0.5 becomes 127.5 and then 128. Values outside 0 to 1 are held at
// the ends.
std::uint8_t byte(float value) { return std::uint8_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); }
void pack(Color color, std::uint8_t (&to)[4]) {
  to[0] = byte(color.r);
  to[1] = byte(color.g);
  to[2] = byte(color.b);
  to[3] = byte(color.a);
}

/// What the renderer keeps with a text: the letters at the size at which they were drawn last.
struct DrawnText {
  // The size in use, and how many draws in a row had the same scale.
  int pixels = 0, still = 0;
  float scale = 0;
  /// Plain and outlined, for these textures, pixels and outline.
  std::vector<const Textures::Letter*> letters[2];
  // The letters are pointers into one set of textures; this tells whether they still belong to the
  // present one.
  std::uint64_t owner = 0;
  int lettersPixels = 0, outline = 0;

  /// Letters are drawn anew for every size that stands still. While a text grows or shrinks, sizes go in coarse steps,
  /// which many texts share.
  int pixelsFor(float size, float now) {
    int exact = std::clamp(int(std::lround(size * now)), 1, 400);
    still = now == scale ? still + 1 : 0;
    scale = now;
    // The first draw takes the exact size at once, later ones when the scale has stayed the same
    // three times running.
    if (pixels == 0 || still == 3) pixels = exact;
    float ratio = float(exact) / float(pixels);
    // Going from 24 to 30 is a ratio of 1.25, so the size is rounded up to the next third of a
    // doubling, 32. That then serves for 20 to 36, and letters are shrunk more than they are
    // stretched.
    if (still < 3 && (ratio > 1.15f || ratio < 0.6f))
      pixels = int(std::exp2(std::ceil(std::log2(float(exact)) * 3) / 3));
    return pixels;
  }
};

}  // namespace

void Batch::startFrame(Vec2 screen) {
  screen_ = {0, 0, screen.x, screen.y};
  points_.clear();
  corners_.clear();
  pieces_.clear();
  outlineFrom_ = outlineCorners_ = 0;
}

void Batch::start(const Lens& lens) {
  lens_ = lens;
  float scale = lens.pixelsPerUnit();
  Vec2 origin = lens.toPixel({0, 0});
  // Only scale and shift, never a turn; refreshCut relies on that.
  view_ = {scale, 0, 0, scale, origin.x, origin.y, 0};
  clips_.clear();
  // Comes after the lens is stored, because the effect takes its grey from there. It also
  // completes an outline still open from before.
  effect({});
}

void Batch::finish() { effect({}); }

// Pieces follow each other without gaps, so a new one begins where the last ended. The outline has
// to be added first, as it lengthens the list of corners. Without new corners no piece is made.
void Batch::endPiece() {
  addOutline();
  size_t first = pieces_.empty() ? 0 : pieces_.back().first + pieces_.back().count;
  if (corners_.size() > first) pieces_.push_back({texture_, first, corners_.size() - first});
}

void Batch::flush() {
  endPiece();
  if (!corners_.empty()) submit_(points_, corners_, pieces_);
  points_.clear();
  corners_.clear();
  pieces_.clear();
  // These marks are positions in the lists just emptied and would point past their ends.
  outlineFrom_ = outlineCorners_ = 0;
}

void Batch::use(const Image& image) {
  if (image.texture == texture_) return;
  // Must run before the texture changes, since the open piece is stored with the old one. It also
  // closes the outline, so a group never spans two textures.
  endPiece();
  texture_ = image.texture;
}

// --- what cuts and changes -------------------------------------------------------------------------------------------

void Batch::clip(const Transform& place, Rect area) {
  Transform to = view_ * place;
  Rect box{0, 0, 0, 0};
  Vec2 corners[] = {to * Vec2{area.x, area.y}, to * Vec2{area.right(), area.y}, to * Vec2{area.x, area.top()},
                    to * Vec2{area.right(), area.top()}};
  auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
  auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
  // A turned area is cut by the upright box around it: a square of 10 turned by 45 degrees lets
  // through a box of about 14.
  box = {left, bottom, right - left, top - bottom};
  // Each entry is already cut by those below it, so the last one alone says what is visible, and
  // taking it off restores the one before.
  clips_.push_back(clips_.empty() ? box : clips_.back().cut(box));
  refreshCut();
}

void Batch::unclip() {
  if (!clips_.empty()) clips_.pop_back();
  refreshCut();
}

void Batch::refreshCut() {
  // Whether something besides the edge of the screen cuts. Without that, shapes reaching over the
  // edge are kept whole.
  cuts_ = !clips_.empty() || effect_.clip;
  cut_ = clips_.empty() ? screen_ : clips_.back().cut(screen_);
  if (!effect_.clip) return;
  // Two opposite corners are enough, as the view does not turn.
  Vec2 low = view_ * Vec2{effect_.clip->x, effect_.clip->y},
       high = view_ * Vec2{effect_.clip->right(), effect_.clip->top()};
  cut_ = cut_.cut({low.x, low.y, high.x - low.x, high.y - low.y});
}

void Batch::effect(const PixelEffect& effect) {
  // The points gathered so far belong to the old effect, so their outline is made before it is
  // replaced.
  addOutline();
  outlineScale_ = 0;
  effect_ = effect;
  pack(effect.fill, fill_);
  grey_ = effect.grey || lens_.grey;
  refreshCut();
}

/// Copies of the whole shape, shifted all around and in one colour, lie under it. So the line runs around everything
/// that was drawn together, not around each of its pieces.
void Batch::addOutline() {
  // The marks move to the end even when no outline follows, so these points are not taken up by a
  // later effect.
  size_t from = std::exchange(outlineFrom_, points_.size()),
         cornersFrom = std::exchange(outlineCorners_, corners_.size());
  float width = effect_.outlineWidth * outlineScale_;
  if (effect_.outline.a <= 0 || width <= 0 || from >= points_.size()) return;
  outlined_.assign(points_.begin() + from, points_.end());
  outlinedCorners_.assign(corners_.begin() + cornersFrom, corners_.end());
  points_.resize(from);
  corners_.resize(cornersFrom);
  std::uint8_t color[4];
  pack(effect_.outline.withAlpha(1), color);
  int copies = width > 3 ? 16 : 8;
  // The last round is the shape itself, unshifted and in its own colours, so that it lies on top
  // of the 8 or 16 copies.
  for (int i = 0; i <= copies; i++) {
    // Corners count from the start of the whole list, so a copy moves them on by the points put
    // before it: with 4 points in the group, the third copy adds 8.
    auto base = std::uint32_t(points_.size() - from);
    float angle = float(i) * 2 * float(M_PI) / float(copies);
    for (Point point : outlined_) {
      if (i < copies) {
        point.x += std::cos(angle) * width;
        point.y += std::sin(angle) * width;
        // The opacity is multiplied, not replaced, so a half transparent shape gets a fainter
        // outline.
        point.color[3] = std::uint8_t(float(point.color[3]) * effect_.outline.a);
        std::copy(color, color + 4, point.fill);
      }
      points_.push_back(point);
    }
    for (std::uint32_t corner : outlinedCorners_) corners_.push_back(corner + base);
  }
  outlineFrom_ = points_.size();
  outlineCorners_ = corners_.size();
}

// --- shapes ----------------------------------------------------------------------------------------------------------

Batch::Point Batch::point(Vec2 at, const Image& image, Vec2 part, const std::uint8_t (&color)[4]) const {
  // Parts outside 0 to 1 are held at the edge of the image, so that they do not reach its
  // neighbours on the page.
  auto between = [](std::uint16_t from, std::uint16_t to, float t) {
    return std::uint16_t(float(from) + (float(to) - float(from)) * std::clamp(t, 0.f, 1.f) + 0.5f);
  };
  Point made{at.x,
             at.y,
             between(image.left, image.right, part.x),
             between(image.lower, image.upper, part.y),
             std::uint8_t(image.page),
             std::uint8_t(grey_ ? 255 : 0),
             {},
             {},
             {}};
  std::copy(color, color + 4, made.color);
  std::copy(fill_, fill_ + 4, made.fill);
  return made;
}

/// Pixels of the screen for one of the picture: of the largest piece, or of a nine-slice's corners, which do not
/// stretch.
float Batch::density(const Picture& picture, const Transform& toPixels, std::span<const Vertex> vertices,
                     std::span<const std::uint16_t> corners) const {
  const Rect& border = picture.border;
  auto inCorner = [&](Vec2 part) {
    float x = part.x * picture.size.x, y = part.y * picture.size.y;
    return (x <= border.x || x >= picture.size.x - border.w) && (y <= border.y || y >= picture.size.y - border.h);
  };
  bool sliced = border != Rect{} && vertices.size() > 4;
  // Brings areas to screen pixels per pixel of the picture. A picture of 100 by 50 shown at 200 by
  // 100 gives 20000 / 5000 = 4, and the root at the end makes it 2.
  float found = 0,
        space = std::abs(toPixels.a * toPixels.d - toPixels.b * toPixels.c) / (picture.size.x * picture.size.y);
  // At most 32 triangles are looked at, which bounds the work for large meshes.
  for (size_t i = 0; i + 2 < corners.size() && i < 96; i += 3) {
    const Vertex &a = vertices[corners[i]], &b = vertices[corners[i + 1]], &c = vertices[corners[i + 2]];
    auto area = [](Vec2 p, Vec2 q, Vec2 r) { return std::abs((q.x - p.x) * (r.y - p.y) - (r.x - p.x) * (q.y - p.y)); };
    float inPicture = area(a.picture, b.picture, c.picture), shown = area(a.at, b.at, c.at) * space;
    // A triangle with no area, in the picture or on the screen, says nothing and would divide by
    // zero.
    if (inPicture < 1e-6f || shown < 1e-6f) continue;
    if (sliced && !inCorner((a.picture + b.picture + c.picture) * (1 / 3.f))) continue;
    found = std::max(found, shown / inPicture);
    if (sliced) break;
  }
  return found > 0 ? std::sqrt(found) : 1;
}

void Batch::triangles(const Picture* what, const Transform& place, std::span<const Vertex> vertices,
                      std::span<const std::uint16_t> corners) {
  if (vertices.empty() || corners.empty()) return;
  Transform to = view_ * place;
  float scale = what ? density(*what, to, vertices, corners) : 1;
  const Image* found = what ? textures_.picture(*what, scale) : &textures_.white();
  if (!found) return;
  const Image& image = *found;
  use(image);
  // The largest scale in a group sets the width of its outline. This stands after the change of
  // texture, which may still finish the group before with its own scale.
  outlineScale_ = std::max(outlineScale_, scale);

  fresh_.clear();
  Color color = vertices[0].color;
  std::uint8_t packed[4];
  pack(color, packed);
  for (const Vertex& vertex : vertices) {
    // Neighbouring vertices often share a colour, so it is packed again only when it changes.
    if (vertex.color != color) pack(color = vertex.color, packed);
    fresh_.push_back(point(to * vertex.at, image, vertex.picture, packed));
  }
  // What was gathered before is hidden and can be dropped, which has to happen before the new
  // points are added.
  if (coversAll(image, fresh_)) {
    points_.clear();
    corners_.clear();
    pieces_.clear();
    outlineFrom_ = outlineCorners_ = 0;
  }
  add(fresh_, corners);
}

void Batch::text(const TextLayout& what, const Transform& place, Color color) {
  if (what.runs.empty() || color.a <= 0) return;
  if (!what.texture) what.texture = std::make_shared<DrawnText>();
  Transform to = view_ * place;
  float scale = std::sqrt(std::abs(to.a * to.d - to.b * to.c));
  const TextStyle& style = what.style;
  // Less than a pixel high, nothing could be read.
  if (scale * style.size < 1) return;
  auto& drawn = *static_cast<DrawnText*>(what.texture.get());
  int pixels = drawn.pixelsFor(style.size, scale);
  // With a style size of 20 drawn from letters of 40 pixels this is 0.5, so an outline 2 wide
  // becomes 4 pixels. A wanted outline is at least one pixel.
  float unit = style.size / float(pixels);  // of a letter's pixel, in the space of the text
  int outline =
      style.outline.a > 0 && style.outlineWidth > 0 ? std::max(int(std::lround(style.outlineWidth / unit)), 1) : 0;
  // Letters found for another size, outline or set of textures do not fit any more, so both lists
  // are emptied and filled again as they are needed.
  if (drawn.owner != textures_.owner() || drawn.lettersPixels != pixels || drawn.outline != outline) {
    for (auto& list : drawn.letters) list.assign(what.letters.size(), nullptr);
    drawn.owner = textures_.owner();
    drawn.lettersPixels = pixels;
    drawn.outline = outline;
  }
  bool upright = to.b == 0 && to.c == 0;
  outlineScale_ = std::max(outlineScale_, scale);

  // All outlines lie below all letters, and the shadow below both.
  auto pass = [&](Vec2 shift, int width, auto colorOf, std::optional<Color> lower = {}) {
    // Shadow and outline ask for the same width and so share one list of letters.
    auto& letters = drawn.letters[width > 0];
    for (auto& run : what.runs) {
      std::uint8_t packed[4];
      Color upper = colorOf(run);
      pack(upper, packed);
      for (int i = run.first; i < run.first + run.count; i++) {
        // A letter found earlier may no longer be ready, so this is asked at each use.
        if (!letters[i] || !textures_.ready(*letters[i]))
          letters[i] = &textures_.letter(what.letters[i].id, pixels, width);
        const Textures::Letter& letter = *letters[i];
        if (letter.size.x == 0) continue;
        use(letter.image);
        Vec2 pen = to * (Vec2{what.letters[i].x, run.at.y} + shift);
        if (upright) pen = {std::round(pen.x), std::round(pen.y)};  // else letters blur
        Vec2 corner = letter.corner * unit, size = letter.size * unit;
        auto at = [&](float x, float y) {
          // The pen already holds the shift, so only scale and turn are applied to the letter's
          // own box.
          Vec2 local{corner.x + x * size.x, corner.y + y * size.y};
          return Vec2{pen.x + to.a * local.x + to.b * local.y, pen.y + to.c * local.x + to.d * local.y};
        };
        Point points[] = {point(at(0, 0), letter.image, {0, 0}, packed), point(at(1, 0), letter.image, {1, 0}, packed),
                          point(at(1, 1), letter.image, {1, 1}, packed), point(at(0, 1), letter.image, {0, 1}, packed)};
        if (lower && !run.colored) {
          // The colour runs from the baseline to 0.72 of the size. At size 100, a letter from -20
          // to 36 has the lower colour at its foot and an even mix at its head.
          float capital = 0.72f * style.size, foot = std::clamp(corner.y / capital, 0.f, 1.f),
                head = std::clamp((corner.y + size.y) / capital, 0.f, 1.f);
          for (int k = 0; k < 4; k++) pack(Color::mix(*lower, upper, k < 2 ? foot : head), points[k].color);
        }
        static constexpr std::uint16_t order[] = {0, 1, 2, 0, 2, 3};
        add(points, order);
      }
    }
  };
  auto one = [&](Color of) { return [of = of.withAlpha(of.a * color.a)](const TextLayout::Run&) { return of; }; };
  if (style.shadow.a > 0) pass(style.shadowOffset, outline, one(style.shadow));
  if (outline > 0) pass({}, outline, one(style.outline));
  pass(
      {}, 0,
      [&](const TextLayout::Run& run) { return run.colored ? run.color.withAlpha(run.color.a * color.a) : color; },
      style.lower ? std::optional(style.lower->withAlpha(style.lower->a * color.a)) : std::nullopt);
}

/// A picture without holes over the whole screen: nobody sees what was drawn before it.
bool Batch::coversAll(const Image& image, std::span<const Point> points) const {
  if (!image.opaque || points.size() != 4 || cuts_ || effect_ != PixelEffect{}) return false;
  auto [left, right] = std::minmax({points[0].x, points[1].x, points[2].x, points[3].x});
  auto [bottom, top] = std::minmax({points[0].y, points[1].y, points[2].y, points[3].y});
  // Each point must lie on a corner of the box around them, which rules out a turned rectangle,
  // whose box is larger than what it covers.
  auto atCorner = [&](const Point& p) {
    return p.color[3] == 255 && (p.x == left || p.x == right) && (p.y == bottom || p.y == top);
  };
  return left <= 0 && bottom <= 0 && right >= screen_.w && top >= screen_.h && std::ranges::all_of(points, atCorner);
}

void Batch::add(std::span<const Point> points, std::span<const std::uint16_t> corners) {
  float left = 1e9f, right = -1e9f, bottom = 1e9f, top = -1e9f;
  for (auto& point : points) {
    left = std::min(left, point.x), right = std::max(right, point.x);
    bottom = std::min(bottom, point.y), top = std::max(top, point.y);
  }
  // Shapes wholly outside are dropped here; one that merely touches the edge shows nothing either.
  if (cut_.empty() || right <= cut_.x || left >= cut_.right() || top <= cut_.y || bottom >= cut_.top()) return;
  // Only shapes that cross the edge go the slow way, triangle by triangle; those inside keep their
  // shared points.
  if (cuts_ && (left < cut_.x || right > cut_.right() || bottom < cut_.y || top > cut_.top())) {
    for (size_t i = 0; i + 2 < corners.size(); i += 3)
      cutTriangle(points[corners[i]], points[corners[i + 1]], points[corners[i + 2]]);
    return;
  }
  auto base = std::uint32_t(points_.size());
  points_.insert(points_.end(), points.begin(), points.end());
  for (std::uint16_t corner : corners) corners_.push_back(base + corner);
}

void Batch::cutTriangle(const Point& a, const Point& b, const Point& c) {
  // Each of the four sides adds at most one point to a convex shape, so there are never more than
  // 7.
  Point shape[8] = {a, b, c}, next[8];
  int count = 3;
  auto mix = [](const Point& p, const Point& q, float t) {
    // Whole numbers are rounded to the nearest, positions stay as they are. What is not mixed,
    // such as page and fill, comes from the first point.
    auto between = [t](auto from, auto to) {
      return decltype(from)(float(from) + (float(to) - float(from)) * t +
                            (std::is_integral_v<decltype(from)> ? 0.5f : 0.f));
    };
    Point made = p;
    made.x = between(p.x, q.x), made.y = between(p.y, q.y);
    made.u = between(p.u, q.u), made.v = between(p.v, q.v);
    for (int i = 0; i < 4; i++) made.color[i] = between(p.color[i], q.color[i]);
    return made;
  };
  // Against one side after the other; `inside` is how far a point lies on the right side of it.
  auto side = [&](auto inside) {
    int kept = 0;
    for (int i = 0; i < count; i++) {
      const Point &p = shape[i], &q = shape[(i + 1) % count];
      float here = inside(p), there = inside(q);
      if (here >= 0) next[kept++] = p;
      // With 3 inside and 1 outside, the new point lies at 3 / 4 of the way. A point exactly on
      // the edge is kept above and makes no crossing, so it is not doubled.
      if ((here > 0 && there < 0) || (here < 0 && there > 0)) next[kept++] = mix(p, q, here / (here - there));
    }
    std::copy(next, next + kept, shape);
    count = kept;
  };
  side([&](const Point& p) { return p.x - cut_.x; });
  side([&](const Point& p) { return cut_.right() - p.x; });
  side([&](const Point& p) { return p.y - cut_.y; });
  side([&](const Point& p) { return cut_.top() - p.y; });
  auto base = std::uint32_t(points_.size());
  points_.insert(points_.end(), shape, shape + count);
  // What is left is convex, so a fan from its first point fills it: 5 points give 3 triangles, and
  // none give nothing.
  for (int i = 2; i < count; i++)
    corners_.insert(corners_.end(), {base, base + std::uint32_t(i) - 1, base + std::uint32_t(i)});
}

}  // namespace engine
