#pragma once
// The interface as a player, a script or a bug report sees it: what shows, where, what it says and what covers it.
#include <string>
#include <string_view>
#include <vector>

#include "engine/frame/Node.h"

namespace engine {

/// A visible widget, or a panel that has some.
struct Shown {
  Node* node;
  std::string type;  ///< "label", "button", ...
  std::string name;  ///< of the node
  std::string path;  ///< "UI/QX_ShopPanel/confirmBtn"
  std::string text;  ///< of a label or an input field; of a button, that of the labels on it
  std::vector<std::string> ids, clicks;  ///< as the template file has them
  Rect rect;         ///< what shows of it, in pixels of the screen from the lower left corner
  int level;         ///< 0 for what stands on no other visible one
  bool takesPress;   ///< a button or something else that listens, and not disabled
};

/// All of them in the order of the tree, each after what it stands in.
std::vector<Shown> allShown(World& world);
/// One line each, indented: for people.
std::string describe(const std::vector<Shown>& shown);

/// Visible widgets that `what` names: by the name of the node, an id that its file gives it, an operation that it calls,
/// the end of its path ("QX_ShopPanel/confirmBtn"), or its text. The first of these kinds that finds any counts; those
/// that take presses come first, then the top-most.
std::vector<Shown> findShown(World& world, std::string_view what);

/// What a press in the middle of the node would meet instead, as type, name and path; empty when it meets the node.
std::string whatCovers(const Node& node);

}  // namespace engine
