/*
 * Steps one state machine per layer over the clips of a data file and lays the sampled keys over
 * the pose that the nodes had before. In each step advance() lets run() take every layer through
 * its changes of state and move its playhead, while marks and calls are only queued in told_. When
 * the last layer is done, used triggers are cleared and the queue is delivered, so an action meets
 * nodes that have all been moved. Calls that need the data go through prepare() first, which loads
 * it once and begins anew after a pause.
 */
#include "engine/motion/Animator.h"

#include "engine/motion/DataFiles.h"
#include "engine/motion/Tinted.h"

namespace engine {

REGISTER_ELEMENT(Animator, "animator");

namespace {

Tinted* tintedOf(Node& node) { return node.get<Tinted>(); }

/// By a path of names, else the first one below that has the id or the name.
Node* nodeCalled(const std::string& name, Node& from) {
  // An empty name is the animator's own node.
  if (name.empty()) return &from;
  if (Node* found = from.child(name)) return found;
  Node* found = nullptr;
  from.walk([&](Node& node) {
    auto ids = idsOf(node);
    if (node.name() != name && std::find(ids.begin(), ids.end(), name) == ids.end()) return false;
    found = &node;
    return true;
  });
  return found;
}

}  // namespace

// The order counts: begin() enters state 0 of each layer and shows it at once, which needs places_
// and layers_ filled. State 0 exists because the reader keeps no layer without states.
void Animator::prepare() {
  if (data_) {
    if (stale_) begin();
    return;
  }
  data_ = world().part<DataFiles<AnimatorData>>().get(file);
  // A node that is not found still gets its entry, so that Motion::node stays a valid index into
  // places_; show() and restore() pass over such entries.
  for (auto& name : data_->nodes) {
    Place place;
    place.node = nodeCalled(name, node());
    if (!place.node) miss("node", name);
    places_.push_back(place);
  }
  // tell() finds a mark by counting marked states in this same order, so the two loops have to
  // agree.
  for (auto& layer : data_->layers)
    for (auto& state : layer.states)
      if (state.marked) marks_.push_back({state.mark, state.closes, {}});
  layers_.resize(data_->layers.size());
  begin();
}

// Layer::shown is left as it was, so the show() inside enter() first puts back what the earlier
// state had moved.
void Animator::begin() {
  stale_ = false;
  values_.clear();
  for (auto& parameter : data_->parameters) values_.push_back(parameter.value);
  takenBy_.assign(values_.size(), 0);
  for (size_t i = 0; i < layers_.size(); i++) enter(i, 0);
}

void Animator::enabled() {
  prepare();
  world().part<Active<Animator>>().join(*this);
}
void Animator::disabled() {
  world().part<Active<Animator>>().leave(*this);
  // Only noted here. A play() or set() before the node is active again restarts through prepare()
  // and then applies, and enabled() finds nothing stale that would wipe it out.
  stale_ = true;
}
void Animator::destroyed() { places_.clear(); }

void Animator::check(std::vector<std::string>& problems) {
  auto& files = world().part<DataFiles<AnimatorData>>();
  for (auto& problem : files.problems(file)) problems.push_back(problem);
  for (auto& name : files.get(file)->nodes)
    if (!nodeCalled(name, node())) problems.push_back(fmt::format("{} moves a node {} that is not there", file, name));
}

void Animator::miss(std::string_view what, std::string_view name) {
  log::warning("the animator {} has no {} {}", file, what, name);
}

// An unknown name is logged and answers values_.size(), one past the last index, so callers
// compare before they index.
size_t Animator::parameter(std::string_view name) {
  prepare();
  for (size_t i = 0; i < values_.size(); i++)
    if (data_->parameters[i].name == name) return i;
  miss("parameter", name);
  return values_.size();
}
void Animator::set(std::string_view name, int value) {
  if (size_t i = parameter(name); i < values_.size()) values_[i] = value;
}
int Animator::value(std::string_view name) {
  size_t i = parameter(name);
  return i < values_.size() ? values_[i] : 0;
}

std::vector<Animator::Mark>& Animator::marks() {
  prepare();
  return marks_;
}

// An empty name takes the first layer; an unknown one gives an empty view and logs nothing.
std::string_view Animator::playing(std::string_view layer) {
  prepare();
  for (size_t i = 0; i < layers_.size(); i++)
    if (layer.empty() || data_->layers[i].name == layer) return data_->layers[i].states[layers_[i].state].name;
  return {};
}

// With a layer "ani", the first pass cuts "ani." off "ani.box_idle" and looks for "box_idle" in
// that layer alone. The second pass compares the whole name with the states of each layer, and the
// first match wins.
void Animator::play(std::string_view name, bool anew) {
  prepare();
  for (bool whole : {true, false})  // "layer.state" first
    for (size_t i = 0; i < layers_.size(); i++) {
      auto& layer = data_->layers[i];
      std::string_view rest = name;
      if (whole) {
        if (!rest.starts_with(layer.name) || rest.substr(layer.name.size()).substr(0, 1) != ".") continue;
        rest.remove_prefix(layer.name.size() + 1);
      }
      for (size_t state = 0; state < layer.states.size(); state++) {
        if (layer.states[state].name != rest) continue;
        // A mark's action may ask for the very state that it heard of.
        bool goesOn = layers_[i].state == state && !anew && !(layers_[i].head.over && layers_[i].elapsed > 0);
        // A clip that is over with elapsed above 0 has been played out and starts again. While
        // elapsed is 0 the state was only just entered, so the request is already met.
        if (!goesOn) enter(i, state);
        return;
      }
    }
  miss("state", name);
}

// Shows the first pose at once but leaves the telling to the next run(), so play() sets off no
// action inside the call.
void Animator::enter(size_t at, size_t state) {
  auto& layer = layers_[at];
  layer.state = state;
  layer.head = {};
  layer.elapsed = 0;
  layer.told = layer.still = false;
  show(at);
}

/// What happens at the first moment of a state that was just entered.
void Animator::tell(Layer& layer, const AnimatorData::State& state) {
  if (layer.told) return;
  layer.told = true;
  layer.head.fresh = false;
  if (state.marked) {
    // Counts the marked states before this one: if the first and third states of the file are
    // marked, the third adds up 1 + 0 and gets marks_[1].
    size_t mark = 0;
    for (auto& each : data_->layers)
      for (auto& one : each.states) {
        if (&one == &state) told_.push_back({nullptr, &marks_[mark]});
        mark += one.marked;
      }
  }
  for (auto& call : state.calls)
    if (call.time == 0) told_.push_back({&call, nullptr});
}

bool Animator::holds(const AnimatorData::Go& go, size_t layer) const {
  using Is = AnimatorData::Condition::Is;
  for (auto& condition : go.when) {
    int value = values_[condition.parameter];
    // A trigger moves a layer only once per step, though run() may change states several times.
    // Other layers can still use it, as its value stays until advance() clears it.
    if (takenBy_[condition.parameter] == layer + 1) return false;
    bool holds = condition.is == Is::equal     ? value == condition.value
                 : condition.is == Is::unequal ? value != condition.value
                 : condition.is == Is::atLeast ? value >= condition.value
                                               : value <= condition.value;
    if (!holds) return false;
  }
  return true;
}

void Animator::run(size_t at, std::int64_t by) {
  auto& layer = layers_[at];
  auto& data = data_->layers[at];
  for (int changes = 0; changes < 32; changes++) {  // states that lead to each other at once would never end
    auto& state = data.states[layer.state];
    tell(layer, state);
    // Reach is clip time, not frame time. Starting at reach + 1 lets a change that falls due
    // exactly at the end of this step still count.
    std::int64_t reach = std::int64_t(double(by) * state.speed), soonest = reach + 1;
    const AnimatorData::Go* next = nullptr;
    for (auto* list : {&state.goes, &data.always})
      for (auto& go : *list) {
        using After = AnimatorData::Go::After;
        std::int64_t wait = go.after == After::end    ? state.length - layer.head.time
                            : go.after == After::time ? std::max<std::int64_t>(go.time - layer.elapsed, 0)
                                                      : 0;
        // On equal waits the earlier one in the file wins, and those of the state come before
        // those of the layer. A layer's own go to the state already playing is skipped, or it
        // would enter it again for as long as its condition holds.
        if (wait >= soonest || (list == &data.always && go.state == layer.state) || !holds(go, at)) continue;
        soonest = wait;
        next = &go;
      }
    std::int64_t move = next ? soonest : reach;
    // Showing stops only after a step that both began and ended over, so the step that reaches the
    // end still puts the last pose on the nodes.
    bool wasOver = layer.head.over;
    layer.head.move(
        move, state.length, !state.loop, state.calls, [&](auto& call) { told_.push_back({&call, nullptr}); }, [] {});
    layer.elapsed += move;
    if (!next) {
      if (!layer.still) show(at);
      layer.still = wasOver && layer.head.over;
      return;
    }
    for (auto& condition : next->when)
      if (data_->parameters[condition.parameter].kind == AnimatorData::Parameter::Kind::trigger)
        takenBy_[condition.parameter] = at + 1;
    by = state.speed > 0 ? by - std::int64_t(double(move) / state.speed) : by;
    // The next state gets the time left over. With 10 ms at speed 2, reach is 20; if the end is 12
    // away, 12 / 2 = 6 ms are used and 4 ms remain. At speed 0 nothing was used, and there is no
    // division.
    enter(at, next->state);
  }
}

void Animator::advance() {
  if (!updating()) return;
  std::int64_t by = std::int64_t(double(time().deltaNanoseconds) * speed);
  for (size_t i = 0; i < layers_.size(); i++) run(i, std::max<std::int64_t>(by, 0));
  // Cleared after all layers ran, so each could see the trigger, and before the delivery, so one
  // set by an action stands until the next step.
  for (size_t i = 0; i < values_.size(); i++)
    if (std::exchange(takenBy_[i], 0)) values_[i] = 0;
  telling_.clear();
  std::swap(told_, telling_);
  // An action may destroy this animator; the loop then ends before it touches a member again.
  Ref<Animator> self(*this);
  for (size_t i = 0; i < telling_.size() && self; i++) deliver(telling_[i]);
}

void Animator::deliver(const Told& told) {
  if (told.mark) {
    auto action = told.mark->entered;  // it may replace itself
    if (action) guarded("a state of an animator", [&] { action(told.mark->name); });
    if (!told.mark->closes.empty()) setFlag(told.mark->closes, false);
    return;
  }
  // Set before the search, since the operation reads it through argument(). The search goes from
  // this node up through its parents and ends at the first component that takes the operation.
  argument_ = told.call->argument;
  for (Node* place = &node(); place; place = place->parent())
    for (size_t i = 0; i < place->components().size(); i++) {
      // The list is read afresh on each pass, because an operation may add or remove components.
      Ref<Component> one = place->components()[i];
      bool done = false;
      if (one) guarded("an event of an animator", [&] { done = one->call(told.call->operation, node()); });
      if (done) return;
    }
  miss("one to run", told.call->operation);
}

// --- what is seen ----------------------------------------------------------------------------------------------------

void Animator::show(size_t at) {
  auto& layer = layers_[at];
  auto& state = data_->layers[at].states[layer.state];
  if (layer.shown != &state) {
    // Has to come before shown changes and before the new keys are applied, as restore() writes
    // the old pose back to the nodes.
    if (layer.shown)
      for (auto& motion : layer.shown->motions) restore(motion, state);
    layer.shown = &state;
  }
  float time = float(double(layer.head.time) * 1e-9);
  for (auto& motion : state.motions) {
    Place& place = places_[motion.node];
    if (!place.node) continue;
    Node& moved = *place.node;
    // The pose is read once and kept while displaced, so each frame starts from the same base: at
    // x = 10, a key of 5 gives 15 every time instead of 15, 20, 25.
    if (!place.displaced) {  // the layout may have moved it since
      Tinted* tinted = tintedOf(moved);
      place = {place.node,
               moved.position(),
               moved.scale(),
               moved.rotation(),
               tinted ? tinted->color() : Color(),
               moved.activeSelf(),
               true};
    }
    if (!motion.active.empty()) moved.setActive(motion.active.at(time));
    if (!motion.move.empty()) {
      Vec2 by = motion.move.at(time);
      moved.setPosition(place.position + Vec3{by.x, by.y, 0});
    }
    if (!motion.scale.empty()) {
      Vec2 by = motion.scale.at(time);
      moved.setScale({place.scale.x * by.x, place.scale.y * by.y, place.scale.z});
    }
    if (!motion.turn.empty()) moved.setRotation(place.rotation + motion.turn.at(time));
    if (motion.color.empty() && motion.alpha.empty()) continue;
    if (Tinted* tinted = tintedOf(moved)) {
      // Color keys replace the node's color, while alpha keys multiply: a base alpha of 0.5 with a
      // key of 0.5 gives 0.25.
      Color color = motion.color.empty() ? place.color : motion.color.at(time);
      tinted->setColor(color.withAlpha(motion.alpha.empty() ? color.a : color.a * motion.alpha.at(time)));
    }
  }
}

/// Puts back what the next state does not take over.
void Animator::restore(const AnimatorData::Motion& motion, const AnimatorData::State& next) {
  Place& place = places_[motion.node];
  if (!place.node || !place.displaced) return;
  Node& moved = *place.node;
  const AnimatorData::Motion* taken = nullptr;
  for (auto& one : next.motions)
    if (one.node == motion.node) taken = &one;
  // True for a property that the old state had keys for and the next one has none for.
  auto back = [&](auto& keys, auto field) { return !keys.empty() && !(taken && !(taken->*field).empty()); };
  using Motion = AnimatorData::Motion;
  if (back(motion.move, &Motion::move)) moved.setPosition(place.position);
  if (back(motion.scale, &Motion::scale)) moved.setScale(place.scale);
  if (back(motion.turn, &Motion::turn)) moved.setRotation(place.rotation);
  bool tinted = !motion.color.empty() || !motion.alpha.empty();
  // Color and alpha share one value, so it is put back even if the next state has keys for it;
  // show() writes those right afterwards.
  if (Tinted* found = tinted ? tintedOf(moved) : nullptr) found->setColor(place.color);
  if (back(motion.active, &Motion::active)) moved.setActive(place.active);
  // Once no state moves the node, its pose is forgotten and read anew next time, which lets a
  // layout change it in between.
  place.displaced = taken != nullptr;
  // If another motion on show still uses the node, its stored pose must stay, or the displaced one
  // would be taken for the base.
  for (auto& other : layers_)
    if (other.shown && other.shown != &next)
      for (auto& one : other.shown->motions)
        if (one.node == motion.node && &one != &motion) {
          place.displaced = true;
          other.still = false;  // shows its share again
        }
}

}  // namespace engine
