// A busy world for a day: scenes come and go, popups are built from templates, labels change their text every frame,
// particles fly, routines and tasks end well and badly. What it holds after five minutes and at the end must be the
// same, give or take a fiftieth: Soak_bench [HOURS] [drawn]
#include <malloc.h>

#include <cstdio>
#include <cstdlib>
#include <set>

#include "engine/cloud/Cloud.h"
#include "engine/cloud/Documents.h"
#include "engine/device/DrivenDevice.h"
#include "engine/draw/Screen.h"
#include "engine/frame/World.h"
#include "engine/puppets/Puppet.h"
#include "engine/sound/Sound.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/pointer/Pointer.h"

namespace {

using namespace engine;

constexpr int second = 60;  // in frames

/// Keeps a scene busy. Everything repeats, so that equal moments of two scenes can be compared.
struct Bustle : Component {
  Ref<Node> ui, popup;
  Ref<Label> counter;
  std::vector<Ref<Puppet>> puppets;
  std::vector<Ref<Node>> fading;
  std::string next;
  int age = 0;

  // `length` is the scene's age in seconds, so one of these starts every second, with waits from
  // 0.1 s up to 6 s. Those started from the 55th second on are still waiting when the next scene
  // is asked for.
  Routine work(int length) {
    co_await seconds(length * 0.1);
    if (length % 3 == 0) throw std::runtime_error("a routine that fails");
    co_await endOfFrame();
  }
  Task<int> ask(Task<int> question) { co_return co_await std::move(question) + 1; }
  // Writes the same two fields of one document each time, so what the store holds does not grow
  // with the running time.
  Task<> keep(int value) {
    auto& documents = world().part<cloud::Cloud>().backend().documents();
    co_await documents.merge("SOAK/player", {{"value", value}, {"text", std::string(200, 'x')}});
    co_await documents.get("SOAK/player");
  }

  void update() override {
    auto& random = world().random().looks;
    age++;
    // The random shift gives numbers of very different lengths, so the label's text changes in
    // size as well as in digits.
    counter->setText(fmt::format("{} gold, {:.3f} s", random.bits() >> random.range(0, 60), time().now));
    if (age % second == 0) {
      start(work(age / second));
      ask(inBackground(world().queue(), [n = age] {
        if (n % 4 == 0) throw std::runtime_error("a task that fails");
        return n;
      })).forget();
      puppets[size_t(random.range(0, int(puppets.size())))]->set(0, "attack1", false);
    }
    if (age % (second / 4) == 0) {
      // `range` leaves out its upper end, so the 3 below goes with three names; a fourth name
      // needs a 4 there.
      static constexpr const char* effects[] = {"Effects/Hit/Slash", "Effects/Hit/Star", "Effects/Common/eff_dia"};
      if (Node* effect = world().part<Templates>().make(effects[random.range(0, 3)], &node()))
        fading.emplace_back(*effect);
      // Four effects are made a second and the ninth pushes out the oldest, so one lives about two
      // seconds and no more than eight stay.
      if (fading.size() > 8) {
        fading.front()->destroy();
        fading.erase(fading.begin());
      }
    }
    // Open from frame 60 to frame 240 of every 300. The scene ends at frame 3600, so its last
    // popup was closed 60 frames earlier, at 3540.
    if (age % (5 * second) == second) popup = world().part<Templates>().make("UI/Test/Widgets", ui.get());
    if (age % (5 * second) == 4 * second) popup->destroy();
    if (age % (10 * second) == 0) keep(age).forget();
    // As many updates as one pass of the minute loop in main has frames. Change both lengths
    // together, or readings meet the scenes at different ages.
    if (age == 60 * second) world().loadScene(next);
  }
  void destroyed() override { puppets.clear(), fading.clear(); }
};

// Bustle's fields are filled after `add` has returned, and its update uses them unchecked, so all
// of this must be done before the scene's first update.
void build(World& world, const char* next) {
  Node& ui = world.make("UI");
  ui.add<InterfaceRoot>();
  Node& panel = world.make("panel", &ui);
  panel.add<Panel>();
  auto& bustle = world.make("bustle").add<Bustle>();
  bustle.ui = ui;
  bustle.next = next;
  bustle.counter = world.make("counter", &panel).add<Label>();
  for (int i = 0; i < 10; i++)
    if (Node* one = world.part<Templates>().make("spine/hero")) {
      one->setPosition({float(i) - 5, float(i % 3) - 1, 0});
      bustle.puppets.emplace_back(one->find<Puppet>());
      bustle.puppets.back()->set(0, "move", true);
    }
  auto& music = bustle.node().add<SoundSource>();
  music.setClip(world.part<Sounds>().clip("Sound/BGM_Stage"));
  music.setLoop(true);
  music.play();
}

// Bytes handed out at this moment. Large blocks with a mapping of their own count in hblkhd and
// not in uordblks, hence the sum.
size_t heap() {
  malloc_trim(0);
  return mallinfo2().uordblks + mallinfo2().hblkhd;
}

}  // namespace

