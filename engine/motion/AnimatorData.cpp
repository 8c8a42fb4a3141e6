/*
 * Turns the element tree of an animator file into the flat tables that the animator plays from,
 * with names replaced by indices into nodes, states and parameters. Parameters are read before any
 * layer, and the states of a layer before its goes, so a file may mention them ahead of where they
 * stand. Whatever cannot be read is reported through problem, and reading goes on with the rest.
 */
#include "engine/motion/AnimatorData.h"

#include <algorithm>

#include <fmt/format.h>

#include "engine/motion/DataFiles.h"
#include "engine/motion/Playhead.h"

namespace engine {

// Lives only during the constructor and writes straight into the data being built. The order of
// its calls matters, since go() and condition() look up what was read before them.
struct AnimatorData::Reader {
  AnimatorData& to;
  const Problem& problem;

  void parameter(const Element& from) {
    checkAttributes(from, {"name", "value"}, problem);
    auto name = from.attribute("name");
    // Nothing is added without a name, so a condition can't refer to it.
    if (!name) return problem(from, "a name is missing");
    using Kind = Parameter::Kind;
    Parameter made{from.tag == "flag" ? Kind::flag : from.tag == "trigger" ? Kind::trigger : Kind::integer, *name, 0};
    // Flags and triggers are read as a bool and kept as 0 or 1, so that conditions compare plain
    // integers for all kinds.
    bool on = false;
    if (made.kind == Kind::integer)
      readAttribute(from, "value", made.value, problem);
    else if (readAttribute(from, "value", on, problem))
      made.value = on;
    to.parameters.push_back(std::move(made));
  }

  // Goes through the children twice: a go keeps the index of its target, which may be a state
  // further down, so all states have to exist first.
  void layer(const Element& from) {
    checkAttributes(from, {"name"}, problem);
    Layer made;
    if (auto name = from.attribute("name")) made.name = *name;
    for (auto& child : from.children)
      if (child.tag == "state") made.states.push_back(state(child));
    // Counts state elements only and so matches made.states, where the first pass put one entry
    // for each, even for a state with problems.
    size_t read = 0;
    for (auto& child : from.children) {
      if (child.tag == "state") {
        for (auto& inner : child.children)
          if (inner.tag == "go") go(inner, made, made.states[read].goes);
        read++;
      } else if (child.tag == "go") {
        go(child, made, made.always);
      } else {
        problem(child, fmt::format("a layer has no <{}>", child.tag));
      }
    }
    // Such a layer is dropped, since the animator enters state 0 without asking.
    if (made.states.empty()) return problem(from, "a layer needs a state");
    to.layers.push_back(std::move(made));
  }

  State state(const Element& from) {
    checkAttributes(from, {"name", "length", "loop", "speed", "mark", "closes"}, problem);
    State made;
    if (auto name = from.attribute("name"))
      made.name = *name;
    else
      problem(from, "a name is missing");
    readAttribute(from, "loop", made.loop, problem);
    readAttribute(from, "speed", made.speed, problem);
    made.marked = readAttribute(from, "mark", made.mark, problem);
    readAttribute(from, "closes", made.closes, problem);
    // Grows to the last key or call of the state. Keys up to 0.5 s and a call at 0.8 s make it 0.8
    // s.
    float length = 0;
    for (auto& child : from.children) {
      if (child.tag == "on") {
        made.motions.push_back(motion(child, length));
      } else if (child.tag == "call") {
        checkAttributes(child, {"at", "operation", "argument"}, problem);
        Call call{0, {}, {}};
        float at = 0;
        readAttribute(child, "at", at, problem);
        call.time = nanoseconds(at);
        length = std::max(length, at);
        if (!readAttribute(child, "operation", call.operation, problem)) problem(child, "an operation is missing");
        readAttribute(child, "argument", call.argument, problem);
        made.calls.push_back(std::move(call));
      } else if (child.tag != "go") {
        problem(child, fmt::format("a state has no <{}>", child.tag));
      }
    }
    // Calls may stand in any order in the file; those at the same moment keep the order in which
    // they were written.
    std::stable_sort(made.calls.begin(), made.calls.end(), [](auto& a, auto& b) { return a.time < b.time; });
    float longest = length;
    // Read after the children, as it replaces the length found from them. With keys up to 0.8, a
    // length of 1 holds the end for 0.2 s more; one of 0.5 is reported.
    if (readAttribute(from, "length", length, problem) && length < longest) problem(from, "the length cuts keys off");
    made.length = nanoseconds(std::max(length, 0.f));
    return made;
  }

