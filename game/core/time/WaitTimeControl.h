#pragma once
#include <functional>
#include <list>
#include <map>
#include <string>
#include <vector>

#include "game/core/Prelude.h"

/// Named timers, served once a frame with the game time. Those of one key wait for each other in a queue.
class WaitTimeControl : public Component {
 public:
  /// What becomes of a timer that runs when another one is added under its key. The one that runs decides.
  enum class TimeAddType : int {
    AddNew_OldRemove = 0,  ///< it goes
    AddNew_OldCall = 1,    ///< it finishes at once
    AddNew_OldAfter = 2,   ///< it runs to its end first
    StopNew = 3,           ///< of a new timer: it is dropped when the key is taken
  };
  using Test = std::function<bool(double now)>;
  using Progress = std::function<void(double now)>;

  static inline Ref<WaitTimeControl> Ins;

  /// Runs `doingTime` every frame until `ActionControl` answers true, then `Finish`.
  void AddNewTime(TimeAddType addType, const std::string& TimeTypeKey, Test ActionControl, Progress doingTime,
                  std::function<void()> Finish = {});
  /// With force the present timer does not finish.
  void RemoveTimeKey(const std::string& TimeTypeKey, bool force);

  void created() override;
  void update() override;

 private:
  struct TimeList {
    TimeAddType addType;
    Test ActionControl;
    Progress doingTime;
    std::function<void()> Finish;
  };
  void Serve(const std::string& key, double now);

  std::map<std::string, std::list<TimeList>> TimeDicList;
  std::vector<std::string> removeType;  // one entry for each timer that goes at the end of this frame
};
