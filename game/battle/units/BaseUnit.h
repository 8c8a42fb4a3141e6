#pragma once
#include <string>

#include "engine/frame/Random.h"
#include "game/battle/TimeActionControl.h"
#include "game/battle/units/UnitKinds.h"

class MainBattle;

/// Whatever stands on the battlefield: heroes, monsters, the barricade, shots. It is made by CreateObject, belongs to
/// the battle's list from then on, and leaves by SetTerminated; the battle clears it away in its next frame.
///
/// It is destroyed then, not kept for the next one: a new object begins with the fields of its class. Who holds a Ref
/// can still read what it was (`shot.sender->unit`).
class BaseUnit : public TimeActionControl {
 public:
  /// The one source of chance for everything that decides a fight. What is only seen draws from `random().looks`.
  static Random& RandonSeed();

  /// A new unit of class T in the battle's list. `idx` names it, for whoever looks at the tree.
  template <class T>
  static T* CreateObject(int idx, MainBattle& parent) {
    T& unit = NewNode(idx, parent).template add<T>();
    unit.Enter(parent);
    return &unit;
  }
  static void ClearBaseCtrl();  ///< clears whatever stands on any battlefield; for a change of scenes

  // Where it is. Range, facing and effects go by the place that it had when its frame began.
  Node& MainTF() const { return node(); }
  Vec3 TargetPosition;
  Ref<MainBattle> manager;
  Ref<Node> goUnit;  ///< what is seen of it; none before and after

  virtual UNIT_GENERIC GENERIC() const = 0;
  bool isDieUnit = false;  ///< kept by isDieUnitStateSet
  bool IsTerminated() const { return isTerminated; }
  /// What most walks over the battle's list ask first.
  bool OnField() const { return !gone() && !isTerminated; }

  // Time: the battle's, unless the unit has one of its own and the battle is not paused.
  float TimeScale() const final;
  void SetTimeScale(float value);
  void ResetCustomTimeScale();
  virtual void OnTimeScale() {}  ///< runs whenever the scale may have changed
  float StepSeconds() const;     ///< what this frame took in the unit's time

  // Its life, in this order.
  virtual void ResetValue();           ///< as a newcomer: far to the right, in the battle's time
  virtual void Spawn() = 0;            ///< takes its place
  virtual void PlayNextAction();       ///< every frame, unless it is dead
  virtual void isDieUnitStateSet() {}  ///< finds out anew whether it is dead
  /// It leaves the battle. A unit may refuse; the battle can clear it away all the same.
  virtual void SetTerminated();
  virtual void reSetTerminated() { isTerminated = false; }  ///< back into use; listens to events from here on
  void TerminatedReset() { isTerminated = false; }
  virtual void ReleaseEvent() {}     ///< listens to nothing any more
  virtual void DestoryGameObject();  ///< gives its looks back
  virtual void Free();
  virtual void ClearObject();  ///< the end, object and all

  void update() override {
    if (!isDieUnit) PlayNextAction();
  }

 private:
  static Node& NewNode(int idx, MainBattle& parent);
  void Enter(MainBattle& parent);

  bool isTerminated = false;
  bool isOnCustomTime = false;
  float ownTimeScale = 1;
};
