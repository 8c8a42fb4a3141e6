#pragma once
// For tests: a live account whose parts are all new, as after the first login, but without a cloud. Nothing is saved.
//
//   TestAccount account;                     // Account::Inst, until the game of the test ends
//   account->accountLV->isRun = true;
#include "game/account/Account.h"

struct TestAccount {
  TestAccount() {
    Account::Inst = std::make_shared<Account>();
    Account::Inst->CreateParts();
    Account::Inst->GoLive();
  }
  Account* operator->() const { return Account::Inst.get(); }
};
