#pragma once
// Motions from one value to another, for everything that a template or a line of code sets going:
//
//   <sprite id="HideSprite" class="TweenPosition" from="1280 0" to="-640 0" duration="0.4" curve="out"/>
//
// A tween moves its own node, or with of="parent" the one above, so that one thing can have several.
#include <functional>

#include "engine/motion/Actions.h"
#include "engine/motion/Active.h"
#include "engine/motion/Curve.h"

namespace engine {

enum class Repeat { once, loop, swing };  ///< swing: there and back again, for ever
bool readSetting(std::string_view text, Repeat& repeat);

class Tween : public Component {
 public:
  static constexpr Step step = Step::tweens;

  SETTING(float, duration, 0.2f);
  SETTING(float, delay, 0);  ///< before it begins, in each direction
  SETTING(Curve, curve, Curve::smooth);
  SETTING(Repeat, repeat, Repeat::once);
  SETTING_AS(bool, playsWhenShown, "play", false);  ///< plays from its start whenever its node is activated
  SETTING_AS(std::string, target, "of", "");

  /// From where it stands now; at the end already, it finishes in the next frame.
  void playForward() { play(true); }
  void playReverse() { play(false); }
  /// Shows the start, and goes forward from there when it plays or is told to.
  void reset();
  void playFromStart() {
    reset();
    playForward();
  }
  void stop() { running_ = false; }
  /// False as soon as it has arrived, also within its finish actions.
  bool running() const { return running_; }
  float progress() const { return progress_; }  ///< 0 at the start, 1 at the end

  /// Runs every time it arrives, until removed. Answers what `removeFinished` takes.
  int addFinished(std::function<void()> action) { return finished_.add(std::move(action)); }
  void removeFinished(int id) { finished_.remove(id); }

  void enabled() override;
  void disabled() override;
  void advance();

 protected:
  virtual void show(float t) = 0;  ///< t may leave 0 to 1 when the curve goes too far
  Node& moved() const;

 private:
  void play(bool forward);
  Actions<> finished_;
  float progress_ = 0, waited_ = 0;
  bool running_ = false, forward_ = true, fresh_ = true;
};

class TweenPosition final : public Tween {
 public:
  SETTING(Vec3, from, {});
  SETTING(Vec3, to, {});
  SETTING_AS(bool, inWorld, "world", false);  ///< places in the world rather than in the parent

 protected:
  void show(float t) override;
};

class TweenScale final : public Tween {
 public:
  SETTING(Vec2, from, (Vec2{1, 1}));
  SETTING(Vec2, to, (Vec2{1, 1}));

 protected:
  void show(float t) override;
};

/// Of everything Tinted on the node.
class TweenAlpha final : public Tween {
 public:
  SETTING(float, from, 0);
  SETTING(float, to, 1);

 protected:
  void show(float t) override;
};

/// The alpha too.
class TweenColor final : public Tween {
 public:
  SETTING(Color, from, Color::white());
  SETTING(Color, to, Color::white());

 protected:
  void show(float t) override;
};

}  // namespace engine
