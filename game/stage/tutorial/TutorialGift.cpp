/*
 * Turns the Value2 cell of a reward step into reward items, working on a copy of the cell.
 */
#include "game/stage/tutorial/TutorialGift.h"

#include <algorithm>

#include "engine/frame/Log.h"
#include "engine/value/Json.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/tables/RewardItem.h"

/// The cell holds JSON with a backslash in place of each quotation mark.
std::vector<RewardItem> GiftOf(const Excel::Tutorial& step) {
  if (!Excel::TutorialDic::Is(step, Excel::TutorialDic::Status::Receive_Reward)) return {};
  std::string json = step.Value2;
  // For example {\type\:1} becomes {"type":1}.
  std::ranges::replace(json, '\\', '"');
  std::vector<RewardItem> gift;
  bool isRead = engine::guarded("the reward of a tutorial step", [&] {
    const engine::Value given = engine::fromJson(json);
    // An entry that lacks one of the three keys is skipped, and the others still count.
    for (const engine::Value& one : given.list())
      if (one.map().contains("type") && one.map().contains("value") && one.map().contains("count"))
        gift.emplace_back(int(one["type"].integer()), int(one["value"].integer()), one["count"].integer());
  });
  // A failure halfway drops the items read so far too, so no partial gift results.
  return isRead ? gift : std::vector<RewardItem>();
}
