#pragma once
// Plays the states of a data file (AnimatorData.h) on the nodes below it: <animator id="GachaAni" file="UI/Box"/>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/Active.h"
#include "engine/motion/AnimatorData.h"
#include "engine/motion/Playhead.h"
#include "engine/templates/Templates.h"

namespace engine {

/// Layers run side by side; in each one state plays, and nothing blends. Whatever it tells, it tells in its step of the
/// frame, after everything has moved, never inside a call. An animator whose node was inactive begins anew, unless it
/// was given states and values before it was activated again. `setUpdating(false)` stops it and leaves it as it stands.
class Animator : public Component, public Checked {
 public:
  static constexpr Step step = Step::animators;

  SETTING(std::string, file, "");
  SETTING(float, speed, 1);

  /// A state of the layer "ani" is "ani.box_idle", or "box_idle" when no other layer has one of that name. The state
  /// that plays goes on; when its clip is over, or with `anew`, it begins again.
  void play(std::string_view state, bool anew = false);
  void setFlag(std::string_view name, bool on) { set(name, on); }
  bool flag(std::string_view name) { return value(name) != 0; }
  /// Stands until a change of states takes it.
  void setTrigger(std::string_view name) { set(name, 1); }
  void resetTrigger(std::string_view name) { set(name, 0); }
  void setInteger(std::string_view name, int value) { set(name, value); }
  int integer(std::string_view name) { return value(name); }

  /// A state that tells when it is entered. The action gets the mark's name; then the flag `closes` is cleared.
  struct Mark {
    std::string name, closes;
    std::function<void(const std::string&)> entered;
  };
  /// All marked states in the order of the file. Their actions stay until replaced.
  std::vector<Mark>& marks();

  /// Of the clip event that is calling an operation right now. `void PlaySound(Node& by)` finds it through
  /// `by.get<Animator>()`.
  const std::string& argument() const { return argument_; }

  /// The state that plays on a layer, for tests and the driver.
  std::string_view playing(std::string_view layer = {});

  void created() override { prepare(); }
  void enabled() override;
  void disabled() override;
  void destroyed() override;
  void check(std::vector<std::string>& problems) override;
  void advance();

 private:
  struct Layer {
    size_t state = 0;
    const AnimatorData::State* shown = nullptr;  // whose motions the nodes show
    Playhead head;
    std::int64_t elapsed = 0;  // since the state was entered
    bool told = false;         // its mark and its calls at 0
    bool still = false;        // over and shown: nothing to do until something changes
  };
  struct Place {  // what the template says about a node
    Ref<Node> node;
    Vec3 position, scale;
    float rotation = 0;
    Color color;
    bool active = true, displaced = false;
  };
  struct Told {
    const AnimatorData::Call* call;
    Mark* mark;
  };

  void prepare();
  void begin();
  void set(std::string_view name, int value);
  int value(std::string_view name);
  size_t parameter(std::string_view name);
  void enter(size_t layer, size_t state);
  void tell(Layer& layer, const AnimatorData::State& state);
  void run(size_t layer, std::int64_t by);
  bool holds(const AnimatorData::Go& go, size_t layer) const;
  void show(size_t layer);
  void restore(const AnimatorData::Motion& motion, const AnimatorData::State& next);
  void deliver(const Told& told);
  void miss(std::string_view what, std::string_view name);

  std::shared_ptr<const AnimatorData> data_;
  std::vector<Layer> layers_;
  std::vector<Place> places_;
  std::vector<Mark> marks_;
  std::vector<int> values_;
  std::vector<size_t> takenBy_;  // the layer that used a trigger in this step, from 1
  std::vector<Told> told_, telling_;
  std::string argument_;
  bool stale_ = false;  // was inactive: begins anew at the next use
};

}  // namespace engine
