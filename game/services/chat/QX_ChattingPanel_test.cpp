/*
 * Plays the chat as its user meets it: type, press, wait, then read what is on screen. Before each
 * test the fixture joins a local cloud, the managers, an account and the main screen's chat line.
 * Messages of others go straight into the channel, while the player's own pass through the panel's
 * input field and so meet its locks and its cleaning of text. The helpers run some frames after
 * each step, so that its effect has arrived before it is checked.
 */
#include "game/services/chat/QX_ChattingPanel.h"

#include <gmock/gmock.h>

#include "engine/cloud/Live.h"
#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/cloud/local/LocalChat.h"
#include "engine/value/Json.h"
#include "game/account/TestAccount.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/events/GameEventHandler.h"
#include "game/core/time/TimeControl.h"
#include "game/services/chat/ChattingControl.h"
#include "game/services/chat/ChattingMessage.h"
#include "game/tables/sheets/ShippedSheets.h"
#include "game/ui/TestPanels.h"

using testing::HasSubstr;

namespace {

/// The main screen's line and the chat, with a channel in which others write.
struct ChatScreens : testing::Test, TestPanels {
  ShippedSheets shipped;
  std::shared_ptr<cloud::local::LocalBackend> local = std::make_shared<cloud::local::LocalBackend>(world);
  // Filled late, after the managers are made; being declared last, it is also destroyed before the
  // cloud and the tables.
  std::optional<TestAccount> account;

