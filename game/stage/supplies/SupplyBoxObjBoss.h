#pragma once
#include "engine/puppets/Puppet.h"
#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"
#include "game/stage/supplies/SupplyBoxObj.h"

class MainBattle;
namespace Excel {
struct ArmsBoxDesc;
struct BossRandomBoxGroup;
}  // namespace Excel

/// What a boss drops: a box that opens when the heroes win the battle, and is lost with it.
class SupplyBoxObjBoss : public Component {
 public:
  static void SupplyBoxAppear(MainBattle& parent, Vec3 position);
  /// Credits a box, and shows it flying from there.
  static void SendSupplyBox(int boxId, Vec3 position);

  void created() override;
  void enabled() override;
  void disabled() override;

 private:
  using SupplyAni = SupplyBoxObj::SupplyAni;
  void Start(const Excel::BossRandomBoxGroup& row);
  void BattleEnd(GameEvent& ge);
  Hearings hears{{GameEventType::BATTLE_END, {this, &SupplyBoxObjBoss::BattleEnd}}};
  void CreateBox();

  Ref<Puppet> puppet;
  const Excel::BossRandomBoxGroup* RandomGroup = nullptr;
  SupplyAni aniName = SupplyAni::none;
  bool DirectOpenBox = false;  // the battle was won while it still fell
};

/// Every so many kills bring a reward of their own.
class SupplyBoxObjGotcha {
 public:
  static void CountKill(Vec3 position);  ///< a monster has died

 private:
  static void SupplyBoxAppear(Vec3 position);
};

/// Boxes that go into the stock.
class SupplyBoxDropObj {
 public:
  static void Credit(const Excel::ArmsBoxDesc& row);              ///< one that a boss has left
  static void Fly(Vec3 position, const Excel::ArmsBoxDesc& row);  ///< only shows it
};
