#pragma once

/// What the simple player of `play` does in the run mode: he goes to the open area in which he has come farthest, lets
/// his best heroes lend him their stats, taps, learns what he can pay, takes the best five skills along, and tries the
/// boss whenever he has a coin and the last lap was easy.
class SimpleRunner {
 public:
  void Look();                                           ///< now and then
  static inline bool usesSkills = true, borrows = true;  ///< what he does without, for comparison

 private:
  void ChooseParty();
  void ChooseSkills();
  void TeachParty();
  void Strike();
  void TryBoss();

  int lastWave = 0;
  float leastHp = 1;     // of the touch hero in this lap
  bool wasEasy = false;  // the last one
  double lastParty = -1e9;
};
