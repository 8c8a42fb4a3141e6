#pragma once
#include "game/tables/CustomDic.h"

namespace Excel {

/// A level of the account. The rows ascend.
struct AccountLv {
  COLUMNS((int, AccountLevel), (float, exp_need), (int, Use), (std::string, AccountIconAtlas), (std::string, IconName),
          (std::string, PvPIconName), (int, Armsbox_Lv), (int, Char_Lv_Max), (float, PvP_HP_adjust),
          (float, PvP_ATK_adjust), (float, PvP_DEF_adjust))
};

class AccountLvDic : public CustomDic<int, AccountLv> {
 public:
  // For the live account.
  int PartyLv() const;    ///< its level, at most the highest in use
  int ArmBoxLv() const;   ///< of the weapon boxes
  int CharLvMax() const;  ///< of its heroes

 protected:
  void GenerateTableParse() override;

 private:
  int maxLv = 0;
};

}  // namespace Excel
