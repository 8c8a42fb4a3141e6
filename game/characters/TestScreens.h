#pragma once
// For tests: the screens over the shipped sheets, for a new player who owns the touch hero and some others.
#include <gtest/gtest.h>

#include <initializer_list>
#include <memory>
#include <optional>

#include "game/account/Account.h"
#include "game/account/TestAccount.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/TestPanels.h"

struct TestScreens : testing::Test, TestPanels {
  std::shared_ptr<Excel::SheetList> sheets =
      std::make_shared<Excel::SheetList>(*ReadLocalJsonData::TotalReadJsonString);
  std::optional<TestAccount> account;

  explicit TestScreens(std::initializer_list<int> heroes = {1001, 1002, 1003, 1004, 1005, 1006}) {
    Excel::SheetList::Publish(sheets);
    world.make("application").add<GameManager>();
    account.emplace();
    for (int id : heroes) Account::Inst->characters->AddPC(id, Account::Inst.get(), false);
    settle();
  }
  ~TestScreens() override {
    settle();  // it reads the sheets
    Excel::SheetList::Publish(nullptr);
  }
  /// Until the stats of all heroes are worked out.
  void settle() {
    for (int i = 0; i < 600 && Account::Inst->statusUpdate; i++) frames();
  }
};
