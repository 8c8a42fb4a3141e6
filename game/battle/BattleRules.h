#pragma once
// What the game's modes do differently, as plain values. The field, who fights on it and the screens around it ask
// these, never which mode is running. A mode states its own in a .cpp of its own room, naming only what differs:
//
//   BATTLE_RULES(PvP, {.lostWithout = ::Anchor::anyHero, .heroesMove = true});
//
// What is more than a value is an operation of MainBattle or of a unit, which the mode's class replaces.
#include "game/core/SceneList.h"

class Road;
namespace Excel {
class CONSTDic;
}

/// Whose end is the heroes' defeat.
enum class Anchor {
  anyHero,    ///< the last hero's
  barricade,  ///< the barricade's, whoever else still stands
  car,        ///< the car's, or that of everyone beside it
  never,      ///< nobody's: such a battle is lost by time or by an order only
};

/// What part of a blow counts that is larger than its target's highest damage for one blow.
enum class Recount {
  none,
  stage,  ///< by the constants of the main stage
  run,    ///< by those of the run mode
};

/// For whom a search leaves flying units out.
enum class FlyersHiddenFrom {
  nobody,
  whoCannotHitThem,  ///< whose record cannot attack the air
  melee,
};

/// How a search measures.
enum class Distance {
  full,
  sidewaysToFind,  ///< whether somebody is near enough to be found goes by x alone
  sideways,        ///< x alone, always
};

/// Which of the player's boosts a mode knows; each step adds to those before it.
enum class Boosts {
  speed,   ///< how fast the battle goes. No other counts
  skills,  ///< skills by themselves
  waves,   ///< monsters that come sooner
  party,   ///< all that help in a fight
  income,  ///< what brings gold, souls and levels
};

/// Where the rest of a hero's cooldown stands.
enum class CooldownKept {
  inBattle,   ///< it ends with the battle
  withHero,   ///< it goes on through a restart, as does his revival
  inDungeon,  ///< in the infinity dungeon's own part of the account
};

/// The constants that say how often a hero's first and second skill may be used in a battle; none: as often as he can.
struct SkillUses {
  float Excel::CONSTDic::* first = nullptr;
  float Excel::CONSTDic::* second = nullptr;
};

struct BattleRules {
  // How it begins and ends.
  ::Anchor lostWithout = ::Anchor::anyHero;
  bool heroesBeginIt = false;  ///< placing the heroes (InitPC) begins the battle
  bool walksInBefore = false;  ///< heroes walk in and out while the battle is IDLE; otherwise everybody stands still
  bool scrolls = false;        ///< the field moves along: heroes who walk off ask for the fade, areas reach to
                               ///< BarricadePosition + 2 instead of the edge of the view

  // Who is aimed at.
  bool barricadeIsTheAim = false;    ///< of monsters and their areas; what heroes steal heals it, too
  bool shotsPassHeroes = true;       ///< on its way a monster's shot touches only the barricade
  bool touchHeroIsNoTarget = false;  ///< of searches and passing shots; areas hit him all the same
  bool beyondBarricade = false;      ///< targets may stand beyond BarricadePosition
  bool findsArriving = false;        ///< targets may still be falling or walking in
  Distance distance = Distance::full;
  FlyersHiddenFrom flyers = FlyersHiddenFrom::nobody;
  bool frontCannotHitFlyers = false;  ///< the heroes in the first two places
  bool skillsTakeGroundFirst = false;

  // What a blow does.
  Recount recount = Recount::none;
  bool monsterAtkMinus = true;      ///< the account's AC_STAGE_MONSTER_ATK_MINUS lowers percent damage
  bool weakNormalAttacks = false;   ///< those of party heroes have rate 0: each does the least damage
  bool edgeOfViewIsPeace = false;   ///< who stands at the edge of the view does not strike
  bool heroesMove = false;          ///< party heroes walk to their targets
  bool skillsWhileWalking = false;  ///< a walking hero may fire his skill
  bool skillsDarkenField = true;    ///< a party hero's skill slows and darkens everything around him

  // What else counts.
  bool encounterBuffs = true;  ///< the buffs of the present stage; without them bars show no type either
  bool turboSpeed = true;      ///< turbo hastens the battle and the monsters' walk
  bool turboWaves = false;     ///< turbo shortens the time between waves
  ::Boosts boosts = ::Boosts::party;
  ::SkillUses skillUses = {};
  CooldownKept cooldowns = CooldownKept::inBattle;
  bool accountCutsCooldowns = true;  ///< what the player owns shortens them

  // What is around it.
  const Road* road = nullptr;   ///< whose waves are fought; none in a battle beside the roads
  bool partyLends = false;      ///< heroes have places to fight and places to lend their stats
  bool ownButtons = false;      ///< for skills; taps are told as S2_TOUCH_ATTACK_HIT and charge nothing
  bool secondMotions = false;   ///< skills move as SeqNo_S2 says, if it does
  bool touchHeroFights = true;  ///< along with the party
  bool touchHeroStays = false;  ///< when the field is cleared between two waves

  bool HasBarricade() const { return lostWithout == ::Anchor::barricade; }
  /// Where the player is at home: here the menus and the tutorial lead him, and income comes in.
  bool IsMainStage() const;

  static const BattleRules& Of(SceneList mode);  ///< the usual ones for who has stated none
  /// Those of the battle that lives; while there is none, those of the present mode.
  static const BattleRules& Now();
  /// For the battle's controller: when it begins, and with none when it ends. They are kept by reference.
  static void SetNow(const BattleRules* rules);

  static bool Register(SceneList mode, const BattleRules& rules);
};

#define BATTLE_RULES(MODE, ...) \
  [[maybe_unused]] static const bool rulesOf##MODE = BattleRules::Register(SceneList::MODE, BattleRules __VA_ARGS__)
