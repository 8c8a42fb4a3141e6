// Everything happens at the worst moment: from inside every callback, routine and notice some node is made, moved,
// hidden, copied or destroyed. The address sanitizer and the checks in Imp find what does not survive that.
#include <gtest/gtest.h>

#include <fstream>

#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/puppets/Puppet.h"
#include "engine/widgets/TestScreen.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"

namespace engine::chaos_test {

// Declared ahead because Imp calls it, while its body needs the complete Chaos.
void act();

/// Meets every callback in its order, and makes trouble in each.
struct Imp : Component {
  CLICK(Imp, trouble);
  void trouble() { act(); }
  enum { made, standing, active, ended } state = made;
  bool begun = false;
  // The state changes before act(), because the trouble may call back into this same Imp, for
  // example to disable it from inside enabled(), and that nested call must already see the new
  // state.
  void step(bool right, decltype(state) next) {
    EXPECT_TRUE(right);
    state = next;
    act();
  }
  void created() override { step(state == made, standing); }
  void enabled() override { step(state == standing && node().active(), active); }
  // The exchange runs only if the state is right; it marks the first update as done and fails the
  // test if a second one comes.
  void firstUpdate() override { step(state == active && !std::exchange(begun, true), active); }
  void update() override { step(state == active && begun && !gone(), active); }
  void afterUpdate() override { step(state == active && begun && !gone(), active); }
  void disabled() override { step(state == active, standing); }
  // Demands standing, so an Imp that was active must have met disabled() first.
  void destroyed() override { step(state == standing, ended); }
};
REGISTER_COMPONENT(Imp);

struct Chaos : TestScreen {
  // Lets the free function act() and the routines reach the running screen; set first in the
  // constructor.
  static inline Chaos* now = nullptr;
  Random random;
  std::vector<Ref<Node>> known;
  int depth = 0, left = 0;  // in this frame

  explicit Chaos(int seed) : random(std::uint64_t(seed)) {
    now = this;
    picture("Atlas/Common/P", 10, 10);
    file("man.puppet", R"(<puppet><bone name="b"/><slot name="s" bone="b" picture="Atlas/Common/P"/>
      <clip name="walk" length="0.2"><key at="0.1" name="step"/></clip></puppet>)");
    // The two states lead to each other without end, so the call to trouble and the switching of x
    // come again in every round.
    file("ani.animator", R"(<animator><layer name="l">
      <state name="a" length="0.1"><on node="x" active="0 true, 0.05 false"/> <call at="0" operation="trouble"/>
        <go to="b" after="end"/></state>
      <state name="b"><go to="a" after="0.1"/></state></layer></animator>)");
    file("T", R"(<panel class="Imp" clip="true"><animator file="ani"><sprite name="x" picture="P"/></animator>
      <scroll><grid cell="50 50"><button class="Imp" click="trouble"/><label text="a" class="Imp"/></grid></scroll>
      <particles burst="3" life="0.2"/><puppet file="man" clip="walk"/></panel>)");
    // Without this, loading the scene "next" from inside some callback would take away the node
    // under which new ones are made.
    ui.keepAcrossScenes();
    world.addScene("next", [](World&) { act(); });
  }
  void file(const std::string& path, const char* text) { std::ofstream(folder / (path + ".xml")) << text; }