  ChatScreens() {
    world.part<cloud::Cloud>().use(local);
    cloud::answer(*this, local->live().set("CHAT/CHANNELS", fromJson(R"(["LIVE"])")));
    cloud::answer(*this, local->live().set("CHAT/channel-LIVE", List()));
    addTemplate("Test/Managers", "<node class='GameManager CoroutineHelper FirebaseManager'/>");
    world.part<Templates>().make("Test/Managers");
    account.emplace();
    while (!FirebaseManager::Inst) frames();
    // Branch and user are set before the chat connects. They match the paths used below: silences
    // stand under LIVE/ChattingBlock, and the key "me" there is this player.
    FirebaseManager::Inst->BRUNCH = "LIVE";
    FirebaseManager::Inst->user = cloud::User{"me", {}};
    Account::Inst->Chatting->ConnedChatting();
    addTemplate("UI/Test/Line", "<panel><use id='line' path='UI/Main/ChatLine'/></panel>");
    auto* line = world.part<Templates>().make("UI/Test/Line", &ui().node());
    for (auto& widget : line->findAll<GameEventHandler>()) widget->UpdateAllInfo();
    run(0.5);
  }
  void write(const std::string& id, std::string text) {
    // The fourth number is the face, the same 3 that the sender carries as his profile. An
    // operator's line goes out as bare text, anybody else's packed by Content().
    ChattingMessage message{std::move(text), 1, 57, 3, 120, ""};
    auto& service = dynamic_cast<cloud::local::LocalChat&>(local->chat());
    cloud::answer(*this, service.write("LIVE", {id, id, "3"},
                                       ChattingMessage::IsOperator(id) ? message.text : message.Content()));
    run(0.2);
  }
  void open() { ui().ShowPanel(QX_ChattingPanel::ChattingPanel), run(0.3); }
  void close() { ui().EndPanel(QX_ChattingPanel::ChattingPanel), run(0.3); }
  InputField& input() { return *ui().GetComponetPanel(QX_ChattingPanel::ChattingPanel)->node().find<InputField>(); }
  void say(const std::string& text) {
    input().setValue(text);
    input().onSubmit();
    run(0.2);
  }
  /// On the row of a message, which takes the press in place of its text.
  void tap(const std::string& text) {
    hand(InputEvent::Kind::press, findShown(world, text).at(0).rect.centre());
    release(), run(0.2);
  }
  static int heard() { return int(ChattingControl::messagesWorld.size()); }
};

TEST_F(ChatScreens, WhoWritesTooMuchWaitsAlsoBehindAClosedPanel) {
  open();
  input().select(true);
  double begin = TimeControl::CurTime;
  // Waits for a moment counted from the beginning, so the 0.2 seconds that say() takes each time
  // do not add up.
  auto at = [&](double second) {
    while (TimeControl::CurTime < begin + second - 0.001) frames();
  };
  // The fifth message, at second 8, locks the field for ten seconds, until 18.
  for (int second : {0, 1, 2, 3, 8}) {
    at(second);
    say(fmt::format("line {}", second));
  }
  EXPECT_EQ(heard(), 5) << "the last one goes out, too";
  EXPECT_FALSE(input().isEnabled());
  input().onSubmit();  // it shows for how long
  // Closing and opening take 0.3 seconds each, so it is about 12.6 by then, and 18 - 12.6 leaves
  // 5.4.
  at(12), close(), open();
  EXPECT_FALSE(input().isEnabled());
  EXPECT_THAT(input().value(), testing::MatchesRegex("5\\.[0-9][0-9]"));
  at(17.9);
  EXPECT_FALSE(input().isEnabled());
  at(18.1);
  EXPECT_TRUE(input().isEnabled());
  EXPECT_FALSE(input().selected()) << "he has closed it since, and only reads";
  EXPECT_EQ(heard(), 5);
  input().setValue("\U0001F600!");
  EXPECT_EQ(input().value(), "  !") << "seen before it is sent";
  say("\U0001F600!");
  EXPECT_THAT(ChattingControl::messagesWorld.front().text, testing::StartsWith("  !$R$"));
}

TEST_F(ChatScreens, WhoIsHiddenIsGoneUntilHeIsShownAgain) {
  write("bob", "from bob"), write("eva", "from eva"), write("bob", "bob again");
  EXPECT_EQ(textOf("LB_Comment"), "bob again");
  open();
  tap("from bob");
  ASSERT_TRUE(isOpen(UI_PANEL::QX_ChattingBlock)) << "its own release does not close it";
  tap("from eva");
  EXPECT_FALSE(isOpen(UI_PANEL::QX_ChattingBlock)) << "any other one does";

  tap("from bob"), click("Onclick_Block"), run(0.2);
  write("bob", "still here?");
  // Only eva's line is left: bob's two old ones and his new one are held back, and the main screen
  // returns to hers.
  EXPECT_EQ(heard(), 1);
  EXPECT_EQ(textOf("bob again") + textOf("from bob") + textOf("still here?"), "");
  EXPECT_EQ(textOf("LB_Comment"), "from eva");

  click("OnclickBlockList"), run(0.3);
  EXPECT_EQ(textOf("NickNameLabel"), "bob") << "the ranking has never heard of him";
  click("OnclickDelete");
  EXPECT_EQ(textOf("NickNameLabel"), "");
  close(), open();
  // Nothing was lost while he was hidden: the three first lines and the one written meanwhile make
  // 4.
  EXPECT_EQ(heard(), 4);
  EXPECT_EQ(textOf("LB_Comment"), "still here?");
}

TEST_F(ChatScreens, ASilencedPlayerSeesForHowLong) {
  write("bob", "hello");
  std::int64_t now = TimeControl::Secs();
  // Each value is the second at which a silence ends: 30 from now for this player, 90 for bob.
  cloud::answer(*this, local->live().set("LIVE/ChattingBlock", Map{{"me", now + 30}, {"bob", now + 90}}));
  write("eva", "what was that?");
  EXPECT_THAT(textOf("LB_Comment"), HasSubstr("Silent for"));
  open();
  EXPECT_FALSE(input().isEnabled());
  EXPECT_THAT(input().value(), HasSubstr("Silent for"));
  std::vector<std::string> times;
  for (auto& label : findShown(world, "LB_Time")) times.push_back(label.text);
  // eva's line shows its age, bob's the rest of his silence instead: a little under 90 seconds,
  // hence 1m.
  EXPECT_THAT(times, testing::UnorderedElementsAre("Just now", HasSubstr("Silent for 1m")));
  run(31);
  EXPECT_TRUE(input().isEnabled());
  EXPECT_EQ(textOf("LB_Comment"), "what was that?");
  say("free");
  EXPECT_EQ(textOf("LB_Comment"), "free");
}

TEST_F(ChatScreens, TheMainScreenShowsTheBeginningOfTheNewestLine) {
  EXPECT_EQ(textOf("LB_Comment"), "");
  write("bob", "[FF0000]a[-]");
  EXPECT_EQ(textOf("LB_Comment"), "[FF0000]a[-]");
  write("keeper@torvale", "The gates are open until tomorrow.");
  // Cut to 17 characters and three dots, 20 in all; the 12 characters above, colour codes
  // included, come through whole.
  EXPECT_EQ(textOf("LB_Comment"), "The gates are ope...");
}

}  // namespace
