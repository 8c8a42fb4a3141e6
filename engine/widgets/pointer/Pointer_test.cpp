/*
 * Drives the pointer with clicks, drags and keys on small panels written as markup, and checks who
 * was told what. Coordinates count from the middle of the screen, where one unit is one pixel of
 * 1280 by 720. `TestShop` notes the operations that buttons call, and `listen` notes the raw
 * events of a node. `drag` leaves the finger down, so a test has to call `release` itself. Time
 * passes only through frames, which matters for second taps and for lists that coast.
 */
#include "engine/widgets/pointer/Pointer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/driver/Driver.h"
#include "engine/widgets/TestScreen.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/InputField.h"
#include "engine/widgets/controls/ProgressBar.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/controls/Toggle.h"

namespace engine::pointer_test {

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;
using testing::StartsWith;

// `buy` gets the pressed node and `close` does not, so both kinds of operation are tried.
struct TestShop : Component {
  CLICK(TestShop, buy);
  CLICK(TestShop, close);
  std::vector<std::string> calls;
  void buy(Node& by) { calls.push_back("buy by " + by.name()); }
  void close() { calls.push_back("close"); }
};
REGISTER_COMPONENT(TestShop);

struct PointerTest : testing::Test, TestScreen {
  /// Writes down everything that the pointer does to a node.
  std::vector<std::string> heard;
  // The notes keep a reference to the node, so it has to live as long as its trigger can be told
  // something.
  void listen(Node& node) {
    auto& trigger = node.add<EventTrigger>();
    auto note = [this, &node](Notice<>& notice, std::string what) {
      notice.add([this, &node, what] { heard.push_back(node.name() + " " + what); });
    };
    note(trigger.onPress, "press"), note(trigger.onRelease, "release"), note(trigger.onClick, "click");
    note(trigger.onHoverOver, "over"), note(trigger.onHoverOut, "out"), note(trigger.onDragStart, "dragStart");
    note(trigger.onDragOver, "dragOver"), note(trigger.onDragOut, "dragOut"), note(trigger.onDragEnd, "dragEnd");
  }
  // Empties the list, so that each check sees just what came since the last one.
  std::vector<std::string> taken() { return std::exchange(heard, {}); }
};

/// Else a double tap on a price buys: the question whether one wants to has its button at the same place.
TEST_F(PointerTest, ASecondTapMeansWhatTheFirstOneMet) {
  // It is 0 unless set, so the other tests may tap as fast as they like.
  world.part<Pointer>().secondTap = 0.35f;
  open(R"(<panel><button name="price" rect="0 0 200 60"/></panel>)");
  click({0, 0});
  Node& question = open(R"(<panel class="TestShop"><button name="yes" rect="0 0 200 60" click="buy"/>
    <button name="no" rect="0 200 200 60" click="close"/></panel>)");
  auto shop = question.get<TestShop>();
  // Ten pixels from the first tap, well within 80, and the new panel covers both places, so the
  // press goes to nothing.
  click({10, 0});
  EXPECT_THAT(shop->calls, IsEmpty());
  // 200 pixels away is beyond the 80, so the same panel takes this press at once.
  click({0, 200});
  EXPECT_THAT(shop->calls, ElementsAre("close")) << "the finger went there on purpose";
  // The same place again, but now the panel there is the one that took the last tap.
  click({0, 200});
  click({0, 0});
  EXPECT_THAT(shop->calls, ElementsAre("close", "close", "buy by yes")) << "it is the panel of the last tap now";
  EXPECT_TRUE(world.part<Pointer>().isHurried());

  shop->calls.clear();
  Node& another = open(R"(<panel class="TestShop"><button name="late" rect="0 0 200 60" click="buy"/></panel>)");
  // Lets the 0.35 seconds run out. Before that, the new panel over the last tap would refuse the
  // press.
  frames(21);
  click({0, 0});
  EXPECT_THAT(another.get<TestShop>()->calls, ElementsAre("buy by late"));
  EXPECT_FALSE(world.part<Pointer>().isHurried());
}

/// Who strikes monsters as fast as he can, and then fires the skill beside them, has seen both all the time.
TEST_F(PointerTest, ASecondTapGoesToWhatStoodBesideTheFirst) {
  world.part<Pointer>().secondTap = 0.35f;
  open(R"(<panel><button name="field" rect="0 0 600 600"/></panel>)");
  Node& skills = open(R"(<panel class="TestShop"><button name="skill" rect="0 -100 60 60" click="buy"/></panel>)");
  // The skill reaches from -130 to -70, so this tap meets the field and the next one, 20 further
  // down, the skill. The field still shows at -60, which lets the second tap through.
  click({0, -60});
  click({0, -80});
  EXPECT_THAT(skills.get<TestShop>()->calls, ElementsAre("buy by skill"));
}

TEST_F(PointerTest, TheTopMostThatTakesPressesGetsThem) {
  Node& below = open(R"(
<panel class="TestShop">
  <button name="under" rect="0 0 200 60" click="buy"> <label text="Buy"/> </button>
  <button name="off" rect="0 100 200 60" click="close" enabled="false"/>
  <sprite rect="0 0 400 400"/>
</panel>)");
  auto shop = below.get<TestShop>();
  click({0, 0});
  click({0, 100});
  // Beside the button, on the sprite alone, which calls nothing. The disabled button before it
  // calls nothing either.
  click({150, 0});
  EXPECT_THAT(shop->calls, ElementsAre("buy by under"));

  // A second panel of the same layer and order covers the first; only what takes presses there counts.
  Node& above = open(R"(<panel><button name="left" rect="-90 0 60 60"/></panel>)");
  // Both panels have a button here, and the later one on top takes the press. The next click finds
  // nothing of it at the middle and goes through to `under`.
  click({-90, 0});
  click({0, 0});
  EXPECT_EQ(shop->calls.size(), 2u);
  below.get<Panel>()->order = 5;
  click({-90, 0});
  EXPECT_EQ(shop->calls.size(), 3u) << "a higher order lies on top";
  below.get<Panel>()->order = 0;
  below.get<Panel>()->layer = Layer::UIBottom;
  // The lower panel now has the higher order, 0 against -3, and loses all the same.
  above.get<Panel>()->order = -3;
  click({-90, 0});
  EXPECT_EQ(shop->calls.size(), 3u) << "the layer counts before the order";
}

TEST_F(PointerTest, ABlockerIsNamedByWhatLooksForAButtonBehindIt) {
  open(
      R"(<panel name="Shop" class="TestShop"><button rect="300 0 200 60" click="buy"><label text="Buy"/></button></panel>)");
  // Found by the operation that it calls; further down "Buy" finds the same button by its text.
  auto found = findShown(world, "buy");
  ASSERT_EQ(found.size(), 1u);
  // The button's middle is 300 right of the screen's, so its left edge is 640 + 300 - 100 = 840
  // and its lower one 360 - 30 = 330.
  EXPECT_THAT(describe(found), EndsWith("\"Buy\" -> buy [840 330 200 60]\n"));
  EXPECT_EQ(whatCovers(found[0]), "");
  Node& popup = open(R"(<panel name="Popup"><blocker name="dark"/></panel>)");
  EXPECT_EQ(whatCovers(findShown(world, "Buy").at(0)), "blocker dark (UI/Popup/dark)");
  try {
    Driver(world, device).run("click buy");
    FAIL() << "a script cannot press what a player cannot";
  } catch (const DriverError& error) {
    EXPECT_THAT(error.what(), StartsWith("buy is covered by blocker dark (UI/Popup/dark)"));
  }
  // The button was measured before; only the popup changes from here on.
  popup.setScale({0.1f, 0.1f, 1});
  EXPECT_EQ(whatCovers(found[0]), "blocker dark (UI/Popup/dark)") << "a popup that still opens blocks everything too";
  popup.setActive(false);
  EXPECT_EQ(whatCovers(found[0]), "");
}

TEST_F(PointerTest, EventsComeInTheOrderThatHeldButtonsRelyOn) {
  Node& panel =
      open(R"(<panel><widget name="a" rect="-100 0 100 100"/><widget name="b" rect="100 0 100 100"/></panel>)");
  listen(*panel.child("a")), listen(*panel.child("b"));
  click({-100, 0});
  EXPECT_THAT(taken(), ElementsAre("a over", "a press", "a release", "a click"));
  // The finger stays down. There is no second "a over", as the pointer has been over it since the
  // click, and while it is down, dragOver and dragOut take the place of over and out.
  drag({-100, 0}, {100, 0}, 2);
  EXPECT_THAT(taken(), ElementsAre("a press", "a dragStart", "a dragOut", "b dragOver"));
  move({-100, 0});
  // Released over b, so a hears its release and the end of the drag but no click. Hovering catches
  // up last.
  release({100, 0});
  EXPECT_THAT(taken(), ElementsAre("b dragOut", "a dragOver", "a release", "a dragEnd", "a out", "b over"));
}

TEST_F(PointerTest, AnErrorInOneListenerLosesNoEvent) {
  struct Fails : Component, PointerTarget {
    void pointer(PointerEvent) override { throw std::runtime_error("fails"); }
  };
  Node& widget = *open(R"(<panel><widget name="a" rect="0 0 100 100"/></panel>)").child("a");
  // Added before the listener, so that its error comes first and would swallow the events if
  // nothing caught it.
  widget.add<Fails>();
  listen(widget);
  // Both events in one frame: neither may be lost, and they keep their order.
  for (auto kind : {InputEvent::Kind::press, InputEvent::Kind::release}) device.events.push_back({kind, pixel({0, 0})});
  frames();
  EXPECT_THAT(taken(), ElementsAre("a over", "a press", "a release", "a click"));
}

TEST_F(PointerTest, AListTakesTheDragAndClippedPartsTakeNothing) {
  Node& panel = open(R"(
<panel class="TestShop">
  <scroll rect="0 0 200 100"><widget rect="0 0 200 300">
    <button rect="0 0 200 100" click="buy"/> <slider name="slider" rect="0 -100 200 100"/>
  </widget></scroll>
</panel>)");
  auto shop = panel.get<TestShop>();
  auto view = panel.find<ScrollView>();
  float start = view->node().position().y;
  // Content 300 high in a view of 100 has to stand (300 - 100) / 2 = 100 lower for its top to
  // show.
  EXPECT_EQ(start, -100) << "the start of the content";
  // The button reaches from -150 to -50 now and the view ends at -50, so it is there but cut away.
  click({0, -60});
  EXPECT_THAT(shop->calls, IsEmpty()) << "outside of the view";
  drag({0, -40}, {0, 60});
  release({0, 60});
  EXPECT_THAT(shop->calls, IsEmpty());
  EXPECT_GT(view->node().position().y, start + 50);
  // Half way, the middle of the content and with it the button stands in the middle of the view.
  view->setDragAmount(0, 0.5f);
  click({0, 0});
  EXPECT_EQ(shop->calls.size(), 1u);
  // Across the list, and on a slider, the drag is no scroll.
  drag({0, 0}, {60, 5});
  release({60, 5});
  EXPECT_EQ(shop->calls.size(), 2u);
  // At the end the content stands 100 higher, which brings the slider to the middle.
  view->setDragAmount(0, 1);
  drag({-90, 0}, {90, 20});
  release({90, 20});
  // The slider reaches from -100 to 100, so 90 is (90 + 100) / 200 = 0.95. The list has not
  // followed the 20 upwards.
  EXPECT_EQ(panel.find<Slider>()->value(), 0.95f);
  EXPECT_EQ(view->dragAmount().y, 1);
}

TEST_F(PointerTest, APressOnAListThatCoastsOnlyStopsIt) {
  std::string rows;
  for (int i = 0; i < 40; i++) rows += "<button width='200' height='100' click='buy'/>";
  Node& panel = open("<panel class='TestShop'><scroll rect='0 0 200 300'><table columns='1'>" + rows +
                     "</table></scroll></panel>");
  auto shop = panel.get<TestShop>();
  auto view = panel.find<ScrollView>();
  auto place = [&] { return view->node().position().y; };
  // Stops the list early and late in its coasting, as it has to be caught at each speed.
  for (int later : {6, 20, 40}) {
    view->resetPosition();
    drag({0, -100}, {0, 100}, 4);
    release({0, 100});
    float let = place();
    frames(later);
    // Shows that it really coasts; otherwise the press below would prove nothing.
    EXPECT_GT(place(), let + 5);
    press({0, 0});
    float stopped = place();
    frames(10);
    EXPECT_EQ(place(), stopped) << later;
    release({0, 0});
    EXPECT_THAT(shop->calls, IsEmpty()) << later;
    // Letting go must not set the list moving again.
    frames(60);
    EXPECT_EQ(place(), stopped);
    click({0, 0});
    EXPECT_EQ(std::exchange(shop->calls, {}).size(), 1u) << "at rest, a row is pressed";
  }
  // The finger that stopped it may drag it on.
  drag({0, -100}, {0, 100}, 4);
  release({0, 100});
  frames(6);
  press({0, 0});
  float stopped = place();
  // It takes two moves: the first goes beyond the 12 of trembling and only turns the press into a
  // scroll, the second drags.
  move({0, 50}), move({0, 60});
  EXPECT_GT(place(), stopped);
  release({0, 60});
  EXPECT_THAT(shop->calls, IsEmpty());

  // While a spring moves it, rows pass as well.
  view->resetPosition();
  Vec3 at = view->node().position();
  PanelSpring::begin(*view, {at.x, at.y + 1000, 0});
  frames(5);
  // The press goes to the moving list and not to the row, yet it does not keep the spring from its
  // goal.
  click({0, 0});
  EXPECT_THAT(shop->calls, IsEmpty());
  frames(240);
  EXPECT_NEAR(place(), at.y + 1000, 1) << "and it arrives";
}

TEST_F(PointerTest, AnInputFieldTakesTypedAndComposedText) {
  using Kind = InputEvent::Kind;
  Node& panel =
      open(R"(<panel><input rect="0 0 300 50" limit="4" hint="Name"/><toggle name="box" rect="0 100 50 50"/></panel>)");
  auto field = panel.find<InputField>();
  int changes = 0;
  std::string submitted;
  field->onChange.add([&] { changes++; });
  field->onSubmit.add([&] { submitted = field->value(); });
  // Nothing is selected yet and it is no space, so it goes nowhere.
  type(Kind::text, "lost");
  click({0, 0});
  type(Kind::text, "ab");
  // What is being composed shows in the label but is no part of the value yet.
  type(Kind::editing, "ㅎ");
  EXPECT_EQ(field->value(), "ab");
  EXPECT_EQ(field->textLabel->text(), "abㅎ");
  // Two letters are left of the limit of 4, so the third is dropped. Letters count here, not
  // bytes.
  type(Kind::text, "한글다");
  EXPECT_EQ(field->value(), "ab한글") << "four letters";
  type(Kind::erase);
  type(Kind::enter);
  EXPECT_EQ(submitted, "ab한");
  type(Kind::text, "b");
  EXPECT_EQ(field->value(), "ab한b") << "who was refused types on";
  // The value is full with four letters, so Enter submits it without the composed one.
  type(Kind::editing, "ㅎ");
  type(Kind::enter);
  EXPECT_EQ(submitted, "ab한b") << "there was no room for what was composed";
  // "ab", the two letters that fitted, the erased one and "b"; composing and refused letters tell
  // of no change.
  EXPECT_EQ(changes, 4);
  field->setValue("");
  EXPECT_TRUE(field->placeholder->active());
  EXPECT_EQ(field->textLabel->text(), "");
  click({0, 0});
  // The one press both ends the typing and turns the toggle on.
  click({0, 100});
  EXPECT_TRUE(panel.find<Toggle>()->value());
  type(Kind::text, "x");
  EXPECT_EQ(field->value(), "") << "a press elsewhere ends the typing";
}

TEST_F(PointerTest, KeysMoveTheCursorByWholeLetters) {
  using Kind = InputEvent::Kind;
  auto field = open(R"(<panel><input rect="0 0 300 50"/></panel>)").find<InputField>();
  click({0, 0});
  type(Kind::text, "한b다");
  // Left goes before 다, erase takes the b, left goes before 한, and the last left has nowhere to
  // go.
  for (Kind key : {Kind::left, Kind::erase, Kind::left, Kind::left}) type(key);
  type(Kind::text, "x");
  EXPECT_EQ(field->value(), "x한다");
  // Takes 한, which follows the cursor after x. At the end the same key finds nothing to take.
  type(Kind::eraseNext);
  type(Kind::end);
  type(Kind::eraseNext);
  type(Kind::text, "y");
  EXPECT_EQ(field->value(), "x다y");
  // Erasing at the beginning does nothing; one step to the right puts the x before the cursor, and
  // it goes.
  type(Kind::home);
  type(Kind::erase);
  type(Kind::right);
  type(Kind::erase);
  EXPECT_EQ(field->value(), "다y");
}

TEST_F(PointerTest, EnterPressesTheOneMainButton) {
  using Kind = InputEvent::Kind;
  Node& panel = open(
      "<panel class='TestShop'><button name='one' tag='main' rect='0 0 60 60' click='close'/>"
      "<button name='two' tag='main' rect='0 90 60 60' click='close'/><input rect='0 200 300 50'/></panel>");
  auto& calls = panel.get<TestShop>()->calls;
  type(Kind::enter);
  EXPECT_THAT(calls, IsEmpty()) << "nobody knows which";
  panel.child("two")->setActive(false);
  type(Kind::enter);
  EXPECT_EQ(calls.size(), 1u);
  // 60 by 60 is far from nine tenths of the screen.
  type(Kind::text, " ");
  EXPECT_EQ(calls.size(), 1u) << "a space is for what lies over the whole screen";
  click({0, 200});
  // The field has the typing now, and Enter still goes on to the main button.
  type(Kind::enter);
  EXPECT_EQ(calls.size(), 2u) << "a typed text is confirmed at once";

  world.part<Pointer>().secondTap = 0.35f;
  // The second click is hurried but not refused, as the same panel took the first.
  click({0, 0}), click({0, 0});
  EXPECT_TRUE(world.part<Pointer>().isHurried());
  frames(30);
  type(Kind::enter);
  EXPECT_FALSE(world.part<Pointer>().isHurried()) << "whoever uses the key has had time to look, too";
}

TEST_F(PointerTest, WhatStandsOnAButtonGoesDownWithIt) {
  picture("Atlas/Common/Key", 60, 60);
  picture("Atlas/Common/Key_Pressed", 60, 60);
  Node& panel = open(
      "<panel><button picture='Key' rect='0 0 60 60'><label rect='0 3 50 30'/><node name='free'/></button></panel>");
  Node& button = *panel.child(size_t(0));
  press({0, 0});
  // From 3 to -3: pressed, the button takes its label down by 6.
  EXPECT_EQ(button.child(size_t(0))->position().y, -3);
  button.child("free")->setPosition({9, 9, 0});
  release({0, 0});
  EXPECT_EQ(button.child(size_t(0))->position().y, 3);
  EXPECT_EQ(button.child("free")->position().y, 9) << "somebody has moved it meanwhile";
  // Hidden while it is held, the button has to put its label back without a release.
  press({0, 0});
  button.setActive(false);
  EXPECT_EQ(button.child(size_t(0))->position().y, 3);
}

TEST_F(PointerTest, AFingerIsWiderThanASmallButton) {
  Node& panel = open("<panel class='TestShop'><button rect='0 0 60 60' reach='20' click='close'/></panel>");
  // Half of 60 and the reach of 20 make 50, so 29 and 49 hit and 51 misses.
  for (float x : {29.f, 49.f, 51.f}) click({x, 0});
  EXPECT_EQ(panel.get<TestShop>()->calls.size(), 2u);
}

TEST_F(PointerTest, OneLineStaysOneLine) {
  Node& panel = open("<panel><input rect='0 0 300 80'/></panel>");
  auto field = panel.find<InputField>();
  click({0, 0});
  std::string text = "first ";
  for (int i = 0; i < 60; i++) text += "word ";
  type(InputEvent::Kind::text, text + "end");
  // The value keeps the whole text; only the label shows a part of it.
  EXPECT_EQ(field->value(), text + "end");
  EXPECT_THAT(field->textLabel->text(), EndsWith("word end")) << "whoever types sees what he types";
  EXPECT_LE(field->textLabel->textSize().x, 300);
  // Less than 45 high, so the text has not wrapped into a second line.
  EXPECT_LT(field->textLabel->textSize().y, 45);
  // A press beside the field ends the typing, and the label goes from the end of the text to its
  // beginning.
  click({0, 200});
  EXPECT_THAT(field->textLabel->text(), StartsWith("first word")) << "whoever reads begins at the beginning";
  EXPECT_LE(field->textLabel->textSize().x, 300);
}

TEST_F(PointerTest, OfAGroupOfTogglesOneStaysOn) {
  Node& panel = open(R"(
<panel>
  <toggle rect="-100 0 50 50" group="1" value="true"><node id="tick"/></toggle>
  <toggle rect="100 0 50 50" group="1"><node id="tick"/></toggle>
</panel>)");
  // A "?" stands for a toggle whose tick does not agree with its value, so each comparison checks
  // both.
  auto state = [&] {
    std::string text;
    for (auto& one : panel.findAll<Toggle>())
      text += one->value() ? one->tick->active() ? "on " : "?" : one->tick->active() ? "?" : "off ";
    return text;
  };
  EXPECT_EQ(state(), "on off ");
  click({100, 0});
  EXPECT_EQ(state(), "off on ");
  // A press on the one that is on must not leave the group without any.
  click({100, 0});
  EXPECT_EQ(state(), "off on ");
}

}  // namespace engine::pointer_test
