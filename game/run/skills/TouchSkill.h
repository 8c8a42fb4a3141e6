#pragma once
#include <cstdint>

class Character;
class StoredFields;
namespace Excel {
struct Active;
}

/// One of the touch hero's skills in the run mode: how long it rests, and how far it is to its next use. Its thresholds
/// grow with its level.
class TouchSkill {
 public:
  enum class TouchSkillCondition { HIT, BEHIT, KILLCOUNT };

  explicit TouchSkill(int skillIdx) : id(skillIdx) {}
  void Fields(StoredFields& stored);

  float cooldownTime = 0;                    ///< seconds left
  int BlockCount = 0;                        ///< critical blows that it has blocked since it last rested
  int HitValue() const { return hitValue; }  ///< blows, or kills where it waits for these
  int BeHitValue() const { return beHitValue; }

  const Excel::Active* active() const;  ///< none: it never fires
  int Level() const;                    ///< 0: the touch hero has not learned it
  int GetMaxHitValue() const;
  int GetMaxBeHitValue() const;
  float GetHPRatio() const;  ///< he must have no more than this share of his HP
  float Cooltime() const;    ///< seconds that it rests after a use

  bool CanUseSkill() const;
  /// `value`: of a blow, the monster that was struck.
  void SetCondition(TouchSkillCondition condition, std::uint64_t value);
  /// It rests for so many seconds more, and counts anew. 0: as long as its row says.
  void UseSkill(float customCooltime);
  void TickCooldownTime(float deltaTime);

  bool CanCallAutoSkill() const;  ///< a tap fires it, or the boost that fires skills
  bool IsCallSpecial() const;     ///< whether it finds a target is asked only when it fires

  static Character* TouchHero();  ///< none before the account is there

 private:
  static float GetDecreaseCooldown();

  int id;
  int hitValue = 0, beHitValue = 0, killCount = 0;
  std::uint64_t lastAtkTarget = 0;
};