  // True once in `of` times: the upper end of an integer range is not included, which any() relies
  // on for its index too.
  bool chance(int of) { return random.range(0, of) == 0; }
  Node* any() { return known.empty() ? nullptr : known[size_t(random.range(0, int(known.size())))].held(); }
  void add(Node* node) {
    if (!node) return;
    // Bounds the size of the tree. The surplus node is destroyed at once and never enters the
    // list.
    if (known.size() >= 120) return node->destroy();
    known.emplace_back(*node);
    if (chance(3)) node->add<Panel>().onMove.add([](Panel&) { act(); });
    if (chance(3)) node->add<Button>().onClick.add(act);
    if (chance(3)) node->add<Grid>().onArranged.add(act);
    if (chance(3)) {
      auto& tween = node->add<TweenPosition>();
      tween.addFinished(act);
      tween.playForward();
    }
    if (chance(3)) node->add<Particles>().onStopped.add(act);
    node->add<Imp>();
  }
  static Routine live(int length) {
    // Its destructor runs when the routine ends, and also when it is dropped halfway, so trouble
    // strikes during the cleaning up as well.
    struct Leaving {
      ~Leaving() { act(); }
    } leaving;
    for (int i = 0; i < length; i++) {
      i % 2 ? co_await nextFrame() : co_await endOfFrame();
      act();
      // The condition itself makes trouble each time it is asked, then lets the routine go on in
      // about one of two cases.
      co_await until([] { return act(), now->chance(2); });
      // Each nested routine is one step shorter, and at length 0 the loop does not run, so the
      // nesting ends.
      if (now->chance(3)) co_await live(length - 1);
    }
  }

  void trouble() {
    Node* node = any();
    auto& templates = world.part<Templates>();
    // Numbers 0 to 13 come up equally often, so several cases for one action give it more weight:
    // making a node has three chances in 14.
    switch (random.range(0, 14)) {
      case 0:
      case 1:
      case 2:
        return add(&world.make("made", chance(3) ? &ui : node));
      case 3:
        return add(templates.make("T", node ? node : &ui));
      case 4:
        return node && node->source() ? add(templates.copy(*node, node->parent())) : void();
      case 5:
        return node ? node->destroy() : void();
      case 6:
      case 7:
        return node && !node->below(*any()) ? node->setParent(chance(3) ? &ui : any()) : void();
      case 8:
      case 9:
      case 10:
        return node ? node->setActive(!node->activeSelf()) : void();
      case 11:
        return node ? node->setIndex(size_t(random.range(0, 3))) : void();
      case 12:
        if (auto imp = node ? node->get<Imp>() : nullptr) chance(4) ? imp->destroy() : void(imp->start(live(3)));
        return;
      default:
        // Reached for 13 only, so a scene is loaded about once in 14 * 20 = 280 troubles; it is
        // the most sweeping change.
        if (chance(20)) world.loadScene("next");
    }
  }
};

void act() {
  auto& chaos = *Chaos::now;
  // Trouble sets off callbacks that make trouble again. At most four calls stand inside each
  // other, and `left` caps the total until the test refills it; it starts at 0, so nothing happens
  // during construction.
  if (chaos.depth > 3 || chaos.left <= 0) return;
  chaos.depth++, chaos.left--;
  chaos.trouble();
  chaos.depth--;
}

TEST(ChaosTest, TheTreeSurvivesChangesFromInsideEveryCallback) {
  for (int seed = 0; seed < 5; seed++) {
    // Names the seed in a failure, so that the same run can be repeated.
    SCOPED_TRACE(seed);
    Chaos chaos(seed);
    for (int i = 0; i < 150; i++) {
      chaos.left = 40;
      act();
      constexpr InputEvent::Kind kinds[] = {InputEvent::Kind::press, InputEvent::Kind::move, InputEvent::Kind::release};
      chaos.hand(kinds[i % 3], {chaos.random.range(-600.f, 600.f), chaos.random.range(-300.f, 300.f)});
      // Only references whose node is gone are dropped, each with one chance in five, so any()
      // also meets empty ones.
      std::erase_if(chaos.known, [&](auto& one) { return !one && chaos.chance(5); });  // some are kept for a while
    }
    for (auto roots = chaos.world.roots(); auto& root : roots) root->destroy();
    chaos.known.clear();
    // From here act() returns at once, so the last two frames make nothing new and the counts can
    // fall to zero.
    chaos.left = 0;
    chaos.frames(2);
    EXPECT_EQ(chaos.world.counts().nodes, 0u);
    EXPECT_EQ(chaos.world.counts().components, 0u);
    EXPECT_EQ(chaos.world.counts().routines, 0u);
    EXPECT_LE(chaos.world.counts().heldAfterFree, 8u) << "what the pointer still holds";
  }
}

}  // namespace engine::chaos_test
