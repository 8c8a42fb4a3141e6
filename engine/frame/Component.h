#pragma once
// What gives a node its behaviour. A class of the game derives from Component, states what it needs, and overrides the
// callbacks that it wants; those that it does not override cost nothing.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/frame/Declare.h"
#include "engine/frame/Ref.h"
#include "engine/frame/Routine.h"
#include "engine/frame/Time.h"

namespace engine {

class Node;
class World;

/// Updates run by rank, then in the order in which the components were made.
enum class Rank { application, battle, other };

class Component : public Counted {
 public:
  /// A class that must run early says `static constexpr Rank updateRank = Rank::battle;`.
  static constexpr Rank updateRank = Rank::other;

  // Callbacks, in the order in which a component meets them. Keep overrides public: the engine looks at compile time
  // which ones exist.
  virtual void created() {}  ///< once; the whole instance stands and is linked; at the first activation at the latest
  virtual void enabled() {}  ///< active now, with all its parents
  virtual void firstUpdate() {}  ///< once, in the frame before whose updates it comes
  virtual void update() {}
  virtual void afterUpdate() {}  ///< after all updates, motions and routines of the frame, before layout and drawing
  virtual void focusLost() {}    ///< the game was minimised or hidden: no frames until focusRegained
  virtual void focusRegained() {}
  virtual void disabled() {}
  virtual void destroyed() {}  ///< at the end of the frame in which destroy was called; clear lists of Refs here

  Node& node() const;
  World& world() const;
  const Time& time() const { return *time_; }
  /// From enabled() to disabled(), unless it was destroyed.
  bool active() const { return (flags_ & isEnabled) && !gone(); }
  void destroy();

  /// Switches update, firstUpdate and afterUpdate of this component off and on; everything else goes on.
  void setUpdating(bool on);
  bool updating() const { return !(flags_ & isPaused); }

  /// Runs the routine's first part at once, then a step a frame until it ends, is stopped, or this component is
  /// deactivated or destroyed. From created() on; on an inactive component nothing starts and the handle tests as none.
  RoutineHandle start(Routine routine);
  /// The same, resumed after all others of the frame.
  RoutineHandle startLate(Routine routine);
  void stopRoutines();

  /// What the class states with LINK, SETTING, CLICK and so on; once a template has linked it only CLICKs and LINKS.
  const std::vector<Member>& members() const;
  void declare(Member member);  // the macros call it
  void forgetMembers();         // the links stand; what can be called by name or must be let go of remains
  /// Runs the operation that the class states with CLICK; false when it has none of that name.
  bool call(std::string_view operation, Node& by);

 private:
  friend class World;
  friend class Node;
  friend class Routines;
  enum Flag : unsigned {
    hasFirstUpdate = 1,
    hasUpdate = 2,
    hasAfterUpdate = 4,
    isCreated = 8,
    isEnabled = 16,
    isStarted = 32,  // the first-update step is behind it
    isPaused = 64,
    isWaiting = 128,  // stands in the list for the first-update step
    isGone = 256,
    isFreeing = 512,
    hasRoutines = 1024,  // may have some: it started one since all were stopped
  };
  bool runs() const { return (flags_ & (isEnabled | isStarted | isPaused | isGone)) == (isEnabled | isStarted); }

  unsigned flags_ = 0;
  const Time* time_ = nullptr;  // of the world, one step away: nearly every update asks for it
  Ref<Node> node_;
  RefBase* firstRef_ = nullptr;
  std::unique_ptr<std::vector<Member>> members_;
};

}  // namespace engine

#include "engine/frame/Node.h"  // the two know each other
