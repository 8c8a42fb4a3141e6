/*
 * Moves and draws swarms of short-lived pictures, and bands that follow a moving node. Both kinds
 * join a list of active ones in the world while they are shown. For particles, play arms a system
 * and those below it; advance then ages and moves the living, lets make add what has become due,
 * and runs the handlers last; draw turns the rest into two triangles each. A trail instead notes
 * where its node has been and when, and draws a band through these points.
 */
#include "engine/motion/Particles.h"

#include <numbers>

#include "engine/motion/Clipping.h"

namespace engine {

REGISTER_ELEMENT(Particles, "particles");
REGISTER_ELEMENT(Trail, "trail");

namespace {

constexpr size_t most = 2000;  // per system: a slip in a file must not stop the game
constexpr float degree = std::numbers::pi_v<float> / 180;

Vec2 towards(float degrees) { return {std::cos(degrees * degree), std::sin(degrees * degree)}; }

}  // namespace

bool readSetting(std::string_view text, Floor& floor) {
  float height;
  if (!readSetting(text, height)) return false;
  floor.height = height;
  return true;
}

template <class F>
void Particles::each(F call) const {
  node().walk([&](Node& below) {
    if (!below.active()) return false;
    for (auto& component : below.components())
      if (auto one = component ? dynamic_cast<Particles*>(component.held()) : nullptr) call(*one);
    return false;
  });
}

void Particles::shown() {
  Drawable::shown();
  shownPicture_ = picture.empty() ? nullptr : &world().part<Pictures>().get(picture);
  world().part<Active<Particles>>().join(*this);
  // Another system's play may have started it already, and a second one would begin its delay
  // anew.
  if (playsWhenShown && !making_) play();
}
// Ends it silently: with told_ set, onStopped does not run for what was cut short.
void Particles::hidden() {
  Drawable::hidden();
  world().part<Active<Particles>>().leave(*this);
  all_.clear();
  making_ = false;
  told_ = true;
}

void Particles::check(std::vector<std::string>& problems) {
  if (!picture.empty() && !world().part<Pictures>().has(picture)) problems.push_back("there is no picture " + picture);
}

// A delay is counted as time below zero, and make adds nothing before elapsed_ reaches 0.
// Particles still alive from before stay.
void Particles::play() {
  each([](Particles& one) {
    one.making_ = one.fresh_ = one.bursts_ = true;
    one.told_ = false;
    one.elapsed_ = -one.delay;
    one.due_ = 0;
  });
}
void Particles::stop() {
  each([](Particles& one) { one.making_ = false; });
}
void Particles::clear() {
  each([](Particles& one) {
    one.making_ = false;
    one.all_.clear();
  });
}
bool Particles::alive() const {
  bool any = false;
  each([&](Particles& one) { any = any || one.making_ || !one.all_.empty(); });
  return any;
}

void Particles::advance() {
  if (!making_ && told_ && all_.empty()) return;
  float seconds = time().delta;
  landings_ = 0;
  size_t kept = 0;
  for (auto& one : all_)
    if (move(one, seconds)) {
      if (&all_[kept] != &one) all_[kept] = one;
      kept++;
    }
  all_.resize(kept);
  if (making_) make(std::exchange(fresh_, false) ? 0 : seconds);  // the frame that starts it is often a long one
  // A handler may destroy this system, so members are touched again only while self holds, and the
  // count is copied into i. Handlers may also play or clear, so all_ must be settled before they
  // run.
  Ref<Particles> self(*this);
  for (int i = landings_; i > 0 && self; i--) onLanded.run("a particle that landed");
  if (self && !told_ && !making_ && all_.empty() && !alive()) {  // the cheap questions first: alive looks at the tree
    // Set before the handler runs, as that may call play and so ask for another end.
    told_ = true;
    onStopped.run("the end of particles");
  }
}

// Goes through as many rounds as the frame touches. `passed` is the part of the frame since the
// round or the delay's end, `beyond` what lies past the round's own end. With a loop of length 1,
// rate 10 and a frame of 0.1 that takes elapsed_ to 1.05, the first round adds 0.5 to due_, the
// next another 0.5, and one particle appears.
void Particles::make(float seconds) {
  elapsed_ += seconds;
  for (float passed = std::min(seconds, elapsed_); elapsed_ >= 0;) {
    float beyond = std::max(elapsed_ - length, 0.f);
    if (std::exchange(bursts_, false))
      for (int i = 0; i < burst; i++) add(elapsed_, i, burst);
    due_ += std::max(passed - beyond, 0.f) * rate;
    // At rate 60, a due_ of 3 makes particles that are 2/60, 1/60 and 0 seconds old, so a long
    // frame leaves no clump. 0.999 forgives rounding.
    for (; due_ >= 0.999f; due_--) add(beyond + std::max(due_ - 1, 0.f) / rate, 0, 1);
    if (elapsed_ < length) return;
    // Without a length, elapsed_ would never fall and the rounds would never end.
    making_ = loop && length > 0;
    if (!making_) return;
    elapsed_ -= length;
    passed = elapsed_;
    bursts_ = true;
  }
}

/// The directions of a burst are spread evenly: a few drawn ones would flock together.
void Particles::add(float age, int which, int of) {
  if (all_.size() >= most) return;
  Random& random = world().random().looks;
  auto draw = [&](const Range& range) {
    return range.from < range.to ? random.range(range.from, range.to) : range.from;
  };
  Particle one{};
  float way = (float(which) + random.range(0.f, 1.f)) / float(of);
  Vec2 side = towards(way * 360);
  // The root spreads them evenly over the area; without it they would crowd in the middle.
  float out = edge ? 1 : std::sqrt(random.range(0.f, 1.f));
  one.at = {side.x * out * area.x / 2, side.y * out * area.y / 2};
  one.speed = (outward ? side : towards(mixed(angle.from, angle.to, way))) * draw(speed);
  one.life = draw(life);
  one.size = draw(size);
  one.turn = draw(turn);
  one.spin = draw(spin);
  if (inWorld) {
    const Transform& place = node().transform();
    // A speed is a direction, so the node's own shift is taken out again.
    one.speed = place * one.speed - place * Vec2{};
    one.at = place * one.at;
    one.size *= place.scale().x;
  }
  // Brings it to where it would be by now; one whose life is already over is not added.
  if (move(one, age)) all_.push_back(one);
}

/// False when its life is over.
bool Particles::move(Particle& one, float seconds) {
  one.age += seconds;
  if (one.age >= one.life) return false;
  if (one.landed) return true;
  // Without the bound, strong drag in a long frame would turn the speed around.
  one.speed = (one.speed + gravity * seconds) * std::max(0.f, 1 - drag * seconds);
  one.at = one.at + one.speed * seconds;
  one.turn += one.spin * seconds;
  if (floor.height && one.at.y <= *floor.height && one.speed.y < 0) {
    landings_++;
    one.at.y = *floor.height;
    one.speed = {one.speed.x * bounce, -one.speed.y * bounce};
    one.landed = one.speed.y <= std::abs(gravity.y) * 0.05f;  // it would rise for less than a twentieth of a second
  }
  return true;
}

void Particles::draw(Canvas& canvas) {
  if (all_.empty()) return;
  float high = shownPicture_ && shownPicture_->size.x > 0 ? shownPicture_->size.y / shownPicture_->size.x : 1;
  vertices_.clear();
  for (auto& one : all_) {
    float part = one.age / one.life;
    Color color = colors.empty() ? tint : colors.at(part) * tint;
    float half = one.size / 2 * (grow.empty() ? 1 : grow.at(part));
    float turned = one.turn + (along && !one.landed ? std::atan2(one.speed.y, one.speed.x) / degree : 0);
    Vec2 right = towards(turned) * half, up = Vec2{-right.y, right.x} * high;
    vertices_.push_back({one.at - right - up, {0, 0}, color});
    vertices_.push_back({one.at + right - up, {1, 0}, color});
    vertices_.push_back({one.at + right + up, {1, 1}, color});
    vertices_.push_back({one.at - right + up, {0, 1}, color});
  }
  // The corners of a particle depend only on its index, so the list is kept and extended when
  // needed. With at most 2000 particles the highest index is 7999, which fits 16 bits.
  for (size_t i = corners_.size() / 6; i < all_.size(); i++)
    for (size_t corner : {0, 1, 2, 0, 2, 3}) corners_.push_back(std::uint16_t(i * 4 + corner));
  PixelEffect with = effect;
  if (clipped)
    if (auto window = node().findUp<Clipping>()) with.clip = window->shownRegion();
  canvas.effect(with);
  canvas.triangles(shownPicture_, inWorld ? Transform() : node().transform(), vertices_,
                   std::span(corners_).first(all_.size() * 6));
}

// ---------------------------------------------------------------------------------------------------------------------

void Trail::shown() {
  Drawable::shown();
  // Points from before it was hidden would be joined to the new place by a stripe.
  clear();
  world().part<Active<Trail>>().join(*this);
}
void Trail::hidden() {
  Drawable::hidden();
  world().part<Active<Trail>>().leave(*this);
}

void Trail::advance() {
  double now = time().now;
  std::erase_if(points_, [&](Point& one) { return now - one.made > length; });
  Vec2 at = node().worldPosition().flat();
  // A node at rest adds no points, so its trail runs out from the old end.
  if (points_.empty() || points_.back().at != at) points_.push_back({at, now});
}

void Trail::draw(Canvas& canvas) {
  if (points_.size() < 2) return;
  vertices_.clear();
  corners_.clear();
  double now = time().now;
  float scale = node().transform().scale().x;
  for (size_t i = 0; i < points_.size(); i++) {
    // From the point before to the one after, so the band bends evenly. Where both are the same
    // place, far is 0 and the band has no width.
    Vec2 way = points_[std::min(i + 1, points_.size() - 1)].at - points_[i ? i - 1 : 0].at;
    float far = way.length(), part = length > 0 ? std::clamp(float(now - points_[i].made) / length, 0.f, 1.f) : 1;
    Vec2 side = Vec2{-way.y, way.x} * (far > 0 ? width.at(part) * scale / 2 / far : 0);
    Color color = colors.empty() ? tint : colors.at(part) * tint;
    vertices_.push_back({points_[i].at - side, {part, 0}, color});
    vertices_.push_back({points_[i].at + side, {part, 1}, color});
    if (i + 1 == points_.size()) break;
    for (size_t corner : {0, 1, 3, 0, 3, 2}) corners_.push_back(std::uint16_t(i * 2 + corner));
  }
  canvas.triangles(nullptr, Transform(), vertices_, corners_);
}

}  // namespace engine
