/*
 * Presses the buttons of a made-up panel and checks when their actions run, what a disabled button
 * says, how the twinkle on a price comes and goes, and how fast a held button repeats. Input is
 * put in as events at a button's place, and frames() then lets time pass, since a confirm button
 * acts only after its press. The counter clicks is not reset within a test, so its expected values
 * build on the steps before.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/draw/Screen.h"
#include "game/account/TestAccount.h"
#include "game/tables/sheets/Display.h"
#include "game/ui/ParticleLifeCycle.h"
#include "game/ui/TestPanels.h"
#include "game/ui/parts/ButtonPress.h"
#include "game/ui/parts/ConfirmBtnControl.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct ButtonTestPanel : BasePanel {
  LINK(ConfirmBtnControl, buy);
  LINK(ConfirmBtnControl, get);
  LINK(ButtonPress, plus);
  LINK(Node, page);
  LINK(ConfirmBtnControl, later);
};
REGISTER_COMPONENT(ButtonTestPanel);

struct Buttons : testing::Test, TestPanels, TestSheets {
  Ref<ButtonTestPanel> panel;
  int clicks = 0;

  Buttons() {
    tables->dic_rewards = Excel::TableReader::Read<Excel::rewardsDic>(
        "5\tGold\tAtlas/Common\tIcon_Coin\t[0]\t[]\t[]\t\t0\t4\tGems\tAtlas/Common\tIcon_Gem\t[0]\t[]\t[]\t\t0");
    addTemplate("UI/QX_CodePanel", R"(
<panel class="ButtonTestPanel">
  <use id="buy" path="UI/Parts/Button" at="0 150"/>
  <use id="get" path="UI/Parts/SmallButton" at="0 0"/>
  <button id="plus" class="ButtonPress" picture="But_Small_B" at="0 -150"/>
  <node id="page" active="false"><use id="later" path="UI/Parts/Button" at="300 0"/></node>
</panel>)");
    panel = dynamic_cast<ButtonTestPanel*>(ui().ShowPanel(UI_PANEL::QX_CodePanel));
    panel->buy->SetEventDelegate([this] { clicks++; });
    frames();
  }
  ConfirmBtnControl& buy() { return *panel->buy; }
  std::vector<Ref<ParticleLifeCycle>> twinkles() { return buy().node().findAll<ParticleLifeCycle>(false); }
};

TEST_F(Buttons, APressRunsTheActionAFrameLater) {
  Vec2 place = placeOf("buy");
  using Kind = InputEvent::Kind;
  // Two taps handed over together must still run the action once.
  device.events = {{Kind::press, place}, {Kind::release, place}, {Kind::press, place}, {Kind::release, place}};
  frames();
  frames();
  EXPECT_EQ(clicks, 1);
}

TEST_F(Buttons, ADisabledButtonDoesNothingButExplainItself) {
  buy().SetText("Buy", "You need more gold");
  buy().SetEnable(false);
  buy().OnClick();  // also when somebody asks by code
  press("buy");
  frames(2);
  EXPECT_EQ(textOf("LBText"), "You need more gold");
  release();
  frames(2);
  EXPECT_EQ(clicks, 0);

  buy().SetEnable(true);
  click("buy");
  EXPECT_EQ(clicks, 1);

  panel->get->SetEventDelegate([this] { clicks++; });
  panel->get->SetEnableTypeSmall(false);
  click("get");
  EXPECT_EQ(clicks, 1);
  // Between the press and its action what it buys was sold.
  buy().SetEventDelegate([this] { clicks += 10; });
  // The press is accepted while the button is enabled and its action comes later, so disabling in
  // between must drop it; otherwise clicks would have grown by 10.
  buy().OnClick();
  buy().SetEnable(false);
  frames(3);
  EXPECT_EQ(clicks, 1);
}

/// A page is filled first, and then shown.
TEST_F(Buttons, WhatIsSaidOfAButtonBeforeItIsSeenStays) {
  panel->later->EnableUnless("You need more gold");
  panel->page->setActive(true);
  frames(2);
  press("later");
  frames(2);
  EXPECT_EQ(textOf("LBText"), "You need more gold");
}

TEST_F(Buttons, TheCurrencyTwinkles) {
  buy().SetPrice(REWARD_TYPE::DIAMOND, "5");  // has no twinkle
  buy().ViewEffect();
  EXPECT_THAT(twinkles(), IsEmpty());
  EXPECT_TRUE(buy().SetPrice(REWARD_TYPE::GOLD, "100"));
  buy().ViewEffect();
  // A second call while the first twinkle is there adds none.
  buy().ViewEffect();
  ASSERT_EQ(twinkles().size(), 1u);
  // Another icon in between makes the next call start a fresh twinkle beside the old one, hence
  // two.
  buy().SetIconText("Icon_Gem", "5");
  buy().SetPrice(REWARD_TYPE::GOLD, "100");
  buy().ViewEffect();
  EXPECT_EQ(twinkles().size(), 2u);
  panel->EndPanel();
  ui().ShowPanel(UI_PANEL::QX_CodePanel);
  frames();
  EXPECT_THAT(twinkles(), IsEmpty());

  EXPECT_TRUE(buy().SetPrice(REWARD_TYPE::GOLD));
  buy().ViewEffect();
  run(2);
  EXPECT_THAT(twinkles(), IsEmpty());
  // False speaks of the icon alone: the cost label is still shown.
  EXPECT_FALSE(buy().SetPrice(REWARD_TYPE::KARMA));  // no row, no icon, no twinkle
  EXPECT_FALSE(findShown(world, "LB_Cost").empty());
  EXPECT_TRUE(findShown(world, "buy/CostIcon").empty());
  EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(Buttons, AHeldButtonRepeatsFasterAndFaster) {
  std::vector<std::uint64_t> fired;
  panel->plus->SetEventDelegate([&] { fired.push_back(world.time().frame); });
  Vec2 place = placeOf("plus");
  device.events = {{InputEvent::Kind::press, place}};
  frames(60);
  std::vector<int> since;
  for (auto frame : fired) since.push_back(int(frame - fired[0]));
  // Waits of 18, 11, 7, 5, 3, 2, 2 and 2 frames, each with one more for the firing frame itself,
  // give gaps of 19, 12, 8, 6, 4, 3, 3 and 3.
  EXPECT_THAT(since, ElementsAre(0, 19, 31, 39, 45, 49, 52, 55, 58));

  fired.clear();
  hand(InputEvent::Kind::move, place + Vec2{0, 300});  // beside the button
  frames(30);
  EXPECT_THAT(fired, IsEmpty());
  hand(InputEvent::Kind::move, place);
  // At its fastest the button fires every third frame, so six frames hold two firings.
  frames(6);
  EXPECT_GE(fired.size(), 2u);
  release();
  fired.clear();
  frames(60);
  EXPECT_THAT(fired, IsEmpty());
}

}  // namespace
