#pragma once
// Resource files become nodes: one XML file per path under the content folder ("UI/QX_ShopPanel"), one loader for all.
//
//   <panel class="QX_ShopItemList" rect="0 0 900 560">
//     <scroll id="ItemScrollView"> <grid id="gridObj" order="name" cell="290 240"/> </scroll>
//     <node id="originItem" class="QX_ShopItem" active="false">
//       <label id="PriceLabel" size="26"/>
//       <sprite id="corner"/> <sprite id="corner"/>
//       <use id="confirmBtn" path="UI/Parts/PriceButton" click="OnClick_Buy"> <set id="LB_Cost" size="30"/> </use>
//     </node>
//   </panel>
//
// A tag names the component that its node gets ("node": none), class adds more, separated by spaces. Attributes that
// every node knows: id, name, tag, class, active, at, scale, rotation. All others are settings of its components.
// `id` lists the members that take the node (or its component): each goes to the nearest component at or above the node
// that has a member of that name, never out of the file; `click` looks for its operation in the same way.
//
// `use` builds another file at this place. Its attributes come on top of those of that file's root, `set` does the same
// for the nodes of an id inside, and any other child is added below the root. The ids of the two files do not mix.
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/frame/Node.h"

namespace engine {

class World;

/// What makes a component known to template files.
struct ComponentKind {
  const char* name;  ///< of the class, for `class`
  const char* tag;   ///< as an element of its own; empty: only by class
  Component& (*add)(Node& node);
  static std::vector<ComponentKind>& all();
  static const ComponentKind* byName(std::string_view name);
  static const ComponentKind* byTag(std::string_view tag);
};

namespace detail {
template <class T>
struct Register {
  Register(const char* name, const char* tag = "") {
    ComponentKind::all().push_back({name, tag, [](Node& node) -> Component& { return node.add<T>(); }});
  }
};
}  // namespace detail

/// In the .cpp of a class of the game, outside of any function.
#define REGISTER_COMPONENT(Class) static ::engine::detail::Register<Class> registered##Class(#Class)
/// For a widget of the engine that is an element of its own: REGISTER_ELEMENT(Label, "label")
#define REGISTER_ELEMENT(Class, tag) static ::engine::detail::Register<Class> registered##Class(#Class, tag)

/// What can be clicked implements this. The loader hands it the operation that the `click` attribute names, already
/// bound to the component that has it.
class Clickable {
 public:
  virtual ~Clickable() = default;
  virtual void addClick(std::function<void()> call) = 0;
};

/// A component that can tell more than the loader about what is wrong with its settings, such as a missing picture.
class Checked {
 public:
  virtual ~Checked() = default;
  virtual void check(std::vector<std::string>& problems) = 0;
};

/// Called with every new instance, when it is linked and before anything in it is created: for a room that completes
/// what the files leave open.
std::vector<void (*)(Node& instance)>& completions();

/// `world.part<Templates>()`.
class Templates {
 public:
  explicit Templates(World& world);
  ~Templates();

  /// A new instance of "UI/QX_ShopPanel", built, linked and created; none (and one log line) when there is no such
  /// file.
  Node* make(std::string_view path, Node* parent = nullptr);
  bool has(std::string_view path);
  /// Builds the node with all below it anew from its template, as a sibling or under another parent.
  Node* copy(const Node& original, Node* parent);

  /// Grows when the file of a path has changed since it was read. Instances of an older one are not handed out again.
  int revision(std::string_view path);

  /// Everything wrong with one file, as "path:line: what": unreadable, an id that nobody takes, a required member
  /// without a node, an unknown setting, a missing picture. At run time the same things are log lines.
  std::vector<std::string> check(std::string_view path);
  /// All paths that have a file.
  std::vector<std::string> paths() const;

  struct Store;

 private:
  std::unique_ptr<Store> store_;
};

/// The ids under which a template file knows the node, for the driver and for messages.
std::vector<std::string_view> idsOf(const Node& node);
/// The operations that a click on the node calls.
std::vector<std::string_view> clicksOf(const Node& node);

}  // namespace engine
