#pragma once
// What monsters leave on the field: coins, which the player touches, or which are collected when the battle stops. A
// collected coin flies to its place on the screen and is credited when it arrives.
//
// They are money: each is credited once, in the same frame whether somebody looks or not, also when the battle ends,
// the mode changes or the game closes on the way.
#include <vector>

#include "game/core/Prelude.h"
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/REWARD_TYPE.h"

class MainBattle;

class DropGoldUnit : public Component {
 public:
  static constexpr Rank updateRank = Rank::battle;

  /// A coin for the battle that lives. `looks`: its effect, if somebody sees the battle.
  static void setDropGold(MainBattle& battle, Vec3 at, REWARD_TYPE rewardType, BigIntegerExtend DropValue, Node* looks);
  static void UpdateAllGoldObj();  ///< all of them set out
  /// Credits what lies, flies or waits to fall, at once. For whoever takes the battlefield away, and for the last save.
  static void CreditAll();
  /// Into the wallet, and told to the screens.
  static void CalculatorAssets(REWARD_TYPE rewardType, const BigIntegerExtend& DropValue);
  static Vec3 GetPos(Vec3 position);  ///< a point of the battle as a point of the interface; 0 without a battle

  /// How many lie there, and what they are worth.
  std::size_t Count() const { return coins.size(); }

  void created() override;
  void update() override;
  void destroyed() override;

 private:
  struct Coin {
    Vec3 at;
    REWARD_TYPE type;
    BigIntegerExtend value;
    Ref<Node> looks;
    float wait = -1;  // seconds until it takes off, once it was collected
    float fly = -1;   // until it arrives, once it has
  };
  static DropGoldUnit* Inst();
  void TouchGoldObj(Vec3 pos);
  void SendGoldObj(Coin& coin);
  void TakeOff(Coin& coin);
  void Credit();

  std::vector<Coin> coins;
};
