#pragma once
// Somebody who plays the main stage as a simple player would, for as long as wanted: closes what a player closes, takes
// what is due, fields who has found the better weapon, buys the cheapest step for those who fight, fires skills at
// bosses, and tries again after a loss. Heroes he raises by the operations behind their buttons. Habits make another
// player of him: one who follows the guide and spends, or who cares for two heroes only.
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/core/time/DateTime.h"
#include "game/stage/play/GuideDiary.h"
#include "game/stage/play/Spender.h"

namespace engine {
class Driver;
}

class Character;
struct Outing;
class SimpleRunner;

class SimplePlayer {
 public:
  struct Habits {
    bool isGuided = false;         ///< follows the guide, takes all gifts, and spends whatever piles up
    bool shops = true;             ///< if so: also in the shops, and he watches an ad a day
    int trained = 0;               ///< so many heroes he cares for, and no others; 0: for all who fight
    bool runs = false;             ///< in the run mode, as soon as he may
    const Outing* only = nullptr;  ///< goes out there and nowhere else, and cares for all his heroes alike
    bool goesOut = true;           ///< if he is guided: into every mode that is open
  };
  SimplePlayer(Driver& playing, Habits his);
  ~SimplePlayer();

  /// Somebody may want to know of every stage that he comes to.
  static inline std::function<void(int stage)> Arrived;

  /// Answers a row for each stage that was left behind, and one for the present. Throws DriverError when the battle
  /// stands still.
  std::vector<std::string> Play(double seconds);
  /// Plays so long each day, and is away for the rest of it. Answers a row for each day.
  std::vector<std::string> PlayDays(int days, double secondsADay);
  /// What he has to tell beside that: the steps of the guide, what he bought, and what piled up unused.
  std::vector<std::string> Diary() const;
  std::string Income() const;  ///< gold and karma of an hour, since he sat down

 private:
  struct Stage {
    int number = 0;
    double begun = 0;
    int tries = 1, lostByTime = 0;
    std::vector<std::string> news;
  };

  void BeAway(double seconds);
  void Look();
  bool Close();  // something was in the way
  void TakeAll(const char* button);
  void OpenGifts();
  void OpenSacks();
  void ChooseParty();
  bool IsTrained(const Character& fighter) const;
  void Spend();
  void FireSkills();
  void TakeGiftOfTheRoad();
  void GoOut();
  void TryGreatBoss();
  void WatchGreatBoss();
  void Watch();
  void NoteStage();
  void NoteEnd(GameEvent& ge);
  Hearings hears{{GameEventType::BATTLE_END, {this, &SimplePlayer::NoteEnd}}};
  void NoteNews();
  std::string Row(const Stage& of, double until) const;
  double Now() const;
  std::string Party() const;  // its highest level and grade, and how many

  Driver& driver;
  Habits habits;
  std::optional<GuideDiary> guide;
  std::optional<Spender> spender;
  std::unique_ptr<SimpleRunner> runner;
  BigIntegerExtend goldBefore, karmaBefore;  // that he had ever earned
  double playedBefore = 0;                   // on other days
  Stage stage;
  std::vector<std::string> rows;
  int lastWave = 0;
  std::size_t monsters = 0;
  double lastChange = 0;
  std::set<std::string> met;  // of heroes, monsters, landscapes ...
  double start = 0, lastGifts = 0, lastFinger = -10, lastOuting = 0;
  std::vector<std::string> outings;  // what came of them
  int defeats = 0, gifts = 0;
  std::vector<std::string> sacks;  // what the gold and karma in them bought

  /// Ahead of him, at the next hundred.
  struct GreatBoss {
    int stage = 0;   // at whom he has a try; 0: at none
    int from = 0;    // where he last had one
    float left = 1;  // of the boss's HP
    DateTime day;    // of the last try
  } great;

  // What a day has brought.
  struct Day {
    std::vector<std::string> news, tries;
    int stage = 0, slowest = 0;
    double minutes = 0, longest = 0;  // in the one and in the other
  } day;
  double lastNote = 0, lastEnd = 0;
  struct {
    double minutes = 0;
    int wave = 0;
  } longestWave;
};