  Motion motion(const Element& from, float& length) {
    checkAttributes(from, {"node", "move", "scale", "turn", "alpha", "color", "active"}, problem);
    std::string node;
    readAttribute(from, "node", node, problem);
    // Each node name is stored once, and motions of different states and layers share its index.
    // That is how restore() sees that two of them move the same node.
    auto known = std::find(to.nodes.begin(), to.nodes.end(), node);
    // For a new name the search ends at end(), whose distance from begin() is the index that the
    // push_back below fills: with three nodes known, it is 3.
    Motion made{size_t(known - to.nodes.begin()), {}, {}, {}, {}, {}, {}};
    if (known == to.nodes.end()) to.nodes.push_back(node);
    auto keys = [&](std::string_view name, auto& into, Curve usual) {
      auto text = from.attribute(name);
      // A missing attribute leaves the keys empty, which the animator takes as leaving that
      // property of the node alone.
      if (!text) return;
      if (!readKeys(*text, into, usual)) problem(from, fmt::format("{} cannot be \"{}\"", name, *text));
      length = std::max(length, into.length());
    };
    keys("move", made.move, Curve::smooth);
    keys("scale", made.scale, Curve::smooth);
    keys("turn", made.turn, Curve::smooth);
    keys("alpha", made.alpha, Curve::linear);
    keys("color", made.color, Curve::linear);
    keys("active", made.active, Curve::step);
    return made;
  }

  void go(const Element& from, const Layer& layer, std::vector<Go>& into) {
    checkAttributes(from, {"to", "after", "when"}, problem);
    Go made;
    auto target = from.attribute("to");
    auto named = [&](const State& state) { return target && state.name == *target; };
    auto found = std::find_if(layer.states.begin(), layer.states.end(), named);
    // Only states of the same layer are searched, so a go can't lead into another layer.
    if (found == layer.states.end()) return problem(from, fmt::format("there is no state {}", target ? *target : ""));
    made.state = size_t(found - layer.states.begin());
    if (auto after = from.attribute("after")) {
      float time = 0;
      // Anything but "end" is taken as a number of seconds, counted from when the state was
      // entered.
      made.after = *after == "end" ? Go::After::end : Go::After::time;
      if (made.after == Go::After::time && readAttribute(from, "after", time, problem)) made.time = nanoseconds(time);
    }
    if (auto when = from.attribute("when"))
      for (auto word : words(*when)) condition(from, word, made.when);
    // It would hold in every step and leave its state at once, so it is reported and left out.
    if (made.after == Go::After::nothing && made.when.empty())
      problem(from, "goes at once: give it an after or a when");
    else
      into.push_back(std::move(made));
  }

  void condition(const Element& from, std::string_view word, std::vector<Condition>& into) {
    using Is = Condition::Is;
    // The search starts at 1 so that a leading "!" counts as a negation and not as the start of a
    // sign. In "count>=3" end is 5, which gives the name "count", the sign ">=" and the value 3.
    size_t end = word.find_first_of("=<>!", 1);
    bool negated = word.front() == '!';
    std::string_view name = word.substr(negated, end == word.npos ? word.npos : end - negated);
    auto found = std::find_if(to.parameters.begin(), to.parameters.end(), [&](auto& one) { return one.name == name; });
    if (found == to.parameters.end()) return problem(from, fmt::format("there is no parameter {}", name));
    // Without a sign the value is compared with 0: "open" holds while it is not 0, "!open" while
    // it is 0.
    Condition made{negated ? Is::equal : Is::unequal, size_t(found - to.parameters.begin()), 0};
    if (end != word.npos) {
      std::string_view sign = word.substr(end, word.find_first_not_of("=<>!", end) - end);
      // The last case also catches signs such as "<" or ">"; the check of known below turns those
      // away before the condition is stored.
      made.is = sign == "=" ? Is::equal : sign == "!=" ? Is::unequal : sign == ">=" ? Is::atLeast : Is::atMost;
      bool known = sign == "=" || sign == "!=" || sign == ">=" || sign == "<=";
      // A "!" in front and a sign together are refused, so "!count=3" is a problem; the way to
      // write it is "count!=3".
      if (!known || negated || !readSetting(word.substr(end + sign.size()), made.value))
        return problem(from, fmt::format("when cannot be \"{}\"", word));
    }
    into.push_back(made);
  }
};

AnimatorData::AnimatorData(World&, const Element& root, const Problem& problem) {
  Reader reader{*this, problem};
  // A pass of its own for parameters, so that a layer written above them can still name them in
  // its conditions.
  for (auto& child : root.children)
    if (child.tag == "flag" || child.tag == "trigger" || child.tag == "integer") reader.parameter(child);
  for (auto& child : root.children) {
    if (child.tag == "layer")
      reader.layer(child);
    else if (child.tag != "flag" && child.tag != "trigger" && child.tag != "integer")
      problem(child, fmt::format("an animator has no <{}>", child.tag));
  }
}

}  // namespace engine
