#pragma once
#include "engine/widgets/Notice.h"
#include "engine/widgets/Widget.h"

namespace engine {

enum class Order {
  tree,
  name,    ///< "item2" stands before "item10"
  letters  ///< by name, character by character: "item10" stands before "item2"
};
bool readSetting(std::string_view text, Order& order);

/// Places its children in lines, inactive ones skipped: when it appears, and whenever somebody asks. The whole block
/// hangs at the node by its pivot, "topLeft" unless the file says otherwise; a child is placed by the middle of what it
/// shows.
class Arrangement : public Widget {
 public:
  Arrangement();
  SETTING(int, columns, 0);  ///< children per line; 0: what its width, or the scroll view around it, holds
  SETTING(Order, order, Order::tree);
  SETTING(bool, vertical, false);  ///< fills downwards first; `columns` then counts the children of a column

  /// Does it now.
  void arrange();
  /// Does it once, in the layout step of this frame.
  void reposition();
  Notice<> onArranged;

  bool solid() const override { return false; }
  void enabled() override;
  void destroyed() override;

 protected:
  /// Answers the size of the block.
  virtual Vec2 place(const std::vector<Node*>& children) = 0;
  Vec2 naturalSize() const override { return block_; }
  /// How many cells of a size make a line.
  int perLine(Vec2 cell) const;
  void put(Node& child, Vec2 centre) const;  ///< counted from the block's upper left corner, downwards negative

 private:
  friend class Layout;
  bool wanted_ = false;
  Vec2 block_;
};

/// Cells of one size.
class Grid : public Arrangement {
 public:
  SETTING(Vec2, cell, (Vec2{100, 100}));
  /// How many columns a full line has now.
  int columnsNow() const { return perLine(cell); }

 protected:
  Vec2 place(const std::vector<Node*>& children) override;
};

/// Columns and rows as large as what is in them. One row unless `columns` says otherwise.
class Table : public Arrangement {
 public:
  SETTING(Vec2, padding, (Vec2{0, 0}));      ///< between the cells
  SETTING(Place, cellAlign, Place::centre);  ///< of a child in its cell

 protected:
  Vec2 place(const std::vector<Node*>& children) override;
};

}  // namespace engine
