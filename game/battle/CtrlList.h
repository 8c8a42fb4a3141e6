#pragma once
#include <cstddef>
#include <optional>
#include <vector>

#include "game/battle/units/BaseUnit.h"

class GameUnit;

/// Everything on a battlefield, in the order in which it came. Units may come and go while somebody walks over it: he
/// meets no newcomer, and nobody who has left.
class CtrlList {
 public:
  void AddUnit(BaseUnit& unit) {
    units.push_back({Ref<BaseUnit>(unit), {}});
    came++;
  }
  std::size_t Came() const { return came; }  ///< how many ever did
  void DelUnit(BaseUnit& unit);              ///< takes it out and clears it, also when it is not in the list
  /// Whoever stands in it, also those who wait for their removal.
  std::size_t Count() const;
  /// The hero of a character, even if he is on his way out; none when there is none. His decoy is not he.
  GameUnit* GetPC(int idx) const;

  /// All of them at this moment, for whoever takes them out one by one.
  std::vector<BaseUnit*> All() const;

  /// for (BaseUnit& unit : list) ... those on the field;
  /// for (GameUnit& unit : list.GetUnit(UNIT_GENERIC::NPC_UNIT)) ... those of a fighting side.
  template <class T>
  class View;
  View<BaseUnit> begin() const;
  std::nullptr_t end() const { return nullptr; }
  struct Side;
  Side GetUnit(UNIT_GENERIC type) const;

  /// Forgets the places of those who left, and learns the sides of those who came; for the battle, while nobody walks
  /// over the list.
  void Tidy();
  void Clear() { units.clear(); }

 private:
  /// Most walks want one side, and most of the units are shots: those are passed over without a look at them.
  struct Place {
    Ref<BaseUnit> unit;
    std::optional<UNIT_GENERIC> side;  // none for a newcomer, who may not have been told yet
  };
  std::vector<Place> units;
  std::size_t came = 0;
};

template <class T>
class CtrlList::View {
 public:
  View(const CtrlList& of, UNIT_GENERIC only) : list(of), side(only), count(of.units.size()) { Settle(); }
  T& operator*() const { return static_cast<T&>(*list.units[at].unit); }
  View& operator++() {
    at++;
    Settle();
    return *this;
  }
  bool operator==(std::nullptr_t) const { return at == count; }
  UNIT_GENERIC Side() const {  ///< of the unit, without a look at it unless it has just come
    const Place& place = list.units[at];
    return place.side ? *place.side : place.unit->GENERIC();
  }

 private:
  void Settle() {
    while (at < count && !Fits(list.units[at])) at++;
  }
  bool Fits(const Place& place) const {
    if (side != UNIT_GENERIC::NONE && place.side && *place.side != side) return false;
    const BaseUnit* unit = place.unit.get();
    return unit && !unit->IsTerminated() && (side == UNIT_GENERIC::NONE || place.side || unit->GENERIC() == side);
  }
  const CtrlList& list;
  UNIT_GENERIC side;
  std::size_t at = 0, count;
};

struct CtrlList::Side {
  const CtrlList& list;
  UNIT_GENERIC side;
  View<GameUnit> begin() const { return {list, side}; }
  std::nullptr_t end() const { return nullptr; }
};

inline CtrlList::View<BaseUnit> CtrlList::begin() const { return {*this, UNIT_GENERIC::NONE}; }
inline CtrlList::Side CtrlList::GetUnit(UNIT_GENERIC type) const { return {*this, type}; }
