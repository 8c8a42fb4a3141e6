#pragma once
#include <vector>

#include "game/core/Prelude.h"
#include "game/core/text/NameList.h"

/// Hides things of the scene for as long as it shows: objectNames="TurboMode, RunButton". Those that do not show when
/// it appears are left alone.
class TutorialRealObjController : public Component {
 public:
  void enabled() override;
  void disabled() override;
  void destroyed() override { originState.clear(); }

 private:
  SETTING(NameList, objectNames, {});
  std::vector<Ref<Node>> originState;  // that it has hidden
};
