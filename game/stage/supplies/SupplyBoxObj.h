#pragma once
#include "engine/puppets/Puppet.h"
#include "game/core/Prelude.h"

/// The box on the field of the main stage. A tap opens QX_SupplyBoxGet; left alone it goes away after a while.
class SupplyBoxObj : public Component {
 public:
  enum class SupplyAni : int { none = 0, appear = 1, idle = 2, loading_idle = 3, open = 4 };
  /// Plays the clip of that name.
  static void Play(Puppet& puppet, SupplyAni ani);
  static bool IsOf(const PuppetEntry& clip, SupplyAni ani);

  static inline Ref<SupplyBoxObj> inst;  ///< the one that lies there, or none

  /// At every wave: puts down the box that lay there before a restart, or a new one by chance.
  static void SupplyBoxAppear();
  /// That of a row. `RemainTime`: when it goes away, on the game clock; 0: after the time of its row.
  static void SupplyBoxAppear(int idx, double RemainTime);
  /// The battle is cleared away, and the box with it. The account still knows of it.
  static void Forget();

  void EndBoxAnimation();  ///< what was in it has been taken: it opens, and goes away
  void ReleaseObj();

  void created() override;
  void update() override;
  void disabled() override;

 private:
  void Start();
  void Wait();
  void Tap(Vec3 at);
  void Finished(const PuppetEntry& clip);

  // Where it can be touched, around its own place.
  SETTING(Vec2, OffSet, {});
  SETTING(Vec2, TouchSize, {});  ///< half of it
  Ref<Puppet> puppet;
  SupplyAni aniName = SupplyAni::none;
};
