#pragma once
// For tests: what the rooms of the game report to the quests of the live account.
//
//   auto& counted = TestReports::Listen();
//   ...
//   EXPECT_EQ(counted.LastUpdate, (TestReports::Update{AchievementManager::GetWeapon, 3, 5, true}));
#include "game/account/Account.h"
#include "game/quests/AchievementManager.h"
#include "game/quests/GuideQuestControl.h"

struct TestReports : AchievementManager {
  struct Update {
    State state;
    int addCount, isType;
    bool updateNetwork;
    bool operator==(const Update&) const = default;
  };
  Update LastUpdate{};

  using AchievementManager::AchievementManager;
  void UpdateQuestData(State state, int addCount, int isType, bool updateNetwork) override {
    LastUpdate = {state, addCount, isType, updateNetwork};
    AchievementManager::UpdateQuestData(state, addCount, isType, updateNetwork);
  }
  static TestReports& Listen() {
    auto reports = std::make_unique<TestReports>("achievement");
    TestReports& heard = *reports;
    Account::Inst->achievement = std::move(reports);
    return heard;
  }
};

/// The same for the steps of the guide.
struct TestSteps : GuideQuestControl {
  struct Add {
    EIdx eidx;
    int count, value;
    bool operator==(const Add&) const = default;
  };
  Add LastAdd{};

  using GuideQuestControl::GuideQuestControl;
  void SetQuestProgressingAdd(EIdx eidx, int count, int value) override { LastAdd = {eidx, count, value}; }
  static TestSteps& Listen() {
    auto steps = std::make_unique<TestSteps>("GuideQuest");
    TestSteps& heard = *steps;
    Account::Inst->GuideQuest = std::move(steps);
    return heard;
  }
};
