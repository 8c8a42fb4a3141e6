#pragma once
// A field that is wider than the view. The mode says where the camera goes; both lines of the battle and three layers
// of landscape go with it. A battle holds one as a member:
//
//   ScrollingField field{*this};
//   field.BackGroundSet(501);
//   field.Follow(TouchAttack::Ins->TargetPosition.x - 2, 0.035f);       once a frame, from BattleState_BATTLE
//
// Its landscapes have five pieces that fit to themselves at their ends: three as near as the road, the hills, the sky.
// What else a landscape has stays in the view.
#include <array>
#include <vector>

#include "game/core/Prelude.h"

class MainBattle;

class ScrollingField {
 public:
  explicit ScrollingField(MainBattle& of);
  ScrollingField(const ScrollingField&) = delete;

  void BackGroundSet(int mapID);  ///< shows a landscape (StageBG)
  /// The camera looks at this place from now on. The lines follow the place that it had when the frame began.
  void MoveCamera(float x);
  /// Brings it nearer by a part of the way, in each frame; it stands while the battle is held.
  void Follow(float x, float part);
  float CameraX() const;

  void Clear();   ///< the battle ends
  void Settle();  ///< puts the landscape where the camera looks; also after the window has changed its shape

 private:
  struct Layer {
    float goesAlong;                             // what part of the camera's way
    std::vector<std::vector<Ref<Node>>> strips;  // each of equal pieces side by side
  };
  void Lay(Node& piece, Layer& layer);
  Vec3 View() const;  // all that decides where the pieces lie

  MainBattle& battle;
  std::array<Layer, 3> layers{{{0, {}}, {0.5f, {}}, {1, {}}}};  // road, hills, sky
  std::vector<Ref<Node>> others;
  Ref<Node> landscape;
  float width = 0;  // of a piece, before the landscape is scaled
  Vec3 settledFor;
};
