// The arrow of the guide on the main screen, as it is shipped: at every step and two shapes of the window.
#include <algorithm>
#include <map>
#include <set>

#include "engine/widgets/pointer/Inspect.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/hud/modes/ModeCard.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/battle/TestRoad.h"
#include "game/stage/track/QX_StageReward.h"
#include "game/stage/tutorial/QX_TutorialObject.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/menu/btnOpenPopup.h"
#include "game/ui/parts/QX_ToolTipTouchControl.h"

namespace {

/// The button that each step means: by the panel that it opens, or the operation that it calls.
const std::map<std::string, std::vector<int>> doors = {
    {"QX_TeamLevelUp", {4, 5, 8, 16, 20, 24}},
    {"QX_GameInfoPanel", {2, 10, 12, 13, 17, 21, 25, 38, 41}},
    {"Onclick_TouchTurbo", {9}},
    {"QX_TimePanel", {18}},
    {"QX_EventPanel", {22}},
    {"OnClick_Achivement", {26}},
    {"QX_ShopPanel", {27}},
    {"QX_CostumePanel", {29}},
    {"QX_DungeonListPanel", {33, 40}},
    {"QX_OptionPanel", {34}},
    {"QX_AccountInfoPanel", {35, 45}},
    {"OnClickButtonControl", {42}},
    {"QX_PvPInfoPanel", {47}},
};

struct GuideArrow : testing::Test, TestRoad {
  GuideArrow() {
    run("skip-tutorial all");
    run("stage 601");  // all modes are open
    Pass(2);
    run("pause on");  // nobody loses, and so nobody gives advice
  }

  static bool Leads(const Shown& button, const std::string& door) {
    auto* menu = button.node->get<btnOpenPopup>();
    return (menu && menu->GetPanelIDStr() == door) || std::ranges::count(button.clicks, door);
  }

