#pragma once
#include "engine/widgets/Label.h"
#include "game/ui/BasePanel.h"

/// Shown for a panel whose template is missing: its name and a close button.
class QX_Placeholder : public BasePanel {
 public:
  static constexpr std::string_view path = "UI/Parts/Placeholder";
  void InitChild(const PanelData& data) override;

 private:
  LINK(Label, Title);
  LINK(Label, Missing);
};
