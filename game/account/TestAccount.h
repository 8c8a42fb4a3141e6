#pragma once
// For tests: a live account whose parts are all new, as after the first login, but without a cloud. Nothing is saved.
//
//   TestAccount account;                     // Account::Inst, until the game of the test ends
//   account->accountLV->isRun = true;
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/shop/tables/ContentPrice.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/tables/AccountLv.h"
#include "game/tables/LocalPush.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/WeaponGrowth.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/sheets/TestTable.h"
#include "game/tables/stages/StageData.h"

/// A registry with the tables that the account cannot do without; a test puts in what it needs. All are empty but for
/// the tickets: five at most, those of dungeons and the arena one an hour, the others at midnight.
struct TestSheets {
  std::shared_ptr<Excel::SheetList> tables = Tables();

  TestSheets() { Excel::SheetList::Publish(tables); }
  ~TestSheets() { Excel::SheetList::Publish(nullptr); }
  static std::shared_ptr<Excel::SheetList> Tables();
};

struct TestAccount {
  TestAccount() {
    if (!Excel::SheetList::Inst) Excel::SheetList::Publish(TestSheets::Tables());
    auto made = std::make_shared<Account>();
    made->CreateParts();
    Account::Inst = made;
    made->GoLive();
  }
  Account* operator->() const { return Account::Inst.get(); }
  /// A hero of the player, without his skills, weapon and stat record.
  Character& Own(int id) const {
    auto& hero = Account::Inst->characters->Data[id];
    if (!hero) hero = std::make_shared<Character>(Account::Inst->characters.get(), id);
    return *hero;
  }

  /// A part of the live account whose class the test has replaced.
  template <class T>
  static T& Part(std::string_view key) {
    return static_cast<T&>(*Account::Inst->PartOf(key));
  }
};

/// While it stands, accounts are made with a class of the test in place of a part's own.
class TestPartClass {
 public:
  TestPartClass(const char* name, AccountPartClass made) : name_(name) {
    if (const AccountPartClass* known = AccountPartClass::Find(name)) before_ = *known;
    AccountPartClass::Register(name, made);
  }
  TestPartClass(const TestPartClass&) = delete;
  ~TestPartClass() { AccountPartClass::Register(name_, before_); }

 private:
  const char* name_;
  AccountPartClass before_;
};
