/*
 * Drives a World through frames without sleeping and compares the order of its callbacks with a
 * written list. Witness components, free routines and step calls append to one shared trace, which
 * a test clears once its setup is done; Stages keeps a list of its own for routines. What was
 * freed is judged by counts() and by handles that outlive their targets, errors by the log entries
 * that TestWorld collects. The first half deals with steps, nodes and scenes, the second with
 * routines and tasks.
 */
#include "engine/frame/World.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/frame/TestWorld.h"

namespace engine::world_test {  // named, so that stack traces can name what stands in it

using testing::ElementsAre;
using testing::HasSubstr;
using Trace = std::vector<std::string>;

Trace trace;

struct WorldTest : testing::Test, TestWorld {
  WorldTest() { trace.clear(); }
};

struct Witness : Component {
  std::string label = "witness";
  std::function<void(Witness&)> onUpdate, onDestroyed;
  void note(const char* what) { trace.push_back(label + " " + what); }
  void created() override { note("created"); }
  void enabled() override { note("enabled"); }
  void firstUpdate() override { note("firstUpdate"); }
  void update() override {
    note("update");
    if (onUpdate) onUpdate(*this);
  }
  void afterUpdate() override { note("afterUpdate"); }
  void disabled() override { note("disabled"); }
  void destroyed() override {
    note("destroyed");
    if (onDestroyed) onDestroyed(*this);
  }
};
// Its rank puts its update before that of a Witness that was added earlier; afterUpdate() knows no
// rank.
struct Early : Witness {
  static constexpr Rank updateRank = Rank::application;
  Early() { label = "early"; }
};

// Writes its label at once, as start() runs a routine up to its first wait; frameEnds() waits
// first and so writes nothing when it starts.
Routine everyFrame(std::string label) {
  for (;;) {
    trace.push_back(label);
    co_await nextFrame();
  }
}
Routine frameEnds() {
  for (;;) {
    co_await endOfFrame();
    trace.push_back("frame end");
  }
}

TEST_F(WorldTest, AFrameRunsItsStepsInThePublishedOrder) {
  auto& a = node("a").add<Witness>();
  node("b").add<Early>();
  a.start(frameEnds());
  a.startLate(everyFrame("late"));
  a.start(everyFrame("routine"));
  // Uses up created, enabled and firstUpdate, so that the frame under test shows plain updates.
  frames();
  trace.clear();
  // These calls come after the world's own work in a step, which is why "posted" stands before
  // "answers" in the expected list.
  for (int step = 0; step < int(Step::count); step++)
    world.during(Step(step), [step] { trace.push_back(nameOf(Step(step))); });
  world.queue().post([] { trace.push_back("posted"); });
  world.addScene("next", [](World&) { trace.push_back("scene built"); });
  // All this happens in the middle of the update step. The new component is created at once but
  // has missed firstUpdate. The destroyed one gets no afterUpdate, its routines fall silent, and
  // its last callbacks come at the free step. The scene step then takes the other two nodes.
  a.onUpdate = [&](Witness& self) {
    node("c").add<Witness>().label = "new";
    self.start(everyFrame("started"));
    self.node().destroy();
    world.loadScene("next");
    trace.push_back("update ends");
  };
  frames();
  EXPECT_THAT(
      trace, ElementsAre("time", "posted", "answers", "input", "firstUpdate", "early update", "witness update",
                         "witness created", "witness enabled", "started", "update ends", "update", "puppets", "tweens",
                         "animators", "particles", "routines", "early afterUpdate", "afterUpdate", "layout", "frameEnd",
                         "witness disabled", "witness destroyed", "free", "early disabled", "new disabled",
                         "early destroyed", "new destroyed", "scene built", "scene"));
}

TEST_F(WorldTest, AWholeInstanceStandsBeforeItsFirstCallback) {
  Witness* hidden;
  {
    World::Building building(world);
    auto& parent = node("parent");
    parent.add<Witness>().label = "parent";
    auto& child = node("child", &parent);
    hidden = &child.add<Witness>();
    hidden->label = "child";
    auto& off = node("off", &parent);
    // Switched off while the Building stands, so its component is neither created nor enabled at
    // the end of the block.
    off.setActive(false);
    off.add<Witness>().label = "off";
    EXPECT_THAT(trace, ElementsAre());
  }
  EXPECT_THAT(trace, ElementsAre("parent created", "child created", "parent enabled", "child enabled"));
  trace.clear();
  world.find("parent")->child("off")->setActive(true);
  EXPECT_THAT(trace, ElementsAre("off created", "off enabled"));
  trace.clear();
  // A paused component misses firstUpdate too and gets it in the first frame after it is switched
  // on again. The parent's update then stands between the two entries checked below.
  hidden->setUpdating(false);
  frames();
  EXPECT_THAT(trace, ElementsAre("parent firstUpdate", "off firstUpdate", "parent update", "off update",
                                 "parent afterUpdate", "off afterUpdate"));
  hidden->setUpdating(true);
  trace.clear();
  frames();
  EXPECT_EQ(trace[0], "child firstUpdate");
  EXPECT_EQ(trace[2], "child update");
}

TEST_F(WorldTest, HandlesOutliveTheirTargets) {
  struct Sender : Component {
    int level = 7;
    Ref<Component> other;
  };
  auto before = world.counts().heldAfterFree;
  {
    Ref<Sender> one = node("one").add<Sender>(), two = node("two").add<Sender>();
    one->other = two;
    two->other = one;
    one->node().destroy();
    // The second call must do nothing. The handle already reads as false, yet the arrow still
    // reaches the object.
    one->node().destroy();
    EXPECT_FALSE(one);
    EXPECT_EQ(one->level, 7);
    frames();
    EXPECT_EQ(one->level, 7);
    EXPECT_EQ(one->node().name(), "one");
    EXPECT_EQ(two->other.get(), nullptr);
    two->node().destroy();
    frames();
  }
  EXPECT_EQ(world.counts().heldAfterFree, before) << "the two no longer keep each other";
}

TEST_F(WorldTest, WhatComesBelowADestroyedNodeGoesWithIt) {
  struct Leaving {  // of a routine that is cut off while its node is being marked
    Node& at;
    ~Leaving() {
      // Twenty new children make the parent's list grow in the middle of destroy(), which works
      // because marking has finished walking it by then.
      for (int i = 0; i < 20; i++) at.world().make("effect", &at).add<Witness>();
    }
    static Routine wait(Node& at) {
      Leaving leaving{at};
      co_await seconds(9);
    }
  };
  {
    Ref<Node> parent = node("parent"), moved = node("moved");
    moved->add<Witness>();
    auto& last = node("child", parent.get()).add<Witness>();
    // The node it is put below is already being freed, so the new one misses that round of
    // freeDestroyed() and goes in the next.
    last.onDestroyed = [](Witness& self) { self.world().make("made by a callback", &self.node()).add<Witness>(); };
    last.start(Leaving::wait(*parent));
    parent->destroy();
    moved->setParent(parent.held());
    EXPECT_FALSE(moved);
    frames(2);
    world.make("below one that was freed", parent.held()).add<Witness>();
    parent->add<Witness>();
    frames(2);
  }
  EXPECT_EQ(world.counts().nodes, 0u);
  EXPECT_EQ(world.counts().components, 0u);
  EXPECT_EQ(world.counts().heldAfterFree, 0u);
}

TEST_F(WorldTest, AChildMayEndItsParentInItsLastCallback) {
  auto& parent = node("parent");
  auto& child = node("child", &parent).add<Witness>();
  // The child is already in the round when its parent becomes gone. Its release then leaves the
  // parent's list alone, and the next round meets the child there as freed and skips it.
  child.onDestroyed = [&](Witness&) { parent.destroy(); };
  child.node().destroy();
  frames();
  EXPECT_EQ(world.counts().nodes, 0u);
}

TEST_F(WorldTest, TwoHundredSceneSwitchesFromInsideAnUpdateLeaveNothing) {
  auto build = [](const char* next) {
    return [next](World& into) {
      for (int i = 0; i < 20; i++) {
        auto& one = into.make("thing").add<Witness>();
        one.start(everyFrame("x"));
        // One of the twenty asks for the other scene in each update, so every later frame ends
        // with a switch.
        if (i == 10) one.onUpdate = [next](Witness& self) { self.world().loadScene(next); };
      }
    };
  };
  world.addScene("a", build("b"));
  world.addScene("b", build("a"));
  auto& keeper = node("keeper");
  keeper.keepAcrossScenes();
  world.loadScene("a");
  frames();
  auto first = world.counts();
  frames(200);
  auto last = world.counts();
  // The first frame enters "a", and 200 more switches, an even number, lead back to it. Twenty
  // routines remain, one for each thing of the present scene.
  EXPECT_EQ(world.scene(), "a");
  EXPECT_EQ(first.nodes, last.nodes);
  EXPECT_EQ(first.components, last.components);
  EXPECT_EQ(first.heldAfterFree, last.heldAfterFree);
  EXPECT_EQ(last.routines, 20u);
  EXPECT_FALSE(keeper.gone());
}

struct Broken : Component {
  void update() override { throw std::runtime_error("broken"); }
};

TEST_F(WorldTest, AnInactiveTwinDoesNotHideTheActiveOne) {
  auto& ui = node("UI");
  node("panel", &ui).setActive(false);
  auto& shown = node("panel", &ui);
  EXPECT_EQ(world.find("panel"), &shown);
  EXPECT_EQ(world.find("UI/panel"), &shown);
}

TEST_F(WorldTest, AnEscapedExceptionEndsOnlyItsOwnCall) {
  node().add<Broken>();
  node().add<Witness>().label = "three";
  frames();
  EXPECT_THAT(trace, testing::Contains("three update"));
  ASSERT_EQ(logged.size(), 1u);
  EXPECT_THAT(logged[0].message, HasSubstr("std::runtime_error: broken"));
  EXPECT_THAT(logged[0].stack, HasSubstr("Broken::update"));
  frames();
  // The throwing component stays in the update list and is called again: one entry per frame, so
  // two after two frames.
  EXPECT_EQ(logged.size(), 2u);
}

TEST_F(WorldTest, DurationIsCappedRealTimeIsNot) {
  device.pass(10'000'000'000);
  world.frame(false);
  EXPECT_FLOAT_EQ(world.time().delta, 1.f / 3);
  EXPECT_DOUBLE_EQ(world.time().real, 10);
}

TEST_F(WorldTest, PlacesFollowTheParents) {
  auto& parent = node("parent");
  auto& child = node("child", &parent);
  parent.setPosition({10, 20, 1});
  parent.setScale({2, 2, 0});
  parent.setRotation(90);
  // Scaled by 2 this is (6, 0), turned by 90 degrees (0, 6), and moved by the parent's place (10,
  // 26).
  child.setPosition({3, 0, 1});
  EXPECT_NEAR(child.worldPosition().x, 10, 1e-4);
  EXPECT_NEAR(child.worldPosition().y, 26, 1e-4);
  child.setWorldPosition({0, 0, 5});
  EXPECT_NEAR(child.worldPosition().x, 0, 1e-4);
  EXPECT_NEAR(child.worldPosition().y, 0, 1e-4);
  child.setParent(nullptr, Node::Keep::world);
  EXPECT_NEAR(child.scale().x, 2, 1e-4);
  EXPECT_NEAR(child.rotation(), 90, 1e-4);

  // A hero who looks to the left lets go of his sword.
  parent.setRotation(0);
  parent.setScale({-1, 1, 1});
  auto& sword = node("sword", &parent);
  sword.setRotation(30);
  // Remembers where one point of the mirrored sword lies. The new parent is turned by 90 degrees
  // and scaled by 2, and still the point must not move.
  Vec2 tip = sword.transform() * Vec2{1, 2};
  sword.setParent(&child, Node::Keep::world);
  EXPECT_NEAR((sword.transform() * Vec2{1, 2} - tip).length(), 0, 1e-4);
}

// --- routines and tasks ----------------------------------------------------------------------------------------------

TEST_F(WorldTest, ARoutineThatAPressStartedStillRunsOnceAFrame) {
  auto& a = node().add<Component>();
  std::vector<std::uint64_t> seen;
  struct Press {
    static Routine held(World& in, std::vector<std::uint64_t>& at) {
      for (;;) {
        at.push_back(in.time().frame);
        co_await nextFrame();
      }
    }
  };
  // Runs in the answers step, ahead of the routines step of the same frame. A second entry for
  // frame 1 would mean that the routine was resumed in the frame of its start.
  world.queue().post([&] { a.start(Press::held(world, seen)); });
  frames(4);
  EXPECT_THAT(seen, ElementsAre(1, 2, 3, 4));
}

TEST_F(WorldTest, ARoutineMayBeginWhileItsComponentIsCreated) {
  struct Starter : Component {
    int steps = 0;
    Routine run() {
      for (;; co_await nextFrame()) steps++;
    }
    void created() override { start(run()); }
  };
  Starter *shown, *hidden;
  {
    World::Building building(world);
    shown = &node().add<Starter>();
    hidden = &node().add<Starter>();
    struct Hides : Component {
      Node* other;
      // Comes after the hidden one was created and before the enabling pass, so a routine has to
      // be stopped on a component that was never enabled.
      void created() override { other->setActive(false); }
    };
    node().add<Hides>().other = &hidden->node();
  }
  frames(2);
  // One step at the start and one in each of the two frames.
  EXPECT_EQ(shown->steps, 3);
  EXPECT_EQ(hidden->steps, 1) << "its node was switched off before it was enabled";
  EXPECT_EQ(world.counts().routines, 1u);
}

struct Stages : Component {
  std::vector<std::string> done;
  RoutineHandle self;
  Task<> answer;
  // Its destructor shows when a routine's locals go, and the expected lists check that this
  // happens once.
  struct Guard {
    Stages& of;
    ~Guard() { of.done.push_back("left"); }
  };
  Routine stopsItself() {
    Guard guard{*this};
    co_await nextFrame();
    // Does not cut the routine off on the spot: it runs on to its next wait and ends there.
    self.stop();
    done.push_back("after stop");
    co_await nextFrame();
    done.push_back("never");
  }
  Routine inner() {
    Guard guard{*this};
    co_await seconds(1);
    done.push_back("never");
  }
  Routine outer() {
    Guard guard{*this};
    co_await inner();
  }
  Routine waitsForTask() {
    Guard guard{*this};
    try {
      co_await answer;
      done.push_back("answered");
    } catch (const std::exception& error) {
      done.push_back(error.what());
    }
  }
  Routine timed() {
    co_await seconds(1);
    done.push_back(fmt::format("{}", time().frame));
    co_await until([this] { return time().frame >= 70; });
    done.push_back(fmt::format("{}", time().frame));
  }
};

TEST_F(WorldTest, RoutinesEndOnceHoweverTheyAreStopped) {
  auto& a = node().add<Stages>();
  a.self = a.start(a.stopsItself());
  frames(3);
  EXPECT_THAT(a.done, ElementsAre("after stop", "left"));
  EXPECT_FALSE(a.self);
  a.self.stop();

  a.done.clear();
  auto outer = a.start(a.outer());
  frames();
  outer.stop();
  // Stopping the outer routine also ends the inner one that it waits for, so both guards speak.
  EXPECT_THAT(a.done, ElementsAre("left", "left"));

  a.done.clear();
  TaskSource<> source(world.queue());
  a.answer = source.task();
  a.start(a.waitsForTask());
  frames();
  Ref<Stages> held(a);
  a.node().destroy();
  source.finish();
  frames(2);
  EXPECT_THAT(held->done, ElementsAre("left"));
  EXPECT_FALSE(held->start(held->timed())) << "nothing starts on a destroyed component";
  EXPECT_EQ(world.counts().routines, 0u);
}

TEST_F(WorldTest, RoutineWaitsAreExact) {
  auto& a = node().add<Stages>();
  a.start(a.timed());
  TaskSource<> source(world.queue());
  a.answer = source.task();
  a.start(a.waitsForTask());
  source.fail(std::runtime_error("refused"));
  frames(80);
  // The refusal is there from the start and comes first; a second is sixty frames of 1/60, and the
  // condition then holds from frame 70.
  EXPECT_THAT(a.done, ElementsAre("refused", "left", "60", "70"));
}

struct Asks : Component {
  int got = 0;
  Task<int> twice(Task<int> question) {
    int answer = co_await std::move(question);
    got = answer;
    co_return answer * 2;
  }
};

TEST_F(WorldTest, TasksContinueOnTheMainThreadInALaterFrame) {
  Ref<Asks> a = node().add<Asks>();
  auto id = std::this_thread::get_id();
  // Gives 21 only on another thread, so the number itself proves where the work ran.
  auto doubled = a->twice(inBackground(world.queue(), [id] { return std::this_thread::get_id() == id ? 0 : 21; }));
  world.queue().settle();
  // The worker is done by now, but its answer is handed on in the answers step of the next frame.
  EXPECT_EQ(a->got, 0) << "no call completes inside itself";
  a->node().destroy();
  frames();
  EXPECT_EQ(a->got, 21) << "the task held its component";
  EXPECT_EQ(doubled.result(), 42);
}

TEST_F(WorldTest, AnErrorThatNobodyAwaitsGoesToTheLog) {
  Ref<Asks> a = node().add<Asks>();
  {
    auto lost = a->twice(inBackground(world.queue(), []() -> int { throw std::runtime_error("unheard"); }));
  }
  frames();
  ASSERT_EQ(logged.size(), 1u);
  EXPECT_THAT(logged[0].message, HasSubstr("unheard"));
  {
    TaskSource<int> dropped(world.queue());
    (void)dropped.task();
  }
  frames();
  EXPECT_EQ(logged.size(), 2u) << "a source that is dropped fails its task";

  struct Offline : std::runtime_error, log::Ordinary {
    using std::runtime_error::runtime_error;
  };
  {
    auto lost = a->twice(inBackground(world.queue(), []() -> int { throw Offline("no connection"); }));
  }
  frames();
  EXPECT_EQ(logged.back().level, log::Level::warning);
}

// Kept from being inlined, so that its name can be found in the stack of the throw.
[[gnu::noinline]] int breaksDown(const char* why) { throw std::runtime_error(why); }

TEST_F(WorldTest, AnErrorKeepsTheStackOfItsOwnThrow) {
  auto& a = node().add<Stages>();
  struct Asking {
    static Routine wait(Task<int> task) { co_await std::move(task); }
  };
  a.start(Asking::wait(inBackground(world.queue(), [] { return breaksDown("first"); })));
  frames();
  TaskSource<int> source(world.queue());
  a.start(Asking::wait(source.task()));
  try {
    breaksDown("handled");
  } catch (const std::exception&) {
    // Another exception is being handled at this moment; its stack must not be taken for that of
    // the new error, which was never thrown.
    source.fail(std::logic_error("never thrown"));
  }
  frames(2);
  ASSERT_EQ(logged.size(), 2u);
  EXPECT_THAT(logged[0].message, HasSubstr("first"));
  EXPECT_THAT(logged[0].stack, HasSubstr("breaksDown"));
  EXPECT_THAT(logged[1].message, HasSubstr("never thrown"));
  EXPECT_THAT(logged[1].stack, testing::Not(HasSubstr("breaksDown")));
}

TEST_F(WorldTest, SeveralRoutinesGetTheAnswerOfOneTask) {
  auto& a = node().add<Stages>();
  struct Asking {
    static Routine wait(Stages& at, const Task<std::string>& task) { at.done.push_back(co_await task); }
  };
  TaskSource<std::string> source(world.queue());
  Task<std::string> task = source.task();
  a.start(Asking::wait(a, task));
  a.start(Asking::wait(a, task));
  // Too long for the space inside a usual string object, so a result moved out to the first
  // routine would leave the second with an empty text.
  std::string text(40, 'x');
  source.finish(text);
  frames(2);
  EXPECT_THAT(a.done, ElementsAre(text, text));
}

TEST_F(WorldTest, WhatNobodyAnswersGoesWithTheWorld) {
  auto source = std::make_unique<TaskSource<int>>(world.queue());
  Ref<Asks> a = node().add<Asks>();
  a->twice(source->task()).forget();
  // The address sanitizer tells whether the waiting coroutine was freed.
  world.queue().close();
  // Dropping a source fails its task, here at a time when the queue is already closed.
  source.reset();
}

TEST_F(WorldTest, WhatACutOffTaskMakesGoesWithTheWorld) {
  struct Leaving {
    World& in;
    ~Leaving() { in.make("late").add<Witness>(); }
    static Task<> wait(World& in) {
      Leaving leaving{in};
      co_await inBackground(in.queue(), [] {});
    }
  };
  {
    // A world of its own, so that its destructor runs inside the test. The task's local makes a
    // node during that, and the component on it still meets its callbacks from created to
    // destroyed.
    TestWorld ending;
    Leaving::wait(ending.world).forget();
  }
  // The address sanitizer tells whether it was freed.
  EXPECT_THAT(trace, ElementsAre("witness created", "witness enabled", "witness disabled", "witness destroyed"));
}

}  // namespace engine::world_test
