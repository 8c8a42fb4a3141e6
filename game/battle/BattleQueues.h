#pragma once
// What units decide in their step and in the battle work is carried out at the beginning of the battle's next frame, in
// one fixed order: what is seen and heard never happens in the middle of a fight.
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/Prelude.h"
#include "game/core/events/GameEvent.h"
#include "game/core/numbers/BigIntegerExtend.h"

class GameUnit;
namespace Excel {
struct Effects;
}

/// The work queues of a battle. Main thread only. While nobody looks, effects, numbers, bars and sounds are dropped:
/// none of them decides a fight.
class BattleQueues {
 public:
  /// Somebody sees the battle. Not while the standby screen covers it or a script has switched the looks off.
  static bool IsSeen();
  static void SetSeen(bool seen);

  // Seen and heard.
  /// In its own size when the scale is 0.
  void CreateEffectControl(const Excel::Effects& desc, Vec3 position, Vec3 scale = {});
  void CreateEffectControl(int desckey, Vec3 position);  ///< nothing when there is no such row
  /// With a cap, no more of them than that show at a time.
  void CreateEffectControl(std::string_view EffectPath, Vec3 position, int maxItemCount);
  void FontDisplayObj(std::string value, std::string_view color, Vec3 pos, bool bCritical, float fontScale);
  void PlaySoundEffect(std::string_view SoundName);
  void HpBarUpdateSet(GameUnit& unit, float UpdateHp);  ///< the part of it that is left

  void BattleGoesOn() { OnBattle(); }  ///< a number that nobody sees

  // What the fight waits for.
  void AddQueAction(std::function<void()> action);
  /// The same without an allocation; nothing when the unit is cleared away by then.
  void AddQueAction(GameUnit& unit, void (GameUnit::*operation)());
  void GameEventTypeAddQue(GameEventType que);
  void GameEventTypeAddQue(GameEvent que);
  /// A coin: karma when `isChange` is more than 0, else gold.
  void DropGoldControlCall(std::string path, Vec3 position, BigIntegerExtend gold, BigIntegerExtend isChange,
                           bool isBig);
  void DropCoinsNow();                                                       ///< those that wait fall
  void AddLookAtUpdate(GameUnit& unit, Vec3 scale);                          ///< turns it
  void SetAniQUeAction(GameUnit& Sender, int SkillSeqNo, GameUnit* target);  ///< begins the clip of a skill
  void AddLifeStealQueue(GameUnit& to, GameUnit& from, BigIntegerExtend value);

 protected:
  ~BattleQueues() = default;
  virtual void OnBattle() {}  ///< something happens in this battle
  /// One number and one sound a frame, of everything else all. What is queued meanwhile for a later turn still counts.
  void UpdateThreadObject(Node& parent);
  void AllCelarQue();

 private:
  struct Createffect {
    Vec3 position, scale;
    std::string EffectPath;
    int maxItemCount;
    const Excel::Effects* desc;
  };
  struct Number {
    std::string value, color;
    Vec3 pos;
    bool bCritical;
    float fontScale;
    double since;
  };
  struct Sound {
    std::string path;
    double since;
  };
  struct Action {
    Ref<GameUnit> unit;
    void (GameUnit::*operation)();
    std::function<void()> call;
  };
  struct DropGoldControl {
    std::string path;
    Vec3 position;
    BigIntegerExtend gold, isChange;
    bool isBig;
  };
  struct HpBarUpdate {
    Ref<GameUnit> unitUpdate;
    float UpdateHp;
  };
  struct LookAtUpdate {
    Ref<GameUnit> unitUpdate;
    Vec3 localScale;
  };
  struct CallAniQue {
    Ref<GameUnit> Sender, target;
    int SkillSeqNo;
  };
  struct LifeStealUpdate {
    Ref<GameUnit> to, from;
    BigIntegerExtend value;
  };

  std::vector<Createffect> effects;
  std::vector<Number> numbers;
  std::vector<Action> actions;
  std::vector<Sound> sounds;
  std::vector<GameEventType> eventKinds;
  std::vector<GameEvent> events;
  std::vector<DropGoldControl> coins;
  std::vector<HpBarUpdate> bars;
  std::vector<LookAtUpdate> turns;
  std::vector<CallAniQue> clips;
  std::vector<LifeStealUpdate> stolenLives;
};
