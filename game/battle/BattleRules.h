#pragma once
// What the battles of the game's modes do differently, as plain values. The battlefield and everything that fights on
// it ask these, never which mode is running. A mode states its own in a .cpp of its own room, naming only what differs:
//
//   BATTLE_RULES(PvP, {.lostWithout = Anchor::anyHero, .heroesMove = true});
//
// What is more than a value is an operation of MainBattle or of a unit, which the mode's class replaces.
#include "game/core/SceneList.h"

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

  bool HasBarricade() const { return lostWithout == ::Anchor::barricade; }

  static const BattleRules& Of(SceneList mode);  ///< the usual ones for who has stated none
  /// Those of the battle that lives; the usual ones while there is none.
  static const BattleRules& Now();
  /// For the battle's controller: when it begins, and with none when it ends. They are kept by reference.
  static void SetNow(const BattleRules* rules);

  static bool Register(SceneList mode, const BattleRules& rules);
};

#define BATTLE_RULES(MODE, ...) \
  [[maybe_unused]] static const bool rulesOf##MODE = BattleRules::Register(SceneList::MODE, BattleRules __VA_ARGS__)
