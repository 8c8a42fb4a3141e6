#pragma once
// Showers of small pictures, stated in template files:
//
//   <particles picture="Atlas/Effects/Spark" burst="12" life="0.3 0.6" speed="80 160" angle="0 360" size="20 36"
//              gravity="0 -200" grow="0 0, 0.2 1, 1 0" colors="0 #FFFFFF, 1 #FFB40000">
//     <particles .../>                                     plays, stops and lives together with the one above it
//   </particles>
//
// Lengths are in the space of the node, times in seconds; grow and colors run over each particle's life from 0 to 1.
#include <optional>
#include <vector>

#include "engine/draw/Canvas.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/Actions.h"
#include "engine/motion/Active.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Tinted.h"
#include "engine/templates/Templates.h"

namespace engine {

/// A height, or none.
struct Floor {
  std::optional<float> height;
};
bool readSetting(std::string_view text, Floor& floor);

class Particles : public Drawable, public Tinted, public Checked {
 public:
  static constexpr Step step = Step::particles;

  // When they appear.
  SETTING(float, delay, 0);
  SETTING(float, length, 1);  ///< how long they are made
  SETTING(bool, loop, false);
  SETTING(int, burst, 0);   ///< at once, at the beginning of each length
  SETTING(float, rate, 0);  ///< per second
  SETTING_AS(bool, playsWhenShown, "play", true);
  // Where, and how they move.
  SETTING(Vec2, area, {});                 ///< they begin somewhere in this ellipse around the node
  SETTING(bool, edge, false);              ///< only on its edge
  SETTING(bool, outward, false);           ///< away from the node instead of by the angle
  SETTING(Range, angle, (Range{0, 360}));  ///< 0 to the right, 90 upwards
  SETTING(Range, speed, 0);
  SETTING(Vec2, gravity, {});
  SETTING(float, drag, 0);                    ///< the part of the speed that is lost in a second
  SETTING_AS(bool, inWorld, "world", false);  ///< once made they stay behind when the node moves
  SETTING(Floor, floor, {});                  ///< a level line on which they land
  SETTING(float, bounce, 0);                  ///< what is left of the speed when they do
  // What they look like.
  SETTING(std::string, picture, "");
  SETTING(Range, life, 1);
  SETTING(Range, size, 20);  ///< the width
  SETTING(Range, turn, 0);
  SETTING(Range, spin, 0);      ///< degrees per second
  SETTING(bool, along, false);  ///< points where it flies
  SETTING(Keys<float>, grow, {});
  SETTING(Keys<Color>, colors, {});
  SETTING_AS(Color, tint, "color", Color::white());
  PixelEffect effect;
  bool clipped = false;  ///< by the panel around it

  // These act on the systems below the node as well.
  void play();   ///< anew; what still flies goes on
  void stop();   ///< nothing new appears, the rest lives out its time
  void clear();  ///< stops and removes everything
  /// From `play` until nothing more will appear and the last one is gone.
  bool alive() const;
  /// Runs when a system that played is no longer alive.
  Actions<> onStopped;
  /// Runs for each particle that lands on the floor.
  Actions<> onLanded;

  size_t count() const { return all_.size(); }
  Color color() const override { return tint; }
  void setColor(Color color) override { tint = color; }
  void shown() override;
  void hidden() override;
  void draw(Canvas& canvas) override;
  void check(std::vector<std::string>& problems) override;
  void advance();

 private:
  struct Particle {
    Vec2 at, speed;
    float age, life, size, turn, spin;
    bool landed;
  };
  template <class F>
  void each(F call) const;
  void make(float seconds);
  void add(float age, int which, int of);
  bool move(Particle& one, float seconds);

  std::vector<Particle> all_;
  std::vector<Vertex> vertices_;
  std::vector<std::uint16_t> corners_;
  const Picture* shownPicture_ = nullptr;
  float elapsed_ = 0;  // within the running length, below 0 during the delay
  float due_ = 0;      // how many the rate owes
  int landings_ = 0;
  bool making_ = false, told_ = true, fresh_ = false, bursts_ = false;
};

/// A ribbon behind a node that moves: <trail length="0.3" width="0 16, 1 0" colors="0 #80FF80, 1 #80FF8000"/>
class Trail : public Drawable, public Tinted {
 public:
  static constexpr Step step = Step::particles;

  SETTING(float, length, 0.3f);                                                                 ///< in seconds
  SETTING(Keys<float>, width, (Keys<float>{{{0, 16, Curve::linear}, {1, 0, Curve::linear}}}));  ///< from its head on
  SETTING(Keys<Color>, colors, {});
  SETTING_AS(Color, tint, "color", Color::white());

  /// Forgets the way so far: call it after the node was put somewhere else.
  void clear() { points_.clear(); }

  Color color() const override { return tint; }
  void setColor(Color color) override { tint = color; }
  void shown() override;
  void hidden() override;
  void draw(Canvas& canvas) override;
  void advance();

 private:
  struct Point {
    Vec2 at;
    double made;
  };
  std::vector<Point> points_;  // the newest last
  std::vector<Vertex> vertices_;
  std::vector<std::uint16_t> corners_;
};

}  // namespace engine
