#pragma once
#include <array>

#include "game/core/events/Hearings.h"
#include "game/run/skills/TouchSkill.h"

class MainBattle_Run;

/// The five skills that the touch hero has with him in the run mode. Here they rest, count what they wait for, and
/// fire by themselves. Buttons only show it, so it goes on when nobody looks.
class RunSkills {
 public:
  static constexpr int places = 5;
  enum class Status : int {
    none = 0,           ///< no skill there, or he is not on the field
    idle = 1,           ///< ready
    SkillCoolTime = 2,  ///< rests
    Condition = 3,      ///< waits for blows, kills, hits, or for his need
    Die = 4             ///< he is dead
  };
  struct Place {
    const Excel::Active* skill = nullptr;
    Status status = Status::none;
    float rest = 0, whole = 0;  ///< seconds left, and of how many
    int count = 0, needed = 0;  ///< of what it waits for, or how often it can still block; nothing: 0 are needed
    float share = 0;            ///< of his HP, which he must have come down to; 0: it does not matter
    bool operator==(const Place&) const = default;
  };

  explicit RunSkills(MainBattle_Run& battle);
  void Open() { hears.Open(); }
  void Close() { hears.Close(); }
  void Step();  ///< one frame

  Place Look(int place) const;
  void Tap(int place);  ///< only some can be fired like that
  static bool IsSilent();

 private:
  TouchSkill* SkillAt(int place) const;  // none: the place is empty
  bool IsFree() const;                   // skills may fire by themselves
  void Step(int place, TouchSkill& skill);
  bool HasSomebodyNear(const Excel::Active& skill) const;
  void FireByBoost(int place);
  void Ask(int place);
  void TryUseSkill(int place);
  template <class F>
  void ForEach(F&& does);

  void ASSETPANEL_UPDATE_SHOPBUFF(GameEvent&);
  void HIT(GameEvent& ge);
  void BEHIT(GameEvent& ge);
  void KILL(GameEvent& ge);
  void TRY_USE_DEADMANFURY(GameEvent& ge);
  void DECREASE_SKILL_COOLTIME(GameEvent& ge);
  void PC_UNIT_USE_SKILL_SUCESS(GameEvent& ge);
  void UNIT_STAT_DEPORT_ON(GameEvent& ge);
  void UNIT_STAT_DEPORT_OFF(GameEvent& ge);
  Hearings hears;

  MainBattle_Run& battle;
  std::array<bool, places> hasAsked{};  // in this frame
  std::array<float, places> longest{};  // seconds that the present rest took when it was longest
  std::array<int, places> tries{};      // what they waited for has happened so often since the last one
  bool isAway = false;                  // somebody has taken him off the field
  bool isEnableAutoSkill = false;       // the boost that fires skills
  double lastAtkTime;                   // when it last tried to, on the game clock
};
