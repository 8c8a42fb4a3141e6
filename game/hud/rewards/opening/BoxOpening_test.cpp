/*
 * Plays through the opening of a reward box as a player would, with taps, the back key and
 * skipping, and checks the cards, the final table and the sounds. A box starts idle, shows its
 * cards one by one and ends in a list of them all; closing that list ends the panel. Most tests
 * open a box through the popup, let frames or seconds pass, and read the labels or playing clips.
 * Waiting matters, since the panel moves on with time as well as with input.
 */
#include <gmock/gmock.h>

#include "engine/sound/Mixer.h"
#include "game/account/TestAccount.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/core/GameManager.h"
#include "game/core/SoundEnum.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/hud/rewards/opening/QX_RewardItemInfo.h"
#include "game/hud/rewards/opening/QX_RewardReceivePanel.h"
#include "game/shop/AccountShopMap.h"
#include "game/tables/Sounds.h"
#include "game/tables/sheets/ShippedSheets.h"
#include "game/ui/TestPanels.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using status = QX_RewardReceiveAniCallBack::status;

constexpr int normal = 1003, high = 1005, heroic = 1014, legendary = 1018;  // weapons
constexpr const char* box = "Icon_GradeFixBox03";

struct BoxOpening : testing::Test, TestPanels, ShippedSheets {
  // Optional, so that it can be built in the constructor's body, after the GameManager is in the
  // world.
  std::optional<TestAccount> account;
  BoxOpening() {
    world.make("application").add<GameManager>();
    account.emplace();
  }
  WeaponInven& weapons() { return *Account::Inst->weaponInven; }

  static RewardItem weapon(int id, int count = 1) { return {int(REWARD_TYPE::WEAPON), id, count}; }
  static RewardItem gold(int count) { return {int(REWARD_TYPE::GOLD), 0, count}; }
  void open(std::vector<RewardItem> rewards) {
    QX_RewardGetPanel::ViewRewardPopup(std::move(rewards), box, "");
    // The popup needs frames before the panel can be found, so tests go through here rather than
    // calling it themselves.
    frames();
  }
  QX_RewardReceivePanel* panel() {
    return ui().GetComponetPanel<QX_RewardReceivePanel>(UI_PANEL::QX_RewardReceivePanel);
  }
  /// What lies on the table, from its upper left corner on.
  std::vector<std::string> table() {
    std::vector<std::string> all;
    // No panel gives an empty table, the same as a panel that has not laid out its cards yet.
    if (!panel()) return all;
    std::vector<std::pair<Vec3, std::string>> cards;
    for (auto& card : panel()->node().find<QX_RewardItemInfo>()->mainGrid->node().children())
      if (card->active()) cards.push_back({card->position(), card->find<Label>()->text()});
    // Heights grow upwards, so y is negated to put the top row first; within a row x decides.
    // Cards at (0, 0), (150, 0) and (0, -190) are read in that order.
    std::stable_sort(cards.begin(), cards.end(), [](auto& a, auto& b) {
      return std::pair(-a.first.y, a.first.x) < std::pair(-b.first.y, b.first.x);
    });
    for (auto& [at, text] : cards) all.push_back(text);
    return all;
  }
  /// The clip that plays in a loop on the panel.
  std::string hum() {
    // Returns the first looping clip, or an empty text when none loops, which the tests read as
    // silence.
    for (auto& one : world.part<Sounds>().mixer().playing())
      if (one.loop) return one.clip;
    return "";
  }
};