int main(int count, char** words) {
  double hours = count > 1 ? std::atof(words[1]) : 24;
  bool drawn = count > 2;
  size_t entries = 0;
  std::set<std::string> said;
  // Counts every entry but prints only the first twenty different messages, since failures are
  // part of the run and would flood the output.
  log::setOutput([&](const log::Entry& entry) {
    entries++;
    if (said.size() < 20 && said.insert(entry.message).second) fmt::print("  {}\n", entry.message);
  });
  DrivenDevice device;
  if (drawn) device.size = {640, 360};
  {
    World world(device);
    world.random().seed(1);
    world.part<Pointer>();
    world.addScene("one", [](World& in) { build(in, "two"); });
    world.addScene("two", [](World& in) { build(in, "one"); });
    world.loadScene("one");
    // 24 hours make 1440 minutes and a reading every 120. The floor of six ensures a reading after
    // the fifth minute, whose value is the divisor at the end.
    const int minutes = std::max(int(hours * 60), 6), every = std::max(minutes / 12, 1);
    size_t first = 0, last = 0;
    for (int minute = 1; minute <= minutes; minute++) {
      for (int i = 0; i < 60 * second; i++) {
        using Kind = InputEvent::Kind;
        // 97 is odd, so its multiples alternate: release at 0, press at 97, release at 194. The
        // last of a minute, 3589, is a press, so the release at 0 of the next minute continues the
        // pattern.
        if (i % 97 == 0)
          device.events.push_back({i % 2 ? Kind::press : Kind::release, {float(i % 640), float(i % 360)}});
        if (i % 7 == 0) device.events.push_back({Kind::move, {float(i % 613), float(i % 351)}});
        world.queue().settle();
        device.passFrames();
        world.frame(drawn);
      }
      // The last minute need not be a multiple of `every`: 100 minutes give a step of 8, so 100 is
      // read after 96.
      if (minute != 5 && minute % every && minute != minutes) continue;
      if (drawn) world.part<Screen>().shot();  // the driver gives back what it kept for frames under way
      last = heap();
      if (minute == 5) first = last;
      auto now = world.counts();
      fmt::print(
          "{:5} minutes: {:8.1f} KB, {} nodes, {} components, {} routines, {} held after their end, {} log entries\n",
          minute, double(last) / 1024, now.nodes, now.components, now.routines, now.heldAfterFree, entries);
      if (drawn) {
        auto use = world.part<Screen>().textures();
        fmt::print("      textures: {} pages, {} used, {} images, {} of their own\n", use.pages, use.used, use.images,
                   use.own);
      }
      std::fflush(stdout);
    }
    fmt::print("at the end {:.4f} of what it was after five minutes\n", double(last) / double(first));
  }
  // The output function refers to `entries` and `said`, so it must go before they do, but after
  // the world, whose end may still log.
  log::setOutput({});
}
