/*
 * Fills one of two labels, depending on whether its argument reads as a whole number, and closes
 * at a mark of its animation.
 */
#include "game/stage/panels/QX_ClearPanel.h"

#include <charconv>

#include "game/core/text/FormatText.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_ClearPanel);

void QX_ClearPanel::InitChild(const PanelData& data) {
  std::string shown = data.Get<std::string>(0);
  // Callers may pass a text or an int; an empty text means that the int is read.
  if (shown.empty()) shown = std::to_string(data.Get<int>(0));
  int stage = 0;
  auto [end, fault] = std::from_chars(shown.data(), shown.data() + shown.size(), stage);
  // The number must reach to the last character: "12" goes into the stage text, "12 a" is shown as
  // it stands.
  bool isNumber = fault == std::errc() && end == shown.data() + shown.size();
  TextLabel->setText(isNumber ? FormatText(LocalizationUI::GetUiText("STAGE_CLEAR_TEXT"), stage) : "");
  Text2Label->setText(isNumber ? "" : shown);
  for (auto& mark : animator->marks()) mark.entered = [this](const std::string&) { EndPanel(); };
  animator->setTrigger("stage_clear_idle");
  animator->play("stage_clear_appear", true);
}
