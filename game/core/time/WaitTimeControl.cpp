/*
 * Keeps a queue of timers for each key and serves only the head of each queue, once a frame.
 * AddNewTime appends, Serve decides what becomes of the head, and update takes the marked heads
 * away after all keys were served. A queue in the map is never left empty, and Serve and
 * RemoveTimeKey rely on that when they call front().
 */
#include "game/core/time/WaitTimeControl.h"

#include "engine/templates/Templates.h"
#include "game/core/Game.h"
#include "game/core/time/TimeControl.h"

REGISTER_COMPONENT(WaitTimeControl);
FORGET([] { WaitTimeControl::Ins.reset(); });

void WaitTimeControl::created() { Ins = this; }

void WaitTimeControl::AddNewTime(TimeAddType addType, const std::string& TimeTypeKey, Test ActionControl,
                                 Progress doingTime, std::function<void()> Finish) {
  auto& queue = TimeDicList[TimeTypeKey];
  if (!queue.empty() && addType == TimeAddType::StopNew) return;
  queue.push_back({addType, std::move(ActionControl), std::move(doingTime), std::move(Finish)});
}

void WaitTimeControl::RemoveTimeKey(const std::string& TimeTypeKey, bool force) {
  auto found = TimeDicList.find(TimeTypeKey);
  if (found == TimeDicList.end()) return;
  // Only the callback goes now. The timer itself stays until update pops it, since Serve may be
  // holding a reference to it.
  if (force) found->second.front().Finish = nullptr;
  removeType.push_back(TimeTypeKey);
}

void WaitTimeControl::update() {
  std::vector<std::string> keys;  // a timer may add others
  for (auto& [key, queue] : TimeDicList) keys.push_back(key);
  for (auto& key : keys) Serve(key, TimeControl::CurTime);

  for (auto& key : std::exchange(removeType, {})) {
    auto found = TimeDicList.find(key);
    if (found == TimeDicList.end()) continue;
    found->second.pop_front();
    if (found->second.empty()) TimeDicList.erase(found);
  }
}

void WaitTimeControl::Serve(const std::string& key, double now) {
  TimeList& head = TimeDicList[key].front();  // stands until the end of the frame, whatever is added
  bool follows = TimeDicList[key].size() > 1;
  bool removed = follows && head.addType == TimeAddType::AddNew_OldRemove;
  bool finished = !removed && ((follows && head.addType == TimeAddType::AddNew_OldCall) || head.ActionControl(now));
  // The timer still holds its key while Finish runs: another one added there under the same key
  // starts in the next frame at the earliest, and a StopNew one is dropped.
  if (finished && head.Finish) head.Finish();
  if (removed || finished)
    removeType.push_back(key);
  else
    head.doingTime(now);
}
