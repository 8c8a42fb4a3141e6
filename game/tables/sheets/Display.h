#pragma once
// How things are shown and named on screens: the tabs, the kinds of rewards, the titles of players, the stones.
#include "game/core/Icon.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

/// A tab, by its TabItemList. Without a LabelColor, or with "0", it has no badge.
struct UIResource {
  COLUMNS((int, id), (LocalizeString, ContentName), (std::string, ContentIcon), (LocalizeString, TabName),
          (std::string, TabIcon), (std::string, BtnBg), (std::uint32_t, SortOrder), (LocalizeString, ResetDescText),
          (std::string, LabelColor), (LocalizeString, LabelText))
};
class UIResourceDic : public CustomDic<int, UIResource> {};

/// A kind of reward, by its REWARD_TYPE. The three lists belong together: from an amount on, another icon.
struct rewards {
  COLUMNS((int, idx), (LocalizeString, name), (std::string, iconPath), (std::string, icon),
          (std::vector<std::uint64_t>, OverNum), (std::vector<std::string>, OverIconPath),
          (std::vector<std::string>, OverIcon), (LocalizeString, Description), (int, Order_idx))
};
class rewardsDic : public CustomDic<int, rewards> {};
inline Icon IconOf(const rewards& row) { return {row.iconPath, row.icon}; }

/// What stands before a player's name in the chat.
class UserTitleDic : public CustomDic<int, LocalizeString> {};

/// UseArmsCount of them make one of ResultID.
struct Stone {
  COLUMNS((int, ID), (LocalizeString, Name), (int, Type), (int, Grade), (std::string, Sprite),
          (std::string, Atlas_Name), (std::string, Stone_Icon), (std::string, Atlas_Name_Small),
          (std::string, Stone_Icon_Small), (int, ResultID), (int, UseArmsCount), (int, UseStoneCount))
};
class StoneDic : public CustomDic<int, Stone> {};
inline Icon IconOf(const Stone& row) { return {row.Atlas_Name, row.Stone_Icon}; }

/// A conversion costs the row of the weapon given up (PrintType 1) and that of the weapon received (2).
struct StoneConvert {
  COLUMNS((int, ID), (int, Grade), (int, PrintType), (int, CharID), (int, ArmsID), (int, StoneID),
          (std::string, Stone_Icon), (int, StoneType), (int, StoneGrade), (int, UseStoneCount), (int, UseGemCount))
};
class StoneConvertDic : public CustomDic<int, StoneConvert> {};

}  // namespace Excel
