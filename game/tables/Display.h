#pragma once
// How things look on screens: the tabs, the kinds of rewards, the stones.
#include <string>
#include <vector>

#include "game/core/Icon.h"
#include "game/tables/CustomDic.h"
#include "game/tables/LocalizeString.h"

namespace Excel {

/// A tab, by its TabItemList.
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

struct Stone {
  COLUMNS((int, ID), (LocalizeString, Name), (int, Type), (int, Grade), (std::string, Sprite), (std::string, Atlas_Name),
          (std::string, Stone_Icon), (std::string, Atlas_Name_Small), (std::string, Stone_Icon_Small), (int, ResultID),
          (int, UseArmsCount), (int, UseStoneCount))
};
class StoneDic : public CustomDic<int, Stone> {};
inline Icon IconOf(const Stone& row) { return {row.Atlas_Name, row.Stone_Icon}; }

}  // namespace Excel
