/*
 * Drives the local chat through a Faults layer, frame by frame, and compares what one member hears
 * with what was written. The fixture fills the live values and connects Ann before each of its
 * tests. Messages reach a listener while frames pass, so the tests run some frames before they
 * look at `heard`. The last test leaves the chat aside and lets two backends work on one store.
 */
#include "engine/cloud/local/LocalChat.h"

#include <gmock/gmock.h>

#include "engine/cloud/Auth.h"
#include "engine/cloud/Documents.h"
#include "engine/cloud/Faults.h"
#include "engine/cloud/Live.h"
#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/cloud/local/Store.h"
#include "engine/value/Json.h"

using namespace engine;
using namespace engine::cloud;
using local::LocalBackend;
using testing::ElementsAre;

namespace {

constexpr const char* channel = "channel-LIVE";

/// What a member does with the chat, and what he hears.
struct Member {
  Chat& chat;
  std::vector<std::string> heard;
  // The callbacks hold `this`, so a Member has to stay where it was built.
  explicit Member(Chat& c) : chat(c) {
    chat.listen({[this](std::string) { heard.push_back("+"); },
                 [this](std::string) { heard.push_back("-"); },
                 {},
                 [this](ChatMessage message) { heard.push_back(message.sender.nickname + ":" + message.text); }});
  }
};

struct LocalChatTest : testing::Test {
  // The order counts: the backend needs the world, the faults need both, and Ann listens to the
  // chat of the faults.
  TestWorld test;
  std::shared_ptr<LocalBackend> backend = std::make_shared<LocalBackend>(test.world);
  Faults faults{test.world, backend};
  Member ann{faults.chat()};

  template <class T>
  T wait(Task<T> task) {
    return answer(test, std::move(task));
  }
  void SetUp() override {
    wait(backend->live().set("CHAT/CHANNELS", fromJson(R"(["DEV","LIVE"])")));
    // The text under "LIVE" goes before the general one: the tests meet "Hi", not "Hello".
    wait(backend->live().set("CHAT/GREETING",
                             fromJson(R"({"sender":"a@b","name":"Op","text":"Hello","texts":{"LIVE":"Hi"}})")));
    wait(ann.chat.setNickname("ann", "Ann"));
    wait(ann.chat.connect("ann"));
    test.frames();
  }
  void write(std::string text) {
    // Goes to the backend itself and not through `faults`, so Bob's lines are stored even while
    // Ann is cut off.
    wait(dynamic_cast<local::LocalChat&>(backend->chat()).write("LIVE", {"bob", "Bob", "3"}, std::move(text)));
  }
  std::vector<std::string> newest(int limit) {
    std::vector<std::string> texts;
    for (auto& message : wait(ann.chat.messages(channel, 0, limit))) texts.push_back(message.text);
    return texts;
  }
};

TEST_F(LocalChatTest, NothingIsHeardTwiceAndNothingIsMissed) {
  EXPECT_EQ(wait(ann.chat.channels(1, 100)).at(0).id, channel);
  EXPECT_THAT(newest(10), ElementsAre("Hi"));
  write("while she reads");  // between the load and the subscription
  // "Hi" was loaded before and must not be heard again; Bob's line came after the load and must
  // be.
  ann.chat.subscribe(channel);
  test.frames(2);
  ann.chat.subscribe(channel);
  ann.chat.send(channel, "hello");
  test.frames(3);
  EXPECT_THAT(ann.heard, ElementsAre("+", "Bob:while she reads", "Ann:hello"));
  ann.heard.clear();
  ann.chat.unsubscribe(channel);
  write("unheard");
  // Loading a message counts as having it, so the subscription that follows brings nothing.
  EXPECT_THAT(newest(1), ElementsAre("unheard"));
  ann.chat.subscribe(channel);
  test.frames(3);
  EXPECT_THAT(ann.heard, ElementsAre());
}

TEST_F(LocalChatTest, KeepsTheNewestHundred) {
  for (int i = 1; i <= 104; i++) write(std::to_string(i));
  auto all = newest(1000);
  EXPECT_EQ(all.size(), 100u);
  // Messages come newest first, so the last one written stands in front.
  EXPECT_EQ(all.front(), "104");
}

TEST_F(LocalChatTest, ACutConnectionClosesItsSocketUntilItIsMended) {
  newest(10);
  ann.chat.subscribe(channel);
  test.frames(2);
  faults.setConnected(false);
  write("lost");
  ann.chat.send(channel, "lost, too");
  test.frames(3);
  faults.setConnected(true);
  test.frames(3);
  EXPECT_THAT(ann.heard, ElementsAre("+", "-", "+"));
  // Bob's line was stored, Ann's was not. Mending the connection brought her neither; she finds
  // his by loading.
  EXPECT_THAT(newest(10), ElementsAre("lost", "Hi"));
  ann.chat.subscribe(channel);
  write("again");
  test.frames(3);
  EXPECT_EQ(ann.heard.back(), "Bob:again");
}

/// Two processes: each has the file open for itself.
TEST(TwoGames, MeetInOneStoreAsTwoPlayers) {
  TestWorld first, second;
  second.device.player = first.device.playerFolder() / "player-2";
  std::filesystem::create_directories(second.device.player);
  LocalBackend one(first.world), two(second.world);
  answer(first, one.auth().prepare()), answer(second, two.auth().prepare());
  std::string ann = answer(first, one.auth().signIn({})).id, bob = answer(second, two.auth().signIn({})).id;
  EXPECT_NE(ann, bob);
  EXPECT_TRUE(answer(second, two.auth().signIn({})).has(provider::guest));

  std::vector<std::string> heard;
  auto hear = [&](LiveChange change) { heard.push_back(change.json); };
  answer(first, one.live().set("same", 1)), answer(first, one.live().set("news", 1));
  auto same = one.live().watch("same", hear), news = one.live().watch("news", hear);
  int letters = 0;
  auto box = one.documents().watch("LIVE/a/mailBox", [&](std::vector<Document>) { letters++; });
  first.frames(2);
  answer(second, two.live().set("news", 2)), answer(second, two.live().set("same", 1));
  one.store()->lookForOthers(), one.store()->lookForOthers();
  first.frames(2);
  // Both watches begin with a 1. The other game's 2 is news, its 1 for "same" is not, and looking
  // twice brings the 2 once.
  EXPECT_THAT(heard, ElementsAre("1", "1", "2"));
  EXPECT_EQ(letters, 1);
}

}  // namespace
