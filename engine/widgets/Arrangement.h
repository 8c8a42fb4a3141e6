#pragma once
#include "engine/widgets/Notice.h"
#include "engine/widgets/Widget.h"

namespace engine {

enum class Order { tree, name };
bool readSetting(std::string_view text, Order& order);

/// Places its children in lines, hidden ones skipped. The whole block hangs at the node by its pivot, "topLeft" unless
/// the file says otherwise.
class Arrangement : public Widget {
 public:
  Arrangement();
  SETTING(int, columns, 0);          ///< children per line; 0: what the width, or the scroll view around it, holds
  SETTING(Order, order, Order::tree);  ///< by name: "item2" stands before "item10"
  SETTING(bool, vertical, false);    ///< fills downwards first; `columns` then counts the children of a column

  /// Does it now.
  void arrange();
  /// Does it once, in the layout step of this frame. Needed after children came, went or were renamed.
  void reposition() { wanted_ = true, ask(); }
  Notice<> onArranged;

  void enabled() override;
  void destroyed() override;

 protected:
  bool solid() const override { return false; }
  virtual void place(const std::vector<Node*>& children) = 0;
  int perLine(float cellWidth, float cellHeight) const;

 private:
  friend class Layout;
  void ask();
  bool wanted_ = false;
};

/// Cells of one size.
class Grid : public Arrangement {
 public:
  SETTING(Vec2, cell, (Vec2{100, 100}));

 protected:
  void place(const std::vector<Node*>& children) override;
};

/// Cells as large as what is in them.
class Table : public Arrangement {
 public:
  SETTING(Vec2, padding, (Vec2{0, 0}));      ///< between the cells
  SETTING(Place, cellAlign, Place::centre);  ///< of a child in its cell

 protected:
  void place(const std::vector<Node*>& children) override;
};

}  // namespace engine
