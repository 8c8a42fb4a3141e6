#pragma once
#include <vector>

#include "game/battle/MainBattle.h"
#include "game/battle/units/AppUnitNPC.h"
#include "game/core/SoundEnum.h"

class ArenaFighter;

/// A battle for scripts: any monsters against any others, or a party against them, by the rules of any mode.
class ArenaBattle : public MainBattle {
 public:
  struct Plan {
    std::vector<int> allies, enemies;           ///< ids of monsters
    std::vector<int> party;                     ///< of heroes: the player gets those that he lacks
    bool touchHero = false, barricade = false;  ///< come with the party
    std::vector<int> waves;                     ///< rows of monsters that come one after the other
    int level = 1;
    bool again = false;  ///< who has fallen comes back, for ever
  };
  static void Begin(SceneList rules, Plan plan);  ///< in the next frame, in a scene of its own
  void SetPlan(Plan next) { plan = std::move(next); }

  void firstUpdate() override;
  void GetBarricadePosition() override;
  AppUnitPc* CreatePC(int idx) override;
  void SetBattleStatus(STAGE_STATE state) override;  ///< a party that has won drives off
  /// The shots of monsters are drawn to the left.
  bool IsShotMirrored(const GameUnit& sender, const Excel::Active& skill, const GameUnit* target) const override;

  /// A number that is the same for two battles that went the same way.
  std::uint64_t Hash() const;
  static std::uint64_t HashOf(const MainBattle& battle);  ///< the same of any other, without those who have gone
  int hits = 0, fallen = 0;                               ///< on both sides
  void Fell(const ArenaFighter& fighter);

 protected:
  int BgmSoundId() const override { return SoundEnum::BGM_Stage; }

 private:
  void Place(int id, UNIT_GENERIC side, int number);
  void PlaceParty();
  Plan plan;
};

/// A monster that fights on either side.
class ArenaFighter : public AppUnitNPC {
 public:
  UNIT_GENERIC side = UNIT_GENERIC::NPC_UNIT;
  int number = 0;
  UNIT_GENERIC GENERIC() const override { return side; }
  void OnDeadEvent() override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;
};
