#pragma once
class Character;

/// Whom the limits of Excel::LvUpLimitDic wait for: the lowest hero below the step that this level, or grade, stands
/// on. None when nobody is.
const Character* WhoIsBehindInLevel(int level);
const Character* WhoIsBehindInGrade(int grade);