TEST_F(BoxOpening, OneTapForTheBoxOneForEachCardAndOneForTheList) {
  std::vector<RewardItem> rewards;
  // Each weapon has a count of its own, from 1 to 12, so the labels tell which card is showing.
  for (int i = 0; i < 12; i++) rewards.push_back(weapon(1001 + i, i + 1));
  open(rewards);
  std::vector<std::string> seen;
  int taps = 0;
  // The limit of 20 taps ends the loop even if the list never comes; the count below then fails.
  for (; panel()->Status() != status::View_TotalList && taps < 20; taps++) {
    run(1.2);
    click("OnClickNext");
    run(1.2);
    if (panel()->Status() == status::View_Reward) seen.push_back(textOf("CountLabel") + " " + textOf("NextItemCount"));
  }
  // The first tap opens the box on card 1, eleven more lead to card 12, and the thirteenth to the
  // list. NextItemCount tells how many cards are still to come, so it runs from 11 to 0.
  EXPECT_EQ(taps, 13);
  EXPECT_THAT(seen, ElementsAre("x1 11", "x2 10", "x3 9", "x4 8", "x5 7", "x6 6", "x7 5", "x8 4", "x9 3", "x10 2",
                                "x11 1", "x12 0"));
  EXPECT_EQ(table().size(), 12u);
  // Exact amounts show that the popup gave the list once, not once for each card and again at the
  // end.
  for (int i = 0; i < 12; i++) EXPECT_EQ(weapons().GetHaveWeaponCount(1001 + i), i + 1);
  back();
  EXPECT_FALSE(panel());
  EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(BoxOpening, TheBackKeyAndSkippingLeadToTheListToo) {
  open({weapon(normal), gold(5), gold(7), weapon(high)});
  int keys = 0;
  for (; panel() && keys < 20; keys++) {
    run(1);
    back();
  }
  // One key for the box and its first card, three for the other cards, one for the list and one to
  // close it.
  EXPECT_EQ(keys, 1 + 3 + 1 + 1);

  open({weapon(normal), gold(5), gold(7), weapon(high)});
  run(1), click("OnClickNext"), run(1), click("Onclick_Skip"), run(0.5);
  EXPECT_THAT(table(), ElementsAre("x1", "x5", "x7", "x1"));
  // The list is already up, so this skip must neither close it nor disturb the key that follows.
  panel()->Onclick_Skip();  // comes late
  frames();
  back();
  EXPECT_FALSE(panel()) << "one key closes the list";

  weapons().IsSkip(true);
  open({weapon(normal), gold(5)});
  // With skipping switched on the cards come without a tap, but not at once: the table is empty
  // after 0.6 seconds and full after 0.9.
  run(0.6);
  EXPECT_THAT(table(), IsEmpty());
  run(0.3);
  EXPECT_THAT(table(), ElementsAre("x1", "x5"));
  click("OnClickAnimationSkip");
  // The button on the panel clears the setting that the account's weapon inventory holds.
  EXPECT_FALSE(weapons().IsSkip());
}

/// Whatever the moment: a tap, a key, a skip, the end, and two of them in one frame.
TEST_F(BoxOpening, CanBeLeftAtAnyMomentAndIsNewAfterwards) {
  std::vector<RewardItem> rewards{weapon(legendary), gold(5), weapon(heroic)};
  for (int i = 0; i < 60; i++) {
    open(rewards);
    ASSERT_EQ(panel()->Status(), status::idle);
    ASSERT_FALSE(hum().empty());
    // Spreads the first tap over frames 0 to 39: round 5 waits 35 frames, round 6 waits 42 % 40 =
    // 2.
    frames(i * 7 % 40);
    panel()->OnClickNext();
    frames(i);
    // The divisors mix the cases. Round 12 skips and taps with no frame between them, round 15
    // skips and lets frames pass, and even and odd rounds close the panel in different ways.
    if (i % 3 == 0) panel()->Onclick_Skip();
    if (i % 4 == 0) panel()->OnClickNext();
    if (i % 5 == 0) frames();
    if (i % 2)
      panel()->SilentEndPanel(false);
    else
      panel()->EndPanel();
    // Checked before another frame runs: closing itself must stop the loop, not a later update.
    ASSERT_EQ(hum(), "") << i;
    frames(2);
    ASSERT_FALSE(panel());
  }
  // Sixty openings must leave the shared counter where it began; one missed step back would add
  // up.
  EXPECT_EQ(BasePanel::VolumeDownControl, 0);
  EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(BoxOpening, TheGlowOfAGoodBoxHumsUntilTheFirstTapAndOnTheTable) {
  auto sound = [&](int id) { return tables->dic_Sound->TryGetValue(id)->Resource; };
  // The heroic weapon is second, so the sound depends on the whole box and not on its first card.
  open({gold(1), weapon(heroic)});
  EXPECT_EQ(hum(), sound(SoundEnum::GACHA_HERO_ITEM_AURA));
  run(1), click("OnClickNext");
  EXPECT_EQ(hum(), "");
  click("Onclick_Skip"), run(0.2);
  EXPECT_EQ(hum(), sound(SoundEnum::GACHA_HERO_ITEM_AURA));
  back();
  EXPECT_EQ(hum(), "");
  // A hero is given the id of the legendary weapon. Looking up the grade by number alone would
  // start the hum.
  open({{int(REWARD_TYPE::CHARACTER), legendary, 1}, weapon(normal)});
  EXPECT_EQ(hum(), "") << "a hero may have the number of a weapon";
}

TEST_F(BoxOpening, EachCardSoundsLikeItsOwnGrade) {
  auto heard = [&] {
    std::vector<std::string> clips;
    // Keeps only card sounds and cuts the path off, so "Sound/CardTurn" is compared as "CardTurn".
    for (auto& one : world.part<Sounds>().mixer().playing())
      if (one.clip.find("Sound/Card") != std::string::npos) clips.push_back(one.clip.substr(one.clip.find("Card")));
    return clips;
  };
  open({weapon(legendary), gold(1), weapon(heroic)});
  run(1), click("OnClickNext"), run(0.7);
  EXPECT_THAT(heard(), ElementsAre("CardLegend"));
  // Five seconds let the former card's clip end, as heard() lists everything that is still
  // playing.
  run(5), click("OnClickNext"), run(0.1);
  EXPECT_THAT(heard(), ElementsAre("CardTurn"));
  run(5), click("OnClickNext"), run(0.2);
  EXPECT_THAT(heard(), ElementsAre("CardHero"));
}

TEST_F(BoxOpening, AfterThreeBoxesQuickFingersNeedNotWaitForAGoodCard) {
  auto framesForBoth = [&] {
    open({weapon(legendary), weapon(heroic)});
    int passed = 0;
    // Taps every second frame until the last card is up, and gives up at 300 frames. The result
    // measures how long a good card holds quick taps back.
    while (textOf("NextItemCount") != "0" && passed < 300) {
      panel()->OnClickNext();
      frames(2), passed += 2;
    }
    panel()->EndPanel();
    frames(2);
    return passed;
  };
  int first = framesForBoth();
  framesForBoth();
  // The third box still takes as long as the first. The fourth, below, must take less than half of
  // that.
  EXPECT_EQ(framesForBoth(), first);
  EXPECT_LT(framesForBoth(), first / 2);
}

TEST_F(BoxOpening, ABoostForEverIsShownAndWhatIsNothingIsNot) {
  // Both empty gold entries drop out, while the boost with 0 stays, since that means no end. Two
  // cards are left, so one is still to come while the boost shows.
  open({gold(0), {int(REWARD_TYPE::SHOP_BUFF), 10, 0}, gold(0), gold(3)});
  run(1), click("OnClickNext"), run(1);
  EXPECT_EQ(textOf("NextItemCount"), "1");
  EXPECT_EQ(textOf("Unlimited"), "∞");
  click("Onclick_Skip"), run(0.5);
  EXPECT_EQ(table().size(), 2u);
  back();
  open({gold(0)});
  // A box with nothing in it opens no panel at all.
  EXPECT_FALSE(panel());
}

TEST_F(BoxOpening, ASecondBoxWaitsForTheFirst) {
  open({gold(1)});
  // Opened while the first is up. The table must still show x1 alone, and the second box appears
  // once the first is closed.
  open({gold(2), gold(3)});
  panel()->Onclick_Skip(), run(0.5);
  EXPECT_THAT(table(), ElementsAre("x1"));
  back();
  ASSERT_TRUE(panel());
  panel()->Onclick_Skip(), run(0.5);
  EXPECT_THAT(table(), ElementsAre("x2", "x3"));
  back();
  EXPECT_FALSE(panel());
}

TEST_F(BoxOpening, TheTableIsSortedOnDemandAndWeaponsAreNewOnce) {
  auto marks = [&] { return findShown(world, "FirstGetObj").size(); };
  // The normal weapon comes twice with different counts, to test both the order of equals and the
  // mark for new ones.
  std::vector<RewardItem> rewards{gold(9), weapon(normal, 2), weapon(legendary, 3), weapon(heroic, 4),
                                  weapon(normal, 5)};
  open(rewards);
  panel()->Onclick_Skip(), run(0.5);
  EXPECT_THAT(table(), ElementsAre("x9", "x2", "x3", "x4", "x5"));
  // Four weapon cards but three marks, because the second normal one is no longer new.
  EXPECT_EQ(marks(), 3u);
  click("OnClickSort");
  // Best grade first: legendary x3, heroic x4, then the two normal ones in the order they came,
  // and gold last.
  EXPECT_THAT(table(), ElementsAre("x3", "x4", "x2", "x5", "x9"));
  back();
  open(rewards);
  panel()->Onclick_Skip(), run(0.5);
  EXPECT_THAT(table(), ElementsAre("x3", "x4", "x2", "x5", "x9")) << "the account remembers it";
  EXPECT_EQ(marks(), 0u);

  // By grade, from 0; legendary ones once more by their step: 1018 is the second.
  std::vector<int> counts;
  for (int i = 0; i < 9; i++) counts.push_back(weapons().GetGradeCount(i));
  // The same box was opened twice, so the amounts double: normal (2 + 5) * 2 = 14, heroic 4 * 2 =
  // 8, legendary 3 * 2 = 6. The legendary 6 stands twice, under its grade and under its step.
  EXPECT_THAT(counts, ElementsAre(14, 0, 0, 8, 6, 0, 6, 0, 0));
}

}  // namespace
