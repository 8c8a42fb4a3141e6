/*
 * Puts pointers and targets into two panels and counts the Magnet_CALL events to see whether a
 * pointer still asks. The fixture opens only the pointers' panel and lets a second pass, so each
 * test starts with pointers that have given up; ShowTargets then opens the other panel. The last
 * two tests use the same world for the message senders and for the component that hides nodes.
 */
#include "game/stage/tutorial/pointers/TutorialMagnet.h"

#include <gtest/gtest.h>

#include "game/core/events/GameEventSubject.h"
#include "game/stage/tutorial/pointers/TutorialMessages.h"
#include "game/stage/tutorial/pointers/TutorialRealObjController.h"
#include "game/ui/TestPanels.h"

namespace {

using enum GameEventType;

/// A pointer in one panel, two targets in another.
struct Magnets : testing::Test, TestPanels {
  Node *pointer = nullptr, *target = nullptr, *other = nullptr;
  int requests = 0;
  GameEventSubject::EventCaller listener{this, &Magnets::Count};
  void Count(GameEvent&) { requests++; }

  Magnets() {
    addPanel(UI_PANEL::QX_HelpPanel,
             R"(<node name="pointer" class="TutorialMagnetCall" MagnetName="Here"><node name="hand"/></node>
        <widget name="frame" class="TutorialMagnetWidgetCall" MagnetName="Card" width="10" height="10"/>)");
    addPanel(UI_PANEL::QX_ShopPanel, R"(<node name="target" class="TutorialMagnet" MagnetName="Here" at="100 20"/>
        <node name="other" class="TutorialMagnet" MagnetName="Here" at="-70 50" active="false"/>
        <widget name="card" class="TutorialMagnetWidget" MagnetName="Card" pivot="topLeft" rect="-40 30 80 60"/>)");
    GameEventSubject::RegisterHandler(Magnet_CALL, listener);
    ui().ShowPanel(UI_PANEL::QX_HelpPanel);
    run(1);
    pointer = world.find("pointer");
  }
  // The listener refers to this fixture, so it must not stay registered after it.
  ~Magnets() override { GameEventSubject::UnregisterHandler(Magnet_CALL, listener); }
  void ShowTargets() {
    ui().ShowPanel(UI_PANEL::QX_ShopPanel);
    target = world.find("target");
    other = target->parent()->child("other");
    world.find("card")->setActive(false);  // asked for by nobody here, unless a test wants it
    run(0.3);
  }
  int RequestsWithin(double seconds) {
    // Starts from zero, so that only requests within the given time count.
    requests = 0;
    run(seconds);
    return requests;
  }
  bool IsAt(Node& place) {
    Vec3 off = pointer->worldPosition() - place.worldPosition();
    return std::hypot(off.x, off.y) < 1e-4f;
  }
  bool Points() { return pointer->child("hand")->active(); }
};

TEST_F(Magnets, APointerFollowsItsTargetAndStopsWithIt) {
  EXPECT_FALSE(Points());
  EXPECT_EQ(RequestsWithin(1), 0) << "nobody answered the first one";
  ShowTargets();
  EXPECT_TRUE(Points());
  target->setPosition({-30, 40, 0});
  // One request each 0.1 seconds makes 20 in 2 seconds; the 3 allow for the length of the frames.
  EXPECT_NEAR(RequestsWithin(2), 20, 3);
  EXPECT_TRUE(IsAt(*target));
  target->setActive(false);
  // Longer than the 0.3 seconds of patience, so the pointer has given up before the count starts.
  run(0.5);
  EXPECT_EQ(RequestsWithin(1), 0);
  EXPECT_FALSE(Points());
  target->setActive(true);
  // The pointer no longer asks by now; the answer that the target sends on being enabled sets it
  // going again.
  EXPECT_GT(RequestsWithin(1), 5);
  EXPECT_TRUE(Points());
  pointer->setActive(false);
  EXPECT_EQ(RequestsWithin(1), 0);
}

TEST_F(Magnets, OfTwoTargetsTheLastAnswerWinsAndOneRequestFollows) {
  ShowTargets();
  other->setActive(true);
  run(0.2);
  // Both targets answer each call. If each answer led to a request of its own, there would be far
  // more than 20.
  EXPECT_NEAR(RequestsWithin(2), 20, 3);
  EXPECT_TRUE(IsAt(*other));
}

TEST_F(Magnets, AFrameLiesAroundItsTarget) {
  ShowTargets();
  Node* card = target->parent()->child("card");
  card->setActive(true);
  run(0.3);
  auto* frame = world.find("frame")->get<Widget>();
  // The card's pivot is its top left corner, so the corners agree only if the answer carries the
  // middle of its area.
  EXPECT_EQ(frame->corners(), card->get<Widget>()->corners()) << "though its own point is a corner";
  // No target has this name. The change itself drops the old target, and the new request stays
  // unanswered.
  frame->node().get<TutorialMagnetWidgetCall>()->SetMagnetName("Elsewhere");
  run(0.3);
  EXPECT_FALSE(frame->node().get<TutorialMagnetWidgetCall>()->HasTarget());
}

TEST_F(Magnets, SendersSpeakOnceForEachShowing) {
  std::vector<std::string> heard;
  struct Ear {
    std::vector<std::string>& heard;
    void Hear(GameEvent& ge) {
      // One kind of event carries text and the other a number; as text both fit into one list that
      // keeps their order.
      heard.push_back(ge == TutorialMessage ? ge.ReadString() : std::to_string(ge.ReadInt()));
    }
  } ear{heard};
  GameEventSubject::EventCaller call(&ear, &Ear::Hear);
  for (auto kind : {TutorialMessage, ScrollRepositionForTutorial}) GameEventSubject::RegisterHandler(kind, call);
  Node& both = world.make("both");
  both.add<TutorialEventSender>(), both.add<TutorialMessageSender>();
  // Half of the senders' delay of 0.1 seconds, so nothing may have been sent yet.
  run(0.05);
  EXPECT_TRUE(heard.empty());
  run(1);
  // Even without a frame between them, off and on make a new showing, and both messages come
  // again.
  both.setActive(false), both.setActive(true);
  run(1);
  EXPECT_EQ(heard, (std::vector<std::string>{"0", "1009", "0", "1009"}));
  for (auto kind : {TutorialMessage, ScrollRepositionForTutorial}) GameEventSubject::UnregisterHandler(kind, call);
}

TEST_F(Magnets, WhatIsHiddenForAWhileComesBackAsItWas) {
  // Three cases: a node that shows, one that is hidden already and must stay so, and a name
  // without a node.
  addTemplate("Hider", R"(<node class="TutorialRealObjController" objectNames="shown, hidden, nobody"/>)");
  Node &shown = world.make("shown"), &hidden = world.make("hidden");
  hidden.setActive(false);
  Node& hider = *world.part<Templates>().make("Hider");
  EXPECT_FALSE(shown.active());
  hider.setActive(false);
  EXPECT_TRUE(shown.active());
  EXPECT_FALSE(hidden.active());
}

}  // namespace
