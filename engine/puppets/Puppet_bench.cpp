// A full battlefield: 60 puppets of which 7 wear skins, 200 particles, and an interface with one of everything. What a
// frame costs with and without drawing, what it allocates, and a hash of the final state, so that a change of the
// outcome shows.
#include "engine/puppets/Puppet.h"

#include <cstdio>
#include <cstdlib>

#include "engine/draw/Screen.h"
#include "engine/frame/Bench.h"
#include "engine/frame/TestWorld.h"
#include "engine/motion/Particles.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/InterfaceRoot.h"

using namespace engine;

namespace {

constexpr int steps = int(Step::count), frames = 1200;

// The scene together with its stopwatch. A callback at the start of each step books the time since
// the previous callback to the step that was running until then.
struct Battlefield {
  TestWorld test;
  std::array<double, steps> spent{};
  double last = 0;
  int step = 0;
  std::vector<Puppet*> puppets;
  int told = 0;

  Battlefield() {
    World& world = test.world;
    // A fixed seed keeps the random choices equal from run to run, so that the final numbers can
    // be compared.
    world.random().seed(7);
    // Rooms add themselves later, so each of these runs before the work of its step.
    for (int i = 0; i < steps; i++)
      world.during(Step(i), [this, i] {
        double now = microseconds();
        spent[size_t(step)] += now - last;
        last = now;
        step = i;
      });
    World::Building building(world);
    for (int i = 0; i < 60; i++) {
      Node& node = world.make("unit");
      // Twelve to a row: puppet 13 stands in column 1 of row 1, at -7.8, -2.9.
      node.setPosition({float(i % 12) * 1.7f - 9.5f, float(i / 12) * 1.1f - 4, 0});
      auto& puppet = node.add<Puppet>();
      puppet.file = "spine/hero";
      puppet.layer = Layer::Unit;
      if (i < 7) puppet.skinNames = std::to_string(1000 + i);
      puppets.push_back(&puppet);
    }
    for (int i = 0; i < 10; i++) {
      auto& shower = world.make("shower").add<Particles>();
      shower.picture = "Atlas/Effects/Glint";
      shower.layer = Layer::TopEffect;
      shower.loop = true;
      shower.rate = 20;
      shower.speed = {1, 3};
      shower.size = 0.3f;
      readSetting("0 0, 0.3 1, 1 0", shower.grow);
      readSetting("0 #FFFFFF, 1 #FFB40000", shower.colors);
    }
    Node& interface = world.make("UI");
    interface.add<InterfaceRoot>();
    world.part<Templates>().make("UI/Test/Widgets", &interface);
  }

  void fight() {
    static constexpr const char* blows[] = {"attack1", "attack2", "attack3"};
    for (size_t i = 0; i < puppets.size(); i++) {
      Puppet& one = *puppets[i];
      one.onKey.add([this](PuppetEntry&, const std::string&) { told++; });
      // Each completed clip starts the next from within the listener, so the fight never runs dry.
      // Puppet 59 continues at speed 1.59 and puppet 0 at 1, which spreads the ends of the clips
      // over different frames.
      one.onComplete.add(
          [this, &one, i](PuppetEntry&) { one.set(0, blows[size_t(told) % 3], false)->speed = 1 + float(i) * 0.01f; });
      one.set(0, i % 3 ? "attack1" : "move", false);
    }
  }

  void run(const char* what, bool drawn, bool looked) {
    // These passes let caches and reused buffers fill up first. Times and allocations are counted
    // only from the lines below on.
    for (int warm = 0; warm < 200; warm++) pass(drawn, looked);
    spent = {};
    std::size_t before = allocations;
    double sum = 0;
    for (int i = 0; i < frames; i++) sum += pass(drawn, looked);
    std::printf("%-28s %7.1f us a frame:", what, sum / frames);
    // Steps that take less than 0.8 us a frame are left out of the line.
    for (int i = 0; i < steps; i++)
      if (double each = spent[size_t(i)] / frames; each >= 0.8) std::printf(" %s %.1f,", nameOf(Step(i)), each);
    std::printf(" %.2f allocations\n", double(allocations - before) / frames);
  }

  double pass(bool drawn, bool looked) {
    test.device.passFrames();
    // Restarting the stopwatch here keeps the time between two passes out of the steps.
    double start = last = microseconds();
    step = 0;
    test.world.frame(drawn);
    if (looked)  // as the health bars do
      for (auto puppet : puppets) height += puppet->bonePlace(puppet->bone("eff_head")).y;
    return microseconds() - start;
  }
  double height = 0;
};

}  // namespace

int main() {
  Battlefield field;
  field.fight();
  field.run("without a window", false, false);
  field.run("the same, bones asked for", false, true);
  field.run("drawn", true, true);
  auto& times = field.test.world.part<Screen>().times();
  std::printf("drawing: %d drawables, %d triangles, %d calls; collect %.0f, sort %.0f, build %.0f, submit %.0f us\n",
              times.drawables, times.triangles, times.calls, times.collect, times.sort, times.build, times.submit);
  // All three runs continue the same fight, so told covers 3 * 1400 = 4200 passes, warming up
  // included. The height comes from the 2800 passes that asked for bones.
  std::printf("told %d, height %.3f\n", field.told, field.height);
}
