#pragma once
// Everything that lives, and the one function that runs a frame.
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/device/Input.h"
#include "engine/frame/MainQueue.h"
#include "engine/frame/Node.h"
#include "engine/frame/Random.h"
#include "engine/frame/Routine.h"
#include "engine/frame/Time.h"

namespace engine {

class Device;

/// The order of a frame, with or without a window. This list is the one place that says it.
enum class Step {
  time,         ///< duration and real time are fixed for the whole frame; the duration is capped at a third of a second
  answers,      ///< completions from other threads, in the order in which they arrived
  input,        ///< presses, moves and releases since the last frame, in their order; held states are fixed
  firstUpdate,  ///< components made since the last frame meet their first update step
  update,       ///< by rank, then in the order in which they were made
  puppets,      ///< skeletal puppets advance, then tell their keys and ends
  tweens,       ///< tweens, springs and scrolling
  animators,    ///<
  particles,    ///<
  routines,     ///< in the order of their start, those marked late after all others
  afterUpdate,  ///<
  layout,       ///< root size, anchors, requested grids and tables, bounds
  draw,         ///< the only step that a run without a window leaves out
  frameEnd,     ///< routines that wait for the end of the frame
  free,         ///< what was destroyed goes, with its callbacks
  scene,        ///< a requested scene is loaded; what it requests itself waits for the next frame
  count
};
const char* nameOf(Step step);

class World {
 public:
  explicit World(Device& device);
  ~World();
  World(const World&) = delete;

  /// Runs one frame. `drawn` says whether the draw step runs.
  void frame(bool drawn);
  const Time& time() const { return time_; }
  Device& device() const { return device_; }
  const Input& input() const { return input_; }
  RandomSources& random() { return random_; }
  const MainQueue& queue() const { return queue_; }
  Routines& routines() { return routines_; }

  // Nodes.
  Node& make(std::string name, Node* parent = nullptr);
  const std::vector<Ref<Node>>& roots() const { return roots_; }
  /// An active node by its name, or by a path from a root ("UI/Camera/Fade").
  Node* find(std::string_view nameOrPath) const;
  /// All active nodes of a tag, as a list that later changes do not disturb.
  std::vector<Ref<Node>> tagged(std::string_view tag) const;
  template <class T>
  T* find() const {  ///< the first active component of a type
    for (auto& root : roots_)
      if (T* found = root->gone() ? nullptr : root->find<T>(false)) return found;
    return nullptr;
  }

  /// While one of these stands, nothing that is made meets a callback: the instance is built and linked as a whole.
  /// At the end of the outermost all of it is created, then enabled, in file order.
  class Building {
   public:
    explicit Building(World& world) : world_(world) { world_.building_++; }
    ~Building() {
      if (--world_.building_ == 0) world_.settleNew();
    }

   private:
    World& world_;
  };

  // Scenes.
  void addScene(std::string name, std::function<void(World&)> build) { scenes_[std::move(name)] = std::move(build); }
  /// Answers at once; the load happens at the end of the frame. A later request of the same frame replaces this one.
  void loadScene(std::string name);
  const std::string& scene() const { return scene_; }

  /// The game was minimised or hidden, or came back. Whoever runs the frames calls it and runs none in between.
  void setFocus(bool focused);
  bool focused() const { return focused_; }

  /// Another room's part in a frame. Within a step calls run in the order in which they were added.
  void during(Step step, std::function<void()> call) { steps_[int(step)].push_back(std::move(call)); }
  /// For a room that keeps track of the tree: an active node got another parent, or another place among its siblings.
  void onRegrouped(std::function<void(Node& node, Node* oldParent)> call) { regrouped_.push_back(std::move(call)); }
  /// What a room keeps once per world (the sounds, the pictures, the pointer): made by its first use as T(World&).
  template <class T>
  T& part() {
    const size_t number = partNumber<T>;
    if (number >= parts_.size() || !parts_[number]) {
      auto made = std::make_shared<T>(*this);  // which may ask for others
      if (number >= parts_.size()) parts_.resize(number + 1);
      parts_[number] = made;
      partOrder_.push_back(std::move(made));
    }
    return *static_cast<T*>(parts_[number].get());
  }

  struct Counts {
    size_t nodes = 0, components = 0, routines = 0;
    size_t heldAfterFree = 0;  ///< freed, but somebody still holds them: a number that grows is a leak
  };
  Counts counts() const;

 private:
  friend class Node;
  friend class Component;
  static inline size_t partTypes_ = 0;
  template <class T>
  static inline const size_t partNumber = partTypes_++;  // asked for in every frame, so no type is looked up by name
  void enlist(Component& component, Rank rank);
  void settleNew();
  void enable(Node& node);
  void disable(Node& node);
  void createOne(Component& component);
  void enableOne(Component& component);
  void disableOne(Component& component);
  void await(Component& component);
  void destroy(Node& node);
  void destroy(Component& component);
  void mark(Node& node, std::vector<Ref<Component>>& running);
  static void mark(Component& component);
  void freeDestroyed();
  void release(Node& node);
  void release(Component& component);
  void firstUpdates();
  void updates();
  void afterUpdates();
  void enterScene();
  void run(Step step);

  Device& device_;
  Time time_;
  Input input_;
  std::int64_t startNanoseconds_ = 0, lastNanoseconds_ = 0;
  RandomSources random_;
  MainQueue queue_;
  std::vector<Ref<Node>> roots_;
  std::vector<Ref<Component>> fresh_;                  // made while building
  std::vector<Ref<Component>> waiting_;                // for the first-update step
  std::vector<Ref<Component>> turning_;                // empty: the space for those that a node turns on or off
  std::vector<Component*> updated_[3], afterUpdated_;  // in the order in which they were made
  std::vector<Ref<Node>> deadNodes_;
  std::vector<Ref<Component>> deadComponents_;
  int building_ = 0;
  bool focused_ = true;
  std::unordered_map<std::string, std::function<void(World&)>> scenes_;
  std::string scene_, nextScene_;
  std::deque<std::function<void()>> steps_[int(Step::count)];
  std::vector<std::function<void(Node&, Node*)>> regrouped_;
  size_t nodes_ = 0, components_ = 0;
  std::vector<std::shared_ptr<void>> parts_;  // by the number of their type
  std::vector<std::shared_ptr<void>> partOrder_;
  Routines routines_;
};

}  // namespace engine
