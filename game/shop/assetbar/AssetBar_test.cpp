/*
 * Opens a panel and compares the texts of its cells with the balances and tickets of a test
 * account. A test may change the wanted kinds, but before open(), since the screen reads them in
 * InitChild(). Amounts are read right after a change, while what runs with the clock needs
 * frames() first. The last test looks at the scale of the gold icon on the asset panel instead.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/core/Resource.h"
#include "game/core/events/GameObjectSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/TicketBaseMap.h"
#include "game/shop/assetbar/QX_PriceAssetActiveUpdate.h"
#include "game/shop/assetbar/QX_PriceAssetList.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/TestPanels.h"

namespace {

using testing::ElementsAre;

struct AssetBarScreen : BasePanel {
  static inline std::vector<REWARD_TYPE> wanted;
  void InitChild(const PanelData&) override { bar->AddReward(wanted); }
  LINK(QX_PriceAssetList, bar);
};
REGISTER_COMPONENT(AssetBarScreen);

/// With the game's own sheets and templates, on a panel that shows what the test asks for.
struct AssetBar : testing::Test, TestPanels {
  std::vector<REWARD_TYPE>& wanted = AssetBarScreen::wanted;

  AssetBar() {
    Excel::SheetList::Publish(std::make_shared<Excel::SheetList>(*ReadLocalJsonData::TotalReadJsonString));
    account.emplace();
    // Of these five only gold and diamonds get a cell: View_Ad is left out by its type, the second
    // GOLD finds its cell already made, and 7 has no row in the rewards sheet. The list is static,
    // so this also wipes what an earlier test put there.
    wanted = {REWARD_TYPE::GOLD, REWARD_TYPE::View_Ad, REWARD_TYPE::GOLD, REWARD_TYPE::DIAMOND, REWARD_TYPE(7)};
    addTemplate(
        "UI/QX_ShopPanel",
        "<panel class='AssetBarScreen'><node id='bar' class='QX_PriceAssetList'><table id='grid'/></node></panel>");
  }
  ~AssetBar() { Excel::SheetList::Publish(nullptr); }
  void open() { ui().ShowPanel(UI_PANEL::QX_ShopPanel), frames(2); }
  void close() { ui().EndPanel(UI_PANEL::QX_ShopPanel), frames(2); }
  std::vector<std::string> shown() {
    std::vector<std::string> texts;
    for (auto& one : allShown(world))
      if (std::ranges::find(one.ids, "iconLabel") != one.ids.end()) texts.push_back(one.text);
    return texts;
  }
  // Optional, so that it is made after the sheets are published; a plain member would be built
  // before the constructor's body runs.
  std::optional<TestAccount> account;
};

TEST_F(AssetBar, HasACellForEachCurrencyThatFollowsItsBalance) {
  open();
  EXPECT_THAT(shown(), ElementsAre("0", "0"));
  Account::Inst->assets->Assets(REWARD_TYPE::GOLD).AddCost(99999, true);
  Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND).AddCost(100000, true);
  // 99999 gold is cut to 99.99a, not rounded up to 100a. Diamonds get a letter at 100000 too, but
  // are written out at 99,999.
  EXPECT_THAT(shown(), ElementsAre("99.99a", "100a"));
  Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND).Calculator(1);
  EXPECT_THAT(shown(), ElementsAre("99.99a", "99,999"));
  close();
  // Taken after the first close, so a second round must park just as many nodes: the cells come
  // back to the pool and do not pile up.
  auto pooled = Resource::Counts(false);
  Account::Inst->assets->Assets(REWARD_TYPE::GOLD).Calculator(99999);
  open();
  EXPECT_THAT(shown(), ElementsAre("0", "99,999"));
  close();
  EXPECT_EQ(Resource::Counts(false).parked, pooled.parked);
  EXPECT_EQ(errors(), std::vector<std::string>());
}

TEST_F(AssetBar, ATicketThatGrowsBackCountsDown) {
  wanted = {REWARD_TYPE::DUNGEON_TICKET, REWARD_TYPE::Raid_Ticket};
  open();
  EXPECT_THAT(shown(), ElementsAre("5/5", "3/3"));
  TimeControl::CurTime = 1e9;
  Account::Inst->ticket->DungeonTicket().UseTicketCount();
  frames(2);
  EXPECT_THAT(shown(), ElementsAre("4/5 (1h 0m)", "3/3"));
  // Of 3600 seconds 3510 are gone, so 90 are left: 1m 30s. Ninety more leave 0, which shows no
  // time, and the ticket itself is back one second later.
  TimeControl::CurTime += 3510;
  frames(2);
  EXPECT_THAT(shown(), ElementsAre("4/5 (1m 30s)", "3/3"));
  TimeControl::CurTime += 90;
  frames(2);
  EXPECT_THAT(shown(), ElementsAre("4/5", "3/3"));
  TimeControl::CurTime += 1;
  frames(2);
  EXPECT_THAT(shown(), ElementsAre("5/5", "3/3"));
}

TEST_F(AssetBar, ACounterFollowsWhateverAPageIsPaidWith) {
  addTemplate("UI/QX_ShopPanel",
              "<panel class='AssetBarScreen'><node id='bar' class='QX_PriceAssetList'><table id='grid'/></node>"
              "<use path='UI/UIContent/AssetCounter' currency='STONE'/></panel>");
  wanted = {};
  open();
  EXPECT_THAT(shown(), ElementsAre("0"));
  Account::Inst->assets->Assets(REWARD_TYPE::STONE).AddCost(30, true);
  EXPECT_THAT(shown(), ElementsAre("30"));
}

TEST_F(AssetBar, CoinsFlyToTheIconWhichLeapsAndComesToRest) {
  ui().ShowPanel(UI_PANEL::QX_AssetPanel);
  frames(2);
  auto* icon = GameObjectSubject::GetObjectSubject<Ref<Node>>(GameObjectType::GOLDICON_GET_POSITION, 0);
  ASSERT_TRUE(icon && *icon);
  auto size = [icon] { return (*icon)->parent()->scale().x; };
  auto drop = [](REWARD_TYPE type) { GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_DROPGOLD, int(type)); };
  drop(REWARD_TYPE::KARMA);
  frames(5);
  EXPECT_EQ(size(), 1);
  // The coins come three frames apart, so one may restart the leap of another; the size must still
  // return to exactly 1 and leave no routine behind.
  for (int coin = 0; coin < 20; coin++) {
    drop(REWARD_TYPE::GOLD);
    frames(3);
  }
  EXPECT_GT(size(), 1);
  run(1);
  EXPECT_EQ(size(), 1);
  EXPECT_EQ(world.counts().routines, 0u);
  ui().EndPanel(UI_PANEL::QX_AssetPanel);
  EXPECT_FALSE(GameObjectSubject::GetObjectSubject<Ref<Node>>(GameObjectType::GOLDICON_GET_POSITION, 0));
}

}  // namespace
