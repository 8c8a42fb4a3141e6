#pragma once
// The buffs and debuffs on a unit, and what they cause: shields, stolen life, capped and lessened blows, stun, silence
// and more. A unit's record owns them as `Buffs`; they live as long as it.
//
//   unit.Buffs.AddBuf(row, level, sender, skill);        // GameUnit::isBuffTarget also shows it and asks for new stats
//   auto changed = unit.Buffs.RemoveBuffRemainTime(dt);  // once a frame
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/heroes/Stats.h"

class GameUnit;
namespace Excel {
struct Active;
struct Buff;
struct Projectile;
}  // namespace Excel

class Status_Buff {
 public:
  using STATS = App::Enum::STATS;

  /// A live buff; each row of the sheet at most once.
  struct Status {
    const Excel::Buff* Buff;
    int BuffLevel;                            ///< of the first application
    float Remain;                             ///< seconds of battle time
    float additionalValue = 0;                ///< what has stacked up
    float share = 0;                          ///< of a life steal
    BigIntegerExtend maxValue{}, nowValue{};  ///< of a shield
  };
  /// What a frame has changed: the unit's stats, the icons below its bar, the look of its shield.
  struct Changed {
    bool stats = false, icons = false, shield = false;
    bool operator==(const Changed&) const = default;
  };

  // --- adding --- a row that is live already stacks as its Overlap says, and keeps its first level
  // A shield and a life steal are as strong as the sender's skill; without either they are nothing.
  void AddBuf(const Excel::Buff& buff, int buffLevel, GameUnit* sender, const Excel::Active* nowSkill);
  /// The buff of a row of shots. Answers its row; none, and nothing happens, when the shot has no buff.
  const Excel::Buff* AddBuf(const Excel::Projectile& desc, int skillLevel, GameUnit* sender,
                            const Excel::Active* nowSkill);
  /// With a given strength in place of the skill's: a shield takes that part of the sender's highest HP (MaxHP).
  void AddShield(const Excel::Buff& buff, int buffLevel, const BigIntegerExtend& senderMaxHP, float hpPercentValue);

  // --- time ---
  Changed RemoveBuffRemainTime(float Time);
  /// Ends all buffs and everything that they caused, at once.
  void InitializeBuff();

  // --- what they do ---
  /// The value with every buff on this stat, in the order of the list.
  BigIntegerExtend ApplyBuff(const BigIntegerExtend& value, STATS stats) const;
  /// Shields soak up a blow, the one that lasts longest first. `damaged` becomes what gets through. True when no shield
  /// is left; while it is false the unit loses no HP.
  bool DamageToShieldAndIsBreak(BigIntegerExtend& damaged);
  float GetDecreaseDamage() const;  ///< the part of a blow that is taken away; may exceed 1
  float GetFixedDecreaseDamage() const;
  float GetTimedDecreaseDamage() const;  ///< of those that fade away
  float GetMaxDamage() const;            ///< the highest blow, as a part of the unit's highest HP; at most 1
  float GetFixedMaxDamage() const;
  float GetTimedMaxDamage() const;
  float GetLifeStealValue() const;
  float GetSkillDmgInc() const;           ///< a factor
  float DeadManFuryRecoverValue() const;  ///< a part of the highest HP
  void DecreaseCountBarrier();

  bool isDecreaseDamageOn() const { return isFixedDecreaseDamageOn || isTimedDecreaseDamageOn; }
  bool isMaxDamageOn() const { return isFixedMaxDamageOn || isTimedMaxDamageOn; }
  bool IsSilence() const { return silenceStack > 0; }

  bool isStun = false, isTaunt = false, isLifeSteal = false;  ///< from the frame after such a buff came
  bool isInvincible = false;                                  ///< blows are lessened to nothing
  bool IsDeadManFury = false;                                 ///< HP do not fall below 1
  BigIntegerExtend MaxShield, NowShield;                      ///< of all shields
  bool isChangeProjectile = false;                            ///< `changeProjectileSkill` fires `changedProjectile`
  const Excel::Active* changeProjectileSkill = nullptr;
  int changedProjectile = 0;
  float dropGoldInc = 0, dropKarmaInc = 0;  ///< factors; 0 for none
  int CountBarrier = 0;
  bool IsCountBarrierOn = false;
  std::map<std::uint64_t, std::string> deadEffect;  ///< effects that play when the unit dies, by the buff's Index

  // --- the list ---
  const std::vector<Status>& GetBuffList() const { return buffList; }
  auto begin() const { return buffList.begin(); }
  auto end() const { return buffList.end(); }
  float additionalValue(std::uint64_t Index) const;  ///< what has stacked up; 0 without such a buff
  /// Differs after every change that a stat may depend on.
  unsigned Changes() const { return changes; }

 private:
  struct Look {  // what icons and shield show
    bool stun = false, taunt = false, lifeSteal = false, projectile = false, barrier = false;
    bool invincible = false, shield = false;
    bool operator==(const Look&) const = default;
  };
  bool IsBare() const;
  bool Renew(const Excel::Buff& buff, float time);  // false: it is not live
  void Begin(const Excel::Buff& buff, int buffLevel);
  void GiveStrength(const BigIntegerExtend& senderMaxHP, float rate);  // to the buff that has just begun
  void CalculateShield();
  void Live(const Excel::Buff& buff, Changed& changed);
  void Expire(const Excel::Buff& buff, Changed& changed);
  float Sum(int type) const;

  std::vector<Status> buffList;
  unsigned changes = 0;
  // A buff of the kind was added, and none has ended since.
  bool isFixedDecreaseDamageOn = false, isTimedDecreaseDamageOn = false;
  bool isFixedMaxDamageOn = false, isTimedMaxDamageOn = false;
  mutable float cachedFixedDecrease = 0, cachedFixed = 0;  // 0: to be worked out
  bool isRemoveBuff = false;                               // the next frame ends every buff
  int silenceStack = 0;
  int skillDmgIncs = 0, skillDmgIncCount = 0;  // how many are live; were, when the unit last heard of it
  Look shown;                                  // at the end of the last frame
  Changed untold;                              // since then, by a reset
};
