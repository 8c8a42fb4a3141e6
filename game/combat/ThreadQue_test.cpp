/*
 * Pins down what happens when ThreadQue is changed from inside its own callbacks: by an answer
 * that enqueues, clears or forgets, and by an item that forgets as it ends.
 */
#include "game/combat/ThreadQue.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

using testing::ElementsAre;

TEST(ThreadQue, WhatIsAskedMeanwhileWaitsForTheNextTime) {
  ThreadQue<int> queue;
  for (int item : {1, 2}) queue.Enqueue(item);
  std::vector<int> served;
  auto answer = [&](int item) {
    served.push_back(item);
    // 1 and 2 ask for 10 and 20, which ask for nothing more, so the second round leaves the queue
    // empty.
    if (item < 10) queue.Enqueue(item * 10);
  };
  EXPECT_TRUE(queue.Serve(answer));
  EXPECT_THAT(served, ElementsAre(1, 2));
  EXPECT_TRUE(queue.isNewItem());
  queue.Serve(answer);
  EXPECT_THAT(served, ElementsAre(1, 2, 10, 20));
  EXPECT_FALSE(queue.isNewItem());
}

TEST(ThreadQue, ClearedFromInsideNobodyElseIsServed) {
  for (int clearing : {1, 3}) {
    SCOPED_TRACE(clearing);
    ThreadQue<int> queue;
    for (int item : {1, 2, 3}) queue.Enqueue(item);
    std::vector<int> served, dropped;
    EXPECT_FALSE(queue.Serve([&](int item) {
      served.push_back(item);
      if (item != clearing) return;
      // Enqueued just before the clearing, 4 is dropped in both runs. Clearing at 3 leaves nobody
      // unserved, yet Serve still reports false.
      queue.Enqueue(4);
      queue.ClearList([&](int gone) { dropped.push_back(gone); });
    }));
    EXPECT_THAT(served, clearing == 1 ? testing::ElementsAreArray({1}) : testing::ElementsAreArray({1, 2, 3}));
    EXPECT_THAT(dropped, clearing == 1 ? testing::ElementsAreArray({2, 3, 4}) : testing::ElementsAreArray({4}));
    // A cleared queue can be used again: Serve takes back the stop.
    queue.Enqueue(5);
    EXPECT_TRUE(queue.Serve([&](int item) { EXPECT_EQ(item, 5); }));
  }
}

TEST(ThreadQue, WhoIsForgottenIsHandedOutEmpty) {
  ThreadQue<int> queue;
  std::vector<int> served;
  auto answer = [&](int item) {
    served.push_back(item);
    queue.Forget([](int waiting) { return waiting == 2; });
  };
  for (int item : {2, 1, 2, 3}) queue.Enqueue(item);
  queue.Serve(answer);
  // The first 2 was already handed out and keeps its value; the later one becomes an empty int, 0,
  // but keeps its place.
  EXPECT_THAT(served, ElementsAre(2, 1, 0, 3));
}

// A unit may end with the last request that holds it, and its record asks to be forgotten.
TEST(ThreadQue, WhatEndsWithAnItemMayForget) {
  using Item = std::shared_ptr<int>;
  ThreadQue<Item> queue;
  int ended = 0;
  queue.Enqueue(Item(new int, [&](int* held) {
    delete held;
    ended++;
    queue.Forget([](const Item&) { return true; });
  }));
  // The item's deleter runs inside ClearList and calls Forget, which then finds both lists of the
  // queue empty.
  queue.ClearList();
  EXPECT_EQ(ended, 1);
}

}  // namespace
