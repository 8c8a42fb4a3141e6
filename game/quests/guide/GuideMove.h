#pragma once

/// What the arrow of the guide can point at: the ways to these panels. Each of them says when it has opened:
///
///   TellGuide(GuideMove::Shop);
enum class GuideMove : int {
  Inven = 0,
  TeamSet = 1,
  Upgrade = 2,
  Turbo = 3,
  TimePanel = 4,
  EventPanel = 5,
  AchiPanel = 6,
  Shop = 7,
  Character = 8,
  Dungeon = 9,
  Option = 10,
  Account = 11,
  CKPanel = 12,
  RandBuff = 13,
  PvPPanel = 14,
};
void TellGuide(GuideMove opened);  ///< heard only while the guide has steps left
int HeroOfGuide();                 ///< whose level or grade the present step is about; 0 when it is about nobody
