/*
 * Pins down how an event packs and reads its values, and how the event bus calls, adds and drops
 * handlers. The bus tests share a fixture whose four listeners append to one list of names, so the
 * order of that list is the order of the calls. A listener can carry one action to run while it is
 * being called, which is how a test changes the bus in the middle of a send. The last tests watch
 * widgets, which subscribe through GameEventHandler.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/core/TestGame.h"
#include "game/core/events/GameEventHandler.h"
#include "game/core/numbers/BigIntegerExtend.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr GameEventType kind = GameEventType::COSTUME_SELECT;

TEST(GameEvent, PacksValuesWithoutTags) {
  struct Case {
    const char* what;
    std::function<void(GameEvent&)> write;
    std::string bytes;
  };
  using namespace std::string_literals;
  // Numbers go lowest byte first and nothing marks their type, so a reader must ask for the same
  // types in the same order. A text follows its length, which takes seven bits a byte: 300 is 2 *
  // 128 + 44, so the first byte is 44 with the high bit set, AC, and the second is 02.
  const Case cases[] = {
      {"int", [](auto& ge) { ge.Write(-2); }, "\xFE\xFF\xFF\xFF"s},
      {"long", [](auto& ge) { ge.Write(std::int64_t(0x0102030405060708)); }, "\x08\x07\x06\x05\x04\x03\x02\x01"s},
      {"float", [](auto& ge) { ge.Write(1.5f); }, "\0\0\xC0\x3F"s},
      {"double", [](auto& ge) { ge.Write(1.5); }, "\0\0\0\0\0\0\xF8\x3F"s},
      {"bool and empty text", [](auto& ge) { ge.Write(true), ge.Write(""); }, "\1\0"s},
      {"big number", [](auto& ge) { ge.Write(BigIntegerExtend("1.2345")); }, std::string("\6") + "1.2345"},
      {"text of 300 bytes", [](auto& ge) { ge.Write(std::string(300, 'x')); }, "\xAC\x02" + std::string(300, 'x')},
  };
  for (auto& [what, write, bytes] : cases) {
    GameEvent ge(kind, true);
    write(ge);
    EXPECT_EQ(ge.Bytes(), bytes) << what;
  }
}

TEST(GameEvent, ReadingTooFarIsAnError) {
  GameEvent ge(kind, true);
  ge.Write(200);  // as a text this would be 200 bytes long
  ge.Reset();
  // Only the four bytes of an int were written, and a long takes eight.
  EXPECT_THROW(ge.ReadLong(), std::out_of_range);
  EXPECT_THROW(ge.ReadString(), std::out_of_range);
}

/// Notes its name when called, then does what the test says.
struct Listener {
  std::string name;
  std::vector<std::string>& heard;
  std::function<void()> then = {};
  void Hear(GameEvent& ge) {
    heard.push_back(name + (ge.UseMemoryStream() ? fmt::format(" {} {}", ge.ReadInt(), ge.ReadString()) : ""));
    // The action is taken out before it runs, so it runs once: in "sends again" the inner send
    // reaches this listener too and would otherwise start another without end.
    if (then) std::exchange(then, nullptr)();
  }
  // Register and Unregister each build a caller anew, so the bus has to match them by object and
  // method.
  void Register() { GameEventSubject::RegisterHandler(kind, {this, &Listener::Hear}); }
  void Unregister() { GameEventSubject::UnregisterHandler(kind, {this, &Listener::Hear}); }
};

struct EventBus : testing::Test, TestGame {
  std::vector<std::string> heard;
  Listener a{"a", heard}, b{"b", heard}, c{"c", heard}, d{"d", heard};
  std::vector<std::string> send() {
    heard.clear();
    GameEventSubject::SendGameEvent(kind);
    return heard;
  }
};

TEST_F(EventBus, EachHandlerReadsThePayloadFromItsStart) {
  EXPECT_FALSE(GameEventSubject::SendGameEvent(kind, 7, "seven"));
  a.Register();
  b.Register();
  EXPECT_TRUE(GameEventSubject::SendGameEvent(kind, 7, "seven"));
  EXPECT_THAT(heard, ElementsAre("a 7 seven", "b 7 seven"));
  GameEventSubject::Destroy();
  EXPECT_FALSE(GameEventSubject::SendGameEvent(kind, 7, "seven"));
}

TEST_F(EventBus, AHandlerMayStandTwice) {
  a.Register();
  a.Register();
  EXPECT_THAT(send(), ElementsAre("a", "a"));
  a.Unregister();
  EXPECT_THAT(send(), ElementsAre("a"));
  a.Unregister();
  EXPECT_THAT(send(), IsEmpty());
}

TEST_F(EventBus, HandlersComeAndGoDuringASend) {
  struct Case {
    const char* what;
    std::function<void()> bDoes;
    std::vector<std::string> now, next;
  };
  // A removal counts at once for handlers still to come, while a new one waits for the next send:
  // in "subscribes anew" b moves to the end but is not called twice in the running send.
  const Case cases[] = {
      {"leaves itself", [&] { b.Unregister(); }, {"a", "b", "c"}, {"a", "c"}},
      {"removes an earlier one", [&] { a.Unregister(); }, {"a", "b", "c"}, {"b", "c"}},
      {"removes a later one", [&] { c.Unregister(); }, {"a", "b"}, {"a", "b"}},
      {"removes all", [&] { a.Unregister(), b.Unregister(), c.Unregister(); }, {"a", "b"}, {}},
      {"clears the bus", [&] { GameEventSubject::Destroy(); }, {"a", "b"}, {}},
      {"adds one", [&] { d.Register(); }, {"a", "b", "c"}, {"a", "b", "c", "d"}},
      {"subscribes anew", [&] { b.Unregister(), b.Register(); }, {"a", "b", "c"}, {"a", "c", "b"}},
      {"sends again", [&] { GameEventSubject::SendGameEvent(kind); }, {"a", "b", "a", "b", "c", "c"}, {"a", "b", "c"}},
  };
  for (auto& [what, bDoes, now, next] : cases) {
    GameEventSubject::Destroy();
    for (Listener* one : {&a, &b, &c}) one->Register();
    b.then = bDoes;
    EXPECT_EQ(send(), now) << what;
    // The action of b is used up by now, so this send shows the list that the first one left
    // behind.
    EXPECT_EQ(send(), next) << what;
  }
}

TEST_F(EventBus, AnExceptionReachesTheSender) {
  a.Register();
  b.Register();
  a.then = [] { throw std::runtime_error("no"); };
  EXPECT_THROW(GameEventSubject::SendGameEvent(kind), std::runtime_error);
  EXPECT_THAT(heard, ElementsAre("a"));
  a.Unregister();  // the broken send is over, so the list is whole again
  EXPECT_THAT(send(), ElementsAre("b"));
}

struct Icon : GameEventHandler {
  int heard = 0;
  bool leaves = false;
  std::vector<GameEventType> EventList() override { return {kind, GameEventType::SHAKE_CAMERA}; }
  void HandleGameEvent(GameEvent&) override {
    heard++;
    if (leaves) node().destroy();
  }
  void ChildUpdateAllInfo() override { RegisterGameEvent(GameObjectType::GOLDICON_GET_POSITION, Ref<Node>(node()), 3); }
};

TEST_F(EventBus, AWidgetIsSubscribedOnceAndNoLongerThanItLives) {
  Icon& icon = node().add<Icon>();
  Icon& other = node().add<Icon>();
  for (int i = 0; i < 3; i++) icon.UpdateAllInfo();
  other.UpdateAllInfo();
  // Two widgets with two kinds each; the repeated updates of icon add nothing.
  EXPECT_EQ(GameEventSubject::HandlerCount(), 4u);
  EXPECT_TRUE(GameObjectSubject::GetObjectSubject<Ref<Node>>(GameObjectType::GOLDICON_GET_POSITION, 3));

  icon.leaves = true;
  send();
  send();
  // icon destroyed its node in the first send, so the second no longer reaches it.
  EXPECT_EQ(icon.heard, 1);
  EXPECT_EQ(other.heard, 2);
  frames();
  other.UnregisterGameEvent();
  EXPECT_EQ(GameEventSubject::HandlerCount(), 0u);
  EXPECT_FALSE(GameObjectSubject::GetObjectSubject<Ref<Node>>(GameObjectType::GOLDICON_GET_POSITION, 3));
}

TEST_F(EventBus, AWidgetFollowsOneCurrency) {
  Icon& icon = node().add<Icon>();
  struct Case {
    int currency;
    GameEventType event;
  };
  for (auto [currency, event] :
       {Case{5, GameEventType::ASSETPANEL_UPDATEASSET_GOLD}, Case{30, GameEventType::ASSETPANEL_UPDATEASSET_SOUL},
        Case{7, GameEventType::ASSETPANEL_UPDATEASSET}}) {
    icon.AddNewAsset(currency);
    EXPECT_TRUE(GameEventSubject::GameEventCount(event)) << currency;
    // Still one: following the next currency gives up the kind of the one before.
    EXPECT_EQ(GameEventSubject::HandlerCount(), 1u) << currency;
  }
}

}  // namespace
