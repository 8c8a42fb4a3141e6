/*
 * Runs a frame as a fixed row of steps and carries nodes and components from their making to their
 * freeing. A step does the world's own work first and then the calls that others added to it. A
 * new component is created, enabled, and then waits for the first-update step; inside a Building
 * this is put off until the whole stands. Destroying only marks objects and stops their routines.
 * The last callbacks and the unlinking come later, in the free step, at a scene change or in the
 * destructor, and until then the bare pointers in the update lists stay valid.
 */
#include "engine/frame/World.h"

#include <algorithm>
#include <utility>

#include "engine/device/Device.h"
#include "engine/frame/Log.h"

namespace engine {
namespace {
// Whole nanoseconds, rounded down to 333,333,333. A frame of ten seconds moves the game's time by
// this much and the real time by ten.
constexpr std::int64_t longestFrame = 1'000'000'000 / 3;
}

// With their lengths: a frame hands them on a dozen times.
static constexpr std::string_view stepNames[] = {
    "time",      "answers",  "input",       "firstUpdate", "update", "puppets",  "tweens", "animators",
    "particles", "routines", "afterUpdate", "layout",      "draw",   "frameEnd", "free",   "scene"};
static_assert(std::size(stepNames) == size_t(Step::count));

const char* nameOf(Step step) { return stepNames[int(step)].data(); }

World::World(Device& device) : device_(device), routines_(*this) {
  log::setMainThread();
  startNanoseconds_ = lastNanoseconds_ = device.nanoseconds();
}

// Clears twice, with the closing of the queue in between: tasks that are cut off there may leave
// new nodes behind. Step calls and parts go last, since the last callbacks may still use them.
World::~World() {
  auto clear = [this] {
    routines_.stopAll();
    for (auto roots = roots_; auto& root : roots) destroy(*root);
    freeDestroyed();
  };
  clear();
  queue_.settle(std::chrono::seconds(5));
  queue_.close();
  clear();  // tasks that were cut off may have made more
  for (auto& step : steps_) step.clear();
  // Destroys nothing yet, as partOrder_ holds the parts too; the loop below drops them from the
  // last made to the first. If A asked for B in its constructor, B was entered first, so A goes
  // while B still stands.
  parts_.clear();
  while (!partOrder_.empty()) partOrder_.pop_back();
}

/// Time as it passes on the wall, also without frames.
static void readClock(Time& time, std::int64_t sinceStart) {
  time.realNanoseconds = sinceStart;
  time.real = double(sinceStart) * 1e-9;
}

void World::frame(bool drawn) {
  for (int step = 0; step < int(Step::count); step++)
    if (Step(step) != Step::draw || drawn) run(Step(step));
}

// A step without a case here, such as tweens or layout, consists wholly of the calls that were
// added with during().
void World::run(Step step) {
  switch (step) {
    case Step::time: {
      std::int64_t now = device_.nanoseconds(),
                   length = std::clamp<std::int64_t>(now - lastNanoseconds_, 0, longestFrame);
      // Keeps the reading itself, not the capped length, so time above the cap is dropped for good
      // and the next frame does not make up for it.
      lastNanoseconds_ = now;
      time_.frame++;
      time_.deltaNanoseconds = length;
      // Summed in whole nanoseconds, with the seconds derived from the sum, so rounding errors do
      // not pile up over a long game.
      time_.nowNanoseconds += length;
      time_.delta = float(double(length) * 1e-9);
      time_.now = double(time_.nowNanoseconds) * 1e-9;
      readClock(time_, now - startNanoseconds_);
      break;
    }
    case Step::answers:
      queue_.run();
      break;
    case Step::input:
      input_.events = device_.takeEvents();
      // Starts out false in every frame, while pressed and backHeld carry over. A press and its
      // release within one frame leave pressed false, and just the events show them.
      input_.backPressed = false;
      for (auto& event : input_.events) {
        using Kind = InputEvent::Kind;
        if (event.kind == Kind::press || event.kind == Kind::move || event.kind == Kind::release)
          input_.pointer = event.position;
        if (event.kind == Kind::press) input_.pressed = true;
        if (event.kind == Kind::release) input_.pressed = false;
        if (event.kind == Kind::backDown) input_.backHeld = input_.backPressed = true;
        if (event.kind == Kind::backUp) input_.backHeld = false;
      }
      break;
    case Step::firstUpdate:
      firstUpdates();
      break;
    case Step::update:
      updates();
      break;
    case Step::routines:
      routines_.resume();
      break;
    case Step::afterUpdate:
      afterUpdates();
      break;
    case Step::frameEnd:
      routines_.resumeFrameEnd();
      break;
    case Step::free:
      freeDestroyed();
      break;
    case Step::scene:
      enterScene();
      break;
    default:
      break;
  }
  auto& calls = steps_[int(step)];
  // A call may add another to its own step: the size is read anew, so that one still runs in this
  // frame, and a deque leaves the running call in place while it grows.
  for (size_t i = 0; i < calls.size(); i++) guarded(stepNames[int(step)], calls[i]);
}

// --- making and freeing ----------------------------------------------------------------------------------------------

Node& World::make(std::string name, Node* parent) {
  Node* node = new Node(*this, std::move(name));
  bool late = parent && parent->gone();  // whatever comes below a destroyed node goes with it
  // A freed parent has given up its list of children, so the newcomer is entered as a root and
  // freed from there.
  if (late && parent->freed_) parent = nullptr;
  node->parent_ = parent;
  node->active_ = !parent || parent->active_;
  (parent ? parent->children_ : roots_).emplace_back(node);
  nodes_++;
  if (late) destroy(*node);
  return *node;
}

// Counts and lists the component before the early return for a destroyed node, because release()
// will count it down even if it never met a callback.
void World::enlist(Component& component, Rank rank) {
  components_++;
  if (component.flags_ & Component::hasUpdate) updated_[int(rank)].push_back(&component);
  if (component.flags_ & Component::hasAfterUpdate) afterUpdated_.push_back(&component);
  if (component.node().gone()) return destroy(component);
  if (building_) {
    fresh_.emplace_back(component);
  } else if (component.node().active()) {
    Ref<Component> held(component);
    createOne(component);
    enableOne(component);
  }
}

void World::settleNew() {
  // Taken out first, because created() may open and close a Building of its own, which comes back
  // here and must find just its own components. Two passes let enabled() rely on created
  // neighbours.
  auto fresh = std::exchange(fresh_, {});
  for (auto& component : fresh)
    if (component && component->node().active()) createOne(*component);
  for (auto& component : fresh) enableOne(*component);
}

void World::createOne(Component& component) {
  if (component.gone() || component.flags_ & Component::isCreated) return;
  // Set before the call, so that a created() which switches its own node off and on is not called
  // again.
  component.flags_ |= Component::isCreated;
  guarded("created", [&] { component.created(); });
}

void World::enableOne(Component& component) {
  if (component.gone() || !component.node().active()) return;
  if ((component.flags_ & (Component::isCreated | Component::isEnabled)) != Component::isCreated) return;
  component.flags_ |= Component::isEnabled;
  await(component);
  guarded("enabled", [&] { component.enabled(); });
}

/// Puts a component that has not met its first update step yet into the list for it.
void World::await(Component& component) {
  constexpr unsigned not_ = Component::isStarted | Component::isWaiting | Component::isPaused | Component::isGone;
  if (!(component.flags_ & Component::isEnabled) || component.flags_ & not_) return;
  // With no update callback of any kind there is nothing to wait for. One with update() alone does
  // wait, although firstUpdates() then has nothing to call on it.
  if (component.flags_ & (Component::hasFirstUpdate | Component::hasUpdate | Component::hasAfterUpdate)) {
    component.flags_ |= Component::isWaiting;
    waiting_.emplace_back(component);
  } else {
    component.flags_ |= Component::isStarted;
  }
}

void World::disableOne(Component& component) {
  routines_.stopAll(component);  // also those of one that was created and not yet enabled
  if (!(component.flags_ & Component::isEnabled)) return;
  component.flags_ &= ~Component::isEnabled;
  guarded("disabled", [&] { component.disabled(); });
}

void World::enable(Node& node) {
  // Borrows the room of turning_ until the end. A callback that switches another node meanwhile
  // finds turning_ empty and works with a list of its own.
  std::vector<Ref<Component>> found = std::exchange(turning_, {});
  auto turn = [&](auto& self, Node& one) -> void {
    one.active_ = true;
    found.insert(found.end(), one.components_.begin(), one.components_.end());
    for (auto& child : one.children_)
      if (child->activeSelf_ && !child->gone()) self(self, *child);
  };
  turn(turn, node);
  // While a Building stands, what is not created yet is left to settleNew(); components from
  // before are enabled at once.
  if (building_) std::erase_if(found, [](auto& one) { return !(one->flags_ & Component::isCreated); });
  for (auto& component : found)
    if (component->node().active()) createOne(*component);
  for (auto& component : found) enableOne(*component);
  found.clear();
  turning_ = std::move(found);
}

void World::disable(Node& node) {
  std::vector<Ref<Component>> found = std::exchange(turning_, {});
  auto turn = [&](auto& self, Node& one) -> void {
    if (!one.active_) return;
    one.active_ = false;
    found.insert(found.end(), one.components_.begin(), one.components_.end());
    for (auto& child : one.children_) self(self, *child);
  };
  turn(turn, node);
  // A disabled() may switch nodes on again; components whose node is active by then are left
  // alone.
  for (auto& component : found)
    if (!component->node().active()) disableOne(*component);
  found.clear();
  turning_ = std::move(found);
}

void World::destroy(Node& node) {
  if (node.gone()) return;
  deadNodes_.emplace_back(node);
  std::vector<Ref<Component>> running;
  mark(node, running);
  for (auto& component : running) routines_.stopAll(*component);
}

void World::destroy(Component& component) {
  if (component.gone()) return;
  deadComponents_.emplace_back(component);
  mark(component);
  routines_.stopAll(component);
}

/// Marks all of it before any routine ends: what leaves one may change the tree.
void World::mark(Node& node, std::vector<Ref<Component>>& running) {
  node.gone_ = true;
  for (auto& component : node.components_) {
    mark(*component);
    if (component->flags_ & Component::hasRoutines) running.push_back(component);
  }
  for (auto& child : node.children_) mark(*child, running);
}

void World::mark(Component& component) {
  component.gone_ = true;
  component.flags_ |= Component::isGone;
}

void World::freeDestroyed() {
  // A callback may destroy more; that goes in the same step.
  // Shots go in every second frame, so the lists keep their room. They are empty in between.
  static std::vector<Ref<Node>> nodes, below;
  static std::vector<Ref<Component>> components;
  while (!deadNodes_.empty() || !deadComponents_.empty()) {
    // Takes the present round out, so that what a callback destroys lands in the emptied lists and
    // makes up the next round.
    std::swap(nodes, deadNodes_);
    std::swap(components, deadComponents_);
    for (auto& component : components) component->flags_ |= Component::isFreeing;
    auto gather = [&](auto& self, Ref<Node> node) -> void {
      if (node->freed_) return;  // by itself, right before its parent was destroyed
      below.push_back(node);
      for (auto& component : node->components_)
        if (!(component->flags_ & Component::isFreeing)) {
          component->flags_ |= Component::isFreeing;
          components.push_back(component);
        }
      for (auto& child : node->children_) self(self, child);
    };
    // If a child and then its parent were destroyed in one frame, both are listed here; the child
    // is gathered once, through its parent.
    for (auto& node : nodes)
      if (!node->parent_ || !node->parent_->gone()) gather(gather, node);  // else it goes with its parent

    for (auto& component : components) disableOne(*component);
    for (auto& component : components)
      if (component->flags_ & Component::isCreated) {
        component->flags_ &= ~Component::isCreated;
        guarded("destroyed", [&] { component->destroyed(); });
      }
    // The update lists hold bare pointers, so they are purged before release() can drop the last
    // reference. Components that a callback has just destroyed match too; they leave the lists now
    // and are freed in the next round.
    auto gone = [](Component* component) { return component->gone(); };
    for (auto& list : updated_) std::erase_if(list, gone);
    std::erase_if(afterUpdated_, gone);
    for (auto& component : components) release(*component);
    for (auto node = below.rbegin(); node != below.rend(); ++node) release(**node);  // children before their parents
    below.clear(), components.clear(), nodes.clear();
  }
}

void World::release(Component& component) {
  Ref<Component> self(component);
  Ref<Node> node = component.node_;
  components_--;
  std::erase(node->components_, self);
  // The object may live on in somebody's hands, but it lets go of what it refers to; two
  // components that point at each other would otherwise never be freed.
  RefBase::letGo(std::exchange(component.firstRef_, nullptr));
  for (auto& member : component.members())
    if (member.empty) member.empty(member.field);
  component.node_ = node;  // whoever still holds the component may ask for its name and place
}

void World::release(Node& node) {
  Ref<Node> self(node);
  nodes_--;
  if (node.active_) node.active_ = false;
  if (!node.parent_ || !node.parent_->gone()) std::erase(node.parent_ ? node.parent_->children_ : roots_, self);
  node.transform();  // its last place stays readable without its parents
  node.parent_ = nullptr;
  // What a callback has put below it a moment ago is freed next, by itself.
  for (auto& child : node.children_)
    if (child->parent_ == &node) {
      // Children released in this round have no parent any more and are passed over. A late one
      // gets its place worked out while the parent is still known; without a parent, the next
      // round gathers it by itself.
      child->transform();
      child->parent_ = nullptr;
    }
  node.components_.clear();
  node.children_.clear();
  node.freed_ = true;
}

// --- the steps -------------------------------------------------------------------------------------------------------

void World::firstUpdates() {
  for (auto& component : std::exchange(waiting_, {})) {
    // Cleared before the checks, so that a component passed over because it is paused or switched
    // off can be entered again by await().
    component->flags_ &= ~Component::isWaiting;
    if (!component || !(component->flags_ & Component::isEnabled) || component->flags_ & Component::isPaused) continue;
    component->flags_ |= Component::isStarted;
    if (component->flags_ & Component::hasFirstUpdate) guarded("firstUpdate", [&] { component->firstUpdate(); });
  }
}

void World::updates() {
  // enlist() may append to a list while it is walked, which can move its memory: hence an index,
  // and the length at the start as the end. Destroyed components stay listed until
  // freeDestroyed().
  for (auto& list : updated_)
    for (size_t i = 0, count = list.size(); i < count; i++) {
      if (constexpr size_t ahead = 8; i + ahead < count) {  // thousands of objects lie scattered in memory
        // With ten entries, the rounds 0 and 1 look ahead, to the entries 8 and 9. The second
        // prefetch reaches 64 bytes further into the same component.
        __builtin_prefetch(list[i + ahead]);
        __builtin_prefetch(reinterpret_cast<char*>(list[i + ahead]) + 64);
      }
      Component* component = list[i];
      if (component->runs()) guarded("update", [component] { component->update(); });
    }
}

void World::afterUpdates() {
  for (size_t i = 0, count = afterUpdated_.size(); i < count; i++) {
    Component* component = afterUpdated_[i];
    if (component->runs()) guarded("afterUpdate", [component] { component->afterUpdate(); });
  }
}

void World::loadScene(std::string name) {
  // An unknown name is logged and changes nothing else: an earlier request of this frame stands.
  if (!scenes_.contains(name)) return log::error("there is no scene {}", name);
  nextScene_ = std::move(name);
}

void World::enterScene() {
  if (nextScene_.empty()) return;
  // Emptied before the build, so that a request made by the new scene stays for the next frame.
  std::string name = std::exchange(nextScene_, {});
  for (auto roots = roots_; auto& root : roots)
    if (!root->keep_) destroy(*root);
  freeDestroyed();
  scene_ = name;
  guarded("scene", [&] { scenes_.at(name)(*this); });
}

// --- looking around --------------------------------------------------------------------------------------------------

namespace {
// Finds "UI/Camera/Fade" by taking UI at this level and searching its children for "Camera/Fade".
// If one UI leads nowhere, the next active one of that name is tried.
Node* activeAt(const std::vector<Ref<Node>>& among, std::string_view path) {
  size_t slash = path.find('/');
  for (auto& node : among)
    if (node && node->active() && node->name() == path.substr(0, slash)) {
      if (slash == path.npos) return node.held();
      if (Node* deeper = activeAt(node->children(), path.substr(slash + 1))) return deeper;
    }
  return nullptr;
}
}  // namespace

Node* World::find(std::string_view nameOrPath) const {
  if (nameOrPath.find('/') != nameOrPath.npos) return activeAt(roots_, nameOrPath);
  Node* found = nullptr;
  for (auto& root : roots_)
    if (root->walk([&](Node& node) {
          if (!node.active() || node.name() != nameOrPath) return false;
          found = &node;
          return true;
        }))
      return found;
  return nullptr;
}

std::vector<Ref<Node>> World::tagged(std::string_view tag) const {
  std::vector<Ref<Node>> found;
  for (auto& root : roots_)
    root->walk([&](Node& node) {
      if (node.active() && node.tag() == tag) found.emplace_back(node);
      return false;
    });
  return found;
}

void World::setFocus(bool focused) {
  if (focused == focused_) return;
  focused_ = focused;
  // No frame has done so meanwhile, and the first question is how long it was.
  if (focused) readClock(time_, device_.nanoseconds() - startNanoseconds_);
  std::vector<Ref<Component>> all;
  for (auto& root : roots_)
    for (auto& component : root->findAll<Component>(false)) all.push_back(component);
  // The application comes first, wherever it stands: all others may ask it.
  auto& application = updated_[int(Rank::application)];
  // Stable, so the others keep their order. The application is known by its place in the update
  // list, which takes in components flagged hasUpdate.
  std::ranges::stable_partition(all, [&](auto& one) { return std::ranges::count(application, one.get()) > 0; });
  for (auto& component : all)
    if (component && component->active())
      guarded("focus", [&] { focused ? component->focusRegained() : component->focusLost(); });
}

World::Counts World::counts() const {
  // The numbers are unsigned: 10 living and 8 listed give 2, and more listed than living gives 0
  // instead of a huge number.
  size_t listed = nodes_ + components_;
  return {nodes_, components_, routines_.count(), Counted::living() - std::min(listed, Counted::living())};
}

}  // namespace engine
