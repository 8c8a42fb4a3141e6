#pragma once
// One attempt at a raid boss, in plain values. The player's own raid and that of his guild fill it from their tables;
// the battle, its units and their records read nothing else.
#include <string>
#include <vector>

#include "game/combat/stats/AppDataLevelNPC.h"
#include "game/combat/stats/AppDataPlacedPc.h"
#include "game/core/SceneList.h"
#include "game/ui/UI_PANEL.h"

namespace Excel {
struct BossRaidGroup;
struct GuildBattleMonsterData;
}  // namespace Excel

/// What the two raids do differently.
struct RaidForm {
  SceneList mode;
  bool carriesOver;      ///< whoever was struck down stays down in the next attempt, and the boss keeps his wounds
  bool opensWithPortal;  ///< the camera finds the team; otherwise the fight begins at once
  bool throwsBack;       ///< some of the boss's skills throw heroes back
  bool bossWalks;        ///< and strikes between his skills; otherwise he waits in the dark, and stays where he is
  bool byGuild;          ///< the guild's passives help, in place of costumes and of bonuses for raids
  UI_PANEL display;      ///< over the field
  UI_PANEL lobby;        ///< opens when the player is back on the road
};
constexpr RaidForm personalRaid{SceneList::Raid,           true, true, true, false, false, UI_PANEL::QX_RaidMainPanel,
                                UI_PANEL::QX_RaidInfoPanel};
constexpr RaidForm guildRaid{
    SceneList::GuildRaid,       false, false, false, true, true, UI_PANEL::QX_GuildBattleMainPanel,
    UI_PANEL::QX_GuildTeamPanel};

struct RaidPlan {
  const RaidForm* form = &personalRaid;
  float seconds = 0;  ///< for all of it
  int landscape = 0;  ///< StageBG

  // Who fights: the touch hero first. Each has the seat of his place in the list.
  std::vector<int> party;
  struct Seat {
    int SpawnPos = 0;  ///< a point of the group Raid
    AppDataPlacedPc::Place place;
  };
  std::vector<Seat> seats;

  // The boss.
  int group = 0;    ///< his row in his chain: what earlier attempts have done to him counts
  int BossIdx = 0;  ///< his row among the monsters; 0: there is none
  int BossLevel = 1;
  AppDataLevelNPC::Levels levels;
  BigIntegerExtend MaxHp;                                                    ///< before the first attempt
  float CRI = 0, CPOW = 0, DOD = 0, CRIEVADE = 0, CRIDEF = 0, ATTSPEED = 0;  ///< on top of his row's
  std::vector<int> BattleBeginProjectile;                                    ///< whose buffs he has from the beginning
  struct Skill {
    int SkillIndex = 0;
    float SkillTimer = 0;  ///< seconds of his own time that pass before it
  };
  std::vector<Skill> skills;  ///< over and over, in this order
  std::string fog;            ///< around him; an effect

  /// Who comes on the way, in the order of the boss's row: a monster's key counts its place here.
  struct Wave {
    enum Regen : int { SemiBoss = 1, Ambush = 2, Timed = 3, Boss = 4, AmbushAnew = 5 };
    int LevelID = 0;
    AppDataLevelNPC::Levels levels;
    int RegenType = 0;
    float RegenParameter = 0;  ///< the place that the touch hero must pass, or a time
    float DelayedRespawn = 0;  ///< seconds from there until they come
  };
  std::vector<Wave> waves;

  const Seat* SeatOf(int hero) const;
  /// Takes levels off everybody who fights for the boss, and off him: what his opponents' bonuses come to. Each hero
  /// adds whole levels only, the guild its fraction, too, and only the sum is cut.
  void Weaken(const std::vector<float>& byHeroes, float byGuild);

  /// The attempt that the player stands before, in a mode. Without a boss: BossIdx is 0.
  static RaidPlan OfPresent(SceneList mode);
  static RaidPlan Of(const Excel::BossRaidGroup& boss);
  static RaidPlan Of(const Excel::GuildBattleMonsterData& boss);
};
