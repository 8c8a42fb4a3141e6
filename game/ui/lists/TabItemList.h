#pragma once
#include <string_view>

/// The ids of all tabs and tabbed panels: keys of the sheet UIResource, and by their names targets of the tutorial. Any
/// other number may serve as one too.
enum class TabItemList : int {
#define TAB(name, number) name = number,
#include "game/ui/lists/Tabs.inc"
};

/// Empty for a number without a name.
std::string_view nameOf(TabItemList tab);
/// NONE for a text that names no tab.
TabItemList TabOf(std::string_view name);
