#pragma once
#include <vector>

struct RewardItem;
namespace Excel {
struct Tutorial;
}

/// What a step of the tutorial gives; nothing for a cell that cannot be read.
std::vector<RewardItem> GiftOf(const Excel::Tutorial& step);
