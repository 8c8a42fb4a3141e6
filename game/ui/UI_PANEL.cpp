/*
 * Turns Panels.inc into a table in the order of the enum, so that an id finds its entry by
 * position.
 */
#include "game/ui/UI_PANEL.h"

#include <array>

namespace {

struct Known {
  std::string_view name;
  PanelControl control;
};
constexpr Known panels[] = {
#define PANEL(id, path, layer, autoClose) {#id, {path, PanelType::layer, autoClose}},
#include "game/ui/Panels.inc"
};

}  // namespace

const PanelControl* PanelControl::GetDescription(UI_PANEL panel) {
  // Id 1 is entry 0. NONE wraps round to the largest size_t and so fails the bound check.
  auto place = std::size_t(panel) - 1;
  return place < std::size(panels) ? &panels[place].control : nullptr;
}

std::string_view nameOf(UI_PANEL panel) {
  auto place = std::size_t(panel) - 1;
  return place < std::size(panels) ? panels[place].name : "NONE";
}

std::optional<UI_PANEL> PanelOf(std::string_view name) {
  for (std::size_t i = 0; i < std::size(panels); i++)
    if (panels[i].name == name) return UI_PANEL(i + 1);
  return {};
}
