#pragma once
// Every screen, popup and strip of the game by its id. A new one is a line in Panels.inc.
#include <optional>
#include <string_view>

/// The layer that a panel opens on, and how far it lifts the panel's depth.
enum class PanelType : int { NONE = -1, Bottom = 0, Normal = 1000, TopView = 10000 };

enum class UI_PANEL : int {
  NONE = 0,
#define PANEL(id, path, layer, autoClose) id,
#include "game/ui/Panels.inc"
};

struct PanelControl {
  std::string_view path;  ///< of its template
  PanelType isPanelType;  ///< unless the opener says otherwise
  bool isAutoClose;       ///< the back key closes it

  /// None for NONE.
  static const PanelControl* GetDescription(UI_PANEL panel);
};

std::string_view nameOf(UI_PANEL panel);
std::optional<UI_PANEL> PanelOf(std::string_view name);
