/*
 * Turns the time of each frame into a progress between 0 and 1, bends it by the curve and hands it
 * to show(), where each kind of tween mixes its two ends and writes the result to a node or to its
 * tinted components. A tween takes part in the frames only while it is enabled. Its progress
 * outlasts a stop or a change of direction, so a motion can turn back from wherever it stands.
 */
#include "engine/motion/Tween.h"

#include "engine/motion/Tinted.h"
#include "engine/templates/Templates.h"

namespace engine {

REGISTER_COMPONENT(TweenPosition);
REGISTER_COMPONENT(TweenScale);
REGISTER_COMPONENT(TweenAlpha);
REGISTER_COMPONENT(TweenColor);

bool readSetting(std::string_view text, Repeat& repeat) {
  if (text == "once")
    repeat = Repeat::once;
  else if (text == "loop")
    repeat = Repeat::loop;
  else if (text == "swing")
    repeat = Repeat::swing;
  else
    return false;
  return true;
}

void Tween::enabled() {
  world().part<Active<Tween>>().join(*this);
  if (playsWhenShown) playFromStart();
}
void Tween::disabled() { world().part<Active<Tween>>().leave(*this); }

Node& Tween::moved() const { return target == "parent" && node().parent() ? *node().parent() : node(); }

void Tween::reset() {
  progress_ = 0;
  forward_ = fresh_ = true;
  waited_ = 0;
  show(bent(curve, 0));
}

// Asking again for the direction it already runs in changes nothing, so the delay does not begin
// anew. A change of direction keeps the progress but waits out the delay again.
void Tween::play(bool forward) {
  if (running_ && forward == forward_) return;
  forward_ = forward;
  running_ = fresh_ = true;
  waited_ = 0;
}

void Tween::advance() {
  if (!running_) return;
  // The frame that starts a motion is often a long one, since it also built what moves: it counts for nothing.
  float passed = std::exchange(fresh_, false) ? 0 : time().delta;
  if (waited_ < delay) {
    waited_ += passed;
    if (waited_ < delay) return;
    // Only what goes beyond the delay moves it: with a delay of 0.5, a wait of 0.48 and a frame of
    // 0.03, 0.01 is left.
    passed = waited_ - delay;
  }
  progress_ += (forward_ ? 1 : -1) * (duration > 0 ? passed / duration : 1);
  bool over = forward_ ? progress_ >= 1 : progress_ <= 0;
  if (over && repeat != Repeat::once && duration > 0) {
    // A loop at 1.25 goes on at 0.25. A swing repeats after two lengths: at 1.25 it turns and
    // stands at 0.75, while at 2.25 it has been back already and stands at 0.25, still going
    // forward.
    float beyond = std::fmod(forward_ ? progress_ - 1 : -progress_, repeat == Repeat::swing ? 2.f : 1.f);
    if (repeat == Repeat::swing) {
      bool turned = beyond < 1;  // a long frame may bring it all the way back
      if (turned)
        forward_ = !forward_;
      else
        beyond -= 1;
    }
    progress_ = forward_ ? beyond : 1 - beyond;
    over = false;
  }
  progress_ = std::clamp(progress_, 0.f, 1.f);
  show(bent(curve, progress_));
  if (!over) return;
  // Has to come before the actions, since one of them may play the tween again, and clearing this
  // afterwards would stop it.
  running_ = false;
  finished_.run("the end of a tween");
}

void TweenPosition::show(float t) {
  if (inWorld)
    moved().setWorldPosition(mixed(from, to, t));
  else
    moved().setPosition(mixed(from, to, t));
}

void TweenScale::show(float t) {
  Vec2 scale = mixed(from, to, t);
  moved().setScale({scale.x, scale.y, moved().scale().z});
}

namespace {
template <class F>
void tint(Node& node, F change) {
  for (auto& component : node.components())
    if (auto tinted = component ? dynamic_cast<Tinted*>(component.held()) : nullptr)
      tinted->setColor(change(tinted->color()));
}
}  // namespace

void TweenAlpha::show(float t) {
  // A curve that goes too far would otherwise give an alpha outside 0 to 1. The rest of the colour
  // stays as each component has it.
  tint(moved(), [&](Color color) { return color.withAlpha(std::clamp(mixed(from, to, t), 0.f, 1.f)); });
}
void TweenColor::show(float t) {
  tint(moved(), [&](Color) { return mixed(from, to, t); });
}

}  // namespace engine
