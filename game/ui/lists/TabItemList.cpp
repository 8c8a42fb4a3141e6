/*
 * Builds one table from Tabs.inc at compile time and searches it in both directions, so that names
 * and numbers cannot drift apart.
 */
#include "game/ui/lists/TabItemList.h"

#include <utility>

static constexpr std::pair<std::string_view, TabItemList> tabs[] = {
#define TAB(name, number) {#name, TabItemList::name},
#include "game/ui/lists/Tabs.inc"
};

std::string_view nameOf(TabItemList tab) {
  for (auto& [name, known] : tabs)
    if (known == tab) return name;
  return {};
}

TabItemList TabOf(std::string_view name) {
  for (auto& [known, tab] : tabs)
    if (known == name) return tab;
  return TabItemList::NONE;
}
