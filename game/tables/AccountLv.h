#pragma once
#include "game/core/Icon.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

class Account;

namespace Excel {

/// A level of the account. The rows ascend.
struct AccountLv {
  COLUMNS((int, AccountLevel), (float, exp_need), (int, Use), (std::string, AccountIconAtlas), (std::string, IconName),
          (std::string, PvPIconName), (int, Armsbox_Lv), (int, Char_Lv_Max), (float, PvP_HP_adjust),
          (float, PvP_ATK_adjust), (float, PvP_DEF_adjust))
};
inline Icon IconOf(const AccountLv& row) { return {row.AccountIconAtlas, row.IconName}; }

class AccountLvDic : public CustomDic<int, AccountLv> {
 public:
  // For the live account.
  int PartyLv() const;    ///< its level, at most the highest in use
  int ArmBoxLv() const;   ///< of the weapon boxes
  int CharLvMax() const;  ///< of its heroes
  // For any account.
  int PartyLv(const Account& account) const;
  int CharLvMax(const Account& account) const;

 protected:
  void GenerateTableParse() override;

 private:
  int maxLv = 0;
};

/// A line of the account's page: a stat, under its own title or, where that is missing, under the stat's name.
struct AccountData {
  COLUMNS((int, Idx), (LocalizeString, SubTitle), (LocalizeString, StatTitle), (int, StatTarget), (int, StatType))
};
class AccountDataDic : public CustomDic<int, AccountData> {};

/// An icon for the profile. CaseType says what opens it: 1 the account's level CaseCount, 2 the hero CaseValue, 3 the
/// costume CaseValue.
struct AccountPortrait {
  COLUMNS((int, idx), (int, CaseType), (int, CaseValue), (int, CaseCount), (std::string, AccountIconAtlas),
          (std::string, IconName))
};
inline Icon IconOf(const AccountPortrait& row) { return {row.AccountIconAtlas, row.IconName}; }

class AccountPortraitDic : public CustomDic<int, AccountPortrait> {
 public:
  /// Stands in for icons that are gone; none in an empty table.
  const AccountPortrait* GetFirstData() const { return Count() ? &begin()->second : nullptr; }
};

}  // namespace Excel
