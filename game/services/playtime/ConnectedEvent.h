#pragma once
#include "game/tables/RewardItem.h"
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// A gift for time played. Each day begins with the first row.
struct ConnectedEvent {
  /// ConnectedTime: seconds of play after the step before.
  COLUMNS((int, Idx), (int, ConnectedTime), (int, RewardType), (int, RewardCount), (int, RewardParameter))
  RewardItem Reward() const { return {RewardType, RewardParameter, RewardCount}; }
};
class ConnectedEventDic : public CustomDic<int, ConnectedEvent> {
 public:
  /// The row of a step, counted from 0; none behind the last one.
  const ConnectedEvent* Step(int number) const {
    return number >= 0 && number < int(Count()) ? &(begin() + number)->second : nullptr;
  }
};

}  // namespace Excel
