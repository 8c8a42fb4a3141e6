#pragma once
#include <vector>

struct RewardItem;

/// The one way in which the player is given anything: to the live account, by the kind of the reward. It shows nothing.
/// A list is given once: a screen either calls this or hands its list to the reward popup, which does.
class RewardAddControl {
 public:
  /// An id that the sheets do not know changes nothing. Nor does a kind that nobody can be given: that is in the log,
  /// and the answer is false.
  static bool ApplyRewardItem(const RewardItem& rewardItem);
  static void ApplyRewardList(const std::vector<RewardItem>& rewardList);
};
