#pragma once
class GameUnit;

/// How a flyer hovers: up and down around its height, and to and fro while it stands. It stays in the view, wherever
/// the camera is. Two monsters never hover alike.
class Hovering {
 public:
  struct Span {
    float least, most;
  };
  struct Width {
    Span aside, upwards;  ///< times the pace of the unit
  };

  void Begin();  ///< somewhere in its round
  /// One frame. `height`: around which it hovers; `pace`: how fast the unit is.
  void Step(GameUnit& unit, float height, float pace, const Width& width);

 private:
  float rForX = 0, xAdder = 0, rForY = 1, yAdder = 1;  // where it is in its round, and how fast that goes
};