  /// What is wrong with it at this moment; empty when it points at the door and at nothing else.
  std::string Fault(const std::string& door, Vec2 size) {
    auto all = allShown(world);
    auto arrow = std::ranges::find(all, "PointerPicture", &Shown::name);
    auto target = std::ranges::find_if(all, [&](auto& shown) { return Leads(shown, door); });
    if (target == all.end()) return "there is no " + door;
    if (arrow == all.end()) return "there is no arrow";
    const float unit = device.size.y / 720;
    const Rect at = arrow->rect.cut({0, 0, device.size.x, device.size.y});
    if (std::abs(at.w * at.h / (unit * unit) - size.x * size.y) > 1)
      return fmt::format("only {} x {} of it are in the window", at.w, at.h);
    const float near = 30 * unit;
    Rect around{target->rect.x - near, target->rect.y - near, target->rect.w + 2 * near, target->rect.h + 2 * near};
    if (around.cut(at).empty()) return "it is not at its target";
    for (auto& other : all)
      if (other.type == "button" && !other.node->below(*target->node) && !other.rect.cut(at).empty() &&
          !other.rect.contains(target->rect.centre()))  // it covers the screen
        return "it touches " + other.path;
    return {};
  }
  /// Through a whole swing.
  std::string FaultWithin(const std::string& door, Vec2 size = {52, 58}) {
    Pass(0.5);
    for (int i = 0; i < 10; i++) {
      if (std::string fault = Fault(door, size); !fault.empty()) return fault;
      Pass(0.1);
    }
    return {};
  }
};

TEST_F(GuideArrow, PointsAtWhatEachStepMeansAndAtNothingElse) {
  run("give CHARACTER 1 1001");
  Pass(1);
  run("close QX_SpeechPanel");
  run("give WEAPON 1 1007");
  for (const char* shape : {"1280 720", "2400 1080"}) {
    run(std::string("size ") + shape);
    for (int step = 1; step <= 47; step++) {
      run("quests " + std::to_string(step));
      auto door = std::ranges::find_if(doors, [&](auto& one) { return std::ranges::count(one.second, step) > 0; });
      if (door != doors.end()) {
        EXPECT_EQ(FaultWithin(door->first), "") << "step " << step << " at " << shape;
      } else {
        Pass(0.5);
        EXPECT_TRUE(findShown(world, "PointerPicture").empty())
            << "step " << step << " is a gift, or done in the battle";
      }
    }
  }
}

/// A boss leaves boxes all the time: they are no reason to send somebody away who has the weapon already.
TEST_F(GuideArrow, GoesFromTheBoxToTheWeapon) {
  run("give CHARACTER 1 1001");
  Pass(1);
  run("close QX_SpeechPanel");
  run("quests 2");
  run("give ARMS_BOX 2 1");
  run("give ARMS_BOX 1 21");
  run("give WEAPON 1 1007");
  EXPECT_EQ(FaultWithin("OnClick_Inventory"), "");
  Account::Inst->boxInven->GetAchiReward(21, TabItemList::NONE);
  run("back");
  EXPECT_EQ(FaultWithin("QX_GameInfoPanel"), "");
}

/// She holds the best that there is: the next box may bring a finer one, and until then nobody is sent anywhere.
TEST_F(GuideArrow, LeadsToNoWeakerWeapon) {
  run("give CHARACTER 1 1001");
  Pass(1);
  run("close QX_SpeechPanel");
  run("give WEAPON 1 1007");
  run("quests 10");
  EXPECT_EQ(FaultWithin("QX_GameInfoPanel"), "");
  Account::Inst->characters->TryGetValue(1001)->weapon = 1007;
  run("quests 10");
  Pass(1);
  EXPECT_TRUE(findShown(world, "PointerPicture").empty());
  run("give ARMS_BOX 1 2");
  EXPECT_EQ(FaultWithin("OnClick_Inventory"), "");
}

TEST_F(GuideArrow, FollowsItsButtonAndHidesWithIt) {
  run("quests 18");
  EXPECT_EQ(FaultWithin("QX_TimePanel"), "");
  Node& button = *findShown(world, "iconSandClock")[0].node;
  button.setPosition(button.position() - Vec3{0, 300, 0});
  EXPECT_EQ(FaultWithin("QX_TimePanel"), "");
  button.setActive(false);
  Pass(0.5);
  EXPECT_TRUE(findShown(world, "PointerPicture").empty());
  button.setActive(true);
  EXPECT_EQ(FaultWithin("QX_TimePanel"), "");
}

/// Where there is nothing to press, a touch says how the step is done.
TEST_F(GuideArrow, SaysWhereWhatItWantsCanBeFound) {
  auto said = [&](int wave, int step) {
    run("stage " + std::to_string(wave));
    run("quests " + std::to_string(step));
    Pass(0.5);
    EXPECT_TRUE(findShown(world, "PointerPicture").empty()) << "step " << step;
    Node& button = *findShown(world, "ActionButton").at(0).node;
    return button.find<QX_ToolTipTouchControl>()->description();
  };
  auto text = [](const char* key) { return LocalizationUI::GetUiText(key); };
  constexpr int garrick = 15, legend = 14, tilda = 19, kingdom = 40;
  Account::Inst->loopStageNum->MaxClearStage = 1;
  EXPECT_EQ(said(130, garrick), text("UI_GUIDE_PLAY_ON")) << "his wave is not won yet";
  EXPECT_EQ(said(131, garrick), text("UI_GUIDE_ON_ROAD"));
  EXPECT_EQ(said(131, legend), text("UI_GUIDE_ON_ROAD"));
  EXPECT_EQ(said(131, tilda), text("UI_GUIDE_PLAY_ON"));
  QX_StageReward::GetAllStageReward();
  EXPECT_EQ(said(191, tilda), text("UI_GUIDE_ON_ROAD"));
  EXPECT_EQ(said(520, kingdom), ModeCard::LockOf(UI_PANEL::QX_CKPanel));
  EXPECT_FALSE(ModeCard::LockOf(UI_PANEL::QX_CKPanel).empty());
}

/// The steps of the tutorial and the advice after a defeat point in the same way.
TEST_F(GuideArrow, SoDoTheFingersOfTheTutorial) {
  const std::map<std::string, std::string> buttons = {
      {"ToReward", "OnClick_RewardBtn"},  {"ToRun", "OnClick_Button"},  {"ToStock", "OnClick_Inventory"},
      {"ToHeroes", "QX_GameInfoPanel"},   {"ToGuild", "QX_GuildPanel"}, {"ToTeam", "QX_TeamLevelUp"},
      {"ToGift", "OnClickButtonControl"},
  };
  std::set<std::string> seen;
  for (const char* shape : {"1280 720", "2400 1080"}) {
    run(std::string("size ") + shape);
    for (auto& step : Excel::SheetList::Inst->dic_Tutorial->Values()) {
      auto button = buttons.find(step.Target);
      if (button == buttons.end()) continue;
      BasePanel* speech = QX_TutorialObject::ShowTutorialObject({&step});
      EXPECT_EQ(FaultWithin(button->second, {68, 68}), "") << "step " << step.ID << " at " << shape;
      speech->EndPanel();
      seen.insert(step.Target);
    }
  }
  EXPECT_EQ(seen.size(), buttons.size());
}

}  // namespace
