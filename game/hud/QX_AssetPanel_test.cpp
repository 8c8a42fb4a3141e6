/*
 * Drives the main screen on a TestRoad and compares its labels with the state of the battle and
 * the account. Changes come in as game events, console commands or direct calls on the account.
 * Where a label follows in a later frame, a Pass(0.1) lies between cause and check. The test of
 * the charge reads no label but the gauge of the touch hero itself.
 */
#include "game/hud/QX_AssetPanel.h"

#include <gmock/gmock.h>

#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/core/events/GameEventSubject.h"
#include "game/hud/QX_AssetPanel_TouchAttack.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/stage/battle/TestRoad.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;
using testing::ElementsAre;
using testing::HasSubstr;
using enum GameEventType;

namespace {

struct MainScreen : testing::Test, TestRoad {
  std::string Says(const std::string& name) { return run("text QX_AssetPanel/" + name); }
};

TEST_F(MainScreen, HidesItsSectionsWhichGoOnListening) {
  GameEventSubject::SendGameEvent(ASSETPANEL_UI_EVENT, false);
  Pass(0.1);
  EXPECT_THROW(Says("LB_wave"), std::exception);
  // The stage changes while the sections are hidden, so a right "3/5" afterwards shows that they
  // kept up unseen.
  StandAt(3);
  GameEventSubject::SendGameEvent(ASSETPANEL_UI_EVENT, true);
  Pass(0.1);
  EXPECT_THAT(Says("LB_wave"), HasSubstr("3/5"));
}

/// Whatever their number: none more, and none less.
TEST_F(MainScreen, CountsTheTapsThatLoadTheSkill) {
  auto& skill = const_cast<Excel::Active&>(*SheetList::Inst->dic_Active->TryGetValue(301001));
  for (int taps : {12, 3, 7, 0}) {
    skill.SkillActiveCount_MainChar = taps;
    // Has to bring the gauge below 1 again, since the round before left it full; otherwise needed
    // would stay 0.
    GameEventSubject::SendGameEvent(ASSETPANEL_CHANGE_TOUCHATTACK_SKILL);
    int needed = 0;
    while (TouchAttack::Ins->autoSkillGauge < 1 && needed < 50) {
      // Set before each blow, because the flag holds for the next one only. The limit of 50 ends
      // the loop if the gauge never fills.
      QX_AssetPanel_TouchAttack::addChargeFlag = true;
      GameEventSubject::SendGameEvent(PC_UNIT_TOUCH_ATTACK);
      needed++;
    }
    // A sheet value of 0 falls back to 10 taps.
    EXPECT_EQ(needed, taps ? taps : 10);
  }
  skill.SkillActiveCount_MainChar = 10;
}

TEST_F(MainScreen, ATapOnABoostChangesTheBattleAtOnceAndSaysHow) {
  run("give SHOP_BUFF 1800 10");
  run("give SHOP_BUFF 1800 11");
  StandAt(1);
  std::vector<float> speeds{battle().TimeScale()};
  for (int i = 0; i < 3; i++) {
    run("click OnClick_BuffTypeChange");
    speeds.push_back(battle().TimeScale());
    if (speeds.back() > 1) EXPECT_THAT(Says("LBScale"), HasSubstr(speeds.back() == 2 ? "x2" : "x1.5"));
    EXPECT_THAT(run("text LBText"), HasSubstr(speeds.back() == 2   ? "twice the speed"
                                              : speeds.back() == 1 ? "Off"
                                                                   : "1.5 times the speed"));
  }
  // Sorted, so the order of the cycle does not matter. Three taps go once round three states: from
  // 2 over 1.5 and 1 back to 2, for example, which is why 2 stands twice.
  std::ranges::sort(speeds);
  EXPECT_THAT(speeds, ElementsAre(1, 1.5, 2, 2)) << "each in turn, then none, then the first again";
}

TEST_F(MainScreen, TellsHowManyKindsOfBoxesWait) {
  run("give CHARACTER 1 1001");  // who can take their weapons
  std::vector<int> boxes;
  for (auto& [box, levels] : SheetList::Inst->dic_ArmsBox->Boxes())
    if (boxes.size() < 3 && SheetList::Inst->dic_ArmsBox->GetBox(box)) boxes.push_back(box);
  // Two of each of three kinds make six boxes, so a 3 on the label can only mean kinds.
  for (int box : boxes) Account::Inst->boxInven->AddBoxInven(box, 2);
  Pass(0.1);
  EXPECT_THAT(Says("InventoryCount"), HasSubstr("3"));
  Account::Inst->boxInven->GetAchiReward(boxes[0], TabItemList::Reward_Inventory);
  Pass(0.1);
  EXPECT_THAT(Says("InventoryCount"), HasSubstr("2"));
}

}  // namespace
