#pragma once
// What surrounds a skill while it is fired: a sound and rays around whoever fires it, everybody else in slow motion on
// a dark field, and a line that he says. Heroes and bosses use it alike.
//
//   SkillMoments::Of(battle).Begin(*this, Data()->Idx(), [] { /* the skill costs its cooldown */ });     "skill_start"
//   SkillMoments::Of(battle).End(*this);                                                                "skill_end"
//
// A moment lasts no longer than the clip in which it began: whoever is killed, stunned, pushed, reset or removed
// meanwhile leaves a field behind that is bright again and has its usual speed.
#include <functional>
#include <vector>

#include "engine/puppets/Puppet.h"
#include "game/core/Prelude.h"

class GameUnit;
class MainBattle;
namespace Excel {
struct Active;
}

class SkillMoments : public Component {
 public:
  static constexpr Rank updateRank = Rank::battle;
  static constexpr int ofBoss = 99999;  ///< the name of a boss, whom no id of a hero may mean

  static SkillMoments& Of(MainBattle& battle);

  /// `name`: whom the events of the dark field mean. `darkens`: whether there is one, and slow motion. `over` runs
  /// once, however the moment ends.
  void Begin(GameUnit& unit, int name, bool darkens, std::function<void()> over);
  /// Answers whether the unit had one.
  bool End(GameUnit& unit);
  void GoOn(GameUnit& unit);  ///< with the clip that it plays now
  bool Has(const GameUnit& unit) const;
  bool Darken() const;  ///< one of them does

  /// One of the lines that belong to the skill, when it has any.
  static void Speak(GameUnit& unit, const Excel::Active& skill);

  void update() override;
  void destroyed() override { moments.clear(); }

 private:
  struct Moment {
    Ref<GameUnit> unit;
    Ref<Puppet> puppet;
    PuppetEntryRef clip;
    int name;
    bool darkens;
    std::function<void()> over;
  };
  void End(size_t index);
  std::vector<Moment> moments;
  float usualSpeed = 1;  // of the battle, before the first that darkens
};
