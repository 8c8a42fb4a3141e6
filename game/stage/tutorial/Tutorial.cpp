/*
 * Rebuilds the shared list of open tutorial steps, which points to the table's rows and does not
 * own them.
 */
#include "game/stage/tutorial/Tutorial.h"

#include "game/core/Game.h"
#include "game/stage/tutorial/MenuNotifi.h"

TABLE(Tutorial)

FORGET([] { Excel::TutorialDic::TutorialSheet.clear(); });

void Excel::TutorialDic::InitTutorialList(const MenuNotifi& done) const {
  TutorialSheet.clear();
  for (const Tutorial& step : Values())
    if (!done.IsDone(step)) TutorialSheet.push_back(&step);
}
