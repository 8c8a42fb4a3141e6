#pragma once
// The boosts that the player owns. Battles and stats ask here whether one is in force, and how strong it is:
//
//   auto* speed = Account::Inst->shops->buffGroup.UpdateShopBuffControl(ShopBuff::TIME_SCALE);
//   float timeScale = speed ? speed->BuffParameter : 1;          // game/shop/tables/ShopBuffs.h
//
// When the answers may have changed, ASSETPANEL_UPDATE_SHOPBUFF is sent while there is a battle.
#include <map>

#include "game/account/FireBaseStorageControl.h"
#include "game/shop/ShopList.h"

class AccountShopMap : public FireBaseStorageControl {
 public:
  class BuffGroupControl : public std::map<ShopBuff::Status, ShopList> {
   public:
    /// The boost of this kind that is in force; none when none is.
    const Excel::ShopBuff* UpdateShopBuffControl(ShopBuff::Status status) const;
  };

  explicit AccountShopMap(std::string baseKey) : FireBaseStorageControl(std::move(baseKey)) {}
  AccountShopMap(std::string baseKey, const engine::Map& userData);

  BuffGroupControl buffGroup;  ///< the running boosts, by kind

  ShopBuff* TryGetValue(int index);  ///< the owned boost with this id, also after its end; none when there is none
  void Add(int index, const BigIntegerExtend& seconds);  ///< one that is not owned yet; 0 seconds: for ever
  const std::map<int, ShopBuff>& Owned() const { return buffList; }

  /// The position of the chosen boost within its kind; -1: the kind is switched off.
  int GetBuffOnOff(ShopBuff::Status status);
  void SetBuffOnOff(ShopBuff::Status status, int position);

  void ResetShopBuff();  ///< groups the running boosts anew: after each grant, and when a battle begins
  void UpdateTime();     ///< every frame: ends the boosts whose time is over

 protected:
  void Fields(StoredFields& stored) override;

 private:
  bool IsLive() const;

  std::map<int, ShopBuff> buffList;  // by id
  std::map<ShopBuff::Status, int> OnOffControl;
};
