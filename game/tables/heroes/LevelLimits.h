#pragma once
class Character;

/// Whom the limits of Excel::LvUpLimitDic wait for: the lowest hero below the step that this level, or grade, stands
/// on. None when nobody is.
const Character* WhoIsBehindInLevel(int level);
const Character* WhoIsBehindInGrade(int grade);

/// For whom somebody waits who rises by himself: a hero behind him whose switch is off. None when he can rise, or when
/// the other will follow by himself.
const Character* WhoHoldsUpTheSwitchOf(const Character& hero);
const Character* WhoHoldsUpTheSwitches();  ///< the same for whoever waits
