#pragma once
// Puts what a template brings along on a layer and order of its choice, besides the panels that sort themselves:
//
//   <node class="CustomSortingObject" sortingLayerName="TopEffect" sortingOrder="5"> ... </node>
#include <string>
#include <vector>

#include "engine/draw/Canvas.h"
#include "game/core/Prelude.h"

class CustomSorting : public Component {
 public:
  SETTING(std::string, sortingLayerName, "");  ///< empty: each keeps its own
  SETTING(int, sortingOrder, -1);              ///< below 0 the same
  virtual void UpdateOrder() {}

  /// Everything of one kind at and below a node, but for nodes that have a `Skipped` as well.
  template <class T, class Skipped>
  static std::vector<Ref<T>> FindRender(const Node& tree) {
    auto found = tree.findAll<T>();
    std::erase_if(found, [](auto& one) { return one->node().template get<Skipped>(); });
    return found;
  }

 protected:
  void Sort(Drawable& drawable) const;
};

/// Of the panel on its node.
class CustomSortingCanvas : public CustomSorting {
 public:
  void created() override { UpdateOrder(); }
  void UpdateOrder() override;
};

/// Of the puppet, or whatever else is drawn on its node.
class CustomSortingDrew : public CustomSorting {
 public:
  void created() override { UpdateOrder(); }
  void UpdateOrder() override;
};

/// Of everything that is drawn below its node, when told to. What has a CustomSortingObject of its own is left to that.
class CustomSortingObject : public CustomSorting {
 public:
  void UpdateOrder() override;
};
