/*
 * Tests the chat against a local cloud in which LocalChat writes for other players. The fixture
 * sets up the channels, empties the shared lists and connects; its tests then write, let frames
 * pass and compare the lists, newest first. Two tests do without it and check the packed format,
 * lengths and times. Others inject faults, cut the connection or replace the account, to see what
 * is tried again and whether messages still arrive.
 */
#include "game/services/chat/ChattingControl.h"

#include <gmock/gmock.h>

#include "engine/cloud/local/LocalChat.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/services/chat/ChattingMessage.h"

using testing::ElementsAre;

namespace {

// DEV stands first, so taking the first channel would not do: the lines are written to LIVE.
constexpr const char* channels = R"(["DEV","LIVE"])";

struct Chats : testing::Test, TestBelongings {
  Chats() {
    // The channels have to be there before ConnedChatting, as a search that does not find its name
    // is not repeated.
    wait(local->live().set("CHAT/CHANNELS", fromJson(channels)));
    // The lists are static and could still hold lines of an earlier test.
    for (auto* list : {&ChattingControl::messagesWorld, &ChattingControl::messagesLocal}) list->clear();
    chat().ConnedChatting();
    // Login, search and loading follow one another, and only after the last is the channel
    // subscribed.
    frames(10);
  }
  ChattingControl& chat() { return *live().Chatting; }
  void write(std::string id, std::string text, int language = 1) {
    ChattingMessage message{std::move(text), language, 57, 3, 120, "Wolves"};
    auto& service = dynamic_cast<cloud::local::LocalChat&>(local->chat());
    wait(service.write("LIVE", {id, id, "3"}, ChattingMessage::IsOperator(id) ? message.text : message.Content()));
    frames(3);
  }
  static std::vector<std::string> texts(const ChattingControl::Messages& messages) {
    std::vector<std::string> all;
    // The packed part begins with a $, so the texts written by these tests must not hold one.
    for (auto& one : messages) all.push_back(one.text.substr(0, one.text.find('$')));
    return all;
  }
  static std::vector<std::string> world() { return texts(ChattingControl::messagesWorld); }
};

TEST(ChattingMessage, ReadsWhatOthersTellAboutThemselves) {
  // Language 23 is padded to 023 and the ranking 57 follows at once, hence 02357.
  EXPECT_EQ((ChattingMessage{"hi", 23, 57, 3, 120, "Wolves"}.Content()), "hi$R$$L$02357P3P120GWolves");
  struct Case {
    const char *content, *text;
    std::uint64_t ranking;
    int icon;
    const char* guild;
    int language;
  } cases[] = {
      {"hi$R$$L$02357P3P120GWolves", "hi", 57, 3, "Wolves", 23},
      {"all is well", "all is well", 0, 0, "", -1},
      {"a$R$b$R$$L$0011P2P3G", "a$R$b", 1, 2, "", 1},
      {"x$R$$L$0015P2P3GGoGo", "x", 5, 2, "GoGo", 1},
      {"x$R$$L$02357P3GWolves", "x", 57, 3, "Wolves", 23},
      {"x$R$$L$0", "x", 0, 0, "", -1},
      {"x$R$57P3P1G", "x", 57, 3, "", -1},
      {"x$R$$L$abc-1Pzz", "x", 0, 0, "", 0},
  };
  for (auto& one : cases) {
    SCOPED_TRACE(one.content);
    std::uint64_t ranking;
    int icon, language;
    std::string guild;
    cloud::ChatMessage sent;
    sent.text = one.content;
    // Message fills all four outputs, so they need no value before.
    EXPECT_EQ(ChattingMessage::Message(sent, ranking, icon, guild, language), one.text);
    EXPECT_EQ(std::tuple(ranking, icon, guild, language), std::tuple(one.ranking, one.icon, one.guild, one.language));
  }
}

TEST(ChattingMessage, CountsSignsAsUtf16Does) {
  EXPECT_EQ(ChattingMessage::WithoutSurrogates("a\U0001F600é  "), "a  é  ");
  EXPECT_EQ(ChattingMessage::Shortened("0123456789ab", "ten letter"), "0123456789...");
  EXPECT_EQ(ChattingMessage::Shortened("안녕하세요", "다섯글자요"), "안녕하세요");
  EXPECT_EQ(ChattingMessage::Shortened("ten letters", "다섯글자요"), "ten letter...");
  EXPECT_EQ(ChattingMessage::Shortened("fourteen letters", "Chào mọi người"), "fourteen lette...");
  EXPECT_EQ(ChattingMessage::Shortened("ab\U0001F600", "abc"), "ab...");
  // 10:00:01.5 nine hours ahead is 01:00:01.5 in UTC, that is 3600 + 1.5.
  EXPECT_EQ(ChattingMessage::Seconds("1970-01-01T10:00:01.500+09:00"), 3601.5);
  EXPECT_EQ(ChattingMessage::Seconds("yesterday"), 0);
}

TEST_F(Chats, CutsWhatNobodyCouldHaveWritten) {
  std::string endless(1'000'000, 'a');
  write("bob", endless);
  write("op@game", endless);
  // The operator wrote last and stands first: 400 signs are left to him, 100 to a player.
  EXPECT_THAT(world(), ElementsAre(std::string(400, 'a') + "...", std::string(100, 'a') + "..."));

  cloud::ChatMessage message;
  message.sender = {"eva", endless, "3"};
  // This packed part is longer than 200 bytes and goes as a whole, like the nickname beyond 100.
  message.text = "hi$R$$L$02357P3P120G" + endless;
  ChattingMessage::Limit(message);
  EXPECT_EQ(message.text, "hi");
  EXPECT_EQ(message.sender.nickname, "");
  // Exactly 100 signs still fit, so the message must stay as it is, packed part included.
  message.text = std::string(100, 'b') + "$R$$L$02357P3P120GWolves";
  std::string whole = message.text;
  ChattingMessage::Limit(message);
  EXPECT_EQ(message.text, whole);
}

TEST_F(Chats, HearsEveryLineOnceInTheRightLists) {
  write("bob", "one");
  write("eva", "zwei", 3);
  write("op@game", "three");
  EXPECT_THAT(world(), ElementsAre("three", "zwei", "one"));
  EXPECT_THAT(texts(ChattingControl::messagesLocal), ElementsAre("three", "one"));
  // Loads the same three lines once more; their ids keep them from being listed twice.
  ChattingControl::ReconnectChannel();
  frames(5);
  EXPECT_EQ(world().size(), 3u);
  ChattingControl::SendChattingMsg("mine");
  frames(3);
  EXPECT_EQ(world().front(), "mine");
  EXPECT_EQ(ChattingControl::messagesWorld.front().sender.id, manager().UserUid());
}

TEST_F(Chats, TheBlockedAreGoneUntilTheyAreLetBack) {
  write("bob", "one"), write("eva", "two");
  chat().BlockUserAddNew("bob");
  ChattingControl::RemoveMessagesOfBlocked();
  // Dropped on arrival but kept by the service, so it can turn up at the end, when bob is let
  // back.
  write("bob", "three");
  EXPECT_THAT(world(), ElementsAre("two"));
  EXPECT_TRUE(changed());
  chat().BlockUserAddNew("bob");
  chat().BlockUserRemove("eva");
  EXPECT_FALSE(changed()) << "nothing was different";
  live().UpdateCall = true;
  loadAnew();
  frames(10);
  EXPECT_TRUE(chat().BlockUserContains("bob"));
  EXPECT_THAT(world(), ElementsAre("two"));
  chat().BlockUserRemove("bob");
  ChattingControl::ReconnectChannel();
  frames(5);
  // Sorting by time puts bob's two lines on either side of eva's.
  EXPECT_THAT(world(), ElementsAre("three", "two", "one"));
}

/// The cloud answers while the new account is still on its way, and then the old one lets go of everything.
TEST_F(Chats, OutlivesTheAccountThatIsReplaced) {
  write("bob", "one");
  wait(manager().GetUserDB());
  frames(10);
  write("bob", "two");
  EXPECT_THAT(world(), ElementsAre("two", "one"));
  // The cut gives up the channel. The last line can only arrive if it was found and subscribed
  // anew.
  faults->setConnected(false);
  frames(3);
  faults->setConnected(true);
  frames(10);
  write("bob", "three");
  EXPECT_EQ(world().front(), "three");
}

TEST_F(Chats, TriesAgainUnlessItIsRefused) {
  faults->add({.call = "chat.connect", .code = 500});
  chat().ConnedChatting();
  // Long enough for three waits of a second: the first attempt and three more make four.
  frames(60 * 3 + 30);
  EXPECT_GE(faults->count("chat.connect"), 4);
  faults->clear();
  frames(70);
  write("bob", "back");
  EXPECT_EQ(world().front(), "back");
  faults->add({.call = "chat.connect", .code = cloud::ChatError::refused});
  chat().ConnedChatting();
  // Counted after the refused attempt, so a retry within the 200 frames would show.
  int before = faults->count("chat.connect");
  frames(200);
  EXPECT_EQ(faults->count("chat.connect"), before);
}

TEST_F(Chats, LostMessagesAreLoadedAgain) {
  faults->add({.call = "chat.messages", .code = 500});
  chat().ConnedChatting();
  frames(10);
  // Login and search succeed and only the loading fails, so nothing is subscribed yet and this
  // line is not heard.
  write("bob", "one");
  EXPECT_THAT(world(), ElementsAre()) << "the channel opens with its messages";
  faults->clear();
  // Outlasts the wait of a second. The reload then brings the first line, and the subscription the
  // second.
  frames(70);
  write("bob", "two");
  EXPECT_THAT(world(), ElementsAre("two", "one"));
}

TEST_F(Chats, ReadsBansAndTitlesOfTheOperators) {
  std::string text;
  // The table of titles knows 1 but not 999, so eva ends up without a title.
  wait(local->live().set("LIVE/UserTitle", fromJson(R"({"bob":1,"eva":999})")));
  wait(local->live().set("LIVE/ChattingBlock", fromJson(R"({"bob":99999999999,"eva":5})")));
  frames(3);
  EXPECT_EQ(chat().BanEnd("bob"), 99999999999);
  EXPECT_FALSE(chat().BanEnd("eva")) << "it is over";
  EXPECT_EQ(chat().GetUserTitleIndex("bob", text), 1);
  EXPECT_FALSE(text.empty());
  EXPECT_EQ(chat().GetUserTitleIndex("eva", text), 0);
  EXPECT_EQ(text, "");
  wait(local->live().set("LIVE/ChattingBlock", fromJson(R"(["no", "list"])")));
  frames(3);
  EXPECT_TRUE(chat().BanEnd("bob")) << "what cannot be read changes nothing";
}

}  // namespace
