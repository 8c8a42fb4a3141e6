#pragma once
// The closed lists of the battlefield. Tables, events and stat records carry their values.

/// The side of whatever stands on the battlefield.
enum class UNIT_GENERIC : int { NONE = 0, PC_UNIT = 101, NPC_UNIT = 102, PROJECTILE = 201 };

/// What a character is on the battlefield, as its row says (CharType).
enum class UNIT_TYPE : int { NONE = 0, Normal = 1, Car = 2, Barricade = 3 };

enum class UNIT_STATE : int {
  NONE = 0,
  IDLE = 1,        ///< looks for somebody to strike
  MOVE = 2,        ///< walks up to him
  ATTACK_ING = 3,  ///< the clip of the blow plays
  ATTACK_END = 4,
  ATTACK_DELAY = 5,  ///< the pause after it
  DEAD = 6,
  STUN = 7,
  FALL = 8,          ///< jumps in from above
  SPAWN_MOVE = 9,    ///< walks, or drives, to its place
  SPAWN_CALL = 10,   ///< the touch hero: the door opens
  SPAWN_CLOSE = 11,  ///< and closes
  TOUCH_APPROACH = 12,
  TOUCH_RETREAT = 13,  ///< back to its place, but ready to strike
  HIDE_MOVE = 14,      ///< leaves the field
  HIDE_OPEN = 15,
  HIDE_CLOSE = 16,
  RAID_ENTER = 17,
  RAID_DEPORT_HIDE = 18,  ///< a raid boss has made it vanish
  PUSH_ATTACK = 19,
  DASH = 20,
  KNOCK_BACK = 21,
};

/// What a unit can be asked to play. Which clip that is, its animation row says.
enum class UNIT_ANI : int {
  NONE = 0,
  IDLE = 1,
  RUN = 2,
  DIE = 3,
  SKILL = 4,
  KNOCK_BACK = 5,
  STUN = 6,
  FALL = 7,
  SPAWN = 8,
};

/// Whose decoy a unit is.
enum class UNIT_DUMMY_TYPE : int { NONE = 0, PC = 1, NPC = 2 };
