#pragma once
#include <vector>

#include "game/shop/ShopBuff.h"

class AccountShopMap;
namespace Excel {
struct ShopBuff;
}

/// The running boosts of one kind, the highest id first, and the one that the player has chosen.
class ShopList {
 public:
  ShopList(AccountShopMap& parent, ShopBuff::Status kind);

  void Add(ShopBuff& buff) { shopList.push_back(&buff); }
  int Count() const { return int(shopList.size()); }
  ShopBuff::Status isType() const { return _T; }
  int LastBuff() const { return _LI; }  ///< the position of the chosen one; -1: switched off

  /// Whether the kind is in force. In the arena only the speed of battles is.
  bool BuffOnOff() const;
  ShopBuff& Current() const { return *shopList.at(std::size_t(_LI)); }  ///< only while BuffOnOff
  int CurrentIndex() const;                                             ///< its id; -1 when none is chosen
  /// The row of the chosen boost, or of the first that has one.
  const Excel::ShopBuff* TryGetValue() const;

  // Each choice is stored. Whoever makes it tells the others.
  void reSetBuffType() { Choose(0); }
  void AddSetBuffType() { Choose(_LI + 1); }  ///< may lead behind the last one, where nothing is chosen
  void OffSetBuffType() { Choose(-1); }
  /// Sorts, and chooses the last one when the chosen one is gone.
  void SortList();

 private:
  void Choose(int position);

  AccountShopMap& Parent;
  ShopBuff::Status _T;
  std::vector<ShopBuff*> shopList;
  int _LI;
};
