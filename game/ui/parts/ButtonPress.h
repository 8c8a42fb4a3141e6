#pragma once
#include <functional>
#include <vector>

#include "engine/widgets/pointer/EventTrigger.h"
#include "game/core/Prelude.h"

class BasePanel;

/// Repeats its actions while the button is held, faster and faster. It counts frames, not seconds.
class ButtonPress : public Component {
 public:
  void SetEventDelegate(std::function<void()> eventDelegate) { events.push_back(std::move(eventDelegate)); }

  void created() override;
  void disabled() override { OnReleaseButton(); }

 private:
  void OnPressButton();
  void OnReleaseButton();
  Routine PressRoutine();

  static constexpr int firstWait = 30;
  LINK_OPTIONAL(EventTrigger, eventTrigger);
  std::vector<std::function<void()>> events;
  bool isDragOver = false;  // the finger is on the button
  int waitFrame = firstWait;
  Ref<BasePanel> FindParentBasePanel;
};
