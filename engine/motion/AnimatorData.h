#pragma once
// What an animator plays, from NAME.animator.xml:
//
//   <animator>
//     <flag name="Close"/> <trigger name="SetItem"/> <integer name="Grade"/>
//     <layer name="ani">                                     the first state is where it starts
//       <state name="box_idle" loop="true">
//         <on node="Icon_box" scale="0 1 1, 0.6 1.05 0.95, 1.2 1 1"/>
//       </state>
//       <state name="box_open" length="0.8">
//         <on node="Icon_box" alpha="0.5 1, 0.8 0" move="0 0 0, 0.8 0 60 out"/>
//         <call at="0.4" operation="ChangeRewardItem" argument="2"/>
//         <go to="item_Stay" after="end" when="SetItem Grade=5 !Close"/>
//       </state>
//       <state name="item_Stay" mark="item_Stay" closes="isPlay"/>
//       <go to="box_idle" when="Close"/>                     from every other state
//     </layer>
//   </animator>
//
// `on` names a node below the animator by its id or name ("": the animator's own) and what it does there, relative to
// what the template says: move and turn are added, scale and alpha multiplied, color and active replace. What a state
// does not mention is as in the template, so every state can be entered from everywhere.
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/Curve.h"
#include "engine/motion/Problem.h"

namespace engine {

class World;

struct AnimatorData {
  static constexpr const char* kind = "animator";
  AnimatorData(World& world, const Element& root, const Problem& problem);

  struct Parameter {
    enum class Kind { flag, trigger, integer } kind;
    std::string name;
    int value = 0;  ///< at the start
  };
  struct Condition {
    enum class Is { equal, unequal, atLeast, atMost } is;
    size_t parameter;
    int value;
  };
  struct Go {
    enum class After { nothing, time, end } after = After::nothing;
    std::int64_t time = 0;
    size_t state = 0;
    std::vector<Condition> when;
  };
  struct Motion {
    size_t node;
    Keys<Vec2> move, scale;
    Keys<float> turn, alpha;
    Keys<Color> color;
    Keys<bool> active;
  };
  struct Call {
    std::int64_t time;
    std::string operation, argument;
  };
  struct State {
    std::string name;
    std::int64_t length = 0;
    bool loop = false, marked = false;
    float speed = 1;
    std::string mark, closes;
    std::vector<Motion> motions;
    std::vector<Call> calls;
    std::vector<Go> goes;
  };
  struct Layer {
    std::string name;
    std::vector<State> states;  ///< never empty
    std::vector<Go> always;
  };

  std::vector<Parameter> parameters;
  std::vector<std::string> nodes;
  std::vector<Layer> layers;

 private:
  struct Reader;
};

}  // namespace engine
