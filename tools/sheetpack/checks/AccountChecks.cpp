// The account's levels and the icons of its profile.
#include "game/tables/AccountLv.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "tools/sheetpack/Checks.h"

// Whether a level is in use can only be told after the last row, so that problem is reported once,
// with an empty key because it belongs to no single row. An empty sheet gets it too.
CHECK(accountsCanGrow) {
  bool used = false;
  for (auto& [level, row] : *sheets.dic_AccountLv) {
    auto refused = [&](const char* column, std::string_view problem) { refuse("AccountLv", level, column, problem); };
    used |= row.Use != 0;
    if (row.exp_need <= 0) refused("exp_need", "the level would be over at once");
    if (row.Armsbox_Lv < 1) refused("Armsbox_Lv", "boxes of this level hold nothing");
    if (row.Char_Lv_Max < 1) refused("Char_Lv_Max", "no hero could be raised");
    if (!sheetpack::HasPicture(row.AccountIconAtlas, row.IconName)) refused("IconName", "there is no such picture");
  }
  if (!used) refuse("AccountLv", "", "Use", "one level at least must be in use");
}

// CaseType decides which sheet must have the row and which column names it: 1 looks up CaseCount
// among the account levels, 2 and 3 look up CaseValue among heroes and costumes. Another CaseType
// opens nothing and is refused.
CHECK(iconsOfTheProfileCanBeOpened) {
  enum { Level = 1, Hero = 2, Costume = 3 };
  for (auto& [id, row] : *sheets.dic_AccountPortrait) {
    auto refused = [&](const char* column, std::string_view problem) {
      refuse("AccountPortrait", id, column, problem);
    };
    // An empty name passes here, whereas accountsCanGrow asks for a picture at each level.
    if (!row.IconName.empty() && !sheetpack::HasPicture(row.AccountIconAtlas, row.IconName))
      refused("IconName", "there is no such picture");
    bool open = row.CaseType == Level  ? sheets.dic_AccountLv->ContainsKey(row.CaseCount)
                : row.CaseType == Hero ? sheets.dic_Character->ContainsKey(row.CaseValue)
                                       : row.CaseType == Costume && sheets.dic_Costume->ContainsKey(row.CaseValue);
    if (!open) refused("CaseType", "nothing opens this icon");
  }
}
