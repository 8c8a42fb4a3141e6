#pragma once
// The interface as a player, a script or a bug report sees it: what shows, where, what it says and what covers it.
#include <string>
#include <string_view>
#include <vector>

#include "engine/frame/Node.h"

namespace engine {

/// A panel, or a widget that shows something or takes presses.
struct Shown {
  Node* node;
  std::string type;                      ///< as files call it: "label", "button", ...
  std::string name;                      ///< of the node
  std::string path;                      ///< "UI/QX_ShopPanel/confirmBtn"
  std::string text;                      ///< what it says; a button says what the labels on it say
  std::vector<std::string> ids, clicks;  ///< as its file has them
  Rect rect;                             ///< what is seen of it, in pixels of the screen from the lower left corner
  int level;                             ///< how many others it stands in
  bool takesPress;                       ///< and does something with it: not disabled, no mere blocker
};

/// All of them in the order of the tree, each after what it stands in.
std::vector<Shown> allShown(World& world);
/// One indented line each, for people.
std::string describe(const std::vector<Shown>& shown);

/// Those that `what` names: by the name of the node, an id of its file, an operation that it calls, the end of its path
/// ("QX_ShopPanel/confirmBtn"), or its whole text. The first of these ways that finds any counts. What takes presses
/// comes first, then the top-most.
std::vector<Shown> findShown(World& world, std::string_view what);

/// What stands in the way of a press on the middle of what is seen of a node, as type, name and path. Empty when the
/// press reaches it, or something on it.
std::string whatCovers(const Shown& shown);

}  // namespace engine
