#pragma once
// The draw of shops and chests: up to three different rows of a group, each as likely as its weight says.
#include <algorithm>
#include <vector>

#include "engine/frame/Random.h"

template <class Table, class Row>
std::vector<const Row*> DrawOfGroup(engine::Random& random, const Table& table, int group, int Row::* weight) {
  constexpr std::size_t cards = 3;
  std::vector<const Row*> left, drawn;
  int total = 0;
  for (const Row& row : table.Values())
    if (row.GroupID == group && row.*weight > 0) left.push_back(&row), total += row.*weight;
  while (!left.empty() && drawn.size() < cards) {
    int at = random.range(0, total);
    auto found = std::ranges::find_if(left, [&](const Row* row) { return (at -= row->*weight) < 0; });
    total -= (*found)->*weight;
    drawn.push_back(*found);
    left.erase(found);
  }
  return drawn;
}
