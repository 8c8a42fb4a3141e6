/*
 * Tells what an account's level allows. The answers go through PartyLv(), which caps the level at
 * maxLv, so GenerateTableParse() has to run before them.
 */
#include "game/tables/AccountLv.h"

#include "game/account/Account.h"

TABLE(AccountLv)
TABLE(AccountData)
TABLE(AccountPortrait)

namespace Excel {

void AccountLvDic::GenerateTableParse() {
  // Rows with Use 0 don't raise the cap: if 50 is the highest in use, an account at 51 counts as
  // 50.
  for (auto& row : Values())
    if (row.Use) maxLv = std::max(maxLv, row.AccountLevel);
}

int AccountLvDic::PartyLv() const { return PartyLv(*Account::Inst); }
/// Of another player's account only his heroes may be known.
int AccountLvDic::PartyLv(const Account& account) const {
  return account.accountLV ? std::min(account.accountLV->CurrentLV, maxLv) : 1;
}

int AccountLvDic::ArmBoxLv() const {
  const AccountLv* row = TryGetValue(PartyLv());
  return row ? row->Armsbox_Lv : 1;
}

int AccountLvDic::CharLvMax() const { return CharLvMax(*Account::Inst); }
int AccountLvDic::CharLvMax(const Account& account) const {
  const AccountLv* row = TryGetValue(PartyLv(account));
  // Without a row for the level the limit is 0, whereas ArmBoxLv() falls back to 1.
  return row ? row->Char_Lv_Max : 0;
}

}  // namespace Excel
