#include "game/tables/AccountLv.h"

#include "game/account/Account.h"

TABLE(AccountLv)
TABLE(AccountData)
TABLE(AccountPortrait)

namespace Excel {

void AccountLvDic::GenerateTableParse() {
  for (auto& row : Values())
    if (row.Use) maxLv = std::max(maxLv, row.AccountLevel);
}

int AccountLvDic::PartyLv() const { return std::min(Account::Inst->accountLV->CurrentLV, maxLv); }

int AccountLvDic::ArmBoxLv() const {
  const AccountLv* row = TryGetValue(PartyLv());
  return row ? row->Armsbox_Lv : 1;
}

int AccountLvDic::CharLvMax() const {
  const AccountLv* row = TryGetValue(PartyLv());
  return row ? row->Char_Lv_Max : 0;
}

}  // namespace Excel
