/*
 * Checks that the mine appears only once the turbo is owned for ever, and that each filling is
 * paid a single time.
 */
#include "game/stage/mine/QX_AutoGoldCollector.h"

#include <gtest/gtest.h>

#include "game/services/playtime/AdvertAttendent.h"
#include "game/stage/battle/TestRoad.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/BasePanel.h"
#include "game/ui/UICtrl.h"

namespace {

struct DiamondMine : testing::Test, TestRoad {};

TEST_F(DiamondMine, GivesItsDiamondsOnceAndFillsAnew) {
  StandAt(30);
  auto* mine = UICtrl::Inst->GetComponetPanel(UI_PANEL::QX_AssetPanel)->node().find<QX_AutoGoldCollector>();
  ASSERT_TRUE(mine);
  EXPECT_FALSE(mine->node().active());
  run("give SHOP_BUFF -1 110");  // the turbo for ever
  EXPECT_TRUE(mine->node().active());
  int diamonds = int(Excel::SheetList::Inst->dic_CONST->GemMineCount);
  for (int filling = 1; filling <= 2; filling++) {
    // The second tap finds the timer running again and must add nothing: after two fillings the
    // sum is 2 * diamonds, not 4.
    for (int tap = 0; tap < 2; tap++) mine->OnClickReceiveBtn();
    EXPECT_EQ(Owned(REWARD_TYPE::DIAMOND), filling * diamonds);
    run("close QX_RewardGetPanel");
    // Puts the end of the wait into the past, so the next round starts with a full mine.
    Account::Inst->advert->NextDiamondGetTime = 0;
  }
}

}  // namespace
