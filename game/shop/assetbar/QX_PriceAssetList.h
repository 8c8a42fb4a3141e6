#pragma once
#include <map>
#include <vector>

#include "engine/widgets/controls/Arrangement.h"
#include "game/core/events/GameEventHandler.h"
#include "game/shop/assetbar/QX_PriceAssetUpdate.h"

/// What the player owns, at the top of a screen: one cell for each currency or ticket that the screen asks for.
///
///   <node class="QX_PriceAssetList"><table id="grid" padding="8 0"/></node>       LINK(QX_PriceAssetList, bar);
///   bar->AddReward({REWARD_TYPE::GOLD, REWARD_TYPE::DIAMOND});                    // in InitChild
class QX_PriceAssetList : public GameEventUpdate {
 public:
  /// What has a cell already, or no row in the rewards sheet, gets none.
  void AddReward(const std::vector<REWARD_TYPE>& types);

  // The cells go with their screen, and come again.
  void UpdateAllInfo() override { AddReward(std::vector(RewardLists)); }
  void UnregisterGameEvent() override;
  void destroyed() override { CreateList.clear(); }

 private:
  LINK(Arrangement, grid);
  std::vector<REWARD_TYPE> RewardLists;
  std::map<REWARD_TYPE, Ref<QX_PriceAssetUpdate>> CreateList;
};
