#include "game/hud/QX_RightShortCutPositioner.h"

#include <algorithm>

#include "engine/widgets/pointer/Inspect.h"
#include "game/core/events/GameEventSubject.h"
#include "game/stage/TurboMode.h"
#include "game/stage/battle/TestRoad.h"

namespace {

/// Quest, mine and boost, each shown and hidden in turn: one below the other, in this order and without a gap.
TEST(QX_RightShortCutPositioner, LeavesNoGap) {
  TestRoad road;
  road.run("skip-tutorial all");
  road.run("stage 301");
  Account::Inst->turboMode->UnLimited = true;
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_TURBOMODE_ONOFF);
  road.Pass(1);
  const char* names[] = {"OnclickOpenDailyQuest", "OnClickReceiveBtn", "OnClickButtonControl"};
  std::vector<Node*> buttons;
  for (const char* name : names) buttons.push_back(findShown(road.world, name).at(0).node);
  const float top = findShown(road.world, names[0])[0].rect.top(), slot = 82;
  for (unsigned shown = 0; shown < 8; shown++) {
    for (unsigned i = 0; i < 3; i++) buttons[i]->parent()->setActive(shown >> i & 1);
    GameEventSubject::SendGameEvent(GameEventType::REFRESH_SHOP_ITEM);
    road.Pass(0.1);
    float next = top;
    for (unsigned i = 0; i < 3; i++) {
      auto found = findShown(road.world, names[i]);
      ASSERT_EQ(!found.empty(), bool(shown >> i & 1)) << names[i];
      if (found.empty()) continue;
      EXPECT_NEAR(found[0].rect.top(), next, 0.5) << names[i] << " of " << shown;
      next -= slot;
    }
  }
}

/// His boost is there from the first moment on, before the panel that shows it has opened.
TEST(QX_RightShortCutPositioner, LeavesTheMineFreeForWhoeverComesBack) {
  TestRoad road;
  road.run("skip-tutorial all");
  road.run("stage 301");
  Account::Inst->turboMode->UnLimited = true;
  road.run("save");
  road.run("restart");
  road.run("enter");
  road.Pass(1);
  EXPECT_GT(findShown(road.world, "OnClickReceiveBtn").at(0).rect.y,
            findShown(road.world, "OnClickButtonControl").at(0).rect.top());
}

}  // namespace
